// The second half of a double tap belongs to what the first half met, not to what has come under the finger since.
import { log } from './log'
import { CONTROL } from './taps'

const DOUBLE_TAP = 500
/** Back and back again, or level after level of a sheet: people take these steps quickly, and mean each. */
const STEP = 350
const LONG_PRESS = 400
const REACH = 24
const BACK = '返回'
/** Each tap counts, and changes the row that the control stands in. */
const COUNTER = '.stepper, [role=radiogroup]'

/** What lies under a finger. */
export interface Sight {
  /** The page, sheet or overlay. */
  layer: Element | null
  control: Element | null
  words: string
  row: string
}

export interface Tap {
  time: number
  x: number
  y: number
  met: Sight
}

const isNear = (a: Pick<Tap, 'x' | 'y'>, b: Pick<Tap, 'x' | 'y'>) => Math.hypot(a.x - b.x, a.y - b.y) <= REACH

const layerOf = (element: Element | null) => element?.closest('.van-popup, .van-overlay, [data-route]') ?? null

export function sightOf(element: Element | null): Sight {
  const row = element?.closest('article, li') ?? null
  const control = element?.closest(`${CONTROL}, [role=switch]`) ?? row ?? element
  return {
    layer: layerOf(element),
    control,
    words: control?.getAttribute('aria-label') ?? control?.textContent ?? '',
    row: control?.closest(COUNTER) ? '' : (row?.textContent ?? ''),
  }
}

/** `now` is what lies at the place of the `last` tap when the `next` one begins. */
export function isSecondHalf(last: Tap, next: Tap, now: Sight): boolean {
  const { met } = last
  const sameLayer = met.layer === next.met.layer
  const isStep = (met.words === BACK && next.met.words === BACK) || (sameLayer && !!met.layer?.matches('.van-popup'))
  if (next.time - last.time >= (isStep ? STEP : DOUBLE_TAP)) return false
  if (!isNear(last, next)) return false
  return !sameLayer || met.control !== now.control || met.words !== now.words || met.row !== now.row
}

let last: Tap | undefined
/** The finger that may be about to click. */
let finger: { layer: Element | null; dropped: boolean } | undefined

function judge({ target, clientX: x, clientY: y, timeStamp: time }: PointerEvent) {
  const tap = { time, x, y, met: sightOf(target as Element) }
  const dropped = !!last && isSecondHalf(last, tap, sightOf(document.elementFromPoint(last.x, last.y)))
  finger = { layer: tap.met.layer, dropped }
  if (!dropped) last = tap
}

/** A drag is no tap, and neither is a long press. */
function release({ clientX: x, clientY: y, timeStamp }: PointerEvent) {
  if (!last || !finger || finger.dropped) return
  if (timeStamp - last.time >= LONG_PRESS || !isNear(last, { x, y })) last = undefined
}

/** It scrolls instead. */
const forget = () => void (last = finger = undefined)

function drop(event: MouseEvent) {
  // Enter, a screen reader and `click()` come without a finger.
  if (!finger || !event.isTrusted || !event.detail) return
  // A page or sheet that has arrived while the finger was down would get the click too.
  const dropped = finger.dropped || layerOf(event.target as Element) !== finger.layer
  finger = undefined
  if (!dropped) return
  log('dropped the second half of a double tap')
  event.preventDefault()
  event.stopImmediatePropagation()
}

export function dropSecondHalves() {
  document.addEventListener('pointerdown', judge, { capture: true, passive: true })
  document.addEventListener('pointerup', release, true)
  document.addEventListener('pointercancel', forget, true)
  document.addEventListener('click', drop, true)
}
