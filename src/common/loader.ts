import { reactive } from 'vue'
import type { ApiEnvelope, Sparse } from '@/api'
import { assign } from '@/common/values'
import { language } from '@/language'
import { NO_CONNECTION, NOT_SHOWN, toast } from '@/platform/feedback'
import { TransportError } from '@/platform/http'
import { Interrupted, SignInRequired, UserChanged } from '@/platform/interrupted'

/** The state of something that a page loads. Only the latest load counts: an earlier one's answer changes nothing. */
export interface Loader {
  loading: boolean
  /** A load has succeeded. */
  loaded: boolean
  /** What to tell the user about the latest load; empty when it went well. */
  failure: string
  /** The latest load failed for want of a sign-in. */
  signedOut: boolean
  /**
   * Calls `take` with the data of a success. Resolves with the answer, whatever its code;
   * with nothing when none came, the sign-in had expired, or a later load has taken over.
   */
  run<T, Beside = unknown>(
    ask: () => Promise<ApiEnvelope<T> & Beside>,
    take?: (data: Sparse<T> | undefined, answer: Beside) => void,
  ): Promise<(ApiEnvelope<T> & Beside) | undefined>
  /** Drops an answer still under way, once something has changed that it does not know of yet. */
  drop(): void
  /** Back to the start; an answer still under way is dropped. */
  reset(): void
}

let starting: Loader[] | undefined

/** Calls `load`, and tells which loaders it runs before its first wait. */
export function withLoaders<T>(load: () => Promise<T>): { loading: Promise<T>; loaders: Loader[] } {
  const loaders: Loader[] = (starting = [])
  try {
    return { loading: load(), loaders }
  } finally {
    starting = undefined
  }
}

export function createLoader(): Loader {
  let latest = 0
  const loader: Loader = reactive({
    loading: false,
    loaded: false,
    failure: '',
    signedOut: false,

    async run(ask, take) {
      const own = ++latest
      starting?.push(loader)
      assign(loader, { loading: true, failure: '', signedOut: false })
      try {
        const answer = await ask()
        if (own !== latest) return undefined
        loader.loading = false
        if (answer.code === 200) {
          take?.(answer.data ?? undefined, answer)
          loader.loaded = true
        } else {
          loader.failure = answer.message || language.toasts.request.error
          loader.signedOut = !!answer.signedOut
        }
        return answer
      } catch (error) {
        if (error instanceof UserChanged && own === latest) return loader.run(ask, take)
        const signedOut = error instanceof SignInRequired
        const lost = error instanceof TransportError
        const failure = signedOut ? language.tolvaneCommon.noLogin : lost ? NO_CONNECTION : NOT_SHOWN
        if (own === latest) assign(loader, { loading: false, failure, signedOut })
        if (lost || error instanceof Interrupted) return undefined
        throw error
      }
    },

    drop() {
      latest++
      loader.loading = false
    },

    reset() {
      loader.drop()
      assign(loader, { loaded: false, failure: '', signedOut: false })
    },
  } satisfies Loader)
  return loader
}

/** For a reload whose failed state is out of sight, since what was loaded before stays on screen. */
export function tellIfOffline({ failure }: Loader, text = NO_CONNECTION, duration?: number) {
  if (failure === NO_CONNECTION) toast(text, duration)
}
