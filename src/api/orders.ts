import type { Numeric } from '.'
import type { PayingState } from './checkout'

/** The server writes a mark as true, 1 or "1". */
export type Mark = boolean | Numeric | null

/**
 * 0 unpaid, 1 to ship, 2 to receive or collect, 3, 5 and 8 succeeded, 4 in after-sale, 6 and 7 closed,
 * 9 group forming, 10 and 11 group failed, 12 complete
 */
export type OrderStatus = Numeric

/**
 * Case matters. GM ordinary, pt and PP group buy of a store and of the platform, KJ bargain, JP auction, MS and PM flash
 * sale, IN and integral points, FX distribution, VI virtual goods, PS presale
 */
export type OrderType = string

export type OrderTab = '' | 'payment' | 'send' | 'receipt' | 'evaluete'

export interface OrderLine {
  id: Numeric
  p_id?: Numeric
  imgurl?: string
  p_name?: string
  size?: string
  p_price?: Numeric
  num?: Numeric
  /** The points: `integral` in a list of every kind, `after_discount` elsewhere. */
  integral?: Numeric
  after_discount?: Numeric
  /** 1: the product has been deleted. */
  recycle?: Numeric
  /** The product's id in its activity. */
  pluginId?: Numeric
  /** The line's own status; 4 while an after-sale runs, 6 once it has succeeded. */
  r_status?: Numeric
  r_content?: string
  /** The after-sale's progress. */
  r_type?: Numeric
  /** 0 no after-sale, 1 return and refund, 2 refund only, 3 exchange */
  re_type?: Numeric
  /** 1 keeps the line out of a batch after-sale, and hides that its after-sale is complete. */
  s_type?: Numeric
  refund?: Mark
  refundAmtBtn?: Mark
  refundShowBtn?: Mark
  returnId?: Numeric
  returnOrderId?: Numeric
  /** 1 may be reviewed, 2 may get an added review */
  comments_type?: Numeric
  /** 2 cross-border */
  proType?: Numeric
  /** The price includes the tax. */
  selfTax?: Mark
  taxation?: Numeric
  crossTaxRate?: Numeric
}

export interface OrderStoreGroup {
  shop_id?: Numeric
  shop_name?: string
  /** The name that is drawn. */
  name?: string
  logo?: string
  list?: OrderLine[]
  /** Only where an answer's lines are not grouped: the line's own name. */
  p_name?: string
  /** The after-sale's state in words, and the reason of a refusal. */
  prompt?: string
  content?: string
  re_type?: Numeric
  is_distribution?: Numeric
}

export interface OrderGift {
  product_title?: string
  num?: Numeric
  imgurl?: string
}

/** What lists and details have in common. */
export interface OrderRecord {
  id: Numeric
  sNo?: string
  status?: OrderStatus
  otype?: OrderType
  add_time?: string
  z_price?: Numeric
  /** The points of a points order. */
  allow?: Numeric
  jp?: { jp_price?: Numeric } | null
  /** An empty list stands for no gift. */
  subtraction_list?: OrderGift | [] | null
  /** 1: the buyer collects the goods. */
  self_lifting?: Numeric
  sale_type?: Numeric
  /** 1: the seller has been reminded. */
  delivery_status?: Numeric
  /** Customs: 1 cleared, 3 failed, 0 and 2 waiting */
  declareStatus?: Numeric
  /** 1: receipt can be put off, by `autoTheGoodsUser` days, unless `auto_the_goods_user_state` is 1. */
  auto_goods_btn?: Numeric
  autoTheGoodsUser?: Numeric
  auto_the_goods_user_state?: Numeric
}

export interface OrderRow extends OrderRecord {
  /** 0: a row without a store, which only shows. */
  shop_id?: Numeric
  /** The row has no head. */
  ismch?: Mark
  /** Pieces, without the gift. */
  sum?: Numeric
  pt_price?: Numeric
  spz_price?: Numeric
  is_send?: Numeric
  isOrderDel?: Mark
  pro_type?: Numeric
  /** Warehouse: -1 clearance failed, 0 allocation failed, 1 to ship, 2 allocated, 3 shipped, 4 cleared */
  w_state?: Numeric
}

export interface OrderSummary extends OrderRow {
  list?: OrderStoreGroup[]
}

/** A row of the list of one kind, whose lines are not grouped. */
export interface OrderIndexRow extends OrderRow {
  shop_name?: string
  originCus?: string
  originCusId?: Numeric
  list?: OrderLine[]
}

export interface CrossBorderInfo {
  proType?: Numeric
  wState?: Numeric
  declareStatus?: Numeric
  totalTaxation?: Numeric
}

export interface OrderFacts extends CrossBorderInfo {
  spz_price?: Numeric
  sheng?: string
  shi?: string
  xian?: string
  address?: string
  /** The number under which the order is paid now. */
  real_sno?: string
  pay?: string
  /** In UTC, for `GMTConvert`. */
  pay_time?: string
  sendTime?: string
  arrive_time?: string
}

export interface OrderDetail extends OrderRecord {
  /** Milliseconds since 1970. */
  autoTeGoodTime?: Numeric
  /** Minutes after `add_time` at which an unpaid order closes. */
  order_failure?: Numeric
  /** "cantuan": the order joins a group, whose `ptstatus` is 1 forming, 2 succeeded or 3 failed. */
  pttype?: string
  gstatus?: { ptstatus?: Numeric; endtime?: string } | null
  product_total?: Numeric
  z_freight?: Numeric
  coupon_price?: Numeric
  coupon_name?: string
  coupon_activity_name?: string
  preferential_amount?: Numeric
  discount_type?: string
  comm_discount?: Numeric
  grade_rate?: Numeric
  remarks?: string | string[] | Record<string, string> | null
  name?: string
  mobile?: string
  address?: string
  /** 1 cancelled by the buyer, 0 timed out */
  hand_del?: Numeric
  failReason?: string
  omsg?: OrderFacts | null
  logistics?: { list?: { context?: string }[]; deliver_time?: string }[] | null
  /** The points offer of a points order. */
  p_sNo?: Numeric
  list?: OrderStoreGroup[]
}

export interface PickupCode {
  sNo?: string
  /** Anything but 2 has been collected. */
  status?: OrderStatus
  por_list?: { img?: string; product_title?: string; p_price?: Numeric; size?: string; num?: Numeric }[]
  num?: Numeric
  z_price?: Numeric
  extraction_code?: string
  extraction_code_img?: string
}

type ById = { order_id: Numeric }

/** The name travels in `app`, in `m` or in both, as the page has it. */
interface OrderDetails {
  /** With `type` the answer is a `PresaleOrder`. */
  fields: ById & { type?: 'PS' }
  data: OrderDetail & PayingState
}

declare module '.' {
  interface Operations {
    'app/order/indexByBusinessNew': {
      fields: { page: number; ordervalue?: string; queryOrderType: OrderTab }
      data: { order: OrderSummary[] }
    }
    'app/order/index': {
      fields: {
        order_type?: OrderType
        type?: OrderType
        queryOrderType: string
        page?: number
        pageNo?: number
        pageSize?: number
      }
      data: { order: OrderIndexRow[] }
    }
    'app/order/order_detailsNew': OrderDetails
    'app/order/order_details': OrderDetails
    'app/groupbuy/order_details': OrderDetails
    'app/pthd_groupbuy/order_details': OrderDetails
    'app/bargain/order_details': OrderDetails
    'app/order/removeOrder': { fields: ById; data: unknown }
    'app/order/ok_Order': { fields: ById; data: unknown }
    'app/order/del_order': { fields: ById; data: unknown }
    'app/order/delivery_delivery': { fields: ById; data: unknown }
    'app/order/delayReceive': { fields: { sNo: string }; data: unknown }
    'app/order/see_extraction_code': { fields: ById; data: PickupCode }
    /** The server knows this action with its blank. */
    'app/order /buy_again': { fields: { id: Numeric; commodity_type: 0 | 1 }; data: { cart_id: string } }
  }
}
