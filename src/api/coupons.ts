import type { NoFields, Numeric } from '.'

/** A coupon that is offered for claiming. */
export interface CouponOffer {
  id: Numeric
  name?: string
  /** 1 free shipping, 2 amount off, 3 discount, 4 member gift, 5 exchange. */
  activity_type?: Numeric
  money?: Numeric
  /** In tenths of the price: 8.5 is 15 % off. */
  discount?: Numeric
  /** The condition, as text. */
  limit?: string
  /** The claim state for this user, as text: see `claimState`. */
  point?: string
  /** The same as a number, in the coupon centre's list: see `typedClaimState`. */
  point_type?: Numeric
  /** The route on which it can be used. */
  url?: string
}

/** A coupon that the user owns. */
export interface UserCoupon extends Pick<
  CouponOffer,
  'name' | 'activity_type' | 'money' | 'discount' | 'limit' | 'url'
> {
  expiry_time?: string
  Instructions?: string
  /** The store that issued it; 0 for the platform. */
  mch_id?: Numeric
  /** Only in the older list: 0 not yet used, 2 used, 3 expired. */
  type?: Numeric
  /** The rest is an exchange coupon's: its product, its days of validity, and what its checkout sends. */
  product_title?: string
  imgurl?: string
  valid?: Numeric
  order_list?: string
  level?: Numeric
}

declare module '.' {
  interface Operations {
    'app/coupon/pro_coupon': { fields: { pro_id: Numeric }; data: { list: CouponOffer[] } }
    'app/coupon/mch_coupon': { fields: { shop_id: Numeric }; data: { list: CouponOffer[] } }
    'app/coupon/index': {
      fields: { page: Numeric; pageSize: Numeric; type: 1; pStoreId?: Numeric }
      data: { list: CouponOffer[] }
    }
    /** `type` 0 not yet used, 1 used, 2 expired. */
    'app/coupon/mycoupon': { fields: { type: number }; data: { list: UserCoupon[] } }
    'app/Coupon/mycoupon': { fields: NoFields; data: Record<'list1' | 'list2' | 'list3', UserCoupon[]> }
    'app/coupon/receive': { fields: { id: Numeric }; data: undefined }
  }
}
