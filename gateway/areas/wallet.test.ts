import { expect, it } from 'vitest'
import { createShop, SAMPLES } from '../demo'
import { POINTS_SAMPLES } from '../demo/points'
import { byId } from '../handlers'
import { DAY, now, setClock } from '../rules/clock'
import { closeOrder } from '../rules/orders'
import { receiveNotice } from '../rules/payments'
import { callerOf, productOf, userOf } from '../testing'

it("gives a member's rate to the settlement until the membership runs out", () => {
  const shop = createShop()
  const rate = () =>
    callerOf(shop, 'member')('app/order/SettlementNew', { product: productOf(SAMPLES.oneSku) }).data.grade_rate
  expect(rate()).toBe(0.9)
  setClock(shop, now(shop) + 365 * DAY)
  expect(rate()).toBe(1)
})

it('keeps the better of two memberships when the bill of the lesser is paid late', () => {
  const shop = createShop()
  const user = userOf(shop, 'demo')
  const call = callerOf(shop, 'demo')
  const sheetFor = (id: number) => {
    const total = shop.grades.find((grade) => grade.id === id)!.prices[0] / 100
    const { sNo } = call('app/recharge/grade_order', { id, method: 1, total, type: 'alipay', flag: 1 }).data!
    return call('app/pay/alipay', { sNo, total }).data
  }
  const lesser = sheetFor(1)
  const better = sheetFor(2)
  const { balance } = user
  receiveNotice(shop, better)
  receiveNotice(shop, lesser)
  expect(user).toMatchObject({ membership: { gradeId: 2 }, balance: balance + shop.grades[0]!.prices[0] })
})

it("takes an offer's stock and the points with the order, and gives both back when it closes", () => {
  const shop = createShop()
  const user = userOf(shop, 'demo')
  const offer = byId(shop.pointsOffers, POINTS_SAMPLES.withCash)!
  const before = { score: user.score, stock: offer.stock }
  const order = (jifen_id: number, goodsId: number) =>
    callerOf(shop, 'demo')('app/integral/payment', { type: 'IN', jifen_id, product: productOf(goodsId) })

  const { data } = order(offer.id, offer.goodsId)
  expect([data.total, user.score, offer.stock]).toEqual([29, before.score - offer.points, before.stock - 1])
  // Too few points are left for the first offer, and the second is no offer of these goods.
  expect([order(1, 20).code, order(offer.id, 20).code]).toEqual([432, 109])
  closeOrder(shop, byId(shop.orders, data.order_id)!, 'buyer')
  expect({ score: user.score, stock: offer.stock }).toEqual(before)
})

it.each([
  ['demo', { bank_id: 2 }, '银行卡不存在'],
  ['demo', { shop_id: 1, bank_id: 2 }, '您还未开通店铺'],
  ['demo', { amoney: '0.00' }, '提现金额不在限额之内'],
  ['demo', { amoney: '4000' }, '余额不足'],
  ['demo', {}, '验证码已失效，请重新获取'],
  ['suwanqing', { bank_id: 4 }, '已有一笔提现申请中'],
])('refuses a withdrawal of %s with %j', (account, fields, message) => {
  const shop = createShop()
  const { mobile } = userOf(shop, account)
  expect(
    callerOf(shop, account)('app/user/withdrawals', { bank_id: 1, amoney: '50', mobile, ...fields }),
  ).toMatchObject({ message })
})
