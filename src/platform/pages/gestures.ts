/*
 * Tells apart two gestures on a page: pulling down to refresh and swiping in from the edge to go
 * back. A touch starts undecided, the first move past the slop settles its gesture, later moves
 * measure it, and its end acts on the distance and resets. The handlers are also kept by page, so
 * that touches and the wheel beside the app's column can be passed to what lies on top.
 */
import { ref } from 'vue'
import { popups } from '../feedback/onScreen'
import { systemInfo } from '../system'
import { scrollParent } from '../viewport'
import { pressBack } from './navigation'
import { currentPage, type Page } from './page'

export const PULL_TO_REFRESH = 64
export const EDGE = 20
const SWIPE_TO_CLOSE = 72
const SLOP = 8

const touchesOf = new WeakMap<Page, ReturnType<typeof usePageGestures>['touch']>()

export const hasEdgeSwipe = () => systemInfo().native && systemInfo().osName === 'ios'

/** The two gestures of a page's frame: pulling down to refresh, and the edge swipe that iOS leaves to its apps. */
export function usePageGestures(page: Page) {
  const pulled = ref(0)
  const refreshing = ref(false)
  let start = { x: 0, y: 0 }
  let swiped = 0
  let gesture: 'undecided' | 'pull' | 'edge' | 'none' = 'none'

  function decide(target: Element, dx: number, dy: number) {
    // No answer is 'undecided', so a finger that turns later keeps its gesture. On native iOS a
    // move of 120 by 10 is 'edge' from x = 5 and 'none' from x = 100.
    if (Math.abs(dx) > Math.abs(dy)) return hasEdgeSwipe() && start.x < EDGE ? 'edge' : 'none'
    const atTop = !page.scroller?.scrollTop && !scrollParent(target)?.scrollTop
    // The innermost match counts: in a popup within the frame it is the popup, so no pull begins
    // there.
    const onPage = target.closest('.van-popup, .van-overlay, [data-route]')?.matches('[data-route]')
    return page.settings.pullDown && dy > 0 && atTop && onPage && !refreshing.value ? 'pull' : 'none'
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
      // Half the finger's way, held between 0 and 96: the 64 that refresh are reached after 128
      // pixels.
      if (gesture === 'pull') pulled.value = Math.max(0, Math.min(dy / 2, PULL_TO_REFRESH * 1.5))
      if (gesture === 'edge') swiped = dx
    },
    touchend() {
      if (pulled.value >= PULL_TO_REFRESH) void refresh()
      if (swiped >= SWIPE_TO_CLOSE) pressBack()
      // Comes last, since it clears the distances just compared. It leaves `refreshing` alone,
      // which blocks another pull until the hooks have ended.
      reset()
    },
    touchcancel: reset,
  }

  touchesOf.set(page, touch)
  return { pulled, refreshing, touch }
}

/** Beside the app's column, where a large screen has its edge, the swipe and the wheel act on what lies on top. */
export function watchGround() {
  const onGround = ({ target }: Event) => target instanceof Element && !target.closest('#app')
  for (const name of ['touchstartPassive', 'touchmovePassive', 'touchend', 'touchcancel'] as const) {
    const pass = (event: TouchEvent) => {
      const page = onGround(event) && currentPage()
      if (page) touchesOf.get(page)?.[name](event)
    }
    // The Passive suffix is Vue's notation for a listener option; the DOM knows only the bare
    // event name.
    document.addEventListener(name.replace('Passive', '') as 'touchstart', pass, { passive: true })
  }
  const wheel = (event: WheelEvent) => void (onGround(event) && !event.ctrlKey && scrollUppermost(event.deltaY))
  document.addEventListener('wheel', wheel, { passive: true })
}

/** Scrolls what the wheel would scroll over the middle of the sheet or page on top. */
function scrollUppermost(by: number) {
  const layer = popups.shown().pop()?.element ?? currentPage()?.scroller
  if (!layer) return
  const { left, top, width, height } = layer.getBoundingClientRect()
  let area = document.elementFromPoint(left + width / 2, top + height / 2)
  for (; area && layer.contains(area); area = area.parentElement) {
    if (!/auto|scroll/.test(getComputedStyle(area).overflowY)) continue
    const before = area.scrollTop
    area.scrollTop += by
    // An area already at its end does not move, so the search climbs to the next one around it.
    if (area.scrollTop !== before) return
  }
}
