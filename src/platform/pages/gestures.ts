import { ref } from 'vue'
import { systemInfo } from '../system'
import { scrollParent } from '../viewport'
import { pressBack } from './navigation'
import type { Page } from './page'

export const PULL_TO_REFRESH = 64
export const EDGE = 20
const SWIPE_TO_CLOSE = 72
const SLOP = 8

export const hasEdgeSwipe = () => systemInfo().native && systemInfo().osName === 'ios'

/** The two gestures of a page's frame: pulling down to refresh, and the edge swipe that iOS leaves to its apps. */
export function usePageGestures(page: Page) {
  const pulled = ref(0)
  const refreshing = ref(false)
  let start = { x: 0, y: 0 }
  let swiped = 0
  let gesture: 'undecided' | 'pull' | 'edge' | 'none' = 'none'

  function decide(target: Element, dx: number, dy: number) {
    if (Math.abs(dx) > Math.abs(dy)) return hasEdgeSwipe() && start.x < EDGE ? 'edge' : 'none'
    const atTop = !page.scroller?.scrollTop && !scrollParent(target)?.scrollTop
    const free = !refreshing.value && !target.closest('.van-popup, .van-overlay')
    return page.settings.pullDown && dy > 0 && atTop && free ? 'pull' : 'none'
  }

  async function refresh() {
    refreshing.value = true
    try {
      await Promise.all(page.emit('onPullDownRefresh'))
    } finally {
      refreshing.value = false
    }
  }

  function reset() {
    gesture = 'none'
    pulled.value = swiped = 0
  }

  const touch = {
    touchstartPassive(event: TouchEvent) {
      const finger = event.touches[0]
      start = { x: finger?.clientX ?? 0, y: finger?.clientY ?? 0 }
      gesture = event.touches.length === 1 ? 'undecided' : 'none'
    },
    touchmovePassive(event: TouchEvent) {
      const dx = (event.touches[0]?.clientX ?? 0) - start.x
      const dy = (event.touches[0]?.clientY ?? 0) - start.y
      if (gesture === 'undecided' && Math.hypot(dx, dy) > SLOP) gesture = decide(event.target as Element, dx, dy)
      if (gesture === 'pull') pulled.value = Math.max(0, Math.min(dy / 2, PULL_TO_REFRESH * 1.5))
      if (gesture === 'edge') swiped = dx
    },
    touchend() {
      if (pulled.value >= PULL_TO_REFRESH) void refresh()
      if (swiped >= SWIPE_TO_CLOSE) pressBack()
      reset()
    },
    touchcancel: reset,
  }

  return { pulled, refreshing, touch }
}
