/*
 * Builds three flash sale slots around the current hour and the demo user's orders from them.
 * `FLASH` names the offers that show a particular state, so its ids must follow the offers in
 * `createFlashSales`. `seedFlashOrders` later walks the finished slots and places an order for
 * each offer listed in `ORDERS`.
 */
import type { Shop } from '../records'
import type { FlashOffer, FlashSale } from '../records/flashSales'
import { yuan, type Instant } from '../records/values'
import { DAY, HOUR, MINUTE } from '../rules/clock'
import { seedOrder, type OrderSeed } from './seedOrder'

/** The id of an offer in each state. */
export const FLASH = {
  plain: 1,
  lowStock: 2,
  platform: 6,
  video: 7,
  crossBorder: 8,
  /** For `demo`. */
  limitUsedUp: 9,
  barred: 10,
  soldOut: 11,
  ended: 12,
  toCome: 13,
  withFreight: 17,
} as const

/**
 * By default 140 of 200 pieces are left. Offer 2 raises `sold` to 194, which leaves 6, and offer
 * 11 to 200, which leaves none.
 */
function offer(id: number, goodsId: number, price: number, rest: Partial<FlashOffer> = {}): FlashOffer {
  return { id, goodsId, price: yuan(price), quantity: 200, sold: 60, limit: 5, hours: [0, 24], ...rest }
}

/**
 * The hours count from the start of the slot. The first slot began between four and five hours
 * ago, so [8, 24] is still to come there, while the [0, 1] of offer 12 is over.
 */
const later = (): Partial<FlashOffer> => ({ hours: [8, 24], sold: 0 })

/** Three slots have just started, whatever the hour. */
export function createFlashSales(time: Instant): FlashSale[] {
  const hoursAgo = (hours: number) => time - (time % HOUR) - hours * HOUR
  // prettier-ignore
  const slots = [
    [
      offer(1, 15, 9), offer(2, 8, 8, { sold: 194 }), offer(3, 12, 9), offer(4, 18, 6), offer(5, 31, 25, { limit: 2 }),
      offer(6, 10, 329, { platform: true }), offer(7, 3, 468), offer(8, 50, 178), offer(9, 19, 59.9, { limit: 1 }),
      offer(10, 43, 299, { barred: true }), offer(11, 9, 199, { sold: 200 }), offer(12, 17, 159, { hours: [0, 1] }),
      offer(13, 38, 219, later()), offer(14, 40, 169, { ...later(), platform: true }),
    ],
    [offer(15, 7, 49), offer(16, 24, 45), offer(17, 53, 118), offer(18, 11, 149, later())],
    [offer(19, 44, 56), offer(20, 35, 36), offer(21, 20, 79), offer(22, 48, 129, later())],
  ]
  // The slots start 4, 2 and 0 hours before the current full hour.
  return slots.map((offers, at) => ({ id: at + 1, startsAt: hoursAgo(4 - 2 * at), offers }))
}

/**
 * The paid order for offer 9 matters to its state: that offer has a limit of 1, and this order
 * uses it up.
 */
const ORDERS: [offerId: number, stage: OrderSeed['stage'], age: number][] = [
  [4, 'unpaid', 4 * MINUTE],
  [FLASH.limitUsedUp, 'paid', 6.3 * DAY],
  [FLASH.platform, 'shipped', 6.4 * DAY],
  [3, 'closed', 13 * DAY],
]

export function seedFlashOrders(shop: Shop) {
  for (const { id, goodsId, price, platform } of shop.flashSales.flatMap(({ offers }) => offers)) {
    // An offer without an entry yields an empty tuple, so `stage` is undefined and the offer is
    // skipped.
    const [, stage, age = 0] = ORDERS.find(([offerId]) => offerId === id) ?? []
    if (!stage) continue
    // Takes the first SKU of the goods at the flash price: goods 19 gives SKU 1901.
    const items = [{ skuId: goodsId * 100 + 1, price }]
    seedOrder(shop, { userId: 1, stage, age, items, type: platform ? 'PM' : 'MS', marks: { flashOfferId: id } })
  }
}
