/*
 * Works out the prices, rates and periods of member grades, and leads to the purchase page.
 * `openPurchase` hands over the mode and the grade's name through storage, while an invitation
 * carries its data in the link.
 */
import type { Numeric } from '@/api'
import type { MemberGrade, PurchaseMode } from '@/api/membership'
import { toCents } from '@/common/money'
import { referral, webLink } from '@/common/share'
import { isSet } from '@/common/values'
import { language } from '@/language'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** For the purchase page: its mode, and the name of the member's grade. */
    edit_flag: PurchaseMode
    edit_grade: string
  }
}

export const OPEN = 1
export const RENEW = 2
export const UPGRADE = 3

/** The `data` of a member link. */
export interface MemberLink {
  isfx: Numeric
  tui_id: string
}

export interface Period {
  /** 1 month, 2 season, 3 year. */
  method: 1 | 2 | 3
  title: string
  subtitle: string
  price: Numeric
}

/**
 * 9 becomes "9.0"; a rate that is zero, missing or no number gives an empty text.
 */
export const shownRate = (rate: Numeric | undefined) => (Number(rate) ? Number(rate).toFixed(1) : '')

/**
 * Level 1 gives 980 and level 2 gives 1980; other levels, and a missing one, give 2980.
 */
export const yearlySaving = ({ level }: MemberGrade) => [980, 1980][Number(level) - 1] ?? 2980

/** "0.00" is none. */
const isPrice = (money: Numeric | undefined): money is Numeric => toCents(money) > 0

/** The price on a grade's card. */
export const topPrice = ({ money, money_j, money_n }: MemberGrade) => [money_n, money_j, money].find(isPrice) ?? 0

/** What can be bought of a grade, shortest first. */
export function periodsOf({ name = '', money, money_j, money_n, money_up }: MemberGrade, mode: PurchaseMode): Period[] {
  const { card, privilege } = language.vip2
  // An upgrade is not sold as a month, so its entry goes without the monthly words: the title is
  // the bare name.
  const [monthly, aMonth] = mode === UPGRADE ? ['', ''] : [language.vip.card, card[3]]
  const periods: Period[] = []
  if (isPrice(money)) periods.push({ method: 1, title: monthly + name, subtitle: aMonth + privilege[0], price: money })
  // Once `money_up` is set, season and year are left out even if they have prices, and whatever
  // the mode.
  if (isSet(money_up)) return periods
  if (isPrice(money_j)) periods.push({ method: 2, title: card[1] + name, subtitle: privilege[1], price: money_j })
  if (isPrice(money_n)) periods.push({ method: 3, title: card[2] + name, subtitle: privilege[2], price: money_n })
  return periods
}

export function openPurchase(mode: PurchaseMode, grade = '') {
  storage.set('edit_flag', mode)
  // Written even when empty, so that the name from an earlier call does not stay. Both values are
  // stored before the page opens.
  storage.set('edit_grade', grade)
  return navigateTo('/pagesA/vip/vip', { toBack: 1 })
}

export function invitationLink(tui_id = '') {
  // A query holds text, hence the JSON; `satisfies` keeps its shape in step with `MemberLink`.
  const data = JSON.stringify({ isfx: 1, tui_id } satisfies MemberLink)
  return webLink('pagesA/vip/vip', { data, ...referral() })
}
