// An auction's state is never stored: it follows from the clock, the bids and the order book.
import type { Shop, User } from '../records'
import type { Auction } from '../records/auctions'
import { byId, refuse } from '../handlers'
import { asOf, DAY, now, timed } from './clock'
import { moveMoney } from './ledgers'
import { definePayable } from './payments'

declare module '../records/orders' {
  interface OrderMarks {
    auctionId?: number
  }
}

/** Between two bids of one user. */
export const COOL_DOWN = 5000

export const auctionOf = (shop: Shop, id: string | number | undefined) =>
  byId(shop.auctions, id) ?? refuse('竞拍商品不存在')

export function phaseOf(shop: Shop, { startsAt, endsAt, bids, participants, quorum }: Auction) {
  if (now(shop) < startsAt) return 'upcoming'
  if (now(shop) < endsAt) return 'running'
  return bids.length && participants.length >= quorum ? 'sold' : 'failed'
}

export const priceOf = ({ bids, startPrice }: Auction) => bids[0]?.price ?? startPrice

export const hasJoined = ({ participants }: Auction, userId?: number) =>
  participants.some((each) => each.userId === userId)

export const hasWon = (shop: Shop, auction: Auction, userId?: number) =>
  phaseOf(shop, auction) === 'sold' && auction.bids[0]?.userId === userId

export const orderOf = (shop: Shop, { id }: Auction) => shop.orders.find(({ marks }) => marks.auctionId === id)

export const payBy = ({ endsAt }: Auction) => endsAt + DAY

/** Of a won lot's order. One that nobody ordered in time has a number too, which tells that it has lapsed. */
export const tradeNumber = (shop: Shop, auction: Auction) =>
  orderOf(shop, auction)?.sNo ?? (now(shop) >= payBy(auction) ? `JP${auction.id}` : undefined)

export function markOf(shop: Shop, auction: Auction, user?: User) {
  if (!hasWon(shop, auction, user?.id)) return { upcoming: 0, running: 1, sold: 2, failed: 5 }[phaseOf(shop, auction)]
  const order = orderOf(shop, auction)
  return order && (order.paidAt || !order.closedAt) ? 4 : 3
}

/** Milliseconds until the user may bid again. */
export function waitOf(shop: Shop, { bids }: Auction, user?: User) {
  const last = bids.find(({ userId }) => userId === user?.id)
  return last ? Math.max(last.at + COOL_DOWN - now(shop), 0) : 0
}

/** A user owes one deposit to an auction, so every try pays under the same number. */
export const depositNumber = ({ id }: Auction, userId: number) => `YJ${id}U${userId}`

export function checkJoinable(shop: Shop, auction: Auction, userId: number) {
  if (hasJoined(auction, userId)) refuse('您已交纳保证金')
  if (auction.withdrawn) refuse('该竞拍已失效')
  if (now(shop) >= auction.endsAt) refuse('竞拍已结束')
}

definePayable((sNo, { shop }) => {
  const [, id, user] = /^YJ(\d+)U(\d+)$/.exec(sNo) ?? []
  if (!id) return undefined
  const auction = auctionOf(shop, id)
  const userId = Number(user)
  checkJoinable(shop, auction, userId)
  return {
    sNo,
    userId,
    due: auction.deposit,
    walletKind: 'auctionDeposit',
    withoutEnvelope: true,
    settle: (method) => auction.participants.push({ userId, method }),
  }
})

// Deposits go back the way they came: at the end, and the winner's once the lot is paid for.
timed((shop) => {
  for (const auction of shop.auctions.filter(({ endsAt }) => endsAt <= now(shop))) {
    for (const participant of auction.participants) {
      const user = byId(shop.users, participant.userId)
      if (!user || participant.refunded || participant.method !== 'wallet_pay') continue
      const due = hasWon(shop, auction, user.id) ? orderOf(shop, auction)?.paidAt : auction.endsAt
      if (!due) continue
      participant.refunded = true
      asOf(shop, due, () => moveMoney(shop, user, auction.deposit, 'auctionRefund', depositNumber(auction, user.id)))
    }
  }
})
