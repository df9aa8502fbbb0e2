import type { Numeric } from '@/api'
import type { OrderGift, OrderRecord, OrderType } from '@/api/orders'
import { is, recordOf } from '@/common/values'

export const isCrossBorder = (proType: Numeric | undefined) => is(proType, 2)

/** The server has two codes for an order that costs points. */
export const costsPoints = (otype: OrderType | undefined) => otype === 'IN' || otype === 'integral'

/** The kind as the payment page knows it: a store's group buys are "pt" in an order's record, and "PT" there. */
export const payableKind = ({ otype, sNo }: Pick<OrderRecord, 'otype' | 'sNo'>) =>
  String(sNo).startsWith('PT') ? 'PT' : otype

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
