// A payment for callers that fetch its parameters themselves. The app has none. It remembers no payment in doubt, so a new
// page pays by the engine, `static/js/pay`: see "Paying" in `docs/architecture.md`.
import { assign } from '@/common/values'
import { language } from '@/language'
import { showModal, toast } from '@/platform/feedback'
import { HOME, redirectTo, switchTab, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { order_pay } from '@/static/js/pay/engine'
import { createPayment, takeOrder } from '@/static/js/pay/payment'
import { showReceipt } from '@/static/js/pay/receipt'
import type { Provider } from '@/static/js/pay/sheet'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** Who invited the user to become a member. */
    tui_id: string
  }
}

/** A page that fetches its pay parameters itself. */
export interface PayingPage {
  $page: Page
  /** "DJ": a membership. "MYORDER": the page has its own ending. Anything else: an order. */
  pay_name: string
  /** The order as JSON text, for the result page. */
  order_list?: string
  /** 1: a top-up of the membership. */
  fromVip?: number
  modalName?: string | null
  autoplay?: boolean
  swiper_dots?: boolean
  appPaySuccess?(): unknown
  /** For a membership that was surely not paid. */
  _payFail?(): unknown
}

const texts = language.tolvapay

/** Hands the page's own parameters to the engine. */
export function app_pay(page: PayingPage, provider: Provider, { data }: { data?: unknown }) {
  const pay = createPayment(page.$page, {})
  pay.way = provider === 'alipay' ? 'alipay' : 'wxPay'
  pay.offered = [pay.way]
  pay.host = {
    sheetParams: async () => ({ orderInfo: data }),
    paySuccess: () => succeed(page),
    payFail: () => (page.pay_name === 'DJ' ? page._payFail?.() : tolvaPayFail(page)),
  }
  takeOrder(pay, { sNo: '' }, 0)
  return order_pay(pay)
}

function succeed({ pay_name, appPaySuccess, order_list }: PayingPage) {
  if (pay_name === 'MYORDER') return appPaySuccess?.()
  if (pay_name !== 'DJ') return showReceipt(order_list)
  storage.remove('tui_id')
  return redirectTo('/pagesA/vipClub/vipClub')
}

export async function tolvaPayFail(page: PayingPage) {
  if (page.fromVip === 1) {
    toast(texts.rechargeFail, 1000)
    await page.$page.conclude(1000, () => assign(page, { modalName: null, autoplay: true, swiper_dots: true }))
  } else {
    const { confirm } = await showModal({ title: texts.hint, content: texts.payFail }, page.$page)
    await (confirm ? redirectTo('/pagesE/order/myOrder') : switchTab(HOME))
  }
}
