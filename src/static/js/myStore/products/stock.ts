import type { Numeric } from '@/api'
import type { StockCell, StockRow } from '@/api/products'

export const cellsOf = (row: StockRow): StockCell[] => (Array.isArray(row) ? row : [row])

/** The cell that carries the row's figures. */
export const headOf = (row: StockRow): StockCell => cellsOf(row)[0] ?? {}

export const isLow = (stock?: Numeric, warningLevel?: Numeric) => Number(stock) < Number(warningLevel)

/** At least one piece stays. */
export const takesTooMany = (amount: string, stock?: Numeric) => Number(amount) < 0 && -Number(amount) >= Number(stock)

const amountOf = (row: StockRow) => (headOf(row).addStockNum === '-' ? '' : headOf(row).addStockNum)

export const isChanged = (row: StockRow) => Number(amountOf(row)) !== 0

export function stockChange(rows: StockRow[], pid: string) {
  const number = rows.map(amountOf).join()
  return { number, attributeInfo: JSON.stringify([{ id: headOf(rows[0] ?? []).cid, pid, num: number }]) }
}
