import { Abandoned, unlessAbandoned } from '@/platform/abandon'
import { NO_CONNECTION, toast } from '@/platform/feedback'
import { TransportError } from '@/platform/http'
import { showWorkOnTappedButton } from '@/platform/taps'

/**
 * Makes a tap act once. Takes the page's busy flag (true = free) before the first wait and frees it on every way out:
 * answer, refusal, lost connection, expired sign-in, closed dialog. A lost connection is told by a toast.
 */
export async function guard<Flag extends string = 'fastTap'>(
  page: Record<NoInfer<Flag>, boolean>,
  action: () => unknown,
  flag = 'fastTap' as Flag,
) {
  if (!page[flag]) return
  page[flag] = false
  const endWork = showWorkOnTappedButton()
  try {
    await unlessAbandoned(action)
  } catch (error) {
    if (error instanceof TransportError) toast(NO_CONNECTION)
    else if (!(error instanceof Abandoned)) throw error
  } finally {
    page[flag] = true
    endWork()
  }
}

/** For a call that nobody waits for and whose loss needs no word. Resolves with nothing then; a bug still throws. */
export async function quietly<T>(work: () => Promise<T>): Promise<T | undefined> {
  try {
    return await unlessAbandoned(work)
  } catch (error) {
    if (error instanceof TransportError || error instanceof Abandoned) return undefined
    throw error
  }
}

export const THROTTLE_WAIT = 1000

let throttledUntil = 0

/** One throttle for the whole app: a tap acts at once, and further throttled taps within `wait` ms are dropped. */
export function throttle(action: () => unknown, wait = THROTTLE_WAIT) {
  if (performance.now() < throttledUntil) return
  throttledUntil = performance.now() + wait
  action()
}
