import { currentPage } from './page'

/** The dialler, the map and the browser report that they opened before the app has left the screen. */
const LEAVING = 2000
/** What was on screen for so long is out of date. */
const STALE_AFTER = 3 * 60_000

let errands = 0
let lastErrandEnded = -Infinity
let leftByChoice = false
let leftAt = 0

/** For work that may take the user to another app or a screen of the system: coming back from there is no resume. */
export async function asErrand<T>(work: () => Promise<T>): Promise<T> {
  errands++
  try {
    return await work()
  } finally {
    errands--
    lastErrandEnded = Date.now()
  }
}

export function enterBackground() {
  leftAt = Date.now()
  leftByChoice = !errands && leftAt - lastErrandEnded > LEAVING
}

export function enterForeground() {
  const resumed = leftByChoice && !errands
  leftByChoice = false
  if (!resumed) return
  currentPage()?.emit('onResume')
  if (Date.now() - leftAt > STALE_AFTER) currentPage()?.emit('onShow', true)
}
