import { shallowRef } from 'vue'
import type { Numeric } from '@/api'
import type { Page } from '@/platform/pages'
import { serverNow } from '@/platform/clock'
import { serverTime } from './dates'

/** Milliseconds since 1970 by the server's clock, which a phone that slept or a late tick cannot put behind. */
export type Deadline = number

/** For a server's time text or milliseconds. What is neither has passed. */
export const deadlineAt = (moment: Numeric | null | undefined): Deadline => serverTime(moment ?? 0) || 0

/** For an answer that gives the seconds left: call it when the answer arrives. */
export const deadlineIn = (seconds: Numeric | null | undefined): Deadline => serverNow() + (Number(seconds) || 0) * 1000

const lastTick = shallowRef(0)
let nextTick = 0

/** One timer serves all countdowns. Only a reader winds it up, so it runs down by itself when none is left. */
function followClock() {
  const due = (Math.floor(serverNow() / 1000) + 1) * 1000
  if (due !== nextTick) {
    nextTick = due
    setTimeout(() => {
      nextTick = 0
      lastTick.value++
    }, due - serverNow())
  }
  return lastTick.value
}

export const hasPassed = (deadline: Deadline) => serverNow() >= deadline

/** The next moment at which something on a page changes, or one that the server has yet to follow. */
export const earliest = (deadlines: (Deadline | undefined)[]): Deadline | undefined =>
  deadlines.reduce((first, next) => (first && next ? Math.min(first, next) : first || next), undefined)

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

let countDowns = 0

/**
 * Keeps what the page shows true to the clock. It returns the way to name, after each load, the moment at which that is
 * over; none stops the wait. `reached` then loads again, until the answer names a later moment or none.
 */
export function createCountDown(page: Page, reached: () => unknown) {
  const ticker = `countdown ${++countDowns}`
  let asked: { deadline: Deadline; since: number; at: number } | undefined
  return (deadline?: Deadline) => {
    if (!deadline) return page.stop(ticker)
    const check = () => {
      const at = serverNow()
      if (page.closed || at < deadline) return
      if (asked && Math.abs(at - asked.at) < pause(asked.at - asked.since)) return
      const again = asked?.deadline === deadline
      // A covered page loads at its next show.
      if (again && !page.isTop) return
      asked = { deadline, at, since: (again && asked?.since) || at }
      return reached()
    }
    page.every(ticker, 1000, check)
    check()
  }
}
