import type { Page } from './page'

interface Overlay {
  /** Absent for what lies over the whole app. */
  page: Page | undefined
  close(): void
}

const open = new Set<Overlay>()

/** Makes the back key close something before it closes a page. Returns the way to withdraw it. */
export function holdBackKey(page: Page | undefined, close: () => void): () => void {
  const overlay = { page, close }
  open.add(overlay)
  return () => open.delete(overlay)
}

export function closeTopOverlay(): boolean {
  const latestFirst = [...open].reverse()
  const top = latestFirst.find(({ page }) => !page) ?? latestFirst.find(({ page }) => page?.isTop)
  top?.close()
  return !!top
}
