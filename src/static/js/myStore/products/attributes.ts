// The steps of the attribute page.
import { reactive } from 'vue'
import type { AttrGroup, AttrName, AttrValue, SkuFigures, SkuTableRow } from '@/api/products'
import { confirmed } from '@/common/confirmed'
import { guard } from '@/common/guard'
import { createLoader, tellIfOffline } from '@/common/loader'
import { pickImages } from '@/common/pictures'
import { post } from '@/common/req/request'
import { assign, withFlags } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { navigateBack, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import type { Query } from '@/platform/url'
import { getImageList } from './pictures'
import {
  answeredLists,
  emptyGroups,
  rebuild,
  remember,
  selectedGroups,
  startsAgain,
  withName,
  withoutName,
  withValue,
} from './skuTable'
import type { KnownRows, ValueLists } from './skuTable'

/**
 * Read by position: 0 and 1 answer an empty and a repeated name, 2 and 3 the same for a value, 4 a
 * save with no name chosen, 5 a completion with an empty table.
 */
const { Tips } = language.setAttr

/** Starts from what the editor, or the last visit, has handed over. */
export function createAttributes({ costM = '', oldM = '', sellM = '', stock = '', pageStatus }: Query) {
  // The two maps are stored as lists of pairs, which the Map constructor takes back; with nothing
  // stored they start empty.
  return reactive({
    editing: pageStatus === '1',
    defaults: { cbj: costM, yj: oldM, sj: sellM, kucun: stock } as SkuFigures,
    attrList: [] as AttrName[],
    chooseAttr: storage.get('upload_chooseAttr'),
    addAttrStr: storage.get('upload_addAttrStr'),
    addAttrObj: new Map(storage.get('upload_addAttrObj') || []) as ValueLists,
    attrDataList: new Map(storage.get('upload_attrDataList') || []) as ValueLists,
    attr_group: (storage.get('upload_attr_group') || []) as AttrGroup[],
    attr_arr: (storage.get('upload_attr_arr') || []) as SkuTableRow[],
    /** Every row that has been in the table since the page opened. */
    known: new Map() as KnownRows,
    /** The name chooser is shown. */
    pageFlag: false,
    /** The names before anything was ticked in it, or as it has saved them. */
    savedNames: { chooseAttr: '', addAttrObj: new Map() as ValueLists },
    loader: createLoader(),
    fastTap: true,
  })
}

export type Attributes = ReturnType<typeof createAttributes>

/**
 * The groups travel under the name attr_arr, not the table's rows, and an empty selection goes as
 * '' rather than '[]'.
 */
const lookup = ({ chooseAttr, attr_group }: Attributes) => ({
  attribute_str: chooseAttr,
  attr_arr: attr_group.length ? JSON.stringify(attr_group) : '',
})

/**
 * The old rows must be remembered before attr_arr is replaced: rebuild looks figures and pictures
 * up in known by combination, so a row that was dropped and comes back finds its own again.
 */
function setGroups(page: Attributes, groups: AttrGroup[]) {
  remember(page.known, page.attr_arr)
  page.attr_group = groups
  page.attr_arr = rebuild(groups, page.known, page.defaults)
}

/** Where figures would go, the merchant must agree. */
async function mayRegroup({ attr_group, attr_arr, defaults }: Attributes, groups: AttrGroup[]) {
  if (!startsAgain(attr_group, groups, attr_arr, defaults)) return true
  return confirmed('增减属性后，各规格的价格、库存和图片将恢复为默认值，是否继续？')
}

/** Resolves with whether it was done. */
async function regroup(page: Attributes, groups: AttrGroup[]) {
  // Declining leaves the page untouched, so callers change their own lists and ticks after true
  // and not before.
  if (!(await mayRegroup(page, groups))) return false
  setGroups(page, groups)
  return true
}

async function fetchValues(page: Attributes, take: (lists: ValueLists) => void) {
  // Read once before the request, so that the answer is ordered by the names that were asked for,
  // even if chooseAttr changes meanwhile.
  const fields = lookup(page)
  await page.loader.run(
    () => post('app/mch/get_attribute_value', fields, 'm'),
    (data) => take(answeredLists(fields.attribute_str, data?.list)),
  )
  tellIfOffline(page.loader)
}

function showLists(page: Attributes, lists: ValueLists) {
  // Names added by hand are laid over the answer with the list now on show, which holds their
  // ticks. This has to read attrDataList before the next line replaces it.
  for (const [name, values] of page.addAttrObj) lists.set(name, page.attrDataList.get(name) ?? values)
  page.attrDataList = lists
  if (!page.editing) setGroups(page, selectedGroups(lists))
}

export async function restore(page: Attributes) {
  if (!storage.get('upload_attr_group')) return
  // Stored lists already carry the ticks of the last visit, so the answer is then ignored and
  // neither lists nor table change.
  const kept = storage.get('upload_attrDataList').length > 0
  await fetchValues(page, (lists) => kept || showLists(page, lists))
}

/** Gives every chosen name its box: after "保存", and again where a lookup has failed. */
export const loadValues = (page: Attributes) =>
  fetchValues(page, (lists) => {
    page.pageFlag = false
    // An edited product's emptied table stays empty, so no value that stays may look selected.
    if (page.editing && !page.attr_group.length)
      for (const entry of [...page.attrDataList.values()].flat()) entry.status = false
    showLists(page, lists)
  })

function keepNames(page: Attributes) {
  // The map is copied because toggleName deletes from the live one; a shared map would leave
  // closeChooser nothing to restore.
  page.savedNames = { chooseAttr: page.chooseAttr, addAttrObj: new Map(page.addAttrObj) }
}

export const openChooser = (page: Attributes, frame: Page) =>
  guard(page, async () => {
    const { code, data } = await post('app/mch/get_attribute_name', lookup(page), 'm')
    if (code !== 200 || !frame.isTop) return
    page.attrList = withFlags(data?.attribute)
    // Taken before the chooser shows, so that closing it can go back to the state before the first
    // tick.
    keepNames(page)
    page.pageFlag = true
  })

/** Left without "保存", its ticks count for nothing: the next lookup would build another table from them. */
export const closeChooser = (page: Attributes) => assign(page, { ...page.savedNames, pageFlag: false })

export function toggleName(page: Attributes, entry: AttrName) {
  entry.status = !entry.status
  page.chooseAttr = (entry.status ? withName : withoutName)(page.chooseAttr, entry.text)
  // Otherwise showLists would put the unticked name back among the boxes.
  if (!entry.status) page.addAttrObj.delete(entry.text)
}

export function clearNames(page: Attributes) {
  page.chooseAttr = ''
  for (const entry of page.attrList) entry.status = false
}

export const saveNames = (page: Attributes) =>
  guard(page, async () => {
    if (!page.chooseAttr) return toast(Tips[4])
    // Asks about the hand-added and the chosen names together, as groups without values, before
    // anything is changed.
    if (!(await mayRegroup(page, emptyGroups(withName(page.addAttrStr, page.chooseAttr))))) return
    keepNames(page)
    // Emptied before the lookup, so that it sends no groups. The old rows go into known on the way
    // and can find their figures again.
    setGroups(page, [])
    await loadValues(page)
  })

/** Resolves with whether the name was taken. Call it inside the page's guard. */
export async function addName(page: Attributes, text: string, wanted: () => boolean) {
  const name = text.trim()
  if (!name || page.attrDataList.has(name)) {
    toast(name ? Tips[1] : Tips[0])
    return false
  }
  const { code, data } = await post('app/mch/get_attribute_value', { attribute_str: name }, 'm')
  if (!wanted()) return false
  // A refusal or an answer without values still adds the name, with an empty list that addValue
  // can fill.
  const values = (code === 200 && answeredLists(name, data?.list).get(name)) || []
  // A name that the server has values for goes where later lookups will send it; others are kept
  // apart. Taking it out first keeps it from standing there twice.
  const names = values.length ? 'chooseAttr' : 'addAttrStr'
  page[names] = withName(withoutName(page[names], name), name)
  page.attrDataList.set(name, values)
  page.addAttrObj.set(name, values)
  return true
}

export async function removeName(page: Attributes, name: string) {
  const others = page.attr_group.filter((group) => group.attr_group_name !== name)
  if (!(await regroup(page, others))) return
  // The name is in one string or the other, depending on whether the server had values for it, so
  // both are cleared of it.
  page.chooseAttr = withoutName(page.chooseAttr, name)
  page.addAttrStr = withoutName(page.addAttrStr, name)
  page.attrDataList.delete(name)
  page.addAttrObj.delete(name)
}

export async function toggleValue(page: Attributes, name: string, entry: AttrValue) {
  // A typed value is not unticked by a tap; removeValue takes it away.
  if (entry.isAdd && entry.status) return
  const selected = !entry.status
  if (await regroup(page, withValue(page.attr_group, name, entry.value, selected))) entry.status = selected
}

/** Resolves with whether the value was taken. */
export async function addValue(page: Attributes, name: string, text: string) {
  const value = text.trim()
  const values = page.attrDataList.get(name) ?? []
  if (!value || values.some((entry) => String(entry.value) === value)) {
    toast(value ? Tips[3] : Tips[2])
    return false
  }
  const agreed = await regroup(page, withValue(page.attr_group, name, value, true))
  if (agreed) values.unshift({ id: value, value, status: true, isAdd: true })
  return agreed
}

export async function removeValue(page: Attributes, name: string, entry: AttrValue) {
  const values = page.attrDataList.get(name) ?? []
  if (await regroup(page, withValue(page.attr_group, name, entry.value, false))) values.splice(values.indexOf(entry), 1)
}

export const addRowPicture = (page: Attributes, position: number) =>
  guard(page, async () => {
    const [url] = await getImageList(await pickImages(1))
    // Looked up after the upload, since the table may have been rebuilt in the meantime. A failed
    // upload gives no url and leaves the old picture.
    const row = page.attr_arr[position]
    if (url && row) row.img = url
  })

export async function complete(page: Attributes) {
  if (!page.attr_arr.length) return toast(Tips[5])
  // createAttributes reads these six keys on the next visit, so a change of shape has to be made
  // in both places.
  storage.set('upload_attr_group', page.attr_group)
  storage.set('upload_attr_arr', page.attr_arr)
  storage.set('upload_chooseAttr', page.chooseAttr)
  storage.set('upload_addAttrStr', page.addAttrStr)
  storage.set('upload_addAttrObj', [...page.addAttrObj])
  storage.set('upload_attrDataList', [...page.attrDataList])
  await navigateBack()
}
