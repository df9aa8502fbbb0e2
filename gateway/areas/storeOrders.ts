/*
 * Shows a store the orders that hold its goods and lets it close or edit them, hand over pickups
 * and decide after-sale requests. An order can hold parts of several stores, so views are built
 * from the store's own lines and part, and changes that touch the whole order go through
 * onlyOwnLines first. Lists are made by orderList, one handler for each set of order types.
 * After-sale requests are found by requestOf, and decide passes the store's answer to the matching
 * rule.
 */
import type { MerchantItem, MerchantOrderDetail } from '@/api/storeOrders'
import type { Order, OrderLine, Shop, Store } from '../records'
import { COURIERS, KIND, PROGRESS, type AfterSale } from '../records/afterSales'
import { STATUS } from '../records/orders'
import { byId, cents, money, ok, pageOf, parsed, refuse, sum, type Area, type Context, type Wire } from '../handlers'
import { afterSaleOf, approveAfterSale, refundAfterSale, refuseAfterSale } from '../rules/afterSales'
import { shipReplacement, subjectOf } from '../rules/afterSales'
import { afterSaleDetailView, afterSaleRowView } from '../rules/afterSaleViews'
import { dateTime } from '../rules/clock'
import { collectOrder } from '../rules/fulfilment'
import { addressFrom, byDay, ownStore, regionNames } from '../rules/merchants'
import { buyerOf, closeOrder } from '../rules/orders'
import { giftView, lineView } from '../rules/orderViews'
import { changeAmount, dutiesOf, linesOf, mayShip, onlyOwnLines, ordersOf, partOf } from '../rules/storeOrders'
import { requestsOf, statusFor, storeOrder, totalOf } from '../rules/storeOrders'

const KIND_NAMES = { [KIND.returnAndRefund]: '退货退款', [KIND.refundOnly]: '仅退款', [KIND.exchange]: '换货' }

/**
 * Statuses shown under each tab. They overlap: an order to ship is under both send and success. A
 * tab not named here shows every order, and return is handled apart in orderList.
 */
const TABS: Record<string, number[]> = {
  payment: [STATUS.unpaid],
  send: [STATUS.toShip],
  success: [STATUS.toShip, STATUS.toReceive, STATUS.afterSale, STATUS.completed],
  grouping: [STATUS.groupForming],
  fail: [STATUS.groupFailed],
}

const typeOf = ({ type }: Order) => (type === 'PT' ? 'pt' : type)

function itemView(shop: Shop, order: Order, line: OrderLine): MerchantItem {
  const record = afterSaleOf(shop, line)
  // Stays undefined for a line without an after-sale request, and spreading it then adds no
  // fields.
  const words = record && { prompt: afterSaleRowView(shop, record).prompt, type: KIND_NAMES[record.kind] }
  return {
    ...lineView(shop, order, line),
    ...(mayShip(shop, order, line) && { r_status: 1 }),
    r_type: record?.progress ?? 0,
    otype: typeOf(order),
    ...words,
  }
}

/**
 * The fields shared by list rows and the detail page. Status and price are worked out for this
 * store, while points, payments and shipments are those of the whole order.
 */
const headView = (shop: Shop, order: Order, store: Store) => ({
  id: order.id,
  sNo: order.sNo,
  status: statusFor(shop, order, store),
  self_lifting: order.pickup ? '1' : '0',
  pay_time: order.paidAt ? dateTime(order.paidAt) : '',
  order_status: !order.payments.length,
  is_send: order.shipments.length ? 1 : 0,
  z_price: money(totalOf(order, store)),
  allow: order.points,
  // The buyer sees it below the last store's goods.
  subtraction_list: order.parts.at(-1)?.storeId === store.id ? giftView(order) : null,
})

/**
 * Builds a list handler for the given order types; without them it takes every type.
 */
const orderList = (types?: string[]) => (fields: Wire<'app/mch/my_order'>, context: Context) => {
  const { shop } = context
  const { order_type = '', keyword = '', page, platform_activities_id: campaign } = fields
  const store = ownStore(context, fields.shop_id)
  // An empty or missing campaign id switches that filter off.
  const orders = ordersOf(shop, store).filter(
    ({ type, marks }) =>
      (types?.includes(type) ?? true) && (!campaign || marks.platformCampaignId === Number(campaign)),
  )
  const found = orders.filter(({ sNo }) => sNo.includes(keyword.trim()))
  // Counted before the keyword and tab are applied, so the duties do not change as the user
  // searches.
  const duties = dutiesOf(shop, store, orders)

  if (order_type === 'return') {
    // Requests follow the keyword through their order. There is one row for each request, so an
    // order with two requests is listed twice.
    const requests = requestsOf(shop, store).filter(({ orderId }) => byId(found, orderId))
    const rowOf = (record: AfterSale) => {
      const { order, line } = subjectOf(shop, record)
      return [{ ...headView(shop, order, store), list: itemView(shop, order, line) }]
    }
    return ok({ ...duties, list: byDay(pageOf(requests, page), ({ appliedAt }) => appliedAt, rowOf) })
  }
  // Uses the status as this store sees it, which the row also shows, and not order.status.
  const wanted = found.filter((order) => TABS[order_type]?.includes(statusFor(shop, order, store)) ?? true)
  const rowOf = (order: Order) => ({
    ...headView(shop, order, store),
    list: linesOf(order, store).map((line) => itemView(shop, order, line)),
  })
  return ok({ ...duties, list: byDay(pageOf(wanted, page), ({ createdAt }) => createdAt, rowOf) })
}

function detailView(shop: Shop, order: Order, store: Store): MerchantOrderDetail {
  const { consignee, platformDiscount } = order
  const lines = linesOf(order, store)
  const part = partOf(order, store)
  // What the store itself gave up. The platform's share is added below only when it came from a
  // coupon. With a coupon of 1000, a reduction of 200 and a platform discount of 500, coupon_money
  // is 1700 and reduce_money 0 if the platform's was a coupon, otherwise 1200 and 500.
  // preferential_amount is 500 in both cases.
  const ofStore = (part.coupon?.amount ?? 0) + part.reduction
  const isCoupon = !!platformDiscount?.couponId
  return {
    ...headView(shop, order, store),
    ...(consignee && { ...regionNames(consignee), name: consignee.name, mobile: consignee.tel }),
    otype: typeOf(order),
    sale_type: 0,
    add_time: dateTime(order.createdAt),
    remarks: part.remarks,
    user_name: buyerOf(shop, order).name,
    list: lines.map((line) => ({ ...lineView(shop, order, line), pic: line.picture })),
    spz_price: money(sum(lines, ({ price, quantity }) => price * quantity)),
    z_freight: money(part.freight),
    coupon_price: money(ofStore),
    discount_type: part.platformDiscount ? (isCoupon ? '平台' : '满减') : '',
    preferential_amount: money(part.platformDiscount),
    grade_rate: order.memberRate,
    grade_rate_amount: money(part.memberDiscount),
    coupon_money: money(ofStore + (isCoupon ? part.platformDiscount : 0)),
    comm_discount: order.distributorRate,
    reduce_money: money(isCoupon ? 0 : part.platformDiscount),
  }
}

function verify({ shop_id, order_id, extraction_code = '' }: Wire<'app/mch/sweep_extraction_code'>, context: Context) {
  const orders = ordersOf(context.shop, ownStore(context, shop_id))
  // Only the part before the first comma is compared with pickup codes, and only when no order id
  // is given. collectOrder receives the text whole.
  const [code] = extraction_code.split(',')
  const order =
    (order_id ? byId(orders, order_id) : orders.find(({ pickup }) => pickup?.code === code)) ??
    refuse('请填写正确的提取码')
  collectOrder(context.shop, order, extraction_code)
  return ok({ order_id: order.id, p_price: money(order.total), sNo: order.sNo }, '核销成功')
}

function requestOf(context: Context, fields: Wire<'app/mch/return_amount'>) {
  const { order, store } = storeOrder(context, fields)
  // Searches this store's lines alone, so another store's line in the same order cannot be
  // reached.
  const line = byId(linesOf(order, store), fields.id) ?? refuse('订单不存在')
  return { order, line, record: afterSaleOf(context.shop, line) ?? refuse('售后申请不存在') }
}

/**
 * Reads r_type as the progress the request is to move to, and carries it out only if that step
 * fits the request's kind and present progress.
 */
function decide(
  shop: Shop,
  record: AfterSale,
  { r_type, text = '', price, express_id, courier_num }: Wire<'app/mch/examine'>,
) {
  const returned = record.progress === PROGRESS.sentBack
  // The refusal and refund steps open to each kind. Once the buyer has sent goods back, refusing
  // means refusing the goods, not the return. An exchange has no refund step: refund is then
  // undefined, which no number equals.
  const [refusal, refund] = {
    [KIND.returnAndRefund]: [returned ? PROGRESS.goodsRefused : PROGRESS.returnRefused, PROGRESS.refundedAfterReturn],
    [KIND.refundOnly]: [PROGRESS.refundRefused, PROGRESS.refunded],
    [KIND.exchange]: [PROGRESS.exchangeRefused],
  }[record.kind]

  switch (Number(r_type)) {
    case PROGRESS.approved:
      return approveAfterSale(shop, record)
    case refusal:
      return refuseAfterSale(shop, record, text)
    case refund:
      return refundAfterSale(shop, record, cents(price))
    case PROGRESS.replaced:
      // Both values are settled before shipReplacement is called, so an unknown courier or a blank
      // number changes nothing.
      return shipReplacement(shop, record, {
        company: byId(COURIERS, express_id)?.name ?? refuse('请选择快递公司'),
        number: courier_num?.trim() || refuse('请填写快递单号'),
      })
    // Reached from an outdated page, for example when it sends returnRefused after the goods were
    // sent back, as goodsRefused is then the only refusal that matches.
    default:
      refuse('售后状态已变化，请刷新后重试')
  }
}

export const storeOrders = {
  'app/mch/my_order': orderList(),
  'app/mch/pt_order': orderList(['PT', 'PP']),
  'app/mch/ms_order': orderList(['MS', 'PM']),

  'app/mch/closing_order': (fields, context) => {
    const { order } = storeOrder(context, fields)
    if (order.status !== STATUS.unpaid) refuse('只能关闭待付款的订单')
    // Closing acts on the whole order, so it must not hold other stores' goods.
    onlyOwnLines(order)
    closeOrder(context.shop, order, 'store')
    return ok()
  },

  'app/mch/order_details': (fields, context) => {
    const { order, store } = storeOrder(context, fields)
    return ok({ list: detailView(context.shop, order, store) })
  },

  'app/mch/up_order': (fields, context) => {
    const { order, store } = storeOrder(context, fields)
    if (order.status !== STATUS.unpaid && order.status !== STATUS.toShip) refuse('订单当前不能修改')
    const { name, mobile, area, address, z_price } = parsed<Record<string, string | undefined>>(fields.orderDetail)
    // An order without a consignee, such as one for pickup, skips the address checks and stays
    // without one.
    const consignee = order.consignee && {
      ...addressFrom({ city_all: area, address: address || refuse('请填写详细地址') }),
      name: name || refuse('请填写收件人'),
      tel: mobile || refuse('请填写联系电话'),
    }
    const before: Partial<Record<string, string>> = { ...order.consignee }
    // The address is shared by all stores in the order, so the test for other stores' lines
    // applies only if some field differs. A change of amount alone goes on without it.
    if (Object.entries(consignee ?? {}).some(([key, value]) => before[key] !== value)) onlyOwnLines(order)
    // Comes before the address is stored, so a refusal here leaves both as they were.
    changeAmount(order, store, cents(String(z_price)))
    order.consignee = consignee
    return ok(undefined, '修改成功')
  },

  'app/mch/sweep_extraction_code': verify,
  'app/mch/verification_extraction_code': verify,

  'app/mch/Returndetail': (fields, context) => {
    // The request holds the sum asked for, the line the sum paid back, which shows as 0 until
    // there is a refund.
    const { order, line, record } = requestOf(context, fields)
    const { info, send_info, return_info } = afterSaleDetailView(context.shop, record)
    return ok({
      goods_list: { ...lineView(context.shop, order, line), img: line.picture },
      info: {
        ...info,
        re_photo: record.pictures,
        re_apply_money: money(record.amount),
        real_money: money(line.refunded ?? 0),
      },
      audit_time: record.reviewedAt ? dateTime(record.reviewedAt) : '',
      send_info,
      return_info,
    })
  },

  'app/mch/return_page': (fields, context) => {
    const { order, line, record } = requestOf(context, fields)
    const item = {
      ...lineView(context.shop, order, line),
      re_apply_money: money(record.amount),
      content: record.reason,
    }
    return ok({ list: [item], imgs: record.pictures })
  },

  'app/mch/return_amount': (fields, context) => ok({ price: money(requestOf(context, fields).record.amount) }),

  'app/mch/examine': (fields, context) => {
    // The record is looked up through the store's own order first, so decide can work on it
    // without checking ownership.
    decide(context.shop, requestOf(context, fields).record, fields)
    return ok()
  },
} satisfies Area
