import { deadlineAt } from '@/common/countdown'
import { today as serverDay } from '@/common/dates'
import { HOME } from '@/platform/pages'

export interface CalendarDate {
  year: number
  /** From 1. */
  month: number
  day: number
}

export function today(): CalendarDate {
  const [year = 0, month = 0, day = 0] = serverDay().split('-').map(Number)
  return { year, month, day }
}

export const endOf = ({ year, month, day }: CalendarDate) => deadlineAt(`${year}-${month}-${day}`) + 86_400_000

/** The weekday of the month's first day, from Sunday, and for each day whether it is among the server's dates. */
export function calendarOf({ year, month }: CalendarDate, signed: string[]) {
  const length = new Date(year, month, 0).getDate()
  return {
    blanks: new Date(year, month - 1, 1).getDay(),
    days: Array.from({ length }, (_, at) => signed.includes(`${year}-${month}-${at + 1}`)),
  }
}

/** Reached from the home tab, the page opens the points ledger. From anywhere else the ledger lies below it. */
export const cameFromHome = (routes: string[]) =>
  [2, 3].includes(routes.length) && routes.slice(0, -1).every((route) => route === HOME)
