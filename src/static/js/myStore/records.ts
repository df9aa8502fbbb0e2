import type { MerchantLedgerEntry } from '@/api/storeMoney'
import { is } from '@/common/values'

/** The back office's days come without leading zeros. */
export const isToday = (day: string | undefined, today = new Date()) =>
  day === `${today.getFullYear()}-${today.getMonth() + 1}-${today.getDate()}`

export function signedPrice({ status, price }: MerchantLedgerEntry) {
  if (price == null || !is(status, 1, 2)) return ''
  return `${is(status, 1) ? '+' : '-'}${price}`
}
