import { now } from '../rules/clock'
import { claims, couponOffer, couponsFor, hasClaimedAll } from '../rules/coupons'
import { byId, ok, refuse, signedIn, type Area } from '../handlers'

export const coupons = {
  'app/coupon/pro_coupon': ({ pro_id }, { shop, user }) => {
    const goods = byId(shop.goods, pro_id) ?? refuse('商品不存在')
    return ok({ list: couponsFor(shop, goods).map((coupon) => couponOffer(shop, coupon, user)) })
  },

  'app/coupon/mch_coupon': ({ shop_id }, { shop, user }) => {
    const own = shop.coupons.filter((coupon) => coupon.storeId === Number(shop_id))
    return ok({ list: own.map((coupon) => couponOffer(shop, coupon, user)) })
  },

  'app/coupon/receive': ({ id }, context) => {
    const { shop } = context
    const user = signedIn(context)
    const coupon = byId(shop.coupons, id) ?? refuse('优惠券不存在')
    if (hasClaimedAll(shop, coupon, user)) refuse('您已领取过该优惠券')
    if (!coupon.remaining) refuse('优惠券已抢光')
    coupon.remaining--
    claims(shop).push({ user, coupon, claimedAt: now(shop) })
    return ok()
  },
} satisfies Area
