// How an order looks to its buyer.
import type { OrderDetail, OrderIndexRow, OrderRecord, OrderRow, OrderStoreGroup, OrderSummary } from '@/api/orders'
import type { OrderGift, OrderLine as WireLine } from '@/api/orders'
import type { Order, OrderLine, Shop, User } from '../records'
import { STATUS } from '../records/orders'
import { byId, inYuan, sum } from '../handlers'
import { afterSaleOf, afterSalesOf, isOpen } from './afterSales'
import { lineAfterSaleView, orderAfterSale, orderPrompt } from './afterSaleViews'
import { dateTime, MINUTE, utcTime } from './clock'
import { autoReceiptTime, awaitsReceipt, EXTENSION_DAYS, isCrossBorder } from './fulfilment'
import { kindOf } from './orderKinds'
import { closingTime, ordersWhere } from './orders'
import { reviewState } from './reviews'
import { traceOf } from './traces'

const awaitsReview = (shop: Shop, order: Order) => order.lines.some((line) => reviewState(shop, order, line) === 1)

/** Points and flash-sale orders count as complete only once they are reviewed. */
function shownStatus(shop: Shop, order: Order) {
  // A running after-sale hides the stored status, whatever it is. `order.status` itself is left
  // alone here, so rules that act on the order must read that and not the shown one.
  if (orderAfterSale(shop, order)) return STATUS.afterSale
  const reviewFirst = order.status === STATUS.completed && ['IN', 'MS'].includes(order.type)
  return reviewFirst && awaitsReview(shop, order) ? STATUS.received : order.status
}

/**
 * Keys are the tab names as requests spell them. "payment" reads the stored status; "send" and
 * "receipt" read the shown one, so an order with a running after-sale leaves both.
 */
const TABS: Record<string, (shop: Shop, order: Order) => boolean> = {
  payment: (_shop, { status }) => status === STATUS.unpaid,
  send: (shop, order) => shownStatus(shop, order) === STATUS.toShip,
  receipt: (shop, order) => shownStatus(shop, order) === STATUS.toReceive,
  evaluete: awaitsReview,
}

/** Newest first; all of them for an empty or unknown tab. */
export const buyerOrders = (shop: Shop, user: User, tab = '') =>
  ordersWhere(shop, (order) => order.userId === user.id && !order.deletedByBuyer && (TABS[tab]?.(shop, order) ?? true))

/**
 * Counts through the same filters as the tabs, so a number and the list behind it agree. `th` is
 * the exception: it counts open after-sales, and one order may have several.
 */
export const orderCounts = (shop: Shop, user: User) => ({
  dfk_num: buyerOrders(shop, user, 'payment').length,
  dfh_num: buyerOrders(shop, user, 'send').length,
  dsh_num: buyerOrders(shop, user, 'receipt').length,
  dpj_num: buyerOrders(shop, user, 'evaluete').length,
  th: afterSalesOf(shop, user).filter(isOpen).length,
})

/**
 * Without a gift this is an empty array, not null or an empty object, so the result has two
 * shapes.
 */
export const giftView = ({ gift }: Order): OrderGift | [] =>
  gift ? { product_title: gift.title, imgurl: gift.picture, num: 1 } : []

/**
 * Title, picture, size and price come from the order line, so later changes to the goods do not
 * show; only `recycle` looks at the goods as they are now, and is 0 when they are not found. The
 * after-sale members are spread last and win over any of the same name.
 */
export const lineView = (shop: Shop, order: Order, line: OrderLine): WireLine => ({
  id: line.id,
  p_id: line.goodsId,
  pluginId: line.goodsId,
  recycle: byId(shop.goods, line.goodsId)?.status === 'deleted' ? 1 : 0,
  imgurl: line.picture,
  p_name: line.title,
  size: line.size,
  p_price: inYuan(line.price),
  num: line.quantity,
  integral: line.points,
  after_discount: line.points,
  comments_type: reviewState(shop, order, line),
  proType: line.crossBorder ? 2 : 1,
  selfTax: line.crossBorder?.taxIncluded,
  taxation: inYuan(line.tax),
  crossTaxRate: line.crossBorder?.taxRate,
  ...lineAfterSaleView(shop, order, line),
})

function groupViews(shop: Shop, order: Order): OrderStoreGroup[] {
  const running = orderAfterSale(shop, order)
  // `flatMap` drops the lines without an after-sale, and `pop` takes that of the last remaining
  // line, by position in the order and not by time.
  const latest = order.lines.flatMap((line) => afterSaleOf(shop, line) ?? []).pop()
  // Worked out once for the whole order and repeated in every store's group, even if only one
  // store's goods are concerned. A `re_type` of 0 stands for no after-sale.
  const afterSale = { prompt: running && orderPrompt(running), re_type: latest?.kind ?? 0 }
  return order.parts.map(({ storeId }) => {
    // The empty object keeps a store that is not found from throwing; its name and logo are then
    // undefined.
    const { name, logo } = byId(shop.stores, storeId) ?? {}
    const list = order.lines.filter((line) => line.storeId === storeId).map((line) => lineView(shop, order, line))
    const is_distribution = order.type === 'FX' ? 1 : 0
    return {
      shop_id: storeId,
      shop_name: name,
      name,
      logo,
      list,
      is_distribution,
      ...afterSale,
    }
  })
}

const CUSTOMS = {
  waiting: { wState: 3, declareStatus: 2 },
  cleared: { wState: 4, declareStatus: 1 },
  failed: { wState: -1, declareStatus: 3 },
}

/**
 * `customs` is set to "waiting" when a parcel is sent, so a cross-border order that has not
 * shipped has `proType` 2 with the fallback states 1 and 0.
 */
const crossBorderView = (order: Order) => ({
  proType: isCrossBorder(order) ? 2 : 1,
  ...(order.customs ? CUSTOMS[order.customs] : { wState: 1, declareStatus: 0 }),
})

/** Their details list no discounts, so what the store has taken off must show in the price. */
const PRICED_AS_A_WHOLE = ['JP', 'KJ', 'PT', 'PP', 'MS', 'PM']

/**
 * Only what the stores took off by themselves; coupons and the platform's discount are kept in
 * other fields.
 */
const reductionOf = ({ parts }: Order) => sum(parts, ({ reduction }) => reduction)

/**
 * With goods of 10000 cents and a reduction of 1500, an "MS" order shows 8500 and a "GM" order
 * 10000, since the latter lists the reduction among its discounts.
 */
const shownGoodsTotal = (order: Order) =>
  order.goodsTotal - (PRICED_AS_A_WHOLE.includes(order.type) ? reductionOf(order) : 0)

/** Bargains and auctions have one piece, whose price is theirs. */
const ownPrice = (order: Order) => inYuan((order.lines[0]?.price ?? 0) - reductionOf(order))

/**
 * The members that list rows and the details share. The receipt button needs a parcel besides
 * `awaitsReceipt`, which already rules out pickups and goods that customs has not cleared.
 */
const recordView = (shop: Shop, order: Order): OrderRecord => ({
  id: order.id,
  sNo: order.sNo,
  status: shownStatus(shop, order),
  otype: order.type === 'PT' ? 'pt' : order.type,
  add_time: dateTime(order.createdAt),
  z_price: inYuan(order.total),
  allow: order.points,
  jp: order.type === 'JP' ? { jp_price: ownPrice(order) } : null,
  subtraction_list: giftView(order),
  self_lifting: order.pickup ? 1 : 0,
  sale_type: 0,
  delivery_status: order.reminded ? 1 : 0,
  declareStatus: crossBorderView(order).declareStatus,
  auto_goods_btn: awaitsReceipt(order) && order.shipments.length ? 1 : 0,
  autoTheGoodsUser: EXTENSION_DAYS,
  auto_the_goods_user_state: order.receiptExtended ? 1 : 0,
})

/**
 * `shop_id` names the first store only, even if the order has parts of several. `sum` counts
 * pieces, so 2 of one line and 1 of another give 3. `isOrderDel` means closed; orders the buyer
 * deleted are filtered out earlier, in `buyerOrders`.
 */
function rowView(shop: Shop, order: Order): OrderRow {
  const { proType, wState } = crossBorderView(order)
  return {
    ...recordView(shop, order),
    shop_id: order.parts[0]?.storeId,
    sum: sum(order.lines, ({ quantity }) => quantity),
    pt_price: inYuan(order.total),
    spz_price: ownPrice(order),
    is_send: order.shipments.length ? 1 : 0,
    isOrderDel: !!order.closedAt,
    pro_type: proType,
    w_state: wState,
  }
}

/**
 * The order of the spreads matters: "integral" must come after the row to replace its "IN". `list`
 * comes last, so the row members of a "PS" order cannot replace the store groups.
 */
export const summaryView = (shop: Shop, order: Order): OrderSummary => ({
  ...rowView(shop, order),
  ...(order.type === 'IN' && { otype: 'integral' }),
  ...(order.type === 'PS' && kindOf(order).row?.(shop, order)),
  list: groupViews(shop, order),
})

/** For the list of one kind. */
export function indexRowView(shop: Shop, order: Order): OrderIndexRow {
  // Here the kind's own members are spread last and may replace anything, `list` included. The
  // lines are not grouped by store, and the store shown is that of the first part.
  const store = byId(shop.stores, order.parts[0]?.storeId)
  return {
    ...rowView(shop, order),
    shop_name: store?.name,
    originCus: store?.name,
    originCusId: store?.id,
    list: order.lines.map((line) => lineView(shop, order, line)),
    ...kindOf(order).row?.(shop, order),
  }
}

function discountViews(order: Order) {
  const { parts, platformDiscount, memberDiscount, memberRate, distributorRate, type } = order
  // A part without a coupon counts as 0.
  const ofStores = sum(parts, ({ coupon }) => coupon?.amount ?? 0) + reductionOf(order)
  const ofPlatform = platformDiscount?.amount ?? 0
  // A discount of 0 yields 0 instead of a label and is filtered out. A member discount with a
  // platform coupon reads "会员与平台"; a platform discount without a coupon id is labelled "满减".
  const others = [memberDiscount && '会员', ofPlatform && (platformDiscount?.couponId ? '平台' : '满减')].filter(
    Boolean,
  )
  // With 2000 cents off from the stores and 1000 from the platform, `coupon_price` is 20 for "GM"
  // and "VI" but 30 for other types. `preferential_amount` holds the platform's 10 in both cases,
  // plus any member discount.
  return {
    coupon_price: inYuan(type === 'GM' || type === 'VI' ? ofStores : ofStores + ofPlatform),
    coupon_name: '',
    coupon_activity_name: '无',
    discount_type: others.join('与'),
    preferential_amount: inYuan(memberDiscount + ofPlatform),
    comm_discount: distributorRate,
    grade_rate: memberRate,
  }
}

/**
 * `order_failure` is a duration in minutes, counted from creation: an order that closes half an
 * hour after it was created gives 30, however much of that has passed. `logistics` has an entry
 * for each parcel, but only waybills have a trace; other carriers get an empty list.
 */
export function detailView(shop: Shop, order: Order): OrderDetail {
  const { consignee, paidAt, shippedAt, receivedAt } = order
  // Steps the order has not reached have no time and must stay undefined, not be formatted as a
  // date.
  const utc = (time?: number) => (time ? utcTime(time) : undefined)
  return {
    ...recordView(shop, order),
    ...discountViews(order),
    product_total: inYuan(shownGoodsTotal(order)),
    z_freight: inYuan(order.freight),
    order_failure: (closingTime(shop, order) - order.createdAt) / MINUTE,
    autoTeGoodTime: autoReceiptTime(order),
    hand_del: order.closedBy === 'buyer' ? 1 : 0,
    failReason: order.customs === 'failed' ? '订购人与支付人信息不一致' : undefined,
    remarks: order.parts.flatMap(({ remarks }) => remarks || []).join('；'),
    name: consignee?.name,
    mobile: consignee?.tel,
    address: consignee?.street,
    omsg: {
      ...crossBorderView(order),
      sheng: consignee?.province,
      shi: consignee?.city,
      xian: consignee?.district,
      address: consignee?.street,
      pay_time: utc(paidAt),
      sendTime: utc(shippedAt),
      arrive_time: utc(receivedAt),
      pay: order.payments.at(-1)?.method,
      totalTaxation: inYuan(order.tax),
      spz_price: ownPrice(order),
      real_sno: order.realNo,
    },
    logistics: order.shipments.map((shipment) => ({
      deliver_time: dateTime(shipment.at),
      list:
        shipment.carrier.by === 'waybill' ? traceOf(shop, order, shipment).map(({ text }) => ({ context: text })) : [],
    })),
    list: groupViews(shop, order),
  }
}
