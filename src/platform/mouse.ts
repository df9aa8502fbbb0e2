// In a browser without a touch screen, the mouse does what a finger would.
import '@vant/touch-emulator'

const SLOP = 10

let press: { x: number; y: number; strip?: Element; scrolled: number } | undefined
let dragged = false

function stripAround(element: Element | null): Element | undefined {
  if (!element) return undefined
  const scrolls = element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX)
  return scrolls ? element : stripAround(element.parentElement)
}

function down({ target, clientX: x, clientY: y, button }: MouseEvent) {
  if (button || !(target instanceof Element) || target.closest('input, textarea')) return
  const strip = stripAround(target)
  press = { x, y, strip, scrolled: strip?.scrollLeft ?? 0 }
}

function move({ clientX, clientY, buttons }: MouseEvent) {
  if (!press || !buttons) return
  dragged ||= Math.hypot(clientX - press.x, clientY - press.y) > SLOP
  if (!dragged || !press.strip) return
  press.strip.scrollLeft = press.scrolled + press.x - clientX
  getSelection()?.removeAllRanges()
}

function up() {
  press = undefined
  // After the click that may follow.
  setTimeout(() => (dragged = false))
}

function click(event: MouseEvent) {
  if (!dragged) return
  dragged = false
  event.preventDefault()
  event.stopPropagation()
}

addEventListener('mousedown', down, true)
addEventListener('mousemove', move, true)
addEventListener('mouseup', up, true)
addEventListener('click', click, true)
// The browser would carry a picture away in the middle of a swipe.
addEventListener('dragstart', (event) => event.preventDefault())
