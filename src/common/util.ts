import type { Numeric } from '@/api'
import { storedLanguage } from '@/language'
import { toast } from '@/platform/feedback'
import { phone } from '@/platform/phone'
import { systemInfo } from '@/platform/system'

export { formatDate, formatTime, getTimeDiff } from './dates'

/** A copy that the phone refuses shows nothing. */
export const copyAndTell = (text: string | undefined, success: string) =>
  phone.copy(text ?? '').then(
    () => toast(success),
    () => undefined,
  )

export const copyText = (_selector: string, text: string) => copyAndTell(text, storedLanguage().toasts.copyText.success)

export const getStatusBarHeight = () => systemInfo().statusBarHeight

/** A plain wait. A step that belongs to a page waits with `$page.after`. */
export const later = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

export function divideMoney<T extends object, Prefix extends string>(record: T, amount: Numeric, prefix: Prefix) {
  const [integer, decimal] = String(amount ?? '').split('.')
  const parts = { [`${prefix}integer`]: integer, [`${prefix}decimal`]: decimal }
  return Object.assign(record, parts) as T & Partial<Record<`${Prefix}integer` | `${Prefix}decimal`, string>>
}
