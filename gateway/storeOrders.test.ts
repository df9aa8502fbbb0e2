import { expect, test } from 'vitest'
import { createShop } from './demo'
import { subjectOf } from './rules/afterSales'
import { dueOf, lineTotal, placeOrder, payOrder } from './rules/orders'
import { callerOf, contextOf, productOf } from './testing'

const shop_id = 1

function setUp() {
  const shop = createShop()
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
  const rows = [1, 2, 3].flatMap((page) => call('app/mch/my_order', { shop_id, order_type: 'send', page }).data.list)
  expect(rows.flatMap(({ res }) => res)).toHaveLength(Number(send_num))
  expect(call('app/mch/ownIndex').data.mch_data).toMatchObject({ order_num1: send_num, order_num2: return_num })
})

test('a refund needs the right store, decision and amount, and is paid once', () => {
  const { shop, call, request } = setUp()
  const refund = { ...request(1, 3), r_type: 4, price: '1' }
  expect(callerOf(shop, 'merchant2')('app/mch/examine', { ...refund, shop_id: 5 }).code).not.toBe(200)
  for (const wrong of [{ price: '' }, { price: '99999' }, { r_type: 9 }, { r_type: 1 }, { r_type: 2, text: '不行' }])
    expect(call('app/mch/examine', { ...refund, ...wrong }).code, JSON.stringify(wrong)).not.toBe(200)
  expect([1, 2].map(() => call('app/mch/examine', refund).code)).toEqual([200, 109])
})

test('refused goods go back to the buyer once', () => {
  const { shop, call, request } = setUp()
  const { sNo, id } = request(1, 5)
  const waybill = {
    ...{ orderId: String(shop.orders.find((order) => order.sNo === sNo)?.id), orderDetailIds: String(id) },
    ...{ logisticsCompanyId: 1, serviceType: 0, serviceName: '标准快递', senderId: 1 },
    ...{ cargoCount: '1', cargoWeight: '1', cargoSpaceX: '1', cargoSpaceY: '1', cargoSpaceZ: '1' },
  }
  expect([1, 2].map(() => call('app.logistics.order.delivery.submit', waybill).code)).toEqual([200, 109])
})

test('the amount of an order changes until it is paid', () => {
  const { shop, call } = setUp()
  const order = placeOrder({ product: productOf(53) }, contextOf(shop, 'demo'))
  const consignee = { name: '林', mobile: '13800138000', area: '浙江省-杭州市-西湖区', address: '1号' }
  const save = (z_price: string) =>
    call('app/mch/up_order', { shop_id, sNo: order.sNo, orderDetail: JSON.stringify({ ...consignee, z_price }) }).code

  expect(['', '-1', '0', '99.5'].map(save)).toEqual([109, 109, 109, 200])
  expect([dueOf(shop, order), lineTotal(order.lines[0]!) + order.freight]).toEqual([9950, 9950])
  payOrder(shop, order, 'app_wechat')
  expect(['1', '99.50'].map(save)).toEqual([109, 200])
})
