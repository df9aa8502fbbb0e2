// Paying for a grade. Both ways run inside the page's guard, with the order that was on screen at the tap.
import type { Answer } from '@/api'
import type { GradeOrderRequest } from '@/api/membership'
import { tellRefusal } from '@/common/guard'
import { irrevocably, type Reload } from '@/common/irrevocably'
import { postDirect } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { app_pay, type PayingPage } from '@/components/tolvapay'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { askPayParams, PAY_TYPES, UNCONFIRMED_PAYMENT, type Provider } from '@/static/js/pay/sheet'
import { OPEN } from './grades'

export type GradeChoice = Pick<GradeOrderRequest, 'id' | 'method' | 'total' | 'flag'>

interface PurchasePage extends Pick<PayingPage, '$page'> {
  _axios: Reload
  modalName: string | null
  /** Closes the sheets and the keypad. */
  hideModal(): void
}

const texts = language.vip2

function order(choice: GradeChoice, payment: Pick<GradeOrderRequest, 'type' | 'password'>) {
  const tui_id = (choice.flag === OPEN && storage.get('tui_id')) || undefined
  return postDirect('app/recharge/grade_order', { access_id: sessionToken(), ...choice, ...payment, tui_id })
}

const reasonOf = ({ code, msg, message }: Answer<'app/recharge/grade_order'>) =>
  (code === 109 ? msg || message : message || msg) || language.toasts.request.error

export async function payFromWallet(page: PurchasePage, choice: GradeChoice, password: string) {
  const pay = () => order(choice, { type: 'wallet_pay', password })
  const answer = await irrevocably(page.$page, pay, page._axios, UNCONFIRMED_PAYMENT)
  if (answer?.code && answer.code !== 200) return toast(reasonOf(answer), 1000)
  page.hideModal()
  if (!answer?.code) return toast(UNCONFIRMED_PAYMENT)

  storage.remove('tui_id')
  toast(texts.Tips[5], 2000)
  await page.$page.conclude(2000, () => navigateTo('/pagesA/vipClub/vipClub'))
}

export async function payThroughSheet(page: PurchasePage, choice: GradeChoice, provider: Provider) {
  const type = PAY_TYPES[provider]
  const answer = await order(choice, { type })
  if (!answer.data || (answer.code ?? 200) !== 200) return toast(reasonOf(answer))

  const { sNo, title, total, order_list, pay_type = 'DJ' } = answer.data
  const fields = { access_id: sessionToken(), title, type, total, sNo, order_list: JSON.stringify(order_list) }
  const params = await askPayParams(fields, 'POST', { enveloped: true })
  if ('refusal' in params) return tellRefusal(params.refusal)
  // The buyer has cancelled meanwhile.
  if (page.modalName !== 'showPay') return

  const _payFail = () => toast(texts.Tips[4], 1000)
  const payer = { $page: page.$page, pay_name: pay_type, fromVip: 1, _payFail }
  const outcome = await app_pay(payer, provider, { data: params.orderInfo })
  page.hideModal()
  if (outcome === 'unknown') await page._axios()
}
