import type { Sku } from './index'
import type { Cents, Instant, PicturePath } from './values'

/** A group buy or flash sale of the whole platform, for which stores register goods. */
export interface Campaign {
  id: number
  type: 'pt' | 'ms'
  name: string
  picture: PicturePath
  period: { from: Instant; to: Instant }
  registration: { from: Instant; to: Instant }
}

export const REVIEW = { draft: 0, pending: 1, approved: 2, rejected: 3 } as const

/** A SKU that a store has registered. */
export interface CampaignEntry {
  id: number
  campaignId: number
  storeId: number
  skuId: number
  price: Cents
  stock: number
  review: (typeof REVIEW)[keyof typeof REVIEW]
  reason?: string
  /** While it is pending. */
  submittedAt?: Instant
}

export const costOf = (sku: Sku): Cents => sku.cost ?? Math.round(sku.price * 0.6)
