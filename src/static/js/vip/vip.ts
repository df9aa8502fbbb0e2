// How the engine sells a grade.
import type { Answer } from '@/api'
import type { GradeOrder, GradeOrderRequest } from '@/api/membership'
import { quietly, unanswered } from '@/common/guard'
import { enveloped, type Reload } from '@/common/irrevocably'
import { postDirect } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { Interrupted } from '@/platform/interrupted'
import { navigateTo, redirectTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { doubtfulState, endDoubts } from '@/static/js/pay/doubts'
import type { Standing } from '@/static/js/pay/orderState'
import type { Creation, PayHost, Payment } from '@/static/js/pay/payment'
import { askPayParams, PAY_TYPES, providerOf } from '@/static/js/pay/sheet'
import { OPEN } from './grades'

export type GradeChoice = Pick<GradeOrderRequest, 'id' | 'method' | 'total' | 'flag'>

interface PurchasePage {
  pay: Payment
  choice: GradeChoice | undefined
  isMember: boolean
  modalName: string | null
  _axios: Reload
  /** Closes the sheets. */
  hideModal(): void
}

const MEMBER_CENTRE = '/pagesA/vipClub/vipClub'
/** What a payment in doubt is remembered by. */
export const MEMBERSHIP = 'membership'
const texts = language.vip2

export function gradeHost(page: PurchasePage): PayHost {
  const { pay } = page
  /** The membership before the payment. Nothing: the server did not say. */
  let before: string | undefined
  let choice: GradeChoice | undefined
  let announced: Partial<GradeOrder> = {}
  const key = () => (before === undefined ? MEMBERSHIP : `${MEMBERSHIP}:${before}`)

  /** A payment of an earlier page may have arrived since. The buyer hears of it before another one goes out. */
  async function askBefore() {
    const then = doubtfulState(MEMBERSHIP)
    const now = await askMembership(page)
    // One that has run out since was not bought: its payment stays in doubt.
    before = now === '' && then ? then : now
    if (then === undefined || before === undefined || then === before) return true
    endDoubts(MEMBERSHIP)
    toast('上次购买的会员已生效，如需继续购买请再次提交', 3000)
    return false
  }

  async function order(payment: Pick<GradeOrderRequest, 'type' | 'password'>) {
    if (!choice) throw new Interrupted()
    const tui_id = (choice.flag === OPEN && storage.get('tui_id')) || undefined
    const fields = { access_id: sessionToken(), ...choice, ...payment, tui_id }
    const answer = await postDirect('app/recharge/grade_order', fields)
    // The reason may be a new price.
    if ((answer.code ?? 200) !== 200) await quietly(page._axios)
    return answer
  }

  return {
    async ready() {
      if (pay.way === 'balance') page.modalName = pay.password_status ? null : 'noPassword'
      if (page.modalName === 'noPassword') return false
      choice = page.choice
      return (before !== undefined && doubtfulState(MEMBERSHIP) === before) || askBefore()
    },
    choice: () => JSON.stringify([choice, pay.way]),

    async create(): Promise<Creation> {
      const answer = await order({ type: PAY_TYPES[providerOf(pay.way)] })
      if (!answer.data || (answer.code ?? 200) !== 200) return { refusal: reasonOf(answer) }
      announced = answer.data
      return { order: { sNo: answer.data.sNo ?? '' }, total: answer.data.total }
    },
    async sheetParams({ sNo }, provider) {
      const { title, total, order_list } = announced
      const bill = { title, type: PAY_TYPES[provider], total, sNo, order_list: JSON.stringify(order_list) }
      const params = await askPayParams({ access_id: sessionToken(), ...bill }, 'POST', { enveloped: true })
      // The buyer has cancelled meanwhile.
      if (page.modalName !== 'showPay') throw new Interrupted()
      // The reason may be a new price, and then the next try needs another bill.
      if ('refusal' in params) await quietly(page._axios)
      return params
    },
    async orderFromWallet(password): Promise<Creation> {
      const answer = enveloped(await order({ type: 'wallet_pay', password }))
      if (answer.code === 200) return { order: { sNo: '' } }
      // No password helps against a new price.
      return { refusal: reasonOf(answer), again: page.choice?.total === choice?.total }
    },
    unchecked: true,

    key,
    async verify(): Promise<Standing> {
      const now = await askMembership(page)
      if (now === undefined || before === undefined) return { state: 'unknown' }
      // One that has run out meanwhile was not bought.
      return { state: !now || now === before ? 'unpaid' : 'paid' }
    },

    paySuccess(road) {
      storage.remove('tui_id')
      page.hideModal()
      return road === 'wallet' ? navigateTo(MEMBER_CENTRE) : redirectTo(MEMBER_CENTRE)
    },
    payFail() {
      page.hideModal()
      toast(texts.Tips[4], 1000)
    },
    unconfirmed() {
      page.hideModal()
      return page._axios()
    },
    walletSuccess: { text: texts.Tips[5], ms: 2000 },
  }
}

const reasonOf = ({ code, msg, message }: Answer<'app/recharge/grade_order'>) =>
  (code === 109 ? msg || message : message || msg) || language.toasts.request.error

/** The grade with its end, empty for somebody who is no member. A payment that has arrived changes one of them. */
async function askMembership(page: PurchasePage) {
  const ask = async () => enveloped(await postDirect('app/recharge/grade_center', { access_id: sessionToken() }))
  const answer = await ask().catch(async (error: unknown) => {
    unanswered(error)
    // For somebody who is no member a server may have none. On a dead line the purchase would be lost too.
    if (!(await page._axios())) throw error
  })
  const { grade = '', grade_end = '' } = answer?.data?.data?.[0] ?? {}
  if (answer?.code === 200) return grade + grade_end
  return page.isMember ? undefined : ''
}
