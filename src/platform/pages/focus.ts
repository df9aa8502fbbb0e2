import { isTypedIn } from '../keyboard'
import { CONTROL } from '../taps'
import { currentPage, type Page } from './page'

/** What was tapped last on each page: what it was left by, at once or by way of a sheet. */
const tapped = new WeakMap<Page, HTMLElement>()

/** iOS gives a tapped button no focus, so only the tap tells. */
export function noteControl({ target }: Event) {
  const page = currentPage()
  const control = target instanceof Element && target.closest<HTMLElement>(CONTROL)
  if (page && control && !control.closest('.van-popup')) tapped.set(page, control)
}

/** By the focus a screen reader tells that another page is on top, and goes on where that one was left. */
export function focusPage(page: Page, frame: HTMLElement | null) {
  const control = tapped.get(page)
  // A field would bring the keyboard up.
  if (control && !isTypedIn(control)) control.focus({ preventScroll: true })
  if (!frame?.matches(':focus-within')) frame?.focus({ preventScroll: true })
}

export const isFrame = (element: EventTarget | null) => element instanceof Element && element.matches('[data-route]')
