/*
 * Pins down the texts, prices, buttons and times that the order modules derive from a record. Most
 * cases are tables: each row overrides a few fields of a plain order, and the result is flattened
 * into one string, so that a missing, extra or misplaced item fails the comparison. The expected
 * strings are Chinese, so the tests depend on that language being loaded.
 */
import { describe, expect, it } from 'vitest'
import type { OrderLine, OrderRow } from '@/api/orders'
import { buttonsOf, type ButtonOrder } from './buttons'
import { afterSaleBadge, lineCost, piecesOf, taxOf, totalCost } from './card'
import { payableKind } from './codes'
import { amountRows, autoReceiptText, closingText, closingTime, factsOf, groupOverText, paidRows } from './detail'
import { detailLineCost, headerOf, lefttimeB, lineActions, type ShownOrder } from './detail'
import { cardState, kindState, orderStatusText, type ListedOrder } from './statusText'

describe('the list', () => {
  // The place of a text in the string is its status, and an empty place means that the card shows
  // none. For `pt` that holds for 4 and 13.
  it.each([
    [
      'pt',
      '待付款,待发货,待收货,交易完成,,交易完成,交易关闭,交易关闭,交易成功,拼团中,拼团失败-未退款,拼团失败-已退款,交易完成,',
    ],
    [
      'GM integral',
      '待付款,待发货,待收货,交易成功,退货,交易成功,交易关闭,交易关闭,交易成功,拼团中,拼团失败,拼团失败,交易完成,',
    ],
    [
      'FX KJ MS',
      '待付款,待发货,待收货,待评价,退货,交易成功,交易关闭,交易关闭,交易成功,拼团中,拼团失败,拼团失败,交易成功,',
    ],
    [
      'PP JP IN gm',
      '待付款,待发货,待收货,交易成功,,交易成功,交易关闭,交易关闭,交易成功,拼团中,拼团失败,拼团失败,订单完成,',
    ],
  ])('the status texts of %s, from 0 to 13', (kinds, texts) => {
    // Types that share all their texts stand in one row, parted by spaces.
    for (const otype of kinds.split(' ')) {
      // The status is given as text here; the next test gives numbers.
      const rows: ListedOrder[] = Array.from({ length: 14 }, (_, id) => ({ id, otype, status: String(id) }))
      orderStatusText(rows)
      // `orderStatusText` writes into the rows, so they are read after the call. A group buy must
      // be left without `isExtract`: false would not pass for undefined.
      expect([rows.map(cardState).join(), rows[0]?.isExtract]).toEqual([texts, otype !== 'pt' || undefined])
    }
  })

  it('gives flash-sale and points orders a text in each state', () => {
    const states = [0, 1, 2, 3, 4, 5, 6, 7, 8, 12].map((status) => kindState(status))
    expect(states.join()).toBe('待付款,待发货,待收货,待评价,退货,交易成功,交易关闭,交易关闭,交易成功,交易成功')
  })

  it('blanks the group that repeats a name', () => {
    // The second A is blanked although B stands between, so names are compared across the whole
    // list, not just with the neighbour. The first group has no name and must come through
    // unharmed.
    const list = [{}, { shop_name: 'A' }, { shop_name: 'B' }, { shop_name: 'A' }]
    orderStatusText([{ id: 1, list }])
    expect(list).toEqual([{}, { shop_name: 'A' }, { shop_name: 'B' }, { shop_name: '' }])
  })

  // Each row gives the order's fields, the line's fields, the line's price and the order's total.
  // In the fourth, a line with both a price and points keeps both, and in the sixth a line without
  // a price shows none while the total is still known.
  it.each<[Partial<OrderRow>, Partial<OrderLine>, object, object]>([
    [{ otype: 'GM' }, {}, { money: 10 }, { money: 20 }],
    [{ otype: 'KJ', spz_price: 3 }, {}, { money: 3 }, { money: 20 }],
    [{ otype: 'JP', jp: { jp_price: 99 } }, {}, { money: 99 }, { money: 20 }],
    [{ otype: 'JP' }, { integral: 5 }, { money: 10, points: 5 }, { money: 20 }],
    [{ otype: 'integral', z_price: 0, allow: 5 }, { p_price: 0, integral: 5 }, { points: 5 }, { points: 5 }],
    [{ otype: 'pt', status: 0, pt_price: 8 }, { p_price: 0 }, {}, { money: 8 }],
    [{ otype: 'pt', status: 9, pt_price: 8 }, {}, { money: 10 }, { money: 20 }],
  ])('the line price and the total of %j', (order, line, price, total) => {
    // The defaults of 20 for the order and 10 for the line differ, so a mix-up of the two would
    // show. The spread comes last so that a case can replace them.
    const row = { id: 1, z_price: 20, ...order }
    expect([lineCost(row, { id: 1, p_price: 10, ...line }), totalCost(row)]).toEqual([price, total])
  })

  it('counts the gift, marks an after-sale and tells the tax', () => {
    // A gift counts with its number, so 2 pieces and 1 gift make 3. An empty number, or the empty
    // array that stands for no gift, adds nothing and must not turn the sum into NaN.
    const gifts = [{ num: '1' }, { num: '' }, [] as []]
    expect(gifts.map((subtraction_list) => piecesOf({ id: 1, sum: '2', subtraction_list }))).toEqual([3, 2, 2])
    const badge = (r_status: number, re_type: number) => afterSaleBadge({ id: 1, r_status, re_type })
    // The last two are blank for different reasons: `re_type` 0 has no badge, and `r_status` 5 is
    // neither running nor done.
    expect([badge(4, 2), badge(6, 3), badge(6, 0), badge(5, 1)]).toEqual(['退款中', '退换成功', '', ''])
    const line = { id: 1, selfTax: true, taxation: 12.5, crossTaxRate: 9.1 }
    // The same line gives both texts: asking for the rate overrides the note that tax is included.
    expect([taxOf(line), taxOf(line, true)]).toEqual(['价格已含税', '￥12.5\u00a0(9.1%)'])
  })
})

describe('the buttons', () => {
  // With `form` alone the confirm button stays away, because a detail page also asks for
  // `sale_type` 0.
  const DETAIL = { form: 'order', sale_type: 0 } as const
  // The group in the middle has no list. The two lines must still be counted together across
  // groups to reach the two that a batch needs.
  const TWO_LINES = { goods: [{ list: [{ id: 1 }] }, {}, { list: [{ id: 2 }] }] }
  // Given as text, to show that the codes may arrive so.
  const PICKUP = { self_lifting: '1', sale_type: '0' }
  // Has to undo the `isExtract` of the plain order below, as that is what selects the group
  // layout.
  const GROUP = { isExtract: undefined, otype: 'pt' }

  // Each row gives a status, the changed fields and the labels in order of appearance. Brackets
  // mark a greyed button, and an empty string means no buttons at all. Neighbouring rows often
  // differ in one field: with `sale_type` 2, for example, the two-line order loses both its batch
  // and its confirm button.
  it.each<[number, Partial<ButtonOrder>, string]>([
    [0, {}, '取消订单 立即付款'],
    [0, { otype: 'JP' }, '立即付款'],
    [1, {}, '提醒发货'],
    [1, { delivery_status: '1', isOrderDel: true }, '删除订单 (提醒发货)'],
    [1, { is_send: 1, isOrderDel: '0' }, '查看物流 提醒发货'],
    [2, { autoGoodsBtn: 1 }, '延长收货 查看物流 确认收货'],
    [2, { autoGoodsBtn: 1, autoTheGoodsUserState: 1, otype: 'VI' }, '(延长收货) 确认收货'],
    [2, { form: 'order' }, '查看物流'],
    [2, { ...DETAIL, ...TWO_LINES }, '批量售后 查看物流 确认收货'],
    [2, { ...DETAIL, ...TWO_LINES, sale_type: 2 }, '查看物流'],
    [1, { ...DETAIL, goods: [{ list: [{ id: 1 }] }] }, '提醒发货'],
    [3, { otype: 'MS' }, '查看物流 立即评价'],
    [5, { otype: 'IN' }, '删除订单 查看物流'],
    [6, {}, ''],
    [7, { otype: 'NO' }, '删除订单 再次购买'],
    [7, { otype: 'IN' }, '删除订单'],

    [1, { proType: 2, wState: 0 }, ''],
    [1, { ...DETAIL, proType: 2, wState: 1 }, '申请退款 提醒发货'],
    [1, { ...DETAIL, ...TWO_LINES, proType: 2, wState: 2 }, '提醒发货'],
    [1, { ...DETAIL, proType: 2, wState: 1, goods: [{ list: [{ id: 1, refundShowBtn: 1 }] }] }, '查看售后 提醒发货'],
    [2, { proType: 2, wState: 3, declareStatus: 2, is_send: 1 }, ''],
    [2, { proType: 2, wState: 4, is_send: 1 }, '查看物流'],
    [2, { proType: 2, declareStatus: 1 }, '查看物流 确认收货'],

    [0, PICKUP, '取消订单 立即付款'],
    [2, { ...PICKUP, is_send: 1 }, '提取码'],
    [2, { self_lifting: 1 }, ''],
    [5, PICKUP, '查看提取码'],
    [7, PICKUP, '删除订单'],

    [0, GROUP, ''],
    [1, GROUP, '拼团详情 提醒发货'],
    [2, GROUP, '查看物流 确认收货'],
    [7, GROUP, '再次购买 删除订单'],
    [9, GROUP, ''],
    [9, { ...GROUP, ...DETAIL }, '邀请好友'],
  ])('status %i with %j: %s', (status, rest, labels) => {
    // An ordinary delivered order. The case is spread last, so it may override any of these
    // fields.
    const plain = { isExtract: true, self_lifting: 0, delivery_status: 0, orde_id: 1, sNo: 'GM1', otype: 'GM' }
    const buttons = buttonsOf({ ...plain, status, ...rest })
    expect(buttons.map(({ label, look }) => (look === 'greyed' ? `(${label})` : label)).join(' ')).toBe(labels)
  })
})

describe('the detail', () => {
  const parcel = { list: [{ context: '派送中' }], deliver_time: '昨天' }
  // The reason is always set, so the rows for states 3 and 9 prove that it is held back there and
  // not merely absent.
  const abroad = (wState: number) => ({ omsg: { proType: 2, wState }, failReason: '原因' })

  // Title, notes and sending time, parted by bars. The row with `wState` -1 has a parcel but
  // expects no time at its end, since cross-border orders leave it out.
  it.each<[ShownOrder, string]>([
    [{ status: 1 }, '已付款|等待发货'],
    [{ status: 1, ...abroad(0) }, '已付款|原因|仓库配货失败，等待商家退款'],
    [{ status: 1, ...abroad(9) }, '已付款|未知状态'],
    [{ status: 2, ...abroad(-1), declareStatus: 3, logistics: [parcel] }, '已发货|原因|清关失败，等待商家退款'],
    [{ status: 2, ...abroad(3), declareStatus: 0 }, '已发货|商家已发货，请及时关注清关信息'],
    [{ status: 2, logistics: [] }, '已发货|商家已发货，请及时关注物流信息'],
    [{ status: 2, logistics: [parcel] }, '已发货|物流信息: 派送中|昨天'],
    [
      { status: 2, logistics: [parcel, {}, {}] },
      '已发货|物流信息: 该订单已拆分3个包裹发出, 点击“查看物流”可查看详情|昨天',
    ],
    [{ status: 4, list: [{ prompt: '审核中' }] }, '审核中'],
    [{ status: 4, list: [{ prompt: '已拒绝' }] }, '已拒绝|拒绝原因：暂无！'],
    [{ status: 5, logistics: [parcel] }, '交易成功'],
    [{ status: 6, hand_del: 1, list: [{ re_type: 0 }] }, '交易关闭|取消订单'],
    [{ status: 6, hand_del: 0, list: [{ re_type: 0 }] }, '交易关闭|订单超时'],
    [{ status: 6, hand_del: 0, list: [{ re_type: 2 }] }, '交易关闭'],
    [{ status: 7, hand_del: 1, list: [{ re_type: 0 }] }, '交易关闭'],
    [{ status: 2, self_lifting: 1 }, '待提货|请凭提取码到店提货'],
    [{}, ''],
  ])('the header of %j', (order, text) => {
    const { title, notes, sentAt } = headerOf(order)
    // Empty parts are dropped, which is why an empty order gives an empty string.
    expect([title, ...notes, sentAt].filter(Boolean).join('|')).toBe(text)
  })

  // Each amount is written as label, money, points and text, with bars between the rows. The first
  // case has an empty type and must be treated as GM. In the MS case both rates are set, yet no
  // discount row may appear.
  it.each<[ShownOrder, string]>([
    [{ otype: '' }, '商品总价 100|运费 8|订单总价 90'],
    [
      { otype: 'VI', coupon_price: 5, discount_type: '满减', preferential_amount: 3, remarks: ['快', '', '好'] },
      '商品总价 100|店铺优惠金额 5|满减优惠 3|订单备注 快；好|订单总价 90',
    ],
    [{ otype: 'GM', omsg: { proType: 2, totalTaxation: 9 } }, '商品总价 100|运费 8|税费 9|订单总价 90'],
    [
      { otype: 'PS', comm_discount: 1, coupon_price: 5, coupon_name: '(0折)', coupon_activity_name: '无' },
      '商品总价 100|优惠券 5|其它优惠 无|运费 8|订单总价 90',
    ],
    [
      { otype: 'FX', comm_discount: 0.85, grade_rate: 0.57 },
      '商品总价 100|分销折扣 8.5折|会员等级折扣 5.7折|运费 8|订单总价 90',
    ],
    [{ otype: 'MS', comm_discount: 1, grade_rate: 0.9 }, '商品总价 100|运费 8|订单总价 90'],
    [{ otype: 'KJ', omsg: { spz_price: 60 } }, '商品总价 60|运费 8|订单总价 90'],
    [{ otype: 'JP', jp: { jp_price: 70 } }, '商品总价 70|运费 8|订单总价 90'],
    [{ otype: 'IN', product_total: 0, allow: 800 }, '商品总价 800|运费 8|订单总价 90 800'],
    [{ otype: 'integral', product_total: 0, allow: 800 }, '商品总价 800|运费 8|订单总价 90 800'],
  ])('the amounts of %j', (order, text) => {
    // 100, 8 and 90 do not add up on purpose of the check: the total must come from `z_price` and
    // not from a sum.
    const rows = amountRows({ product_total: 100, z_freight: 8, z_price: 90, ...order })
    expect(rows.map((row) => [row.label, row.money, row.points, row.text].filter(Boolean).join(' ')).join('|')).toBe(
      text,
    )
  })

  it('says what was paid only where somebody has paid', () => {
    // Closed, but with a time of payment, so it keeps its row. The order with status 6 has none
    // and loses it.
    const closed = { status: 7, omsg: { pay_time: '2025-03-05T20:00:00' } }
    const orders: ShownOrder[] = [{ status: 0 }, { status: 6 }, { status: 1 }, closed]
    expect(orders.map((order) => paidRows(order).length)).toEqual([0, 0, 1, 1])
  })

  it('an unpaid group order, which knows only a sum, shows the price of one', () => {
    // The line below has no price of its own, so the 9.00 can only come from 18 shared by 2
    // pieces.
    const order = { otype: 'pt', status: 0, product_total: 18 } as const
    expect(detailLineCost(order, { id: 1, num: 2 })).toEqual({ money: '9.00' })
  })

  // The first row also sets `refund`, but that offer needs `r_status` 5 and stays away. The fourth
  // row has the same flags as the third on a cross-border order, where only the review is left.
  it.each<[ShownOrder, Partial<OrderLine>, string]>([
    [{}, { r_status: 1, refundAmtBtn: true, refund: true }, '申请退款'],
    [{}, { r_status: 4, refundAmtBtn: true }, ''],
    [{}, { r_status: 5, refundAmtBtn: 1, refund: 1, refundShowBtn: 1, comments_type: 1 }, '查看售后 申请售后 立即评价'],
    [{ omsg: { proType: 2 } }, { r_status: 5, refund: 1, refundShowBtn: 1, comments_type: 2 }, '追加评论'],
    [{ status: 5 }, { r_status: 7, comments_type: 1 }, '售后完成'],
    [{ status: 7 }, { r_status: 7 }, ''],
    [{ sNo: 'KJ1' }, { comments_type: 1 }, ''],
    [{ otype: 'JP' }, { comments_type: 2 }, ''],
  ])('in %j the line %j offers %s', (order, line, labels) => {
    const actions = lineActions(order, { id: 1, ...line })
    expect(actions.map(({ label }) => label).join(' ')).toBe(labels)
  })

  it('closes an unpaid order by its own time, or by its group', () => {
    const unpaid = { status: 0, add_time: '2025-03-05 10:00:00', order_failure: '30' }
    // The group ends 10 minutes after the order was placed, well before the order's own 30 minutes
    // run out.
    const joining = (ptstatus: number) => ({ pttype: 'cantuan', gstatus: { ptstatus, endtime: '2025-03-05 10:10:00' } })
    const minute = (rest: ShownOrder) => {
      const deadline = closingTime({ ...unpaid, ...rest })
      // Counts minutes from the time of ordering. The fixed +08:00 makes the result the same in
      // whatever time zone the tests run.
      return deadline && (deadline - Date.parse('2025-03-05T10:00+08:00')) / 60_000
    }
    expect([{}, joining(1)].map(minute)).toEqual([30, 10])
    // Each case breaks one condition: the group has failed, the type is an auction, the order is
    // paid, the time limit is missing, or the time of ordering is empty.
    for (const rest of [joining(3), { otype: 'JP' }, { status: 1 }, { order_failure: undefined }, { add_time: '' }])
      expect(minute(rest)).toBeUndefined()
    // Group state 2 is the first of the two toasts and 3 the second, so the state less 2 is the
    // place.
    expect(groupOverText({ ...unpaid, ...joining(2) })).toBe('此团已成功，请重新选择参团或开团')
    expect(closingText(90_000)).toBe('25时0分0秒后订单关闭')
  })

  it('promises the automatic receipt only for goods on their way', () => {
    // A plain delivery, a pickup, a cross-border parcel without a customs result, and one with
    // `declareStatus` 1. Only the first and the last may promise a receipt.
    const cases: ShownOrder[] = [{}, { self_lifting: 1 }, abroad(3), { ...abroad(4), declareStatus: 1 }]
    expect(cases.map((rest) => lefttimeB({ status: 2, sale_type: 0, ...rest }))).toEqual([true, false, false, true])
    // 53.9 hours are 2 days and 5.9 hours, and the fraction must be cut off, not rounded up to 6.
    expect(autoReceiptText(53.9 * 3600)).toBe('剩余2天5小时自动确认收货')
  })

  it('gives its times at +08:00, and no name to an unknown way of paying', () => {
    // `slice` skips the order number and the time of ordering. The name `constructor` exists on
    // every plain object, so it shows that only listed codes are found. The time has no zone and
    // is read as UTC: 20:00 becomes 04:00 on the next day.
    expect(factsOf({ omsg: { pay: 'constructor', pay_time: '2025-03-05T20:00:00' } }).slice(2)).toEqual([
      ['支付方式', ''],
      ['付款时间', '2025-03-06 04:00:00'],
    ])
  })
})

// The prefix of the number decides, not the type: only the first becomes PT. A missing number must
// not throw, and leaves the type as it is.
it.each([
  ['PT2405100001', 'pt', 'PT'],
  ['PP2405100001', 'PP', 'PP'],
  [undefined, 'GM', 'GM'],
])('the order %s of type %s is paid as %s', (sNo, otype, kind) => expect(payableKind({ sNo, otype })).toBe(kind))
