import { expect, it, vi } from 'vitest'
import { loadStoredLanguage } from '@/language'
import { feedback } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { dateFormat, GMTConvert, GMTConvertYMD, GMTConvertYMDHM } from './dates'
import { toCents } from './money'
import { divideMoney, formatDate, formatTime, getTimeDiff } from './util'
import { telephone } from './validators'

it('adds eight hours to the wall clock, also across a clock change', () => {
  vi.stubEnv('TZ', 'Europe/Berlin')
  const filters = [GMTConvert, GMTConvertYMDHM, GMTConvertYMD]
  const printed = filters.map((filter) => filter('2023-04-20T18:30:05.000+0000'))
  expect(printed).toEqual(['2023-04-21 02:30:05', '2023-04-21 02:30', '2023-04-21'])
  expect(GMTConvert('2023-03-25 22:00:00')).toBe('2023-03-26 06:00:00')
  expect([null, 5, 'soon', '2023-13-45 00:00:00'].map(GMTConvert)).toEqual(['', '', '', ''])
})

it("prints a moment by the server's clock, and says so when there is none", () => {
  vi.stubEnv('TZ', 'America/New_York')
  expect([0, '2023-04-20 08:05:09'].map(dateFormat)).toEqual(['1970/01/01 08:00:00', '2023/04/20 08:05:09'])
  expect(new Set([null, undefined, '', 'soon'].map(dateFormat))).toEqual(new Set(['暂无时间']))
})

it('fills a short date from today without rolling into the next month', () => {
  vi.useFakeTimers({ now: new Date(2024, 0, 31, 12) })
  expect(formatDate('2023-02').fmt10).toBe('2023-02-28 00:00:00')
  expect(formatDate('2023').fmt10).toBe('2023-01-31 00:00:00')
  expect(formatDate('2023-04-20T08:05:09.7Z')).toMatchObject({ fmt2: '2023年4月20日', fmt8: '8:5', day: '星期四' })
  expect(formatDate('').fmt1).toBeNull()
})

it('counts the time left, negative for the past', () => {
  vi.useFakeTimers({ now: new Date('2024-01-01T00:00+08:00') })
  expect(getTimeDiff('2024-01-02 01:12:05')).toEqual({ days: 1, hours: '01', minutes: 12, seconds: '05' })
  expect(getTimeDiff('2023-12-31 23:59:59')).toEqual({ days: -1, hours: -1, minutes: -1, seconds: -1 })
  expect([90061, -1].map(formatTime)).toEqual(['25:01:01', -1])
})

it('splits and counts money exactly', () => {
  expect(divideMoney({}, '12.50', 'z_')).toEqual({ z_integer: '12', z_decimal: '50' })
  expect(divideMoney({ decimal: '50' }, '12', '')).toEqual({ integer: '12' })
  expect(['19.99', 0.29, '', 'free', undefined].map(toCents)).toEqual([1999, 29, 0, 0, 0])
})

it('judges a phone number, and complains in the stored language', async () => {
  expect([telephone('13800138000'), telephone(''), feedback.toast]).toEqual([1, 2, ''])
  expect([telephone('12800138000'), feedback.toast]).toEqual([3, '请输入正确的手机号！'])
  storage.set('language', 'en')
  await loadStoredLanguage()
  expect([telephone('1380013800'), feedback.toast]).toEqual([3, 'Please enter the correct phone number!'])
})
