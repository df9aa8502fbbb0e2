import type { NoFields, Numeric } from '.'
import type { CreateOrderRequest, OrderPayInfo, SettlementLine, SettlementResult } from './checkout'

export interface PointsGoods {
  /** Of the offer. */
  id: Numeric
  goods_id?: Numeric
  integral?: Numeric
  /** The cash part of the price. */
  money?: Numeric
  num?: Numeric
  imgurl?: string
  product_title?: string
}

export interface PointsGoodsDetail {
  money?: Numeric
  integral?: Numeric
  /** The market price. */
  price?: Numeric
  product_title?: string
  /** 2: cross-border goods. */
  proType?: Numeric
  goods_id?: Numeric
  /** HTML */
  content?: string
  /** 3: off the shelf. */
  status?: Numeric
  is_delete?: Numeric
}

export interface PointsLine extends Omit<SettlementLine, 'pid'> {
  imgurl?: string
  money?: Numeric
  integral?: Numeric
  /** 0 for the platform's own goods. */
  mch_id?: Numeric
  shop_logo?: string
  shop_name?: string
}

/** What `app/order/SettlementNew` answers for the type "IN". */
export interface PointsSettlement extends Omit<SettlementResult, 'products'> {
  products: PointsLine
  /** The cash amount of the goods. */
  money: Numeric
  integral: Numeric
  user_score: Numeric
}

export interface PointsLedgerEntry {
  name?: string
  sign_time?: string
  /** Without a sign. */
  sign_score?: Numeric
  /** Set when the points were gained. */
  status?: Numeric | boolean
}

interface LedgerRequest {
  /** Empty for all, 1 gained, 2 used. */
  type: '' | 1 | 2
  pageNo: number
  pageSize: number
}

/** An empty `type` is answered with the first four, the others with `list`. */
export interface PointsLedgerPage {
  score?: Numeric
  whole?: PointsLedgerEntry[]
  sign?: PointsLedgerEntry[]
  consumption?: PointsLedgerEntry[]
  list?: PointsLedgerEntry[]
}

export interface SignInMonth {
  score: Numeric
  /** 1: the buyer may sign now. */
  sign_status: Numeric
  /** Days in a row. */
  num: Numeric
  /** The signed dates, without leading zeros: 2024-3-5. */
  sign_time: string[]
  imgurl: string
  /** HTML */
  details: string
  is_many_time: Numeric
  /** Sign-ins allowed on one day. */
  score_num: Numeric
}

export interface SignInReward {
  sign_score: Numeric
  num: Numeric
  /** Seconds. */
  distance_next_time: Numeric
  surplus_sign_num: Numeric
}

declare module '.' {
  interface Operations {
    'app/integral/index': {
      fields: { pageNo: number; pageSize: number }
      data: { list: PointsGoods[]; bg_img: string; score: Numeric; total: Numeric }
    }
    'app/integral/rule': { fields: NoFields; data: { content: string } }
    /** `isopen` 0: the offer is over. */
    'app/integral/goodsdetail': { fields: { id: Numeric }; data: { goods: PointsGoodsDetail; isopen: Numeric } }
    /** Like `app/order/payment`. */
    'app/integral/payment': {
      fields: CreateOrderRequest
      data: OrderPayInfo
      beside: { status?: Numeric; err?: string }
    }

    'app/sign/integral': { fields: LedgerRequest; data: PointsLedgerPage }
    'app/sign/load_integral': { fields: LedgerRequest; data: PointsLedgerPage }
    'app/sign/Instructions': { fields: NoFields; data: { text: string } }
    'app/sign/sign': { fields: { year?: number; month?: number }; data: SignInMonth }
    /** Code 404: not signed in. */
    'app/sign/index': { fields: NoFields; data: SignInReward }
  }
}
