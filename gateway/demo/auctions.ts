import type { Shop } from '../records'
import { yuan, type Instant } from '../records/values'
import { DAY, HOUR, MINUTE, now } from '../rules/clock'
import { demoOrder } from './orderHistory'
import { seedOrder } from './seedOrder'

/** The id of an auction in each state, as `demo` sees it. */
export const AUCTIONS = {
  endingSoon: 1,
  manyBids: 2,
  joined: 3,
  noBids: 4,
  dear: 5,
  withdrawn: 12,
  startingSoon: 13,
  upcomingJoined: 14,
  /** It can be collected. */
  won: 16,
  ordered: 17,
  lost: 18,
  failed: 19,
  lapsed: 20,
  paid: 21,
} as const

// SKU, [starting price, increment, deposit], start and end from now, the bidders in turn, who else has paid the deposit
// prettier-ignore
const LOTS: [number, [number, number, number], Instant, Instant, number[], number[]?][] = [
  [2301, [80, 5, 20], -DAY, 8 * MINUTE, [5, 4, 6]],
  [301, [200, 20, 200], -2 * DAY, 30.5 * HOUR, [4, 5, 6, 7, 4, 5, 7, 6, 5, 4, 7, 5, 4]],
  [4102, [120, 10, 50], -DAY, 32 * HOUR, [5, 1, 4]],
  [2002, [60, 5, 30], -HOUR, 2 * DAY, [], [4]],
  [4702, [3000, 200, 3000], -DAY, 3 * DAY, [7]],
  [2802, [199, 10, 50], -DAY, 3.5 * DAY, [6, 5]],
  [3301, [49, 3, 20], -DAY, 4 * DAY, [4]],
  [4801, [88, 5, 30], -DAY, 4.5 * DAY, [7, 6]],
  [1001, [199, 10, 100], -DAY, 5 * DAY, [5, 4, 5]],
  [2202, [150, 10, 50], -DAY, 5.5 * DAY, [6]],
  [4301, [240, 20, 100], -DAY, 6 * DAY, [4, 7]],
  [3801, [120, 10, 50], -DAY, 6 * DAY, []],
  [5401, [400, 20, 100], 5 * MINUTE, 2 * DAY, []],
  [2302, [600, 50, 200], DAY, 4 * DAY, [], [1, 7]],
  [901, [99, 5, 30], 2 * DAY, 5 * DAY, []],
  [5201, [30, 5, 10], -2 * DAY, -HOUR, [4, 1, 5, 1]],
  [5301, [70, 10, 30], -2 * DAY, -3 * HOUR, [6, 1]],
  [4001, [120, 10, 50], -2 * DAY, -5 * HOUR, [1, 7]],
  [1601, [400, 20, 100], -2 * DAY, -8 * HOUR, [1]],
  [1701, [100, 10, 50], -9 * DAY, -7.5 * DAY, [5, 1]],
  [4702, [800, 40, 200], -13 * DAY, -11 * DAY - HOUR, [7, 1, 7, 1]],
]

export function seedAuctions(shop: Shop) {
  const time = Math.floor(now(shop) / MINUTE) * MINUTE
  shop.auctions = LOTS.map(([skuId, [price, increment, deposit], start, end, bidders, others = []], at) => ({
    id: at + 1,
    skuId,
    startPrice: yuan(price),
    increment: yuan(increment),
    deposit: yuan(deposit),
    startsAt: time + start,
    endsAt: time + end,
    quorum: at + 1 === AUCTIONS.failed ? 3 : 1,
    withdrawn: at + 1 === AUCTIONS.withdrawn,
    participants: [...new Set([...bidders, ...others])].map((userId) => ({ userId, method: 'app_wechat' as const })),
    bids: bidders
      .map((userId, turn) => ({
        userId,
        price: yuan(price + (turn + 1) * increment),
        at: time + start + (turn + 1) * 97.3 * MINUTE,
      }))
      .reverse(),
  }))

  demoOrder(shop, 'auction').marks.auctionId = AUCTIONS.paid
  for (const { id, skuId, bids, endsAt } of shop.auctions) {
    if (id !== AUCTIONS.ordered && id !== AUCTIONS.lapsed) continue
    const order = seedOrder(shop, {
      userId: 1,
      type: 'JP',
      items: [{ skuId, price: bids[0]?.price }],
      age: time - endsAt - HOUR,
      stage: id === AUCTIONS.ordered ? 'unpaid' : 'closed',
      marks: { auctionId: id },
    })
    if (order.closedAt) Object.assign(order, { closedAt: endsAt + DAY, closedBy: 'time' })
  }
}
