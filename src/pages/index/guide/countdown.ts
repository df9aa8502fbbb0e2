import { reactive } from 'vue'
import { assign } from '@/common/values'
import { usePage } from '@/platform/pages'

const SECONDS = 3

/** Counts 3, 2, 1 and then leaves. */
export function useGuideCountdown(leave: () => unknown) {
  const page = usePage()
  const countdown = reactive({
    seconds: SECONDS,
    autoplay: true,
    start() {
      page.every('guide', 1000, () => (countdown.seconds === 1 ? countdown.finish() : countdown.seconds--))
    },
    rewind() {
      assign(countdown, { seconds: SECONDS, autoplay: true })
    },
    finish() {
      // Under the update page it goes on, and starts over on the return.
      if (!page.isTop) return
      page.stop('guide')
      leave()
    },
  })
  return countdown
}
