/*
 * Checks which button, line and countdown a bargain gets in each state, how its status is
 * converted for the goods page and back, and how a row follows the clock. Two base rows are spread
 * and overridden, so that a case shows just what sets it apart.
 */
import { expect, test } from 'vitest'
import { deadlineIn } from '@/common/countdown'
import { bargainPageCode, goodsPageCode } from './links'
import { asOfNow, afterCut, hotCard, hotSeconds, mainButton, ownCard, ownSeconds, verdict } from './rules'

const running = { status: 1, leftTime: 60, original_price: '4.00', success_money: '10' }
/**
 * `original_price` is what is still left to cut, so zero means that the lowest price is reached.
 * The 60 seconds remain.
 */
const floored = { ...running, status: 2, original_price: '0.00' }

// With `hasorder` set, `gopay` 1 means that the order still awaits payment. Having cut already
// outranks the other conditions.
test.each([
  [running, false, false, 'share'],
  [running, true, false, 'helpFriend'],
  [running, true, true, 'friendShare'],
  [floored, true, true, 'friendSuccess'],
  [floored, false, false, 'toPay'],
  [{ ...floored, hasorder: 1, gopay: '1' }, false, false, 'obligation'],
  [{ ...floored, hasorder: 1 }, false, false, 'orderDetails'],
  [{ ...floored, status: 3 }, false, false, 'orderDetails'],
  [{ ...floored, status: -1 }, false, false, undefined],
  [{ ...floored, status: -1 }, true, false, 'seeMore'],
  [{ ...running, leftTime: 0 }, true, false, 'finished'],
])('the main button of %j (friend %s, has cut %s) is %s', (row, friend, over, button) => {
  expect(mainButton(row, friend, over)).toBe(button)
})

// "0.00" is a non-empty string but no cut, so it must not bring up the progress line. A failure is
// worded by what was left: nothing means a missed payment, 4.00 a price that was not reached.
test.each([
  [hotCard, { status: 0, leftTime: 9, priceDown: '0.00' }, '', '立即砍价', 'start'],
  [hotCard, { status: 0, leftTime: 9, isbegin: '0' }, '', '未开始', undefined],
  [hotCard, { status: -2, leftTime: -1, original_price: '0.00' }, '砍价失败，付款超时', '已结束', undefined],
  [ownCard, running, '已砍10元，还差4.00元', '继续砍价', 'progress'],
  [ownCard, { ...floored, hasorder: '0' }, '砍价成功，订单未支付', '砍价成功', 'pay'],
  [ownCard, { ...floored, hasorder: 1, gopay: 1 }, '砍价成功，待付款', '砍价成功', 'order'],
  [ownCard, { ...running, status: -1 }, '未砍至最低价，砍价失败', '砍价失败', undefined],
])('a list card (%#)', (cardOf, row, ...expected) => {
  const { line, button } = cardOf(row)
  expect([line, button?.label, button?.action]).toEqual(expected)
})

test('what is won counts down the time to pay, where the server tells it', () => {
  // `canbuy` counts only at status 2. The last row has one of 0 and must still run on its
  // `leftTime` of 99.
  const rows = [{ status: '2', canbuy: 5 }, { status: 2 }, { status: 1, canbuy: 0 }]
  for (const secondsOf of [hotSeconds, ownSeconds])
    expect(rows.map((row) => secondsOf({ ...row, leftTime: 99 }))).toEqual([5, 99, 99])
  expect(rows.map((row) => ownCard(row).suffix)).toEqual(['取消订单', '后结束', '后结束'])
})

test('a cut adds numbers, and a missed payment is no success', () => {
  // The amounts are strings, so a plain plus would give "101.5". In cents it is 1000 + 150 = 1150
  // and 400 - 150 = 250.
  expect(afterCut(running, 1.5)).toMatchObject({ success_money: '11.50', original_price: '2.50' })
  expect(verdict({ ...floored, status: -1 }, false)).toBe('砍价失败，付款超时')
  expect(verdict({ ...floored, status: '3' }, false)).toBe('砍价成功,已付款！')
  expect(verdict({ ...floored, hasorder: 1 }, false)).toBe('砍价成功')
})

test('a status survives the way through the goods page', () => {
  // For example, -1 becomes 3 and then -1 again. The 9 seconds matter: without time left, every
  // status would turn into 3 and come back as -1.
  expect([0, 1, 2, 3, -1].map((status) => bargainPageCode(goodsPageCode(status, 9)))).toEqual([0, 1, 2, 3, -1])
})

// The third column is the seconds to the deadline, negative once it has passed. Without a
// `leftTime` the row comes back unchanged, whatever the deadline.
test.each([
  ['to come', { isbegin: 0, leftTime: 60 }, 30, { isbegin: 0, leftTime: 30 }],
  ['that has begun since', { isbegin: 0, leftTime: 60 }, -1, { isbegin: 1, leftTime: 60 }],
  ['that has ended since', { isbegin: 1, leftTime: 60 }, -1, { isbegin: 1, leftTime: -1 }],
  ['without a time', { isbegin: 1 }, 0, { isbegin: 1 }],
])('a bargain %s follows the clock', (_case, row, seconds, now) => {
  expect(asOfNow(row, deadlineIn(seconds))).toEqual(now)
})
