// What the popup's confirm does before the deposit is paid, and after the auction has ended on screen.
import type { Numeric } from '@/api'
import { quietly, tellLostConnection } from '@/common/guard'
import type { Reload } from '@/common/irrevocably'
import { toCents } from '@/common/money'
import { post, postDirect } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { is } from '@/common/values'
import { language } from '@/language'
import { showModal, toast, withLoading } from '@/platform/feedback'
import { TransportError } from '@/platform/http'
import { Interrupted } from '@/platform/interrupted'
import { navigateTo, redirectTo } from '@/platform/pages'
import { isAddress } from '../address/addressBook'
import { hasWay, order_pay } from '../pay/engine'
import type { Standing } from '../pay/orderState'
import { isAsShown, showNewTotal } from '../pay/outcome'
import { setTotal, type Creation, type PayHost, type Payment } from '../pay/payment'
import { askPayParams, PAY_TYPES, providerOf } from '../pay/sheet'
import { merged, postBid, type AuctionPage } from './auction'
import { BIDDING, lowestBid } from './rules'

const WRONG_PASSWORD = 110
const texts = language.toasts.bidding

export interface AuctionPaymentHost extends AuctionPage {
  pay: Payment
  address_id: Numeric
  _axios: Reload
}

/** The deposit while the auction runs, else a bid. */
export function tvn_click(page: AuctionPaymentHost) {
  if (page.from_mark !== 1) return bid(page)
  // The ways stand in the popup.
  if (!hasWay(page.pay)) return
  page.bid_pup = false
  setTotal(page.pay, page.order?.promise)
  // It may have been raised and put right again since the bill was made.
  const { order, total } = page.pay
  if (toCents(order?.total ?? total) !== toCents(total)) page.pay.order = undefined
  return order_pay(page.pay)
}

async function bid(page: AuctionPaymentHost) {
  const price = parseFloat(page.bid_value)
  if (!(price >= lowestBid(page.order) / 100)) return toast(texts.moneyOk, 1000)
  await postBid(page, price, page._axios)
}

export function depositHost(page: AuctionPaymentHost): PayHost {
  const { pay, $page } = page
  /** The deposit may have been paid on another phone, and the page must lead on; or the auction may be over. */
  function renewed(creation: Creation) {
    if ('refusal' in creation && !creation.again) {
      page.refused = true
      void quietly(page._axios)
    }
    return creation
  }
  return {
    async ready() {
      if (pay.way !== 'balance') return true
      if (!pay.password_status) return askForPassword(page)
      const now = await withLoading(language.showLoading.waiting, () => askUnchanged(page))
      // No password is asked for what was paid on another phone, or is over.
      return !!now && isAsShown(pay, now)
    },
    // The server learns with the bill who is going to be paid. Another deposit needs another bill.
    choice: () => `${pay.way} ${pay.total}`,
    create: () => announce(page).then(renewed),
    sheetParams({ sNo, total = pay.total }, provider) {
      const own = { access_id: sessionToken(), type: PAY_TYPES[provider] }
      return askPayParams({ ...own, sNo, title: pay.payTitle, total, order_list: '' })
    },
    orderFromWallet: (password) => payFromWallet(page, password).then(renewed),
    unchecked: true,
    key: () => `auction:${page.bindding_id}`,
    verify: () => askDeposit(page),
    paySuccess: () => redirectTo(BIDDING, { mark: 1, detail_one: 1 }),
    payFail: () => tvn_payFail(page),
    closed: () => $page.after(0, () => redirectTo(BIDDING, { mark: 2 })),
    texts: { shortfall: texts.shortfall, success: texts.yjOk },
    walletSuccess: { text: '上交押金成功', ms: 1000 },
  }
}

const tvn_payFail = ({ $page }: AuctionPaymentHost) =>
  showModal({ title: language.tolvapay.hint, content: '支付失败' }, $page)

async function askForPassword({ $page }: AuctionPaymentHost) {
  const prompt = { content: '无支付密码，前往设置！', confirmText: '去设置', showCancel: false, dismissible: true }
  if ((await showModal(prompt, $page)).confirm) await navigateTo('/pagesB/setUp/payment')
  return false
}

async function announce({ pay, bindding_id: id }: AuctionPaymentHost): Promise<Creation> {
  const own = { access_id: sessionToken(), type: PAY_TYPES[providerOf(pay.way)], password: '' }
  const { sNo, title, total, message } = await postDirect('app/auction/go_pay', { ...own, id }, 'm')
  if (!sNo) return { refusal: message }
  pay.payTitle = title ?? ''
  return { order: { sNo, total }, total }
}

/** The wallet's request names no amount: the server takes what the deposit is by now. Nothing: the user was told. */
async function askUnchanged(page: AuctionPaymentHost) {
  const now = await askDeposit(page).catch(tellLostConnection)
  if (now?.state === 'paid') return now
  if (now?.z_price == null) return undefined
  return toCents(now.z_price) === toCents(page.pay.total) ? now : showNewTotal(page.pay, now.z_price)
}

async function payFromWallet(page: AuctionPaymentHost, password: string): Promise<Creation> {
  const { bindding_id: id, address_id } = page
  // It may have changed while the keypad was open.
  const now = await askUnchanged(page)
  if (!now) throw new Interrupted()
  if (now.state === 'paid') return { order: { sNo: '' } }

  const fields = { password, id, type: 'wallet_pay', address_id } as const
  const { code, data, message } = await post('app/auction/go_pay', fields, 'm')
  if (is(data?.status, 2)) return { order: { sNo: '' } }
  if (code === WRONG_PASSWORD) return { refusal: language.tolvapay.pswdFail, again: true }
  // Neither a yes nor a no.
  if (code == null || code === 200) throw new TransportError('request:fail no verdict')
  await quietly(() => checkAddress(page))
  return { refusal: message }
}

/** One that was deleted meanwhile would be refused for ever. Without it, the next tap opens the picker. */
async function checkAddress(page: AuctionPaymentHost) {
  const { data } = await post('app/address/index')
  if (data?.adds && !data.adds.some((row) => isAddress(row, page.address_id))) page.address_id = ''
}

async function askDeposit({ bindding_id: id, isfx }: AuctionPaymentHost): Promise<Standing> {
  const answer = await post('app/auction/detail', { id, isfx }, 'm')
  const { is_promise, is_user, res } = (answer.code === 200 && merged(answer).data) || {}
  if (is(is_promise, 1)) return { state: 'paid' }
  if (!is(is_user, 1)) return { state: 'unknown' }
  return { state: is(res?.[0]?.status, 2, 3) ? 'closed' : 'unpaid', z_price: res?.[0]?.promise }
}
