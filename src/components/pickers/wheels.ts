import { pad } from '@/common/dates'

/** January is 1. */
export const daysIn = (year: number, month: number) => new Date(year, month, 0).getDate()

/** The options of a wheel of numbers from `first` on. Their values are their positions. */
export const wheel = (length: number, unit: string, first = 0) =>
  Array.from({ length }, (_, value) => ({ text: pad(first + value) + unit, value }))
