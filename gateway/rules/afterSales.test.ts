/*
 * Plays after-sales through on a demo shop and checks where money, stock and statuses end up. Most
 * tests call the rules directly, in the order in which buyer and store would act, and compare
 * balances with those noted before. Others go through the gateway's handlers, to see what a buyer
 * is shown, how a series of uploads adds up and what another user is denied. Amounts are in cents,
 * and expected errors are matched by a part of their Chinese message.
 */
import { expect, it } from 'vitest'
import { handlers } from '../areas'
import { createShop, SAMPLES } from '../demo'
import type { Order } from '../records'
import { KIND, PROGRESS } from '../records/afterSales'
import { demoOrder } from '../demo/orderHistory'
import { seedOrder } from '../demo/seedOrder'
import { byId } from '../handlers'
import { callerOf, contextOf, userOf } from '../testing'
import { applyForAfterSale, approveAfterSale, refundable, refundAfterSale, refuseAfterSale } from './afterSales'
import { receiveReplacement, sendBack, shipReplacement } from './afterSales'
import { findSku } from './carts'
import { HOUR } from './clock'
import { receiveOrder, shipOrder } from './fulfilment'
import { closeOrder } from './orders'

const PARCEL = { company: '远行快递', number: 'YX1', name: '林知行', tel: '13800138000' }

/**
 * Each call makes a new shop, so a test may spend balances and close orders without touching the
 * next one.
 */
function stage() {
  const shop = createShop()
  // No amount is given, so the request asks for the most that the line allows. One line makes one
  // record, hence `[0]`.
  const apply = (order: Order, at: number, kind: 1 | 2 | 3) =>
    applyForAfterSale(shop, order, [order.lines[at]!], { kind, reason: '不合适' })[0]!
  return { shop, apply, buyer: userOf(shop, 'demo'), call: callerOf(shop, 'demo') }
}

it('a refunded line is neither shipped, nor paid to its store, nor refunded again by closing', () => {
  const { shop, apply, buyer } = stage()
  const shipped = demoOrder(shop, 'toShip')
  const store = byId(shop.stores, shipped.lines[1]!.storeId)!
  const before = store.balance
  // Only the first line is sent. The second is refunded while still in the store, so the receipt
  // that follows must not pay its store.
  shipOrder(shop, shipped, undefined, [shipped.lines[0]!])
  refundAfterSale(shop, apply(shipped, 1, KIND.refundOnly))
  receiveOrder(shop, shipped)
  expect(store.balance).toBe(before)

  const closed = seedOrder(shop, {
    userId: 1,
    stage: 'paid',
    age: HOUR,
    items: [SAMPLES.freightByProvince * 100 + 1, 401],
  })
  const { sku } = findSku(shop, closed.lines[0]!.skuId)
  const balance = buyer.balance
  const stock = sku.stock
  // Without freight the next check would hold even if the freight were left out of `refundable`.
  expect(closed.freight).toBeGreaterThan(0)
  // The lines' shares of the freight must add up to the whole of it, with no cent lost or counted
  // twice.
  expect(closed.lines.reduce((all, line) => all + refundable(closed, line), 0)).toBe(closed.total)
  refundAfterSale(shop, apply(closed, 0, KIND.refundOnly))
  // This request is still open when the order closes. Closing pays its line back, so refunding the
  // request afterwards would pay twice.
  const late = apply(closed, 1, KIND.refundOnly)
  closeOrder(shop, closed, 'store')
  expect(() => refundAfterSale(shop, late)).toThrow('订单已关闭')
  // The buyer has the total back once, partly by the refund and the rest by the closing. The first
  // line's stock rises by 1 and not by 2, since closing must skip a line that is already out.
  expect([buyer.balance - balance, sku.stock - stock]).toEqual([closed.total, 1])
})

it('a return is refunded once, after approval, at most as asked, and from the store that was paid', () => {
  const { shop, apply, buyer } = stage()
  const order = demoOrder(shop, 'shipped')
  receiveOrder(shop, order)
  const store = byId(shop.stores, order.lines[0]!.storeId)!
  const before = [buyer.balance, store.balance]
  const record = apply(order, 0, KIND.returnAndRefund)
  expect(() => apply(order, 0, KIND.refundOnly)).toThrow('已在售后中')
  // A return needs the store's approval first; only a plain refund is paid straight from the
  // application.
  expect(() => refundAfterSale(shop, record)).toThrow('状态已变化')
  approveAfterSale(shop, record)
  sendBack(shop, record, PARCEL)
  // One cent above the amount asked for is already too much.
  expect(() => refundAfterSale(shop, record, record.amount + 1)).toThrow('请填写正确的退款金额')
  refundAfterSale(shop, record, 500)
  expect(() => refundAfterSale(shop, record, 500)).toThrow('状态已变化')
  // The 500 cents come out of the store's balance because receipt had paid it. The order ends at
  // 7, as no line is left in it.
  expect([buyer.balance, store.balance, order.status]).toEqual([before[0]! + 500, before[1]! - 500, 7])
})

it('who gets a part of the price back keeps the goods, and the store gets the rest', () => {
  const { shop, apply, buyer } = stage()
  const order = seedOrder(shop, { userId: 1, stage: 'paid', age: HOUR, items: [401] })
  const store = byId(shop.stores, order.lines[0]!.storeId)!
  const balance = buyer.balance
  const earned = store.balance
  // The request is for the full price, but 3000 is less than that, so the line stays in the order
  // and can still be shipped and received.
  refundAfterSale(shop, apply(order, 0, KIND.refundOnly), 3000)
  shipOrder(shop, order)
  receiveOrder(shop, order)
  expect([buyer.balance - balance, store.balance - earned]).toEqual([3000, order.total - 3000])

  // The goods are back, and the order ends before its receipt.
  const shipped = demoOrder(shop, 'shipped')
  const before = byId(shop.stores, shipped.lines[0]!.storeId)!.balance
  const record = apply(shipped, 0, KIND.returnAndRefund)
  approveAfterSale(shop, record)
  sendBack(shop, record, PARCEL)
  expect(callerOf(shop, 'demo')('app/order/ReturnDataList', {}).data.list?.[0]?.prompt).toBe('待商家收货')
  refundAfterSale(shop, record, 500)
  expect(shipped.status).toBe(7)
  // The store had not been paid yet, so the refund that empties the order has to pay it the
  // remainder.
  expect(byId(shop.stores, shipped.lines[0]!.storeId)!.balance).toBe(before + shipped.total - 500)
})

it('an exchange may be asked for again after a refusal, and holds up the order meanwhile', () => {
  const { shop, apply, call } = stage()
  const order = demoOrder(shop, 'succeeded')
  const shown = () => call('app/order/order_detailsNew', { order_id: order.id }).data
  refuseAfterSale(shop, apply(order, 0, KIND.exchange), '缺货')
  // The refusal still shows, while `refund` is true again because a refused request is no longer
  // open.
  expect(shown().list?.[0]?.list).toMatchObject([{ r_type: PROGRESS.exchangeRefused, refund: true, r_status: 5 }])
  const record = apply(order, 0, KIND.exchange)
  approveAfterSale(shop, record)
  sendBack(shop, record, PARCEL)
  shipReplacement(shop, record, PARCEL)
  // The head of the order shows the text for an approved request although the replacement is on
  // its way, since `orderPrompt` maps that step back.
  expect(shown()).toMatchObject({ status: 4, list: [{ prompt: '审核通过', list: [{ comments_type: 0 }] }] })
  receiveReplacement(record)
  expect(shown()).toMatchObject({ status: 8, list: [{ list: [{ comments_type: 1 }] }] })
})

it('a series of uploads makes one application, at its last picture, and starts afresh at 0', async () => {
  const { shop } = stage()
  const { id } = demoOrder(shop, 'received').lines[0]!
  const file = new File(['x'], 'x.png', { type: 'image/png' })
  // The reason arrives URL-encoded, so `100%25` becomes `100%`, and the unfinished number `9.` is
  // read as 900 cents.
  const fields = {
    order_details_id: `${id}`,
    type: '1',
    explain: '100%25',
    refund_apply_money: '9.',
    upload_z_num: '3',
  }
  const send = async (at: number) =>
    handlers['app/order/ReturnData']({ ...fields, upload_num: `${at}` }, { ...contextOf(shop, 'demo'), file })
  const made = () => shop.afterSales.filter(({ lineId }) => lineId === id)
  // The second 0 drops the two pictures sent before it. Picture 2 is then out of turn until 1 has
  // come again.
  for (const at of [0, 1, 0]) await send(at)
  await expect(send(2)).rejects.toThrow('顺序有误')
  await send(1)
  expect(made()).toEqual([])
  await send(2)
  expect(made()).toMatchObject([{ reason: '100%', amount: 900, pictures: { length: 3 } }])
})

it('the demo has each progress, and none of it is another user’s business', () => {
  const { shop } = stage()
  // Compares whole sets, so a new progress also needs a record in the demo data.
  expect(new Set(shop.afterSales.map(({ progress }) => progress))).toEqual(new Set(Object.values(PROGRESS)))
  const { id, lineId } = shop.afterSales[0]!
  const stranger = callerOf(shop, 'suwanqing')
  const answers = [
    stranger('app/order/Cancellation_of_application', { id }),
    stranger('app.order.returnOrderDetail', { id }),
    stranger('app/order/Returndetail', { orderDetailId: lineId }),
    stranger('app/product/comment', { order_details_id: `${lineId}` }),
  ]
  // The request exists, so a code of 200 would mean that its data or its actions are open to a
  // user who does not own the order.
  expect(answers.map(({ code }) => code)).not.toContain(200)
})
