/*
 * Handles refunds, returns and exchanges for the buyer, from the choice of kind through the
 * application to its later steps. The handlers turn wire fields into plain values, look up the
 * caller's own order lines or records, and hand over to the rules in steps, which change the shop.
 * Replies are then shaped by the view functions. An application may arrive over several requests
 * when pictures are sent with it.
 */
import { COURIERS, KIND, type Kind } from '../records/afterSales'
import { byId, cents, inYuan, money, ok, pageOf, refuse, signedIn, sum, type Area, type Context } from '../handlers'
import * as steps from '../rules/afterSales'
import { afterSaleDetailView, afterSaleRowView, goodsView, returnAddress } from '../rules/afterSaleViews'
import { dateTime, now } from '../rules/clock'
import { ownLines } from '../rules/orders'
import { collectSeries } from '../rules/series'

const ownRecord = (context: Context, id?: string) =>
  byId(steps.afterSalesOf(context.shop, signedIn(context)), id) ?? refuse('售后单不存在')

/**
 * Malformed escapes make decodeURI throw: "100%" ends in a bare percent sign and becomes a refusal
 * here instead of an unexpected error.
 */
function decoded(text: string) {
  try {
    return decodeURI(text)
  } catch {
    return refuse('请填写正确的申请原因')
  }
}

export const afterSale = {
  'app/order/return_method': ({ order_details_id }, context) => {
    const { order, lines } = ownLines(context, order_details_id)
    // A kind is open when all chosen lines allow it. If one line allows a refund and an exchange
    // and another just a refund, the exchange is reported as closed.
    const isOpen = (kind: Kind) => lines.every((line) => steps.openKinds(context.shop, order, line).includes(kind))
    return ok({
      list: lines.map(goodsView),
      refund_only_status: isOpen(KIND.refundOnly),
      return_refund_status: isOpen(KIND.returnAndRefund),
      exchange_goods_status: isOpen(KIND.exchange),
      orderType: order.type,
    })
  },

  'app/order/return_methodNew': ({ order_details_id }, context) => {
    const { order, lines } = ownLines(context, order_details_id)
    return ok({
      list: lines.map(goodsView),
      refund_price: inYuan(sum(lines, (line) => steps.refundable(order, line))),
      total_taxation: money(sum(lines, ({ tax }) => tax)),
    })
  },

  'app/order/ReturnData': async (fields, context) => {
    const { shop, file } = context
    const { order_details_id, explain = '', type, refund_apply_money } = fields
    const { order, lines } = ownLines(context, order_details_id)
    // The explanation is decoded just when a file comes along; otherwise it is kept as typed, so a
    // plain "100%" passes. For the amount, Number turns "9." into 9 and ".5" into 0.5, and String
    // gives cents a regular text, while an empty or absent amount is passed on unchanged.
    const application = {
      kind: Number(type) as Kind,
      reason: file ? decoded(explain) : explain,
      // It comes as it was typed: "9." and ".5" are amounts.
      amount: cents(refund_apply_money && String(Number(refund_apply_money))),
    }
    // Checked before any picture is collected, so an application that breaks the rules is refused
    // without waiting for uploads.
    steps.checkApplication(shop, order, lines, application)
    // The key holds the line ids, which keeps the pictures of different applications apart. When
    // collectSeries yields nothing, the request is acknowledged and no application is filed.
    const pictures = file ? await collectSeries(context, `after-sale ${order_details_id}`, fields, 3) : []
    if (!pictures) return ok()
    steps.applyForAfterSale(shop, order, lines, { ...application, pictures })
    return ok({ product_title: lines.map(({ title }) => title), sNo: order.sNo, time: dateTime(now(shop)) })
  },

  'app/order/ReturnDataList': ({ page, keyword = '', type }, context) => {
    const { shop } = context
    const found = steps.afterSalesOf(shop, signedIn(context)).filter((record) => {
      const { order, line } = steps.subjectOf(shop, record)
      // Title and order number are searched as one lower-case text, so the keyword may match
      // either. An empty or blank keyword is contained in any text and filters nothing out.
      const mentioned = `${line.title} ${order.sNo}`.toLowerCase().includes(keyword.trim().toLowerCase())
      return mentioned && (!type || order.type === type)
    })
    return ok({ list: pageOf(found, page).map((record) => afterSaleRowView(shop, record)) })
  },

  'app/order/Cancellation_of_application': ({ id }, context) => {
    steps.withdrawAfterSale(context.shop, ownRecord(context, id))
    return ok(undefined, '撤销成功')
  },

  'app/order/see_send': ({ pid }, context) => {
    // Called for its refusal alone; the address and couriers do not depend on who asks.
    signedIn(context)
    return ok({
      ...returnAddress(context.shop, byId(context.shop.goods, pid)?.storeId),
      express: COURIERS.map(({ id, name }) => ({ id, kuaidi_name: name })),
    })
  },

  'app/order/back_send': ({ id, kdcode: number, kdname: company, lxdh: tel = '', lxr: name }, context) => {
    const record = ownRecord(context, id)
    // The phone must be exactly eleven digits, so spaces, dashes or a country prefix are refused.
    // Nothing is recorded before this check passes.
    if (!number || !company || !name || !/^\d{11}$/.test(tel)) refuse('请填写完整的物流信息')
    steps.sendBack(context.shop, record, { company, number, name, tel })
    return ok()
  },

  'app/return/confirm_receipt': ({ id }, context) => {
    steps.receiveReplacement(ownRecord(context, id))
    return ok()
  },

  'app/order/Returndetail': ({ orderDetailId }, context) => {
    // This request names the order line, not the after-sale record. Should a line have several
    // records, the first in the order of afterSalesOf is shown.
    const record = steps
      .afterSalesOf(context.shop, signedIn(context))
      .find(({ lineId }) => lineId === Number(orderDetailId))
    return ok(afterSaleDetailView(context.shop, record ?? refuse('售后单不存在')))
  },

  'app.order.returnOrderDetail': ({ id }, context) => ok(afterSaleDetailView(context.shop, ownRecord(context, id))),
} satisfies Area
