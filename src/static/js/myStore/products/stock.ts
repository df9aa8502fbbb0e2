import type { Numeric } from '@/api'
import type { StockCell, StockRow } from '@/api/products'

const cellsOf = (row: StockRow): StockCell[] => (Array.isArray(row) ? row : [row])

export const valuesOf = (row: StockRow) => cellsOf(row).map(({ value }) => value)

/** The cell that carries the row's figures. */
export const headOf = (row: StockRow): StockCell => cellsOf(row)[0] ?? {}

export const isLow = (stock?: Numeric, warningLevel?: Numeric) => Number(stock) < Number(warningLevel)

/** At least one piece stays. */
export const takesTooMany = (amount: string, stock?: Numeric) => Number(amount) < 0 && -Number(amount) >= Number(stock)

function amountOf(row: StockRow) {
  const { addStockNum = '' } = headOf(row)
  return addStockNum === '-' ? '' : addStockNum
}

/** Of a save without an answer. Goods may have been sold meanwhile, but only an addition raises the stock. */
const isTaken = (amount: number, moved: number) => (amount > 0 ? moved > 0 : moved <= amount)

/** The loaded rows, each with the amount that was typed for it and is still to be sent: after a refusal, all are. */
export const withTyped = (loaded: StockRow[], shown: StockRow[], refused = false): StockRow[] =>
  loaded.map((row) => {
    const before = shown.find((other) => String(valuesOf(other)) === String(valuesOf(row)))
    if (!before) return row
    const moved = Number(headOf(row).stock) - Number(headOf(before).stock)
    if (refused || !isTaken(Number(amountOf(before)), moved)) headOf(row).addStockNum = headOf(before).addStockNum
    return row
  })

export const isChanged = (row: StockRow) => Number(amountOf(row)) !== 0

export function stockChange(rows: StockRow[], pid: string) {
  const number = rows.map(amountOf).join()
  return { number, attributeInfo: JSON.stringify([{ id: headOf(rows[0] ?? []).cid, pid, num: number }]) }
}
