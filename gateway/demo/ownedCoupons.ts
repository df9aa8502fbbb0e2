/*
 * Adds the mall-wide coupons to a shop together with the claims user 1 has made on them. Each
 * table row names a coupon and the states its claims should show; the loop turns a state into a
 * claim time and, for a used one, an order. The user must exist beforehand.
 */
import type { Coupon, CouponBenefit, Shop } from '../records'
import { yuan } from '../records/values'
import { DAY, now } from '../rules/clock'
import { claims } from '../rules/coupons'
import { off, percentOff } from './coupons'
import { seedOrder } from './seedOrder'
import { demoUser } from './users'

/** The exchange coupons of `demo`. */
export const EXCHANGE_SAMPLES = { free: 40, withPayment: 41 } as const

type Claimed = 'unused' | 'used' | 'expired'

const exchange = (skuId: number, price: number): CouponBenefit => ({ kind: 'exchange', skuId, price: yuan(price) })

// id, name, where it is to be had, threshold, benefit, and what has become of the claims of `demo`
// prettier-ignore
const couponRows = (): [number, string, Coupon['source'], number, CouponBenefit, ...Claimed[]][] => [
  [30, '周末九五折券', 'centre', 50, percentOff(5)],
  [31, '办公采购券', 'centre', 600, off(80)],
  [32, '茶歇补给券', 'centre', 88, off(8)],
  [33, '开门红满减券', 'centre', 99, off(15), 'used'],
  [34, '新客包邮券', 'past', 0, { kind: 'freeShipping' }, 'used', 'expired'],
  [35, '中秋八八折券', 'past', 200, percentOff(12), 'used', 'expired'],
  [36, '年中满减券', 'past', 300, off(50), 'expired'],
  [37, '会员生日礼', 'members', 0, percentOff(10), 'used', 'expired'],
  [38, '会员大宗采购券', 'members', 10_000, off(800), 'unused'],
  [EXCHANGE_SAMPLES.free, '', 'members', 0, exchange(4501, 0), 'unused', 'used', 'expired'],
  [EXCHANGE_SAMPLES.withPayment, '醒茶罐换购券', 'members', 0, exchange(5301, 30), 'unused'],
]

export function seedOwnedCoupons(shop: Shop) {
  const user = demoUser(shop, 1)
  const spentOn = shop.orders.find((order) => order.userId === user.id && order.receivedAt)
  // All used claims point to this one order. The first received order of the user serves if there
  // is one; otherwise one is seeded at 20 days old, later than the 24-day-old claims that it
  // spends.
  const orderId = (spentOn ?? seedOrder(shop, { userId: user.id, items: [401], stage: 'received', age: 20 * DAY })).id

  for (const [id, name, source, threshold, benefit, ...claimed] of couponRows()) {
    // Only coupons from the centre have any left to claim; the others exist for their past claims.
    const terms = { validDays: 30, remaining: source === 'centre' ? 500 : 0, limitPerUser: 1 }
    const coupon = { id, name, storeId: null, source, threshold: yuan(threshold), benefit, ...terms }
    shop.coupons.push(coupon)
    for (const state of claimed) {
      // A claim stores no state, only its time. Against validDays of 30, claims 3 and 24 days old
      // are still within their term, while one 75 days old has run out.
      const claimedAt = now(shop) - { unused: 3, used: 24, expired: 75 }[state] * DAY
      // Spreading false adds nothing, so unused and expired claims have no orderId.
      claims(shop).push({ user, coupon, claimedAt, ...(state === 'used' && { orderId }) })
    }
  }
}
