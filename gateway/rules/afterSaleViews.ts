// How an after-sale looks on the wire.
import type { AfterSaleDetail, AfterSaleGoods, AfterSaleRecord, ReturnAddress } from '@/api/afterSale'
import type { OrderLine as WireLine } from '@/api/orders'
import type { Order, OrderLine, Shop } from '../records'
import { PROGRESS, type AfterSale, type Parcel, type Progress } from '../records/afterSales'
import { STATUS } from '../records/orders'
import { byId, money, sum } from '../handlers'
import { afterSaleOf, hasLeftStore, isOpen, openKinds, subjectOf, togetherWith } from './afterSales'
import { dateTime } from './clock'
import { fullAddress } from './delivery'
import { isKept, keptLines } from './orders'
import { findStore } from './views'

/**
 * Keyed by `Progress`, so a new step does not compile until it has a text here.
 */
const PROMPTS: Record<Progress, string> = {
  0: '审核中',
  1: '审核通过',
  2: '已拒绝退货',
  3: '待商家收货',
  4: '已退款',
  5: '验货未通过',
  8: '已拒绝退款',
  9: '已退款',
  10: '已拒绝换货',
  11: '商家已发货',
  12: '售后完成',
}

/**
 * Not a member of `STATUS`: it stands for a line on the wire, not in an order's record.
 */
const AFTER_SALE_SUCCEEDED = 6

/**
 * The first match wins. A line that is out of the order gives 6 if it had left the store and 7 if
 * not, whatever the rest of the order does. An open request gives 4 unless the order is closed.
 * After receipt a line counts as completed, 5, even while the order's own status is still 3.
 */
function lineStatus(order: Order, line: OrderLine, record?: AfterSale) {
  if (!isKept(line)) return hasLeftStore(order, line) ? AFTER_SALE_SUCCEEDED : STATUS.closed
  if (isOpen(record) && !order.closedAt) return STATUS.afterSale
  if (order.receivedAt) return STATUS.completed
  // In an order shipped in parts, a line that is on its way shows 2 while the order still stands
  // at 1.
  return order.status === STATUS.toShip && line.shippedAt ? STATUS.toReceive : order.status
}

/** What an order's line tells of its after-sale. */
export function lineAfterSaleView(shop: Shop, order: Order, line: OrderLine) {
  // The latest request, settled or not: a refused one still shows its refusal while the buyer may
  // already apply again.
  const record = afterSaleOf(shop, line)
  const mayApply = openKinds(shop, order, line).length > 0
  return {
    r_status: lineStatus(order, line, record),
    re_type: record?.kind ?? 0,
    r_type: record?.progress,
    r_content: record?.refusal,
    s_type: 0,
    refund: mayApply,
    refundAmtBtn: mayApply && !order.receivedAt,
    refundShowBtn: record ? 1 : 0,
    returnId: record?.id,
    returnOrderId: record?.id,
  } satisfies Partial<WireLine>
}

/** An order is in after-sale while all that is left of it is. Gives the request that speaks for it then. */
export function orderAfterSale(shop: Shop, order: Order): AfterSale | undefined {
  const records = keptLines(order).map((line) => afterSaleOf(shop, line))
  // A line without a request fails `isOpen`, so the answer is `undefined`. With no lines left
  // `every` is true, but `records[0]` is `undefined` too.
  return !order.closedAt && records.every(isOpen) ? records[0] : undefined
}

/** The head of an order knows few prompts, and takes every other for a refusal. */
export const orderPrompt = ({ progress }: AfterSale) =>
  PROMPTS[progress === PROGRESS.replaced || progress === PROGRESS.sentBack ? PROGRESS.approved : progress]

export const goodsView = (line: OrderLine): AfterSaleGoods => ({
  image: line.picture,
  p_name: line.title,
  size: line.size,
  p_price: money(line.price),
  num: line.quantity,
  proType: line.crossBorder ? 2 : 1,
})

export function returnAddress(shop: Shop, storeId: number | undefined): ReturnAddress {
  const { name, phone, address } = findStore(shop, storeId)
  return { name, phone, address: fullAddress(address) }
}

/**
 * The status follows from this record and not from the line's latest, so an old refused request
 * does not show 4 because a newer one is open.
 */
export function afterSaleRowView(shop: Shop, record: AfterSale): AfterSaleRecord {
  const { order, line } = subjectOf(shop, record)
  // `image` and `proType` are taken out because a row carries them as `imgurl` and `pro_type`; the
  // rest goes in unchanged.
  const { image, proType, ...goods } = goodsView(line)
  return {
    id: record.id,
    detailId: line.id,
    pid: line.goodsId,
    goodsId: line.goodsId,
    sNo: order.sNo,
    ...goods,
    imgurl: image,
    pro_type: proType,
    shop_id: line.storeId,
    shop_name: byId(shop.stores, line.storeId)?.name,
    prompt: PROMPTS[record.progress],
    re_type: record.kind,
    r_type: record.progress,
    r_status: lineStatus(order, line, record),
  }
}

/**
 * Serves both directions. The sender's name and phone are added by the caller, for goods sent back
 * only.
 */
const parcelView = ({ company, number, at }: Parcel) => ({
  express: company,
  express_num: number,
  add_data: dateTime(at),
})

export function afterSaleDetailView(shop: Shop, record: AfterSale): AfterSaleDetail {
  const { order, line } = subjectOf(shop, record)
  const { sentBack, replacement } = record
  // For cross-border goods this is the whole application, so `re_money` is the sum over its lines
  // while `p_price` is this record's part alone.
  const together = togetherWith(shop, record)
  // A store may pay less than was asked, so after a refund the line's own figure counts: asked
  // 9000 and paid 500 shows 500. Before that, and after a refusal, it is the amount asked for.
  const amountOf = (each: AfterSale) =>
    each.progress === PROGRESS.refunded || each.progress === PROGRESS.refundedAfterReturn
      ? (subjectOf(shop, each).line.refunded ?? 0)
      : each.amount
  return {
    goodsList: together.map((each) => goodsView(subjectOf(shop, each).line)),
    info: {
      type: record.progress,
      re_type: record.kind,
      r_content: record.refusal ?? '',
      p_name: line.title,
      r_sNo: order.sNo,
      re_time: dateTime(record.appliedAt),
      content: record.reason,
      re_photo: record.pictures,
      re_money: money(sum(together, amountOf)),
      p_price: money(amountOf(record)),
    },
    return_info: replacement && parcelView(replacement),
    send_info: sentBack && { ...parcelView(sentBack), name: sentBack.name, tel: sentBack.tel },
    store_info: returnAddress(shop, line.storeId),
    record: [],
  }
}
