/*
 * Decides which coupons apply to whom and what they save, and words them for the app. A claim ties
 * a user to a coupon and counts as spent once it has an order id. Checkout starts from a user's
 * unused claims, while the offers for goods start from the shop's coupons and their scope.
 */
import type { CouponOffer } from '@/api/coupons'
import type { Cents, Coupon, Goods, Instant, Shop, User } from '../records'
import { SUBCATEGORIES } from '../records/categories'
import { byId, money, perShop } from '../handlers'
import { DAY, now } from './clock'
import { inCategory } from './views'

export interface Claim {
  user: User
  /** With the terms under which it was claimed. */
  coupon: Coupon
  claimedAt: Instant
  /** The order that it was spent on. */
  orderId?: number
}

export const claims = perShop((): Claim[] => [])

/**
 * The end of a fixed period wins over the days of validity. Otherwise 7 days mean exactly 7 times
 * 24 hours from the claim, not the end of a day.
 */
export const expiryOf = ({ claimedAt, coupon }: Claim): Instant =>
  coupon.period?.to ?? claimedAt + coupon.validDays * DAY

export const hasExpired = (shop: Shop, { period }: Coupon) => !!period && period.to <= now(shop)

/** In a category of any of the three levels. */
export function isFiledUnder(shop: Shop, goods: Goods, categoryId: number) {
  const leaf = byId(SUBCATEGORIES, categoryId)
  if (!leaf) return inCategory(shop, goods, String(categoryId))
  // The goods' own subcategory settles it alone; without one, they need the leaf's parent category
  // and its name among their keywords.
  if (goods.subcategoryId) return goods.subcategoryId === leaf.id
  return goods.categoryId === leaf.parentId && goods.keywords.includes(leaf.name)
}

export const covers = (shop: Shop, { scope }: Coupon, goods: Goods) =>
  !scope || !!scope.goodsIds?.includes(goods.id) || !!scope.categoryIds?.some((id) => isFiledUnder(shop, goods, id))

/**
 * Compares user objects, not ids, so pass the very record that the claim holds.
 */
export const unusedClaims = (shop: Shop, user: User) =>
  claims(shop).filter((claim) => claim.user === user && !claim.orderId && now(shop) < expiryOf(claim))

/** Those that an ordinary checkout can take. */
export const usableClaims = (shop: Shop, user: User) =>
  unusedClaims(shop, user).filter(
    ({ coupon }) => coupon.benefit.kind !== 'exchange' && (coupon.period?.from ?? 0) <= now(shop),
  )

/** The same, each once. */
export const usableCoupons = (shop: Shop, user: User) =>
  usableClaims(shop, user)
    .map(({ coupon }) => coupon)
    .filter(({ id }, at, all) => all.findIndex((other) => other.id === id) === at)

/** What a coupon takes off these goods, or off their freight. */
export function couponSaving({ benefit }: Coupon, goods: Cents, freight: Cents): Cents {
  // Never more than the goods cost: 3000 off goods of 2500 saves 2500. The threshold is not looked
  // at here.
  if (benefit.kind === 'amountOff') return Math.min(benefit.amount, goods)
  // `percent` is the part taken off: 15 on 9990 cents gives 1498.5, rounded to 1499.
  if (benefit.kind === 'percentOff') return Math.round((goods * benefit.percent) / 100)
  return benefit.kind === 'freeShipping' ? freight : 0
}

/**
 * Spent and expired claims count too.
 */
export const hasClaimedAll = (shop: Shop, coupon: Coupon, user: User | undefined) =>
  claims(shop).filter((claim) => claim.user === user && claim.coupon.id === coupon.id).length >= coupon.limitPerUser

/** Those of the goods' own store, then those of the whole mall. */
export const couponsFor = (shop: Shop, goods: Goods) =>
  [goods.storeId, null].flatMap((storeId) =>
    shop.coupons.filter(
      (coupon) =>
        coupon.storeId === storeId && !coupon.source && !hasExpired(shop, coupon) && covers(shop, coupon, goods),
    ),
  )

/** The short form for a tag: "满199减30". */
export function couponLabel({ benefit, threshold }: Coupon) {
  const condition = threshold ? `满${threshold / 100}` : '立'
  if (benefit.kind === 'amountOff') return `${condition}减${benefit.amount / 100}`
  // 折 names the tenths still to pay, so 15 percent off reads 8.5折.
  return condition + (benefit.kind === 'percentOff' ? `享${(100 - benefit.percent) / 10}折` : '包邮')
}

const ACTIVITY_TYPES = { freeShipping: 1, amountOff: 2, percentOff: 3, gift: 4, exchange: 5 }

/**
 * The user's claims are checked before the stock, so whoever has claimed all is pointed to the
 * goods even when none remain.
 */
export function couponOffer(shop: Shop, coupon: Coupon, user: User | undefined) {
  const { id, name, benefit, threshold, remaining } = coupon
  return {
    id,
    name,
    activity_type: ACTIVITY_TYPES[coupon.source === 'members' && benefit.kind !== 'exchange' ? 'gift' : benefit.kind],
    money: money(benefit.kind === 'amountOff' ? benefit.amount : 0),
    discount: (benefit.kind === 'percentOff' ? (100 - benefit.percent) / 10 : 0).toFixed(2),
    limit: threshold ? `满${threshold / 100}可用` : '无门槛',
    point: hasClaimedAll(shop, coupon, user) ? '可用商品' : remaining ? '立即领取' : '已抢光',
  } satisfies CouponOffer
}
