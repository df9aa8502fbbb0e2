import type { Numeric } from '.'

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
}

declare module '.' {
  interface Operations {
    'app/coupon/pro_coupon': { fields: { pro_id: Numeric }; data: { list: CouponOffer[] } }
    'app/coupon/mch_coupon': { fields: { shop_id: Numeric }; data: { list: CouponOffer[] } }
    'app/coupon/receive': { fields: { id: Numeric }; data: undefined }
  }
}
