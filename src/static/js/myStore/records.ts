import type { MerchantLedgerEntry } from '@/api/storeMoney'
import { today } from '@/common/dates'
import { is } from '@/common/values'

/** An entry out of its group, since a day may go on over the next page. */
export type Dated<Entry> = Entry & { day?: string }

export const countDays = (rows: { day?: string }[]) => new Set(rows.map(({ day }) => day)).size

/** The back office's days come without leading zeros. */
export const isToday = (day: string | undefined) => day === today().replace(/-0/g, '-')

export function signedPrice({ status, price }: MerchantLedgerEntry) {
  if (price == null || !is(status, 1, 2)) return ''
  return `${is(status, 1) ? '+' : '-'}${price}`
}
