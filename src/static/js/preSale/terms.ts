// The modes of a presale and their windows, by the server's clock at whole seconds.
import type { PresaleInstructions, PresaleOrder, PresaleTotals, PresaleWindow, SellGoodInfo } from '@/api/presale'
import { deadlineAt, earliest, hasPassed, type Deadline } from '@/common/countdown'
import { serverTime } from '@/common/dates'
import { toCents } from '@/common/money'
import { is } from '@/common/values'
import { language } from '@/language'
import { serverNow } from '@/platform/clock'

export const MY_PRESALES = '/pagesC/preSale/myPreSale'

type Terms = PresaleWindow | null | undefined

export const takesDeposit = (terms: Terms) => is(terms?.sellType, 1)
export const isPaidInFull = (terms: Terms) => is(terms?.sellType, 2)

export const instructionsOf = (terms: PresaleInstructions = {}) =>
  takesDeposit(terms) ? terms.depositDesc : terms.balanceDesc

/** "05月10日 12:00:00" */
export const dayAndTime = (text: string | undefined) =>
  text ? `${text.slice(5, 7)}月${text.slice(8, 10)}日${text.slice(10)}` : ''

/** Negative once it has passed; NaN for what is no time. */
const secondsUntil = (text: string | undefined) => serverTime(text ?? '') / 1000 - Math.floor(serverNow() / 1000)

export interface Windows {
  /** The deposit can be paid. */
  Start_pre: boolean
  /** With a deposit: its window has ended. With full payment: the presale is still open. */
  ent_pre: boolean
}

/** Both ends of a window lie inside it. A deposit window that has ended stays so. */
export function windowsOf(info: SellGoodInfo, before: Windows): Windows {
  if (isPaidInFull(info)) return { Start_pre: before.Start_pre, ent_pre: secondsUntil(info.endTime) >= 0 }
  if (!takesDeposit(info)) return { Start_pre: before.Start_pre, ent_pre: before.ent_pre }
  const left = secondsUntil(info.depositEnd)
  return { Start_pre: secondsUntil(info.depositStart) <= 0 && left >= 0, ent_pre: before.ent_pre || left <= 0 }
}

/** When the next window opens or has ended. */
export const nextTurn = (info: SellGoodInfo): Deadline | undefined =>
  earliest(
    [deadlineAt(info.depositStart), ...[info.depositEnd, info.endTime].map((end) => deadlineAt(end) + 1000)].filter(
      (turn) => !hasPassed(turn),
    ),
  )

export function phaseOf(info: SellGoodInfo, { Start_pre, ent_pre }: Windows) {
  if (!takesDeposit(info)) return ent_pre ? 'open' : 'over'
  if (Start_pre) return ent_pre ? 'closing' : 'open'
  return ent_pre ? 'over' : 'toCome'
}

export const awaitsBalanceWindow = (terms: Terms) => takesDeposit(terms) && secondsUntil(terms?.startTime) > 0

const { to_paid } = language.order.myorder

/** An unpaid presale's state, by the part that is due now. "unclear": the deposit or the balance. */
export const DUE_TEXTS = {
  deposit: `${to_paid}-支付订金`,
  balance: `${to_paid}-支付尾款`,
  all: to_paid,
  unclear: to_paid,
}

export type PresalePart = keyof typeof DUE_TEXTS

/** Whether the deposit may have been paid. */
export const mayOweBalance = (part: PresalePart | undefined) => part === 'balance' || part === 'unclear'

type Due = Pick<PresaleOrder, 'status' | 'z_price'>

/** The part that an unpaid presale owes now: the one that costs `z_price`, which may also be the order's total. */
function partOf({ status, z_price }: Due, terms: Terms, balance: number, closes?: Deadline): PresalePart | undefined {
  if (!is(status, 0)) return undefined
  if (!takesDeposit(terms)) return isPaidInFull(terms) ? 'all' : undefined
  const due = toCents(z_price)
  const isDeposit = due > 0 && due === toCents(terms?.deposit)
  const isBalance = due > 0 && due === balance
  if (isDeposit !== isBalance) return isDeposit ? 'deposit' : 'balance'
  // An unpaid deposit closes the order long before the balance can be paid.
  if (!isDeposit || !closes) return 'unclear'
  return awaitsBalanceWindow(terms) && closes <= deadlineAt(terms?.startTime) ? 'deposit' : 'balance'
}

/** Of a list's row. */
export const partDue = (row: Due & PresaleTotals) => partOf(row, row, toCents(row.balance) + toCents(row.z_freight))

type PaidInParts = Pick<PresaleOrder, 'status' | 'z_price' | 'sellInfo' | 'add_time' | 'order_failure'>

export function closesAt({ add_time, order_failure }: PaidInParts): Deadline | undefined {
  const placed = deadlineAt(add_time)
  return placed && (placed + Math.round(Number(order_failure ?? NaN) * 3_600_000) || undefined)
}

/** Of an order's own detail. */
export const duePart = (order: PaidInParts) =>
  partOf(order, order.sellInfo, toCents(order.sellInfo?.total), closesAt(order))
