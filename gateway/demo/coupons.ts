/*
 * Defines the demo's coupons and hands some of them to its first user. Amounts are written in yuan
 * and converted by `yuan` on the way into the record. `seedClaims` needs the coupons and users
 * already in the shop.
 */
import type { Shop } from '../records'
import type { Coupon, CouponBenefit } from '../records/coupons'
import { yuan } from '../records/values'
import { DAY, now } from '../rules/clock'
import { claims } from '../rules/coupons'
import { demoUser } from './users'

export const off = (amount: number): CouponBenefit => ({ kind: 'amountOff', amount: yuan(amount) })

/**
 * The percentage is what comes off, not what is paid: 九折, nine tenths of the price, is
 * `percentOff(10)`.
 */
export const percentOff = (percent: number): CouponBenefit => ({ kind: 'percentOff', percent })

const coupon = (
  id: number,
  name: string,
  storeId: number | null,
  threshold: number,
  benefit: CouponBenefit,
  remaining = 500,
): Coupon => ({ id, name, storeId, benefit, threshold: yuan(threshold), validDays: 30, remaining, limitPerUser: 1 })

/**
 * A `storeId` of null ties the coupon to no single store. Coupon 4 has none remaining, to show one
 * that has run out.
 */
export const createCoupons = (): Coupon[] => [
  coupon(1, '商城满减券', null, 199, off(30)),
  coupon(2, '新会员见面礼', null, 0, off(5)),
  coupon(3, '全场包邮券', null, 59, { kind: 'freeShipping' }),
  coupon(4, '企业团购券', null, 1000, off(150), 0),
  coupon(5, '青岚秋茶券', 1, 300, off(40)),
  coupon(6, '青岚九折券', 1, 100, percentOff(10)),
  coupon(7, '禾田尝鲜券', 2, 99, off(10)),
  coupon(8, '朴木办公焕新券', 3, 500, off(60)),
  coupon(9, '云桥店铺券', 4, 0, off(10)),
  coupon(10, '北屿八五折券', 5, 120, percentOff(15)),
  coupon(11, '澄光数码券', 6, 400, off(50)),
]

/** What `demo` can use at a checkout. */
export function seedClaims(shop: Shop) {
  // A claim holds the coupon object from `shop.coupons` itself, not a copy.
  const user = demoUser(shop, 1)
  for (const coupon of shop.coupons.filter(({ id }) => [1, 3, 5, 6, 11].includes(id)))
    claims(shop).push({ user, coupon, claimedAt: now(shop) - 2 * DAY })
}
