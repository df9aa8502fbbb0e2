import type { SmsPurpose } from '@/api/signIn'
import { deadlineIn, secondsLeft } from '@/common/countdown'
import { guard } from '@/common/guard'
import { post } from '@/common/req/request'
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

export const requestSmsCode = (phone: string, purpose: SmsPurpose) =>
  post('app/user/secret_key', { phone, message_type: 0, message_type1: purpose })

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

/** Asks for a code, and counts down once it is on its way. */
export function _verif(page: CountdownPage & { fastTap: boolean }, phone: string, purpose: SmsPurpose) {
  return guard(page, async () => {
    const { code } = await requestSmsCode(phone, purpose)
    if (code === 200) _timeCommon(page)
  })
}

export const countdownText = (count: Count, word: string = language.login.page2.countdown) =>
  isEnglish() ? `${word} ${count}s` : `${count}s${word}`
