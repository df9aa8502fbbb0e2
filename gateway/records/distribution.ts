/*
 * Keeps the whole distribution scheme in one object. Distributors, referrals, applications and
 * payouts name people by user id only, and a distributor's grade is a `levelId`, so a level's id
 * must stay the same while distributors hold it.
 */
import type { Cents, Instant } from './values'

export interface CommissionPayout {
  id: number
  userId: number
  amount: Cents
  fee: Cents
  /** See `PAYOUT`. */
  status: number
  at: Instant
  reviewAt: Instant
  reason?: string
}

export interface Distribution {
  /** Lowest first. */
  levels: { id: number; name: string; packages: number[] }[]
  distributors: { userId: number; levelId: number }[]
  referrals: { userId: number; referrerId: number; at: Instant }[]
  applications: { userId: number; name: string; reviewAt: Instant }[]
  payouts: CommissionPayout[]
  /** What the codes on posters stand for. */
  codes: { key: string; parameter: string; until: Instant }[]
  terms: { least: Cents; mostPerDay: Cents; feeRate: number; rules: string; agreement: string; notes: string }
}
