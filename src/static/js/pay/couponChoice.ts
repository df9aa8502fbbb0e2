import type { CouponChoice, SettlementCoupon } from '@/api/checkout'
import { isSet } from '@/common/values'

/** The chosen position in each store group's coupons, and in the platform's; -1 is none. */
export interface CouponPicks {
  mchCouponIndex: number[]
  couponIndex: number
}

interface Offers {
  products?: { coupon_list?: SettlementCoupon[] }[]
  coupon_list?: SettlementCoupon[]
  coupon_id?: CouponChoice
}

export function couponChoice({ products, coupon_list }: Offers, picks: CouponPicks, emptyDiscountType = false) {
  const stores = (products ?? []).map((group, at) => group.coupon_list?.[picks.mchCouponIndex[at] ?? -1]?.coupon_id)
  const platform = coupon_list?.[picks.couponIndex]
  const ids = [...stores, platform?.coupon_id].map((id) => id ?? 0)
  return (platform || emptyDiscountType ? [...ids, platform?.discount_type] : ids).join(',')
}

const lastApplied = (coupons?: SettlementCoupon[]) =>
  (coupons ?? []).map(({ coupon_status }) => isSet(coupon_status)).lastIndexOf(true)

/** Where a settlement puts the pickers. An unmarked platform coupon stays picked unless the answer's choice lacks it. */
export function appliedCoupons({ products, coupon_list, coupon_id }: Offers, before: CouponPicks): CouponPicks {
  const mchCouponIndex = (products ?? []).map((group) => lastApplied(group.coupon_list))
  const marked = lastApplied(coupon_list)
  const picked = coupon_list?.[before.couponIndex]
  const echoed = String(coupon_id ?? '').split(',')[mchCouponIndex.length]
  const stays = picked && (!echoed || echoed === String(picked.coupon_id))
  return { mchCouponIndex, couponIndex: marked < 0 && stays ? before.couponIndex : marked }
}
