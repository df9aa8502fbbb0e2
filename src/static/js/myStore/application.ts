import type { StoreApplication } from '@/api/myStore'
import { PHONE_LENGTH } from '@/common/validators'
import { language } from '@/language'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The region of the last attempt to apply for a store. */
    citys: string
  }
}

export const ID_LENGTH = 18

/** By GB 11643: a real date of birth, and the check character of ISO 7064 MOD 11-2. */
export function isResidentId(id: string) {
  const [, year, month, day] = /^\d{6}(\d{4})(\d\d)(\d\d)\d{3}[\dx]$/i.exec(id) ?? []
  const born = new Date(`${year}-${month}-${day}T00:00Z`)
  if (born.getUTCDate() !== Number(day)) return false
  return [...id].reduce((sum, digit) => (sum * 2 + (/x/i.test(digit) ? 10 : Number(digit))) % 11, 0) === 1
}

/** The first item that is missing. A wrong check character does not count: it only warns. */
export function applicationProblem(form: StoreApplication, nameAccepted: boolean) {
  const texts = language.applyStore
  if (!nameAccepted) return texts.shopNameFail
  if (!form.shop_information) return texts.informationFail
  if (form.realname.length < 2) return texts.usernameFail
  if (form.ID_number.length < ID_LENGTH) return texts.IDFail
  if (form.tel.length < PHONE_LENGTH) return texts.telFail
  if (!form.city_all || !form.address) return texts.addressFail
  if (!form.shop_range) return texts.businessFail
}

const BOLD = '<span style="font-weight:bold;">'

export const boldAsSpans = (html: string) =>
  html
    .replace(/<b><span[^>]*>/g, BOLD)
    .replace(/<\/span><\/b>/g, '</span>')
    .replace(/<b>/g, BOLD)
    .replace(/<\/b>/g, '</span>')
