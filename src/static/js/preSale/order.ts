/*
 * Loads one presale order into its page and derives from it what the page shows: title, amounts,
 * store groups, line buttons and the moment the countdown runs to. `_axios` stores the fresh order
 * first, then sets the window flag and the countdown from it. The remaining functions take an
 * order and return values without touching the page; the title and the countdown both rest on
 * `duePart`.
 */
import type { PresaleLine, PresaleOrder } from '@/api/presale'
import { deadlineAt, type Deadline } from '@/common/countdown'
import type { Loader } from '@/common/loader'
import { formatCents, toCents } from '@/common/money'
import { postDirect } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { is, isSet, listOf } from '@/common/values'
import { language } from '@/language'
import type { Page } from '@/platform/pages'
import { toldIfRefused } from '@/static/js/order/order'
import { amountRows, headerOf, type AmountRow, type LineAction } from '../order/detail'
import { awaitsBalanceWindow, closesAt, DUE_TEXTS, duePart, mayOweBalance, takesDeposit } from './terms'

export { _after } from '../order/order'
export { duePart } from './terms'

export interface PresaleOrderPage {
  $page: Page
  loader: Loader
  order: PresaleOrder
  /** The balance window had not opened at the last load. */
  start_pre: boolean
  setCountDown(deadline?: Deadline): void
}

export async function _axios(page: PresaleOrderPage) {
  const fields = { access_id: sessionToken(), order_id: page.$page.query.order_id ?? '', type: 'PS' } as const
  const answer = await page.loader.run(
    () => postDirect('app/order/order_details', fields),
    (detail = {}) => {
      // A presale shows nothing of the customs.
      page.order = {
        ...detail,
        omsg: { ...detail.omsg, proType: undefined },
        list: listOf(detail.list),
      } as PresaleOrder
      // Has to follow the assignment above: this flag and the countdown below read the new
      // `page.order`, and would otherwise tell the state of the previous load.
      page.start_pre = awaitsBalanceWindow(page.order.sellInfo)
      // Called on each successful load, with undefined for an order that is no longer unpaid.
      page.setCountDown(nextTurn(page.order))
    },
  )
  return toldIfRefused(page, answer)
}

/** When an order closes whose first payment has not been made. */
export const closingTime = (order: PresaleOrder) =>
  ['deposit', 'all'].includes(duePart(order) ?? '') ? closesAt(order) : undefined

/**
 * While a deposit or a full payment is due, the turn is the closing of the order. Where the
 * balance may be due, it is the balance window's opening, then its end: with a window from 08:00
 * to 12:00 it gives 08:00 at 07:59 and 12:00 at 09:00.
 */
function nextTurn(order: PresaleOrder) {
  const { startTime, endTime } = order.sellInfo ?? {}
  if (!mayOweBalance(duePart(order))) return closingTime(order)
  return deadlineAt(awaitsBalanceWindow(order.sellInfo) ? startTime : endTime) || undefined
}

export function presaleHeader(order: PresaleOrder) {
  const part = duePart(order)
  // Spreading undefined adds nothing, so an order that owes no known part keeps what `headerOf`
  // gave.
  return { ...headerOf(order), ...(part && { title: DUE_TEXTS[part] }) }
}

/** In the order of their first lines. */
export function storesOf({ list = [] }: PresaleOrder) {
  // Ids are compared as text, so 5 and '5' are one store.
  const ofStore = ({ shop_id }: PresaleLine) => list.filter((line) => String(line.shop_id) === String(shop_id))
  return list.filter((line) => ofStore(line)[0] === line).map((store) => ({ ...store, list: ofStore(store) }))
}

export function presaleAmounts(order: PresaleOrder): AmountRow[] {
  const { sellInfo } = order
  if (!takesDeposit(sellInfo)) return amountRows(order)
  const deposit = { label: language.goods.goods.deposit, money: sellInfo?.deposit ?? 0 }
  // Until it is paid, `z_price` may be only the part that is due.
  const z_price = is(order.status, 0)
    ? formatCents(toCents(sellInfo?.deposit) + toCents(sellInfo?.total))
    : order.z_price
  // The reckoned `z_price` goes in through a copy, which leaves the order itself unchanged. An
  // unpaid deposit of 50.00 with a total of 168 counts as 21800 cents.
  return [...amountRows({ ...order, z_price }), deposit, { label: '需付尾款', money: sellInfo?.total ?? 0 }]
}

export function lineActions(order: PresaleOrder, line: PresaleLine): { action: LineAction; label: string }[] {
  const [refund, afterSale, review, addReview, view, done] = language.order.order.button
  const { r_status, comments_type } = line
  const first = order.list?.[0]
  // An order without `sNo` passes the first test, since `!undefined` is true.
  const reviewable = !order.sNo?.includes('KJ') && order.otype !== 'JP' && !is(r_status, 7)
  const offers: [LineAction, string, boolean][] = [
    ['refund', refund, isSet(line.refund) && is(r_status, 0, 1, 2, 12) && !is(order.status, 0)],
    ['viewAfterSale', view, isSet(first?.refundShowBtn)],
    ['afterSale', afterSale, isSet(first?.refund) && is(r_status, 5)],
    ['afterSaleDone', done, !is(line.s_type, 1) && is(r_status, 7) && !is(order.status, 7)],
    ['review', is(comments_type, 1) ? review : addReview, reviewable && is(comments_type, 1, 2)],
  ]
  // The buttons keep the order of the table above.
  return offers.filter(([, , shown]) => shown).map(([action, label]) => ({ action, label }))
}
