/*
 * Describes bargain offers and the bargains users open on them, linked by `offerId`, with the cuts
 * kept inside each bargain.
 */
import type { Cents, Instant } from './index'

export interface BargainOffer {
  id: number
  skuId: number
  price: Cents
  floor: Cents
  startsAt: Instant
  endsAt: Instant
  withdrawn?: boolean
}

export interface Bargain {
  no: string
  offerId: number
  userId: number
  /** The owner's first. */
  cuts: { userId: number; amount: Cents }[]
  flooredAt?: Instant
}

/**
 * A count of 3 gives B1003.
 */
export const bargainNo = (count: number) => `B${1000 + count}`
