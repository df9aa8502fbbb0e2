/*
 * Ships a store's lines of an order, either by a courier given by name and phone or by a delivery
 * company's waybill. Both ways end in shipLines, with a record that says which was used. For a
 * waybill, prepare sends the companies, services and senders to choose from, and submit looks the
 * choices up again in the same tables before it makes the parcel number.
 */
import type { Shop, Store } from '../records'
import { COURIERS } from '../records/afterSales'
import { byId, ok, refuse, type Area, type Context } from '../handlers'
import { afterSaleOf, isOpen } from '../rules/afterSales'
import { ownStore, regionNames, storeOfUser } from '../rules/merchants'
import { isKept } from '../rules/orders'
import { lineView } from '../rules/orderViews'
import { linesOf, mayShip, ordersOf, partOf, shipLines, storeOrder } from '../rules/storeOrders'

/**
 * Look companies up by id, not position, as the ids have a gap. The order of services matters: a
 * service's index is the service_type sent to the client and read back on submit.
 */
const COMPANIES = [
  { id: 1, name: '远行快递', prefix: 'YX', services: ['标准快递', '次日达'] },
  { id: 3, name: '云雁速递', prefix: 'YY', services: ['陆运特惠', '航空急件', '冷链专送'] },
]

/** The store's own address, then its default pickup store. */
const sendersOf = (shop: Shop, store: Store) =>
  [
    { ...store.address, name: store.name, mobile: store.phone },
    ...shop.pickupStores.filter(({ storeId, isDefault }) => storeId === store.id && isDefault),
  ].map(({ name, mobile, province, city, district, street }, at) => ({
    id: at + 1,
    sender: name,
    name,
    mobile,
    isDefault: at ? 0 : 1,
    province,
    city,
    area: district,
    address: street,
  }))

/** The waybill's operations name no store. */
function waybillOrder(context: Context, orderId?: string) {
  const store = storeOfUser(context)
  // The search covers this store's orders alone, so an order outside them is refused like one that
  // does not exist.
  return { store, order: byId(ordersOf(context.shop, store), orderId) ?? refuse('订单不存在') }
}

export const storeDelivery = {
  'app/mch/into_send': ({ shop_id }, context) => {
    ownStore(context, shop_id)
    return ok({ list: COURIERS.map(({ id, name }) => ({ id, kuaidi_name: name })) })
  },

  'app/mch/deliver_show': ({ shop_id, id }, context) => {
    const { shop } = context
    const { order, store } = storeOrder(context, { shop_id, sNo: id })
    // Lines with an open after-sale request are left out. Of the rest, those that mayShip accepts
    // get r_status 1; the others keep what lineView gave.
    const lines = linesOf(order, store).filter((line) => isKept(line) && !isOpen(afterSaleOf(shop, line)))
    return ok({
      goods: lines.map((line) => ({
        ...lineView(shop, order, line),
        ...(mayShip(shop, order, line) && { r_status: 1 }),
        shipping_method: line.shippingMethod,
      })),
    })
  },

  'app/mch/newsend': ({ orderList_id = '', linkMan, linkPhone, ...fields }, context) => {
    const { order, store } = storeOrder(context, fields)
    if (!linkMan || !linkPhone) refuse('请填写配送员姓名和手机')
    shipLines(context.shop, order, store, orderList_id, { by: 'courier', name: linkMan, phone: linkPhone })
    return ok()
  },

  'app.logistics.order.delivery.prepare': ({ orderId }, context) => {
    const { order, store } = waybillOrder(context, orderId)
    const { consignee } = order
    return ok({
      companyList: COMPANIES.map(({ id, name, prefix, services }) => ({
        id,
        deliveryName: name,
        bizId: `${prefix}${8800 + store.id}`,
        serviceTypeNames: JSON.stringify(
          services.map((service_name, service_type) => ({ service_type, service_name })),
        ),
      })),
      customer: consignee ? { ...regionNames(consignee), name: consignee.name, mobile: consignee.tel } : {},
      senderList: sendersOf(context.shop, store),
      remarks: partOf(order, store).remarks,
      sNo: order.sNo,
    })
  },

  'app.logistics.order.delivery.submit': (fields, context) => {
    const { order, store } = waybillOrder(context, fields.orderId)
    const { name, prefix, services } = byId(COMPANIES, fields.logisticsCompanyId) ?? refuse('快递公司不存在')
    // Index and name have to agree: for company 3, type 2 goes only with 冷链专送.
    if (services[Number(fields.serviceType)] !== fields.serviceName) refuse('服务类型不存在')
    // Sender ids are positions in a list built anew here: 1 is the store's own address, 2 its
    // default pickup store if it has one.
    if (!byId(sendersOf(context.shop, store), fields.senderId)) refuse('发货人不存在')
    const { cargoCount, cargoWeight, cargoSpaceX, cargoSpaceY, cargoSpaceZ, orderDetailIds = '' } = fields
    // Missing values and text become NaN and fail the comparison just as zero does.
    if (![cargoCount, cargoWeight, cargoSpaceX, cargoSpaceY, cargoSpaceZ].every((each) => Number(each) > 0))
      refuse('请填写正确的包裹信息')
    // Ends in the count of the order's shipments plus one, so an order with two shipments so far
    // gets a number ending in 3. It has to be built before shipLines is called.
    const number = `${prefix}77${order.realNo.slice(-9)}${order.shipments.length + 1}`
    shipLines(context.shop, order, store, orderDetailIds, { by: 'waybill', company: name, number })
    return ok()
  },
} satisfies Area
