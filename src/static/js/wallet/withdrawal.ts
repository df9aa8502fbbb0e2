import type { ApiEnvelope, Numeric, Sparse } from '@/api'
import type { WithdrawalInfo } from '@/api/wallet'
import { toCents } from '@/common/money'
import { language } from '@/language'
import { toast } from '@/platform/feedback'

type Info = Sparse<WithdrawalInfo>

const { moneyTips } = language.putForward

const given = (value: Numeric | null | undefined): value is Numeric => value != null && value !== ''

/** A store's balance of 0 is its balance: only an answer without one falls back to the user's. */
export const availableOf = ({ total, money }: Info, ofStore: boolean): Numeric =>
  (ofStore && given(total) ? total : money) || 0

const aboveMaximum = (amount: Numeric, { max_amount }: Info) =>
  given(max_amount) && toCents(amount) > toCents(max_amount)

/** What "all" puts into the field, as the server wrote it. */
export const mostOf = (available: Numeric, info: Info) =>
  String(aboveMaximum(available, info) ? info.max_amount : available)

export function amountProblem(amount: string, available: Numeric, info: Info): string | undefined {
  if (toCents(amount) < toCents(info.min_amount))
    return `${moneyTips[0]} ${Number(info.min_amount) || 0} ${moneyTips[1]}`
  if (aboveMaximum(amount, info)) return moneyTips[3]
  return toCents(amount) > toCents(available) ? moneyTips[2] : undefined
}

/** For a call that was not made after all, since the user has been told something first. */
export const NOT_SENT: ApiEnvelope<never> = { code: 0 }

/**
 * Whether the fee is still what the page shows: a withdrawal's request doesn't name it. Else the new one is told, and the
 * next tap takes it.
 */
export async function isFeeAsShown(page: { _axios: () => Promise<unknown> }, feeOf: () => string) {
  const shown = feeOf()
  await page._axios()
  if (feeOf() === shown) return true
  toast(`提现手续费已变为${feeOf()}，请确认后再提现`, 3000)
  return false
}
