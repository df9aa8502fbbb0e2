// Sums, selection and quantities of the cart.
import type { Numeric } from '@/api'
import type { CartRow, CartStoreGroup } from '@/api/cart'
import { formatCents, toCents } from '@/common/money'
import { listOf } from '@/common/values'
import { language } from '@/language'

const texts = language.shoppingCart

const wholePart = (value: Numeric) => Math.max(Math.trunc(Number(value)) || 0, 0)

export const filledGroups = (groups: CartStoreGroup[] | undefined) =>
  listOf(groups).filter((group) => group.list?.length)

export const linesOf = (groups: CartStoreGroup[]) => groups.flatMap((group) => group.list ?? [])

export const quantityOf = (line: Pick<CartRow, 'num'>) => wholePart(line.num)
export const stockOf = (line: Pick<CartRow, 'stock'>) => wholePart(line.stock)
export const exceedsStock = (line: CartRow) => quantityOf(line) > stockOf(line)

export const countOf = (lines: Pick<CartRow, 'num'>[]) => lines.reduce((sum, line) => sum + quantityOf(line), 0)

export const totalOf = (lines: CartRow[]) =>
  formatCents(lines.reduce((sum, line) => sum + toCents(line.price) * quantityOf(line), 0))

/** "松石绿，500ml" */
export const valuesOf = ({ skuBeanList }: CartRow) =>
  (skuBeanList ?? []).flatMap(({ name, selected }) => (selected ? name : [])).join('，')

export const allSelected = (selection: CartRow[], lines: CartRow[]) =>
  selection.length > 0 && selection.length === lines.length

export interface QuantityChange {
  /** What the field shows next. */
  num: Numeric
  /** What the server is told, if anything. A typed quantity travels as text. */
  save?: Numeric
  notice?: string
}

export function stepDown(line: CartRow): QuantityChange {
  const num = quantityOf(line) - 1
  return num < 1 ? { num: 1, notice: texts.reduceNo } : { num, save: num }
}

export function stepUp(line: CartRow): QuantityChange {
  const num = quantityOf(line) + 1
  return num > stockOf(line) ? { num: line.num, notice: texts.addNo } : { num, save: num }
}

/** The text is left alone where it can be, since the user may not have finished. */
export function typeQuantity(line: CartRow, text: string): QuantityChange {
  const typed = Number(text)
  if (!text || !(typed >= 0)) return { num: '' }
  if (typed === 0) return { num: 0 }
  if (typed < 1) return { num: 1, notice: texts.reduceNo }
  if (wholePart(text) > stockOf(line)) return { num: stockOf(line), notice: texts.addNo }
  return { num: text, save: String(wholePart(text)) }
}

/** The whole quantity, at least 1, that a line's field stands for. */
export function settledQuantity(line: CartRow): Numeric {
  const whole = quantityOf(line)
  return whole && typeof line.num === 'string' ? String(whole) : whole || 1
}

export function leaveField(line: CartRow): QuantityChange {
  const num = settledQuantity(line)
  return exceedsStock(line) ? { num: stockOf(line), notice: texts.addNo } : { num, save: num }
}
