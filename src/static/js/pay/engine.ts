import { guard, quietly, tellRefusal } from '@/common/guard'
import { enveloped } from '@/common/irrevocably'
import { toCents } from '@/common/money'
import { post } from '@/common/req/request'
import { language } from '@/language'
import { NO_CONNECTION, showModal, toast, withLoading } from '@/platform/feedback'
import { TransportError } from '@/platform/http'
import { navigateBack, navigateTo, whileBackWaits } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { handToMiniProgram, sheetParams } from './params'
import { setTotal, type Bill, type Creation, type Payment, type Road } from './payment'
import { openSheet, providerOf, UNCONFIRMED_PAYMENT } from './sheet'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The product of the direct purchase that is being confirmed. */
    goodsInfo: string
    bargain: unknown
  }
}

const { showLoading, showModal: prompts, tolvapay, toasts } = language

/** The submit of every paying page. It settles when the payment has ended, keypad, prompt and ending included. */
export function order_pay(pay: Payment) {
  return guard(pay, async () => {
    if (pay.state === 'paid') return
    if (pay.state === 'unknown' && !(await turnsOutUnpaid(pay))) return
    if (pay.host.ready?.() === false) return

    if (pay.way === 'balance' && !(await hasPassword(pay))) return
    if (pay.way === 'balance' && pay.host.orderFromWallet) return payFromWallet(pay)
    const order = pay.order ?? (await createOrder(pay))
    if (!order) return
    // An order of nothing is confirmed with the payment password, whatever way is chosen.
    if (pay.way !== 'balance' && (pay.total > 0 || !pay.host.wallet)) return clientTransferPay(pay, order)
    if (await hasPassword(pay)) await payFromWallet(pay)
  })
}

/** When the page closes. */
export function leave({ payForApp, order, host }: Payment) {
  if (payForApp) return
  storage.remove('goodsInfo', 'bargain', 'chooseAddress')
  if (order?.order_id) void quietly(async () => host.leaveNotice?.(order))
  store.SET_ORDER_ID('')
}

const waiting = <T>(pay: Payment, work: () => Promise<T>) =>
  withLoading(pay.host.texts?.waiting ?? showLoading.waiting, work)

async function createOrder(pay: Payment) {
  const creation = await waiting(pay, () => whileBackWaits(async () => pay.host.create?.()))
  return creation && keep(pay, creation)
}

async function keep(pay: Payment, creation: Creation): Promise<Bill | undefined> {
  if ('order' in creation) {
    pay.order = creation.order
    store.SET_ORDER_ID(creation.order.order_id ?? '')
    if (creation.total != null) setTotal(pay, creation.total)
    return creation.order
  }
  toast(creation.refusal || toasts.orderDetailsr.tolvaPayThree[2])
  if (creation.leave) await pay.page.after(1500, navigateBack)
  return undefined
}

async function hasPassword(pay: Payment) {
  // With its order made the page may not be priced again, and would never learn of a password that was set since.
  if (!pay.password_status && pay.order) {
    const { data } = await waiting(pay, () => post('app/user/set'))
    pay.password_status = !!Number(data?.password_status)
  }
  if (pay.password_status) return true
  const { confirm } = await showModal({ title: prompts.hint, content: prompts.mima }, pay.page)
  if (confirm) await navigateTo('/pagesB/setUp/payment')
  return false
}

async function paying<T>(pay: Payment, road: Road, work: () => Promise<T>) {
  Object.assign(pay, { state: 'paying', road })
  try {
    return await work()
  } finally {
    pay.state = 'idle'
  }
}

async function clientTransferPay(pay: Payment, order: Bill) {
  if (pay.way === 'icbc-wx') return handToMiniProgram(pay, order)
  const params = await waiting(pay, () => sheetParams(pay, order))
  if ('refusal' in params) return tellRefusal(params.refusal)

  const provider = providerOf(pay.way)
  const outcome = await paying(pay, 'sheet', () => openSheet(pay.page, provider, params.orderInfo))
  if (outcome === 'paid') return succeed(pay)
  if (outcome !== 'unknown' || (await turnsOutUnpaid(pay))) await pay.page.conclude(0, pay.host.payFail)
}

async function payFromWallet(pay: Payment) {
  const { host, page } = pay
  if (toCents(pay.total) > toCents(pay.user_money)) return toast(host.texts?.shortfall ?? toasts.order.moneyMin)
  const entry = await pay.keypad.ask()
  if (entry === 'cancelled') return host.walletCancel?.()
  if (entry === 'locked' || page.closed) return

  const send = async () =>
    host.orderFromWallet ? host.orderFromWallet(entry.password) : host.wallet?.().then(enveloped)
  let answer
  try {
    answer = await paying(pay, 'wallet', () => withLoading(showLoading.paying, () => whileBackWaits(send)))
  } catch (error) {
    if (!(error instanceof TransportError)) throw error
    if (await turnsOutUnpaid(pay)) toast(NO_CONNECTION)
    return
  }
  if (answer && ('order' in answer || 'refusal' in answer)) return (await keep(pay, answer)) && succeed(pay)
  return answer?.code === 200 ? succeed(pay) : toast(answer?.message || prompts.payFail1, 1000)
}

/** Asks the server about a payment whose outcome is unknown, and runs the ending of every answer but "not paid". */
async function turnsOutUnpaid(pay: Payment) {
  const { verify, unconfirmed } = pay.host
  pay.state = 'unknown'
  const state = verify ? await waiting(pay, () => whileBackWaits(() => quietly(verify))) : 'unpaid'
  if (state === 'paid') await succeed(pay)
  else if (state === 'unpaid' || state === 'closed') {
    pay.state = 'idle'
    if (state === 'closed') toast('订单已关闭，支付失败')
  } else {
    toast(UNCONFIRMED_PAYMENT, 3000)
    if (unconfirmed) await pay.page.conclude(1500, unconfirmed)
  }
  return state === 'unpaid'
}

function succeed(pay: Payment) {
  const { host, road } = pay
  const { text, ms } = (road === 'wallet' && host.walletSuccess) || { text: tolvapay.paySuccess, ms: 1000 }
  pay.state = 'paid'
  toast(text, ms)
  return pay.page.conclude(ms, () => host.paySuccess(road))
}
