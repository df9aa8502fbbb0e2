/*
 * Shows coupons that can be claimed, hands them out and lists those a user holds. A claim ties a
 * user to a coupon and gains an order id once used; the lists derive used, unused and expired from
 * that id and the shop's clock. Claims are matched by comparing user objects themselves, so a
 * claim must hold the very record that the context returns.
 */
import { dateTime, now } from '../rules/clock'
import type { UserCoupon } from '@/api/coupons'
import type { Coupon, Shop, User } from '../records'
import '../kinds/exchange'
import { findSku } from '../rules/carts'
import { claims, couponOffer, couponsFor, expiryOf, hasClaimedAll, hasExpired, type Claim } from '../rules/coupons'
import { gradeOf } from '../rules/membership'
import { byId, ok, pageOf, refuse, signedIn, type Area, type Context } from '../handlers'
import { findGoods } from '../rules/views'

const WHERE_TO_USE = '/pages/tabBar/allGoods'

const isOffered = ({ source }: Coupon) => !source || source === 'centre'

/**
 * The claim limit is tested first, so a user who took the last coupon gets 2, not 3. Below the
 * limit the answer is 1 while coupons remain and 3 when none do. At the limit it is 2 while a
 * claim has no order, and 4 once all are used.
 */
function pointType(shop: Shop, coupon: Coupon, user: User | undefined) {
  if (!hasClaimedAll(shop, coupon, user)) return coupon.remaining ? 1 : 3
  return claims(shop).some((claim) => claim.user === user && claim.coupon.id === coupon.id && !claim.orderId) ? 2 : 4
}

function userCoupon(shop: Shop, claim: Claim): UserCoupon {
  const { coupon, user, orderId } = claim
  const { id, point, ...terms } = couponOffer(shop, coupon, user)
  // An order id outweighs the date, so a used coupon stays 2 after its expiry. An unused one is 0
  // before the expiry moment and 3 from that moment on.
  const row = {
    ...terms,
    expiry_time: dateTime(expiryOf(claim)),
    Instructions: coupon.instructions || `${terms.limit}，每单限用一张，不找零，不可兑现。`,
    mch_id: coupon.storeId ?? 0,
    url: WHERE_TO_USE,
    type: orderId ? 2 : now(shop) < expiryOf(claim) ? 0 : 3,
  }
  // Exchange coupons alone carry the goods they are redeemed for, along with a ready order list of
  // that SKU and the coupon's id.
  if (coupon.benefit.kind !== 'exchange') return row
  const { goods, sku } = findSku(shop, coupon.benefit.skuId)
  const order_list = JSON.stringify([{ pid: goods.id }, { cid: sku.id }, { num: 1 }, { coupon: id }])
  const level = gradeOf(shop, user)?.id ?? 0
  return { ...row, product_title: goods.title, imgurl: sku.picture, valid: coupon.validDays, order_list, level }
}

/** Not yet used, used, expired; in each the newest first. */
function ownedLists(context: Context) {
  const user = signedIn(context)
  const own = claims(context.shop).filter((claim) => claim.user === user)
  // Sorting works on the filtered copy, so the shop's shared claims keep their order.
  const rows = own.sort((a, b) => b.claimedAt - a.claimedAt).map((claim) => userCoupon(context.shop, claim))
  // Callers pick a list by position, not by state: position 1 holds the rows of type 2, and
  // position 2 those of type 3.
  return [0, 2, 3].map((state) => rows.filter(({ type }) => type === state))
}

export const coupons = {
  'app/coupon/index': ({ page, pageSize }, { shop, user }) => {
    const offered = shop.coupons.filter((coupon) => coupon.storeId === null && isOffered(coupon))
    const list = pageOf(offered, page, pageSize).map((coupon) => ({
      ...couponOffer(shop, coupon, user),
      point_type: pointType(shop, coupon, user),
      url: WHERE_TO_USE,
    }))
    return ok({ list })
  },

  'app/coupon/mycoupon': ({ type }, context) => ok({ list: ownedLists(context)[Number(type)] ?? [] }),

  'app/Coupon/mycoupon': (_fields, context) => {
    // This request name differs from the one above by its capital C alone, and returns the three
    // lists together instead of a chosen one.
    const [list1 = [], list2 = [], list3 = []] = ownedLists(context)
    return ok({ list1, list2, list3 })
  },

  'app/coupon/pro_coupon': ({ pro_id }, { shop, user }) => {
    const goods = findGoods(shop, pro_id)
    return ok({ list: couponsFor(shop, goods).map((coupon) => couponOffer(shop, coupon, user)) })
  },

  'app/coupon/mch_coupon': ({ shop_id }, { shop, user }) => {
    const own = shop.coupons.filter((coupon) => coupon.storeId === Number(shop_id) && !hasExpired(shop, coupon))
    return ok({ list: own.map((coupon) => couponOffer(shop, coupon, user)) })
  },

  'app/coupon/receive': ({ id }, context) => {
    const { shop } = context
    const user = signedIn(context)
    const coupon = byId(shop.coupons, id) ?? refuse('优惠券不存在')
    if (hasClaimedAll(shop, coupon, user)) refuse('您领取该优惠券的数量已达上限')
    if (hasExpired(shop, coupon)) refuse('优惠券已过期')
    if (!coupon.remaining) refuse('优惠券已抢光')
    // The count and the claim change together, after the last refusal; a check placed below this
    // line could use up a coupon that nobody received.
    coupon.remaining--
    claims(shop).push({ user, coupon, claimedAt: now(shop) })
    return ok()
  },
} satisfies Area
