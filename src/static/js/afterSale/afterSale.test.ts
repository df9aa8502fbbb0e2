/*
 * Pins down what a buyer reads and can do at each listed progress of an after-sale, which kinds an
 * order may apply for, and what a kind and a typed amount become on the way to the form. The
 * expected texts are literal Chinese, so they hold only while `language` resolves to Chinese.
 */
import { expect, it } from 'vitest'
import { allowedAmount, formQuery, offeredKinds } from './application'
import { detailBlocks, progressExplanation, progressHeading, rowAction, rowLabel } from './progress'

/**
 * Shared by progress 4 and 9: the explanation ignores the kind, while the heading beside it does
 * not.
 */
const REFUNDED = '您的售后申请已通过，退款金额于2-3个工作日到账'

// prettier-ignore
it.each([
  [0, 1, '', '待审核', '您的售后申请正在审核中，请耐心等待2-3个工作日', ''],
  [1, 1, '', '退换中', '请您寄回商品，并填写商品寄回物流信息', 'address'],
  [2, 1, '已使用', '退款失败', '拒绝原因：已使用', ''],
  [3, 3, '', '退款中', '您的回寄商品需要3-5个工作日完成审核，请耐心等待', 'sentBack address'],
  ['4', '1', '', '退款成功', REFUNDED, ''],
  [4, 3, '', '退换成功', REFUNDED, ''],
  [5, 1, null, '退换失败', '拒绝原因：', 'sentBack address'],
  [8, 2, '已收货', '退换成功', '买家确认收货，退换成功！', ''],
  [8, 2, '已送达', '退款失败', '拒绝原因：已送达', ''],
  [8, 3, '已送达', '退换成功', '拒绝原因：已送达', ''],
  [9, 2, '', '退款成功', REFUNDED, ''],
  [10, 3, '缺货', '退换失败', '拒绝原因：缺货', ''],
  [10, 3, '已收货', '退换失败', '', ''],
  [11, 1, '', '退换成功', '商品已发货', 'replacement sentBack address'],
  [12, 1, '', '退款成功', '买家确认收货，售后完成！', 'replacement sentBack address'],
  [12, 3, '', '退换成功', '买家确认收货，售后完成！', 'replacement sentBack address'],
  [7, 3, '', '退换成功', '', ''],
  [7, 1, '', '', '', ''],
  [undefined, undefined, undefined, '', '', ''],
])('the detail at progress %s of kind %s with the reason "%s"', (type, re_type, r_content, ...expected) => {
  const info = { type, re_type, r_content }
  // Keeps the names of the blocks that are shown, in the key order of `detailBlocks`, so swapping
  // keys there breaks the expected strings.
  const blocks = Object.entries(detailBlocks(info)).flatMap(([name, shown]) => (shown ? name : []))
  expect([progressHeading(info), progressExplanation(info), blocks.join(' ')]).toEqual(expected)
})

// List rows carry their progress in `r_type`, where the detail has `type`. A refusal at 5 leaves
// an action to an exchange but none to a return.
it.each([
  ['0', 2, '仅退款', 'withdraw'],
  [1, 1, '退货退款', 'sendBack'],
  [1, 2, '仅退款', undefined],
  [1, 3, '退换', 'sendBack'],
  [4, 1, '退货退款 - 退款成功', undefined],
  [5, 1, '退货退款', undefined],
  [5, 3, '退换', 'service'],
  [9, 2, '仅退款 - 退款成功', undefined],
  [11, 3, '退换', 'receive'],
  [12, 3, '退换 - 退换成功', undefined],
])('a row at progress %s of kind %s', (r_type, re_type, ...expected) => {
  expect([rowLabel({ r_type, re_type }), rowAction({ r_type, re_type })]).toEqual(expected)
})

it('the kind of order takes away from what the server offers', () => {
  // The three flags are open in three notations, 1, true and "1", and all must count.
  const all = { refund_only_status: 1, return_refund_status: true, exchange_goods_status: '1' }
  const kinds = (open: object) => offeredKinds({ ...all, ...open }).map(({ kind }) => kind)
  expect([{}, { orderType: 'PM' }, { orderType: 'FX' }, { exchange_goods_status: 0 }].map(kinds)).toEqual([
    [2, 1, 3],
    [2, 3],
    [3],
    [2, 1],
  ])
})

it('each kind hands its own query to the form', () => {
  const query = { order_details_id: '4,7', order_anking: '2', r_status: '5' }
  // Kind 1 drops both `order_anking` and `r_status` although the query has them, and a missing
  // `rType` becomes an empty string.
  expect([formQuery(1, query), formQuery(3, { ...query, rType: 'true', isbatch: 'true' })]).toEqual([
    { refund_type: 1, order_details_id: '4,7', rType: '', isbatch: false },
    { refund_type: 3, ...query, rType: 'true', isbatch: true },
  ])
})

it('an amount stays as typed only when it is one, up to the most', () => {
  // "9" shows that amounts are compared as numbers: as text it would exceed "20.00". "20" equals
  // the most and still stays as typed.
  const kept = ['9', '0', '20', '.5']
  const replaced = ['100', '20.01', '', '-1', '.', '1e1', ' ', '1.234']
  expect(kept.map((typed) => allowedAmount(typed, '20.00'))).toEqual(kept)
  expect(replaced.map((typed) => allowedAmount(typed, '20.00'))).toEqual(replaced.map(() => '20.00'))
})
