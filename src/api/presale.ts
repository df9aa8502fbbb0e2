import type { Numeric } from '.'
import type { GoodsCard } from './catalogue'
import type { SettlementLine, SettlementResult } from './checkout'
import type { OrderDetail, OrderIndexRow, OrderLine, OrderStoreGroup } from './orders'

export interface PresaleGoods extends Pick<GoodsCard, 'id' | 'imgurl' | 'product_title' | 'price'> {
  deposit?: Numeric
  /** Set for goods that carry tags. */
  s_type?: Numeric
}

interface PresaleTerms {
  /** 1 a deposit now and the balance later, 2 full payment */
  sellType?: Numeric
  deposit?: Numeric
}

/** HTML that explains each mode. */
export interface PresaleInstructions extends PresaleTerms {
  depositDesc?: string
  balanceDesc?: string
}

/** With a deposit the two times are the balance window. A full payment has only its end. */
export interface PresaleWindow extends PresaleTerms {
  startTime?: string
  endTime?: string
}

export interface SellGoodInfo extends PresaleWindow, PresaleInstructions {
  depositStart?: string
  depositEnd?: string
  sellNum?: Numeric
  surplusNum?: Numeric
  /** Days from the payment to the shipment. */
  deliveryTime?: Numeric
}

export interface PresaleSettlement extends SettlementResult<SettlementLine> {
  sellMap?: PresaleInstructions & { balance?: Numeric }
}

export type PresaleLine = OrderLine & Omit<OrderStoreGroup, 'list'> & { shop_logo?: string }

/** `z_price` of an unpaid order is what is due now, or the order's total. */
export interface PresaleTotals extends PresaleWindow {
  /** Without the freight. */
  balance?: Numeric
  z_freight?: Numeric
}

export interface PresaleRow extends OrderIndexRow, PresaleTotals {
  deliveryTime?: Numeric
  list?: PresaleLine[]
}

/** The detail that `type` "PS" asks for: its lines are not grouped, and `order_failure` counts hours. */
export interface PresaleOrder extends Partial<OrderDetail> {
  /** `total` is the balance. */
  sellInfo?: (PresaleWindow & { total?: Numeric }) | null
  list?: PresaleLine[]
}

declare module './goods' {
  interface ProductDetail {
    sellGoodInfo?: SellGoodInfo | null
  }
  interface ProductInfo {
    yunfei?: Numeric
    /** Buyers so far. */
    volume?: Numeric
  }
}

declare module '.' {
  interface Operations {
    'app/preSellGoods/getGoodsList': {
      fields: { type: '1'; pageNo?: number; title?: string }
      data: { goodsList: PresaleGoods[] }
    }
  }
}
