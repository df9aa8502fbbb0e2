// Each gives the first thing that is wrong with a form, as the text to show, or nothing.
import { isCredential } from '@/common/validators'
import { language } from '@/language'

/**
 * Messages are picked from `Tips` by position, so reordering a language table changes what a form
 * says.
 */
const { changePhone, loginPass, payment, paymentPass } = language.setup2

const CODE_LENGTH = 6

export function loginPasswordProblem(code: string, password: string, confirmation: string) {
  if (!password || !confirmation || code.length !== CODE_LENGTH) return loginPass.Tips[2]
  if (!isCredential(password)) return loginPass.Tips[3]
  if (confirmation !== password) return loginPass.Tips[4]
}

export function firstPaymentPasswordProblem(password: string, confirmation: string) {
  // `\d+` needs at least one digit, so empty fields end here too.
  if (![password, confirmation].every((text) => /^\d+$/.test(text))) return payment.Tips[2]
  if (confirmation !== password) return payment.Tips[3]
  // Both entries are equal by now, so one length speaks for both.
  if (password.length !== 6) return payment.Tips[4]
}

export function newPaymentPasswordProblem(code: string, password: string, confirmation: string) {
  if (!password || !confirmation || code.length !== CODE_LENGTH) return paymentPass.Tips[3]
  // Tested before the match: '123' and '124' give the format message, not the one about a
  // difference.
  if (!/^\d{6}$/.test(password)) return paymentPass.Tips[1]
  if (confirmation !== password) return paymentPass.Tips[2]
}

export function phoneChangeProblem(code: string, newPhone: string, oldPhone: string) {
  if (!code || !newPhone) return changePhone.Tips[2]
  // An empty code was told above, with a message of its own.
  if (code.length !== CODE_LENGTH) return changePhone.Tips[3]
  if (newPhone === oldPhone) return changePhone.Tips[4]
}
