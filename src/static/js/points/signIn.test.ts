import { expect, it } from 'vitest'
import { HOME } from '@/platform/pages'
import { calendarOf, cameFromHome, endOf } from './signIn'

it.each([
  [2024, 9, 0, 30],
  [2024, 6, 6, 30],
  [2024, 2, 4, 29],
])('%i-%i begins after %i empty cells and has %i days', (year, month, blanks, length) => {
  expect(calendarOf({ year, month, day: 1 }, [])).toMatchObject({ blanks, days: { length } })
})

it("ends the day by the server's clock, wherever the phone is", () => {
  expect(endOf({ year: 2024, month: 2, day: 29 })).toBe(Date.parse('2024-03-01T00:00:00+08:00'))
})

it('marks only dates of this month that are written without leading zeros', () => {
  const { days } = calendarOf({ year: 2024, month: 3, day: 20 }, ['2024-3-5', '2024-03-06', '2024-2-7', '2024-3-31'])
  expect(days.flatMap((signed, at) => (signed ? at + 1 : []))).toEqual([5, 31])
})

it.each([
  [[HOME], true],
  [[HOME, HOME], true],
  [[], false],
  [[HOME, '/pagesE/my/myScore'], false],
  [[HOME, HOME, HOME], false],
])('above %j the balance opens the ledger: %s', (below, opens) => {
  expect(cameFromHome([...below, '/pagesA/shop/sign'])).toBe(opens)
})
