import type { Address, Cents, Instant, PicturePath } from './values'

export interface Store {
  id: number
  name: string
  company: string
  /** The user who manages it; null when the owner has no account in the demo. */
  ownerId: number | null
  logo: PicturePath
  cover: PicturePath
  slogan: string
  open: boolean
  address: Address
  longitude: number
  latitude: number
  phone: string
  services: string[]
  followers: number
  /** Changes only through the wallet ledger. */
  balance: Cents
  /** Absent while it is unpaid. */
  deposit?: { amount: Cents; paidAt: Instant }
}
