/*
 * Describes an auction, which keeps its participants and bids inside its own record, and holds the
 * rules as one HTML string.
 */
import type { PayMethod } from './orders'
import { paragraphs, type Cents, type Instant } from './values'

export interface Auction {
  id: number
  skuId: number
  startPrice: Cents
  increment: Cents
  deposit: Cents
  startsAt: Instant
  endsAt: Instant
  /** With fewer participants it fails. */
  quorum: number
  withdrawn: boolean
  participants: { userId: number; method: PayMethod; refunded?: boolean }[]
  /** The leading one first. */
  bids: { userId: number; price: Cents; at: Instant }[]
}

/**
 * The 24 hours to pay are plain words here, so a change of that term must be made in this text
 * too.
 */
export const AUCTION_RULES = [
  '<h3>参拍</h3>',
  paragraphs('1. 选择收货地址并交纳保证金后即可出价。', '2. 每次出价不得低于最新价加一个加价幅度，出价后不可撤回。'),
  '<h3>成交</h3>',
  paragraphs('3. 竞拍结束时出价最高者获拍，须在24小时内付款。', '4. 无人出价或未达到竞拍人数的，拍品流拍。'),
  '<h3>保证金</h3>',
  paragraphs('5. 未获拍者的保证金在竞拍结束后原路退回；获拍者的在付款后退回，逾期未付款的不予退还。'),
].join('')
