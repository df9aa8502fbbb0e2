/*
 * Shows where the parcels of an order are, to its buyer and to the owners of the stores involved.
 * Lookups start from visibleOrders, so an order or waybill of someone else is refused just like
 * one that doesn't exist. From there orderOf narrows an order to the parcels of an after-sale
 * request, and trail finds the events of one waybill. The handlers then sort parcels by the way
 * they are carried: waybill, courier or selfService.
 */
import type { Order } from '../records'
import type { Shipment } from '../records/orders'
import { byId, ok, refuse, signedIn, type Area, type Context } from '../handlers'
import { dateTime } from '../rules/clock'
import { isCrossBorder } from '../rules/fulfilment'
import { traceOf } from '../rules/traces'

/** A parcel is its buyer's business, and its stores'. */
function visibleOrders(context: Context) {
  const { id } = signedIn(context)
  const { orders, stores } = context.shop
  // A store owner sees an order as soon as one of its parts belongs to a store of theirs.
  return orders.filter(
    ({ userId, parts }) => userId === id || parts.some(({ storeId }) => byId(stores, storeId)?.ownerId === id),
  )
}

/** By its number; by the id of an after-sale request, with that request's parcels only. */
function orderOf(context: Context, sNo?: string): Order {
  // The argument may be either kind of key. When it matches no request, request is undefined and
  // the order is found by its number alone.
  const request = byId(context.shop.afterSales, sNo)
  const order =
    visibleOrders(context).find((each) => each.sNo === sNo || each.id === request?.orderId) ?? refuse('订单不存在')
  if (!request) return order
  const { lineId, sentBack } = request
  // For a request, just the replacement parcels that hold its line count.
  const shipments = order.shipments.filter(({ replacement, lineIds }) => replacement && lineIds.includes(lineId))
  if (sentBack) {
    const { company, number, at } = sentBack
    // The parcel the buyer sent back is added as one more shipment. filter made a new array, so
    // this push leaves the stored order as it was, and the copy returned below does too.
    shipments.push({ carrier: { by: 'selfService', company, number }, lineIds: [lineId], at })
  }
  return { ...order, shipments }
}

const linesIn = ({ lines }: Order, { lineIds }: Shipment) => lines.filter(({ id }) => lineIds.includes(id))

function trail(context: Context, number?: string) {
  for (const order of visibleOrders(context)) {
    // Courier and self-service parcels are passed over, as a trail exists here for waybills alone.
    const shipment = order.shipments.find(({ carrier }) => carrier.by === 'waybill' && carrier.number === number)
    if (shipment) return traceOf(context.shop, order, shipment)
  }
  return refuse('运单不存在')
}

export const logistics = {
  'app/order/logistics': ({ id, o_source }, context) => {
    const order = orderOf(context, id)
    // With o_source 2 and an order number, only replacements remain. If id was a request's id it
    // differs from order.sNo, and the parcels chosen by orderOf are all kept.
    const shipments = order.shipments.filter(({ replacement }) => o_source !== '2' || replacement || id !== order.sNo)
    return ok({
      list: shipments.map((shipment) => ({
        shop_type: shipment.replacement ? 2 : 1,
        courier_num: shipment.carrier.by === 'courier' ? shipment.carrier.phone : shipment.carrier.number,
        pro_list: linesIn(order, shipment).map(({ picture, quantity }) => ({ img: picture, num: quantity })),
      })),
    })
  },

  'app.logistics.order.list': ({ sNo }, context) => {
    const order = orderOf(context, sNo)
    const { shipments } = order
    // One parcel goes into one of three lists by its carrier. flatMap keeps a returned object and
    // drops an empty array. The emsNo is made from the last nine characters of the waybill number:
    // 1234567890 gives EA234567890CN.
    return ok({
      orderProType: isCrossBorder(order) ? 2 : 1,
      logisticsList: shipments.flatMap(({ carrier }) =>
        carrier.by === 'waybill'
          ? { deliveryName: carrier.company, orderIdNo: carrier.number, emsNo: `EA${carrier.number.slice(-9)}CN` }
          : [],
      ),
      shipperList: shipments.flatMap((shipment) => {
        const { carrier } = shipment
        const products = linesIn(order, shipment).map(({ title }) => title)
        return carrier.by === 'courier' ? { shipperName: carrier.name, shipperPhone: carrier.phone, products } : []
      }),
      simpleLogisticsList: shipments.flatMap(({ carrier, at }) =>
        carrier.by === 'selfService'
          ? { createTime: dateTime(at), deliveryName: carrier.company, deliveryNo: carrier.number }
          : [],
      ),
    })
  },

  'app.logistics.order.trail': ({ orderNo }, context) =>
    ok({
      path_item_list: trail(context, orderNo).map(({ at, text }) => ({
        action_time: Math.floor(at / 1000),
        action_msg: text,
      })),
    }),

  'app.logistics.order.ems.trail': ({ orderNo }, context) =>
    ok(JSON.stringify(trail(context, orderNo).map(({ at, text }) => ({ opTime: dateTime(at), opDesc: text })))),
} satisfies Area
