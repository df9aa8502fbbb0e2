import type { Numeric, SeriesFields } from '.'
import type { Mark, OrderType } from './orders'

/** 1 return and refund, 2 refund only, 3 exchange */
export type AfterSaleType = Numeric

/**
 * 0 under review, 1 approved, 3 sent back, 4 and 9 refunded (after a return, without one), 11 replacement shipped,
 * 12 complete. Refused: 2 a return, 5 the goods that came back, 8 a refund, 10 an exchange.
 */
export type AfterSaleProgress = Numeric

export interface AfterSaleGoods {
  image?: string
  p_name?: string
  size?: string
  p_price?: Numeric
  num?: Numeric
  /** 2 cross-border */
  proType?: Numeric
}

export interface OpenKinds {
  list: AfterSaleGoods[]
  refund_only_status: Mark
  return_refund_status: Mark
  exchange_goods_status: Mark
  orderType: OrderType
}

export interface AfterSaleApplication {
  /** One line's id, or several joined by ",". */
  order_details_id: string
  /** The most that can be refunded, and what the buyer asks for. */
  refund_amount: string
  refund_apply_money: string
  /** URI-encoded in an upload. */
  explain: string
  type: AfterSaleType
}

export interface AcceptedApplication {
  product_title?: string[]
  sNo?: string
  time?: string
}

export interface AfterSaleRecord extends Omit<AfterSaleGoods, 'image' | 'proType'> {
  id: Numeric
  /** The order line. */
  detailId?: Numeric
  /** The product, under both of its names. */
  pid?: Numeric
  goodsId?: Numeric
  sNo?: string
  shop_id?: Numeric
  shop_name?: string
  /** Set: the store goes unnamed. */
  ismch?: Numeric | boolean
  /** The progress in the server's words. */
  prompt?: string
  imgurl?: string
  re_type?: AfterSaleType
  r_type?: AfterSaleProgress
  r_status?: Numeric
  pro_type?: Numeric
}

export interface ReturnAddress {
  address?: string
  name?: string
  phone?: string
}

export interface AfterSaleParcel {
  express?: string
  express_num?: string
  add_data?: string | null
}

export interface AfterSaleInfo {
  type?: AfterSaleProgress
  re_type?: AfterSaleType
  /** The reason of a refusal. At progress 8, "已收货" marks a finished exchange instead. */
  r_content?: string | null
  p_name?: string
  r_sNo?: string
  re_time?: string
  /** The buyer's reason. */
  content?: string
  re_photo?: string[] | null
  /** The amount: `re_money` for cross-border goods, else `p_price`. */
  re_money?: Numeric
  p_price?: Numeric
}

export interface AfterSaleDetail {
  goodsList?: AfterSaleGoods[] | null
  info?: AfterSaleInfo | null
  /** The store's replacement. */
  return_info?: AfterSaleParcel | null
  /** What the buyer sent back. */
  send_info?: (AfterSaleParcel & { name?: string; tel?: string }) | null
  store_info?: ReturnAddress | null
  record?: unknown[] | null
}

type OfLines = Pick<AfterSaleApplication, 'order_details_id'>

declare module '.' {
  interface Operations {
    'app/order/return_method': { fields: OfLines; data: OpenKinds }
    'app/order/return_methodNew': {
      fields: OfLines
      data: { list: AfterSaleGoods[]; refund_price: Numeric; total_taxation: Numeric }
    }
    'app/order/ReturnData': { fields: AfterSaleApplication & SeriesFields; data: AcceptedApplication }
    'app/order/ReturnDataList': {
      fields: { page: number; keyword: string; limit: 0; type?: 'PS' }
      data: { list: AfterSaleRecord[] }
    }
    'app/order/Cancellation_of_application': { fields: { id: Numeric }; data: unknown }
    'app/order/see_send': {
      fields: { pid: Numeric }
      data: ReturnAddress & { express: { kuaidi_name?: string }[] | Record<string, { kuaidi_name?: string }> }
    }
    'app/order/back_send': {
      /** Waybill number, courier, phone and contact. */
      fields: { kdcode: string; kdname: string; lxdh: string; lxr: string; id: Numeric }
      data: unknown
    }
    'app/return/confirm_receipt': { fields: { id: number; r_type: 11 }; data: unknown }
    'app/order/Returndetail': { fields: { orderDetailId: Numeric; pid: Numeric }; data: AfterSaleDetail }
    'app.order.returnOrderDetail': { fields: { id: Numeric }; data: AfterSaleDetail }
  }
}
