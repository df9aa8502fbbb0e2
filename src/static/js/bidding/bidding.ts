// The deposit. `tvn_click` and `walletConfirm` run under the one guard `qd_flag`, so one payment is out at a time.
import type { Numeric } from '@/api'
import { tellRefusal, unanswered } from '@/common/guard'
import type { Reload } from '@/common/irrevocably'
import { post, postDirect } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { language } from '@/language'
import { showModal, toast } from '@/platform/feedback'
import { navigateTo, redirectTo, whileBackWaits } from '@/platform/pages'
import type { PayChoiceKey } from '../pay/methods'
import { askPayParams, openSheet, PAY_TYPES, providerOf, UNCONFIRMED_PAYMENT, type Provider } from '../pay/sheet'
import { merged, postBid, type AuctionPage } from './auction'
import { BIDDING, lowestBid } from './rules'

const WRONG_PASSWORD = 110
const texts = language.toasts.bidding

export const depositState = () => ({
  way: 'wxPay' as PayChoiceKey,
  passwd_status: false,
  address_id: '' as Numeric,
  pay_display: false,
  /** "unknown": a payment got no answer, and the server could not be asked since. */
  deposit: 'unpaid' as 'unpaid' | 'paid' | 'unknown',
})

export type AuctionPaymentHost = AuctionPage & ReturnType<typeof depositState> & { _axios: Reload }

/** The popup's confirm: the deposit while the auction runs, else a bid. */
export async function tvn_click(page: AuctionPaymentHost) {
  if (page.from_mark !== 1) return bid(page)
  page.bid_pup = false
  if (!(await isOwed(page))) return
  if (page.way !== 'balance') return tvn_pay_wx(providerOf(page.way), page)
  if (page.passwd_status) return void (page.pay_display = true)
  const prompt = { content: '无支付密码，前往设置！', confirmText: '去设置', showCancel: false, dismissible: true }
  if ((await showModal(prompt, page.$page)).confirm) await navigateTo('/pagesB/setUp/payment')
}

async function bid(page: AuctionPaymentHost) {
  const price = parseFloat(page.bid_value)
  if (!(price >= lowestBid(page.order) / 100)) return toast(texts.moneyOk, 1000)
  const answer = await postBid(page, price, page._axios)
  if (answer && answer.code !== 200) toast(texts.bidFailed, 1000)
}

export async function walletConfirm(page: AuctionPaymentHost, password: string) {
  if (!(await isOwed(page))) return
  const fields = { password, id: page.bindding_id, type: 'wallet_pay', address_id: page.address_id } as const
  const answer = await whileBackWaits(() => post('app/auction/go_pay', fields, 'm')).catch(unanswered)
  if (Number(answer?.data?.status) === 2) return succeed(page, '上交押金成功')
  if (answer?.code == null || answer.code === 200) return settleUnknown(page)
  if (answer.code === WRONG_PASSWORD) toast(language.tolvapay.pswdFail, 1000)
}

async function tvn_pay_wx(provider: Provider, page: AuctionPaymentHost) {
  const own = { access_id: sessionToken(), type: PAY_TYPES[provider] }
  const announced = await postDirect('app/auction/go_pay', { ...own, password: '', id: page.bindding_id }, 'm')
  const { sNo, title, total } = announced
  if (!sNo) return tellRefusal(announced.message)

  const params = await askPayParams({ ...own, sNo, title, total, order_list: '' }).catch(unanswered)
  if (!params) return tvn_payFail(page)
  if ('refusal' in params) return tellRefusal(params.refusal)
  if (page.deposit === 'paid') return

  const outcome = await whileBackWaits(() => openSheet(page.$page, provider, params.orderInfo))
  if (outcome === 'paid') await succeed(page, texts.yjOk)
  else await (outcome === 'unknown' ? settleUnknown(page) : tvn_payFail(page))
}

async function tvn_payFail(page: AuctionPaymentHost) {
  page.pay_display = false
  await showModal({ title: language.tolvapay.hint, content: '支付失败' }, page.$page)
}

async function succeed(page: AuctionPaymentHost, words: string) {
  page.deposit = 'paid'
  page.pay_display = false
  toast(words, 1000)
  await page.$page.conclude(0, () => redirectTo(BIDDING, { mark: 1, detail_one: 1 }))
}

async function settleUnknown(page: AuctionPaymentHost) {
  page.deposit = 'unknown'
  if (await isOwed(page)) await tvn_payFail(page)
}

/** Whether a payment may start. After one of unknown outcome the server is asked, and the user is told its word. */
async function isOwed(page: AuctionPaymentHost) {
  if (page.deposit !== 'unknown') return page.deposit === 'unpaid'
  const ask = () => post('app/auction/detail', { id: page.bindding_id, isfx: page.isfx }, 'm')
  const answer = await whileBackWaits(ask).catch(unanswered)
  const detail = answer?.code === 200 ? merged(answer).data : undefined
  if (Number(detail?.is_promise) === 1) {
    await succeed(page, texts.yjOk)
  } else if (Number(detail?.is_user) !== 1) {
    page.pay_display = false
    toast(UNCONFIRMED_PAYMENT)
  } else if (page.deposit === 'unknown') {
    page.deposit = 'unpaid'
    return true
  }
  return false
}
