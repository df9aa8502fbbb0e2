/*
 * Works out a parcel's tracking history from the clock: fixed hour offsets are added to the
 * dispatch time, and steps that still lie ahead are left out.
 */
import type { Instant, Order, Shop } from '../records'
import type { Shipment } from '../records/orders'
import { byId } from '../handlers'
import { HOUR, now } from './clock'

/** Newest first. A parcel moves on with the clock, until its order is received. */
export function traceOf(shop: Shop, order: Order, { at, lineIds }: Shipment): { at: Instant; text: string }[] {
  const from = byId(shop.stores, byId(order.lines, lineIds[0])?.storeId)?.address.city ?? ''
  const { city = '', district = '' } = order.consignee ?? {}
  const steps: [hours: number, text: string][] = [
    [0, '商家已发货，等待揽收'],
    [1.4, `${from}营业点已揽收`],
    [4.3, `快件已离开${from}集散中心，发往${city}转运中心`],
    [11, `快件已到达${city}转运中心`],
    [13.6, `快件已离开${city}转运中心，正发往${district}营业点`],
    [23.2, '快件正在派送中，请保持电话畅通'],
  ]
  const heldByCustoms = order.customs && order.customs !== 'cleared'
  // A receipt from before this dispatch is ignored, and the parcel goes on following the clock.
  const signedAt = order.receivedAt && order.receivedAt >= at ? order.receivedAt : undefined
  const trace = steps
    .slice(0, heldByCustoms ? 1 : undefined)
    .map(([hours, text]) => ({ at: at + Math.round(hours * HOUR), text }))
    .filter((step) => step.at <= (signedAt ?? now(shop)))
  // Later steps are already filtered out, so the signing comes last: received 12 hours after
  // dispatch, it follows the step of hour 11.
  if (signedAt) trace.push({ at: signedAt, text: '快件已签收' })
  return trace.reverse()
}
