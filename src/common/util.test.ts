/*
 * Checks the date, money and phone helpers where the surroundings could distort them: foreign time
 * zones, the end of a month, binary fractions and a changed language.
 */
import { expect, it, vi } from 'vitest'
import { loadStoredLanguage } from '@/language'
import { feedback } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { dateFormat, formatDate, formatTime, GMTConvert, GMTConvertYMD, GMTConvertYMDHM } from './dates'
import { toCents } from './money'
import { telephone } from './validators'

it('adds eight hours to the wall clock, also across a clock change', () => {
  vi.stubEnv('TZ', 'Europe/Berlin')
  const filters = [GMTConvert, GMTConvertYMDHM, GMTConvertYMD]
  const printed = filters.map((filter) => filter('2023-04-20T18:30:05.000+0000'))
  expect(printed).toEqual(['2023-04-21 02:30:05', '2023-04-21 02:30', '2023-04-21'])
  // Berlin skips an hour in this night, so eight elapsed hours would print 07:00. Plain clock
  // arithmetic gives 22:00 + 8 = 06:00.
  expect(GMTConvert('2023-03-25 22:00:00')).toBe('2023-03-26 06:00:00')
  expect([null, 5, 'soon', '2023-13-45 00:00:00'].map(GMTConvert)).toEqual(['', '', '', ''])
})

it("prints a moment by the server's clock, and says so when there is none", () => {
  vi.stubEnv('TZ', 'America/New_York')
  // Zero is a real moment, printed at UTC+8 whatever the device's zone; a text keeps its own
  // digits.
  expect([0, '2023-04-20 08:05:09'].map(dateFormat)).toEqual(['1970/01/01 08:00:00', '2023/04/20 08:05:09'])
  // The set holds one entry only if all four inputs give the same text.
  expect(new Set([null, undefined, '', 'soon'].map(dateFormat))).toEqual(new Set(['暂无时间']))
})

it('fills a short date from today without rolling into the next month', () => {
  vi.useFakeTimers({ now: new Date(2024, 0, 31, 12) })
  // The missing day comes from today, the 31st, and is cut to 28, the last day of February 2023.
  expect(formatDate('2023-02').fmt12).toBe('2023-02-28 00:00')
  expect(formatDate('2023').fmt12).toBe('2023-01-31 00:00')
  expect(formatDate('2023-04-20T08:05:09.7Z').fmt12).toBe('2023-04-20 08:05')
  expect(formatDate('').fmt1).toBeNull()
})

it('counts hours beyond a day', () => {
  // 90061 is 25 × 3600 + 60 + 1. A negative number comes back unchanged.
  expect([90061, -1].map(formatTime)).toEqual(['25:01:01', -1])
})

it('counts money exactly', () => {
  // In floating point 19.99 × 100 falls just below 1999 and 0.29 × 100 just below 29, so cutting
  // off the fraction would lose a cent.
  expect(['19.99', 0.29, '', 'free', undefined].map(toCents)).toEqual([1999, 29, 0, 0, 0])
})

it('judges a phone number, and complains in the stored language', async () => {
  // The toast is read after both calls, which shows that an empty number raises no message.
  expect([telephone('13800138000'), telephone(''), feedback.toast]).toEqual([1, 2, ''])
  expect([telephone('12800138000'), feedback.toast]).toEqual([3, '请输入正确的手机号！'])
  storage.set('language', 'en')
  await loadStoredLanguage()
  expect([telephone('1380013800'), feedback.toast]).toEqual([3, 'Please enter the correct phone number!'])
})
