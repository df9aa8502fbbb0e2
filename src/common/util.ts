import { toast } from '@/platform/feedback'
import { phone } from '@/platform/phone'

/** A copy that the phone refuses shows nothing. */
export const copyAndTell = (text: string | undefined, success: string) =>
  phone.copy(text ?? '').then(
    () => toast(success),
    () => undefined,
  )

/** A plain wait. A step that belongs to a page waits with `$page.after`. */
export const later = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))
