/*
 * Sets up the demo's distribution scheme: its levels and terms, a network of distributors, the
 * sales they referred and the payouts of user 1. `createDistribution` gives the static part with
 * empty lists, and `seedDistribution` fills these once the shop exists. Sales depend on the people
 * and on the commission of each goods record, so both are written first.
 */
import type { Shop } from '../records'
import type { Distribution } from '../records/distribution'
import type { Order } from '../records/orders'
import { createUser } from '../records/users'
import { paragraphs, pic, yuan } from '../records/values'
import { DAY, HOUR, now } from '../rules/clock'
import { commissionsFor, PAYOUT, periodStart } from '../rules/distribution'
import { demoOrder } from './orderHistory'
import { seedOrder } from './seedOrder'

/**
 * The rules text repeats the 10 yuan, 500 yuan and 5% of `least`, `mostPerDay` and `feeRate`, so a
 * change to one needs the same change in the other.
 */
export const createDistribution = (): Distribution => ({
  levels: [
    { id: 1, name: '铜牌', packages: [24, 29, 31, 35, 36] },
    { id: 2, name: '银牌', packages: [6, 39, 41, 44] },
    { id: 3, name: '金牌', packages: [22, 23, 28, 43] },
  ],
  distributors: [],
  referrals: [],
  applications: [],
  payouts: [],
  codes: [],
  terms: {
    least: yuan(10),
    mostPerDay: yuan(500),
    feeRate: 0.05,
    rules: paragraphs(
      '1. 买家确认收货后，奖赏即完成结算，可申请提现。',
      '2. 单笔提现不低于10元，每日累计不超过500元，手续费为提现金额的5%。',
      '3. 审核通过后，款项将在3个工作日内转入您的微信钱包。',
    ),
    agreement: paragraphs(
      '一、分销员应如实介绍商品，不得夸大宣传，不得向买家另行收费。',
      '二、订单取消或退款的，相应奖赏不予结算。',
      '三、以虚假交易获取奖赏的，平台有权取消其分销员资格。',
    ),
    notes: paragraphs('1. 申请免费，提交后由商会秘书处审核。', '2. 好友通过您的分享下单并确认收货，您即可获得奖赏。'),
  },
})

/** Yuan a piece by goods id, besides those that the catalogue names. */
const COMMISSIONS = { 23: 22, 24: 8, 28: 20, 29: 6, 31: 4.5, 35: 7, 36: 8, 39: 10, 41: 12, 43: 60, 44: 9 }

// prettier-ignore
const NAMES = [
  '陈望舒', '何清和', '宋予安', '唐映雪', '韩见山', '温书白', '秦慕云', '罗一舟', '谢南枝', '程砚秋', '方知遥',
  '杜若衡', '夏语冰', '孟长风', '白露晞', '高行远', '梁思齐', '袁青禾', '邵云帆', '钟晚意', '贺星野', '姜明澈',
  '余念初', '丁向晚', '范云舒', '石立言', '田雨桐', '金子衿', '任嘉树', '卢静姝',
]

/**
 * The thirty names take the ids 601 to 630, which leaves `NEWCOMER` at 640 free.
 */
const FIRST = 601

/** The first 24 are `demo`'s own downline, and the rest that of its first three members. */
const DIRECT = 24

const NEWCOMER = 640

/**
 * An SKU id is its goods id times 100 plus a number from 1, so 4301 is the first SKU of goods 43.
 */
const SKUS = [4301, 2801, 601, 3901, 4101, 4401]

function seedPeople(shop: Shop) {
  const { distributors, referrals } = shop.distribution
  distributors.push({ userId: 1, levelId: 3 }, { userId: NEWCOMER, levelId: 1 })
  NAMES.forEach((name, at) => {
    const userId = FIRST + at
    shop.users.push(createUser(userId, `agent${at + 1}`, name, 0, { avatar: pic(`avatar-${2 + (at % 6)}`) }))
    // The first two are level 3, the next seven level 2 and the rest level 1.
    distributors.push({ userId, levelId: at < 2 ? 3 : at < 9 ? 2 : 1 })
    const referrerId = at < DIRECT ? 1 : FIRST + (at % 3)
    // Members of the direct line joined five days apart: the first 115 days ago, the 24th just
    // now. `Math.max` keeps the later ones from joining in the future.
    referrals.push({ userId, referrerId, at: now(shop) - Math.max(DIRECT - 1 - at, 0) * 5 * DAY })
  })
  shop.users.push(createUser(NEWCOMER, 'newagent', '乔初晴', 2, { avatar: pic('avatar-4') }))
}

function mark(shop: Shop, order: Order, referrerId: number) {
  // Reads only the first line of the order, which is enough because `sell` makes orders with one
  // line. A commission of 3 a piece and a quantity of 2 pass 6 on to `commissionsFor`.
  const each = shop.goods.find(({ id }) => id === order.lines[0]?.goodsId)?.commission ?? 0
  order.marks = { referrerId, commissions: commissionsFor(shop, referrerId, each * (order.lines[0]?.quantity ?? 1)) }
  return order
}

function seedSales(shop: Shop) {
  // The time that has passed since the period began. A share of it, such as a half, gives an age
  // that still falls within the period at any hour.
  const since = (period: number) => now(shop) - periodStart(shop, period)
  let count = 0
  function sell(referrerId: number, age: number, quantity = 1) {
    const items = [{ skuId: SKUS[count % SKUS.length] ?? 0, quantity }]
    const stage = age > 3 * DAY ? 'received' : 'paid'
    // Buyers rotate through the ids 611 to 624, and `count` moves the SKU and the buyer on
    // together.
    const userId = FIRST + 10 + (count++ % 14)
    return mark(shop, seedOrder(shop, { userId, items, age: Math.floor(age), stage, type: 'FX' }), referrerId)
  }

  // Only two earn today, which leaves a place on that podium empty.
  sell(FIRST, since(1) / 2).marks.commissions?.push(
    { userId: 1, kind: 'zj', amount: yuan(20) },
    { userId: 1, kind: 'cj', amount: yuan(6) },
  )
  sell(1, since(1) / 3, 2)
  // The gaps grow with the square: the ages are 1.5, 1.9 and 3.1 days, up to 69.1. From the third
  // on they are over three days, and so received.
  for (let at = 0; at < 14; at++) sell(1, (1.5 + at * at * 0.4) * DAY, 2 + (at % 5))
  // Sellers 602 to 611 sell before period 1 began, so they do not count in it. The oldest sale
  // lies a quarter of the way back to the start of period 4.
  for (let at = 1; at < 11; at++) sell(FIRST + at, since(1) + ((since(4) - since(1)) * at * at) / 400, 1 + (at % 3))

  demoOrder(shop, 'distribution').marks = {
    referrerId: FIRST,
    commissions: [{ userId: FIRST, kind: 'zj', amount: yuan(30) }],
  }
}

function seedPayouts(shop: Shop) {
  const { payouts, terms } = shop.distribution
  ;[60, 100, 80, 50, 120, 30, 45, 90].forEach((sum, index) => {
    // Four days apart, from 1 day and 1 hour ago. The review comes four days after the request, so
    // it is still ahead for the pending first payout and past for the others.
    const at = now(shop) - (1 + index * 4) * DAY - HOUR
    const status = index === 0 ? PAYOUT.pending : index === 2 ? PAYOUT.refused : PAYOUT.paid
    const reason = status === PAYOUT.refused ? '微信账号未完成实名认证' : undefined
    const amount = yuan(sum)
    // Rounded to a whole unit of the amount. For 60 yuan the fee is 3 yuan.
    const fee = Math.round(amount * terms.feeRate)
    payouts.push({ id: index + 1, userId: 1, amount, fee, status, at, reviewAt: at + 4 * DAY, reason })
  })
}

export function seedDistribution(shop: Shop) {
  // Must come before `seedSales`, because `mark` reads `goods.commission`. Goods without an entry
  // in `COMMISSIONS` keep what they have.
  for (const goods of shop.goods) {
    const commission = (COMMISSIONS as Record<number, number>)[goods.id]
    if (commission) goods.commission = yuan(commission)
  }
  seedPeople(shop)
  seedSales(shop)
  seedPayouts(shop)
  shop.distribution.codes.push(
    { key: 'demo', parameter: 'fatherId=user1001', until: now(shop) + 365 * DAY },
    { key: 'expired', parameter: 'fatherId=user1001', until: now(shop) - DAY },
  )
}
