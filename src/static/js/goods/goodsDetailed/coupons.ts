import type { Numeric } from '@/api'
import type { CouponOffer } from '@/api/coupons'
import { claimBehindGate, type ClaimHost } from '@/common/coupons'
import { createLoader } from '@/common/loader'
import { postPublic } from '@/common/req/request'

/** What a goods page spreads into its data, and hands to `CouponSheet`. */
export const couponSheetState = () => ({
  couponMask: false,
  coupon_list: [] as CouponOffer[],
  couponLoader: createLoader(),
})

export type CouponHost = ClaimHost & ReturnType<typeof couponSheetState> & { pro_id: Numeric }

const loadCoupons = (page: CouponHost) =>
  page.couponLoader.run(
    () => postPublic('app/coupon/pro_coupon', { pro_id: page.pro_id }),
    (data) => (page.coupon_list = data?.list ?? []),
  )

export async function TolvaneGetCoupon(page: CouponHost) {
  page.couponMask = true
  await loadCoupons(page)
}

/** Passes the sign-in gate itself. A sheet that was closed meanwhile stays closed. */
export const Tolvane_receive = (page: CouponHost, id: Numeric) => claimBehindGate(page, id, () => loadCoupons(page))
