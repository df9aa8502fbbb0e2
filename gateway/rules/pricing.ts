// The one pricing, behind every settlement and every creation.
// Rates come off first, then each store's coupon, then the platform's; freight and tax go on top.
import type { Cents, Discount, Goods, PickupStore, Shop, Sku, Store, User, UserAddress } from '../records'
import { signedIn, sum, type Context } from '../handlers'
import { findSku } from './carts'
import { couponLabel, couponSaving, covers, usableCoupons } from './coupons'
import { addressFor, freightFor, pickupStoreFor } from './delivery'
import { memberRate } from './membership'
import { kindFor, type Basket, type Item, type OrderKind, type PurchaseRequest } from './orderKinds'
import { checkAvailable } from './purchase'
import { storeOf } from './views'

export interface QuoteLine extends Required<Item> {
  /** Its share of all discounts. */
  discount: Cents
  tax: Cents
}

/** A coupon or a full reduction that these goods qualify for. */
export interface Offer extends Discount {
  id: number
  type: 'coupon' | 'subtraction'
  /** Its amount is the freight. */
  freeShipping?: boolean
  gift?: { goods: Goods; sku: Sku }
  /** The lines that it comes off. */
  lines: QuoteLine[]
}

export interface QuotePart {
  store: Store
  lines: QuoteLine[]
  freight: Cents
  freightSaved: Cents
  memberDiscount: Cents
  platformDiscount: Cents
  offers: Offer[]
  chosen?: Offer
}

export interface Quote {
  kind: Pick<OrderKind, 'type' | 'coupons' | 'settlement'>
  basket: Basket
  user: User
  /** Nothing is delivered. */
  virtual: boolean
  address: UserAddress | undefined
  /** Where the goods can be collected, and whether they will be. */
  pickupStore: PickupStore | undefined
  pickup: boolean
  /** In the order of `parts`. */
  lines: QuoteLine[]
  parts: QuotePart[]
  /** The platform's. */
  offers: Offer[]
  chosen?: Offer
  goodsTotal: Cents
  memberRate: number
  memberDiscount: Cents
  distributorRate: number
  distributorDiscount: Cents
  freight: Cents
  tax: Cents
  total: Cents
  points: number
}

const gross = ({ price, quantity }: QuoteLine) => price * quantity
export const net = (line: QuoteLine) => gross(line) - line.discount

/** Divides `amount` in proportion to the weights, to the cent. */
export function shareOut(amount: Cents, weights: number[]): Cents[] {
  let base = sum(weights, (weight) => weight)
  let left = amount
  return weights.map((weight) => {
    const share = base && Math.round((left * weight) / base)
    base -= weight
    left -= share
    return share
  })
}

/** Shares `amount` out over the lines, so that a refund knows what each has cost. */
function takeOff(lines: QuoteLine[], amount: Cents) {
  const shares = shareOut(amount, lines.map(net))
  lines.forEach((line, at) => (line.discount += shares[at] ?? 0))
  return amount
}

const discountOf = ({ lines }: QuotePart) => sum(lines, ({ discount }) => discount)

const takeRate = (lines: QuoteLine[], rate: number) =>
  takeOff(lines, sum(lines, net) - Math.round(sum(lines, net) * rate))

function couponOffers(shop: Shop, user: User, storeId: number | null, all: QuoteLine[], freight: Cents): Offer[] {
  return usableCoupons(shop, user).flatMap((coupon) => {
    const lines = all.filter(({ goods }) => covers(shop, coupon, goods))
    if (coupon.storeId !== storeId || sum(lines, gross) < coupon.threshold) return []
    const amount = couponSaving(coupon, sum(lines, net), freight)
    if (!amount) return []
    const { id, name, benefit } = coupon
    const freeShipping = benefit.kind === 'freeShipping'
    return { id, couponId: id, type: 'coupon', name: `${name} ${couponLabel(coupon)}`, amount, freeShipping, lines }
  })
}

function reductionOffers(shop: Shop, all: QuoteLine[]): Offer[] {
  return shop.reductions.flatMap(({ id, name, storeIds, threshold, amount, giftSkuId }) => {
    const lines = all.filter(({ goods }) => storeIds.includes(goods.storeId))
    if (sum(lines, gross) < threshold) return []
    const gift = findSku(shop, giftSkuId)
    const offer = { id, type: 'subtraction', name, amount: Math.min(amount, sum(lines, net)), lines } as const
    return gift.sku.stock ? { ...offer, gift } : offer
  })
}

function take(offer: Offer | undefined) {
  if (offer && !offer.freeShipping) takeOff(offer.lines, offer.amount)
  return offer
}

/** What a `coupon_id` asks for: an id for each part and one for the platform, 0 for none. */
function wishesOf({ kind, parts }: Pick<Quote, 'kind' | 'parts'>, choice = '') {
  const values = choice.split(',')
  if (values.length > 1) {
    const [platform, type = 'coupon'] = values.slice(parts.length)
    return { stores: values.slice(0, parts.length).map(Number), platform: Number(platform), type, open: false }
  }
  const id = Number(choice)
  return { stores: parts.map(() => id), platform: id, type: 'coupon', open: !id && kind.coupons === 'pickers' }
}

export const chosenOffers = (quote: Quote) => [...quote.parts, quote].flatMap(({ chosen }) => chosen ?? [])

/** Whether every coupon that `choice` names went into the price. */
export function followsChoice(quote: Quote, choice?: string) {
  const { stores, platform } = wishesOf(quote, choice)
  return [...stores, platform].every((id) => !id || chosenOffers(quote).some((offer) => offer.id === id))
}

/** The `coupon_id` that asks for this quote again. */
export function appliedChoice(quote: Quote): string {
  const { kind, parts, chosen } = quote
  if (kind.coupons !== 'pickers') return String(chosenOffers(quote)[0]?.id ?? 0)
  return [...parts.map((part) => part.chosen?.id ?? 0), ...(chosen ? [chosen.id, chosen.type] : [0])].join()
}

export function priceBasket(shop: Shop, user: User, kind: Quote['kind'], basket: Basket, fields: PurchaseRequest) {
  const goods = basket.items.map((item) => item.goods)
  const address = addressFor(shop, user, fields.address_id)
  const pickupStore = pickupStoreFor(shop, goods, fields.shop_address_id)
  const pickup = !!pickupStore && !!Number(fields.shop_address_id)

  const parts = [...new Set(goods.map((each) => storeOf(shop, each)))].map((store): QuotePart => {
    const lines = basket.items
      .filter((item) => item.goods.storeId === store.id)
      .map((item) => ({ ...item, price: item.price ?? item.sku.price, points: item.points ?? 0, discount: 0, tax: 0 }))
    const sent = lines.map((line) => line.goods)
    const freight = address && !pickup ? freightFor(shop, sent, address) : 0
    return { store, lines, freight, freightSaved: 0, memberDiscount: 0, platformDiscount: 0, offers: [] }
  })
  const lines = parts.flatMap((part) => part.lines)
  const freight = sum(parts, (part) => part.freight)

  const rates = {
    memberRate: basket.memberRate ?? memberRate(shop, user),
    distributorRate: basket.distributorRate ?? 1,
  }
  const memberDiscount = takeRate(lines, rates.memberRate)
  for (const part of parts) part.memberDiscount = discountOf(part)
  const distributorDiscount = takeRate(lines, rates.distributorRate)

  const wishes = wishesOf({ kind, parts }, fields.coupon_id)
  const offers: Offer[] = []
  if (kind.coupons) {
    parts.forEach((part, at) => {
      part.offers = couponOffers(shop, user, part.store.id, part.lines, part.freight)
      part.chosen = take(part.offers.find(({ id }) => id === wishes.stores[at]))
      if (part.chosen?.freeShipping) part.freightSaved = part.freight
    })
    const freightLeft = sum(parts, (part) => part.freight - part.freightSaved)
    offers.push(...couponOffers(shop, user, null, lines, freightLeft))
    if (kind.coupons === 'pickers') offers.push(...reductionOffers(shop, lines))
  }
  for (const part of parts) part.platformDiscount = -discountOf(part)
  const [best] = [...offers].sort((a, b) => b.amount - a.amount)
  const chosen = take(
    wishes.open ? best : offers.find(({ id, type }) => id === wishes.platform && type === wishes.type),
  )
  for (const part of parts) {
    const saved = chosen?.freeShipping ? part.freight - part.freightSaved : 0
    part.freightSaved += saved
    part.platformDiscount += discountOf(part) + saved
  }

  for (const line of lines) {
    const { taxRate = 0, taxIncluded } = line.goods.crossBorder ?? {}
    line.tax = taxIncluded ? 0 : Math.round((net(line) * taxRate) / 100)
  }
  const tax = sum(lines, (line) => line.tax)
  const freightSaved = sum(parts, (part) => part.freightSaved)

  return {
    kind,
    basket,
    user,
    address,
    pickupStore,
    pickup,
    lines,
    parts,
    offers,
    chosen,
    ...rates,
    memberDiscount,
    distributorDiscount,
    freight,
    tax,
    virtual: goods.every((each) => each.virtual),
    goodsTotal: sum(lines, gross),
    total: sum(lines, net) + freight - freightSaved + tax,
    points: sum(lines, (line) => line.points * line.quantity),
  } satisfies Quote
}

/** Prices what a request asks for, and refuses what cannot be bought. */
export function quoteFor(fields: PurchaseRequest, context: Context, kind = kindFor(fields)): Quote {
  const user = signedIn(context)
  const basket = kind.basket(fields, context)
  for (const item of basket.items) checkAvailable(context.shop, item)
  return priceBasket(context.shop, user, kind, basket, fields)
}
