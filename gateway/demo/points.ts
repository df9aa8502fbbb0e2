/*
 * Sets up the points side of the demo: sign-in terms, the offers of the points mall, and a ledger
 * for user 1 with rewards, sign-ins and exchanges. Offers take their ids from their place in the
 * table, and the samples and exchanges refer to those ids. seedPoints reads the sign-in terms and
 * offers from the shop, so both must be there first.
 */
import type { Shop } from '../records'
import { SIGN_IN, type PointsOffer, type SignInTerms } from '../records/points'
import { yuan } from '../records/values'
import { DAY, HOUR, MINUTE, now, startOfDay } from '../rules/clock'
import { seedOrder, type OrderSeed } from './seedOrder'

export const createSignInTerms = (): SignInTerms => ({ points: 10, timesADay: 1, pause: 61 * MINUTE })

/** The id of an offer in each state. */
export const POINTS_SAMPLES = { pointsOnly: 5, withCash: 2, crossBorder: 6, soldOut: 7, ended: 8, offShelf: 9 } as const

// goods, points, cash in yuan, stock
// prettier-ignore
const OFFERS = [
  [20, 2800, 0, 12], [7, 900, 29, 40], [4, 1500, 0, 60], [44, 1200, 19, 25], [45, 500, 0, 200], [50, 2000, 99, 15],
  [41, 1800, 0, 0], [36, 500, 6, 30], [46, 1600, 0, 20], [8, 1200, 0, 50], [15, 800, 5, 80], [12, 1600, 20, 35],
  [18, 900, 9.9, 44], [19, 2200, 0, 70], [26, 1100, 0, 90], [35, 700, 12, 26], [29, 1000, 0, 48], [53, 2400, 0, 10],
] as const

export const createPointsOffers = (): PointsOffer[] =>
  OFFERS.map(([goodsId, points, cash, stock], at) => {
    // Inserting a row shifts every later id. Offer 7 must stay the row with stock 0, for instance,
    // because POINTS_SAMPLES names it as sold out.
    const id = at + 1
    return { id, goodsId, points, cash: yuan(cash), stock, ended: id === POINTS_SAMPLES.ended }
  })

/** A streak up to yesterday, and some days before it. */
const SIGNED_DAYS_AGO = [1, 2, 3, 6, 8, 9, 10, 15, 16, 22]

const EXCHANGES: [offerId: number, stage: OrderSeed['stage'], age: number][] = [
  [4, 'unpaid', 2 * MINUTE],
  [10, 'paid', 20 * HOUR],
  [11, 'shipped', 3 * DAY],
  [15, 'received', 9 * DAY],
  [2, 'closed', 12 * DAY],
]

export function seedPoints(shop: Shop) {
  // Entries are not pushed in order of time, so a reader who wants them chronological has to sort
  // by at.
  const note = (name: string, points: number, at: number) => shop.pointsLedger.push({ userId: 1, name, points, at })
  note('企业团购奖励', 6000, now(shop) - 30 * DAY)
  note('购物奖励', 1060, now(shop) - 18 * DAY)
  for (const days of SIGNED_DAYS_AGO)
    note(SIGN_IN, shop.signIn.points, startOfDay(now(shop)) - days * DAY + 8.7 * HOUR + days * 7 * MINUTE)

  for (const [offerId, stage, age] of EXCHANGES) {
    const { goodsId = 0, cash: price, points = 0 } = shop.pointsOffers.find(({ id }) => id === offerId) ?? {}
    // Offer 4 is for goods 44, so the line is sku 4401 with 1200 points. Its price was converted
    // by yuan when the offer was created and must not be converted again.
    const items = [{ skuId: goodsId * 100 + 1, price, points }]
    const order = seedOrder(shop, { userId: 1, type: 'IN', items, stage, age, marks: { pointsOfferId: offerId } })
    note('积分兑换', -points, order.createdAt)
    // A closed exchange gets its points back in a second entry; the deduction stays in the ledger,
    // and the two cancel out.
    if (order.closedAt) note('取消订单', points, order.closedAt)
  }
}
