import type { MerchantLedgerEntry } from '@/api/storeMoney'
import { today } from '@/common/dates'
import { is } from '@/common/values'

/** The back office's days come without leading zeros. */
export const isToday = (day: string | undefined) => day === today().replace(/-0/g, '-')

export function signedPrice({ status, price }: MerchantLedgerEntry) {
  if (price == null || !is(status, 1, 2)) return ''
  return `${is(status, 1) ? '+' : '-'}${price}`
}
