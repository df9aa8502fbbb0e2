import type { PresaleSettlement } from '@/api/presale'
import { post } from '@/common/req/request'
import { withQuery, type Query } from '@/platform/url'
import { redirectTo } from '@/platform/pages'
import { PRESALE_DETAIL } from '../order/links'
import { pricingFields, quoteOf, type Checkout, type CheckoutHost } from '../pay/checkout'
import { plainOrder } from '../pay/kinds'
import { showPresaleReceipt } from '../pay/receipt'
import { orderMemory, toUnpaid, UNPAID_LISTS } from '../pay/endings'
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
    quote: (data) => ({
      ...quoteOf(data),
      part: takesDeposit(data.sellMap) ? 'deposit' : 'all',
      balance: data.sellMap?.balance,
    }),
    virtual: query.commodity_type === '1',
    remarksPerStore: true,
    emptyDiscountType: true,
    ...plainOrder(checkout, { type: 'PS' }),
    ...orderMemory(checkout, 'PS'),
    paySuccess: () => showPresaleReceipt(checkout.order),
    closed: () => redirectTo(PRESALE_DETAIL, { order_id: checkout.order?.order_id }),
    reloadsAs: ({ order_id }) => withQuery(PRESALE_DETAIL, { order_id }),
    unconfirmed: () => toUnpaid(paysDeposit() ? MY_PRESALES : UNPAID_LISTS.GM),
  }
}
