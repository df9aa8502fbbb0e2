import { isTypedIn, watchKeyboard } from './viewport'

/** Smaller changes are a browser's own bars. */
const LEAST_KEYBOARD = 150
/** A tap whose click is still to come must find its button where the finger went down. */
const CLICK_COMES = 100

/**
 * Gives an open keyboard its room: `typing` on the root hides the tab bar, `--keyboard` lifts the frames where the window
 * does not shrink by itself, and the field being typed in stands clear of the page's foot. Only heights tell, since
 * fields get and lose the focus on the way to a tap.
 */
export function makeRoomForKeyboard() {
  const root = document.documentElement
  let whole = window.innerHeight
  let covered = 0
  let pressed = false

  function measure() {
    if (pressed) return
    const field = document.activeElement
    if (!isTypedIn(field)) whole = window.innerHeight
    const open = whole - window.innerHeight + covered > LEAST_KEYBOARD
    const opens = open && !root.classList.contains('typing')
    root.classList.toggle('typing', open)
    if (opens) requestAnimationFrame(() => field?.scrollIntoView({ block: 'center' }))
  }

  function released() {
    pressed = false
    measure()
  }

  watchKeyboard((height) => {
    covered = height
    root.style.setProperty('--keyboard', `${covered}px`)
    measure()
  })
  addEventListener('resize', measure)
  addEventListener('pointerdown', () => (pressed = true), true)
  for (const end of ['pointerup', 'pointercancel']) addEventListener(end, () => setTimeout(released, CLICK_COMES), true)
}

/**
 * Lets a button be pressed without leaving the field that is being typed in. A field takes over what the keyboard is
 * still composing only when it is left, or when it has changed.
 */
export function keepFocus(press: Event) {
  press.preventDefault()
  document.activeElement?.dispatchEvent(new Event('change'))
}
