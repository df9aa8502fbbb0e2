/*
 * Pins down the tables that decide what merchant orders show and offer, in the lists, the detail,
 * the after-sale decisions and the delivery form. Most cases are written as one string, the state
 * followed by its button keys, so the order of the buttons is tested as well. The list cases run
 * one order through two rule sets side by side, which shows where they part. The functions get
 * plain records, without pages or a server.
 */
import { expect, test } from 'vitest'
import { auditType, passStep, refusalCode } from './decisions'
import { complaintAbout, shippable, toggleAll, type Waybill } from './delivery'
import { amountRows, bannerOf, buttonsOf } from './order'
import { ALL_ORDERS, FLASH_ORDERS, ordersOf, type ListedOrder } from './orderRules'

// prettier-ignore
test.each<[Partial<ListedOrder>, object, string, string]>([
  [{ status: 0, order_status: 1 }, {}, '待付款 closeOrder editOrder', '待付款 closeOrder editOrder'],
  [{ status: 0, self_lifting: '1' }, {}, '待付款 closeOrder editOrder', ''],
  [{ status: '1' }, { r_type: '' }, '待发货 editOrder delivery', '待发货 editOrder delivery'],
  [{ status: 2 }, { r_type: null }, '待收货', '待收货 checkLogistics'],
  [{ status: 2, self_lifting: '1' }, {}, '待收货 verificationCode scanQRcode', '待发货 verificationCode scanQRcode'],
  [{ status: 3 }, { r_type: 0, re_type: 0 }, '待评论', '待评论'],
  [{ status: 4 }, { r_type: '0' }, '退货审核中 audit', '退货审核中 audit'],
  [{ status: 4 }, { r_type: 1, re_type: 3 }, '同意换货', '同意换货'],
  [{ status: 4 }, { r_type: 3, re_type: 1 }, '待商家收货 refund refuse', '待商家收货 checkLogistics refund refuse'],
  [{ status: 4 }, { r_type: 3, re_type: 3 }, '待商家收货 backSend refuse', '待商家收货 checkLogistics backSend refuse'],
  [{ status: 4 }, { r_type: 10 }, '', ''],
  [{ status: 5, is_send: 1 }, { r_type: 5 }, '订单完成 delivery checkLogistics', '已完成'],
  [{ status: 6 }, {}, '订单关闭', '订单关闭'],
  [{ status: 7 }, {}, '订单关闭', ''],
])('the lists show %j with the item %j', (fields, item, inAll, inCampaign) => {
  // The row's fields are spread last and may override self_lifting; the item becomes the only line
  // of the order.
  const order = { self_lifting: '0', list: [{ id: 1, ...item }], ...fields }
  // An undefined state joins as an empty string, and trim removes the blank it leaves before the
  // buttons.
  const shown = [ALL_ORDERS, FLASH_ORDERS].map((rules) => [rules.state(order, ''), ...rules.buttons(order, '')].join(' ').trim())
  expect(shown).toEqual([inAll, inCampaign])
})

test('refused goods go back from any line, once', () => {
  // The refused line stands second, so the first line alone cannot decide. With r_status 1 it
  // still has to go out, with 2 it no longer does.
  const ship = (r_status: number) =>
    ALL_ORDERS.buttons(
      { status: 5, self_lifting: 0, list: [{ id: 1 }, { id: 2, r_type: 5, re_type: 1, r_status }] },
      '',
    )
  expect([ship(1), ship(2)]).toEqual([['delivery'], []])
})

test('orders are taken out of their lists, a lone item goes into one, and counters are capped', () => {
  expect(ordersOf([{ time: '2024-3-5', res: [[{ sNo: 'A', list: { id: 1 } }]] }])).toEqual([
    { day: '2024-3-5', sNo: 'A', list: [{ id: 1 }] },
  ])
  // A count of '0' leaves the bare title, 99 is shown as it is, and 100 becomes 99+.
  const tabs = ALL_ORDERS.tabs({ payment_num: '0', send_num: 99, return_num: 100 })
  expect(tabs.map(([, title]) => title)).toEqual(['全部', '待付款', '待发货(99)', '退货(99+)'])
})

// Pickup at status 1 gives the empty string: no banner and no buttons. At status 2 its banner is
// the one that delivery orders have at 1.
test.each([
  [{ status: 0 }, '待付款'],
  [{ status: 0, order_status: 1 }, '待付款 edit'],
  [{ status: 1, is_send: 1 }, '待发货 edit View_Logistics deliver'],
  [{ status: 1, sale_type: 2 }, '待发货'],
  [{ status: 1, self_lifting: 1 }, ''],
  [{ status: 2 }, '待收货 View_Logistics'],
  [{ status: 2, self_lifting: 1 }, '待发货 QR QRs'],
])('the detail shows %j', (order, shown) => {
  expect([bannerOf(order), ...buttonsOf(order)].join(' ')).toBe(shown)
})

test('the total follows a typed amount while that is a number', () => {
  // With a typed value the Paid_in row is gone, so pop takes the order total. '' and '.' are no
  // amounts and give back 10.
  expect(['8.5', '', '.'].map((typed) => amountRows({ z_price: 10 }, typed).pop()?.money)).toEqual(['8.5', 10, 10])
})

// The expected values stand in the order passStep, refusalCode, auditType. Only kind 1 changes its
// refusal code with the progress, from 2 to 5; kinds 2 and 3 keep 8 and 10. A progress without a
// next step gives undefined.
test.each([
  [1, 0, 'approve', 2, '待审核'],
  [1, 3, 'refund', 5, '退款中'],
  [2, 0, 'refund', 8, '待审核'],
  [2, 9, undefined, 8, '退款成功'],
  [3, 0, 'confirm', 10, '待审核'],
  [3, 3, 'resend', 10, '换货中'],
  [3, 5, undefined, 10, '换货失败'],
  [2, null, undefined, 8, ''],
])('a request of kind %s at progress %s', (kind, progress, ...expected) => {
  expect([passStep(kind, progress), refusalCode(kind, progress), auditType(kind, progress)]).toEqual(expected)
})

test('"全选" passes over shipped lines and stops at another method', () => {
  const lines = shippable([1, 0, 1, 0].map((shipping_method, id) => ({ id, shipping_method, r_status: id ? 1 : 2 })))
  expect(toggleAll(lines)).toBe(false)
  expect(lines.filter(({ chooseMe }) => chooseMe).map(({ id }) => id)).toEqual([1])
})

test("a waybill's checks come in their order", () => {
  const waybill = { expectTime: 0, logisticsCompanyId: '', senderId: '', useInsured: 1 } as Waybill
  // Each entry pairs the complaint now due with the change that settles it. Against a clock of
  // 2000 milliseconds, the time 1 is past and 3 lies ahead, so expectTime counts seconds. A
  // company id of 0 is a valid choice, whereas '' is none.
  const steps = [
    ['请选择预约时间', { expectTime: 1 }],
    ['预约时间需大于当前时间', { expectTime: 3 }],
    ['请选择快递公司', { logisticsCompanyId: 0 }],
    ['请选择服务类型', { serviceName: '次日达' }],
    ['请选择发货人', { senderId: 1 }],
    ['请输入包裹数量', { cargoCount: '0' }],
    ['请输入包裹重量', { cargoWeight: '1' }],
    ['请输入包裹长度', { cargoSpaceX: '1' }],
    ['请输入包裹宽度', { cargoSpaceY: '1' }],
    ['请输入包裹高度', { cargoSpaceZ: '1' }],
    ['请输入保价金额', { insuredValue: '1' }],
    [undefined, {}],
  ] as const
  for (const [complaint, mend] of steps) {
    // The check has to come before the mend, since the same waybill is changed from step to step.
    expect(complaintAbout(waybill, true, 2000)).toBe(complaint)
    Object.assign(waybill, mend)
  }
})
