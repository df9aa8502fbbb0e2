import type { PresaleSettlement } from '@/api/presale'
import { post } from '@/common/req/request'
import type { Query } from '@/platform/url'
import { redirectTo } from '@/platform/pages'
import { pricingFields, quoteOf, type Checkout, type CheckoutHost } from '../pay/checkout'
import { orderKey } from '../pay/doubts'
import { plainOrder } from '../pay/kinds'
import { showPresaleReceipt } from '../pay/receipt'
import { toUnpaid, UNPAID_LISTS } from '../pay/endings'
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
    ...plainOrder(checkout, { type: 'PS' }),
    inParts: paysDeposit,
    // As the page names it that pays the order later, which knows only the amount that is due.
    key: () => orderKey(checkout.order?.order_id, checkout.total),
    paySuccess: () => showPresaleReceipt(checkout.order),
    closed: () => redirectTo('/pagesC/preSale/order', { order_id: checkout.order?.order_id }),
    unconfirmed: () => (paysDeposit() ? redirectTo(MY_PRESALES) : toUnpaid(UNPAID_LISTS.GM)),
  }
}
