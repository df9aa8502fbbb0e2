import type { Cents, Instant } from './values'

export interface FlashOffer {
  /** The `sec_id` of its purchases. */
  id: number
  goodsId: number
  /** Of the cheapest SKU; the others are reduced by as much. */
  price: Cents
  quantity: number
  /** Pieces that went to buyers outside the order book. */
  sold: number
  /** The most pieces that one user may buy. */
  limit: number
  /** It runs between these hours after its slot's start. */
  hours: [from: number, to: number]
  /** The platform's own sale, not its store's. */
  platform?: boolean
  /** It takes reservations, but no demo account may buy it. */
  barred?: boolean
}

/** A time slot. It starts anew every day. */
export interface FlashSale {
  id: number
  startsAt: Instant
  offers: FlashOffer[]
}
