import type { OrderPayInfo } from '@/api/checkout'
import { redirectTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { parseRecord, type QueryValues } from '@/platform/url'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The order that was paid last, as JSON text. */
    payRes: string
  }
}

/** Replaces the page with the result page of a paid order, which is given as JSON text. */
export function showReceipt(order_pay_info: string | undefined, query?: QueryValues) {
  storage.set('payRes', order_pay_info)
  return redirectTo('/pagesE/pay/payResult', query)
}

export const showPresaleReceipt = (order: object | undefined) =>
  showReceipt(JSON.stringify(order), { is_presale: true })

export const storedReceipt = () => parseRecord<OrderPayInfo>(storage.get('payRes'))
