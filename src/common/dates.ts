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

/** By the phone's own clock: `fmt1` is "2023-04-20", `fmt12` adds the minute. Both are null for what is no date. */
export function formatDate(value: unknown): { fmt1: string; fmt12: string } | { fmt1: null; fmt12: null } {
  const date = value && typeof value === 'string' ? readLoosely(value) : value
  if (!(date instanceof Date) || Number.isNaN(date.getTime())) return { fmt1: null, fmt12: null }
  const day = [date.getFullYear(), pad(date.getMonth() + 1), pad(date.getDate())].join('-')
  return { fmt1: day, fmt12: `${day} ${pad(date.getHours())}:${pad(date.getMinutes())}` }
}
