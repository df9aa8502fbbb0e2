/*
 * Covers orders for flash sales (MS) and presales (PS) from the buyer's side: the refusals, the
 * two payments of a deposit presale, and the closing time and price of a flash order. Each test
 * builds its own shop, and time passes by moving that shop's clock. Prices, totals and messages
 * are read from the handlers' answers, so settlement, payment and order details are checked
 * against one another.
 */
import { expect, it } from 'vitest'
import { createShop, SAMPLES } from '../demo'
import { FLASH } from '../demo/flashSales'
import { PRESALES } from '../demo/presales'
import { byId } from '../handlers'
import { DAY, MINUTE, now, setClock } from '../rules/clock'
import { callerOf, productOf, userOf } from '../testing'

// Goods 10 with FLASH.plain fails although the sale itself is running: the row for goods 15 shows
// that the sale is for that product.
it.each([
  ['MS', 38, FLASH.toCome, 1, '活动未开始'],
  ['MS', 17, FLASH.ended, 1, '活动已结束'],
  ['MS', 9, FLASH.soldOut, 1, '库存不足'],
  ['MS', 19, FLASH.limitUsedUp, 1, '每人限购1件'],
  ['MS', 15, FLASH.plain, 5, '每人限购5件'],
  ['MS', 10, FLASH.platform, 1, '秒杀商品不存在'],
  ['MS', 10, FLASH.plain, 1, '秒杀商品不存在'],
  ['PS', PRESALES.depositToCome, undefined, 1, '预售未开始'],
  ['PS', PRESALES.fullOver, undefined, 1, '预售已结束'],
  ['PS', PRESALES.full, undefined, 100, '库存不足'],
])('refuses a %s order of goods %s (sale %s, %s pieces): %s', (type, pid, sec_id, num, message) => {
  // The product is sent as a list of one-field objects. In this demo data a goods' first SKU is
  // its id followed by 01, so 15 gives 1501. An undefined sec_id is dropped when serialized.
  const product = JSON.stringify([{ pid }, { cid: pid * 100 + 1 }, { num }, { sec_id }])
  expect(callerOf(createShop(), 'demo')('app/order/payment', { type, product }).message).toBe(message)
})

it('keeps an order with a paid deposit open, and takes its balance only in the window', () => {
  const shop = createShop()
  const call = callerOf(shop, 'demo')
  const product = productOf(PRESALES.deposit)
  const { freightTemplateId } = byId(shop.goods, SAMPLES.freightByProvince)!
  // The template is set before the settlement is asked for, so that settlement and order are
  // worked out with the same freight.
  Object.assign(byId(shop.goods, PRESALES.deposit)!, { freightTemplateId })
  const settlement = call('app/order/Settlement', { product_type: 'PS', coupon_id: '0,0', product }).data
  expect(settlement).toMatchObject({ sellMap: { deposit: 50, balance: 226 } })
  const { sNo, order_id, total } = call('app/order/payment', { type: 'PS', coupon_id: '0,0', product }).data
  const pay = (payment_money: string | number) =>
    call('app/pay/wallet_pay', { type: 'wallet_pay', sNo, payment_money }).message
  // The first payment is the deposit of 50 alone; the balance of 226 stays due.
  expect([total, pay(total)]).toEqual([50, '支付成功'])

  // A day later the order is still open and shows the balance, but the window to pay it has not
  // begun.
  setClock(shop, now(shop) + DAY)
  expect(call('app/order/order_details', { order_id }).data).toMatchObject({ status: 0, z_price: 226 })
  expect(pay(226)).toBe('尾款支付尚未开始')
  // This adds to the day above, so the clock is now eight days past the order and the window is
  // over.
  setClock(shop, now(shop) + 7 * DAY)
  expect(pay(226)).toBe('订单已关闭')
})

it("tells when a flash order closes, and gives a member's the price of the sale alone", () => {
  const shop = createShop()
  const call = callerOf(shop, 'demo')
  // A membership that does not run out is set up so that a member's discount, if it were applied,
  // would show in the total.
  userOf(shop, 'demo').membership = { gradeId: 2, until: Infinity }
  const product = JSON.stringify([{ pid: 15 }, { cid: 1501 }, { num: 1 }, { sec_id: FLASH.plain }])
  const sale = call('app/order/SettlementNew', { product, product_type: 'MS' }).data
  const order = byId(shop.orders, call('app/order/payment', { type: 'MS', product }).data.order_id)!
  // Four minutes from creation should come back as an order_failure of 4.
  order.marks.flashEndsAt = order.createdAt + 4 * MINUTE
  const shown = call('app/order/order_detailsNew', { order_id: order.id }).data
  expect(shown).toMatchObject({ order_failure: 4, z_price: Number(shown.product_total) + Number(shown.z_freight) })
  expect(shown.z_price).toBe(sale.total)
})
