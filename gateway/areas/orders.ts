/*
 * Serves the buyer's side of orders: lists, details, cancelling, receiving, deleting, reminding
 * the seller and buying again. Most handlers take an order id and go through one lookup that hides
 * orders the buyer has deleted, then leave the change itself to the order rules. The detail
 * operations share one handler, which differs only in whether it shows the amount due now.
 */
import type { Order } from '../records'
import { STATUS } from '../records/orders'
import { inYuan, money, ok, pageOf, refuse, signedIn, sum, type Area, type Context } from '../handlers'
import { carts, findSku } from '../rules/carts'
import { extendReceipt, receiveOrder } from '../rules/fulfilment'
import { kindOf } from '../rules/orderKinds'
import { buyerOf, closeOrder, deleteForBuyer, dueOf, ownOrder } from '../rules/orders'
import { buyerOrders, detailView, indexRowView, summaryView } from '../rules/orderViews'
import { payingState, type WireFields } from '../rules/payments'
import { keepQrCode } from '../rules/posters'
import { checkAvailable } from '../rules/purchase'

/**
 * A deleted order is still found by `ownOrder`, so the flag has to be checked here. Use this
 * lookup in new handlers too, or deleted orders become reachable again by id.
 */
function listedOrder(context: Context, id: string | undefined): Order {
  const order = ownOrder(context, id)
  return order.deletedByBuyer ? refuse('订单不存在') : order
}

/** Who pays needs what is due now, everybody else the order's total. */
const orderDetails = (toPay: boolean) => (fields: WireFields, context: Context) => {
  const { shop } = context
  const order = listedOrder(context, fields.order_id)
  // Gives `false` unless the order is unpaid and the caller asked for the amount to pay; spreading
  // `false` below adds nothing.
  const due = toPay && order.status === STATUS.unpaid && { z_price: inYuan(dueOf(shop, order)) }
  const ofKind = kindOf(order).detail?.(shop, order, fields)
  // Later spreads win. `due` has to follow the detail view to replace its `z_price`, and what the
  // order's kind adds comes last, so it can override everything before it.
  return ok({ ...payingState(shop, buyerOf(shop, order)), ...detailView(shop, order), ...due, ...ofKind })
}

/**
 * Finds the keyword in the order number or a line's title, ignoring case and surrounding spaces.
 * An empty keyword matches every order, which is how a list without a search shows them all.
 */
const mentions = ({ sNo, lines }: Order, keyword: string) =>
  [sNo, ...lines.map(({ title }) => title)].some((text) => text.toLowerCase().includes(keyword.trim().toLowerCase()))

export const orders = {
  'app/order/indexByBusinessNew': ({ page, queryOrderType, ordervalue = '' }, context) => {
    // Filtered before paging, so a page is filled with matches and not thinned out afterwards.
    const found = buyerOrders(context.shop, signedIn(context), queryOrderType).filter((order) =>
      mentions(order, ordervalue),
    )
    return ok({ order: pageOf(found, page).map((order) => summaryView(context.shop, order)) })
  },

  'app/order/index': ({ order_type, type = order_type, queryOrderType, pageNo, page = pageNo, pageSize }, context) => {
    // Asking for 'MS' also brings orders of type 'PM'; any other type stands for itself. The type
    // falls back to `order_type` and the page to `pageNo` when the first name isn't sent.
    const types = type === 'MS' ? ['MS', 'PM'] : [type]
    const found = buyerOrders(context.shop, signedIn(context), queryOrderType).filter((order) =>
      types.includes(order.type),
    )
    return ok({ order: pageOf(found, page, pageSize).map((order) => indexRowView(context.shop, order)) })
  },

  'app/order/order_detailsNew': orderDetails(false),
  'app/order/order_details': orderDetails(true),
  'app/groupbuy/order_details': orderDetails(true),
  'app/pthd_groupbuy/order_details': orderDetails(true),
  'app/bargain/order_details': orderDetails(true),

  'app/order/removeOrder': ({ order_id }, context) => {
    const order = listedOrder(context, order_id)
    // A closed order is no longer unpaid either, so `closedAt` decides which reason the buyer
    // reads.
    if (order.status !== STATUS.unpaid) refuse(order.closedAt ? '订单已关闭' : '订单已付款，无法取消')
    closeOrder(context.shop, order, 'buyer')
    return ok()
  },

  'app/order/ok_Order': ({ order_id }, context) => {
    receiveOrder(context.shop, listedOrder(context, order_id))
    return ok()
  },

  'app/order/del_order': ({ order_id }, context) => {
    deleteForBuyer(listedOrder(context, order_id))
    return ok()
  },

  'app/order/delivery_delivery': ({ order_id }, context) => {
    const order = listedOrder(context, order_id)
    if (order.status !== STATUS.toShip) refuse('订单不是待发货状态')
    // The flag allows one reminder per order; nothing in this handler clears it.
    if (order.reminded) refuse('已提醒过卖家，请耐心等待')
    order.reminded = true
    return ok()
  },

  'app/order/delayReceive': ({ sNo }, context) => {
    const own = buyerOrders(context.shop, signedIn(context))
    extendReceipt(own.find((order) => order.sNo === sNo) ?? refuse('订单不存在'))
    return ok()
  },

  'app/order/see_extraction_code': ({ order_id }, context) => {
    const { sNo, status, lines, total, pickup, paidAt, closedAt } = listedOrder(context, order_id)
    // A code is shown only for a pickup order that has been paid and not closed.
    if (!pickup || !paidAt || closedAt) refuse('该订单没有提取码')
    // The QR picture holds the code and the order number joined by a comma: code 1234 of order S1
    // is drawn as '1234,S1'.
    return ok({
      sNo,
      status,
      por_list: lines.map(({ picture, title, price, size, quantity }) => ({
        img: picture,
        product_title: title,
        p_price: money(price),
        size,
        num: quantity,
      })),
      num: sum(lines, ({ quantity }) => quantity),
      z_price: money(total),
      extraction_code: pickup.code,
      extraction_code_img: keepQrCode(context.shop, `${pickup.code},${sNo}`),
    })
  },

  'app/order /buy_again': ({ id }, context) => {
    const { shop } = context
    const { lines, userId } = listedOrder(context, id)
    // All lines are checked before the cart is touched, so one unavailable product refuses the
    // request without leaving half of the order in the cart.
    for (const { skuId, quantity } of lines) checkAvailable(shop, { ...findSku(shop, skuId), quantity })
    const cart = carts(shop)
    // The cart's counter is raised before each use: with `lastId` at 7, two lines get 8 and 9, and
    // the answer is '8,9'.
    const added = lines.map(({ skuId, quantity }) => ({ id: ++cart.lastId, userId, skuId, num: quantity, again: true }))
    cart.lines.push(...added)
    return ok({ cart_id: added.map((line) => line.id).join() })
  },
} satisfies Area
