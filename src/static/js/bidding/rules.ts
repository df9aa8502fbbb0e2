// What an auction's state means for a card, a button and a tap. Marks come as texts and as numbers.
import type { Numeric } from '@/api'
import type { AuctionListItem, AuctionMark, AuctionRecord, BidRecord } from '@/api/auctions'
import { splitSeconds } from '@/common/countdown'
import { pad } from '@/common/dates'
import { toCents } from '@/common/money'
import { is } from '@/common/values'
import { parseRecord, withQuery, type Query } from '@/platform/url'

export const DETAIL = '/pagesA/bidding/bidding_detailed'
export const BIDDING = '/pagesA/bidding/bidding_detailed_Two'
export const CHECKOUT = '/pagesA/bidding/bidding_order'

/** How a list or a share link names an auction. `type` 0: it has not started. */
export interface LinkRecord {
  bindding_id?: Numeric
  type?: AuctionMark
  isfx?: Numeric | boolean
  mark?: AuctionMark
}

export const detailRoute = (link: LinkRecord) => withQuery(DETAIL, { bid: JSON.stringify(link) })

/** Nothing for a query that names no auction. `stored` is the auction that was opened last. */
export function linkRecordOf({ bid, isfx, type, bindding_id }: Query, stored: Numeric): LinkRecord | undefined {
  const link = bid ? parseRecord<LinkRecord>(bid) : { isfx, type, mark: type, bindding_id }
  const id = link?.bindding_id || stored
  return link && id && typeof id !== 'object' ? { ...link, bindding_id: id } : undefined
}

/** What a tapped card leaves in the store. `head_id` is the list's tab. */
export function handOver({ id, mark = '', is_promise = 0 }: AuctionListItem, head_id: Numeric) {
  if (!is(head_id, 1)) return { bindding_num: id, bind_promise: 0, bind_status: 0 }
  return { bindding_num: id, bind_promise: is(mark, 1) ? is_promise : 1, bind_status: mark }
}

export const LAPSED = '未及时付款，商品已流拍'

/** A won lot that was not paid for in time. It keeps its mark, and only its order's number tells. */
const isLapsed = ({ mark, trade_no }: Partial<AuctionListItem>) => is(mark, 3) && !!trade_no

/** Where a card of the list leads; `notice` is the position of the text that must be confirmed first. */
export function destinationOf(row: AuctionListItem): { route: string; notice?: 0 | 1 | 2 } {
  const { id, mark, is_pay, is_buy } = row
  const bidding = withQuery(BIDDING, { mark })
  if (is(is_pay, 1) && is(mark, 1)) return { route: bidding, notice: 0 }
  if (is(mark, 3)) return { route: CHECKOUT, notice: 1 }
  if (is(mark, 4) && !is(is_buy, 1)) return { route: '/pagesE/order/myOrder', notice: 2 }
  return { route: is(is_pay, 1) || is(mark, 2, 4, 5) ? bidding : detailRoute({ bindding_id: id, type: mark }) }
}

export const gradeBids = (bids: BidRecord[], mark?: AuctionMark) =>
  bids.map((bid, at) => ({ ...bid, grade: at ? '出局' : '领先', win: !at && is(mark, 2, 4) }))

/** In cents. */
export const lowestBid = (order?: AuctionRecord) => toCents(order?.current_price) + toCents(order?.add_price)

export interface BidButton {
  label: string
  look: 'active' | 'grey'
  /** A tap does nothing. */
  dead?: boolean
}

/** The button before the deposit. `spent`: the auction is withdrawn, or a countdown has run out. */
export function entryButton(mode: AuctionMark, status: Numeric | undefined, spent: boolean): BidButton | undefined {
  if (is(mode, 0) || is(status, 0)) return { label: '未开拍', look: 'grey', dead: true }
  return is(mode, 1) || is(status, 1) ? { label: '进入出价', look: spent ? 'grey' : 'active' } : undefined
}

const STATUS_LABELS: Partial<Record<number, string>> = { 1: '正在进行中', 2: '已结束', 3: '待付款', 4: '已完成' }

/** The bidding page by its auction's mark. `canbidding`: the seconds until the next bid. */
export function stageOf(lot: Partial<AuctionListItem>, canbidding = 0) {
  const { mark, is_buy } = lot
  const running = is(mark, 1)
  const lapsed = isLapsed(lot)
  /** What the winner still has to do. */
  const due = is(mark, 3) && !lapsed ? 'order' : is(mark, 4) && is(is_buy, 0) ? 'payment' : undefined
  const button: BidButton = {
    label: running && canbidding ? `${canbidding} s后继续竞拍` : '出价',
    look: running ? 'active' : 'grey',
  }
  const label = lapsed ? '已流拍' : STATUS_LABELS[due ? 3 : Number(mark)]
  return { running, lapsed, due, label: label ?? '', won: is(mark, 2, 3, 4), failed: is(mark, 5), button }
}

/** A card of the user's own auctions. */
export function outcomeOf(row: AuctionListItem) {
  const { mark, is_buy, endtime = '' } = row
  const lapsed = isLapsed(row)
  const dated = is(mark, 3) ? is(is_buy, 0) : is(mark, 4) ? is(is_buy, 0, 1) : !is(mark, 1)
  const card = (result = '', hint = '') => ({
    ended: dated ? `${endtime} 结束` : '',
    result,
    hint,
    running: is(mark, 1),
    order: is(mark, 3, 4),
    lost: is(mark, 2, 5) || lapsed,
  })
  if (is(mark, 2)) return card('竞拍失败')
  if (is(mark, 3)) return lapsed ? card('已流拍', LAPSED) : card('竞拍成功')
  if (is(mark, 4)) return card('竞拍成功', is(is_buy, 0) ? '竞拍成功24小时内未付款商品将流拍' : '')
  return is(mark, 5) ? card('已流拍', '未达到竞拍人数，商品已流拍') : card()
}

/** Without its leading zero parts: "09", "02:00:05", "1天01:01:01". */
export function secondsFormart(total: number) {
  const { days, hours, minutes, seconds } = splitSeconds(total)
  const parts = [hours, minutes, seconds].slice(total >= 3600 ? 0 : total >= 60 ? 1 : 2)
  return (days ? `${days}天` : '') + parts.map((part) => pad(part)).join(':')
}
