/*
 * Checks how an order gets from paid to received: sent in parcels, confirmed by its buyer or by
 * the clock, or handed over for a pickup code. Each test builds its own shop and picks a demo
 * order by stage. Buyer actions go through the request handlers, while parcels, pickups and the
 * clock are driven directly.
 */
import { expect, it } from 'vitest'
import { createShop } from '../demo'
import { demoOrder } from '../demo/orderHistory'
import { byId } from '../handlers'
import { callerOf } from '../testing'
import { DAY, setClock } from './clock'
import { collectOrder, shipOrder } from './fulfilment'

it('an order moves on with its last parcel, and pays each store once when it is received', () => {
  const shop = createShop()
  const call = callerOf(shop, 'demo')
  const order = demoOrder(shop, 'toShip')
  const balances = () => order.parts.map(({ storeId }) => byId(shop.stores, storeId)!.balance)
  const [first = 0, second = 0] = balances()

  // One line is still unsent after this parcel, so the order stays at `toShip` and cannot be
  // received yet.
  shipOrder(shop, order, undefined, order.lines.slice(0, 1))
  expect(() => shipOrder(shop, order, undefined, order.lines.slice(0, 1))).toThrow('商品已发货')
  expect(call('app/order/ok_Order', { order_id: order.id }).code).not.toBe(200)
  shipOrder(shop, order)
  expect(callerOf(shop, 'suwanqing')('app/order/ok_Order', { order_id: order.id }).code).not.toBe(200)
  expect([1, 2].map(() => call('app/order/ok_Order', { order_id: order.id }).code === 200)).toEqual([true, false])
  expect(balances()).toEqual([first + 18_600, second + 11_200])
})

it('receipt comes by itself after a week, later when extended, and never in customs', () => {
  const shop = createShop()
  const shipped = demoOrder(shop, 'shipped')
  const extended = demoOrder(shop, 'parcels')
  const held = demoOrder(shop, 'inCustoms')
  const extend = () => callerOf(shop, 'demo')('app/order/delayReceive', { sNo: extended.sNo }).code === 200
  expect([extend(), extend()]).toEqual([true, false])
  // Half a day past the limit, yet receipt is dated exactly 7 days after shipping, because the
  // timer completes an order as of its deadline. The extended one has 10 days.
  setClock(shop, shipped.shippedAt! + 7.5 * DAY)
  expect([shipped.receivedAt, extended.status, held.status]).toEqual([shipped.shippedAt! + 7 * DAY, 2, 2])
})

it('a pickup takes its own code, once', () => {
  const shop = createShop()
  const order = demoOrder(shop, 'toCollect')
  expect(() => collectOrder(shop, order, demoOrder(shop, 'collected').pickup!.code)).toThrow('请填写正确的提取码')
  collectOrder(shop, order, `${order.pickup!.code},${order.sNo}`)
  expect(() => collectOrder(shop, order, order.pickup!.code)).toThrow('该订单已提货')
})
