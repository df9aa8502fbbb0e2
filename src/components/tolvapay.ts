import { language } from '@/language'
import { showModal, toast } from '@/platform/feedback'
import { HOME, redirectTo, switchTab, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { showReceipt } from '@/static/js/pay/receipt'
import { openSheet, UNCONFIRMED_PAYMENT, type Provider, type SheetOutcome } from '@/static/js/pay/sheet'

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

/** Pays through a sheet and runs the ending; await it inside a guard. An unknown outcome is told, and nothing else. */
export async function app_pay(
  page: PayingPage,
  provider: Provider,
  { data }: { data?: unknown },
): Promise<SheetOutcome> {
  const outcome = await openSheet(page.$page, provider, data)
  if (outcome === 'paid') await succeed(page)
  else if (outcome === 'unknown') toast(UNCONFIRMED_PAYMENT)
  else await (page.pay_name === 'DJ' ? page._payFail?.() : tolvaPayFail(page))
  return outcome
}

function succeed(page: PayingPage) {
  toast(texts.paySuccess, 1000)
  if (page.pay_name === 'MYORDER') return page.appPaySuccess?.()
  if (page.pay_name !== 'DJ') return page.$page.conclude(1000, () => showReceipt(page.order_list))
  storage.remove('tui_id')
  return page.$page.conclude(1000, () => redirectTo('/pagesA/vipClub/vipClub'))
}

export async function tolvaPayFail(page: PayingPage) {
  if (page.fromVip === 1) {
    toast(texts.rechargeFail, 1000)
    await page.$page.conclude(1000, () => Object.assign(page, { modalName: null, autoplay: true, swiper_dots: true }))
  } else {
    const { confirm } = await showModal({ title: texts.hint, content: texts.payFail }, page.$page)
    await (confirm ? redirectTo('/pagesE/order/myOrder') : switchTab(HOME))
  }
}
