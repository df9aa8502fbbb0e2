import type { Numeric } from '.'
import type { ShippingAddress } from './addresses'
import type { DirectBuyProduct } from './goods'
import type { WechatOrder } from '@/platform/phone'

/** 1 for each method that the server allows. It names more methods than the app has. */
export type PaymentFlags = Partial<Record<string, Numeric>>

/** What every answer that leads to a payment says of the buyer. */
export interface PayingState {
  payment: PaymentFlags
  user_money: Numeric
  /** 0: the buyer has no payment password. */
  password_status: Numeric
  /** Set while the payment password may still be tried today. */
  enterless: Numeric | boolean
}

/**
 * Joined by ",": each store group's coupon or 0, the platform's coupon or 0, and that one's `discount_type`.
 * A page with one list of coupons sends a single id. A lone 0 leaves the choice to the server.
 */
export type CouponChoice = Numeric

/** What names a purchase, alike in its settlement and in its order. */
export interface PurchaseFields {
  /** Empty or absent for an ordinary purchase. */
  type?: string
  cart_id?: Numeric
  product?: DirectBuyProduct
  address_id?: Numeric
  /** Sent only for pickup. */
  shop_address_id?: Numeric
  coupon_id?: CouponChoice
  /** 1: the purchase repeats a past order. */
  buy_type?: 1
  sec_id?: Numeric
  jifen_id?: Numeric
  bargain_id?: Numeric
  auction_id?: Numeric
  /** The member level of an exchange coupon. */
  grade_l?: Numeric
}

export interface SettlementRequest extends PurchaseFields {
  product_type?: string
  paymentSkip?: string
  canshu?: string | boolean
}

export interface CreateOrderRequest extends PurchaseFields {
  /** A text, or the JSON text of a list with one for each store group. */
  remarks?: string
  /** The referrer of a distribution order. */
  fatherId?: string
  pay_type?: 'app_wechat' | 'alipay' | ''
  /** 1 courier, 2 pickup. */
  shippingType?: 1 | 2
  activity_id?: Numeric
  time_id?: Numeric
  platform_activities_id?: Numeric
  bargain_order_no?: string
}

export interface SettlementLine {
  pid: Numeric
  img?: string
  product_title?: string
  /** Attribute texts, shown one after the other. */
  color?: string
  name?: string
  size?: string
  price?: Numeric
  num?: Numeric
  /** 2: cross-border goods. */
  proType?: Numeric
  /** Set when the price includes the tax. */
  selfTax?: Numeric | boolean
  taxation?: Numeric
  /** Of a flash sale: its price, and the SKU's own under two names. */
  secPrice?: Numeric
  attrPrice?: Numeric
  yprice?: Numeric
}

export interface SettlementCoupon {
  coupon_id: Numeric
  coupon_name?: string
  /** Set on the one that the price was made with. */
  coupon_status?: Numeric | boolean
  /** Only on the platform's. */
  discount_type?: string
}

export interface SettlementStore {
  shop_id: Numeric
  logo?: string
  name?: string
  list?: SettlementLine[]
}

export interface SettlementStoreGroup<Entry = SettlementStore> {
  /** 0 or absent for the platform's own goods. */
  shop_id?: Numeric
  shop_name?: string
  list?: Entry[]
  coupon_list?: SettlementCoupon[]
  freight_price?: Numeric
  shop_subtotal?: Numeric
}

export interface SettlementGift {
  id: Numeric
  pid: Numeric
  mch_id: Numeric
  img?: string
  product_title?: string
  size?: string
  price?: Numeric
}

export interface SettlementPickup {
  id: Numeric
  name?: string
  address?: string
  mobile?: string
}

/** Where there is no address, pickup store or gift, the server sends an empty list in its place. */
export interface SettlementResult<Entry = SettlementStore> extends PayingState {
  address: ShippingAddress | []
  /** 1: pickup is offered. */
  shop_status: Numeric
  shop_list: SettlementPickup | []
  products: SettlementStoreGroup<Entry>[]
  products_total: Numeric
  freight: Numeric
  totalTaxation: Numeric
  /** The amount to pay. */
  total: Numeric
  total_discount: Numeric
  /** The choice that was applied. */
  coupon_id: CouponChoice
  /** The platform's coupons and offers. */
  coupon_list: SettlementCoupon[]
  /** Set when the buyer has a coupon for these goods. */
  coupon_status: Numeric | boolean
  coupon_money: Numeric
  /** 1: a full reduction applies. */
  is_subtraction: Numeric
  reduce_name: string
  reduce_money: Numeric
  gift_list: SettlementGift | []
  /** The store under which the gift is shown. */
  admin_mch_id: Numeric
  is_distribution: Numeric
  /** The distributor's rate. */
  discount: Numeric
  grade_rate: Numeric
  grade_rate_amount: Numeric
  /** 1: `cbAmountLimitPrompt` must be shown before paying. */
  isInitTax: Numeric
  cbAmountLimitPrompt: string
  time_id?: Numeric
}

/** A created order. It travels on as JSON text, in `order_list` and in storage `payRes`. */
export interface OrderPayInfo {
  sNo: string
  order_id: Numeric
  total: Numeric
  order_real_no?: string
  /** The points of a points order. */
  total_score?: Numeric
}

/** A row of the single list of coupons. */
export interface UsableCoupon {
  id: Numeric
  name?: string
  money?: Numeric
  coupon_name?: string
  /** Set when it can be used for this purchase. */
  coupon_status?: Numeric | boolean
  /** 1: free shipping. */
  activity_type?: Numeric
}

/** What names a payment; each request has some of it. */
export interface PaymentFields {
  sNo?: string
  /** The JSON text of an `OrderPayInfo`. */
  order_list?: string
  orderRealNo?: string
  total?: Numeric
  title?: string
  description?: string
}

export interface WalletPayRequest extends Pick<PaymentFields, 'sNo' | 'order_list'> {
  type: 'wallet_pay'
  payment_money: Numeric
  pay_type?: 'wallet_pay'
  address_id?: Numeric
  shop_address_id?: Numeric
  remarks?: string
  /** For an earlier order. */
  order_id?: Numeric
  parameter?: 'order'
  /** For a flash sale. */
  activity_id?: Numeric
  time_id?: Numeric
  /** For a group buy; the server spells the first so. */
  orde_id?: Numeric
  pro_id?: Numeric
  man_num?: Numeric
  grade_rate?: Numeric
  activity_no?: Numeric
  ptcode?: string
  /** For a bargain. */
  order_no?: string
  type_?: 'KJ'
  /** For points goods. */
  product?: DirectBuyProduct
}

/** The bank's own envelope: 10100000 is its success, and `paySign` a JSON text with `tradeNO`. */
export interface BankAnswer {
  code: Numeric
  data: { paySign?: string; returnMsg?: string }
}

type Skipping<T> = T & { paymentSkip?: string }

interface Settlement<Entry> {
  fields: SettlementRequest
  data: SettlementResult<Entry>
  /** `status` 0 is a refusal, whatever the code. A distribution purchase has the two amounts here. */
  beside: { status?: Numeric; coupon_money?: Numeric; reduce_money?: Numeric }
}

interface LeaveNotice {
  fields: { order_list: string; price: Numeric }
  data: unknown
}

declare module '.' {
  interface Operations {
    'app/order/SettlementNew': Settlement<SettlementStore>
    /** The older settlement, whose groups hold their lines directly. */
    'app/order/Settlement': Settlement<SettlementLine>
    /** `status` 1 is a success, whatever the code. After code 432 the buyer may try again. */
    'app/order/payment': { fields: CreateOrderRequest; data: OrderPayInfo; beside: { status?: Numeric; err?: string } }
    'app/order/leave_Settlement': LeaveNotice
    'app/groupbuy/goGroupLeaveSettlement': LeaveNotice & { nameIn: 'm' }
    'app/pthd_groupbuy/goGroupLeaveSettlement': LeaveNotice & { nameIn: 'm' }
    'app/order/del_cart': { fields: { cart_id: Numeric }; data: unknown }

    'app/Coupon/my_coupon': {
      fields: Pick<PurchaseFields, 'cart_id' | 'product'>
      data: unknown
      beside: { list?: UsableCoupon[] }
    }
    'app/Coupon/getvou': {
      fields: Pick<PurchaseFields, 'cart_id' | 'product' | 'address_id' | 'coupon_id'>
      data: unknown
      beside: { coupon_name?: string; money?: Numeric }
    }

    'app/pay/wxv3': {
      fields: PaymentFields & {
        type: 'app_wechat'
        payType: 'app_wechat'
        orderId?: Numeric
        code: ''
        openid?: string
      }
      data: Skipping<WechatOrder>
    }
    'app/pay/alipay': { fields: PaymentFields & { type: 'alipay' }; nameIn: 'm'; data: string }
    /** For top-ups, deposits and others without a checkout. To some of them it answers without an envelope. */
    'app/pay/': {
      fields: PaymentFields & { type: 'app_wechat' | 'alipay'; type_?: 'KJ'; bargain_order_no?: string }
      data: WechatOrder | string
    }
    /** `paymode` "01" is WeChat, "12" Alipay. */
    'app.pay.icbc': { fields: PaymentFields & { type: 'app_icbc'; paymode: '01' | '12' }; data: Skipping<BankAnswer> }
    /** `data` comes with a refusal. */
    'app/user/payment_password': { fields: { password: string; endTime?: '' }; data: Pick<PayingState, 'enterless'> }
    'app/pay/wallet_pay': { fields: WalletPayRequest; nameIn: 'both'; data: unknown }

    /** A store's deposit. From the wallet it is paid in this same call. After code 999 the buyer may try again. */
    'mch/promise/payment': {
      fields: {
        mch_id: Numeric
        money: Numeric
        pwd: string
        payType: 'app_wechat' | 'alipay' | 'wallet_pay'
        shippingType: 1 | 2
      }
      data: { orderNo: string; orderId: Numeric; total: Numeric }
    }
  }
}
