import { countLost } from '../http'
import { currentPage, stack } from './page'

/** The dialler, the map and the browser report that they opened before the app has left the screen. */
const LEAVING = 2000
/** What was on screen for so long is out of date. */
const STALE_AFTER = 3 * 60_000
/** A phone that wakes often has its line some seconds later than its user. */
const TRIES_AGAIN_AFTER = [2000, 4000, 8000]

let errands = 0
let lastErrandEnded = -Infinity
let leftByChoice = false
let leftAt = 0
/** How many requests had been lost when the page was last renewed after an absence. */
let lostBefore: number | undefined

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
  if (Date.now() - leftAt > STALE_AFTER || renewalFailed()) void renew()
}

const renewalFailed = () => lostBefore !== undefined && countLost() !== lostBefore

async function renew() {
  const page = currentPage()
  const absence = leftAt
  for (const open of stack) open.outdated = open !== page
  const ask = () => {
    lostBefore = countLost()
    page?.emit('onShow', true)
    page?.emit('onOutdated')
  }
  ask()
  for (const pause of TRIES_AGAIN_AFTER) {
    await nextTry(pause)
    // The return from another absence goes on with it.
    if (leftAt !== absence) return
    if (!page?.isTop) break
    if (renewalFailed()) ask()
  }
  lostBefore = undefined
}

/** Without a line each try would only say so once more. */
const nextTry = (pause: number) =>
  new Promise((resolve) => {
    if (navigator.onLine) setTimeout(resolve, pause)
    else addEventListener('online', resolve, { once: true })
  })
