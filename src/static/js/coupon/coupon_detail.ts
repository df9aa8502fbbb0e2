// The checkout of an exchange coupon. Unlike the engine, it can pay one order partly from the wallet and partly by a sheet.
import { markRaw } from 'vue'
import type { Numeric, Sparse } from '@/api'
import type { SettlementLine, SettlementResult } from '@/api/checkout'
import { guard, quietly, tellRefusal, unanswered } from '@/common/guard'
import { irrevocably } from '@/common/irrevocably'
import { createLoader } from '@/common/loader'
import { formatCents, toCents } from '@/common/money'
import { get, post } from '@/common/req/request'
import { recordOf } from '@/common/values'
import { language } from '@/language'
import { showModal, toast, withLoading } from '@/platform/feedback'
import { HOME, navigateBack, navigateTo, redirectTo, switchTab, whileBackWaits, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { createKeypad } from '@/static/js/pay/keypad'
import { payTypeOf, type PayChoiceKey } from '@/static/js/pay/methods'
import { _check_order_status } from '@/static/js/pay/orderState'
import type { Bill } from '@/static/js/pay/payment'
import { showReceipt } from '@/static/js/pay/receipt'
import { askPayParams, openSheet, PAY_TYPES, providerOf, UNCONFIRMED_PAYMENT } from '@/static/js/pay/sheet'
import { createdBy } from '@/static/js/pay/steps'
import { store } from '@/store'
import { mostFromWallet, split, totalOf } from './amounts'

const ORDER_KEPT = 112
const MY_ORDERS = '/pagesE/order/myOrder'
const { Tips } = language.coupon

export const exchangeState = () => ({
  /** The coupon's product and member level, as the list of coupons left them. */
  order_list1: storage.get('order_list'),
  level: storage.get('level'),
  order_no: '',
  loader: createLoader(),
  /** Once the order exists it is the order's, and changes no more. */
  settled: {} as Sparse<SettlementResult<SettlementLine>>,
  /** In cents, like the next two. */
  total: 0,
  balance: 0,
  /** What the wallet has paid already. */
  walletPaid: 0,
  password_status: false,
  useWallte: false,
  /** The wallet's part, as typed. */
  value: '',
  way: undefined as PayChoiceKey | undefined,
  keypad: markRaw(createKeypad({ endTime: '' })),
  order: undefined as Bill | undefined,
  /** The order is paid, or may be: this page sends nothing more for it. */
  ended: false,
  fastTap: true,
})

export type ExchangePage = ReturnType<typeof exchangeState> & { $page: Page }

export const lineOf = ({ settled }: ExchangePage): Partial<SettlementLine> => settled.products?.[0]?.list?.[0] ?? {}

export const addressOf = ({ settled }: ExchangePage) => recordOf(settled.address)

/** What is still to be taken from the wallet, and what is left for a sheet. */
export function amountsOf({ total, balance, walletPaid, useWallte, value }: ExchangePage) {
  return walletPaid ? { wallet: 0, remainder: total - walletPaid } : split(total, balance, useWallte ? value : '')
}

export const fillWalletPart = (page: ExchangePage) =>
  (page.value = String(mostFromWallet(page.total, page.balance) / 100))

export async function settle(page: ExchangePage) {
  const address_id: Numeric = store.address_id === 'undefined' ? '' : store.address_id
  const fields = { auction_id: store.bindding_num, grade_l: page.level, address_id, product: page.order_list1 }
  const answer = await page.loader.run(
    async () => {
      const answer = await get('app/order/Settlement', fields)
      // Without a price the page would offer a free exchange.
      return answer.data?.products_total == null
        ? { code: 0, message: answer.code === 200 ? answer.msg : answer.message }
        : answer
    },
    (settled = {}) => {
      if (page.order) return
      const freightChanged = toCents(settled.freight) !== toCents(page.settled.freight)
      Object.assign(page, { settled, total: totalOf(settled), balance: toCents(settled.user_money) })
      page.password_status = !!Number(settled.password_status)
      store.address_id_def ||= addressOf(page)?.id ?? ''
      if ((freightChanged && page.balance > page.total) || amountsOf(page).wallet < toCents(page.value))
        fillWalletPart(page)
    },
  )
  if (page.total < 0 && !page.ended) {
    page.ended = true
    toast(Tips[18])
    await page.$page.conclude(0, navigateBack)
  }
  return answer
}

/** With its order made the page is not priced again, and would never learn of a password that was set since. */
export async function show(page: ExchangePage) {
  if (!page.order) await settle(page)
  else if (!page.password_status) {
    const answer = await quietly(() => post('app/user/set'))
    page.password_status = !!Number(answer?.data?.password_status)
  }
}

export function _pay_style(page: ExchangePage) {
  return guard(page, async () => {
    const { loader } = page
    if (page.ended || (!page.order && (!loader.loaded || loader.loading || loader.failure))) return
    if (!addressOf(page)) return toast(Tips[6])
    if (!(await isPayable(page))) return

    const shown = page.total
    const order = page.order ?? (await createOrder(page))
    if (!order || (page.total !== shown && !(await isPayable(page)))) return
    if (!page.total) return finish(page, order, 0, '0.00')
    if (amountsOf(page).wallet && !(await payFromWallet(page, order))) return
    if (amountsOf(page).remainder) return pay_wx(page, order)
    toast(Tips[3], 1000)
    await finish(page, order, 1000, page.total / 100)
  })
}

/** Whether the chosen ways can pay the total. If not, it says why. */
async function isPayable(page: ExchangePage) {
  const { wallet, remainder } = amountsOf(page)
  if (wallet && !page.password_status) {
    const { confirm } = await showModal({ title: Tips[5], content: Tips[7] }, page.$page)
    if (confirm) await navigateTo('/pagesB/setUp/payment')
    return false
  }
  const uncovered = remainder > 0 && !page.way && (wallet ? Tips[8] : Tips[1])
  const hindrance = uncovered || (wallet > 0 && !page.keypad.enterless ? Tips[12] : '')
  toast(hindrance)
  return !hindrance
}

async function createOrder(page: ExchangePage) {
  const pay_type = page.total && page.way ? payTypeOf(page.way) : undefined
  const fields = { address_id: addressOf(page)?.id, grade_l: page.level, product: page.order_list1, pay_type } as const
  const create = () => withLoading(Tips[10], () => post('app/order/payment', fields))
  const answer = await irrevocably(page.$page, create, () => settle(page))
  const creation = answer && createdBy(answer)
  if (creation && 'refusal' in creation) toast(answer.err || creation.refusal || Tips[2])
  if (!creation || 'refusal' in creation) return undefined
  if (creation.total != null) page.total = toCents(creation.total)
  return (page.order = creation.order)
}

/** Resolves with whether the wallet has paid its part. Every other end is told here. */
async function payFromWallet(page: ExchangePage, order: Bill) {
  const { wallet } = amountsOf(page)
  const entry = await page.keypad.ask().catch(unanswered)
  if (!entry) toast(Tips[13], 1000)
  if (entry === 'cancelled') await _payFail(page)
  if (typeof entry !== 'object' || page.$page.closed) return false

  const fields = { address_id: addressOf(page)?.id, order_list: JSON.stringify(order), payment_money: wallet / 100 }
  const pay = () => post('app/pay/wallet_pay', { type: 'wallet_pay', ...fields }, 'both')
  const answer = await withLoading(language.showLoading.paying1, () => whileBackWaits(pay)).catch(unanswered)
  if (answer?.code === 200) {
    page.walletPaid = wallet
    return true
  }

  page.ended = true
  const kept = answer?.code === ORDER_KEPT
  await showModal({ title: Tips[5], content: kept ? Tips[15] : Tips[16], showCancel: false }, page.$page)
  await (kept ? redirectTo(MY_ORDERS) : switchTab(HOME))
  return false
}

async function pay_wx(page: ExchangePage, order: Bill) {
  const provider = providerOf(page.way)
  const order_list = JSON.stringify(order)
  const bill = { order_list, title: lineOf(page).product_title, total: formatCents(amountsOf(page).remainder) }
  const ask = () => askPayParams({ ...bill, type: PAY_TYPES[provider], type_: 'KJ', bargain_order_no: page.order_no })
  const params = await withLoading(Tips[10], ask).catch(unanswered)
  if (!params) return _payFail(page)
  if ('refusal' in params) return tellRefusal(params.refusal)

  const outcome = await openSheet(page.$page, provider, params.orderInfo)
  const state = outcome === 'unknown' ? await askState(order) : outcome
  if (state !== 'paid' && state !== 'unknown') return _payFail(page)

  page.ended = true
  if (state === 'unknown') {
    toast(UNCONFIRMED_PAYMENT, 3000)
    return page.$page.conclude(1500, () => redirectTo(MY_ORDERS))
  }
  toast(Tips[3], 1000)
  store.payRes = order_list
  await page.$page.conclude(1000, () => showReceipt(order_list))
}

async function askState({ order_id = '' }: Bill) {
  const ask = () => whileBackWaits(() => quietly(() => _check_order_status(order_id)))
  return (await withLoading(language.showLoading.waiting, ask))?.state ?? 'unknown'
}

function finish(page: ExchangePage, order: Bill, ms: number, payment_money: Numeric) {
  page.ended = true
  store.payRes = JSON.stringify(order)
  return page.$page.conclude(ms, () => redirectTo('/pagesE/pay/payResult', { payment_money, sNo: order.sNo }))
}

async function _payFail({ $page }: ExchangePage) {
  const { confirm } = await showModal({ title: Tips[5], content: Tips[4] }, $page)
  await (confirm ? redirectTo(MY_ORDERS) : switchTab(HOME))
}
