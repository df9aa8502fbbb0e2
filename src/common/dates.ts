import { serverNow } from '@/platform/clock'

export const pad = (value: string | number = 0, length = 2) => String(value).padStart(length, '0')

export const NO_DATE = '暂无时间'

const ZONE = 8 * 3_600_000
const PLAIN_TIME = /^(\d{4})[-/](\d\d?)[-/](\d\d?)(?:[ T](\d\d?):(\d\d)(?::(\d\d))?)?$/

/** Milliseconds since 1970; NaN for what is no time. The server's texts are at +08:00, wherever the phone is. */
export function serverTime(value: string | number): number {
  const parts = PLAIN_TIME.exec(String(value))?.slice(1)
  if (!parts) return /^\d{10,}$/.test(String(value)) ? Number(value) : new Date(value).getTime()
  const [year, month, day, hour, minute, second] = parts.map((part = '') => pad(part))
  return Date.parse(`${year}-${month}-${day}T${hour}:${minute}:${second}+08:00`)
}

/** "2023-04-20 08:05:09", as the server writes it; empty for what is no time. */
const serverText = (time: number) =>
  Number.isNaN(time) ? '' : new Date(time + ZONE).toISOString().slice(0, 19).replace('T', ' ')

/** The server's date, "2023-04-20". */
export const today = () => serverText(serverNow()).slice(0, 10)

/** YYYY/MM/DD hh:mm:ss by the server's clock, like all other times on screen. */
export const dateFormat = (value: string | number | null | undefined) =>
  (value != null && value !== '' && serverText(serverTime(value)).replace(/-/g, '/')) || NO_DATE

/** The day of a server's time, as a period names it: "2023.04.20". */
export const dottedDay = (time: string | undefined) => (time ?? '').replace(/[ T].*/, '').replace(/-/g, '.')

/** The text's wall-clock time plus eight hours. Counted on UTC fields, which know no clock changes. */
function plusEightHours(text: unknown, length: number): string {
  const found = typeof text === 'string' && /^(\d{4}-\d\d-\d\d)(?:.(\d\d:\d\d)(:\d\d)?)?/.exec(text)
  const time = found ? Date.parse(`${found[1]}T${found[2] ?? '00:00'}${found[3] ?? ''}Z`) : NaN
  return serverText(time).slice(0, length)
}

export const GMTConvert = (text: unknown) => plusEightHours(text, 19)
export const GMTConvertYMDHM = (text: unknown) => plusEightHours(text, 16)
export const GMTConvertYMD = (text: unknown) => plusEightHours(text, 10)

/** Seconds as hh:mm:ss; the hours do not wrap at 24. */
export function formatTime<T>(seconds: T): T | string {
  if (typeof seconds !== 'number' || !(seconds >= 0)) return seconds
  return [seconds / 3600, (seconds / 60) % 60, seconds % 60].map((part) => pad(Math.floor(part))).join(':')
}

/** The time left until a moment. For a moment in the past the parts are negative. */
export function getTimeDiff(moment: string) {
  const left = serverTime(moment) - serverNow()
  const part = (within: number, unit: number) => {
    const value = Math.floor((left % within) / unit)
    return String(value).length === 1 ? `0${value}` : value
  }
  return {
    days: Math.floor(left / 86_400_000),
    hours: part(86_400_000, 3_600_000),
    minutes: part(3_600_000, 60_000),
    seconds: part(60_000, 1000),
  }
}

/** Reads "2023-04-20 08:05:09" and its shorter forms; today stands in for missing parts of the date. */
function readLoosely(text: string): Date {
  const parts = text
    .replace(/T/g, ' ')
    .replace(' ', '.')
    .replace('Z', '')
    .split(/[/:.-]/)
  const part = (at: number, otherwise: number) =>
    Number.isNaN(Number(parts[at] || NaN)) ? otherwise : Number(parts[at])
  const now = new Date()
  const year = part(0, now.getFullYear())
  const month = part(1, now.getMonth() + 1)
  const lastDay = new Date(year, month, 0).getDate()
  const day = part(2, Math.min(now.getDate(), lastDay))
  return new Date(year, month - 1, day, part(3, 0), part(4, 0), part(5, 0), part(6, 0))
}

function describe(dt: Date) {
  const [YYYY, M, D] = [dt.getFullYear(), dt.getMonth() + 1, dt.getDate()]
  const [h, m, s, ms] = [dt.getHours(), dt.getMinutes(), dt.getSeconds(), dt.getMilliseconds()]
  const [MM, DD, hh, mm, ss] = [pad(M), pad(D), pad(h), pad(m), pad(s)]
  const [date, time] = [`${YYYY}-${MM}-${DD}`, `${hh}:${mm}:${ss}`]
  return {
    ...{ YYYY, MM, M, DD, D, hh, h, mm, m, ss, s, ms, ms2: pad(ms), ms3: pad(ms, 3), ms4: pad(ms, 4), dt },
    fmt1: date,
    fmt2: `${YYYY}年${M}月${D}日`,
    fmt3: `${YYYY}-${M}-${D} ${hh}:${mm}`,
    fmt4: time,
    fmt5: `${MM}-${DD}`,
    fmt6: `${YYYY}-${MM}`,
    fmt7: `${YYYY}年${M}月`,
    fmt8: `${h}:${m}`,
    fmt9: `${M}月${D}日`,
    fmt10: `${date} ${time}`,
    fmt11: `${YYYY}${MM}${DD}`,
    fmt12: `${date} ${hh}:${mm}`,
    fmt13: `${date} ${time}`,
    notes: 'YYYY 年，MM/M 月，DD/D 日，hh/h 时，mm/m 分，ss/s 秒，ms 毫秒，dt 日期对象，fmt1-fmt13 常用格式，day 星期',
    day: `星期${'日一二三四五六'[dt.getDay()]}`,
  }
}

type DateParts = ReturnType<typeof describe>

/** A date in its parts and usual formats; all null for what is no date. */
export function formatDate(value: unknown): DateParts | Record<keyof DateParts, null> {
  const date = value && typeof value === 'string' ? readLoosely(value) : value
  if (date instanceof Date && !Number.isNaN(date.getTime())) return describe(date)
  const blanks = Object.keys(describe(new Date())).map((key) => [key, null])
  return Object.fromEntries(blanks)
}
