import { countLost, nextAnswer } from '../http'
import { currentPage, stack } from './page'

/** The dialler, the map and the browser report that they opened before the app has left the screen. */
const LEAVING = 2000
/** What was on screen for so long is out of date. */
const STALE_AFTER = 3 * 60_000
/** A phone that wakes often has its line some seconds later than its user. */
const LOOKS_EVERY = 2000
/** On a dead line a request is given up after a minute. */
const LOOKS = 30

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
  leftByChoice = !errands && Date.now() - lastErrandEnded > LEAVING
  // An errand is no new absence, and the last one's renewal goes on.
  if (leftByChoice) leftAt = Date.now()
}

export function enterForeground() {
  const resumed = leftByChoice && !errands
  leftByChoice = false
  if (!resumed) return
  currentPage()?.emit('onResume')
  if (Date.now() - leftAt > STALE_AFTER || renewalFailed()) void renew()
}

const renewalFailed = () => lostBefore !== undefined && countLost() !== lostBefore

function ask() {
  lostBefore = countLost()
  for (const page of stack) page.outdated = !page.isTop
  currentPage()?.emit('onShow', true)
  currentPage()?.emit('onOutdated')
}

/** Brings all that is on screen up to date, as after an absence. */
export async function renew() {
  const absence = leftAt
  ask()
  for (let looks = 0; looks < LOOKS && !renewalFailed() && leftAt === absence; looks++) await nextLook()
  if (renewalFailed()) await lineBack(absence)
  // The return from another absence goes on with it.
  if (leftAt !== absence) return
  if (renewalFailed()) ask()
  lostBefore = undefined
}

let callServer: () => unknown = () => {}

/** `call` brings an answer and changes nothing: renewing the page to find out would tell each time that it failed. */
export function useServerCall(call: () => unknown) {
  callServer = call
}

async function lineBack(absence: number) {
  let isBack = false
  const back = nextAnswer().then(() => (isBack = true))
  // Ever more slowly: it may be the server that is down, and for everybody.
  for (let pause = LOOKS_EVERY; !isBack && leftAt === absence; pause += 1000) {
    callServer()
    await Promise.race([back, nextLook(pause)])
  }
}

const nextLook = (pause = LOOKS_EVERY) =>
  new Promise((resolve) => {
    if (navigator.onLine) setTimeout(resolve, pause)
    else addEventListener('online', resolve, { once: true })
  })
