import type { Numeric } from '@/api'
import type { OrderGift, OrderRecord } from '@/api/orders'
import { is, recordOf } from '@/common/values'

export const isCrossBorder = (proType: Numeric | undefined) => is(proType, 2)

export const giftOf = (order: Pick<OrderRecord, 'subtraction_list'>): OrderGift | undefined =>
  recordOf(order.subtraction_list)

/** What something costs: money, points or both. */
export interface Cost {
  money?: Numeric
  points?: Numeric
}

/** Beside points, no money is no part of the price. */
export const withPoints = (money: Numeric | undefined, points: Numeric | undefined): Cost =>
  Number(money) > 0 ? { money, points: points ?? 0 } : { points: points ?? 0 }
