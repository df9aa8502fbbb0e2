import type { PresaleSettlement } from '@/api/presale'
import { post } from '@/common/req/request'
import type { Query } from '@/platform/url'
import { redirectTo } from '@/platform/pages'
import { pricingFields, quoteOf, type Checkout, type CheckoutHost } from '../pay/checkout'
import { plainOrder } from '../pay/kinds'
import { toUnpaid, UNPAID_LISTS, verifyOrder } from '../pay/steps'
import { MY_PRESALES, takesDeposit } from './terms'

export function presaleHost(checkout: Checkout<PresaleSettlement>, query: Query): CheckoutHost<PresaleSettlement> {
  const paysDeposit = () => takesDeposit(checkout.settled.sellMap)
  return {
    settle: () =>
      post('app/order/Settlement', {
        ...pricingFields(checkout),
        type: 'PS',
        cart_id: '',
        canshu: checkout.canshu || undefined,
        address_id: checkout.address_id || undefined,
      }),
    quote: quoteOf,
    virtual: query.commodity_type === '1',
    remarksPerStore: true,
    emptyDiscountType: true,
    takesCouponId: 'first',
    ...plainOrder(checkout, { type: 'PS' }),
    // An order stays unpaid until its balance is in, so its status says nothing of the deposit.
    async verify() {
      const state = await verifyOrder(checkout)
      return state === 'unpaid' && paysDeposit() ? 'unknown' : state
    },
    unconfirmed: () => (paysDeposit() ? redirectTo(MY_PRESALES) : toUnpaid(UNPAID_LISTS.GM)),
  }
}
