/** Reports whether `element` is within `margin` px of the area that scrolls it, at once and on every change. */
export function watchNearness(element: Element, margin: number, report: (near: boolean) => void): () => void {
  const observer = new IntersectionObserver((entries) => report(!!entries[entries.length - 1]?.isIntersecting), {
    root: scrollParent(element),
    rootMargin: `${margin}px 0px`,
  })
  observer.observe(element)
  return () => observer.disconnect()
}

export function scrollParent(element: Element): Element | null {
  let parent = element.parentElement
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement
  return parent
}
