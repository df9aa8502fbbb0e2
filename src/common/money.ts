import type { Numeric } from '@/api'

/** Sums are made in whole cents. What is no amount counts as 0. */
export const toCents = (amount: Numeric | null | undefined) => Math.round(Number(amount) * 100) || 0

/** "12.50" */
export const formatCents = (cents: number) => (cents / 100).toFixed(2)

/** For the answer to a load: without its amount it has failed, or the page would offer to pay nothing. */
export const withAmount = <A extends { code?: number }>(answer: A, amount: Numeric | null | undefined) =>
  answer.code === 200 && (amount ?? '') === '' ? { code: 0 } : answer

/** Two decimals; "0.00" for what is no amount. */
export const formatMoney = (amount: Numeric | null | undefined) => formatCents(toCents(amount))

/** "￥12.50" */
export const yuan = (amount: Numeric | null | undefined) => `￥${formatMoney(amount)}`

/** What one of `num` pieces costs, where only their sum is known. */
export const priceOfOne = (sum: Numeric | undefined, num: Numeric | null | undefined) =>
  formatCents(toCents(sum) / (Number(num) || 1))

/** An amount while it is typed: without a sign, and rounded as soon as it has a third decimal. */
export function typedAmount(text: string): string {
  const unsigned = text.replace(/^-/, '')
  // Shifting the point in the text keeps 1.005 from falling to 1.00.
  return /\.\d{3}/.test(unsigned) ? (Math.round(Number(`${unsigned}e2`)) / 100).toFixed(2) : unsigned
}

/** A typed amount as it may go out. Empty for what is none: a lone point, a sign, a third decimal. */
export const amountOf = (typed: string) => (/^(\d+\.?\d{0,2}|\.\d{1,2})$/.test(typed) ? typed.replace(/\.$/, '') : '')

/** A discount is sent as the share of the price that remains. */
export const isRate = (rate: Numeric | undefined) => Number(rate) > 0 && Number(rate) < 1

/** The figure before "折": 0.57 is 5.7, which plain multiplication misses. Without a rate, 10. */
export const tenthsOf = (rate: Numeric | undefined) => Number(((Number(rate) || 1) * 10).toFixed(4))

/** What a member's grade takes off, in cents. */
export const gradeSaving = ({
  grade_rate,
  grade_rate_amount,
}: {
  grade_rate?: Numeric
  grade_rate_amount?: Numeric
}) => (isRate(grade_rate) ? toCents(grade_rate_amount) : 0)
