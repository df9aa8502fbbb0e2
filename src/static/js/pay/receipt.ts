import type { OrderPayInfo } from '@/api/checkout'
import { preloadPage, redirectTo, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { parseRecord, type QueryValues } from '@/platform/url'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The order that was paid last, as JSON text. */
    payRes: string
  }
}

const RECEIPT = '/pagesE/pay/payResult'

/** For a page that pays: the line may be lost together with the payment's sheet. */
export const preloadReceipt = (page: Page) => preloadPage(page, RECEIPT)

/** Replaces the page with the result page of a paid order, which is given as JSON text. */
export function showReceipt(order_pay_info: string | undefined, query?: QueryValues) {
  storage.set('payRes', order_pay_info)
  return redirectTo(RECEIPT, query)
}

export const showPresaleReceipt = (order: object | undefined) =>
  showReceipt(JSON.stringify(order), { is_presale: true })

export const storedReceipt = () => parseRecord<OrderPayInfo>(storage.get('payRes'))
