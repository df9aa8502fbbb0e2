import { reactive } from 'vue'
import type { ApiEnvelope, Sparse } from '@/api'
import { language } from '@/language'
import { Abandoned, unlessAbandoned } from '@/platform/abandon'
import { NO_CONNECTION } from '@/platform/feedback'
import { TransportError } from '@/platform/http'

/** The state of something that a page loads. Only the latest load counts: an earlier one's answer changes nothing. */
export interface Loader {
  loading: boolean
  /** A load has succeeded. */
  loaded: boolean
  /** What to tell the user about the latest load; empty when it went well. */
  failure: string
  /**
   * Calls `take` with the data of a success. Resolves with the answer, whatever its code;
   * with nothing when none came, the sign-in had expired, or a later load has taken over.
   */
  run<T>(
    ask: () => Promise<ApiEnvelope<T>>,
    take?: (data: Sparse<T> | undefined) => void,
  ): Promise<ApiEnvelope<T> | undefined>
  /** Back to the start; an answer still under way is dropped. */
  reset(): void
}

export function createLoader(): Loader {
  let latest = 0
  const loader: Loader = reactive({
    loading: false,
    loaded: false,
    failure: '',

    async run(ask, take) {
      const own = ++latest
      loader.loading = true
      loader.failure = ''
      const outcome = await unlessAbandoned(ask).catch((error: unknown) => {
        if (error instanceof TransportError || error instanceof Abandoned) return error
        throw error
      })
      if (own !== latest) return undefined

      loader.loading = false
      if (outcome instanceof Error) {
        loader.failure = outcome instanceof Abandoned ? language.tolvaneCommon.noLogin : NO_CONNECTION
        return undefined
      }
      if (outcome.code === 200) {
        take?.(outcome.data ?? undefined)
        loader.loaded = true
      } else {
        loader.failure = outcome.message || language.toasts.request.error
      }
      return outcome
    },

    reset() {
      latest++
      Object.assign(loader, { loading: false, loaded: false, failure: '' })
    },
  } satisfies Loader)
  return loader
}
