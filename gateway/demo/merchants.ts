/*
 * Supplies what the merchant side of the demo needs: merchant records, and seeding that adds a
 * paid deposit, a pending store application, visits and store coupons to a shop. The stores, the
 * mall record and the users must already be in the shop when seedMerchants runs. Times are counted
 * back from the shop's own clock, so the data looks recent whenever it is seeded.
 */
import type { Coupon, Shop } from '../records'
import { FULL_RIGHTS, type Merchant } from '../records/merchants'
import { yuan } from '../records/values'
import { DAY, MINUTE, now, startOfDay } from '../rules/clock'
import { claims } from '../rules/coupons'
import { off, percentOff } from './coupons'
import { demoUser } from './users'

// prettier-ignore
export const createMerchants = (): Merchant[] => [
  { storeId: 1, realName: '沈青岚', idNumber: '350782198203090021', tel: '13800138002', range: '茶叶、茶具、节庆礼盒', ...FULL_RIGHTS },
  { storeId: 5, realName: '江北屿', idNumber: '350203199007150037', tel: '13800138017', range: '咖啡豆、挂耳与冷萃咖啡', ...FULL_RIGHTS },
]

const EVENTS = ['访问了店铺', '浏览了商品', '收藏了店铺']

/** The users who came today, yesterday, the day before, and five days ago. */
const VISITORS = { 0: [1, 4, 5, 12], 1: [6, 7, 4, 19], 2: [5, 1, 12], 5: [7, 6, 4] }

function seedVisits(shop: Shop) {
  const today = startOfDay(now(shop))
  for (const [daysAgo, userIds] of Object.entries(VISITORS)) {
    const from = today - Number(daysAgo) * DAY
    // Today is cut off at the present moment, so no visit falls in the future; past days use their
    // full length.
    const length = Math.min(now(shop) - from, DAY)
    userIds.forEach((userId, place) => {
      // Visitors in places 0 to 3 leave 3, 2, 1 and 3 events.
      const events = EVENTS.slice(0, 3 - (place % 3))
      // On a full day, place 0 starts at 0.9 of the day (21:36) and place 1 at 0.775 (18:36), with
      // 4.8 minutes between events.
      const at = (step: number) => Math.round(from + length * (0.9 - place / 8 + step / 300))
      shop.visits.push(...events.map((event, step) => ({ storeId: 1, userId, event, at: at(step) })))
    })
  }
}

function seedStoreCoupons(shop: Shop) {
  const today = startOfDay(now(shop))
  // The period ends one second before day toDay begins, so terms(-6, 25) runs through the end of
  // day 24.
  const terms = (fromDay: number, toDay: number) => ({
    storeId: 1,
    period: { from: today + fromDay * DAY, to: today + toDay * DAY - 1000 },
    validDays: 30,
    issued: 200,
    remaining: 200,
    limitPerUser: 1,
  })
  // remaining must follow the spread, which would reset it to 200; 197 accounts for the three
  // claims pushed below.
  const rockTea: Coupon = {
    id: 60,
    name: '岩茶普洱专享券',
    benefit: off(25),
    threshold: yuan(180),
    scope: { goodsIds: [22, 23] },
    instructions: '限大红袍与古树普洱使用',
    ...terms(-6, 25),
    remaining: 197,
  }
  shop.coupons.push(
    rockTea,
    {
      id: 61,
      name: '花茶白茶八八折',
      benefit: percentOff(12),
      threshold: 0,
      scope: { categoryIds: [1105, 1106] },
      ...terms(-3, 40),
    },
    { id: 62, name: '开业纪念券', benefit: off(15), threshold: yuan(99), ...terms(-60, -30) },
  )
  // Claims fall 1⅔, 2 and 2⅓ days ago, inside the coupon's period, which opened six days ago.
  for (const id of [5, 6, 7])
    claims(shop).push({ user: demoUser(shop, id), coupon: rockTea, claimedAt: now(shop) - (id * DAY) / 3 })
}

export function seedMerchants(shop: Shop) {
  const [tea] = shop.stores
  if (tea) tea.deposit = { amount: shop.mall.storeDeposit, paidAt: now(shop) - 200 * DAY }
  shop.storeApplications.push({
    userId: 19,
    name: '听禾米铺',
    slogan: '一家只卖新米的小店',
    range: '大米、杂粮',
    realName: '陆听禾',
    idNumber: '330106199204120042',
    tel: '13800138018',
    address: { province: '浙江省', city: '杭州市', district: '西湖区', street: '示例路66号' },
    // Long enough to be seen in review, and short enough to wait for.
    approvedAt: now(shop) + 15 * MINUTE,
  })
  seedVisits(shop)
  seedStoreCoupons(shop)
}
