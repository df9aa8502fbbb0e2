import type { Consignee } from './delivery'
import type { Cents, Instant, PicturePath } from './values'

export type SheetMethod = 'app_wechat' | 'alipay'

export type PayMethod = SheetMethod | 'wallet_pay'

export const STATUS = {
  unpaid: 0,
  toShip: 1,
  /** Shipped, or ready for pickup. */
  toReceive: 2,
  received: 3,
  afterSale: 4,
  completed: 5,
  closed: 7,
  groupForming: 9,
  groupFailed: 11,
} as const

/** The goods as they were when they were ordered. */
export interface OrderLine {
  /** Unique in the whole shop. */
  id: number
  storeId: number
  goodsId: number
  skuId: number
  title: string
  picture: PicturePath
  /** The SKU's attribute values as one text. */
  size: string
  /** Of one piece, like `points`. */
  price: Cents
  points: number
  quantity: number
  /** The line's share of all discounts. */
  discount: Cents
  /** Paid on top of the price. */
  tax: Cents
  crossBorder?: { taxRate: number; taxIncluded: boolean }
  /** Its freight template's: 0 a courier, 1 the store's own delivery. */
  shippingMethod: 0 | 1
  shippedAt?: Instant
  /** What an after-sale has paid back. The line is out of the order then, unless the buyer `keeps` it. */
  refunded?: Cents
  keeps?: boolean
}

/** What an order holds for one of its stores, besides the lines. */
export interface OrderPart {
  storeId: number
  freight: Cents
  /** What a coupon has taken off it. */
  freightSaved: Cents
  coupon?: Discount
  /** Its shares of the order's other discounts. */
  memberDiscount: Cents
  platformDiscount: Cents
  /** What the store has taken off after the order was made. */
  reduction: Cents
  remarks: string
}

export interface Discount {
  name: string
  amount: Cents
  /** Absent for a full reduction. */
  couponId?: number
}

/** Only a waybill has a trace. A courier is the store's own. */
export type Carrier =
  { by: 'waybill' | 'selfService'; company: string; number: string } | { by: 'courier'; name: string; phone: string }

export interface Shipment {
  carrier: Carrier
  lineIds: number[]
  at: Instant
  /** Sent in exchange for goods that came back. */
  replacement?: boolean
}

/** What a kind keeps on its orders. Each declares its own members beside its code. */
export interface OrderMarks {
  /** The user whose link led to the purchase. */
  referrerId?: number
}

/** One record for buyer, stores and distributors. */
export interface Order {
  id: number
  sNo: string
  /** The number that the payment providers know. */
  realNo: string
  /** Names its `OrderKind`. */
  type: string
  userId: number
  /** See `STATUS`. */
  status: number
  lines: OrderLine[]
  parts: OrderPart[]
  gift?: Pick<OrderLine, 'storeId' | 'goodsId' | 'skuId' | 'title' | 'picture' | 'size' | 'price'>
  /** Absent for virtual goods. For pickup it is the buyer at the pickup store's address. */
  consignee?: Consignee
  pickup?: { pickupStoreId: number; code: string }

  goodsTotal: Cents
  memberRate: number
  memberDiscount: Cents
  distributorRate: number
  distributorDiscount: Cents
  /** The platform's coupon, or a full reduction. */
  platformDiscount?: Discount
  freight: Cents
  tax: Cents
  total: Cents
  points: number
  payments: { method: PayMethod; amount: Cents; at: Instant }[]

  createdAt: Instant
  /** When the last part was paid. */
  paidAt?: Instant
  shippedAt?: Instant
  receivedAt?: Instant
  closedAt?: Instant
  closedBy?: 'buyer' | 'store' | 'time'
  shipments: Shipment[]
  /** Of cross-border goods, once they are shipped. */
  customs?: 'waiting' | 'cleared' | 'failed'
  reminded?: boolean
  receiptExtended?: boolean
  /** The stores still see it. */
  deletedByBuyer?: boolean
  marks: OrderMarks
}
