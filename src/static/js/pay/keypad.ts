import { shallowReactive } from 'vue'
import type { Fields, Numeric } from '@/api'
import { post } from '@/common/req/request'
import { assign, isSet } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'

/** After "stopped" nothing is left to say: the user was told why, or has gone to set another password. */
export type KeypadOutcome = { password: string } | 'cancelled' | 'stopped'

/** The state behind `paymodel`. */
export interface Keypad {
  pay_display: boolean
  checking: boolean
  /** The password may still be tried today. */
  enterless: boolean
  /**
   * Opens the keypad until the server has accepted a password. When a check gets no answer, it closes and rejects.
   * `unchecked` takes the first entry as it is, for a password that travels with its payment.
   */
  ask(options?: { unchecked?: boolean }): Promise<KeypadOutcome>
  check_pay_password(password: string): Promise<void>
  cancel(): void
  stop(): void
  /** Takes an answer's word on the day's tries, and tells the user when they have run out. */
  allow(enterless: Numeric | boolean | null | undefined): void
}

const LOCKED = '已被锁定,请明天再试'
/** Long sentences, and the only word on why the keypad closes or takes nothing. */
const READABLE = 3000
const texts = language.tolvapay

export function createKeypad(extra: Omit<Fields<'app/user/payment_password'>, 'password'> = {}): Keypad {
  let opening: { unchecked?: boolean; resolve(outcome: KeypadOutcome): void; reject(error: unknown): void } | undefined

  function close() {
    const closed = opening
    opening = undefined
    assign(keypad, { pay_display: false, checking: false })
    return closed
  }

  const keypad: Keypad = shallowReactive({
    pay_display: false,
    checking: false,
    enterless: true,

    ask({ unchecked } = {}) {
      keypad.cancel()
      keypad.pay_display = true
      return new Promise((resolve, reject) => (opening = { unchecked, resolve, reject }))
    },

    async check_pay_password(password) {
      const own = opening
      if (!own || keypad.checking) return
      if (!keypad.enterless) return toast(texts.mimaError, READABLE)
      if (own.unchecked) return close()?.resolve({ password })
      keypad.checking = true
      try {
        const { code, data, message } = await post('app/user/payment_password', { password, ...extra })
        // A check that was cancelled meanwhile unlocks nothing, not a later opening either.
        if (own !== opening) return
        if (code === 200) return close()?.resolve({ password })
        keypad.checking = false
        toast(message === LOCKED ? message : texts.pswdFail, 1000)
        keypad.allow(data?.enterless)
      } catch (error) {
        if (own === opening) close()?.reject(error)
      }
    },

    cancel: () => close()?.resolve('cancelled'),
    stop: () => close()?.resolve('stopped'),

    allow(enterless) {
      if (enterless == null || enterless === '') return
      const before = keypad.enterless
      keypad.enterless = isSet(enterless)
      if (keypad.enterless || !before) return
      toast(texts.maxFail, READABLE)
      keypad.stop()
    },
  } satisfies Keypad)
  return keypad
}
