/*
 * Works out who earns on a buyer's order and how much of it can be paid out. Referrals and levels
 * decide the commissions, which an order carries in its marks. Earnings are derived afresh from
 * the orders and reduced by refunds, so no balance is stored; payouts are then set against them. A
 * timed rule admits distributors and completes payouts after their review time.
 */
import type { CommissionKind } from '@/api/distribution'
import type { Cents, Instant, Order, Shop, User } from '../records'
import type { CommissionPayout } from '../records/distribution'
import { byId, sum } from '../handlers'
import { DAY, dayOf, instantOf, now, startOfDay, timed } from './clock'
import { moveMoney } from './ledgers'
import { lineTotal } from './orders'

export interface Commission {
  userId: number
  kind: CommissionKind
  amount: Cents
}

declare module '../records/orders' {
  interface OrderMarks {
    /** Fixed when the order is created. */
    commissions?: Commission[]
  }
}

export const PAYOUT = { pending: 0, paid: 1, refused: 2 } as const

export const total = (items: { amount: Cents }[]) => sum(items, ({ amount }) => amount)

export const levelOf = (shop: Shop, userId: number | undefined) =>
  byId(shop.distribution.levels, shop.distribution.distributors.find((each) => each.userId === userId)?.levelId)

export const referrerOf = (shop: Shop, userId: number | undefined) =>
  shop.distribution.referrals.find((referral) => referral.userId === userId)?.referrerId

/** Newest first. */
export const downlineOf = (shop: Shop, userId: number) =>
  shop.distribution.referrals.filter(({ referrerId }) => referrerId === userId).sort((a, b) => b.at - a.at)

/** The first one binds. */
export function bindReferrer(shop: Shop, user: User, referrer: User | undefined) {
  // Nobody can refer themselves, nor can two users refer each other.
  if (!referrer || referrer === user || referrerOf(shop, user.id) || referrerOf(shop, referrer.id) === user.id) return
  shop.distribution.referrals.push({ userId: user.id, referrerId: referrer.id, at: now(shop) })
}

/** What a referrer gets when the newcomer has received a first order. */
export const INVITATION_REWARD: Cents = 2000

export function rewardInvitation(shop: Shop, { id, userId }: Order) {
  const referrer = byId(shop.users, referrerOf(shop, userId))
  // Leaves out the order itself, so the result is the same whether or not it is already marked as
  // received. Nothing here notes the payment, so call it once per order.
  const earlier = shop.orders.some((order) => order.userId === userId && order.receivedAt && order.id !== id)
  if (referrer && !earlier) moveMoney(shop, referrer, INVITATION_REWARD, 'invitation')
}

/** The referrer gets the goods' commission; the distributor above gets a share, and a reward by their two levels. */
export function commissionsFor(shop: Shop, referrerId: number | undefined, base: Cents): Commission[] {
  // With a base of 1000 the referrer gets all 1000 and the distributor above gets 300 on top, plus
  // 50 at the same level, 100 at a higher one, or nothing more at a lower one.
  const level = levelOf(shop, referrerId)
  // Without a level the referrer is no distributor, and the chain ends there: nobody above earns
  // either.
  if (!referrerId || !level) return []
  const direct: Commission = { userId: referrerId, kind: 'zj', amount: base }
  const userId = referrerOf(shop, referrerId)
  const above = levelOf(shop, userId)
  if (!userId || !above) return [direct]
  const share = (kind: CommissionKind, rate: number) => ({ userId, kind, amount: Math.round(base * rate) })
  const reward = above.id < level.id ? [] : [above.id === level.id ? share('pj', 0.05) : share('cj', 0.1)]
  return [direct, share('jj', 0.3), ...reward]
}

export interface Earning {
  order: Order
  parts: Commission[]
  amount: Cents
  /** From the buyer's receipt on. */
  settled: boolean
}

/** What is left of an order's commissions after refunds. */
function keptShare({ paidAt, closedAt, lines }: Order) {
  if (!paidAt || closedAt) return 0
  // A refund shrinks commissions in proportion: 2500 back of 10000 leaves 0.75. The 1 below keeps
  // an order worth nothing from dividing by zero.
  const kept = sum(lines, (line) => Math.max(lineTotal(line) - (line.refunded ?? 0), 0))
  return kept / (sum(lines, lineTotal) || 1)
}

/** What a distributor earns on each paid order, newest first. */
export function earningsOf(shop: Shop, userId: number): Earning[] {
  return shop.orders
    .flatMap((order) => {
      const own = order.marks.commissions?.filter((part) => part.userId === userId) ?? []
      // Copies the parts, so the amounts fixed in the order's marks stay as they are.
      const parts = own.map((part) => ({ ...part, amount: Math.round(part.amount * keptShare(order)) }))
      // A sum of 0 drops the order, so unpaid, closed and fully refunded ones don't appear.
      return total(parts) ? { order, parts, amount: total(parts), settled: !!order.receivedAt } : []
    })
    .sort((a, b) => b.order.createdAt - a.order.createdAt)
}

/** Newest first. */
export const payoutsOf = (shop: Shop, userId: number): CommissionPayout[] =>
  shop.distribution.payouts.filter((payout) => payout.userId === userId).sort((a, b) => b.at - a.at)

export function balancesOf(shop: Shop, userId: number) {
  const earnings = earningsOf(shop, userId)
  const inState = (state: number) => total(payoutsOf(shop, userId).filter(({ status }) => status === state))
  const earned = total(earnings)
  const unsettled = total(earnings.filter(({ settled }) => !settled))
  const pending = inState(PAYOUT.pending)
  const paid = inState(PAYOUT.paid)
  // Earned 10000, unsettled 3000, pending 2000 and paid 4000 leave 1000. A refund after a payout
  // can push this below zero, hence the floor. Refused payouts are not subtracted, so their amount
  // is available again.
  return { earned, unsettled, pending, paid, available: Math.max(earned - unsettled - pending - paid, 0) }
}

/** When today (1), this week (2), this month (3) or this year (4) began. A week begins on Monday. */
export function periodStart(shop: Shop, type: number): Instant {
  const today = startOfDay(now(shop))
  const day = dayOf(today)
  // Reads the local date as UTC, so the host's zone doesn't matter. Sunday is day 0 and goes back
  // 6 days, Wednesday goes back 2.
  if (type === 2) return today - ((new Date(day).getUTCDay() + 6) % 7) * DAY
  if (type === 3) return instantOf(`${day.slice(0, 8)}01`)
  return type === 4 ? instantOf(`${day.slice(0, 4)}-01-01`) : today
}

// The operator's reviews.
timed((shop) => {
  const { applications, distributors, payouts } = shop.distribution
  // The application stays in the list, so the level check keeps later runs from adding the
  // distributor again.
  for (const { userId, reviewAt } of applications)
    if (reviewAt <= now(shop) && !levelOf(shop, userId)) distributors.push({ userId, levelId: 1 })
  for (const payout of payouts)
    if (payout.status === PAYOUT.pending && payout.reviewAt <= now(shop)) payout.status = PAYOUT.paid
})
