import { shallowRef, watch } from 'vue'
import type { Numeric } from '@/api'
import type { Page } from '@/platform/pages'
import { serverNow } from '@/platform/clock'
import { serverTime } from './dates'
import { withLoaders, type Loader } from './loader'
import type { PagedList } from './pagedList'

/** Milliseconds since 1970 by the server's clock, which a phone that slept or a late tick cannot put behind. */
export type Deadline = number

/** For a server's time text or milliseconds. What is neither has passed. */
export const deadlineAt = (moment: Numeric | null | undefined): Deadline => serverTime(moment ?? 0) || 0

/** For an answer that gives the seconds left: call it when the answer arrives. */
export const deadlineIn = (seconds: Numeric | null | undefined): Deadline => serverNow() + (Number(seconds) || 0) * 1000

const lastTick = shallowRef(0)
let nextTick = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** One timer serves all countdowns. Only a reader winds it up, so it runs down by itself when none is left. */
function followClock() {
  const due = (Math.floor(serverNow() / 1000) + 1) * 1000
  if (due !== nextTick) {
    nextTick = due
    // A phone that slept finds the last one still out, and each would wind up the next.
    clearTimeout(timer)
    timer = setTimeout(() => {
      nextTick = 0
      lastTick.value++
    }, due - serverNow())
  }
  return lastTick.value
}

export const hasPassed = (deadline: Deadline) => serverNow() >= deadline

/** Never below 0. A template or a computed value that asks is kept up to date, second by second, until it is 0. */
export function secondsLeft(deadline: Deadline | undefined): number {
  const seconds = Math.ceil((Number(deadline) - serverNow()) / 1000)
  if (!(seconds > 0)) return 0
  followClock()
  return seconds
}

export const splitSeconds = (total: number) => ({
  days: Math.floor(total / 86_400),
  hours: Math.floor(total / 3600) % 24,
  minutes: Math.floor(total / 60) % 60,
  seconds: total % 60,
})

/** A server that has not followed yet is asked again: it is busiest just then, so ever more seldom. */
const pause = (asking: number) => Math.max(3000, asking / 3)

/** The `spread` where thousands wait for the same moment. With the ticker's second, all have asked within five. */
export const CROWD = 4

export interface CountDownRules {
  /** What `reached` runs. It must be named where that comes only after a wait; while it is out, nothing asks again. */
  loader?: Loader
  /**
   * Each phone asks after its own share of so many seconds, and only for a page on top, which loads at its next show
   * anyway. What it shows and allows must turn by the clock meanwhile.
   */
  spread?: number
  /** For a page without a clock: it does not go on asking. */
  once?: boolean
}

let countDowns = 0

/**
 * Keeps what the page shows true to the clock. It returns the way to name, after each load, the moment at which that is
 * over; none stops the wait. `reached` then loads again, until the answer names a later moment or none.
 */
export function createCountDown(page: Page, reached: () => unknown, { loader, spread = 0, once }: CountDownRules = {}) {
  const ticker = `countdown ${++countDowns}`
  /** Phones that began together must not go on asking together. */
  const share = Math.random()
  const isDue = (deadline: Deadline) => hasPassed(deadline + share * spread * 1000)
  let asked: { since: number; at: number } | undefined
  /** It ends with the sign-in, or the popup would return every few seconds. The next load that arrives starts it again. */
  async function load() {
    const { loading, loaders } = withLoaders(async () => reached())
    await loading
    if (loader?.signedOut || loaders.some(({ signedOut }) => signedOut)) page.stop(ticker)
  }
  return (deadline?: Deadline) => {
    if (!deadline || !hasPassed(deadline)) asked = undefined
    if (!deadline || (once && (asked || isDue(deadline)))) return page.stop(ticker)
    const check = () => {
      if (page.closed || loader?.loading || !isDue(deadline)) return
      const at = serverNow()
      // A covered page loads at its next show.
      if ((spread || asked) && !page.isTop) return
      if (asked && Math.abs(at - asked.at) < pause((asked.at - asked.since) * (1 + share))) return
      asked = { at, since: asked?.since ?? at }
      if (once) page.stop(ticker)
      return load()
    }
    page.every(ticker, 1000, check)
    void check()
  }
}

export function earliest(deadlines: (Deadline | undefined)[]): Deadline | undefined {
  const known = deadlines.flatMap((deadline) => deadline ?? [])
  return known.length ? Math.min(...known) : undefined
}

/** The same for a list, each of whose rows may have a deadline. */
export function followRows<Row>(
  page: Page,
  list: PagedList<Row>,
  deadlineOf: (row: Row) => Deadline | undefined,
  { reached = () => list.refresh(), spread }: { reached?: () => unknown; spread?: number } = {},
) {
  const setCountDown = createCountDown(page, reached, { loader: list.loader, spread })
  watch(
    () => list.rows,
    (rows) => setCountDown(earliest(rows.map(deadlineOf))),
  )
}
