// What an exchange coupon leaves to pay, in cents, and how much of it the wallet takes.
import type { Numeric } from '@/api'
import { toCents, typedAmount } from '@/common/money'

interface Prices {
  products_total?: Numeric
  grade_rate?: Numeric
  freight?: Numeric
}

export const totalOf = ({ products_total, grade_rate, freight }: Prices) =>
  Math.round(toCents(products_total) * (Number(grade_rate) || 1)) + toCents(freight)

/** The wallet pays no more than it holds, and no more than is due. */
export const mostFromWallet = (total: number, balance: number) => Math.max(Math.min(total, balance), 0)

export function split(total: number, balance: number, typed: string) {
  const wallet = Math.min(toCents(typed), mostFromWallet(total, balance))
  return { wallet, remainder: total - wallet }
}

/** What the amount field shows for a typed text. `overBalance`: the balance alone cut it, which needs a word. */
export function correctedAmount(text: string, total: number, balance: number) {
  const typed = typedAmount(text)
  const most = mostFromWallet(total, balance)
  const tooMuch = toCents(typed) > most
  return { text: tooMuch ? String(most / 100) : typed, overBalance: tooMuch && toCents(typed) < total }
}
