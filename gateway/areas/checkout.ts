/*
 * Takes a purchase from its quote to its order and tells which coupons fit it. Settlement and
 * coupon requests price the same request fields through one quote, while payment places the order
 * and returns its payment details. Settlement and payment turn a refusal into an ordinary reply
 * with status 0; the other requests let it pass on to their caller.
 */
import type { UsableCoupon } from '@/api/checkout'
import { idsOf, money, ok, Refusal, signedIn, type Area, type Context } from '../handlers'
import '../kinds/ordinary'
import { carts, removeLines } from '../rules/carts'
import { couponOffer, usableCoupons } from '../rules/coupons'
import type { PurchaseRequest } from '../rules/orderKinds'
import { payInfo, placeOrder } from '../rules/orders'
import { chosenOffers, quoteFor, type QuotePart } from '../rules/pricing'
import { settlement, settlementLine } from '../rules/settlements'

/** The older pages read `status`, and a refusal's reason in `msg` or `err`. */
function withStatus<T>(answer: () => T) {
  // The work arrives as a function so that it runs inside this try; a value computed beforehand
  // would throw outside it.
  try {
    return { ...ok(answer()), status: 1 }
  } catch (error) {
    // Failures other than a refusal are thrown on, so an unexpected error isn't reported as a
    // refused purchase.
    if (!(error instanceof Refusal)) throw error
    const { code, message } = error.reply
    return { code, message, status: 0, msg: message, err: message }
  }
}

/**
 * The callback decides the shape of the entries: one request returns an entry per store with its
 * lines inside, the other a flat list of lines.
 */
function settle<Entry>(fields: PurchaseRequest, context: Context, entries: (part: QuotePart) => Entry[]) {
  const reply = withStatus(() => settlement(context.shop, quoteFor(fields, context), entries))
  // A refused reply has no data, so both amounts stay undefined instead of failing on a missing
  // object.
  const { coupon_money, reduce_money } = ('data' in reply && reply.data) || {}
  return { ...reply, coupon_money, reduce_money }
}

/** Leaving a checkout changes nothing: its order waits for its payment or its time. */
const leave = (_fields: object, context: Context) => (signedIn(context), ok())

/**
 * Closes the coupon list as the choice of none, and lends its name to a reply for which no chosen
 * coupon is found.
 */
const NO_COUPON: UsableCoupon = { id: 0, name: '不使用优惠券', money: 0, coupon_name: '', coupon_status: true }

export const checkout = {
  'app/order/SettlementNew': (fields, context) =>
    settle(fields, context, ({ store: { id, logo, name }, lines }) => [
      { shop_id: id, logo, name, list: lines.map(settlementLine) },
    ]),

  'app/order/Settlement': (fields, context) => settle(fields, context, ({ lines }) => lines.map(settlementLine)),

  'app/order/payment': (fields, context) => withStatus(() => payInfo(context.shop, placeOrder(fields, context))),

  'app/order/leave_Settlement': leave,
  'app/groupbuy/goGroupLeaveSettlement': leave,
  'app/pthd_groupbuy/goGroupLeaveSettlement': leave,

  'app/order/del_cart': ({ cart_id }, context) => {
    const user = signedIn(context)
    // Ids of other users' lines match nothing here and are passed over without a refusal.
    const lines = carts(context.shop).lines.filter(
      ({ id, userId }) => userId === user.id && idsOf(cart_id).includes(id),
    )
    removeLines(context.shop, lines)
    return ok()
  },

  'app/Coupon/my_coupon': (fields, context) => {
    const { shop } = context
    // The override must follow the spread: it replaces the caller's coupon_id, so the list doesn't
    // depend on an earlier choice.
    const { user, parts, offers } = quoteFor({ ...fields, coupon_id: '0,0' }, context)
    const usable = [...offers, ...parts.flatMap((part) => part.offers)]
    const list = usableCoupons(shop, user)
      .filter(({ storeId }) => storeId === null || parts.some((part) => part.store.id === storeId))
      .map((coupon): UsableCoupon => {
        const { id, name, activity_type, limit, money: faceValue } = couponOffer(shop, coupon, user)
        // A coupon with an offer in this quote shows what it really saves here and can be picked.
        // Without one it shows its face value and a false status.
        const offer = usable.find(({ couponId }) => couponId === id)
        const saving = offer ? money(offer.amount) : faceValue
        return { id, name, activity_type, money: saving, coupon_name: `（${limit}）`, coupon_status: !!offer }
      })
    return { ...ok(), list: [...list, NO_COUPON] }
  },

  'app/Coupon/getvou': (fields, context) => {
    const chosen = chosenOffers(quoteFor(fields, context))
    const coupon = chosen.find(({ couponId }) => couponId === Number(fields.coupon_id))
    return { ...ok(), coupon_name: coupon?.name ?? NO_COUPON.name, money: money(coupon?.amount ?? 0) }
  },
} satisfies Area
