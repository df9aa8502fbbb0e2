// An edited product under several hands: what others have changed since it was loaded stays.
import type { SkuTableRow } from '@/api/products'
import { language } from '@/language'
import type { ProductDraft } from './draft'
import { sameFigure } from './figures'
import { combination, FIGURES } from './skuTable'

const texts = language.uploadPro

/** What can be edited, with the names that the form gives it. */
const FIELDS: Partial<Record<keyof ProductDraft, string>> = {
  proName: texts.Product,
  vstName: texts.Product_Vice,
  keyWord: texts.keyword,
  proCode: texts.code,
  proClassId: texts.category,
  chooseClass: texts.category,
  proBrandId: texts.brand,
  proBrand: texts.brand,
  cover_map: texts.cover,
  showImg: texts.Exhibition,
  costM: texts.price[0],
  oldM: texts.price[1],
  sellM: texts.price[2],
  stock: texts.inventory,
  stockWarn: texts.price[4],
  unit: texts.price[5],
  attr_group: texts.attributes,
  freightSetId: texts.freight,
  freightSet: texts.freight,
  s_type: texts.set_up[2],
  show_adr: texts.show_adr,
  volume: texts.volume,
  distributorsSetId: texts.set_up[5],
  distributorsSet: texts.set_up[5],
  richList: texts.Details[1],
}

const textOf = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value ?? ''))
const same = (one: unknown, other: unknown) => textOf(one) === textOf(other)

const COLUMNS = [...FIGURES, 'img'] as const

const sameCell = (column: (typeof COLUMNS)[number], one: SkuTableRow, other: SkuTableRow) =>
  column === 'img' ? same(one.img, other.img) : sameFigure(one[column], other[column])

const indexed = ({ attr_arr = [] }: Partial<ProductDraft>) =>
  new Map(attr_arr.map((row) => [combination(row.attr_list), row]))

/** `own` started as `loaded`, which the server holds as `latest` by now. `both` names what was changed on both sides. */
export function laidOver(own: ProductDraft, loaded: Partial<ProductDraft>, latest: Partial<ProductDraft>) {
  const both = new Set<string>()
  const merged = { ...latest }
  for (const [name, label] of Object.entries(FIELDS)) {
    const field = name as keyof ProductDraft
    if (same(own[field], loaded[field])) continue
    Object.assign(merged, { [field]: own[field] })
    if (![loaded[field], own[field]].some((value) => same(value, latest[field]))) both.add(label)
  }

  const versions = [own, loaded, latest].map(indexed)
  const rows = same(own.attr_group, loaded.attr_group) ? latest.attr_arr : own.attr_arr
  merged.attr_arr = rows?.map((row) => {
    const [mine, before, now] = versions.map((version) => version.get(combination(row.attr_list)))
    if (!mine || !before || !now) return row
    const changed = COLUMNS.filter((column) => !sameCell(column, mine, before))
    for (const column of changed)
      if (![before, mine].some((version) => sameCell(column, version, now)))
        both.add(language.setAttr.price[COLUMNS.indexOf(column)] ?? '')
    return { ...now, ...Object.fromEntries(changed.map((column) => [column, mine[column]])) }
  })
  return { merged, both: [...both] }
}
