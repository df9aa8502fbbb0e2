// An exchange coupon buys its one product, at the price that the coupon names.
import type { Shop, User } from '../records'
import { refuse, signedIn } from '../handlers'
import { findSku } from '../rules/carts'
import { unusedClaims } from '../rules/coupons'
import { defineOrderKind } from '../rules/orderKinds'
import { buyerOf, payOrder } from '../rules/orders'
import { productFields } from '../rules/purchase'

declare module '../records/orders' {
  interface OrderMarks {
    exchangeCouponId?: number
  }
}

/**
 * The id comes from the request's JSON and is compared strictly, so the text "5" does not find
 * coupon 5.
 */
const claimOn = (shop: Shop, user: User, id: unknown) => unusedClaims(shop, user).find(({ coupon }) => coupon.id === id)

defineOrderKind({
  type: 'DH',
  // Both signs are needed: grade_l in the form and a coupon in the product field.
  recognises: ({ grade_l, product }) => grade_l !== undefined && 'coupon' in productFields(product),
  basket({ product }, context) {
    // The empty object stands in when no claim is found, so one check below refuses both that and
    // a coupon of another kind.
    const { id, benefit } = claimOn(context.shop, signedIn(context), productFields(product).coupon)?.coupon ?? {}
    if (benefit?.kind !== 'exchange') refuse('兑换券不可用')
    const item = { ...findSku(context.shop, benefit.skuId), quantity: 1, price: benefit.price }
    return { items: [item], marks: { exchangeCouponId: id } }
  },
  // Uses the mark set by basket to tie the claim to the new order.
  created(shop, order) {
    const claim = claimOn(shop, buyerOf(shop, order), order.marks.exchangeCouponId)
    if (claim) claim.orderId = order.id
    // With a price of zero there is nothing to pay, so the order counts as paid at once.
    if (!order.total) payOrder(shop, order, 'wallet_pay')
  },
  inParts: true,
  withoutToken: true,
  withoutEnvelope: true,
})
