import { storedLanguage } from '@/language'
import { toast } from '@/platform/feedback'

export const PHONE_LENGTH = 11

export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** The rule for account names and login passwords. */
export const isCredential = (text: string) => /^[a-z\d]{6,15}$/i.test(text)

/** Chinese characters, letters, digits and "_" only. */
export const isPlainName = (text: string) => /^[\u4e00-\u9fa5\w]+$/.test(text)

/** 1 valid, 2 empty (the caller says so itself), 3 invalid. */
export function telephone(text: string): 1 | 2 | 3 {
  if (isMobileNumber(text)) return 1
  if (!text) return 2
  toast(storedLanguage().toasts.landing[7], 1000)
  return 3
}
