/** Reports whether `element` is within `margin` px of the area that scrolls it, at once and on every change. */
export function watchNearness(element: Element, margin: number, report: (near: boolean) => void): () => void {
  const observer = new IntersectionObserver((entries) => report(!!entries[entries.length - 1]?.isIntersecting), {
    root: scrollParent(element),
    rootMargin: `${margin}px 0px`,
  })
  observer.observe(element)
  return () => observer.disconnect()
}

/** Whether an element whose place is held lay above what is read before its height changed. */
const held = new WeakMap<Element, () => boolean>()

/** Scrolls along when `element` changes its height above what is read, in browsers that leave that to the page: iOS. */
export function holdPlace(element: Element): () => void {
  const scroller = CSS.supports('overflow-anchor', 'auto') ? null : scrollParent(element)
  if (!scroller) return () => {}
  let before = Infinity
  const wasAbove = () => element.getBoundingClientRect().top + before <= scroller.getBoundingClientRect().top
  held.set(element, wasAbove)
  const sizes = new ResizeObserver(() => {
    const { height } = element.getBoundingClientRect()
    if (wasAbove() && !isHeldAbove(element.parentElement)) scroller.scrollTop += height - before
    before = height
  })
  sizes.observe(element)
  return () => {
    sizes.disconnect()
    held.delete(element)
  }
}

/** The one around scrolls by the same change. */
const isHeldAbove = (element: Element | null): boolean =>
  !!element && (held.get(element)?.() || isHeldAbove(element.parentElement))

export function scrollParent(element: Element): Element | null {
  let parent = element.parentElement
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement
  return parent
}

export const isTypedIn = (element: Element | null) => !!element?.matches('input, textarea, [contenteditable=true]')

const LATE = 500

/**
 * A keyboard opens for a field, or for one within a frame. On iOS whoever comes from an app with an open one finds its
 * height taken off here too, sometimes for good.
 */
const opensKeyboard = () => isTypedIn(document.activeElement) || document.activeElement instanceof HTMLIFrameElement

/** Reports how much of the window the keyboard covers. That stays 0 where the window itself shrinks. */
export function watchKeyboard(report: (height: number) => void): () => void {
  const visible = window.visualViewport
  const watch = new AbortController()
  const { signal } = watch
  const read = () =>
    visible && opensKeyboard() ? Math.round(Math.max(window.innerHeight - visible.height * visible.scale, 0)) : 0
  let covered = read()
  function measure() {
    // iOS pushes the whole window up to show the cursor, and the bars at its top with it.
    window.scrollTo(0, 0)
    covered = read()
    report(covered)
  }
  // iOS 26 still tells the old height when it says that it has changed, and after a stay in the background says nothing.
  const lookAgain = () => setTimeout(() => !signal.aborted && read() !== covered && measure(), LATE)
  visible?.addEventListener('resize', measure, { signal })
  for (const event of ['focusin', 'focusout', 'visibilitychange'])
    document.addEventListener(event, lookAgain, { signal })
  return () => watch.abort()
}
