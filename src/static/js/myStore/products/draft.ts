// The product editor's record: how answers fill it, what it must hold, and the request that it becomes.
import type { Numeric, Sparse } from '@/api'
import type { AttrGroup, CategoryEntry, Mark, Named, ProductEditData } from '@/api/products'
import type { ProductSubmission, ProductUploadOptions, SkuTableRow } from '@/api/products'
import type { FilterBrand } from '@/api/storePromotions'
import { toCents } from '@/common/money'
import { listOf, withFlags } from '@/common/values'
import { language } from '@/language'
import type { Crumb } from './crumbs'

/**
 * A factory, so that two editors do not share their lists. ProductDraft is derived from it, hence
 * the casts: '' stands for a figure or id that is not filled in yet, but may later be a number.
 */
export const createDraft = () => ({
  /** Empty for a new product. */
  p_id: '',
  proName: '',
  vstName: '',
  keyWord: '',
  proWegiht: '' as Numeric,
  proCode: '',
  proClassId: '' as Numeric,
  chooseClass: [] as Crumb[],
  proBrand: '',
  proBrandId: '0' as Numeric,
  cover_map: '',
  showImg: [] as string[],
  costM: '' as Numeric,
  oldM: '' as Numeric,
  sellM: '' as Numeric,
  stock: '' as Numeric,
  stockWarn: '' as Numeric,
  unit: '',
  attr_group: [] as AttrGroup[],
  attr_arr: [] as SkuTableRow[],
  freightSet: '',
  freightSetId: '' as Numeric,
  s_type: [] as Mark[],
  active: [] as Mark[],
  show_adr: [] as Mark[],
  show_adrStatus: true,
  distributorsStatus: false,
  distributorsSet: '',
  distributorsSetId: 0 as Numeric,
  downLineStatus: false,
  downLineAdd: '',
  volume: '' as Numeric,
  richList: '',
  frames_status: '' as Numeric,

  // what the pickers offer
  brands: [] as FilterBrand[],
  templates: [] as Named[],
  units: [] as string[],
  levels: [] as Named[],
})

export type ProductDraft = ReturnType<typeof createDraft>

type Options = Sparse<ProductUploadOptions>

/**
 * Expects flags that have gone through withFlags: the text '0' would count as set.
 */
export const marked = (marks: Mark[]) => marks.filter(({ status }) => status)

/**
 * freight_list may be a list or an object keyed by position; Object.values takes both.
 */
export const templatesOf = (options?: Options) => Object.values(options?.freight_list ?? [])

/** Of several defaults the last one counts. */
export function templateChoice(options: Options | undefined, orFirst = false) {
  const templates = templatesOf(options)
  const preferred = templates.filter(({ is_default }) => Number(is_default) === 1).pop()
  // Defaults of 1, 1, 0 on the ids 1, 2, 3 choose id 2. Without a default, orFirst falls back on
  // the first template if freight_list is a real list; otherwise name and id stay '', and
  // problemOf refuses the draft as incomplete.
  const chosen = preferred ?? (orFirst && Array.isArray(options?.freight_list) ? templates[0] : undefined)
  return { templates, freightSet: chosen?.name ?? '', freightSetId: chosen?.id ?? '' }
}

const offered = (options: Options) => ({
  templates: templatesOf(options),
  levels: listOf(options.distributors),
  units: listOf(options.unit),
  s_type: withFlags(options.s_type),
  show_adr: withFlags(options.show_adr),
  active: withFlags(options.plugin_list?.active),
})

export function newProduct(options: Options = {}) {
  const choices = offered(options)
  // A new product offers just what is named 正价, ticked whatever flag the server sent. The result
  // has to be spread after choices, which still holds the full list.
  const active = choices.active.filter(({ name }) => name === '正价').map((entry) => ({ ...entry, status: true }))
  return { ...choices, ...templateChoice(options), active } satisfies Partial<ProductDraft>
}

/**
 * A missing or unreadable amount becomes '', so the field stays empty instead of showing NaN;
 * '9.90' becomes 9.9.
 */
const asNumber = (amount: Numeric | undefined) => (Number.isFinite(Number(amount ?? NaN)) ? Number(amount) : '')

export function loadedProduct(data: Sparse<ProductEditData> = {}) {
  const { list, initial } = data
  const choices = offered(data)
  // A lone category comes as an object instead of a list; wrapping and flattening makes a path of
  // either. Its last entry is the product's own category.
  const path = [data.product_class_list1 || []].flat() as CategoryEntry[]
  const brand = data.brand_class_list1 || undefined
  const template = data.freight_list1 || undefined
  // A level id other than 0 turns distributorsStatus on and show_adrStatus off. Without one,
  // show_adrStatus follows the first active entry, and an empty list counts as ticked.
  const levelId = data.distributors1?.id ?? 0
  return {
    ...choices,
    frames_status: data.status ?? '',
    proName: list?.product_title ?? '',
    vstName: list?.subtitle ?? '',
    keyWord: list?.keyword ?? '',
    proWegiht: list?.weight ?? '',
    proCode: list?.scan ?? '',
    volume: list?.volume ?? '',
    downLineStatus: Number(list?.is_hexiao) === 1,
    downLineAdd: list?.hxaddress ?? '',
    chooseClass: path,
    proClassId: path[path.length - 1]?.cid ?? '',
    brands: listOf(data.brand_list ?? list?.brand_list),
    proBrand: brand?.brand_name ?? '',
    proBrandId: brand?.brand_id ?? '',
    cover_map: data.cover_map ?? '',
    showImg: listOf(data.imgurls),
    costM: asNumber(initial?.cbj),
    oldM: initial?.yj ?? '',
    sellM: asNumber(initial?.sj),
    stock: initial?.kucun ?? '',
    stockWarn: initial?.stockWarn ?? '',
    unit: initial?.unit ?? '',
    attr_group: listOf(data.attr),
    attr_arr: listOf(data.attrList),
    freightSet: template?.name ?? '',
    freightSetId: template?.id ?? '',
    distributorsSet: data.distributors1?.name ?? '',
    distributorsSetId: levelId,
    distributorsStatus: !!Number(levelId),
    show_adrStatus: !Number(levelId) && choices.active.slice(0, 1).every(({ status }) => status),
    richList: data.content || '',
  } satisfies Partial<ProductDraft>
}

/**
 * The keys come from loadedProduct and the types from ProductDraft, so that laidOver can compare
 * the record with a draft field by field.
 */
export type LoadedProduct = Pick<ProductDraft, keyof ReturnType<typeof loadedProduct>>

/** The first thing that keeps the product from being sent. Its prices and stock are the server's to refuse. */
export function problemOf(draft: ProductDraft): string | undefined {
  const { check, cbjFail } = language.toasts.uploadPro
  const { proName, keyWord, proClassId, unit, freightSet, cover_map, showImg } = draft
  // The order of the checks decides which message shows when several apply. An empty picture list
  // and a category id of 0 count as gaps.
  if (![proName, keyWord, proClassId, unit, freightSet, cover_map, showImg.length].every(Boolean)) return check[1]
  // Compared in cents, so '10' and 10 are the same amount, and a cost equal to the sale price
  // passes.
  if (toCents(draft.costM) > toCents(draft.sellM)) return cbjFail
  return draft.downLineStatus && !draft.downLineAdd ? check[0] : undefined
}

export function submission(draft: ProductDraft, type: ProductSubmission['type']): ProductSubmission {
  // These are joined by commas in initial, so a comma within a figure or the unit would split it.
  // An empty stock goes out as "kucun=", not as 0.
  const { costM, oldM, sellM, stock, unit, stockWarn } = draft
  // Used for s_type and active, while show_adr sends positions: flags on, off, on with the values
  // 1, 2, 3 give '1,3' here and '0,2' there.
  const values = (marks: Mark[]) => marked(marks).map(({ value }) => value)
  return {
    p_id: draft.p_id || undefined,
    type,
    product_title: draft.proName,
    subtitle: draft.vstName,
    keyword: draft.keyWord,
    weight: draft.proWegiht,
    scan: draft.proCode,
    volume: draft.volume,
    is_hexiao: Number(draft.downLineStatus),
    hxaddress: draft.downLineAdd,
    cid: draft.proClassId,
    brand_id: draft.proBrandId || 0,
    freight_id: draft.freightSetId,
    distributor_id: draft.distributorsSetId || 0,
    cover_map: draft.cover_map,
    initial: `cbj=${costM},yj=${oldM},sj=${sellM},kucun=${stock},unit=${unit},stockWarn=${stockWarn}`,
    content: draft.richList,
    imgurls: JSON.stringify(draft.showImg),
    attr: JSON.stringify(draft.attr_group),
    attrList: JSON.stringify(draft.attr_arr),
    s_type: values(draft.s_type).join(),
    active: values(draft.active).join(),
    show_adr: draft.show_adr.flatMap(({ status }, at) => (status ? at : [])).join(),
  }
}
