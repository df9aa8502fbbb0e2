/*
 * Tests the shared clock, the `Countdown` view and the reloads of `createCountDown` under fake
 * timers, so hours pass at once. The tests name a deadline, advance the time and then compare the
 * text shown, the number of loads or the timers still pending. Pages are put on `stack` by hand,
 * because being on top decides whether some loads happen.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import Countdown from '@/components/content/Countdown.vue'
import { send, useTransport } from '@/platform/http'
import { SignInRequired } from '@/platform/interrupted'
import { Page, stack } from '@/platform/pages/page'
import { createCountDown, deadlineAt, deadlineIn, hasPassed, secondsLeft } from './countdown'
import { today } from './dates'
import { createLoader } from './loader'

const DAY = 86_400

/**
 * The clock module keeps its next tick between tests. With the same start time a left-over tick
 * could equal the new one, and no timer would be set.
 */
let day = 0
beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 2, ++day, 10) }))
afterEach(() => void vi.useRealTimers())

// 18,429 seconds are 5 hours, 7 minutes and 9 seconds. Without `days` the hours run past 24, and
// text that is no number counts as 0 seconds.
it.each([
  [100 * 3600, {}, '100:00:00'],
  [59, { days: 'always' }, '00天00:00:59'],
  [3661, { days: 'ifAny' }, '01:01:01'],
  [2 * DAY + 18_429, { days: 'ifAny', units: true }, '02天05时07分09秒'],
  [-5, {}, '00:00:00'],
  ['soon', {}, '00:00:00'],
] as const)('%s seconds with %o read %s', (seconds, props, text) => {
  expect(mount(Countdown, { props: { until: deadlineIn(seconds), ...props } }).text()).toBe(text)
})

it('follows the clock across a sleep, and leaves no timer', async () => {
  const view = mount(Countdown, { props: { until: deadlineIn(600) } })
  await vi.advanceTimersByTimeAsync(1000)
  expect(view.text()).toBe('00:09:59')

  // One second has passed, so a jump of 597 leaves 2 of the 600. The tick set before the jump is
  // still pending and must be replaced, or two timers would run.
  vi.setSystemTime(Date.now() + 597_000)
  // The page that is renewed then reads the clock before the timer's end.
  secondsLeft(deadlineIn(600))
  await vi.advanceTimersByTimeAsync(1000)
  expect([view.text(), vi.getTimerCount()]).toEqual(['00:00:01', 1])
  await vi.advanceTimersByTimeAsync(5000)
  expect([view.text(), vi.getTimerCount()]).toEqual(['00:00:00', 0])

  // A new deadline winds the clock up again; once the view is gone, the pending tick fires without
  // setting another.
  await view.setProps({ until: deadlineIn(600) })
  view.unmount()
  await vi.advanceTimersByTimeAsync(1000)
  expect(vi.getTimerCount()).toBe(0)
})

it.each([
  ['America/New_York', 0],
  ['Asia/Shanghai', 8 * 60_000],
  ['Europe/Berlin', -3 * DAY * 1000],
])("in %s, on a phone that is %i ms ahead, a deadline is the server's", async (zone, ahead) => {
  vi.stubEnv('TZ', zone)
  onTestFinished(() => void vi.unstubAllEnvs())
  // The phone is off by `ahead`, while the answer's date is the true moment: 02:00 GMT is 10:00 at
  // +08:00. The request has to come before the deadlines are read.
  vi.setSystemTime(Date.parse('2025-03-20T10:00:00+08:00') + ahead)
  useTransport(async () => ({ status: 200, text: '{"code":200}', date: 'Thu, 20 Mar 2025 02:00:00 GMT' }))
  await send('https://api.test', {})
  // A precision of -1 allows a difference of just under 5 seconds.
  expect(secondsLeft(deadlineAt('2025-03-20 10:20:00'))).toBeCloseTo(1200, -1)
  expect(hasPassed(deadlineAt('2025-03-20 09:59:00'))).toBe(true)
  expect(today()).toBe('2025-03-20')
})

it('loads at each deadline and again until the server has followed, but not for a covered or closed page', async () => {
  const page = new Page('', {}, {}, {})
  stack.push(page)
  onTestFinished(() => void stack.splice(0))
  const reached = vi.fn()
  const setCountDown = createCountDown(page, reached)
  const callsAfter = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    return reached.mock.calls.length
  }

  const deadline = deadlineIn(60)
  setCountDown(deadline)
  expect(await callsAfter(59_000)).toBe(0)
  expect(await callsAfter(1000)).toBe(1)
  setCountDown(deadline)
  // Naming the same passed deadline does not reset the wait: the next loads come 3 and 6 seconds
  // after the first.
  expect([await callsAfter(2000), await callsAfter(1000), await callsAfter(3000)]).toEqual([1, 2, 3])
  // Later pauses are at least a third of the time spent asking so far, so they keep growing and an
  // hour stays below 30 loads.
  expect(await callsAfter(3_600_000)).toBeLessThan(30)

  const before = await callsAfter(0)
  stack.push(new Page('', {}, {}, {}))
  expect(await callsAfter(3_600_000)).toBe(before)
  setCountDown()
  page.unload()
  setCountDown(deadlineIn(1))
  expect([await callsAfter(5000), vi.getTimerCount()]).toEqual([before, 0])
})

it('where a crowd waits, loads at a moment of its own and only on top; without a clock on it, once', async () => {
  // The share is drawn once, when the countdown is created, so the mock must come first. Half of
  // 60 seconds moves the load from second 10 to second 40.
  vi.spyOn(Math, 'random').mockReturnValueOnce(0.5)
  const page = new Page('', {}, {}, {})
  stack.push(page)
  onTestFinished(() => void stack.splice(0))
  const reached = vi.fn()
  const setCountDown = createCountDown(page, reached, { spread: 60, once: true })
  const deadline = deadlineIn(10)
  setCountDown(deadline)
  await vi.advanceTimersByTimeAsync(39_000)
  expect(reached).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  // The answer may tell that the phone's clock was ahead.
  vi.setSystemTime(Date.now() - 20_000)
  // The clock now reads second 20: the deadline at 10 has still passed, so the earlier load counts
  // and `once` stops the ticker, although second 40 lies ahead again.
  setCountDown(deadline)
  await vi.advanceTimersByTimeAsync(600_000)
  expect(reached).toHaveBeenCalledOnce()

  // A later deadline clears the memory of the first load, so here only the covering page holds the
  // load back.
  setCountDown(deadlineIn(10))
  stack.push(new Page('', {}, {}, {}))
  await vi.advanceTimersByTimeAsync(600_000)
  expect(reached).toHaveBeenCalledOnce()
})

it('ends with the sign-in, and starts again with the next load that arrives', async () => {
  const page = new Page('', {}, {}, {})
  stack.push(page)
  onTestFinished(() => void stack.splice(0))
  const ask = vi.fn(() => Promise.reject(new SignInRequired()))
  const loader = createLoader()
  // No `loader` is named, so the expired sign-in must be noticed through the loaders that
  // `reached` itself runs. Without that stop, 60 seconds would bring many more requests than one.
  const setCountDown = createCountDown(page, () => loader.run(ask))
  for (const asked of [1, 2]) {
    setCountDown(deadlineIn(1))
    await vi.advanceTimersByTimeAsync(60_000)
    expect(ask).toHaveBeenCalledTimes(asked)
  }
})
