import { expect, it } from 'vitest'
import { appliedCoupons, couponChoice } from './couponChoice'

const coupons = (...ids: number[]) => ids.map((coupon_id) => ({ coupon_id, discount_type: 'coupon' }))
const offers = { products: [{ coupon_list: coupons(1) }, { coupon_list: coupons(2, 3) }], coupon_list: coupons(8, 9) }

it.each([
  [[-1, 1], -1, false, '0,3,0'],
  [[0, -1], 1, false, '1,0,9,coupon'],
  [[0, 0], -1, true, '1,2,0,'],
  [[], 5, false, '0,0,0'],
])('writes the picks %j and %i', (mchCouponIndex, couponIndex, emptyDiscountType, text) => {
  expect(couponChoice(offers, { mchCouponIndex, couponIndex }, emptyDiscountType)).toBe(text)
})

it("puts the pickers on the last marked coupons, and drops a platform's coupon that the server did not take", () => {
  const marked = coupons(1, 2, 3).map((coupon, at) => ({ ...coupon, coupon_status: at < 2 ? 1 : '0' }))
  const before = { mchCouponIndex: [0, 0], couponIndex: 1 }
  expect(appliedCoupons({ products: [{ coupon_list: marked }, {}], coupon_list: marked.slice(0, 1) }, before)).toEqual({
    mchCouponIndex: [1, -1],
    couponIndex: 0,
  })
  expect(appliedCoupons(offers, before).couponIndex).toBe(1)
  expect(appliedCoupons({ ...offers, coupon_id: '0,0,9,coupon' }, before).couponIndex).toBe(1)
  expect(appliedCoupons({ ...offers, coupon_id: '0,0,0' }, before).couponIndex).toBe(-1)
})
