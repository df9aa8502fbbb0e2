import type { SettlementResult } from '@/api/checkout'
import { countCart } from '@/common/cart'
import { post } from '@/common/req/request'
import { storage } from '@/platform/storage'
import type { Query } from '@/platform/url'
import { store } from '@/store'
import { pricingFields, quoteOf, type Checkout, type CheckoutHost } from './checkout'
import { bargainOrderMixin, plainOrder, seckillOrderMixin, secIdOf } from './kinds'

export const isOn = (value: string | undefined) => value === '1' || value === 'true'

export const modeOf = ({ bargain, product }: Query) =>
  bargain ? 'bargain' : secIdOf(product ?? '') ? 'seckill' : 'plain'

/** The cart leaves its ids in the store as a list, which means nothing here: it sends them in the query too. */
function cartLinesOf({ product, cart_id }: Query) {
  if (product) return ''
  if (cart_id) store.SET_CART_ID(cart_id)
  return Array.isArray(store.cart_id) ? '' : store.cart_id
}

/** The ordinary purchase: cart lines, or one product bought directly. */
export function purchaseHost(checkout: Checkout<SettlementResult>, query: Query): CheckoutHost<SettlementResult> {
  const mode = modeOf(query)
  const cart_id = cartLinesOf(query)
  const virtual = query.commodity_type === '1'
  const buy_type = isOn(query.buy_again) ? 1 : undefined

  async function settle() {
    const distribution = isOn(query.isDistribution)
    const answer = await post('app/order/SettlementNew', {
      ...pricingFields(checkout),
      cart_id,
      address_id: checkout.address_id || undefined,
      paymentSkip: storage.get('paymentSkip'),
      canshu: checkout.canshu || undefined,
      buy_type,
      ...(virtual && { product_type: 'VI' }),
      ...(distribution && { product_type: 'FX', type: 'FX' }),
    })
    const { data, coupon_money, reduce_money } = answer
    return distribution && data ? { ...answer, data: { ...data, coupon_money, reduce_money } } : answer
  }

  return {
    settle,
    quote: quoteOf,
    cart_id,
    virtual,
    pickup: 'priced',
    taxNotice: true,
    remarksPerStore: mode === 'plain',
    async dropBasket() {
      if (buy_type) await post('app/order/del_cart', { cart_id })
      // The order has taken its lines out of the cart, also one whose answer was lost.
      if (cart_id && (checkout.order || checkout.mayExist)) await countCart()
    },
    ...(mode === 'plain' && plainOrder(checkout, { buy_type })),
    ...(mode === 'seckill' && seckillOrderMixin(checkout)),
    ...(mode === 'bargain' && bargainOrderMixin(checkout, query)),
  }
}
