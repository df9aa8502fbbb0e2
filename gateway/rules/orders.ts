// The order book: an order's way from its creation to paid or closed.
import type { OrderPayInfo } from '@/api/checkout'
import type { Cents, Discount, Goods, Instant, Order, OrderLine, OrderPart, Shop, Sku, User } from '../records'
import { STATUS, type PayMethod } from '../records/orders'
import { byId, inYuan, nextId, refuse, signedIn, sum, type Context } from '../handlers'
import { removeLines } from './carts'
import { asOf, dateTime, MINUTE, now, timed } from './clock'
import { claims, usableClaims } from './coupons'
import { templateOf } from './delivery'
import { moveMoney, movePoints } from './ledgers'
import { kindFor, kindOf, type PurchaseRequest } from './orderKinds'
import { definePayable } from './payments'
import { chosenOffers, followsChoice, quoteFor, type Offer, type Quote } from './pricing'
import { overLimit } from './purchase'
import { sizeOf } from './views'

/** The code of a refused creation after which the buyer stays and may try again. */
export const TRY_AGAIN = 432

export const buyerOf = (shop: Shop, order: Order): User => byId(shop.users, order.userId) ?? refuse('用户不存在')

/** Newest first. */
export const ordersWhere = (shop: Shop, wanted: (order: Order) => unknown) =>
  shop.orders.filter(wanted).sort((a, b) => b.createdAt - a.createdAt || b.id - a.id)

/** The signed-in user's order of this id. */
export function ownOrder(context: Context, id: string | number | undefined): Order {
  const user = signedIn(context)
  const order = byId(context.shop.orders, id)
  return order?.userId === user.id ? order : refuse('订单不存在')
}

/** The signed-in user's lines of these ids, which are joined by "," and belong to one order. */
export function ownLines(context: Context, ids = '') {
  const wanted = [...new Set(ids.split(',').map(Number))]
  const holder = context.shop.orders.find(({ lines }) => byId(lines, wanted[0]))
  const order = ownOrder(context, holder?.id)
  return { order, lines: wanted.map((id) => byId(order.lines, id) ?? refuse('订单不存在')) }
}

export const isKept = ({ refunded, keeps }: OrderLine) => refunded === undefined || !!keeps

/** Those that no after-sale has taken out of the order. */
export const keptLines = (order: Order) => order.lines.filter(isKept)

export const refundedOf = (lines: OrderLine[]): Cents => sum(lines, ({ refunded = 0 }) => refunded)

/** What a line has cost after all discounts, with its tax. */
export const lineTotal = ({ price, quantity, discount, tax }: OrderLine): Cents => price * quantity - discount + tax

/** What the buyer pays for a store's deliveries. */
export const freightOf = ({ freight, freightSaved }: OrderPart): Cents => freight - freightSaved

export const paidOf = (order: Order): Cents => sum(order.payments, ({ amount }) => amount)

export const dueOf = (shop: Shop, order: Order): Cents =>
  kindOf(order).due?.(shop, order) ?? order.total - paidOf(order)

export const closingTime = (shop: Shop, order: Order): Instant =>
  kindOf(order).closesAt?.(shop, order) ?? order.createdAt + shop.mall.orderFailure * MINUTE

export const payInfo = (shop: Shop, order: Order) =>
  ({
    sNo: order.sNo,
    order_id: order.id,
    total: inYuan(dueOf(shop, order)),
    order_real_no: order.realNo,
    total_score: order.points,
  }) satisfies OrderPayInfo

const snapshot = ({ goods, sku }: { goods: Goods; sku: Sku }) => ({
  storeId: goods.storeId,
  goodsId: goods.id,
  skuId: sku.id,
  title: goods.title,
  picture: sku.picture,
  size: sizeOf(sku),
  price: sku.price,
})

const discountOf = (offer?: Offer): Discount | undefined =>
  offer && { name: offer.name, amount: offer.amount, couponId: offer.couponId }

function consigneeOf({ virtual, pickup, pickupStore, address, user }: Quote): Order['consignee'] {
  const place = pickup ? pickupStore : address
  if (virtual || !place) return undefined
  const { province, city, district, street } = place
  return { name: address?.name ?? user.name, tel: address?.tel ?? user.mobile, province, city, district, street }
}

/** Writes the quote into the book as an unpaid order, and takes nothing for it. `remarks` has a text for each part. */
export function enterOrder(shop: Shop, quote: Quote, remarks: string[] = []): Order {
  const { kind, user, pickup, pickupStore, chosen, goodsTotal, freight, tax, total, points } = quote
  const { memberRate, memberDiscount, distributorRate, distributorDiscount } = quote
  const id = nextId(shop.orders)
  const firstLineId = nextId(shop.orders.flatMap(({ lines }) => lines))
  const digits = dateTime(now(shop)).replace(/\D/g, '').slice(2) + String(id).padStart(4, '0')
  const order: Order = {
    id,
    sNo: kind.type + digits,
    realNo: `R${digits}`,
    type: kind.type,
    userId: user.id,
    status: STATUS.unpaid,
    lines: quote.lines.map(({ goods, sku, ...figures }, at) => ({
      id: firstLineId + at,
      ...snapshot({ goods, sku }),
      ...figures,
      crossBorder: goods.crossBorder && { ...goods.crossBorder },
      shippingMethod: templateOf(shop, goods)?.method ?? 0,
    })),
    parts: quote.parts.map((part, at) => ({
      storeId: part.store.id,
      freight: part.freight,
      freightSaved: part.freightSaved,
      coupon: discountOf(part.chosen),
      memberDiscount: part.memberDiscount,
      platformDiscount: part.platformDiscount,
      reduction: 0,
      remarks: remarks[at] ?? '',
    })),
    gift: chosen?.gift && snapshot(chosen.gift),
    consignee: consigneeOf(quote),
    pickup: pickup && pickupStore ? { pickupStoreId: pickupStore.id, code: digits.slice(-8) } : undefined,
    platformDiscount: discountOf(chosen),
    goodsTotal,
    memberRate,
    memberDiscount,
    distributorRate,
    distributorDiscount,
    freight,
    tax,
    total,
    points,
    payments: [],
    shipments: [],
    createdAt: now(shop),
    marks: { ...quote.basket.marks },
  }
  shop.orders.push(order)
  return order
}

function remarksOf(text = ''): string[] {
  try {
    const list: unknown = JSON.parse(text)
    return Array.isArray(list) ? list.map((each) => String(each ?? '')) : [text]
  } catch {
    return [text]
  }
}

/** A SKU that its store has removed since has no stock to move. */
export function restock(shop: Shop, { goodsId, skuId, quantity }: Pick<OrderLine, 'goodsId' | 'skuId' | 'quantity'>) {
  const sku = byId(byId(shop.goods, goodsId)?.skus ?? [], skuId)
  if (sku) sku.stock += quantity
}

function moveStock(shop: Shop, order: Order, direction: 1 | -1) {
  for (const piece of [...keptLines(order), ...(order.gift ? [{ ...order.gift, quantity: 1 }] : [])])
    restock(shop, { ...piece, quantity: direction * piece.quantity })
}

function countSales(shop: Shop, order: Order, direction: 1 | -1) {
  for (const { goodsId, quantity } of order.lines) {
    const goods = byId(shop.goods, goodsId)
    if (goods) goods.sold += direction * quantity
  }
}

function checkOrder(shop: Shop, quote: Quote, fields: PurchaseRequest) {
  const { user, virtual, address, pickup, pickupStore, basket, points } = quote
  if (fields.shippingType === '2' || Number(fields.shop_address_id)) {
    if (!pickup || pickupStore?.id !== Number(fields.shop_address_id)) refuse('请选择自提门店', TRY_AGAIN)
  } else if (!virtual) {
    if (!address) refuse('请先设置收货地址', TRY_AGAIN)
    if (Number(fields.address_id) && address.id !== Number(fields.address_id)) refuse('收货地址不存在', TRY_AGAIN)
  }
  if (!followsChoice(quote, fields.coupon_id)) refuse('优惠券不可用，请重新选择', TRY_AGAIN)
  if (points > user.score) refuse('积分不足', TRY_AGAIN)
  if (overLimit(shop, user, basket.items).length) refuse('商品已达购买上限')
}

/** Creates the order that a request asks for. It takes stock, points, coupons and cart lines, or nothing. */
export function placeOrder(fields: PurchaseRequest, context: Context, kind = kindFor(fields)): Order {
  const { shop } = context
  const quote = quoteFor(fields, context, kind)
  checkOrder(shop, quote, fields)

  const order = enterOrder(shop, quote, remarksOf(fields.remarks))
  moveStock(shop, order, -1)
  movePoints(shop, quote.user, -order.points, '积分兑换')
  for (const { couponId } of chosenOffers(quote)) {
    const claim = usableClaims(shop, quote.user).find(({ coupon }) => coupon.id === couponId)
    if (claim) claim.orderId = order.id
  }
  removeLines(shop, quote.basket.cartLines ?? [])
  kind.created?.(shop, order)
  return order
}

export const statusWhenPaid = (order: Order) => (order.pickup ? STATUS.toReceive : STATUS.toShip)

/** Enters money that has come in. The order moves on once nothing is unpaid. */
export function payOrder(shop: Shop, order: Order, method: PayMethod, amount = dueOf(shop, order)) {
  order.payments.push({ method, amount, at: now(shop) })
  if (paidOf(order) < order.total) return
  order.status = statusWhenPaid(order)
  order.paidAt = now(shop)
  countSales(shop, order, 1)
  kindOf(order).paid?.(shop, order)
}

/** Ends an order of which nothing has left the store. Stock, points and coupons go back, and money to the wallet. */
export function closeOrder(shop: Shop, order: Order, by: NonNullable<Order['closedBy']>) {
  if (order.closedAt) refuse('订单已关闭')
  if (order.receivedAt || order.lines.some(({ shippedAt }) => shippedAt)) refuse('订单已发货，无法取消')
  const kind = kindOf(order)
  const buyer = buyerOf(shop, order)
  Object.assign(order, { status: STATUS.closed, closedAt: now(shop), closedBy: by } satisfies Partial<Order>)
  moveStock(shop, order, 1)
  if (order.paidAt) countSales(shop, order, -1)
  movePoints(
    shop,
    buyer,
    sum(keptLines(order), ({ points, quantity }) => points * quantity),
    '取消订单',
  )
  for (const claim of claims(shop)) if (claim.orderId === order.id) delete claim.orderId
  const withheld = refundedOf(order.lines) + (kind.forfeit?.(shop, order) ?? 0)
  moveMoney(shop, buyer, paidOf(order) - withheld, 'cancellation', order.sNo)
  kind.closed?.(shop, order)
}

export const isOver = ({ closedAt, receivedAt }: Order) => !!(closedAt ?? receivedAt)

export function deleteForBuyer(order: Order) {
  if (!isOver(order)) refuse('订单尚未结束，无法删除')
  order.deletedByBuyer = true
}

timed((shop) => {
  for (const order of shop.orders.filter(({ status }) => status === STATUS.unpaid)) {
    const end = closingTime(shop, order)
    if (end <= now(shop)) asOf(shop, end, () => closeOrder(shop, order, 'time'))
  }
})

definePayable((sNo, { shop }, { orderRealNo }) => {
  const order = shop.orders.find((each) => each.sNo === sNo)
  if (!order) return undefined
  if (orderRealNo && orderRealNo !== order.realNo) refuse('支付单号与订单不符')
  if (order.status !== STATUS.unpaid) refuse(order.closedAt ? '订单已关闭' : '订单已支付')
  const { checkPayment, inParts, withoutToken, withoutEnvelope, walletKind } = kindOf(order)
  checkPayment?.(shop, order)
  return {
    sNo,
    inParts,
    withoutToken,
    withoutEnvelope,
    walletKind,
    userId: order.userId,
    due: dueOf(shop, order),
    settle: (method, amount) => payOrder(shop, order, method, amount),
  }
})
