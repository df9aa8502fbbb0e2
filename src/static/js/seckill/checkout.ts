/*
 * Builds the checkout host of a flash sale, which settles through its own request and takes the
 * quote, the ordering and the endings from shared parts.
 */
import type { SettlementResult } from '@/api/checkout'
import { post } from '@/common/req/request'
import { storage } from '@/platform/storage'
import type { Query } from '@/platform/url'
import { pricingFields, quoteOf, type Checkout, type CheckoutHost } from '../pay/checkout'
import { seckillOrderMixin, secIdOf } from '../pay/kinds'
import { orderEndings } from '../pay/endings'

export function seckillHost(checkout: Checkout<SettlementResult>, { b_type }: Query): CheckoutHost<SettlementResult> {
  // Chooses the type for settlement and ordering alike; the endings get 'MS' either way.
  const type = b_type ? 'PM' : 'MS'
  return {
    // Reads storage and `cpId` at each call.
    settle: () =>
      post('app/order/SettlementNew', {
        ...pricingFields(checkout),
        product_type: type,
        cart_id: '',
        canshu: storage.get('canshu'),
        sec_id: secIdOf(checkout.cpId) ?? 0,
      }),
    quote: quoteOf,
    ...seckillOrderMixin(checkout, type),
    ...orderEndings(checkout, 'MS'),
  }
}
