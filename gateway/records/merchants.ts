import type { Address, Instant } from './values'

interface Owner {
  realName: string
  idNumber: string
  tel: string
  /** The business scope. */
  range: string
}

/** The back office's side of a store that has an owner. */
export interface Merchant extends Owner {
  storeId: number
  mayUpload: boolean
  mayPickPlatformGoods: boolean
}

/** A store that waits for the platform's approval. */
export interface StoreApplication extends Owner {
  userId: number
  name: string
  slogan: string
  address: Address
  approvedAt: Instant
}

export interface Visit {
  storeId: number
  userId: number
  event: string
  at: Instant
}

export const FULL_RIGHTS = { mayUpload: true, mayPickPlatformGoods: true }
