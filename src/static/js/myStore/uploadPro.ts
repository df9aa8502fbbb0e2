// The steps of the product editor, in all its modes.
import { reactive } from 'vue'
import type { Numeric, Sparse } from '@/api'
import type { CategoryEntry, Mark, MerchantProduct, ProductEditData } from '@/api/products'
import type { ProductSubmission, SkuFigures } from '@/api/products'
import { behindGate, type GateHost } from '@/common/gate'
import { guard, quietly } from '@/common/guard'
import { irrevocably, withoutSecondTap } from '@/common/irrevocably'
import { createLoader, tellIfOffline } from '@/common/loader'
import { pickImages } from '@/common/pictures'
import { tellOvertaken } from '@/common/rebase'
import { assign, listOf, withFlags } from '@/common/values'
import { language } from '@/language'
import { toast, withLoading } from '@/platform/feedback'
import { navigateBack, navigateTo, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import type { Query } from '@/platform/url'
import { store } from '@/store'
import { ownStoreId, postMerchant, renewRecord } from './ownStore'
import { laidOver } from './products/changes'
import { crumbsAfter, crumbsOver, settled, type Crumb } from './products/crumbs'
import { createDraft, loadedProduct, newProduct, problemOf, submission, templateChoice } from './products/draft'
import { sameFigure } from './products/figures'
import { newestProducts } from './products/newest'
import { getImageList } from './products/pictures'
import { combination, forgetTable } from './products/skuTable'

export const UPLOAD = 0
export const EDIT = 1
export const VIEW = 2
export const GALLERY_SIZE = 5

const MODES = new Map([
  ['', UPLOAD],
  ['editor', EDIT],
  ['see', VIEW],
  ['seePro', VIEW],
])

const texts = language.uploadPro

const NOT_LOADED = '{}'

export type Picker = 'brand' | 'unit' | 'freight' | 'level'

export function createEditor({ pageStatus: status = '', p_id = '' }: Query) {
  return reactive({
    ...createDraft(),
    status,
    /** Absent for a query that names no mode. */
    pageStatus: MODES.get(status),
    p_id: status && p_id,
    passedGate: false,
    loader: createLoader(),
    arrClass: [] as CategoryEntry[],
    chooseClassFlag: false,
    picker: undefined as Picker | undefined,
    /** The edited product as the server last gave it, as JSON text. */
    loadedData: NOT_LOADED,
    /** The store's newest products before a new one was first sent. */
    earlier: undefined as MerchantProduct[] | undefined,
    /** A new product may be renamed while nobody knows whether it has arrived. */
    sentTitle: '',
    /** The combinations whose rows change with the default being typed. */
    followers: [] as string[],
    fastTap: true,
  })
}

export type Editor = ReturnType<typeof createEditor>

/** On the way in too: an app that was ended with the editor open has left another product's table behind. */
export function clearHandOver() {
  forgetTable()
  store.$patch({ goodsDetail: '', detaiFlag: false })
}

const gated = <T>(page: Editor, host: GateHost, ask: () => Promise<T>) =>
  behindGate(host, () => {
    page.passedGate = true
    return ask()
  })

export const Tolvane_axios = (page: Editor, host: GateHost) =>
  page.loader.run(
    () => gated(page, host, () => postMerchant('app/mch/upload_merchandise_page')),
    (data) => assign(page, newProduct(data)),
  )

const askProduct = (page: Editor) => postMerchant('app/mch/modify', { p_id: page.p_id })

export const Tolvane_editor = (page: Editor, host: GateHost) =>
  page.loader.run(
    () => gated(page, host, () => askProduct(page)),
    (data) => {
      if (page.loadedData !== NOT_LOADED) return void layOver(page, data)
      page.loadedData = JSON.stringify(data ?? {})
      assign(page, loadedProduct(data))
      storage.set('upload_chooseAttr', page.attr_group.map((group) => group.attr_group_name).join())
      handOver(page)
    },
  )

function handOver(page: Editor) {
  storage.set('upload_attr_group', page.attr_group)
  storage.set('upload_attr_arr', page.attr_arr)
  store.goodsDetail = page.richList
}

export const Tolvane_see = (page: Editor, host: GateHost) =>
  page.loader.run(
    () =>
      gated(page, host, () =>
        postMerchant(page.status === 'see' ? 'app/mch/modify' : 'app/mch/see', { p_id: page.p_id }),
      ),
    (data) => {
      assign(page, { ...loadedProduct(data), show_adrStatus: true })
      page.richList = page.richList.replaceAll('<image', '<img').replaceAll('</image>', '')
    },
  )

/** Takes what the template page, the attribute page or the description page has left. */
export async function takeBack(page: Editor) {
  if (page.pageStatus === VIEW) return
  const groups = storage.get('upload_attr_group')
  if (groups) assign(page, { attr_group: groups, attr_arr: storage.get('upload_attr_arr') || [] })
  if (store.detaiFlag) page.richList = store.goodsDetail
  store.detaiFlag = false
  if (!page.templates.length) await getFreight(page)
}

async function getFreight(page: Editor) {
  const answer = await quietly(() => postMerchant('app/mch/upload_merchandise_page'))
  if (answer?.code !== 200) return
  const choice = templateChoice(answer.data ?? undefined, true)
  if (page.freightSet) page.templates = choice.templates
  else assign(page, choice)
}

/** What leaving an unfinished product would lose, also while a refusal has taken it off the screen. */
export const typed = (page: Editor) =>
  page.pageStatus !== VIEW && (page.loader.loaded || page.loadedData !== NOT_LOADED) && submission(page, 'no')

export async function leave(page: Editor) {
  clearHandOver()
  if (page.passedGate && ownStoreId()) await quietly(() => postMerchant('app/mch/del'))
}

// The defaults

const DEFAULTS = { cbj: 'costM', yj: 'oldM', sj: 'sellM', kucun: 'stock' } as const

const rowsWith = (page: Editor, figure: keyof SkuFigures, value: Numeric) =>
  page.attr_arr.filter((row) => sameFigure(row[figure], value))

/**
 * Told when the field gets the focus. A half-typed default may equal any row's figure, and must not take it along.
 * Rows that are all alike follow even if the default, as after a sale, is no longer theirs.
 */
export function followDefault(page: Editor, figure: keyof SkuFigures) {
  const [first] = page.attr_arr
  const alike = first && rowsWith(page, figure, first[figure])
  const following = alike?.length === page.attr_arr.length ? alike : rowsWith(page, figure, page[DEFAULTS[figure]])
  page.followers = following.map((row) => combination(row.attr_list))
}

/** Buyers meet what a row has of its own, so the form says where a default does not hold. */
export function exceptions(page: Editor, figure: keyof SkuFigures) {
  const count = page.attr_arr.length - rowsWith(page, figure, page[DEFAULTS[figure]]).length
  return count ? `${count}个规格单独设置` : ''
}

function changeDefault(page: Editor, figure: keyof SkuFigures, text: Numeric) {
  page[DEFAULTS[figure]] = text
  for (const row of page.attr_arr) if (page.followers.includes(combination(row.attr_list))) row[figure] = text
  if (page.followers.length) storage.set('upload_attr_arr', page.attr_arr)
}

export const Tolvane_cbj = (page: Editor, text: Numeric) => changeDefault(page, 'cbj', text)
export const Tolvane_yj = (page: Editor, text: Numeric) => changeDefault(page, 'yj', text)
export const Tolvane_sj = (page: Editor, text: Numeric) => changeDefault(page, 'sj', text)
export const Tolvane_kc = (page: Editor, text: Numeric) => changeDefault(page, 'kucun', text)

// The category

async function openLevel(page: Editor, crumbs: Crumb[], class_str: Numeric, brand_str: Numeric) {
  const { code, data } = await postMerchant('app/mch/get_class', { class_str, brand_str })
  if (code !== 200) return false
  const [level] = listOf(data?.list?.class_list)
  if (level) page.arrClass = withFlags(level.map((entry) => ({ ...entry, status: crumbs.length > 0 && entry.status })))
  page.chooseClass = crumbsOver(crumbs, level)
  page.proClassId = class_str
  page.brands = listOf(data?.list?.brand_list)
  page.chooseClassFlag = true
  return true
}

export const Tolvane_showProClass = (page: Editor, frame: Page) =>
  guard(page, () =>
    withLoading(language.showLoading.loading, async () => {
      await openLevel(page, settled(page.chooseClass), page.proClassId, page.proBrandId)
      if (!frame.isTop) _closeClass(page)
    }),
  )

export function _chooseClass(page: Editor, position: number) {
  page.arrClass.forEach((entry, at) => (entry.status = at === position && !entry.status))
}

export const _chooseBtn = (page: Editor) =>
  guard(page, async () => {
    const entry = page.arrClass.find(({ status }) => status)
    if (!entry) return toast(texts.classToast)
    const crumbs = page.chooseClass
    const { code, data } = await postMerchant('app/mch/choice_class', { cid: entry.cid, brand_str: '' })
    if (code !== 200) return

    const [level] = listOf(data?.list?.class_list)
    const brands = listOf(data?.list?.brand_list)
    assign(page, { proClassId: entry.cid, proBrand: '', proBrandId: '0', brands })
    page.chooseClassFlag &&= !!level
    page.chooseClass = crumbsAfter(crumbs, entry, page.chooseClassFlag)
    if (level) page.arrClass = withFlags(level)
  })

/** The crumbs go only once their level has come: over the old list, a choice would land on the wrong one. */
export const del_Class = (page: Editor, position: number) =>
  guard(page, async () => {
    if (page.chooseClass[position]?.cid == null) return
    const kept = page.chooseClass.slice(0, position)
    if (await openLevel(page, kept, kept[position - 1]?.cid ?? 0, '')) assign(page, { proBrand: '', proBrandId: '' })
  })

export function _closeClass(page: Editor) {
  page.chooseClassFlag = false
  page.chooseClass = settled(page.chooseClass)
}

// The pickers

export function Tolvane_showProBrand(page: Editor) {
  if (page.proClassId) page.picker = 'brand'
  else toast(texts.Tips[3])
}

export async function Tolvane_showProFreight(page: Editor) {
  if (page.templates.length) page.picker = 'freight'
  else await navigateTo('/pagesA/myStore/freight')
}

interface PickerEntry {
  name: string
  sets: Partial<Editor>
  choose(): void
}

/** Each entry carries what choosing it writes, so a position always means the entry that was shown. */
export function pickerEntries(page: Editor): Record<Picker, PickerEntry[]> {
  const entry = <K extends keyof Editor>(name: string, sets: Pick<Editor, K>) => ({
    name,
    sets: sets as Partial<Editor>,
    choose: () => assign(page, sets),
  })
  return {
    brand: page.brands.map(({ brand_id, brand_name = '' }) =>
      entry(brand_name, { proBrand: brand_name, proBrandId: brand_id }),
    ),
    unit: page.units.map((name) => entry(name, { unit: name })),
    freight: page.templates.map(({ id, name }) => entry(name, { freightSet: name, freightSetId: id })),
    level: page.levels.map(({ id, name }) => entry(name, { distributorsSet: name, distributorsSetId: id })),
  }
}

export const chosenEntry = (page: Editor, entries: { sets: Partial<Editor> }[]) =>
  entries.findIndex(({ sets }) =>
    Object.entries(sets).every(([field, value]) => String(page[field as keyof Editor]) === String(value)),
  )

export function Tolvane_changeActive(page: Editor, chosen: Mark) {
  for (const entry of page.active) entry.status = entry === chosen
  page.show_adrStatus = Number(chosen.value) === 1
  page.distributorsStatus = Number(chosen.value) === 5
}

// The pictures

export const Tolvane_chooseImg2 = (page: Editor) =>
  guard(page, async () => {
    const [url] = await getImageList(await pickImages(1))
    if (url) page.cover_map = url
  })

export const Tolvane_chooseImg = (page: Editor) =>
  guard(page, async () => {
    const urls = await getImageList(await pickImages(GALLERY_SIZE - page.showImg.length))
    page.showImg.push(...urls)
  })

export function Tolvane_setMain(page: Editor, position: number) {
  page.showImg.unshift(...page.showImg.splice(position, 1))
}

// The way on

export async function Tolvane_setAttr(page: Editor) {
  const { costM, oldM, sellM, stock, stockWarn, unit, pageStatus } = page
  const defaults = { costM, oldM, sellM, stock, stockWarn }
  if (pageStatus === UPLOAD && Object.values(defaults).includes('')) return toast(language.toasts.uploadPro.setAttr)
  const shelf = pageStatus === UPLOAD ? {} : { frames_status: page.frames_status }
  await navigateTo('/pagesA/myStore/setAttr', { ...defaults, unit, pageStatus, ...shelf })
}

const productIn = (text: string) => loadedProduct(JSON.parse(text))

/** Brings in what others have changed since the load. Gives the names of what was changed here as well. */
function layOver(page: Editor, data?: Sparse<ProductEditData>) {
  const latest = JSON.stringify(data ?? {})
  const { merged, both } = laidOver(page, productIn(page.loadedData), productIn(latest))
  assign(page, { ...merged, loadedData: latest })
  handOver(page)
  if (both.length) tellOvertaken(both.join('、'))
  return both
}

async function catchUp(page: Editor) {
  let both: ReturnType<typeof layOver> | undefined
  const load = () =>
    page.loader.run(
      () => askProduct(page),
      (data) => void (both = layOver(page, data)),
    )
  await renewRecord(page.loader, load)
  tellIfOffline(page.loader)
  return both
}

const send = (page: Editor, type: ProductSubmission['type']) =>
  postMerchant('app/mch/upload_merchandise', submission(page, type))

async function saveEdited(page: Editor, frame: Page, type: ProductSubmission['type']) {
  const both = await catchUp(page)
  if (!both || both.length) return false
  const isCurrent = async () => (await catchUp(page))?.length === 0
  const answer = await withoutSecondTap(() => irrevocably(frame, () => send(page, type), isCurrent))
  return answer?.code === 200
}

async function uploadNew(page: Editor, frame: Page, type: ProductSubmission['type']) {
  const earlier = (page.earlier ??= await newestProducts())
  let isNew = true
  const look = async () => {
    const newest = await newestProducts()
    const arrived = newest?.find(
      ({ id, product_title }) => product_title === page.sentTitle && earlier?.every((other) => other.id !== id),
    )
    // Whatever is sent from now on changes that one.
    if (arrived) page.p_id ||= String(arrived.id)
    return !!newest
  }
  const sendTitled = () => {
    isNew = !page.p_id
    page.sentTitle = page.proName.trim()
    return send(page, type)
  }
  const answer = await withoutSecondTap(() => irrevocably(frame, sendTitled, look))
  // A change to one that had arrived before is still in doubt.
  return answer === undefined ? isNew && !!page.p_id : answer?.code === 200
}

export const Tolvane_Check = (page: Editor, frame: Page, type: ProductSubmission['type']) =>
  guard(page, async () => {
    const problem = problemOf(page)
    if (problem) return toast(problem)
    const save = page.pageStatus === EDIT ? saveEdited : uploadNew
    if (!(await withLoading(language.showLoading.waiting, () => save(page, frame, type)))) return
    toast(language.toasts.uploadPro.upOk)
    await frame.conclude(1500, navigateBack)
  })
