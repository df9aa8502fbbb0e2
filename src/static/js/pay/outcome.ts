// How a payment ends. The server's word is the only one, and it may learn of a payment some seconds after the buyer.
import type { Numeric } from '@/api'
import { quietly } from '@/common/guard'
import { toCents, yuan } from '@/common/money'
import { tellAndOpen } from '@/common/tellAndOpen'
import { assign } from '@/common/values'
import { language } from '@/language'
import { showModal, toast, withLoading } from '@/platform/feedback'
import { Interrupted, UserChanged } from '@/platform/interrupted'
import { whileBackWaits } from '@/platform/pages'
import { mayOweBalance } from '../preSale/terms'
import { beginDoubt, endDoubts, isDoubtful, SECOND_PAYMENT } from './doubts'
import type { Standing } from './orderState'
import { setTotal, show_pay_way, type Payment, type Road } from './payment'
import { UNCONFIRMED_PAYMENT } from './sheet'

const PATIENCE = 5000
const PAUSE = 1000
const UNKNOWN: Standing = { state: 'unknown' }

const CLOSED_IN_DOUBT = '订单已关闭。如已扣款，请联系客服处理。'
const { hint } = language.showModal

const sleep = (ms: number) => new Promise((wake) => setTimeout(wake, ms))

/** Runs what may move money. The doubt about it is written down first, since the app may not live to see the outcome. */
export async function underDoubt<T>(
  pay: Payment,
  road: Road,
  send: () => Promise<T>,
  tookNothing: (result: T) => boolean,
) {
  const takeBack = beginDoubt(pay.host.key?.())
  assign(pay, { state: 'paying', road })
  try {
    const result = await send()
    if (tookNothing(result)) takeBack()
    return result
  } catch (error) {
    // An answer to an earlier sign-in may have been a yes.
    if (error instanceof Interrupted && !(error instanceof UserChanged)) takeBack()
    throw error
  } finally {
    pay.state = 'idle'
  }
}

const isRepriced = ({ order, total }: Payment, { state, z_price }: Standing) =>
  !!order && state === 'unpaid' && z_price != null && toCents(z_price) !== toCents(total)

async function ask(pay: Payment, refused = false): Promise<Standing> {
  const { verify, inParts, key, ownTotal } = pay.host
  const answer = (verify && (await quietly(verify))) || UNKNOWN
  const standing = ownTotal && !refused ? { ...answer, z_price: undefined } : answer
  // The order's total says neither what its deposit costs nor whether that was paid.
  if (standing.part === 'unclear' && !mayOweBalance(pay.part))
    return { ...standing, z_price: undefined, part: undefined }
  // The next part is due once this one is paid. Without a payment in doubt, it has only another price.
  const nextIsDue = pay.part === 'deposit' ? standing.part === 'balance' : inParts?.() && isRepriced(pay, standing)
  return nextIsDue && isDoubtful(key?.()) ? { state: 'paid' } : standing
}

/** Asks at once and then every second, until the server knows or patience ends. */
async function askUntilKnown(pay: Payment) {
  let latest = UNKNOWN
  let patient = true
  async function repeat() {
    while (patient) {
      latest = await ask(pay)
      if (latest.state === 'paid' || latest.state === 'closed') return
      await sleep(PAUSE)
    }
  }
  await Promise.race([repeat(), sleep(PATIENCE)])
  patient = false
  return latest
}

/** Ends a payment that may have been made. `reported`: its sheet has called it a success. */
export async function confirmPayment(pay: Payment, reported = false) {
  const { host, page } = pay
  const wait = () => withLoading('正在确认支付结果...', () => whileBackWaits(() => askUntilKnown(pay)))
  const { state, late } = host.verify ? await wait() : UNKNOWN
  if (state === 'closed') return close(pay)
  if (state === 'paid') endDoubts(host.key?.())
  if (state === 'paid' || (reported && !late)) return succeed(pay)
  if (!host.unconfirmed) return toast(UNCONFIRMED_PAYMENT, 3000)
  let again = false
  // Without a line not even the list of orders opens. Once it is back, the server may know.
  const open = async () => {
    if (again && !(await isAsShown(pay, await ask(pay)))) return
    again = true
    return host.unconfirmed?.()
  }
  await tellAndOpen(page, UNCONFIRMED_PAYMENT, 1500, open, 3000)
}

export function succeed(pay: Payment) {
  const { host, road } = pay
  const usual = { text: host.texts?.success ?? language.tolvapay.paySuccess, ms: 1000 }
  const { text, ms } = (road === 'wallet' && host.walletSuccess) || usual
  pay.state = 'paid'
  return tellAndOpen(pay.page, text, ms, () => host.paySuccess(road))
}

/** Tells that the bill is closed, and what to do where money may have gone. */
export async function close(pay: Payment) {
  const { host, page } = pay
  const doubtful = isDoubtful(host.key?.())
  pay.state = 'closed'
  endDoubts(host.key?.())
  const open = host.closed ?? host.payFail
  if (!doubtful) return tellAndOpen(page, '订单已关闭，支付失败', 1500, open)
  await showModal({ title: hint, content: CLOSED_IN_DOUBT, showCancel: false }, page)
  await tellAndOpen(page, '', 0, open)
}

/** Whether the server still waits for the amount on screen. Everything else is told here, and stops an open keypad. */
export async function isAsShown(pay: Payment, standing: Standing) {
  const { state, z_price, real_sno, part = pay.part } = standing
  pay.part = part
  if (pay.order && real_sno) pay.order = { ...pay.order, order_real_no: real_sno }
  const repriced = isRepriced(pay, standing)
  if (!repriced && state !== 'paid' && state !== 'closed') return true

  pay.keypad.stop()
  if (repriced) showNewTotal(pay, z_price)
  else if (state === 'closed') await close(pay)
  else {
    endDoubts(pay.host.key?.())
    await succeed(pay)
  }
  return false
}

export const newTotal = (total: Numeric | undefined) => `订单金额已变为${yuan(total)}`

/** The next tap pays it. */
export function showNewTotal(pay: Payment, total: Standing['z_price'], then = '请确认后再支付') {
  if (pay.order) pay.order = { ...pay.order, total }
  setTotal(pay, total)
  toast(`${newTotal(total)}，${then}`, 3000)
}

export const ADDRESS_REPLACED = '收货地址已更换'

/** For what the next try would take that the buyer has not seen. Empty where there is nothing. */
export function changeNotice(...changes: (string | false)[]) {
  const told = changes.filter(Boolean)
  return told.length ? `${told.join('，')}，请核对后再提交` : ''
}

/** Loads the bill and the balance again after a refusal: both may have changed on another phone. */
export async function reloadBill(pay: Payment) {
  const standing = await ask(pay, true)
  show_pay_way(pay, standing)
  await isAsShown(pay, standing)
}

/** Loads the bill again when the buyer is back. The ways to pay stay those of the page. */
export async function resume(pay: Payment) {
  const waits = () => pay.state === 'idle' && (pay.fastTap || pay.keypad.pay_display)
  if (!pay.order || !waits()) return
  const standing = await ask(pay)
  if (!waits()) return
  show_pay_way(pay, standing)
  await quietly(() => isAsShown(pay, standing))
}

/** Whether a payment may start. Where an earlier one is in doubt the server is asked once, and then the buyer decides. */
export async function mayPay(pay: Payment) {
  if (!isDoubtful(pay.host.key?.())) return true
  const standing = await withLoading(language.showLoading.waiting, () => whileBackWaits(() => ask(pay)))
  if (!(await isAsShown(pay, standing))) return false
  const warning = { title: hint, content: SECOND_PAYMENT, confirmText: '继续支付' }
  return (await showModal(warning, pay.page)).confirm
}
