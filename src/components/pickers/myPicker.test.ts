/*
 * Opens the picker under a set date, turns columns by clicking their options and reads the date
 * and time it confirms. `open` does the mounting and returns the helpers that the tests share.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import myPicker from './myPicker.vue'

// Ends the mocked date, which would otherwise last into the next test.
afterEach(() => void vi.useRealTimers())

async function open(now: string, text?: string) {
  // Set before mounting, because a picker opened without a text starts at today's date.
  vi.setSystemTime(new Date(now))
  const picker = mount(myPicker)
  picker.vm.show(text)
  await flushPromises()
  // Columns are looked up at each call, since a turn of year or month can change the days. 0 is
  // the year, 1 the month, 2 the day.
  const options = (column: number) => picker.findAll('.van-picker-column')[column]!.findAll('li')
  const press = async (control: { trigger(event: string): unknown }) => {
    await control.trigger('click')
    await flushPromises()
  }
  return { picker, options, press }
}

it.each([
  [undefined, ['2027-03-31', '00:00:00'], 31],
  ['2028-02-29 07:05:30', ['2028-02-29', '07:05:30'], 29],
  ['2027-04-02', ['2027-04-02', '00:00:00'], 30],
  ['2023-02-01 10:00:00', ['2023-02-01', '10:00:00'], 28],
])('opened at %s, it confirms %j among %i days', async (text, value, days) => {
  const { picker, options, press } = await open('2027-03-31T15:00', text)
  expect(options(2)).toHaveLength(days)
  await press(picker.get('.van-picker__confirm'))
  expect(picker.emitted('onConfirm')).toEqual([[value]])
})

// 2000 is divisible by 400 and so a leap year; 2100 is divisible by 100 only and is not.
it.each([
  ['2000', '2000-02-29'],
  ['2100', '2100-02-28'],
])('in %s, turning from 31 January to February gives its last day', async (year, date) => {
  const { picker, options, press } = await open(`${year}-01-31T15:00`)
  await press(options(1)[1]!)
  await press(picker.get('.van-picker__confirm'))
  expect(picker.emitted('onConfirm')).toEqual([[[date, '00:00:00']]])
})

it("turns from last year's date to the same day of this year", async () => {
  const { picker, options, press } = await open('2027-01-04T15:00', '2026-05-01 10:00:00')
  await press(options(0).find((year) => year.text() === '2027年')!)
  await press(picker.get('.van-picker__confirm'))
  expect(picker.emitted('onConfirm')).toEqual([[['2027-05-01', '10:00:00']]])
})
