import { randomInt } from 'node:crypto'
import type { SmsPurpose } from '@/api/signIn'
import type { Shop } from '../records'
import { mobileFrom, perShop, refuse, type Context } from '../handlers'
import { MINUTE, now } from './clock'

const LIFETIME = 5 * MINUTE
const MOST_PER_LIFETIME = 5

/** Password recovery names no purpose. */
export const RECOVERY = 0

type Purpose = SmsPurpose | typeof RECOVERY

interface Sms {
  phone: string
  purpose: number
  code: string
  sentAt: number
  spent: boolean
}

const outbox = perShop((): Sms[] => [])

const recent = (shop: Shop, phone: string | undefined) =>
  outbox(shop).filter((sms) => sms.phone === phone && now(shop) - sms.sentAt < LIFETIME)

/** No SMS leaves the machine: the code goes to the gateway's log. */
export function sendCode({ shop, log }: Context, phone: string, purpose: number) {
  mobileFrom(phone)
  if (recent(shop, phone).length >= MOST_PER_LIFETIME) refuse('短信发送过于频繁，请稍后再试', 220)
  const code = String(randomInt(100_000, 1_000_000))
  outbox(shop).push({ phone, purpose, code, sentAt: now(shop), spent: false })
  log(`SMS code for ${phone}: ${code}`)
}

/** Refuses all but the latest code that this phone got for this purpose. */
export function checkCode(shop: Shop, phone: string | undefined, purpose: Purpose, code: string | undefined): Sms {
  const [latest] = recent(shop, phone)
    .filter((sms) => sms.purpose === purpose)
    .reverse()
  if (!latest || latest.spent) refuse('验证码已失效，请重新获取')
  return latest.code === code ? latest : refuse('验证码错误')
}

/** Checks a code and uses it up. Call it after every other check, so that a refusal costs no new SMS. */
export function spendCode(shop: Shop, phone: string | undefined, purpose: Purpose, code: string | undefined) {
  checkCode(shop, phone, purpose, code).spent = true
}
