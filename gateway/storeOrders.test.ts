/*
 * Tests the merchant's side of orders by calling the gateway's handlers directly, without HTTP.
 * Each test starts from setUp, which creates a demo shop and a caller signed in as the merchant.
 * Some tests first place or pay orders through the rules, then compare what the handlers answer
 * with the shop's records. A refusal comes back as a reply, so the tests check codes and messages
 * instead of catching errors.
 */
import { expect, test } from 'vitest'
import { createShop } from './demo'
import { subjectOf } from './rules/afterSales'
import { findSku, lineOf } from './rules/carts'
import { dueOf, placeOrder, payOrder } from './rules/orders'
import { changeAmount, totalOf } from './rules/storeOrders'
import { callerOf, contextOf, productOf } from './testing'

const shop_id = 1

function setUp() {
  const shop = createShop()
  // Takes the last after-sales record of this kind and progress and returns the fields that name
  // its order line in a call. The demo data must hold such a record for each pair asked for.
  function request(kind: number, progress: number) {
    const record = shop.afterSales.filter((each) => each.kind === kind && each.progress === progress).pop()!
    const { order, line } = subjectOf(shop, record)
    return { shop_id, sNo: order.sNo, id: line.id }
  }
  return { shop, request, call: callerOf(shop, 'merchant') }
}

test("the dashboard's counts are those of the tabs", () => {
  const { call } = setUp()
  const { send_num, return_num } = call('app/mch/my_order', { shop_id }).data
  // The list comes in pages, so three are joined before counting. The comparison holds only while
  // they cover all orders to be sent.
  const rows = [1, 2, 3].flatMap((page) => call('app/mch/my_order', { shop_id, order_type: 'send', page }).data.list)
  // Counts the entries in res, not the rows: two rows with one and two entries make three.
  expect(rows.flatMap(({ res }) => res)).toHaveLength(Number(send_num))
  expect(call('app/mch/ownIndex').data.mch_data).toMatchObject({ order_num1: send_num, order_num2: return_num })
})

test('a refund needs the right store, decision and amount, and is paid once', () => {
  const { shop, call, request } = setUp()
  const refund = { ...request(1, 3), r_type: 4, price: '1' }
  // Another store's merchant tries the otherwise valid refund first.
  expect(callerOf(shop, 'merchant2')('app/mch/examine', { ...refund, shop_id: 5 }).code).not.toBe(200)
  for (const wrong of [{ price: '' }, { price: '99999' }, { r_type: 9 }, { r_type: 1 }, { r_type: 2, text: '不行' }])
    expect(call('app/mch/examine', { ...refund, ...wrong }).code, JSON.stringify(wrong)).not.toBe(200)
  // Succeeds only if the refused attempts above left the record untouched. The repeat must give
  // 109, or the buyer would be paid twice.
  expect([1, 2].map(() => call('app/mch/examine', refund).code)).toEqual([200, 109])
})

test('refused goods go back to the buyer once', () => {
  const { shop, call, request } = setUp()
  const { sNo, id } = request(1, 5)
  const waybill = {
    orderId: String(shop.orders.find((order) => order.sNo === sNo)?.id),
    orderDetailIds: String(id),
    logisticsCompanyId: 1,
    serviceType: 0,
    serviceName: '标准快递',
    senderId: 1,
    cargoCount: '1',
    cargoWeight: '1',
    cargoSpaceX: '1',
    cargoSpaceY: '1',
    cargoSpaceZ: '1',
  }
  // The same waybill is sent twice; the second must be refused, since the goods are already on
  // their way.
  expect([1, 2].map(() => call('app.logistics.order.delivery.submit', waybill).code)).toEqual([200, 109])
})

test('the amount of an order changes until it is paid', () => {
  const { shop, call } = setUp()
  const order = placeOrder({ product: productOf(53) }, contextOf(shop, 'demo'))
  const consignee = { name: '林', mobile: '13800138000', area: '浙江省-杭州市-西湖区', address: '1号' }
  const save = (z_price: string) =>
    call('app/mch/up_order', { shop_id, sNo: order.sNo, orderDetail: JSON.stringify({ ...consignee, z_price }) }).code

  // The saves run in this order, so the one valid amount comes last and is the one that stays.
  expect(['', '-1', '0', '99.5'].map(save)).toEqual([109, 109, 109, 200])
  // The 99.5 of the form is 9950 in the records. With a single store in the order, what the buyer
  // owes equals that store's total.
  expect([dueOf(shop, order), totalOf(order, shop.stores[0]!)]).toEqual([9950, 9950])
  payOrder(shop, order, 'app_wechat')
  // Once paid, a different amount is refused, but 99.50 equals the 9950 already set, so a form
  // with its amount unchanged still saves.
  expect(['1', '99.50'].map(save)).toEqual([109, 200])
})

test("a changed amount, and a coupon for another store's goods, add up for buyer and store", () => {
  const { shop, call } = setUp()
  const buyer = callerOf(shop, 'demo')
  // A field missing from the reply becomes NaN, which the defaults of 0 below do not replace, so
  // the sums fail instead of passing unnoticed.
  const amounts = (figures: object, names: string[]) =>
    names.map((name) => Number((figures as Record<string, unknown>)[name]))
  function check(sNo: string, order_id: number) {
    const [goods = 0, freight = 0, coupon = 0, others = 0, total] = amounts(
      buyer('app/order/order_detailsNew', { order_id }).data,
      ['product_total', 'z_freight', 'coupon_price', 'preferential_amount', 'z_price'],
    )
    // The figures are decimals by now, so they are compared with toBeCloseTo to allow for rounding
    // in floating point.
    expect(goods + freight - coupon - others).toBeCloseTo(total!)
    const [own = 0, sent = 0, ofStore = 0, rest = 0, part] = amounts(
      call('app/mch/order_details', { shop_id, sNo }).data.list!,
      ['spz_price', 'z_freight', 'coupon_price', 'preferential_amount', 'z_price'],
    )
    expect(own + sent - ofStore - rest).toBeCloseTo(part!)
  }

  const changed = placeOrder({ product: productOf(53), coupon_id: '0,0' }, contextOf(shop, 'demo'))
  // Both amounts are computed before the loop starts, so the second is 500 above the order's first
  // total, not above the lowered one.
  for (const amount of [changed.total - 2850, changed.total + 500]) {
    changeAmount(changed, shop.stores[0]!, amount)
    check(changed.sNo, changed.id)
  }

  // The coupon covers the goods of the other store only.
  const { goods } = findSku(shop, lineOf(contextOf(shop, 'demo'), 1).skuId)
  // The scope must be narrowed before the order is placed, as the discount is shared out among the
  // parts then.
  shop.coupons.find(({ id }) => id === 1)!.scope = { goodsIds: [goods.id] }
  const shared = placeOrder({ cart_id: '1,3', coupon_id: '0,0,1,coupon' }, contextOf(shop, 'demo'))
  // The whole 3000 falls on the part whose goods are in scope, and none of it spreads to the
  // other.
  expect(shared.parts.map(({ platformDiscount }) => platformDiscount)).toEqual([3000, 0])
  check(shared.sNo, shared.id)
})

test('a store neither closes nor readdresses an order that holds lines of another', () => {
  const { shop, call } = setUp()
  const { sNo, consignee } = placeOrder({ cart_id: '1,3' }, contextOf(shop, 'demo'))
  // The form repeats the order's own address, so a save differs only in what the test passes in.
  const { name, tel: mobile, province, city, district, street: address } = consignee!
  const save = (change: object) =>
    call('app/mch/up_order', {
      shop_id,
      sNo,
      orderDetail: JSON.stringify({ name, mobile, area: [province, city, district].join('-'), address, ...change }),
    }).message
  expect(call('app/mch/closing_order', { shop_id, sNo }).message).toMatch('其他店铺')
  // A new name is refused although an amount comes with it; the same amount with the address
  // unchanged goes through.
  expect([save({ name: '甲', z_price: 99 }), save({ z_price: 99 })]).toEqual([
    expect.stringMatching('其他店铺'),
    '修改成功',
  ])
})
