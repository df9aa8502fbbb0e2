import { language } from '@/language'
import { NO_CONNECTION, toast } from '@/platform/feedback'
import { TransportError } from '@/platform/http'
import { Interrupted } from '@/platform/interrupted'
import { currentPage } from '@/platform/pages'
import { showWorkOnTappedButton } from '@/platform/taps'

let waitingTaps = 0
let quiet = false

/** Whether a call that starts now is one that a user waits for: its refusal must not pass without a word. */
export const isAwaited = () => waitingTaps > 0 && !quiet

/**
 * Makes a tap act once. Takes the page's busy flag (true = free) before the first wait and frees it on every way out:
 * answer, refusal, lost connection, expired sign-in, closed dialog. Nothing else writes that flag.
 * A lost connection is told by a toast. The tapped button shows work until the end, or until the action calls `rest`:
 * then it is done, and only goes on to refuse taps.
 */
export async function guard<Flag extends string = 'fastTap'>(
  page: Record<NoInfer<Flag>, boolean>,
  action: (rest: () => void) => unknown,
  flag = 'fastTap' as Flag,
) {
  if (!page[flag]) return
  page[flag] = false
  waitingTaps++
  let endWork = showWorkOnTappedButton()
  const rest = () => {
    endWork()
    endWork = () => {}
  }
  const startedOn = currentPage()
  if (startedOn) startedOn.actionsOut++
  try {
    await action(rest)
  } catch (error) {
    if (!(error instanceof Interrupted)) tellLostConnection(error)
  } finally {
    page[flag] = true
    waitingTaps--
    if (startedOn) startedOn.actionsOut--
    rest()
  }
}

/** For a list: a busy flag for each record, so that all others answer while one is dealt with. */
export function createFlags() {
  const flags = new Map<string, { fastTap: boolean }>()
  return (id: unknown) => {
    const flag = flags.get(String(id)) ?? { fastTap: true }
    flags.set(String(id), flag)
    return flag
  }
}

/** For a `catch` that goes on after a lost connection, once it is told. Every other error passes. */
export function tellLostConnection(error: unknown): undefined {
  unanswered(error)
  toast(NO_CONNECTION)
}

/** For a refusal that the request client does not tell, or whose reason may be empty. */
export const tellRefusal = (reason: string | undefined, duration?: number) =>
  toast(reason || language.toasts.request.error, duration)

/** For a `catch` that has words of its own for a lost connection. Every other error passes. */
export function unanswered(error: unknown): undefined {
  if (!(error instanceof TransportError)) throw error
}

/** For a call that nobody waits for and whose loss needs no word. Resolves with nothing then; a bug still throws. */
export async function quietly<T>(work: () => Promise<T>): Promise<T | undefined> {
  try {
    return await startQuietly(work)
  } catch (error) {
    if (error instanceof TransportError || error instanceof Interrupted) return undefined
    throw error
  }
}

function startQuietly<T>(work: () => Promise<T>) {
  const before = quiet
  quiet = true
  try {
    return work()
  } finally {
    quiet = before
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
