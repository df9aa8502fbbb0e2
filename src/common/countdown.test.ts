import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import Countdown from '@/components/content/Countdown.vue'
import { Page } from '@/platform/pages/page'
import { createCountDown, deadlineAt, deadlineIn } from './countdown'

const DAY = 86_400

let day = 0
beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 2, ++day, 10) }))
afterEach(() => void vi.useRealTimers())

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

it('follows the clock across a sleep, ends once, and leaves no timer', async () => {
  const view = mount(Countdown, { props: { until: deadlineIn(600) } })
  await vi.advanceTimersByTimeAsync(1000)
  expect(view.text()).toBe('00:09:59')

  vi.setSystemTime(Date.now() + 597_000)
  await vi.advanceTimersByTimeAsync(1000)
  expect([view.text(), view.emitted('end')]).toEqual(['00:00:01', undefined])
  await vi.advanceTimersByTimeAsync(5000)
  expect([view.text(), view.emitted('end'), vi.getTimerCount()]).toEqual(['00:00:00', [[]], 0])

  await view.setProps({ until: deadlineIn(600) })
  await view.setProps({ until: deadlineAt('2020-01-01 10:00:00') })
  expect(view.emitted('end')).toHaveLength(1)

  await view.setProps({ until: deadlineIn(600) })
  view.unmount()
  await vi.advanceTimersByTimeAsync(1000)
  expect(vi.getTimerCount()).toBe(0)
})

it('a deadline acts once however late the tick, and never when withdrawn or on a closed page', () => {
  const page = new Page('', {}, {}, {})
  const reached = vi.fn()
  const setCountDown = createCountDown(page, reached)

  const deadline = deadlineIn(60)
  setCountDown(deadline)
  vi.setSystemTime(deadline + 30_000)
  vi.advanceTimersByTime(1000)
  setCountDown(deadline)
  expect([reached.mock.calls.length, vi.getTimerCount()]).toEqual([1, 0])

  setCountDown(deadlineIn(1))
  setCountDown()
  vi.advanceTimersByTime(2000)
  page.unload()
  setCountDown(deadlineIn(-1))
  setCountDown(deadlineIn(1))
  expect([reached.mock.calls.length, vi.getTimerCount()]).toEqual([1, 0])
})
