/*
 * Types a merchant's work on orders: listing them, opening or editing one, verifying a pickup
 * code, shipping, and deciding on after-sales. List rows and the detail share `OrderHead`, so its
 * rules on state and gifts hold for both. The order number `sNo` leads from a list row to the
 * detail, and after-sale calls add an item's id to it in `ItemKey`.
 */
import type { NoFields, Numeric } from '.'
import type { AfterSaleParcel } from './afterSale'
import type { Merchant, RegionNames } from './myStore'
import type { OrderGift, OrderLine } from './orders'

export interface MerchantItem extends OrderLine {
  otype?: string
  /** The state and the kind of its after-sale, in words. */
  prompt?: string
  type?: string
}

/**
 * An empty array is truthy, so a plain truthiness test on `subtraction_list` would take [] for a
 * gift.
 */
interface OrderHead {
  id?: Numeric
  sNo?: string
  status?: Numeric
  /** 0 delivered, 1 collected */
  self_lifting?: Numeric
  /** Lets the merchant edit an unpaid order. */
  order_status?: Numeric | boolean
  is_send?: Numeric
  z_price?: Numeric
  /** Points. */
  allow?: Numeric
  /** The gift to be packed with the goods. An empty list stands for none. */
  subtraction_list?: OrderGift | [] | null
}

export interface MerchantOrder extends OrderHead {
  pay_time?: string
  /**
   * A single item may come bare instead of in a list. `[list ?? []].flat()` evens this out: one
   * item gives a list of one, a missing value gives an empty list.
   */
  list?: MerchantItem[] | MerchantItem
}

/**
 * Flattening `res` by one level serves all tabs: [[a], [b]] becomes [a, b], and [a, b] stays as it
 * is.
 */
export interface OrderListAnswer {
  /** On the return tab each order comes inside a list. */
  list: { time?: string; res?: (MerchantOrder | MerchantOrder[])[] }[]
  payment_num?: Numeric
  send_num?: Numeric
  return_num?: Numeric
}

export interface MerchantOrderDetail extends OrderHead, RegionNames {
  /** 2: neither edited nor shipped from the detail. */
  sale_type?: Numeric
  add_time?: string
  user_name?: string
  name?: string
  mobile?: string
  address?: string
  remarks?: string
  /**
   * `OrderLine`'s `id` is taken out of these lines, so code written for a full `OrderLine` cannot
   * count on it here.
   */
  list?: (Omit<OrderLine, 'id'> & { pic?: string })[]
  spz_price?: Numeric
  otype?: string
  coupon_price?: Numeric
  discount_type?: string
  preferential_amount?: Numeric
  grade_rate?: Numeric
  grade_rate_amount?: Numeric
  coupon_money?: Numeric
  coupon_name?: string
  comm_discount?: Numeric
  reduce_money?: Numeric
  z_freight?: Numeric
}

export interface ExpressCompany {
  id: Numeric
  kuaidi_name?: string
}

export interface PickupVerification {
  order_id: Numeric
  p_price: Numeric
  sNo: string
}

export interface DeliveryLine extends OrderLine {
  /** 0 express, 1 the store's own delivery */
  shipping_method?: Numeric
}

export interface DeliveryPrepare {
  /** `serviceTypeNames` is JSON text. */
  companyList: { id: Numeric; deliveryName?: string; bizId?: string; serviceTypeNames?: string }[]
  customer: RegionNames & { name?: string; mobile?: string; address?: string }
  /**
   * Just `id` is certain. Each text may be absent, and `isDefault` need not mark a sender, so a
   * preselection needs a fallback.
   */
  senderList: ({ id: Numeric; isDefault?: Numeric } & Partial<
    Record<'sender' | 'name' | 'mobile' | 'tel' | 'province' | 'city' | 'area' | 'address', string>
  >)[]
  remarks: string
  sNo: string
}

export interface WaybillRequest {
  orderId: string
  customRemark: string
  logisticsCompanyId: Numeric
  serviceType: Numeric
  serviceName: string
  senderId: Numeric
  /**
   * The cargo figures travel as text, while `useInsured` and `expectTime` must be numbers.
   */
  cargoCount: string
  cargoWeight: string
  cargoSpaceX: string
  cargoSpaceY: string
  cargoSpaceZ: string
  useInsured: number
  /** In seconds; 0 without a booked pickup. */
  expectTime: number
  orderDetailIds: string
  /**
   * Not tied to `useInsured` by the type, so the compiler does not notice an insured waybill that
   * lacks its value.
   */
  insuredValue?: string
}

export interface MerchantAfterSaleDetail {
  goods_list?: { img?: string; p_name?: string; size?: string; p_price?: Numeric; num?: Numeric }
  info?: {
    /** The progress. */
    type?: Numeric
    re_type?: Numeric
    r_sNo?: string
    re_time?: string
    re_apply_money?: Numeric
    content?: string
    re_photo?: string[]
    r_content?: string | null
    real_money?: Numeric
  }
  audit_time?: string
  send_info?: AfterSaleParcel | null
  return_info?: AfterSaleParcel | null
}

export interface ReturnAuditItem extends OrderLine {
  re_apply_money?: Numeric
  content?: string
}

/** `id` is an order item's. */
export interface ItemKey {
  sNo: string
  id: Numeric
}

/**
 * Sent together with an `ItemKey`. Just `r_type` is required; a price or courier number missing
 * for the chosen decision goes unnoticed by the compiler.
 */
export interface Decision {
  r_type: number
  text?: string
  price?: string
  express_id?: Numeric
  courier_num?: string
}

/**
 * One shape for three operations, so a caller can switch between them and keep the same fields and
 * the same handling of the answer.
 */
type OrderList = Merchant<
  { order_type: string; keyword?: string; page: number; platform_activities_id: string },
  OrderListAnswer
>

/**
 * `order_id` may be left out of the request; the answer then tells which order the code belongs
 * to.
 */
type Verification = Merchant<{ order_id?: Numeric; extraction_code: string }, PickupVerification>

declare module '.' {
  interface Operations {
    'app/mch/my_order': OrderList
    'app/mch/pt_order': OrderList
    'app/mch/ms_order': OrderList
    'app/mch/closing_order': Merchant<{ sNo: string }>
    'app/mch/order_details': Merchant<{ sNo: string }, { list: MerchantOrderDetail }>
    /** `orderDetail` is JSON text. */
    'app/mch/up_order': Merchant<{ sNo: string; orderDetail: string }>
    'app/mch/sweep_extraction_code': Verification
    'app/mch/verification_extraction_code': Verification

    'app/mch/into_send': Merchant<NoFields, { list: ExpressCompany[] }>
    /** `id` is the order number. */
    'app/mch/deliver_show': Merchant<{ id: string }, { goods: DeliveryLine[] }>
    'app/mch/newsend': Merchant<{
      sNo: string
      express_id: ''
      courier_num: ''
      orderList_id: string
      /**
       * The literal admits no other method. In `DeliveryLine`, 1 is the store's own delivery, so
       * express goods do not go through this call.
       */
      shippingMethod: 1
      linkMan: string
      linkPhone: string
    }>
    'app.logistics.order.delivery.prepare': { fields: { orderId: string }; data: DeliveryPrepare }
    'app.logistics.order.delivery.submit': { fields: WaybillRequest; data: undefined }

    'app/mch/Returndetail': Merchant<ItemKey, MerchantAfterSaleDetail>
    'app/mch/return_page': Merchant<ItemKey, { list: ReturnAuditItem[]; imgs: string[] }>
    'app/mch/return_amount': Merchant<ItemKey, { price: Numeric }>
    'app/mch/examine': Merchant<ItemKey & Decision>
  }
}
