import { yuan, type Cents, type Instant } from './values'

/** A user's, or a store's. */
export interface Owned {
  userId?: number
  storeId?: number
}

export interface BankCard extends Owned {
  id: number
  holder: string
  bank: string
  branch: string
  number: string
  /** Only a store has one. */
  isDefault?: boolean
}

export interface Withdrawal extends Owned {
  id: number
  /** What left the wallet; the fee is kept back from it. */
  amount: Cents
  fee: Cents
  /** The card as it was then. */
  bank: string
  number: string
  status: 'pending' | 'paid' | 'refused'
  appliedAt: Instant
  /** While it is pending: when it will be paid. Without one it stays pending. */
  reviewedAt?: Instant
  /** Of a refusal. */
  reason?: string
}

export const WALLET_TERMS = {
  leastTopUp: yuan(10),
  leastWithdrawal: yuan(10),
  mostWithdrawal: yuan(5000),
  feePercent: 0.6,
}

export const feeOn = (amount: Cents) => Math.round((amount * WALLET_TERMS.feePercent) / 100)
