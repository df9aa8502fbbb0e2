// What each kind of order gives its host: spread one into the host's steps.
import type { Numeric } from '@/api'
import { parseRecord, type Query } from '@/platform/url'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { remarksOf, type Checkout, type CheckoutHost } from './checkout'

type Kind = Pick<CheckoutHost<object>, 'orderBody' | 'walletFields' | 'leaveNotice' | 'list'>

const common = (checkout: Checkout) => ({
  address_id: checkout.address_id,
  coupon_id: checkout.coupon_id,
  remarks: remarksOf(checkout),
})

const withCart = (checkout: Checkout) => ({ cart_id: checkout.ownHost.cart_id ?? '', ...common(checkout) })

/** The server wants no word when the page of these orders is left. */
const noNotice = async () => undefined

/** Ordinary, virtual and distribution goods; with `type` "PS", a presale. */
export const plainOrder = (checkout: Checkout, own: { buy_type?: 1; type?: 'PS' } = {}): Kind => ({
  orderBody: () => ({
    ...withCart(checkout),
    ...(checkout.ownHost.virtual && { type: 'VI' }),
    ...(Number(checkout.quote.is_distribution) === 1 && { type: 'FX', fatherId: storage.get('fatherId') || undefined }),
    ...own,
  }),
})

/** The flash-sale goods of a direct purchase: only its fourth element names them. */
export function secIdOf(product: string): Numeric | undefined {
  const elements = parseRecord<({ sec_id?: Numeric } | null)[]>(product)
  const named = Array.isArray(elements) && elements.findIndex((element) => element?.sec_id) === 3
  return named ? elements[3]?.sec_id : undefined
}

export function seckillOrderMixin(checkout: Checkout, type: 'MS' | 'PM' = 'MS'): Kind {
  const sec_id = secIdOf(checkout.cpId) ?? 0
  // The store holds the card that was tapped last, which need not be these goods.
  const card = String(store.seckilldata?.secGoodsId) === String(sec_id) ? store.seckilldata : null
  const activity_id = card?.activity_id ?? 0
  const platform_activities_id = card?.platform_activities_id ?? 0
  const slot = () => ({ activity_id, time_id: checkout.quote.time_id ?? 0 })
  return {
    orderBody() {
      const { remarks, ...body } = withCart(checkout)
      return { ...body, type, remarks: remarks && JSON.stringify([remarks]), ...slot(), platform_activities_id, sec_id }
    },
    walletFields: slot,
  }
}

export const bargainOrderMixin = (checkout: Checkout, { bargain_id = '', order_no = '' }: Query): Kind => ({
  orderBody: () => ({ ...withCart(checkout), type: 'KJ', bargain_id, bargain_order_no: order_no }),
  walletFields: () => ({ order_no, type_: 'KJ' }),
  leaveNotice: noNotice,
})

export const auctionOrderMixin = (checkout: Checkout, auction_id: Numeric): Kind => ({
  orderBody: () => ({ ...common(checkout), type: 'JP', auction_id }),
  leaveNotice: noNotice,
  // The auction's own page says that it awaits the payment.
  list: undefined,
})
