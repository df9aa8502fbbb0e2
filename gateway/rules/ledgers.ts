// `balance` and `score` change only here, so that each change has its entry.
import type { Cents, Instant, Shop, Store, User } from '../records'
import { WALLET_KINDS, type WalletKind } from '../records/ledgers'
import { refuse } from '../handlers'
import { now } from './clock'

export const ownerOf = (holder: User | Store) => ('account' in holder ? { userId: holder.id } : { storeId: holder.id })

const newestFirst = <T extends { at: Instant }>(entries: T[]) => entries.reverse().sort((a, b) => b.at - a.at)

/** Adds `amount` to the wallet, or takes it when it is below 0. Refuses what the balance does not cover. */
export function moveMoney(shop: Shop, holder: User | Store, amount: Cents, kind: WalletKind, sNo?: string) {
  if (!Number.isInteger(amount)) refuse('请填写正确的金额')
  if (amount < 0 && holder.balance + amount < 0) refuse('余额不足')
  if (!amount) return
  holder.balance += amount
  shop.walletLedger.push({ ...ownerOf(holder), kind, amount, at: now(shop), sNo })
}

/** Newest first, each with the balance that it left. */
export function walletEntries(shop: Shop, holder: User | Store) {
  const { userId, storeId } = ownerOf(holder)
  const own = shop.walletLedger.filter((entry) => entry.userId === userId && entry.storeId === storeId)
  let balance = holder.balance
  return newestFirst(own).map((entry) => {
    const balanceAfter = balance
    balance -= entry.amount
    return { ...entry, ...WALLET_KINDS[entry.kind], balanceAfter }
  })
}

export function movePoints(shop: Shop, user: User, points: number, name: string) {
  if (user.score + points < 0) refuse('积分不足')
  if (!points) return
  user.score += points
  shop.pointsLedger.push({ userId: user.id, name, points, at: now(shop) })
}

/** Newest first. */
export const pointsEntries = (shop: Shop, user: User) =>
  newestFirst(shop.pointsLedger.filter(({ userId }) => userId === user.id))
