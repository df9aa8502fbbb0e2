import type { Cents, Instant } from './values'

export interface Presale {
  /** Of one piece; 0 where the whole price is paid at once. */
  deposit: Cents
  /** Orders are taken between these two. */
  opensAt: Instant
  closesAt: Instant
  /** The balance is due on the day of this moment, from it on. */
  balanceFrom: Instant
  quantity: number
  shipsInDays: number
}
