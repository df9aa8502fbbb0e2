import type { Numeric } from '@/api'
import type { OrderGift, OrderRecord } from '@/api/orders'

/** Whether a field, sent as a number or as text, is one of these codes. An absent field is none, not even 0. */
export const is = (value: Numeric | null | undefined, ...codes: number[]) =>
  value != null && value !== '' && codes.includes(Number(value))

export const isCrossBorder = (proType: Numeric | undefined) => is(proType, 2)

export const giftOf = ({ subtraction_list: gift }: Partial<OrderRecord>): OrderGift | undefined =>
  gift && !Array.isArray(gift) ? gift : undefined

/** What something costs: money, points or both. */
export interface Cost {
  money?: Numeric
  points?: Numeric
}

/** Beside points, no money is no part of the price. */
export const withPoints = (money: Numeric | undefined, points: Numeric | undefined): Cost =>
  Number(money) > 0 ? { money, points: points ?? 0 } : { points: points ?? 0 }
