import type { ApiEnvelope, Numeric } from '@/api'
import type { OrderPayInfo } from '@/api/checkout'
import { liesBelow } from '@/common/backRouting'
import { enveloped } from '@/common/irrevocably'
import { post } from '@/common/req/request'
import { followUser } from '@/common/session'
import { language } from '@/language'
import { showModal, toast } from '@/platform/feedback'
import { currentPage, navigateBack, preloadPage, redirectTo } from '@/platform/pages'
import { settingsOf } from '@/platform/pages/navigation'
import { storage } from '@/platform/storage'
import { splitQuery, withQuery, type Query, type QueryValues } from '@/platform/url'
import type { Route } from '@/routes'
import { store } from '@/store'
import { MY_PRESALES } from '../preSale/terms'
import { payTypeOf } from './methods'
import { isDoubtful, orderKey } from './doubts'
import { _check_order_status, type AskedKind, type OrderState } from './orderState'
import type { Bill, Creation, PayHost, Payment } from './payment'
import { preloadReceipt, showReceipt } from './receipt'

declare module '@/platform/storage' {
  interface StorageKeys {
    mch_id: Numeric
  }
}

/** Where each kind keeps its unpaid orders. */
export const UNPAID_LISTS = {
  GM: '/pagesE/order/myOrder?status=1',
  MS: '/pagesB/seckill/seckill_my?order_type=payment',
  IN: '/pagesB/integral/exchange?order_type=payment',
  PT: '/pagesA/group/groupOrder?status=1',
  PP: '/pagesA/group/groupOrder?status=1&a_type=1',
} as const

const WALLET_RECEIPTS = { GM: {}, MS: { is_ms: true }, IN: { is_jifen: true } }

const routeOf = (list: string) => splitQuery(list).path as Route
const ORDER_LISTS = [...Object.values(UNPAID_LISTS), MY_PRESALES].map(routeOf)

/** Replaces the page with a list of orders, opened on the unpaid ones. */
export async function toUnpaid(list: string) {
  store.SET_STATUS(1)
  // The one that lies below may show others.
  if (liesBelow(routeOf(list))) await navigateBack()
  return redirectTo(list)
}

/** Whether the buyer wants to see the order that was not paid. */
export async function promptFailure({ page }: Payment) {
  const { hint, payFail } = language.showModal
  return (await showModal({ title: hint, content: payFail }, page)).confirm
}

export async function _pay_fail(pay: Payment, list: string = UNPAID_LISTS.GM) {
  await ((await promptFailure(pay)) ? toUnpaid(list) : navigateBack())
}

/** The group buy's prompt, which lets the buyer stay. */
export async function _pay_fail_pt(pay: Payment) {
  if (await promptFailure(pay)) await toUnpaid(UNPAID_LISTS.PT)
}

/** Tells the server that an order's page was left. The query is that of the page: it marks a group buy. */
export function leaveNotice({ total }: Payment, { order_id, sNo }: Bill, { returnR, canshu, a_type }: Query = {}) {
  const fields = { order_list: JSON.stringify({ total, order_id, sNo }), price: total }
  if (returnR === '1' && a_type === '1') return post('app/pthd_groupbuy/goGroupLeaveSettlement', fields, 'm')
  if (returnR !== '1' || canshu) return post('app/order/leave_Settlement', fields)
  return post('app/groupbuy/goGroupLeaveSettlement', fields, 'm')
}

/** When a page has closed: its unpaid order keeps the coupon and counts for the buyer's limit, who may not know of it. */
export async function tellIfUnpaid({ host, state }: Payment) {
  if (!host.list || state !== 'idle' || isDoubtful(host.key?.())) return
  const isSameUser = followUser()
  // The page that replaces this one, or the sign-in that has closed it, comes right after.
  await Promise.resolve()
  const landed = currentPage()
  if (!isSameUser() || ORDER_LISTS.some((route) => route === landed?.route)) return
  const standing = await host.verify?.()
  if (standing?.state === 'unpaid' && landed?.isTop)
    toast(`订单未支付，可在“${settingsOf(routeOf(host.list)).title}”中支付`, 3000)
}

/** In the place of where an order's page was opened from. */
export const BY_RELOAD = 'RELOAD'

/** The page that pays an earlier order, given the type that its list names. */
export const paymentOf = ({ order_id }: Bill, ordertype = 'GM') =>
  withQuery('/pagesE/order/order_payment', { order_id, showPay: true, ordertype, type: BY_RELOAD })

/** How an order is remembered and asked about. */
export const orderMemory = (pay: Payment, ordertype?: AskedKind) => ({
  key: () => orderKey(pay.order?.order_id, pay.part === 'deposit' || pay.part === 'balance' ? pay.part : undefined),
  verify: () => _check_order_status(pay.order?.order_id, ordertype),
})

/** Replaces the page with an order's detail, which shows why it cannot be paid and what can be done instead. */
export const toDetail = ({ order }: Payment, query?: QueryValues) =>
  redirectTo('/pagesE/order/order', { order_id: order?.order_id, ...query })

/** How an order is asked about and how its payment ends, for ordinary goods, a flash sale or points goods. */
export function orderEndings(pay: Payment, kind: keyof typeof WALLET_RECEIPTS = 'GM') {
  const list = UNPAID_LISTS[kind]
  const payFail = () => _pay_fail(pay, list)
  return {
    ...orderMemory(pay),
    paySuccess: (road) => showReceipt(JSON.stringify(pay.order), road === 'wallet' ? WALLET_RECEIPTS[kind] : {}),
    payFail,
    walletCancel: payFail,
    unconfirmed: () => toUnpaid(list),
    closed: () => toDetail(pay),
    list,
  } satisfies PayHost
}

/** Reads the answer of `app/order/payment` and its like. After code 432 the buyer may try again. */
export function createdBy(answer: ApiEnvelope<OrderPayInfo> & { status?: Numeric; err?: string }): Creation {
  const { code, status, err, message, msg, data } = enveloped(answer)
  if (code !== 200 && Number(status) !== 1) return { refusal: err || message || msg, leave: code !== 432 }
  return data?.sNo ? { order: { ...data, sNo: data.sNo }, total: data.total } : { refusal: err, leave: true }
}

const DEPOSIT_PAID = '/pagesC/bond/success'

/** A store's deposit, for the amount in `pay.total`. It has no order to ask about: `verify` says whether it is paid. */
export function depositSteps(pay: Payment, verify: () => Promise<OrderState>) {
  async function _getPayOrderInfo2(pwd: string): Promise<Creation> {
    const payType = payTypeOf(pay.way) || 'wallet_pay'
    const fields = { mch_id: storage.get('mch_id'), money: pay.total, pwd, payType, shippingType: 1 } as const
    const { code, message, data } = enveloped(await post('mch/promise/payment', fields))
    if (code !== 200) return { refusal: message, leave: code !== 999 }
    if (!data?.orderNo && !pwd) return { refusal: undefined }
    return { order: { total: data?.total, sNo: data?.orderNo ?? '', order_id: data?.orderId } }
  }

  pay.payTitle = '保证金'
  preloadReceipt(pay.page)
  preloadPage(pay.page, DEPOSIT_PAID)
  return {
    create: () => _getPayOrderInfo2(''),
    orderFromWallet: _getPayOrderInfo2,
    key: () => `deposit:${storage.get('mch_id')}`,
    verify: async () => ({ state: await verify() }),
    paySuccess: (road) =>
      road === 'sheet' ? showReceipt(JSON.stringify(pay.order)) : redirectTo(DEPOSIT_PAID, { str: true }),
    payFail: () => _pay_fail(pay),
    leaveNotice: (order) => leaveNotice(pay, order),
    texts: { waiting: language.showLoading.axiospaying, shortfall: '余额不足以支付保证金' },
    walletSuccess: { text: language.tolvapay.paySuccess, ms: 2000 },
  } satisfies PayHost
}
