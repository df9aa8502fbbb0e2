import type { ApiEnvelope, Numeric } from '@/api'
import type { ShippingAddress } from '@/api/addresses'
import type {
  CouponChoice,
  CreateOrderRequest,
  SettlementLine,
  SettlementPickup,
  SettlementResult,
  SettlementStore,
  SettlementStoreGroup,
  WalletPayRequest,
} from '@/api/checkout'
import { quietly } from '@/common/guard'
import { irrevocably, UNCONFIRMED_ORDER } from '@/common/irrevocably'
import { createLoader, type Loader } from '@/common/loader'
import { toCents, withAmount, yuan } from '@/common/money'
import { post } from '@/common/req/request'
import { assign, recordOf } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { navigateBack, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import type { Query } from '@/platform/url'
import { store } from '@/store'
import { chosenAddress, isAnother } from '../address/addressBook'
import type { PresalePart } from '../preSale/terms'
import { appliedCoupons, type CouponPicks } from './couponChoice'
import { payTypeOf } from './methods'
import { ADDRESS_REPLACED, changeNotice, newTotal, resume } from './outcome'
import { createPayment, setTotal, show_pay_way, type Creation, type PayHost, type Payment } from './payment'
import { createdBy, leaveNotice, orderEndings, paymentOf } from './endings'
import { preloadReceipt } from './receipt'

declare module '@/platform/storage' {
  interface StorageKeys {
    cart_id: string
    canshu: string
    /** Set by the list of pickup stores. */
    store_choose: unknown
  }
}

/** What the checkout itself reads of a settlement. */
export type Quote = Partial<Omit<SettlementResult, 'products'>> & {
  products?: SettlementStoreGroup<unknown>[]
  payTitle?: string
  part?: PresalePart
  /** Of a presale, what is due later. */
  balance?: Numeric
  /** Of an exchange. */
  points?: Numeric
}

/** A confirmation page's own steps. Those of `PayHost` that it leaves out are those of an ordinary order. */
export interface CheckoutHost<D extends object> extends Partial<Omit<PayHost, 'create'>> {
  /** Asks for the price. `pricingFields` has what most settlements send. */
  settle(): Promise<ApiEnvelope & { data?: Partial<D> | null; status?: Numeric }>
  /** `quoteOf` for the two general settlements. */
  quote(data: Partial<D>): Quote
  /** Shown for a refused settlement, after which the page stays. Without it: the server's words, and back. */
  refusal?: string

  /** The kind's body of `app/order/payment`; `orderFields` is added. */
  orderBody?(): CreateOrderRequest
  /** In place of `orderBody`, where another operation creates the order. */
  create?(): Promise<Creation>
  /** What the kind adds to the wallet payment. */
  walletFields?(): Partial<WalletPayRequest>

  /** The cart lines that are bought. */
  cart_id?: string
  /** Needs no address. */
  virtual?: boolean
  /** Offers pickup where the settlement does. "unpriced": choosing it asks for no price and keeps `shippingType` 1. */
  pickup?: 'priced' | 'unpriced'
  /** The bar shows the notice of the cross-border limit when the settlement asks for it. */
  taxNotice?: boolean
  /** The remarks travel as a list with one text for each store group. */
  remarksPerStore?: boolean
  /** The coupon choice ends in an empty `discount_type` where no platform coupon is chosen. */
  emptyDiscountType?: boolean
}

export interface Checkout<D extends object = object> extends Payment {
  ownHost: CheckoutHost<D>
  readonly loader: Loader
  /** The settlement on screen. Once the order exists it is the order's, and changes no more. */
  settled: Partial<D>
  quote: Quote
  /** The product of a direct purchase. */
  readonly cpId: string
  /** What storage held when the page opened; for the first settlement only. */
  canshu: string

  /** The settlement's own record. Until there is one, or the buyer chooses, the server takes the default. */
  address?: ShippingAddress
  address_id: Numeric
  is_express: boolean
  shop_status: boolean
  shop_list?: SettlementPickup
  shop_address_id: Numeric

  remarks: string[]
  /** What the buyer has asked for; 0 leaves it to the server. Every settlement is asked for it. */
  wish: CouponChoice
  /** What the settlement on screen was made with. Only this goes into an order. */
  coupon_id: CouponChoice
  picks: CouponPicks

  /** A creation got no answer, and no price has come since: the order may exist. */
  mayExist: boolean
}

export type HostOf<D extends object> = (checkout: Checkout<D>, query: Query) => CheckoutHost<D>

export function createCheckout<D extends object>(page: Page, hostOf: HostOf<D>): Checkout<D> {
  const { query } = page
  const checkout = createPayment<Omit<Checkout<D>, keyof Payment | 'ownHost'>>(page, {
    loader: createLoader(),
    settled: {},
    quote: {},
    cpId: query.product ?? '',
    canshu: storage.get('canshu'),
    address_id: query.address_id ?? '',
    is_express: true,
    shop_status: false,
    shop_address_id: query.shop_address_id ?? '',
    remarks: [],
    wish: 0,
    coupon_id: 0,
    picks: { mchCouponIndex: [], couponIndex: -1 },
    mayExist: false,
  }) as Checkout<D>
  const ownHost = (checkout.ownHost = hostOf(checkout, query))

  checkout.host = {
    ...orderEndings(checkout),
    wallet: () => _wallet_pay(checkout),
    reloadsAs: (order) => paymentOf(order, ownHost.orderBody?.().type),
    leaveNotice: (order) => leaveNotice(checkout, order, query),
    delivery: () => ({
      // What was tapped in the address book is taken over at the next show.
      ...chosenAddress(store.address_id || checkout.address_id, checkout.address),
      ...(!checkout.is_express && { shop_address_id: checkout.shop_address_id }),
    }),
    ...ownHost,
    ready: () => isReady(checkout) && ownHost.ready?.() !== false,
    async create() {
      const create = ownHost.create ?? (() => _getPayOrderInfo(checkout))
      const ask = async () => ({ code: 200, creation: await create() })
      const reload = () => {
        checkout.mayExist = true
        return reprice(checkout)
      }
      const seen = { ...checkout }
      const creation = (await irrevocably(page, ask, reload, UNCONFIRMED_ORDER))?.creation
      if (!creation || !('refusal' in creation) || creation.leave) return creation
      // What it was refused for may be gone, such as the coupon or the group, and every further try would name it too.
      await quietly(() => reprice(checkout))
      return { ...creation, change: changeSince(seen, checkout) }
    },
  }

  if (ownHost.pickup && query.shop_address_id !== undefined) {
    checkout.is_express = false
    storage.set('shop_address_id', query.shop_address_id)
  }
  store.SET_ADDRESS_ID('')
  if (checkout.cpId) storage.set('goodsInfo', checkout.cpId)
  if (query.canshu) storage.set('canshu', query.canshu)
  preloadReceipt(page)
  return checkout
}

/** Takes over what the address book and the list of pickup stores have left, and asks for the price. */
export function show(checkout: Checkout) {
  storage.remove('store_choose')
  // The order has taken the goods, and perhaps the last of them: only it can still be asked.
  if (checkout.order) return resume(checkout)
  // Taken over once, so that what another checkout does leaves this one's choice alone.
  checkout.address_id = store.address_id || checkout.address_id
  store.SET_ADDRESS_ID('')
  // A store's front page takes it away.
  checkout.shop_address_id = storage.get('shop_address_id') || checkout.shop_address_id
  return reprice(checkout)
}

/** `first` is a call that the price depends on: no order is made while it is out. Resolves with whether it was priced. */
export async function reprice(checkout: Checkout, first?: () => Promise<unknown>) {
  const { ownHost, loader, page } = checkout
  const answer = await loader.run(
    async () => {
      await first?.()
      const answer = judged(await ownHost.settle(), ownHost.refusal)
      const quote = ownHost.quote(answer.data ?? {})
      // The order that may exist has taken the coupon, and a second one would cost more.
      const repriced = checkout.mayExist && costOf(quote) !== costOf(checkout.quote)
      return repriced && answer.code === 200 ? { code: 0, message: UNCONFIRMED_ORDER } : withAmount(answer, quote.total)
    },
    (data = {}) => {
      const quote = ownHost.quote(data)
      show_pay_way(checkout, quote)
      if (checkout.order) return
      checkout.mayExist = false
      checkout.coupon_id = quote.coupon_id ?? checkout.wish
      assign(checkout, { settled: data, quote, picks: appliedCoupons(quote, checkout.picks) })
      checkout.payTitle = quote.payTitle ?? ''
      checkout.part = quote.part
      setTotal(checkout, amountOf(checkout))
      const asked = { ...checkout }
      handleOrderAddress(checkout, quote)
      // What was chosen may have gone on another phone.
      toast(changeNotice(otherPlace(asked, checkout)))
      storage.set('cart_id', ownHost.cart_id ?? '')
    },
  )
  if (answer) checkout.canshu = ''
  if (answer && answer.code !== 200 && !checkout.order) {
    toast(loader.failure)
    // An order that was made without an answer may have taken the last piece, the points or the cart's lines.
    // One that was refused keeps the page.
    const exit = checkout.mayExist ? checkout.host.unconfirmed : !checkout.ordering && !ownHost.refusal && navigateBack
    // Unless a later settlement has succeeded by then.
    if (exit) void page.after(1500, () => loader.failure && exit())
  }
  return answer?.code === 200
}

const costOf = ({ total, balance }: Quote) => toCents(total) + toCents(balance)

const placeOf = ({ is_express, address_id, shop_address_id }: Checkout) => (is_express ? address_id : shop_address_id)

const otherPlace = (seen: Checkout, now: Checkout) =>
  !now.ownHost.virtual &&
  isAnother(placeOf(seen), placeOf(now)) &&
  (now.is_express ? ADDRESS_REPLACED : '自提门店已更换')

function changeSince(seen: Checkout, now: Checkout) {
  return changeNotice(
    otherPlace(seen, now),
    now.total !== seen.total && newTotal(now.total),
    toCents(now.quote.balance) !== toCents(seen.quote.balance) && `尾款已变为${yuan(now.quote.balance)}`,
    Number(now.quote.points) > Number(seen.quote.points) && `所需积分已变为${now.quote.points}`,
  )
}

/** Pickup costs no freight, also where the server is not asked again. */
const amountOf = ({ quote, ownHost, is_express }: Checkout) =>
  ownHost.pickup === 'unpriced' && !is_express ? (toCents(quote.total) - toCents(quote.freight)) / 100 : quote.total

/** A settlement can be refused by its code, by `status` 0, or by either of them inside `data`. */
function judged(answer: ApiEnvelope & { status?: Numeric }, refusal?: string): ApiEnvelope<object> {
  const data: { code?: Numeric; status?: Numeric; msg?: string; total?: Numeric } = Object(answer.data)
  const refused = answer.code !== 200 || Number(data.code ?? 200) !== 200 || [answer, data].some(saysNo)
  if (!refused && Object.keys(data).length) return { code: 200, data }
  return { code: 0, message: refusal || data.msg || answer.msg || (refused ? answer.message : '') }
}

const saysNo = ({ status }: { status?: Numeric }) => String(status) === '0'

function handleOrderAddress(checkout: Checkout, quote: Quote) {
  const address = recordOf(quote.address)
  if (quote.shop_list && quote.shop_status !== undefined) {
    checkout.shop_list = recordOf(quote.shop_list)
    checkout.shop_address_id = checkout.shop_list?.id ?? ''
    storage.set('shop_address_id', checkout.shop_address_id)
  }
  checkout.shop_status = !!address && !!checkout.ownHost.pickup && Number(quote.shop_status) === 1

  checkout.address = address?.name ? address : undefined
  checkout.address_id = checkout.address?.id ?? ''
}

export function quoteOf(data: Partial<SettlementResult<SettlementStore | SettlementLine>>): Quote {
  const first: Partial<SettlementStore & SettlementLine> = data.products?.[0]?.list?.[0] ?? {}
  return { ...data, payTitle: first.product_title ?? first.list?.[0]?.product_title }
}

/** The address card's switch. */
export function sChange(checkout: Checkout, courier: boolean) {
  if (sNoTips(checkout, 0)) return
  checkout.is_express = courier
  if (courier || checkout.ownHost.pickup === 'priced') void reprice(checkout)
  else setTotal(checkout, amountOf(checkout))
}

const LOCKS = ['收货地址不可修改', '订单备注不可修改', '优惠/满减不可变更'] as const

/** Whether the order exists, which fixes the address (0), the remarks (1) and the coupons (2). If so, it says so. */
export function sNoTips({ order }: Pick<Checkout, 'order'>, kind: 0 | 1 | 2) {
  if (order) toast(`订单已生成，${LOCKS[kind]}`)
  return !!order
}

/** Why no order can be made now: the price is on its way, or did not come. Nothing once the order exists. */
export const pricingOf = ({ order, loader }: Checkout) => (order ? undefined : loader)

function isReady({ order, loader, ownHost, is_express, address_id }: Checkout) {
  if (order) return true
  const unpriced = loader.failure || (loader.loading || !loader.loaded ? language.showLoading.waiting : '')
  const hindrance = unpriced || (!ownHost.virtual && is_express && !address_id ? language.toasts.order.setAdds : '')
  toast(hindrance)
  return !hindrance
}

const pickupOf = (checkout: Checkout) => (checkout.is_express ? undefined : checkout.shop_address_id)

export const pricingFields = (checkout: Checkout) => ({
  address_id: checkout.address_id,
  coupon_id: checkout.wish || '0',
  shop_address_id: pickupOf(checkout),
  product: checkout.cpId || undefined,
})

export function setRemark(checkout: Checkout, group: number, text: string) {
  // What is typed while the order is on its way would stand on screen without being the order's.
  if (!checkout.order && checkout.fastTap) checkout.remarks = Object.assign([...checkout.remarks], { [group]: text })
}

/** As they travel: the text, or the JSON text of one for each store group. */
export function remarksOf({ ownHost, remarks, quote }: Checkout) {
  if (!ownHost.remarksPerStore || !quote.products?.length) return remarks[0] ?? ''
  return JSON.stringify(quote.products.map((_group, at) => remarks[at] ?? ''))
}

/** What is added to the body of every kind of order. */
export function orderFields(checkout: Checkout) {
  const { cpId, way, is_express, ownHost } = checkout
  return {
    ...(cpId && { product: cpId, cart_id: '' }),
    shop_address_id: pickupOf(checkout),
    pay_type: payTypeOf(way),
    shippingType: is_express || ownHost.pickup === 'unpriced' ? 1 : 2,
  } as const
}

async function _getPayOrderInfo(checkout: Checkout) {
  return createdBy(await post('app/order/payment', { ...checkout.ownHost.orderBody?.(), ...orderFields(checkout) }))
}

function _wallet_pay(checkout: Checkout) {
  const fields = {
    type: 'wallet_pay',
    pay_type: 'wallet_pay',
    address_id: checkout.address_id,
    order_list: JSON.stringify(checkout.order),
    remarks: remarksOf(checkout),
    payment_money: checkout.total,
    ...checkout.ownHost.walletFields?.(),
    shop_address_id: pickupOf(checkout),
  } as const
  return post('app/pay/wallet_pay', fields, 'both')
}
