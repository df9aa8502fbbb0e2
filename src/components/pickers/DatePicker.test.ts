/*
 * Turns the wheels by clicking options, confirms, and compares the one date emitted, which must
 * exist in the calendar and lie between `earliest` and `latest`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import DatePicker from './DatePicker.vue'

const earliest = new Date('2027-03-31T15:20')
const latest = new Date('2029-01-01T08:00')

// In the third row the last turn leads back to February 2027, which lies before `earliest`, so
// `earliest` itself is confirmed.
it.each([
  [[], true, '2027-03-31T15:20'],
  [['2028年', '02月'], true, '2028-02-29T15:20'],
  [['2028年', '02月', '09时', '2027年'], true, '2027-03-31T15:20'],
  [['2029年'], true, '2029-01-01T08:00'],
  [['04月'], false, '2027-04-30T00:00'],
])('turned to %j, it stays on a real day within its bounds', async (turns, minutes, confirmed) => {
  const picker = mount(DatePicker, { props: { show: true, title: '', earliest, latest, minutes } })
  await flushPromises()
  for (const text of turns) {
    await picker
      .findAll('li')
      .find((option) => option.text() === text)!
      .trigger('click')
    await flushPromises()
  }
  await picker.get('.van-picker__confirm').trigger('click')
  await flushPromises()
  expect(picker.emitted('confirm')).toEqual([[new Date(confirmed)]])
})
