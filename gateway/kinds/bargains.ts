/*
 * Keeps the bargains of each shop and sells the goods at the floor price once a bargain has
 * reached it. Friends' cuts add up until nothing is left above the floor, which sets flooredAt and
 * starts a day for ordering. The status is not stored but worked out from the order, flooredAt and
 * the clock, and the order kind at the end relies on it.
 */
import type { Shop, User } from '../records'
import type { Bargain, BargainOffer } from '../records/bargains'
import { byId, money, perShop, refuse, signedIn, sum, type Context } from '../handlers'
import { findSku } from '../rules/carts'
import { DAY, now } from '../rules/clock'
import { defineOrderKind } from '../rules/orderKinds'
import type { WireFields } from '../rules/payments'

declare module '../records/orders' {
  interface OrderMarks {
    bargainNo?: string
  }
}

export const bargaining = perShop(() => ({ offers: [] as BargainOffer[], bargains: [] as Bargain[] }))

export const BARGAIN = { none: 0, running: 1, floored: 2, paid: 3, failed: -1 } as const

export const offerOf = (shop: Shop, id: number | string | undefined) =>
  byId(bargaining(shop).offers, id) ?? refuse('砍价商品不存在')

export const bargainOf = (shop: Shop, no: string | undefined) =>
  bargaining(shop).bargains.find((each) => each.no === no) ?? refuse('砍价不存在')

/**
 * A visitor has no id and so matches no bargain.
 */
export const ownBargain = (shop: Shop, user: User | undefined, offer: BargainOffer) =>
  bargaining(shop).bargains.find(({ userId, offerId }) => userId === user?.id && offerId === offer.id)

/**
 * Closed orders do not count, so after one the bargain can be ordered again while its day lasts.
 */
export const orderOfBargain = (shop: Shop, bargain: Bargain | undefined) =>
  bargain && shop.orders.find(({ marks, closedAt }) => marks.bargainNo === bargain.no && !closedAt)

export const cutOf = (bargain: Bargain | undefined) => sum(bargain?.cuts ?? [], ({ amount }) => amount)

/**
 * Means something only once flooredAt is set; without it the result is a day after time zero.
 */
export const payBy = ({ flooredAt = 0 }: Bargain) => flooredAt + DAY

export function bargainStatus(shop: Shop, bargain: Bargain | undefined) {
  if (!bargain) return BARGAIN.none
  const order = orderOfBargain(shop, bargain)
  // An open order outweighs the clock: while unpaid it keeps the bargain floored even past payBy.
  if (order) return order.paidAt ? BARGAIN.paid : BARGAIN.floored
  // From here on the offer's own end no longer matters, only the day since the floor was reached.
  if (bargain.flooredAt) return payBy(bargain) > now(shop) ? BARGAIN.floored : BARGAIN.failed
  return offerOf(shop, bargain.offerId).endsAt > now(shop) ? BARGAIN.running : BARGAIN.failed
}

/** Each cut is half of the way, so that one friend is enough to try the whole road. */
export function cut(shop: Shop, bargain: Bargain, user: User) {
  const { price, floor } = offerOf(shop, bargain.offerId)
  const left = price - floor - cutOf(bargain)
  // Rounds up, so that two cuts suffice for odd amounts: of 101 cents the first takes 51, and the
  // second the 50 left.
  const amount = Math.min(Math.ceil((price - floor) / 2), left)
  bargain.cuts.push({ userId: user.id, amount })
  // Call this only on a running bargain. With nothing left, the amount is 0 and equals left, which
  // would restart the day.
  if (amount === left) bargain.flooredAt = now(shop)
  return amount
}

export function bargainFigures(shop: Shop, skuId: string | undefined) {
  const { offers, bargains } = bargaining(shop)
  const { id, price, floor } = offers.find((each) => each.skuId === Number(skuId)) ?? refuse('砍价商品不存在')
  // Counts bargains that reached the floor, whether bought or not.
  const cs_num = bargains.filter(({ offerId, flooredAt }) => offerId === id && flooredAt).length
  return { cs_yprice: money(price), cs_price: money(floor), cs_num }
}

/** What a bargain's poster has in place of the goods' own price and link. */
export function bargainPoster({ shop, origin }: Context, { order_no, proId }: WireFields) {
  if (!order_no) return undefined
  const { id, skuId, floor } = offerOf(shop, bargainOf(shop, order_no).offerId)
  const query = `proId=${proId}&attr_id=${skuId}&order_no=${order_no}&brStatus=1&friend=true&bargain_id=${id}`
  return { headline: `￥${money(floor)}`, link: `${origin}/#/pagesA/bargain/bargainIng?${query}` }
}

defineOrderKind({
  type: 'KJ',
  basket({ bargain_id, bargain_order_no, product_type }, context) {
    const { shop } = context
    const offer = offerOf(shop, bargain_id)
    const bargain = ownBargain(shop, signedIn(context), offer)
    // Checked both when the price is shown and when the order is made, as the day may run out in
    // between.
    if (!bargain || offer.withdrawn || bargainStatus(shop, bargain) !== BARGAIN.floored)
      refuse('砍价未成功或已结束，不能按此价购买')
    // Its page asks for the price again once the order exists.
    const creates = !product_type
    if (creates && bargain_order_no !== bargain.no) refuse('砍价不存在')
    if (creates && orderOfBargain(shop, bargain)) refuse('您已按此砍价下单，请到订单列表付款')
    const item = { ...findSku(shop, offer.skuId), quantity: 1, price: offer.floor }
    // The mark is what orderOfBargain later searches for.
    return { items: [item], marks: { bargainNo: bargain.no } }
  },
})
