// The order book as one store sees it: an order may hold other stores' lines too.
import type { Cents, Order, OrderLine, Shop, Store } from '../records'
import { PROGRESS } from '../records/afterSales'
import { STATUS, type Carrier } from '../records/orders'
import { byId, refuse, sum, type Context } from '../handlers'
import { afterSaleOf, isOpen } from './afterSales'
import { now } from './clock'
import { addShipment, shipOrder } from './fulfilment'
import { ownStore } from './merchants'
import { freightOf, isKept, lineTotal, ordersWhere, paidOf } from './orders'
import { shareOut } from './pricing'

declare module '../records/orders' {
  interface OrderMarks {
    /** The platform's campaign through which it was bought. */
    platformCampaignId?: number
  }
}

export const linesOf = (order: Order, store: Store) => order.lines.filter(({ storeId }) => storeId === store.id)

export const partOf = (order: Order, store: Store) =>
  order.parts.find(({ storeId }) => storeId === store.id) ?? refuse('订单不存在')

export const totalOf = (order: Order, store: Store): Cents =>
  sum(linesOf(order, store), lineTotal) + freightOf(partOf(order, store))

/** What concerns the whole order is no single store's business. */
export function onlyOwnLines({ parts }: Order) {
  if (parts.length > 1) refuse('订单含有其他店铺的商品，请联系平台处理')
}

/** Newest first. */
export const ordersOf = (shop: Shop, store: Store) => ordersWhere(shop, (order) => linesOf(order, store).length)

export function storeOrder(context: Context, { shop_id, sNo }: { shop_id?: string; sNo?: string }) {
  const store = ownStore(context, shop_id)
  const order = ordersOf(context.shop, store).find((each) => each.sNo === sNo) ?? refuse('订单不存在')
  return { store, order }
}

export function statusFor(shop: Shop, order: Order, store: Store): number {
  const kept = linesOf(order, store).filter(isKept)
  if (order.closedAt) return order.status
  if (!kept.length) return STATUS.closed
  if (kept.every((line) => isOpen(afterSaleOf(shop, line)))) return STATUS.afterSale
  return order.status === STATUS.toShip && kept.every(({ shippedAt }) => shippedAt) ? STATUS.toReceive : order.status
}

/** The latest request of each of the store's lines, newest first. */
export const requestsOf = (shop: Shop, store: Store) =>
  ordersOf(shop, store)
    .flatMap((order) => linesOf(order, store).flatMap((line) => afterSaleOf(shop, line) ?? []))
    .sort((a, b) => b.appliedAt - a.appliedAt)

/** For the tabs of the order list, and for the dashboard. */
export function dutiesOf(shop: Shop, store: Store, orders = ordersOf(shop, store)) {
  const count = (status: number) => orders.filter((order) => statusFor(shop, order, store) === status).length
  return {
    payment_num: count(STATUS.unpaid),
    send_num: count(STATUS.toShip),
    return_num: requestsOf(shop, store).filter((record) => isOpen(record) && byId(orders, record.orderId)).length,
  }
}

/** The request whose goods came back, were refused, and have yet to return to the buyer. */
function refusedGoods(shop: Shop, line: OrderLine) {
  const record = afterSaleOf(shop, line)
  return record?.progress === PROGRESS.goodsRefused && !record.replacement ? record : undefined
}

export const mayShip = (shop: Shop, order: Order, line: OrderLine) =>
  !!refusedGoods(shop, line) ||
  (order.status === STATUS.toShip && !line.shippedAt && isKept(line) && !isOpen(afterSaleOf(shop, line)))

export function shipLines(shop: Shop, order: Order, store: Store, ids: string, carrier: Carrier) {
  const lines = [...new Set(ids.split(','))].map((id) => byId(linesOf(order, store), id) ?? refuse('请选择发货商品'))
  if (!lines.every((line) => mayShip(shop, order, line))) refuse('商品已发货或正在售后中')
  if (lines.some(({ shippingMethod }) => shippingMethod !== Number(carrier.by === 'courier'))) refuse('配送方式不符')

  const returning = lines.filter((line) => refusedGoods(shop, line))
  const fresh = lines.filter((line) => !returning.includes(line))
  if (fresh.length) shipOrder(shop, order, carrier, fresh)
  if (returning.length) addShipment(order, returning, now(shop), carrier).replacement = true
  const [company, number] = carrier.by === 'courier' ? [carrier.name, carrier.phone] : [carrier.company, carrier.number]
  for (const record of returning.flatMap((line) => refusedGoods(shop, line) ?? []))
    record.replacement = { company, number, at: now(shop) }
}

/**
 * A lower amount comes off the lines, so that refunds and the store's income follow it, and a higher one undoes that.
 * What neither can take changes the freight.
 */
export function changeAmount(order: Order, store: Store, amount: Cents) {
  const before = totalOf(order, store)
  if (amount === before) return
  if (order.status !== STATUS.unpaid || paidOf(order)) refuse('订单已支付，不能修改金额')
  if (!(amount > 0)) refuse('请填写正确的订单金额')

  const lines = linesOf(order, store)
  const part = partOf(order, store)
  const goods = sum(lines, lineTotal)
  const wanted = part.reduction + before - amount
  const reduction = Math.min(Math.max(wanted, 0), goods + part.reduction)
  const weights = lines.map((line) => lineTotal(line) || 1)
  const shares = shareOut(goods + part.reduction - reduction, weights)
  lines.forEach((line, at) => (line.discount += lineTotal(line) - (shares[at] ?? 0)))
  part.reduction = reduction
  part.freight += reduction - wanted
  order.freight += reduction - wanted
  order.total += amount - before
}
