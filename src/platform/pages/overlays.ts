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

let callsOut = 0

export const backWaits = () => callsOut > 0

/** No way back works until `work` has ended: leaving would hide the outcome of a payment. */
export async function whileBackWaits<T>(work: () => Promise<T>): Promise<T> {
  const release = holdBackKey(undefined, () => {})
  callsOut++
  try {
    return await work()
  } finally {
    callsOut--
    release()
  }
}

export function closeTopOverlay(): boolean {
  const latestFirst = [...open].reverse()
  const top = latestFirst.find(({ page }) => !page) ?? latestFirst.find(({ page }) => page?.isTop)
  top?.close()
  return !!top
}
