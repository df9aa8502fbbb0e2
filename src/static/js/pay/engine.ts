import { guard, quietly, tellRefusal } from '@/common/guard'
import { enveloped, unsettled } from '@/common/irrevocably'
import { toCents } from '@/common/money'
import { post } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { assign } from '@/common/values'
import { language } from '@/language'
import { showModal, toast, withLoading } from '@/platform/feedback'
import { navigateBack, navigateTo, whileBackWaits } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { endDoubts } from './doubts'
import { tellIfUnpaid } from './endings'
import { confirmPayment, mayPay, reloadBill, resume, showNewTotal, succeed, underDoubt } from './outcome'
import { handToMiniProgram, sheetParams } from './params'
import { setTotal, type Bill, type Creation, type Payment, type Refusal } from './payment'
import { openSheet, providerOf } from './sheet'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The product of the direct purchase that is being confirmed. */
    goodsInfo: string
    bargain: unknown
  }
}

const { showLoading, showModal: prompts, toasts } = language

/** The submit of every paying page. It settles when the payment has ended, keypad, prompt and ending included. */
export function order_pay(pay: Payment) {
  return guard(pay, async () => {
    const { host } = pay
    if (pay.state !== 'idle' || (await host.ready?.()) === false || !hasWay(pay) || !(await mayPay(pay))) return
    const choice = host.choice?.()
    if (choice !== pay.choice) assign(pay, { choice, order: undefined })

    if (takesWallet(pay) && !(await hasPassword(pay))) return
    if (pay.way === 'balance' && host.orderFromWallet) return payFromWallet(pay)
    const order = pay.order ?? (await createOrder(pay))
    if (!order) return
    // An order of nothing is confirmed with the payment password, whatever way is chosen.
    if (!takesWallet(pay) && (pay.total > 0 || !host.wallet)) return clientTransferPay(pay, order)
    if (await hasPassword(pay)) await payFromWallet(pay)
  })
}

/** When the page closes. */
export function leave(pay: Payment) {
  const { payForApp, order, host } = pay
  if (payForApp) return
  storage.remove('goodsInfo', 'bargain')
  // The server would only have the next page ask for a sign-in that the buyer has declined.
  if (!sessionToken()) return
  if (order?.order_id) {
    void quietly(async () => host.leaveNotice?.(order))
    void quietly(() => tellIfUnpaid(pay))
  }
  void quietly(async () => host.dropBasket?.())
}

/** Whether the way that pays has a row, whose tick the buyer sees. If not, it says so. An order of nothing needs none. */
export function hasWay({ offered, way, total, host }: Payment) {
  const seen = offered.includes(way) || (!total && !!host.wallet)
  if (!seen) toast(toasts.order.choosePay, 1000)
  return seen
}

const waiting = <T>(pay: Payment, work: () => Promise<T>) =>
  withLoading(pay.host.texts?.waiting ?? showLoading.waiting, work)

const takesWallet = ({ host, way }: Payment) => (host.walletPart ? host.walletPart() > 0 : way === 'balance')

/** Resolves with the order if it costs what the buyer has seen. */
async function createOrder(pay: Payment) {
  const seen = pay.total
  pay.ordering = true
  const creation = await waiting(pay, () => whileBackWaits(async () => pay.host.create?.())).finally(
    () => (pay.ordering = false),
  )
  if (!creation) return undefined
  if ('refusal' in creation) return refuse(pay, creation)
  pay.order = creation.order
  if (creation.paid) return void (await succeed(pay))
  const total = creation.total ?? pay.total
  if (toCents(total) !== toCents(seen)) return showNewTotal(pay, total, creation.change)
  return creation.change ? toast(creation.change, 3000) : creation.order
}

async function refuse(pay: Payment, { refusal, change, leave }: Refusal): Promise<undefined> {
  const reason = refusal || toasts.orderDetailsr.tolvaPayThree[2]
  if (change) toast(`${reason.replace(/[。！]$/, '')}，${change}`, 3000)
  else toast(reason)
  if (leave) await pay.page.after(1500, navigateBack)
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

async function clientTransferPay(pay: Payment, order: Bill) {
  if (pay.way === 'icbc-wx') return handToMiniProgram(pay, order)
  const provider = providerOf(pay.way)
  const { host, page } = pay
  const params = await waiting(pay, () => host.sheetParams?.(order, provider) ?? sheetParams(pay, order))
  if ('refusal' in params) {
    if (host.paramsRefused) return host.paramsRefused(params.refusal)
    tellRefusal(params.refusal)
    return reloadBill(pay)
  }

  const open = () => openSheet(page, provider, params.orderInfo)
  const tookNothing = ['cancelled', 'failed']
  const outcome = await underDoubt(pay, 'sheet', open, (ending) => tookNothing.includes(ending))
  if (tookNothing.includes(outcome)) await page.conclude(0, host.payFail)
  else await confirmPayment(pay, outcome === 'paid')
}

async function payFromWallet(pay: Payment): Promise<unknown> {
  const { host, page } = pay
  const amount = host.walletPart?.() || pay.total
  if (toCents(amount) > toCents(pay.user_money)) {
    // Once the button is free again: it may have been topped up on another phone.
    void page.after(0, () => (pay.order ? resume(pay) : page.emit('onShow')))
    return toast(host.texts?.shortfall ?? toasts.order.moneyMin)
  }
  const entry = await pay.keypad.ask(host)
  if (entry === 'cancelled') return host.walletCancel?.()
  if (entry === 'stopped' || page.closed) return

  const send = () =>
    withLoading(showLoading.paying, () => whileBackWaits(() => takeFromWallet(pay, amount, entry.password)))
  const answer = await underDoubt(pay, 'wallet', send, (result) => 'refusal' in result).catch((error) =>
    unsettled(page, error),
  )
  if (!answer) return confirmPayment(pay)
  if ('refusal' in answer) {
    await refuse(pay, answer)
    if (answer.again) return payFromWallet(pay)
    return answer.leave ? undefined : reloadBill(pay)
  }

  endDoubts(host.key?.())
  pay.order = answer.order
  const rest = toCents(pay.total) - toCents(amount)
  if (rest <= 0) return succeed(pay)
  setTotal(pay, rest / 100)
  return clientTransferPay(pay, answer.order)
}

async function takeFromWallet({ host, order }: Payment, amount: number, password: string): Promise<Creation> {
  if (host.orderFromWallet) return host.orderFromWallet(password)
  const answer = await host.wallet?.(amount).then(enveloped)
  return answer?.code === 200 && order ? { order } : { refusal: answer?.message || prompts.payFail1 }
}
