// An edited product under several hands: what others have changed since it was loaded stays.
import { rebase } from '@/common/rebase'
import { language } from '@/language'
import type { LoadedProduct, ProductDraft } from './draft'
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

const EDITABLE = Object.keys(FIELDS) as (keyof ProductDraft)[]
const COLUMNS = [...FIGURES, 'img' as const]

const indexed = ({ attr_arr }: LoadedProduct) => new Map(attr_arr.map((row) => [combination(row.attr_list), row]))

/** `own` started as `loaded`, which the server holds as `latest` by now. `both` names what was changed on both sides. */
export function laidOver(own: ProductDraft, loaded: LoadedProduct, latest: LoadedProduct) {
  const { draft, touched, overtaken } = rebase(own, loaded, latest, EDITABLE)
  const both = overtaken.map((field) => FIELDS[field])
  const versions = [own, loaded, latest].map(indexed)
  const rows = touched.includes('attr_group') ? own.attr_arr : draft.attr_arr
  const attr_arr = rows.map((row) => {
    const [mine, before, now] = versions.map((version) => version.get(combination(row.attr_list)))
    if (!mine || !before || !now) return row
    const figures = rebase(mine, before, now, COLUMNS)
    both.push(...figures.overtaken.map((column) => language.setAttr.price[COLUMNS.indexOf(column as 'img')]))
    return figures.draft
  })
  // A category brings its own brands.
  const brands = touched.includes('proClassId') ? own.brands : draft.brands
  return { merged: { ...draft, attr_arr, brands }, both: [...new Set(both)] }
}
