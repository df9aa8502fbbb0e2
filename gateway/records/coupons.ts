import type { Cents, Instant } from './values'

export type CouponBenefit =
  | { kind: 'amountOff'; amount: Cents }
  | { kind: 'percentOff'; percent: number }
  | { kind: 'freeShipping' }
  | { kind: 'exchange'; skuId: number; price: Cents }

export interface Coupon {
  id: number
  name: string
  /** null when it is valid in the whole mall. */
  storeId: number | null
  benefit: CouponBenefit
  /** Unless it is offered beside goods too: only in the coupon centre, as a gift to members, or no longer. */
  source?: 'centre' | 'members' | 'past'
  /** The least sum of goods that it applies to. */
  threshold: Cents
  /** Counted from the day it is claimed, so that the demo never grows stale. */
  validDays: number
  remaining: number
  limitPerUser: number
  /** What a merchant sets when issuing one. With a period, `validDays` does not count. */
  period?: { from: Instant; to: Instant }
  /** Absent: all goods. */
  scope?: { goodsIds?: number[]; categoryIds?: number[] }
  issued?: number
  instructions?: string
}
