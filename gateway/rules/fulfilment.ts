// An order's way from paid to the buyer's hands.
import type { Instant, Order, OrderLine, Shop } from '../records'
import { STATUS, type Carrier, type Shipment } from '../records/orders'
import { byId, refuse, sum } from '../handlers'
import { asOf, DAY, now, timed } from './clock'
import { rewardInvitation } from './distribution'
import { moveMoney } from './ledgers'
import { freightOf, keptLines, lineTotal, refundedOf } from './orders'

const RECEIPT_DAYS = 7
export const EXTENSION_DAYS = 3

export const isCrossBorder = (order: Order) => order.lines.some(({ crossBorder }) => crossBorder)

/** What the stores have yet to send. */
export const unshippedLines = (order: Order) => keptLines(order).filter(({ shippedAt }) => !shippedAt)

const nextWaybill = (order: Order): Carrier => ({
  by: 'waybill',
  company: '远行快递',
  number: `YX77${order.realNo.slice(-9)}${order.shipments.length + 1}`,
})

export function moveOnIfShipped(shop: Shop, order: Order) {
  if (order.status === STATUS.toShip && !unshippedLines(order).length)
    Object.assign(order, { status: STATUS.toReceive, shippedAt: now(shop) })
}

/** Sends these lines, or all that are left, as one parcel. The order moves on once nothing is left. */
export function shipOrder(shop: Shop, order: Order, carrier?: Carrier, lines = unshippedLines(order)): Shipment {
  if (order.status !== STATUS.toShip) refuse('订单不是待发货状态')
  if (!lines.length) refuse('请选择发货商品')
  if (lines.some((line) => !unshippedLines(order).includes(line))) refuse('商品已发货')
  for (const line of lines) line.shippedAt = now(shop)
  moveOnIfShipped(shop, order)
  if (isCrossBorder(order)) order.customs = 'waiting'
  return addShipment(order, lines, now(shop), carrier)
}

/** Only writes the parcel down: for the demo's past, and for a replacement. */
export function addShipment(order: Order, lines: OrderLine[], at: Instant, carrier = nextWaybill(order)): Shipment {
  const shipment = { carrier, lineIds: lines.map(({ id }) => id), at }
  order.shipments.push(shipment)
  return shipment
}

export const awaitsReceipt = (order: Order) =>
  order.status === STATUS.toReceive && !order.pickup && (!isCrossBorder(order) || order.customs === 'cleared')

export const autoReceiptTime = ({ shippedAt, receiptExtended }: Order): Instant | undefined =>
  shippedAt && shippedAt + (RECEIPT_DAYS + (receiptExtended ? EXTENSION_DAYS : 0)) * DAY

/** Gives each store what the buyer has paid and not got back. */
export function payStores(shop: Shop, order: Order) {
  for (const part of order.parts) {
    const lines = order.lines.filter(({ storeId }) => storeId === part.storeId)
    const store = byId(shop.stores, part.storeId)
    const earned = sum(lines, (line) => lineTotal(line) - line.tax) + freightOf(part) - refundedOf(lines)
    if (store) moveMoney(shop, store, Math.max(earned, 0), 'sale', order.sNo)
  }
}

function complete(shop: Shop, order: Order) {
  Object.assign(order, { status: STATUS.completed, receivedAt: now(shop) })
  payStores(shop, order)
  rewardInvitation(shop, order)
}

export function receiveOrder(shop: Shop, order: Order) {
  if (!awaitsReceipt(order)) refuse('订单当前不能确认收货')
  complete(shop, order)
}

export function extendReceipt(order: Order) {
  if (!awaitsReceipt(order)) refuse('订单当前不能延长收货')
  if (order.receiptExtended) refuse('每笔订单只能延长一次')
  order.receiptExtended = true
}

/** Hands over a pickup order. `text` is its code, typed or as the QR code gives it. */
export function collectOrder(shop: Shop, order: Order, text: string) {
  if (order.pickup?.code !== text.split(',')[0]) refuse('请填写正确的提取码')
  if (order.status !== STATUS.toReceive) refuse(order.receivedAt ? '该订单已提货' : '订单当前不能提货')
  complete(shop, order)
}

timed((shop) => {
  for (const order of shop.orders.filter(awaitsReceipt)) {
    const time = autoReceiptTime(order) ?? Infinity
    if (time <= now(shop)) asOf(shop, time, () => complete(shop, order))
  }
})
