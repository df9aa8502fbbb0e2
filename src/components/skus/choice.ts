// The rules of the SKU chooser. Values are compared attribute by attribute and never through a joined text,
// so a value may contain a comma or occur in two attributes.
import type { Numeric } from '@/api'
import type { SkuRow } from '@/api/goods'
import { systemInfo } from '@/platform/system'

export const MAX_QUANTITY = 200

const RESERVED = ['SkuID', 'Price', 'Pic', 'Stock']

/** The chosen value by attribute name. An attribute without a choice is absent. */
export type Choice = Record<string, string>

export interface ValueEntry {
  name: string
  active: boolean
  disabled: boolean
}

export interface ChosenSku {
  /** The values joined by ","; absent for a product without attributes. */
  name?: string
  cid: Numeric
  skus: { sku: Numeric; Pic: string; price: Numeric; Stock: number }
}

/** Empty while the choice is incomplete. */
export type HaveSkuBean = ChosenSku | ''

/** What the chooser's `confirm` carries. It refuses neither an incomplete choice nor a stock of 0: its host does. */
export interface SkuConfirmation {
  haveSkuBean: HaveSkuBean
  /** The quantity. */
  numb: number
  /** The stock of the choice. */
  num: number
  price: Numeric
  imgurl: string
}

const valueOf = (row: SkuRow, key: string) => String(row[key] ?? '')

/**
 * The attribute names, in the merchant's order. The iOS shell parses an answer before it hands it on, and loses the
 * order of a row's keys, but not that of the rows, in which the first attribute changes least often (红 S, 红 M, 蓝 S,
 * 蓝 M). Where the rows don't tell, the names decide.
 */
export function getAllKeys(rows: SkuRow[]): string[] {
  const names = Object.keys(rows[0] ?? {}).filter((key) => !RESERVED.includes(key))
  const { native, osName } = systemInfo()
  if (!native || osName !== 'ios') return names
  const changes = (key: string) => rows.filter((row, at) => row[key] !== rows[at - 1]?.[key]).length
  return names.sort().sort((one, other) => changes(one) - changes(other))
}

const ownStock = (row: SkuRow) => Math.max(Number(row.Stock) || 0, 0)

const holders = (rows: SkuRow[], choice: Choice) =>
  rows.filter((row) => Object.entries(choice).every(([key, value]) => valueOf(row, key) === value))

/** The stock of all SKUs that hold the choice. */
export const stockOf = (rows: SkuRow[], choice: Choice) =>
  holders(rows, choice).reduce((sum, row) => sum + ownStock(row), 0)

/** Each attribute with its values. A value is disabled when taking it would leave no stock. */
export function combineAttr(rows: SkuRow[], choice: Choice): { key: string; values: ValueEntry[] }[] {
  return getAllKeys(rows).map((key) => {
    // As keys of a record, whole numbers come first and ascending (64, 128, 1T); the rest keeps its order.
    const names = Object.keys(Object.fromEntries(rows.map((row) => [valueOf(row, key), true]))).filter(Boolean)
    const values = names.map((name) => {
      const active = choice[key] === name
      return { name, active, disabled: !active && stockOf(rows, { ...choice, [key]: name }) === 0 }
    })
    return { key, values }
  })
}

/** A second tap on a value takes it back. */
export function toggled(choice: Choice, key: string, name: string): Choice {
  const { [key]: before, ...others } = choice
  return before === name ? others : { ...others, [key]: name }
}

/** The choice that leads to this SKU; none if it is gone or sold out. */
export function choiceOf(rows: SkuRow[], id: Numeric): Choice {
  const row = rows.find(({ SkuID }) => String(SkuID) === String(id))
  return row && ownStock(row) ? Object.fromEntries(getAllKeys(rows).map((key) => [key, valueOf(row, key)])) : {}
}

/** The choice without the values that the product no longer has; none if the rest of it is sold out. */
export function stillOffered(rows: SkuRow[], choice: Choice): Choice {
  const known = Object.entries(choice).filter(([key, value]) => rows.some((row) => valueOf(row, key) === value))
  const kept = Object.fromEntries(known)
  return stockOf(rows, kept) ? kept : {}
}

/** A product without attributes has nothing to choose, so its first SKU is chosen. */
export function chosenSku(rows: SkuRow[], choice: Choice): HaveSkuBean {
  const values = getAllKeys(rows).map((key) => choice[key])
  const [row] = values.every(Boolean) ? holders(rows, choice) : []
  if (!row) return ''
  const skus = { sku: row.SkuID, Pic: row.Pic, price: row.Price, Stock: ownStock(row) }
  return { ...(values.length > 0 && { name: values.join(',') }), cid: row.SkuID, skus }
}

/** The whole number that a typed quantity stands for. Only a stock of 0 brings it below 1. */
export function limitQuantity(typed: Numeric, stock: number, limit: number): number {
  const wanted = Math.min(Math.trunc(Number(typed)) || 0, limit)
  return wanted < 1 ? 1 : Math.min(wanted, stock)
}
