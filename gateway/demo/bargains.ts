import { bargaining } from '../kinds/bargains'
import type { Shop } from '../records'
import { bargainNo } from '../records/bargains'
import { findSku } from '../rules/carts'
import { DAY, HOUR, MINUTE, now } from '../rules/clock'
import { demoOrder } from './orderHistory'
import { seedOrder } from './seedOrder'

interface Seed {
  skuId: number
  /** In yuan, like the cuts, which are those of `owner` and of other users. */
  floor: number
  cuts?: number[]
  owner?: number
  flooredAgo?: number
  days?: [from: number, to: number]
  withdrawn?: boolean
}

const SEEDS: Seed[] = [
  { skuId: 901, floor: 199, owner: 4, cuts: [26.8, 18.2, 23.5] },
  { skuId: 1701, floor: 159, cuts: [21.6, 14.5] },
  { skuId: 1001, floor: 359, cuts: [50, 50], flooredAgo: HOUR },
  { skuId: 3901, floor: 69, cuts: [15, 15], flooredAgo: HOUR },
  { skuId: 4001, floor: 129, cuts: [65, 65], flooredAgo: 10 * DAY },
  { skuId: 1101, floor: 149, cuts: [35, 35], flooredAgo: 3 * DAY },
  { skuId: 3801, floor: 229, cuts: [20, 12], days: [-9, -2] },
  { skuId: 3501, floor: 29, cuts: [9], withdrawn: true },
  { skuId: 102, floor: 94 },
  { skuId: 4301, floor: 349, days: [1, 8] },
  { skuId: 2501, floor: 268 },
  { skuId: 1801, floor: 46 },
]

export function seedBargains(shop: Shop) {
  const { offers, bargains } = bargaining(shop)
  for (const [at, { skuId, floor, cuts, owner = 1, flooredAgo, days, withdrawn }] of SEEDS.entries()) {
    const [from, to] = days ?? [-20, 6]
    const id = at + 1
    const { price } = findSku(shop, skuId).sku
    const startsAt = now(shop) + from * DAY
    const endsAt = now(shop) + to * DAY
    offers.push({ id, skuId, price, floor: floor * 100, startsAt, endsAt, withdrawn })
    if (!cuts) continue
    bargains.push({
      no: bargainNo(id),
      offerId: id,
      userId: owner,
      flooredAt: flooredAgo && now(shop) - flooredAgo,
      cuts: cuts.map((yuan, nth) => ({ userId: nth ? 4 + nth : owner, amount: Math.round(yuan * 100) })),
    })
  }
  demoOrder(shop, 'bargain').marks.bargainNo = bargainNo(5)
  const items = [{ skuId: 3901, price: 6900 }]
  const marks = { bargainNo: bargainNo(4) }
  seedOrder(shop, { userId: 1, items, age: 13 * MINUTE, stage: 'unpaid', type: 'KJ', marks })
}
