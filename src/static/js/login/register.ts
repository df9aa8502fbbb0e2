import { isCredential, isMobileNumber } from '@/common/validators'
import { language } from '@/language'

export const emptyRegistration = () => ({ regId: '', passone: '', passtwo: '', phone: '', phone_code: '' })

export type Registration = ReturnType<typeof emptyRegistration>

/** A field that was typed in, or the answer to the request for a code. */
export type RegistrationEvent = keyof Registration | 'answer'

/** Whether the button is enabled after this event. What one event overlooks, `objectionTo` puts into words. */
export function canRegister(form: Registration, event: RegistrationEvent) {
  const account = form.regId.length >= 6
  const phone = form.phone.length === 11
  const password = form.passone.length >= 6
  const alike = form.passone.length === form.passtwo.length
  const needed = {
    regId: account && alike,
    passone: account && phone && password,
    passtwo: account && phone && password,
    phone: phone && alike,
    phone_code: account && phone && alike,
    answer: phone && alike,
  }
  return needed[event] && form.passtwo.length >= 6 && form.phone_code.length === 6
}

/** Why the form cannot be sent; nothing when it can. */
export function objectionTo({ regId, passone, passtwo, phone, phone_code }: Registration) {
  const texts = language.register
  // Enter sends the form without leaving the field, where these two are checked otherwise.
  if (regId && !isCredential(regId)) return texts.zhanghaoTips
  if (passone && !isCredential(passone)) return texts.mimaTips1
  if (!isMobileNumber(phone)) return texts.telTips
  if (phone_code.length !== 6) return texts.yzmTips
  if (passone && passone !== passtwo) return texts.mimaTips3
  if (!passone || !regId) return texts.wanzhengTips
}
