import { storedLanguage } from '@/language'
import { toast } from '@/platform/feedback'

const say = (position: 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7) => toast(storedLanguage().toasts.landing[position], 1000)

export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** The rule for account names and login passwords. */
export const isCredential = (text: string) => /^[a-z\d]{6,15}$/i.test(text)

/** 1 valid, 2 empty (the caller says so itself), 3 invalid. */
export function telephone(text: string): 1 | 2 | 3 {
  if (isMobileNumber(text)) return 1
  if (!text) return 2
  say(7)
  return 3
}

export function pass(text: string) {
  if (!text) say(2)
  else if (!/^(?=.*\d)(?=.*[a-z])[a-z\d]{6,16}$/i.test(text)) say(3)
}

export function confirmpass(password: string, confirmation: string): 1 | false {
  if (password && password === confirmation) return 1
  say(!password ? 4 : !confirmation ? 5 : 6)
  return false
}

export function onblur(text: string, hint: HTMLElement) {
  if (/^\w{6,20}$/.test(text)) return say(0)
  hint.style.display = 'block'
  if (text) return
  hint.textContent = storedLanguage().toasts.landing[1]
  say(1)
}
