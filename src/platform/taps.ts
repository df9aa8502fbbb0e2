// How a tap is answered, for every page at once: this file marks the element, the base styles draw the marks.
import { computed, shallowReactive, watch } from 'vue'
import { feedback } from './feedback'
import { popups } from './feedback/onScreen'

const A_MOMENT = 300
export const BUTTON = 'button, [role=button]'
export const CONTROL = `${BUTTON}, a[href], [role=tab], [role=checkbox], [role=radio], .pressable`
const PRESSES_ITSELF = ':disabled, [aria-disabled=true], .van-button, .van-cell, .van-key, .van-overlay'

/** Told by its size, so that no page has to say which of its buttons are rows or cards. */
const isSurface = (element: HTMLElement) =>
  !element.matches('.van-button') && (element.offsetWidth > 140 || element.offsetHeight > 96)

function markPress({ target }: Event) {
  if (!(target instanceof Element)) return
  const control = target.closest<HTMLElement>(CONTROL)
  // A card that opens something is an article with its title as a button.
  const article = target.closest<HTMLElement>('article:not(.passive)')
  const card = article?.querySelector('button') && !target.closest('input, textarea') ? article : null
  const own = control && (!card || !isSurface(control)) ? control : card

  for (const earlier of document.querySelectorAll('[data-press]')) earlier.removeAttribute('data-press')
  if (own && !own.matches(PRESSES_ITSELF)) own.dataset.press = isSurface(own) ? 'surface' : 'control'
}

/** The button whose tap is being handled. Enter in a form arrives as a tap on its button too. */
let tapped: HTMLElement | undefined

function noteTap({ target }: Event) {
  const button = (target instanceof Element && target.closest<HTMLElement>(BUTTON)) || undefined
  tapped = button
  setTimeout(() => tapped === button && (tapped = undefined))
}

const DRAWN_CONTROL = `:is(${CONTROL}, [role=switch], [role=menuitem]):not(button, a)`

/** The kit draws its controls as plain elements: they take the focus, and no key. Of its tabs only one takes that. */
function pressByKey(event: KeyboardEvent) {
  const { target, key, repeat } = event
  if (!(target instanceof HTMLElement) || !target.matches(DRAWN_CONTROL)) return
  const { previousElementSibling: before, nextElementSibling: after } = target
  const pressed = { ' ': target, Enter: target, ArrowLeft: before, ArrowRight: after }[key]
  if (!(pressed instanceof HTMLElement) || (pressed !== target && !pressed.matches('[role=tab]'))) return
  event.preventDefault()
  pressed.focus()
  if (!repeat) pressed.click()
}

/** To the browser a phone's own keyboard is one too: where the focus returned after a word, it would show. */
function markTabbing(event: Event) {
  const byKey = event instanceof KeyboardEvent
  if (!byKey || event.key === 'Tab') document.documentElement.classList.toggle('tabbing', byKey)
}

export function watchTaps() {
  document.addEventListener('pointerdown', markPress, { capture: true, passive: true })
  for (const event of ['pointerdown', 'keydown'])
    document.addEventListener(event, markTabbing, { capture: true, passive: true })
  document.addEventListener('click', noteTap, true)
  document.addEventListener('keydown', pressByKey)
}

const running = shallowReactive<{ button: HTMLElement }[]>([])
const openers = new WeakMap<Element, HTMLElement | undefined>()

/** Work that is confirmed in a sheet, and goes on after it has closed, shows on the button that opened the sheet. */
export function noteOpener(): (popup: Element) => void {
  const opener = tapped ?? running[running.length - 1]?.button
  return (popup) => void openers.set(popup, opener && !popup.contains(opener) ? opener : undefined)
}

function placeOfSpinner(button: HTMLElement) {
  const open = popups.shown().map(({ element }) => element)
  const home = button.closest<HTMLElement>('.van-popup')
  const place = home && !open.includes(home) ? openers.get(home) : button
  // Under a dialog, a sheet or a keypad, it is the user who is waited for.
  return place && (open[open.length - 1]?.contains(place) ?? true) ? place : undefined
}

const working = computed(() => (feedback.loading ? [] : running.flatMap(({ button }) => placeOfSpinner(button) ?? [])))
const timers = new Map<HTMLElement, ReturnType<typeof setTimeout>>()

watch(working, (buttons) => {
  for (const [button, timer] of timers) {
    if (buttons.includes(button)) continue
    clearTimeout(timer)
    timers.delete(button)
    button.removeAttribute('aria-busy')
  }
  for (const button of buttons) {
    const mark = () => isSurface(button) || button.setAttribute('aria-busy', 'true')
    if (!timers.has(button)) timers.set(button, setTimeout(mark, A_MOMENT))
  }
})

/** Shows work on the button that is being tapped, if there is one, until the returned function is called. */
export function showWorkOnTappedButton(): () => void {
  if (!tapped) return () => {}
  const work = { button: tapped }
  running.push(work)
  return () => void running.splice(running.indexOf(work), 1)
}
