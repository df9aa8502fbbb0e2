import { shallowRef } from 'vue'
import type { Numeric } from '@/api'
import type { Page } from '@/platform/pages'
import { parseLocalTime } from './dates'

/** Milliseconds since 1970. Countdowns read the clock, so a phone that slept or a late tick cannot put them behind. */
export type Deadline = number

/** For a server's time text or milliseconds. What is neither has passed. */
export const deadlineAt = (moment: Numeric | null | undefined): Deadline => parseLocalTime(moment ?? 0).getTime() || 0

/** For an answer that gives the seconds left: call it when the answer arrives. */
export const deadlineIn = (seconds: Numeric | null | undefined): Deadline => Date.now() + (Number(seconds) || 0) * 1000

const lastTick = shallowRef(0)
let nextTick = 0

/** One timer serves all countdowns. Only a reader winds it up, so it runs down by itself when none is left. */
function followClock() {
  const due = (Math.floor(Date.now() / 1000) + 1) * 1000
  if (due !== nextTick) {
    nextTick = due
    setTimeout(() => {
      nextTick = 0
      lastTick.value++
    }, due - Date.now())
  }
  return lastTick.value
}

/** Never below 0. A template or a computed value that asks is kept up to date, second by second, until it is 0. */
export function secondsLeft(deadline: Deadline | undefined): number {
  const seconds = Math.ceil((Number(deadline) - Date.now()) / 1000)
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

let countDowns = 0

/**
 * Returns the way to set the deadline at which `reached` runs; setting none stops the wait.
 * Each deadline counts once, however often it is set, so a reload that brings the same one does not loop.
 */
export function createCountDown(page: Page, reached: () => unknown) {
  const ticker = `countdown ${++countDowns}`
  const passed = new Set<Deadline>()
  return (deadline?: Deadline) => {
    if (!deadline) return page.stop(ticker)
    const check = () => {
      if (Date.now() < deadline) return
      page.stop(ticker)
      if (passed.has(deadline) || page.closed) return
      passed.add(deadline)
      reached()
    }
    page.every(ticker, 1000, check)
    check()
  }
}
