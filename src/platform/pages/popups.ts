import { nextTick, type ComponentPublicInstance } from 'vue'
import { popups } from '../feedback/onScreen'
import { noteOpener } from '../taps'
import { closeTopOverlay } from './overlays'

const HEADING = 'h2, .van-dialog__header, .van-dialog__message, .van-picker__title, .van-action-sheet__header'
const FOCUSABLE = 'button, a[href], input, textarea, select, video[controls], [tabindex="0"]'

let texts = 0
const idOf = (text: Element) => (text.id ||= `popup-text-${++texts}`)

/** While one of the kit's popups is open it has a name, holds the focus, and is known to toasts and busy buttons. */
export function presentPopup(popup: ComponentPublicInstance & { popupRef?: { value?: HTMLElement } }) {
  async function present(isOpen: () => boolean) {
    const openedBy = noteOpener()
    const before = document.activeElement
    await nextTick()
    const element = popup.popupRef?.value
    if (!element || !isOpen()) return
    openedBy(element)
    name(element)
    const withdraw = popups.add({ page: popup.$page, element })
    if (popup.$page?.isTop !== false && !element.contains(document.activeElement))
      element.focus({ preventScroll: true })

    return () => {
      withdraw()
      const focused = document.activeElement
      const held = focused?.contains(element) || element.contains(focused)
      // A field would bring the keyboard back with it.
      if (held && popup.$page?.isTop !== false && before instanceof HTMLElement && !before.matches('input, textarea'))
        before.focus({ preventScroll: true })
    }
  }

  popup.$watch(
    () => popup.$.props.show,
    async (show, _before, onCleanup) => {
      if (!show) return
      let open = true
      let leave: (() => void) | undefined = undefined
      onCleanup(() => {
        open = false
        leave?.()
      })
      leave = await present(() => open)
    },
    { immediate: true, flush: 'sync' },
  )
}

function name(popup: HTMLElement) {
  popup.setAttribute('aria-modal', 'true')
  // To a screen reader it is a button without a name.
  const overlay = popup.previousElementSibling
  if (overlay?.matches('.van-overlay')) {
    overlay.setAttribute('aria-hidden', 'true')
    overlay.removeAttribute('tabindex')
  }
  const question = popup.querySelector('.van-dialog__message--has-title')
  if (question) popup.setAttribute('aria-describedby', idOf(question))
  if (popup.getAttribute('aria-label')) return
  const heading = popup.querySelector(HEADING)
  if (heading) popup.setAttribute('aria-labelledby', idOf(heading))
  else popup.setAttribute('aria-label', '请选择')
}

/** Escape is the back key while a popup is open. The kit's dialogs don't hear it, or a second popup would close too. */
export function closeOnEscape(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.isComposing || !popups.shown().length) return
  event.stopPropagation()
  if (!event.repeat) closeTopOverlay()
}

/** Tab goes round within the popup on top. */
export function keepFocusInPopup(event: KeyboardEvent) {
  const popup = event.key === 'Tab' && popups.shown().pop()?.element
  if (!popup) return
  const stops = [...popup.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
    (stop) => !stop.matches(':disabled') && stop.getClientRects().length,
  )
  if (event.shiftKey) stops.reverse()
  const focused = document.activeElement
  if (popup.contains(focused) && focused !== popup && focused !== stops[stops.length - 1]) return
  event.preventDefault()
  stops[0]?.focus()
}
