// What the bargain pages say and offer, for each state of a bargain. The first match counts.
import type { Numeric } from '@/api'
import type { BargainRecord } from '@/api/bargains'
import { secondsLeft, type Deadline } from '@/common/countdown'
import { agreementMarkup } from '@/common/html'
import { formatCents, toCents } from '@/common/money'
import { is, isSet } from '@/common/values'
import { language } from '@/language'

const { bargain: texts, bargainIng } = language

export interface Card {
  prices: boolean
  line: string
  /** Follows the countdown. */
  suffix: string
  /** Without an action a tap is the card's. */
  button?: { label: string; action?: 'start' | 'progress' | 'pay' | 'order' }
}

/** A bargain as it stands now. How long one that has just begun will run, only the server knows. */
export function asOfNow<Row extends { isbegin?: Numeric; leftTime?: Numeric }>(row: Row, until: Deadline): Row {
  if (!(Number(row.leftTime) > 0)) return row
  const leftTime = secondsLeft(until)
  if (leftTime) return { ...row, leftTime }
  return is(row.isbegin, 0) ? { ...row, isbegin: 1 } : { ...row, leftTime: -1 }
}

const progressLine = (done: Numeric = 0, left: Numeric = 0) =>
  texts.moneyArr[0] + done + texts.moneyArr[1] + left + texts.moneyArr[2]

const failure = ({ original_price }: BargainRecord) => (toCents(original_price) > 0 ? texts.nolowest : texts.timeout)

export function hotCard(row: BargainRecord): Card {
  const left = Number(row.leftTime)
  const begun = !is(row.isbegin, 0)
  const floored = left > 0 && is(row.status, 2)
  const line = () => {
    if (toCents(row.priceDown) > 0) return progressLine(row.priceDown, row.priceleft)
    return floored ? texts.lowest : is(row.status, -2) ? failure(row) : ''
  }
  const button = (): Card['button'] => {
    if (!begun) return { label: texts.notBegun }
    if (left > 0) return { label: is(row.status, 0) ? texts.bargainBtn : texts.continueBtn, action: 'start' }
    return left < 0 ? { label: texts.hasEnded } : undefined
  }
  const suffix = floored ? texts.overdue : begun ? texts.endAfter : texts.startAfter
  return { prices: true, line: line(), suffix, button: button() }
}

export function ownCard(row: BargainRecord): Card {
  const { status, hasorder, gopay } = row
  const live = Number(row.leftTime) > 0
  const cutting = is(status, 1) && toCents(row.original_price) > 0
  const toOrder = is(status, 2) && !isSet(hasorder)
  const toPay = is(gopay, 1) && is(hasorder, 1)
  const line = () => {
    if (cutting) return progressLine(row.success_money, row.original_price)
    if (live && is(status, 2)) return is(gopay, 1) ? texts.payment : texts.lowest
    if (is(status, -1)) return failure(row)
    return toOrder ? texts.payment1 : toPay ? texts.payment : is(status, 3) ? texts.account_paid : ''
  }
  const button = (): Card['button'] => {
    const label = texts.Bargaining_success
    if (live && is(status, 1)) return { label: texts.continueBtn, action: 'progress' }
    if (toOrder || toPay) return { label, action: toOrder ? 'pay' : 'order' }
    if (is(status, -1)) return { label: texts.Bargaining_failed }
    return is(status, 2, 3) ? { label, action: 'progress' } : { label }
  }
  const suffix = hasTimeToPay(row) ? texts.cancelOrder : is(status, 1, 2) ? texts.finish : ''
  return { prices: cutting || is(status, -1), line: line(), suffix, button: button() }
}

/** The server tells until when a bargain that is won can be paid. */
export const hasTimeToPay = ({ status, canbuy }: BargainRecord) => is(status, 2) && canbuy != null

/** The hot list counts down the offers, but a bargain that the user has won may be lost days before. */
export const hotSeconds = (row: BargainRecord) => (hasTimeToPay(row) ? row.canbuy : row.leftTime)

/** The seconds that an own bargain counts down. */
export const ownSeconds = (row: BargainRecord) => (is(row.status, 3, -1) ? 0 : hotSeconds(row))

export const questionOf = ({ status }: BargainRecord) =>
  texts.promptContent[is(status, -1) ? 1 : is(status, 1, 2, 3) ? Number(status) + 1 : 0]

const isPaid = ({ status, hasorder, gopay }: BargainRecord) => is(status, 3) || (isSet(hasorder) && !is(gopay, 1))

export function mainButton(row: BargainRecord, friend: boolean, friendOver: boolean) {
  const live = Number(row.leftTime) > 0
  const cutting = toCents(row.original_price) !== 0
  if (friendOver) return cutting ? 'friendShare' : 'friendSuccess'
  if (!friend && cutting && live) return 'share'
  if (!friend && !cutting && !is(row.status, -1)) {
    if (isPaid(row)) return 'orderDetails'
    if (!isSet(row.hasorder) && !isSet(row.sNo_id)) return 'toPay'
    return 'obligation'
  }
  if (!live) return 'finished'
  if (friend && cutting) return 'helpFriend'
  return friend && is(row.status, -1) ? 'seeMore' : undefined
}

/** What is said in place of the amounts, once nothing is left to cut. */
export function verdict(row: BargainRecord, friend: boolean) {
  if (toCents(row.original_price) > 0) return ''
  if (friend) return bargainIng.friendSuccess
  if (is(row.status, -1)) return texts.timeout
  if (is(row.status, 3)) return texts.account_paid
  // An order that awaits no payment may also have been closed unpaid.
  return isPaid(row) ? texts.Bargaining_success : bargainIng.success
}

export const percentCut = ({ success_money, free_money }: BargainRecord) =>
  toCents(free_money) && Math.min((toCents(success_money) / toCents(free_money)) * 100, 100)

export const afterCut = (row: BargainRecord, amount: Numeric | undefined): BargainRecord => ({
  ...row,
  success_money: formatCents(toCents(row.success_money) + toCents(amount)),
  original_price: formatCents(toCents(row.original_price) - toCents(amount)),
})

export const ruleHtml = (rule = '') => agreementMarkup(rule).replace(/<img[^>]*>/gi, '')
