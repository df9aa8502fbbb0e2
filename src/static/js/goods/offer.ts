// What the goods page offers for a product: its price and its footer, by mode and state.
import type { Numeric } from '@/api'
import type { ProductInfo, ProductStore } from '@/api/goods'
import { is } from '@/common/values'
import { language } from '@/language'

const texts = language.goods.goodsDet

export interface Offer {
  pro: ProductInfo
  shop_list: ProductStore
  active?: Numeric
  isDistribution?: string | false
  bargain?: string
  /** 4 not joined, 0 bargaining, 1 awaiting payment, 2 paid, 3 and -1 failed. */
  brStatus?: Numeric
  /** Seconds. */
  leftTime?: Numeric
  isbegin?: Numeric
}

export type FooterAction = 'cart' | 'buy' | 'earn' | 'bargains' | 'bargain'

export interface FooterButton<Action = FooterAction> {
  label: string
  /** Small lines over and under the label. */
  above?: string
  note?: string
  /** Without one the button does nothing. */
  action?: Action
  grey?: boolean
}

export interface Footer<Action = FooterAction> {
  hint: string
  icons: ('home' | 'service' | 'favourite' | 'cart' | 'share')[]
  buttons: FooterButton<Action>[]
}

export const isDistributed = (pro: ProductInfo) => is(pro.is_distribution, 1)

/** Only these take coupons and show the way to the cart. */
const isOrdinary = ({ isDistribution, bargain, active }: Offer) => !isDistribution && !bargain && !is(active, 6)

const bargainEnded = ({ leftTime, brStatus }: Offer) => Number(leftTime) <= 0 || is(brStatus, -1)

export type OfferView = ReturnType<typeof offerView>

export const offerView = (offer: Offer) => ({
  price: shownPrice(offer),
  tax: taxLine(offer.pro),
  takesCoupons: isOrdinary(offer),
  mayShare: !offer.bargain && (!offer.isDistribution || Number(offer.pro.canbuy) > 0),
  ended: !!offer.bargain && bargainEnded(offer),
  footer: footerOf(offer),
})

function shownPrice({ pro, active, isDistribution }: Offer) {
  const memberPrice = (is(active, 1) && !isDistribution) || isDistributed(pro)
  return memberPrice ? (pro.vip_yprice ?? pro.price) : pro.price
}

export function taxLine({ proType, selfTax, crossTaxRate }: ProductInfo) {
  if (!is(proType, 2)) return ''
  if (selfTax && !is(String(selfTax), 0)) return '税费信息：该商品已含税'
  return `税费信息：该商品价格不含税，参考税率：${crossTaxRate ?? '-'}% 属于跨境商品`
}

export function footerOf(offer: Offer): Footer {
  if (offer.bargain) {
    const more: FooterButton = { label: texts.More_bargains, action: 'bargains' }
    return { hint: '', icons: [], buttons: [more, ...bargainButton(offer)] }
  }
  const hint = whyUnavailable(offer)
  const icons: Footer['icons'] = isOrdinary(offer) ? ['service', 'favourite', 'cart'] : ['service', 'favourite']
  return { hint, icons, buttons: hint ? inertButtons(offer) : buyingButtons(offer) }
}

function whyUnavailable({ pro, shop_list }: Offer) {
  if (is(shop_list.is_open, 2)) return texts.close
  if (is(pro.recycle, 1)) return `${texts.commodity_delete}~`
  if (is(pro.status, 3)) return `${texts.shelf}~`
  return is(pro.num, 0) ? `${texts.soldOut}~` : ''
}

function inertButtons({ pro, active }: Offer): FooterButton[] {
  if (isDistributed(pro) || is(active, 6)) return [{ label: texts.Buy_now, grey: is(pro.num, 0) }]
  return [texts.add_cart, texts.Buy_now].map((label) => ({ label, grey: true }))
}

function buyingButtons({ pro, active }: Offer): FooterButton[] {
  const buy: FooterButton = { label: texts.Buy_now, action: 'buy' }
  if (isDistributed(pro)) return [{ label: texts.share_make, action: 'earn' }, buy]
  return is(active, 6) ? [buy] : [{ label: texts.add_cart, action: 'cart' }, buy]
}

function bargainButton(offer: Offer): FooterButton[] {
  const { brStatus } = offer
  const begun = is(offer.isbegin, 1)
  const running = Number(offer.leftTime) > 0
  const closed = [{ label: texts.Bargain_now, grey: true }]

  if (bargainEnded(offer)) return closed
  if (begun && is(brStatus, 4)) return [{ label: texts.Bargain_now, action: 'bargain' }]
  if (begun && running && is(brStatus, 0)) return [{ label: texts.Continue_bargain, action: 'bargain' }]
  if (running && !begun) return [{ label: texts.Not_started }]
  return (begun && is(brStatus, 1, 2)) || is(brStatus, 3) ? closed : []
}
