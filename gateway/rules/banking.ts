/*
 * Picks out a holder's cards and withdrawals, masks card numbers for display, and turns pending
 * withdrawals into paid ones once their review time has come.
 */
import type { BankCard, Owned, Withdrawal } from '../records/banking'
import type { Shop, Store, User } from '../records'
import { now, timed } from './clock'
import { ownerOf } from './ledgers'

const ownedBy = (holder: User | Store) => (record: Owned) =>
  record.userId === ownerOf(holder).userId && record.storeId === ownerOf(holder).storeId

/** The default card first. */
export const cardsOf = (shop: Shop, holder: User | Store): BankCard[] =>
  shop.bankCards.filter(ownedBy(holder)).sort((a, b) => Number(!!b.isDefault) - Number(!!a.isDefault))

/** Newest first. */
export const withdrawalsOf = (shop: Shop, holder: User | Store): Withdrawal[] =>
  shop.withdrawals.filter(ownedBy(holder)).sort((a, b) => b.appliedAt - a.appliedAt)

/**
 * Keeps the length: of 19 digits the first 4 and the last 5 stay, with 10 stars between them.
 */
export const maskedNumber = (number: string) => number.slice(0, 4) + number.slice(-5).padStart(number.length - 4, '*')

export const cardView = ({ id, holder, bank, branch, number, isDefault }: BankCard) => ({
  id,
  Cardholder: holder,
  Bank_name: bank,
  branch,
  Bank_card_number: maskedNumber(number),
  is_default: isDefault ? 1 : 0,
})

timed((shop) => {
  // A missing `reviewedAt` becomes NaN, which compares false, so that withdrawal stays pending.
  for (const withdrawal of shop.withdrawals)
    if (withdrawal.status === 'pending' && Number(withdrawal.reviewedAt) <= now(shop)) withdrawal.status = 'paid'
})
