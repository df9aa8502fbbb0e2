import type { Numeric } from '.'
import type { PaymentFlags, SettlementLine, SettlementResult } from './checkout'
import type { ProductStore } from './goods'

/** For the current user: 0 not started, 1 running, 2 lost, 3 won, 4 won and ordered, 5 failed for want of bidders. */
export type AuctionMark = Numeric

interface Lot {
  mark?: AuctionMark
  title?: string
  imgurl?: string
  /** The starting price. */
  price?: Numeric
  /** The increment. */
  add_price?: Numeric
  /** Participants. */
  pepole?: Numeric
  starttime?: string
  endtime?: string
}

export interface AuctionListItem extends Lot {
  id: Numeric
  /** Both are 1 once the user's deposit is paid. */
  is_promise?: Numeric
  is_pay?: Numeric
  /** 1: the order is paid. */
  is_buy?: Numeric
  /** The order's number; only among the user's own auctions. */
  trade_no?: string
}

export interface AuctionRecord extends Lot {
  /** 0 not started, 1 running, 2 or 3 ended. */
  status?: Numeric
  is_show?: Numeric
  recycle?: Numeric
  content?: string
  attr?: string
  product_id?: Numeric
  current_price?: Numeric
  market_price?: Numeric
  /** The deposit. */
  promise?: Numeric
  start_second?: Numeric
  end_second?: Numeric
  /** Seconds until the user may bid again. */
  wait_time?: Numeric
  /** The leading bidder. */
  user_name?: string
}

export interface BidRecord {
  user_name?: string
  price?: Numeric
  add_time?: string
}

export interface AuctionDetail {
  /** One record. */
  res: AuctionRecord[]
  /** 1: the request came from a signed-in user. */
  is_user: Numeric
  is_promise: Numeric
  shop_list: ProductStore
  /** The wallet's balance. */
  money: Numeric
  payment: PaymentFlags
  password_status: Numeric
  bid_num: Numeric
  res_all: BidRecord[]
  res_my: BidRecord[]
  /** The latest bids, the leading one first. */
  res_bid: BidRecord[]
  /** The winner. */
  host_user: string
}

export interface AuctionProgress extends Pick<AuctionDetail, 'bid_num' | 'res_bid'> {
  max_price: Numeric
  pepole: Numeric
}

export interface AuctionSettlement extends SettlementResult<SettlementLine> {
  imgurl: string
  a_title: string
}

type Call<Fields, Data> = { fields: Fields; nameIn: 'm'; data: Data }
type Named = { id: Numeric; isfx?: Numeric | boolean }

declare module '.' {
  interface Operations {
    /** "my" answers in `res`, the others in `list`. */
    'app/auction/index': Call<
      { type: 'running' | 'ready' | 'my'; page: number },
      { list?: AuctionListItem[]; res?: AuctionListItem[] }
    >
    /** Code 109: there is no such auction. */
    'app/auction/detail': Call<Named, AuctionDetail>
    'app/auction/end_detail': Call<Named, AuctionDetail>
    'app/auction/timeRequest': Call<Named, AuctionProgress>
    /** Says that a countdown has run out. */
    'app/auction/startAution': Call<{ id: Numeric }, unknown>
    'app/auction/bid': Call<{ id: Numeric; price: number }, unknown>
    'app/auction/record': Call<{ id: Numeric }, { res: BidRecord[] }>
    'app/auction/rule': Call<object, { my_rule: string }>
    /** The wallet pays at once (`status` 2; code 110 for a wrong password). A sheet gets what `app/pay/` needs. */
    'app/auction/go_pay': Call<
      { id: Numeric; type: 'wallet_pay' | 'app_wechat' | 'alipay'; password: string; address_id?: Numeric },
      { status: Numeric }
    > & { beside: { sNo: string; title: string; total: Numeric } }
  }
}
