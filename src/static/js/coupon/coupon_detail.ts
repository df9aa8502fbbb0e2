// The checkout of an exchange coupon, whose order the wallet and a sheet can pay together.
import type { Numeric, Sparse } from '@/api'
import type { SettlementLine, SettlementResult } from '@/api/checkout'
import { quietly } from '@/common/guard'
import { irrevocably, UNCONFIRMED_ORDER } from '@/common/irrevocably'
import { createLoader } from '@/common/loader'
import { formatCents, toCents } from '@/common/money'
import { get, post } from '@/common/req/request'
import { assign, recordOf } from '@/common/values'
import { language } from '@/language'
import { showModal, toast } from '@/platform/feedback'
import { HOME, navigateBack, redirectTo, switchTab, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { chosenAddress, isAnother } from '@/static/js/address/addressBook'
import { payTypeOf, type PayChoiceKey } from '@/static/js/pay/methods'
import { ADDRESS_REPLACED, changeNotice, newTotal } from '@/static/js/pay/outcome'
import { setTotal, type Creation, type PayHost, type Payment } from '@/static/js/pay/payment'
import { preloadReceipt, showReceipt } from '@/static/js/pay/receipt'
import { askPayParams, PAY_TYPES } from '@/static/js/pay/sheet'
import { createdBy, orderMemory, paymentOf, toDetail } from '@/static/js/pay/endings'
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
  useWallte: false,
  /** The wallet's part, as typed. */
  value: '',
  way: undefined as PayChoiceKey | undefined,
  /** A creation got no answer, and no price has come since: the order may exist. */
  mayExist: false,
})

export type ExchangePage = ReturnType<typeof exchangeState> & { $page: Page; pay: Payment }

export const lineOf = ({ settled }: ExchangePage): Partial<SettlementLine> => settled.products?.[0]?.list?.[0] ?? {}

export const addressOf = ({ settled }: ExchangePage) => recordOf(settled.address)

/** What is still to be taken from the wallet, and what is left for a sheet. */
export function amountsOf({ total, balance, walletPaid, useWallte, value }: ExchangePage) {
  return walletPaid ? { wallet: 0, remainder: total - walletPaid } : split(total, balance, useWallte ? value : '')
}

/** Whether the wallet pays a part now, and a sheet the rest. */
const paysTwice = (page: ExchangePage) => Object.values(amountsOf(page)).every((amount) => amount > 0)

/** The wallet's part has turned out to be paid, though its answer was lost. The next tap pays the rest. */
function leaveRest(page: ExchangePage) {
  const { wallet, remainder } = amountsOf(page)
  page.walletPaid = wallet
  setTotal(page.pay, remainder / 100)
  page.pay.state = 'idle'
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
      if (answer.data?.products_total == null)
        return { code: 0, message: answer.code === 200 ? answer.msg : answer.message }
      return page.mayExist && totalOf(answer.data) !== page.total ? { code: 0, message: UNCONFIRMED_ORDER } : answer
    },
    (settled = {}) => {
      if (page.pay.order) return
      page.mayExist = false
      const freightChanged = toCents(settled.freight) !== toCents(page.settled.freight)
      page.settled = settled
      setTotal(page.pay, totalOf(settled) / 100)
      const user_money = toCents(settled.user_money) / 100
      assign(page.pay, { user_money, password_status: !!Number(settled.password_status) })
      store.address_id_def ||= addressOf(page)?.id ?? ''
      followPayment(page)
      if (freightChanged && page.balance > page.total) fillWalletPart(page)
    },
  )
  // The order that may exist has taken the coupon. Unless a later settlement has succeeded by then.
  if (answer && answer.code !== 200 && page.mayExist)
    void page.$page.after(1500, () => page.loader.failure && redirectTo(MY_ORDERS))
  if (page.total < 0 && page.pay.state === 'idle') {
    page.pay.state = 'closed'
    toast(Tips[18])
    await page.$page.conclude(0, navigateBack)
  }
  return answer
}

/**
 * The order may cost something else than was shown, or the wallet hold less. A wallet part that covered all it could goes
 * on doing so.
 */
export function followPayment(page: ExchangePage) {
  const total = toCents(page.pay.total)
  const balance = toCents(page.pay.user_money)
  if (page.walletPaid || (total === page.total && balance === page.balance)) return
  const before = mostFromWallet(page.total, page.balance)
  assign(page, { total, balance })
  const part = toCents(page.value)
  if (page.useWallte && (part > mostFromWallet(total, balance) || part === before)) fillWalletPart(page)
}

export function exchangeHost(page: ExchangePage): PayHost {
  const { pay } = page
  preloadReceipt(pay.page)
  return {
    ready: () => isReady(page),
    create: () => createOrder(page),
    walletPart: () => amountsOf(page).wallet / 100,
    async wallet(amount) {
      const order = { address_id: addressOf(page)?.id, order_list: JSON.stringify(pay.order), payment_money: amount }
      const answer = await post('app/pay/wallet_pay', { type: 'wallet_pay', ...order }, 'both')
      if (answer.code === 200) page.walletPaid = toCents(amount)
      return answer.code === ORDER_KEPT ? { ...answer, message: Tips[15] } : answer
    },
    sheetParams(order, provider) {
      const bill = {
        order_list: JSON.stringify(order),
        title: lineOf(page).product_title,
        total: formatCents(toCents(pay.total)),
      }
      return askPayParams({ ...bill, type: PAY_TYPES[provider], type_: 'KJ', bargain_order_no: page.order_no })
    },

    ...orderMemory(pay),
    delivery: () => chosenAddress(store.address_id, addressOf(page)),
    reloadsAs: paymentOf,
    inParts: () => paysTwice(page),
    paySuccess(road) {
      if (paysTwice(page)) return leaveRest(page)
      if (road === 'sheet' && page.total) return showReceipt(JSON.stringify(pay.order))
      const payment_money = page.total ? page.total / 100 : '0.00'
      return redirectTo('/pagesE/pay/payResult', { payment_money, sNo: pay.order?.sNo })
    },
    payFail: () => _payFail(page),
    walletCancel: () => _payFail(page),
    list: MY_ORDERS,
    unconfirmed: () => redirectTo(MY_ORDERS),
    closed: () => toDetail(pay),
    texts: { waiting: Tips[10], success: Tips[3] },
    get walletSuccess() {
      return { text: paysTwice(page) ? '余额部分已支付，请继续支付剩余金额' : Tips[3], ms: 1000 }
    },
  }
}

/** If the chosen ways can't pay the total, it says why. */
function isReady(page: ExchangePage) {
  const { loader, pay, way } = page
  if (!pay.order && (!loader.loaded || loader.loading || loader.failure)) return false
  const { wallet, remainder } = amountsOf(page)
  const uncovered = remainder > 0 && !way && (wallet ? Tips[8] : Tips[1])
  const locked = wallet > 0 && !pay.keypad.enterless && Tips[12]
  const hindrance = (!addressOf(page) && Tips[6]) || uncovered || locked || ''
  toast(hindrance)
  // The wallet may have been topped up on another phone.
  if (wallet && uncovered) void page.$page.after(0, () => page.$page.emit('onShow'))
  if (way) pay.way = way
  return !hindrance
}

async function createOrder(page: ExchangePage): Promise<Creation | undefined> {
  const pay_type = page.total && page.way ? payTypeOf(page.way) : undefined
  const fields = { address_id: addressOf(page)?.id, grade_l: page.level, product: page.order_list1, pay_type } as const
  const answer = await irrevocably(
    page.$page,
    () => post('app/order/payment', fields),
    () => {
      page.mayExist = true
      return settle(page)
    },
    UNCONFIRMED_ORDER,
  )
  const creation = answer && createdBy(answer)
  if (!creation) return undefined
  if ('refusal' in creation) {
    // What it was refused for may be gone, and every further try would name it too.
    const before = addressOf(page)?.id
    const { total } = page
    await quietly(() => settle(page))
    const change = changeNotice(
      isAnother(before, addressOf(page)?.id) && ADDRESS_REPLACED,
      page.total !== total && newTotal(page.total / 100),
    )
    return { refusal: creation.refusal || Tips[2], change }
  }
  return { ...creation, paid: toCents(creation.total ?? page.total / 100) === 0 }
}

async function _payFail({ $page }: ExchangePage) {
  const { confirm } = await showModal({ title: Tips[5], content: Tips[4] }, $page)
  await (confirm ? redirectTo(MY_ORDERS) : switchTab(HOME))
}
