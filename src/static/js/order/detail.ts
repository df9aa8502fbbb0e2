// What the detail of an order says, from its record alone.
import type { Numeric } from '@/api'
import type { OrderDetail, OrderLine } from '@/api/orders'
import { deadlineAt, splitSeconds, type Deadline } from '@/common/countdown'
import { GMTConvert } from '@/common/dates'
import { isRate, priceOfOne, tenthsOf } from '@/common/money'
import { is, isSet } from '@/common/values'
import { language } from '@/language'
import { costsPoints, isCrossBorder, withPoints, type Cost } from './codes'
import { detailState } from './statusText'

/**
 * With every field optional, these functions also accept an empty object, for which the header has
 * an empty title and no notes.
 */
export type ShownOrder = Partial<OrderDetail>

const texts = language.order.order

export interface OrderHeader {
  title: string
  notes: string[]
  /** When the first parcel left. */
  sentAt?: string
  toCollect?: boolean
}

/**
 * Prompts at status 4 that are no refusal. Any other prompt brings the reason along as a note.
 */
const NOT_REFUSED = ['审核中', '审核通过', '退货完成', '已退款']
const UNKNOWN_STATE = 6
/**
 * Maps `declareStatus` to a place in `texts.importState`. Place 0 is a real text, so the lookup
 * needs `??`; with `||` a status of 3 would read as unknown.
 */
const CUSTOMS_NOTE_AT: Record<string, number> = { 0: 4, 1: 5, 2: 4, 3: 0 }

/**
 * Cross-border orders report on customs and ignore their parcels. Otherwise no parcel gives a
 * general text, several give their count, and a single one gives its first listed event. A single
 * parcel without events gives no note.
 */
function parcelNews({ logistics, omsg, declareStatus }: ShownOrder): string | undefined {
  if (isCrossBorder(omsg?.proType)) return texts.importState[CUSTOMS_NOTE_AT[String(declareStatus)] ?? UNKNOWN_STATE]
  if (!logistics?.length) return texts.logistics[3]
  if (logistics.length > 1) return `${texts.logistics[1]}${logistics.length}${texts.logistics[2]}`
  const latest = logistics[0]?.list?.[0]
  return latest && `${texts.logistics[0]}: ${latest.context ?? ''}`
}

function statusNote(order: ShownOrder): string | undefined {
  const { status, omsg, hand_del } = order
  const { prompt = '', content, re_type } = order.list?.[0] ?? {}
  if (is(status, 2)) return parcelNews(order)
  // An empty `content` needs the fallback too, hence `||`.
  if (is(status, 4)) return NOT_REFUSED.includes(prompt) ? undefined : `${texts.Reasons}：${content || '暂无！'}`
  // Only a closed order whose first line has `re_type` 0 says why it closed: `hand_del` 1 means
  // cancelled, 0 means timed out.
  if (is(status, 6) && is(re_type, 0) && is(hand_del, 0, 1))
    return is(hand_del, 1) ? texts.order_cancel : texts.Order_timeout
  if (!is(status, 1)) return undefined
  if (!isCrossBorder(omsg?.proType)) return texts.importState[2]
  // The states -1 to 4 sit at places 0 to 5, so `wState` 0 reads place 1. Anything else, such as
  // 9, gets the text for an unknown state.
  return texts.importState[is(omsg?.wState, -1, 0, 1, 2, 3, 4) ? Number(omsg?.wState) + 1 : UNKNOWN_STATE]
}

export function headerOf(order: ShownOrder): OrderHeader {
  const { status, omsg } = order
  // Returning early keeps parcel news and the sending time away from an order that the buyer
  // collects.
  if (is(status, 2) && is(order.self_lifting, 1))
    return { title: '待提货', notes: ['请凭提取码到店提货'], toCollect: true }
  const crossBorder = isCrossBorder(omsg?.proType)
  // The server's reason is shown only for `wState` -1 or 0. It stands before the general note,
  // which still follows.
  const failure = crossBorder && is(status, 1, 2) && is(omsg?.wState, -1, 0) ? order.failReason : undefined
  return {
    title: is(status, 4) ? (order.list?.[0]?.prompt ?? '') : detailState(status),
    notes: [failure, statusNote(order)].flatMap((note) => note || []),
    sentAt: is(status, 2) && !crossBorder ? order.logistics?.[0]?.deliver_time : undefined,
  }
}

/** Whether the receipt will be confirmed by itself. */
export const lefttimeB = ({ self_lifting, status, sale_type, omsg, declareStatus }: ShownOrder) =>
  !is(self_lifting, 1) && is(status, 2) && is(sale_type, 0) && (!isCrossBorder(omsg?.proType) || is(declareStatus, 1))

/**
 * Minutes are dropped, not rounded: 53.9 hours left read as 2 days and 5 hours.
 */
export function autoReceiptText(secondsLeft: number) {
  const { days, hours } = splitSeconds(secondsLeft)
  return `剩余${days}天${hours}小时自动确认收货`
}

/**
 * There is no place for days in this text, so they are added to the hours: 90000 seconds give 25
 * hours, 0 minutes and 0 seconds.
 */
export function closingText(secondsLeft: number) {
  const { days, hours, minutes, seconds } = splitSeconds(secondsLeft)
  return `${days * 24 + hours}${texts.Time}${minutes}${texts.branch}${seconds}${texts.second}`
}

const joinsGroup = ({ status, pttype }: ShownOrder) => is(status, 0) && pttype === 'cantuan'

/** When an unpaid order closes, if it does so by time. */
export function closingTime(order: ShownOrder): Deadline | undefined {
  const { status, otype, add_time, order_failure, gstatus } = order
  const placed = deadlineAt(add_time)
  // `order_failure` is in minutes. A null would become 0 in `Number` and close the order at once,
  // so it is turned into NaN and caught below.
  const own = placed + Number(order_failure ?? NaN) * 60_000
  if (!is(status, 0) || otype === 'JP' || !placed || Number.isNaN(own)) return undefined
  if (!joinsGroup(order)) return own
  // While the group is open, the earlier end counts: with 30 minutes to pay and a group that ends
  // after 10, the order closes after 10. An unusable `endtime` leaves the order's own time. In
  // other group states there is no countdown, and `groupOverText` speaks for states 2 and 3.
  return is(gstatus?.ptstatus, 1) ? Math.min(own, deadlineAt(gstatus?.endtime) || own) : undefined
}

/** For an unpaid order whose group has succeeded or failed without it. */
export const groupOverText = (order: ShownOrder) =>
  joinsGroup(order) && is(order.gstatus?.ptstatus, 2, 3)
    ? language.toasts.order.axios[Number(order.gstatus?.ptstatus) - 2]
    : undefined

/** Group buys, bargains and auctions have one price for all their goods. */
function specialPrice({ otype, status, product_total, omsg, jp }: ShownOrder): Cost | undefined {
  // Only while unpaid; afterwards these orders fall back to the price of the line.
  if ((otype === 'pt' || otype === 'PP') && is(status, 0)) return { money: product_total }
  if (otype === 'KJ') return { money: omsg?.spz_price }
  return otype === 'JP' ? { money: jp?.jp_price } : undefined
}

export function detailLineCost(order: ShownOrder, { p_price, after_discount, num }: OrderLine): Cost {
  const special = specialPrice(order)
  // The special price covers all pieces, so it is divided by `num`: 18 for 2 pieces gives 9.00. A
  // missing price is passed on as it is, not divided.
  if (special) return { money: special.money && priceOfOne(special.money, num) }
  return costsPoints(order.otype) ? withPoints(p_price, after_discount) : { money: p_price }
}

export type LineAction = 'refund' | 'viewAfterSale' | 'afterSale' | 'afterSaleDone' | 'review'

/**
 * A cross-border line can only be reviewed here, since the four after-sale offers are domestic.
 */
export function lineActions(order: ShownOrder, line: OrderLine): { action: LineAction; label: string }[] {
  const { r_status, comments_type } = line
  const domestic = !isCrossBorder(order.omsg?.proType)
  const reviewable = !order.sNo?.includes('KJ') && order.otype !== 'JP' && !is(r_status, 7)
  // Each offer holds its action, the place of its label in `texts.button`, and its condition. The
  // order is the order on screen. Both review entries share one action, and `comments_type`
  // decides between the first review and an added one.
  const offers: [LineAction, number, boolean][] = [
    ['refund', 0, domestic && isSet(line.refundAmtBtn) && is(r_status, 1, 2, 12)],
    ['viewAfterSale', 4, domestic && isSet(line.refundShowBtn)],
    ['afterSale', 1, domestic && isSet(line.refund) && is(r_status, 5)],
    ['afterSaleDone', 5, domestic && !is(line.s_type, 1) && is(r_status, 7) && !is(order.status, 7)],
    ['review', 2, reviewable && is(comments_type, 1)],
    ['review', 3, reviewable && is(comments_type, 2)],
  ]
  return offers.flatMap(([action, at, shown]) => (shown ? { action, label: texts.button[at] ?? '' } : []))
}

export interface AmountRow extends Cost {
  label: string | undefined
  /** Stands behind the amount, or in its place. */
  text?: string
}

/**
 * Orders of these types get neither the coupon row nor the row for other discounts.
 */
const OWN_PRICES = ['JP', 'KJ', 'pt', 'PP', 'MS', 'PM', 'vipzs', 'VIP']

const fracture = (rate: Numeric | undefined) => `${tenthsOf(rate)}${texts.fracture}`

/**
 * Lets a row be written as `condition && row`. The condition has to be a real boolean, which is
 * why some below start with `!!`.
 */
const rowsOf = (...rows: (AmountRow | false)[]) => rows.flatMap((row) => row || [])

function discountRows(order: ShownOrder): AmountRow[] {
  const { coupon_price, coupon_name, discount_type, comm_discount, grade_rate } = order
  // An empty type must count as GM as well, which `??` would not do.
  const otype = order.otype || 'GM'
  const { Discount } = texts
  if (otype === 'GM' || otype === 'VI')
    return rowsOf(
      Number(coupon_price) > 0 && { label: Discount[0], money: coupon_price },
      !!discount_type && { label: discount_type + Discount[1], money: order.preferential_amount ?? 0 },
    )

  // `comm_discount` serves two ends: exactly 1 allows the coupon rows, while a value that passes
  // `isRate`, such as 0.85, is shown as 8.5折.
  const plainPrice = !is(order.list?.[0]?.is_distribution, 1) && is(comm_discount, 1) && !OWN_PRICES.includes(otype)
  return rowsOf(
    plainPrice && { label: Discount[3], money: coupon_price ?? 0, text: coupon_name === '(0折)' ? '' : coupon_name },
    isRate(comm_discount) && otype !== 'MS' && { label: Discount[4], text: fracture(comm_discount) },
    isRate(grade_rate) && !['vipzs', 'VIP', 'MS'].includes(otype) && { label: Discount[5], text: fracture(grade_rate) },
    plainPrice && { label: Discount[6], text: order.coupon_activity_name },
  )
}

/** An order of several stores has a note for each. */
const noteOf = ({ remarks }: ShownOrder) =>
  remarks && typeof remarks === 'object' ? Object.values(remarks).filter(Boolean).join('；') : (remarks ?? '')

const costOf = ({ otype, allow }: ShownOrder, money: Numeric | undefined): Cost =>
  costsPoints(otype) ? withPoints(money, allow) : { money }

/** From the goods' total to the order's. */
export function amountRows(order: ShownOrder): AmountRow[] {
  // A special price replaces only the goods' total in the first row. The last row still comes from
  // `z_price`, so the rows need not add up by themselves.
  const { omsg } = order
  return rowsOf(
    { label: texts.total, ...(specialPrice(order) ?? costOf(order, order.product_total)) },
    ...discountRows(order),
    order.otype !== 'VI' && { label: texts.freight, money: order.z_freight ?? 0 },
    isCrossBorder(omsg?.proType) && { label: texts.tariffs, money: omsg?.totalTaxation ?? 0 },
    !!noteOf(order) && { label: texts.Order_notes, text: noteOf(order) },
    { label: texts.order_total, ...costOf(order, order.z_price) },
  )
}

/** Closed orders may have been paid, and then have a time of payment. */
export const paidRows = (order: ShownOrder): AmountRow[] =>
  is(order.status, 0, 6, 7) && !order.omsg?.pay_time
    ? []
    : [{ label: texts.Actual_payment, ...costOf(order, order.z_price) }]

/**
 * A Map, because a plain object would also find inherited names: the code `constructor` would give
 * a function instead of nothing.
 */
const PAY_NAMES = new Map([
  ['pc_icbc', '工行支付'],
  ['ali_icbc', '工行支付'],
  ['wx_icbc', '工行支付'],
  ['consumer_pay', '优惠卷'],
  ['tt_alipay', '头条支付宝APP支付'],
  ['wap_unionpay', '中国银联手机支付'],
  ['app_wechat', '微信APP支付'],
  ['mini_wechat', '微信小程序支付'],
  ['jsapi_wechat', '微信公众号支付'],
  ['alipay_minipay', '支付宝小程序'],
  ['alipay_mobile', '支付宝WAP'],
  ['pc_wechat', '微信二维码支付'],
  ['pc_alipay', '支付宝二维码支付'],
  ['pc_alipay_page', '支付宝二维码支付'],
  ['H5_wechat', '手机H5微信支付'],
  ['alipay', '支付宝手机支付'],
  ['baidu_pay', '百度小程序支付'],
  ['wallet_pay', '钱包支付'],
])

export const payType = (code: string | undefined) => PAY_NAMES.get(code ?? '') ?? ''

type Fact = [label: string, value: string | undefined]

/**
 * The order number and the time of ordering lead even when they are undefined. The other facts are
 * added only once their time is known, and the way of paying depends on `pay_time`, not on `pay`.
 */
export function factsOf({ sNo, add_time, omsg }: ShownOrder): Fact[] {
  const { pay, pay_time, sendTime, arrive_time } = omsg ?? {}
  const facts: Fact[] = [
    [texts.order_number, sNo],
    [texts.Order_time, add_time],
  ]
  if (pay_time) facts.push(['支付方式', payType(pay)], ['付款时间', GMTConvert(pay_time)])
  if (sendTime) facts.push(['发货时间', GMTConvert(sendTime)])
  if (arrive_time) facts.push(['收货时间', GMTConvert(arrive_time)])
  return facts
}
