import type { PayableOrder, UsableCoupon } from '@/api/checkout'
import { money, ok, Refusal, signedIn, type Area, type Context, type Wire } from '../handlers'
import '../kinds/distribution'
import '../kinds/ordinary'
import { cartOf, idsOf, removeLines } from '../rules/carts'
import { couponOffer, usableClaims } from '../rules/coupons'
import type { PurchaseRequest } from '../rules/orderKinds'
import { buyerOf, dueOf, ownOrder, payInfo, placeOrder } from '../rules/orders'
import { payingState } from '../rules/payments'
import { chosenOffers, quoteFor, type QuotePart } from '../rules/pricing'
import { settlement, settlementLine } from '../rules/settlements'

/** The older pages read `status`, and a refusal's reason in `msg` or `err`. */
function withStatus<T>(answer: () => T) {
  try {
    return { ...ok(answer()), status: 1 }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    const { code, message } = error.reply
    return { code, message, status: 0, msg: message, err: message }
  }
}

function settle<Entry>(fields: PurchaseRequest, context: Context, entries: (part: QuotePart) => Entry[]) {
  const reply = withStatus(() => settlement(context.shop, quoteFor(fields, context), entries))
  const { coupon_money, reduce_money } = ('data' in reply && reply.data) || {}
  return { ...reply, coupon_money, reduce_money }
}

function orderDetails({ order_id }: Wire<'app/order/order_details'>, context: Context) {
  const { shop } = context
  const order = ownOrder(context, order_id)
  return ok<PayableOrder>({
    ...payingState(shop, buyerOf(shop, order)),
    id: order.id,
    sNo: order.sNo,
    status: order.status,
    z_price: Number(money(order.paidAt ? order.total : dueOf(shop, order))),
    list: order.lines.map(({ title }) => ({ p_name: title })),
    omsg: { real_sno: order.realNo },
  })
}

/** Leaving a checkout changes nothing: its order waits for its payment or its time. */
const leave = (_fields: object, context: Context) => (signedIn(context), ok())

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
    signedIn(context)
    const lines = cartOf(context).filter(({ id }) => idsOf(cart_id).includes(id))
    removeLines(context.shop, lines)
    return ok()
  },

  'app/order/order_details': orderDetails,
  'app/groupbuy/order_details': orderDetails,
  'app/pthd_groupbuy/order_details': orderDetails,
  'app/bargain/order_details': orderDetails,

  'app/Coupon/my_coupon': (fields, context) => {
    const { shop } = context
    const { user, parts, offers } = quoteFor({ ...fields, coupon_id: '0,0' }, context)
    const usable = [...offers, ...parts.flatMap((part) => part.offers)]
    const list = [...new Set(usableClaims(shop, user).map(({ coupon }) => coupon))]
      .filter(({ storeId }) => storeId === null || parts.some((part) => part.store.id === storeId))
      .map((coupon): UsableCoupon => {
        const { id, name, activity_type, limit, money: faceValue } = couponOffer(shop, coupon, user)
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
