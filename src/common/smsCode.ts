import type { SmsPurpose } from '@/api/signIn'
import { deadlineIn, secondsLeft } from './countdown'
import { guard } from './guard'
import { post, type postDirect } from './req/request'
import { isEnglish, language } from '@/language'
import type { Page } from '@/platform/pages'

const TIME_COUNT = 60
const TICKER = 'sms'

/** Seconds until the next code may be asked for; empty while no countdown runs. */
export type Count = number | ''

export interface CountdownPage {
  count: Count
  $page: Pick<Page, 'every' | 'stop'>
}

/** The resend countdown, drawn by `SmsCodeField`: 60 down to 0, by the clock, and idle one second later. It ends with its page. */
export function _timeCommon(page: CountdownPage) {
  if (page.count !== '') return
  page.count = TIME_COUNT
  const until = deadlineIn(TIME_COUNT)
  page.$page.every(TICKER, 1000, () => (page.count ? (page.count = secondsLeft(until)) : stopCountdown(page)))
}

export function stopCountdown(page: CountdownPage) {
  page.$page.stop(TICKER)
  page.count = ''
}

/** Asks for a code, inside a guard, and counts down once it is on its way. Only the password recovery names no purpose. */
export async function requestSmsCode(
  page: CountdownPage,
  phone: string,
  purpose?: SmsPurpose,
  send: typeof post | typeof postDirect = post,
) {
  const kind = purpose && ({ message_type: 0, message_type1: purpose } as const)
  const answer = await send('app/user/secret_key', { phone, ...kind })
  if (answer.code === 200) _timeCommon(page)
  return answer
}

/** For a page that says no more than the server does. */
export const _verif = (page: CountdownPage & { fastTap: boolean }, phone: string, purpose: SmsPurpose) =>
  guard(page, () => requestSmsCode(page, phone, purpose))

export const countdownText = (count: Count, word: string = language.login.page2.countdown) =>
  isEnglish() ? `${word} ${count}s` : `${count}s${word}`
