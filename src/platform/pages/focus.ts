import { isTypedIn } from '../viewport'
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

const isDrawn = (element: HTMLElement) => element.getClientRects().length > 0

/** What vanishes takes the focus along, as the button of a row that is done: it goes on to the control behind. */
export function passFocusOn({ target, relatedTarget }: FocusEvent) {
  if (relatedTarget || !(target instanceof HTMLElement)) return
  const layers = ['.van-popup', '[data-route]'].flatMap((layer) => target.closest<HTMLElement>(layer) ?? [])
  const place = new Range()
  place.selectNode(target)
  setTimeout(() => {
    if (document.activeElement !== document.body || isDrawn(target)) return
    const layer = layers.find(isDrawn)
    const isNext = (control: HTMLElement) =>
      place.comparePoint(control, 0) > 0 && !control.matches(':disabled') && isDrawn(control)
    const next = [...(layer?.querySelectorAll<HTMLElement>(`${CONTROL}, input, textarea`) ?? [])].find(isNext) ?? layer
    if (next && !isTypedIn(next)) next.focus({ preventScroll: true })
  })
}

export const isFrame = (element: EventTarget | null) => element instanceof Element && element.matches('[data-route]')
