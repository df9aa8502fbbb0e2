import { language } from '@/language'

const MAINLAND_ID = /^[1-9]\d{5}(18|19|20|3\d)\d\d(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dx]$/i

/** Residence permits of Hong Kong, Macao and Taiwan have the same form, but customs do not take them. */
const RESIDENCE_PERMIT = /^8[123]/

/** What is wrong with a typed ID number, if anything. The check digit is left to the server. */
export function idProblem(typed: string): string | undefined {
  const { authValid } = language.order.order
  const idNo = typed.replace(/[^\dx]/gi, '')
  if (!typed) return '请输入身份证号'
  if (RESIDENCE_PERMIT.test(idNo)) return authValid[2]
  if (!MAINLAND_ID.test(idNo)) return authValid[1]
}

/** For a field in place of `maxlength`, which would cut a pasted number before its blanks are out. */
export const typedIdNo = (text: string) => text.replace(/\s/g, '').slice(0, 18)

export const maskIdNo = (idNo: string) => (idNo.length > 6 ? idNo.slice(0, 3) + '*'.repeat(12) + idNo.slice(-3) : idNo)
