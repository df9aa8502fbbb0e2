// `balance` and `score` change only here, so that each change has its entry.
import type { Cents, Instant, Shop, Store, User } from '../demo'
import { refuse } from '../handlers'
import { now } from './clock'

/** `type` is the code that a buyer's wallet shows; a store's records show the `name`. */
export const WALLET_KINDS = {
  topUp: { type: 1, name: '充值' },
  withdrawal: { type: 2, name: '申请提现' },
  purchase: { type: 4, name: '余额消费' },
  refund: { type: 5, name: '退款' },
  deposit: { type: 11, name: '交纳保证金' },
  transfer: { type: 13, name: '转入余额' },
  sale: { type: 13, name: '订单收入' },
  collection: { type: 13, name: '扫码收款' },
  grant: { type: 14, name: '系统充值' },
  invitation: { type: 14, name: '邀请奖励' },
  withdrawalRefused: { type: 22, name: '提现失败' },
  cancellation: { type: 23, name: '取消订单' },
  auctionDeposit: { type: 26, name: '上交竞拍押金' },
  auctionRefund: { type: 27, name: '退竞拍押金' },
  cashback: { type: 30, name: '会员返现' },
}

export type WalletKind = keyof typeof WALLET_KINDS

/** Belongs to a user or to a store. */
export interface WalletEntry {
  userId?: number
  storeId?: number
  kind: WalletKind
  /** Below 0 when money went out. */
  amount: Cents
  at: Instant
  /** The number of the order or payment that it belongs to. */
  sNo?: string
  /** Who paid a collection. */
  payer?: string
}

export interface PointsEntry {
  userId: number
  /** What they were gained or used for. */
  name: string
  /** Below 0 when points were used. */
  points: number
  at: Instant
}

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
