import type { Cents, Instant } from './values'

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
