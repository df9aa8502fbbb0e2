// The gateway's one clock. Nothing else asks the host for the time.
import type { DateTime, Instant, Shop } from '../records'
import { perShop } from '../handlers'

export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** What the operator takes to decide on anything that was filed. */
export const REVIEW_TIME = 5 * MINUTE

/** The server stands at +08:00, whatever the host's zone. */
const ZONE = 8 * HOUR

const clocks = perShop((): { ahead: number; stoppedAt?: Instant } => ({ ahead: 0 }))

export const now = (shop: Shop): Instant => clocks(shop).stoppedAt ?? Date.now() + clocks(shop).ahead

/** Negative for what has passed. */
export const secondsUntil = (shop: Shop, time: Instant) => Math.ceil((time - now(shop)) / 1000)

/** The clock runs on from there. */
export function setClock(shop: Shop, time: Instant) {
  clocks(shop).ahead = time - Date.now()
  catchUp(shop)
}

/** Does `work` as if it were `time`: for the demo's past, and for what fell due between two requests. */
export function asOf<T>(shop: Shop, time: Instant, work: () => T): T {
  const clock = clocks(shop)
  const before = clock.stoppedAt
  clock.stoppedAt = time
  try {
    return work()
  } finally {
    clock.stoppedAt = before
  }
}

const timedRules: ((shop: Shop) => void)[] = []

/** Adds a rule that changes records whose time has come. It runs before every answer, so it must bear repeating. */
export const timed = (rule: (shop: Shop) => void) => void timedRules.push(rule)

export const catchUp = (shop: Shop) => timedRules.forEach((rule) => rule(shop))

export const dateTime = (time: Instant): DateTime => new Date(time + ZONE).toISOString().slice(0, 19).replace('T', ' ')

/** A few answers give their times in UTC, and the app adds the eight hours. */
export const utcTime = (time: Instant) => new Date(time).toISOString().slice(0, 19)

/** `YYYY-MM-DD` */
export const dayOf = (time: Instant) => dateTime(time).slice(0, 10)

export const startOfDay = (time: Instant): Instant => time - ((time + ZONE) % DAY)

/** Reads a day, or a day with its time. NaN for anything else. */
export const instantOf = (text = ''): Instant =>
  Date.parse(`${text.includes(' ') ? text.replace(' ', 'T') : `${text}T00:00:00`}+08:00`)
