/*
 * Pins the clock to chosen moments and checks the presale windows, the name of the payment that is
 * due, the closing time and the grouping by store. Tests that depend on the time call `at` before
 * they compute anything. The cases on the due part put the same amounts through the presale list
 * and the general order list, which have to agree.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { rowButtons } from '../order/buttons'
import { orderStatusText } from '../order/statusText'
import { deliveryPromise, listed, presaleButtons, presaleStatusText } from './card'
import { closingTime, storesOf } from './order'
import { dayAndTime, phaseOf, windowsOf } from './terms'

const START = '2024-05-10 08:00:00'
const END = '2024-05-10 12:00:00'
/**
 * The windows before any reckoning; `windowsOf` carries these values over where the mode does not
 * decide them.
 */
const UNSET = { Start_pre: false, ent_pre: false }
/**
 * Without fake timers, this mocks only the date. The zone is explicit because START and END carry
 * none and are expected to be read at +08:00.
 */
const at = (time: string) => vi.setSystemTime(new Date(`2024-05-10T${time}+08:00`))

// Gives the real date back, so that a pinned time does not leak into the next test.
afterEach(() => void vi.useRealTimers())

// Time counts in whole seconds: 12:00:00.900 is still 12:00:00, the last second of the window, so
// a deposit is both payable and ended ("closing"). In mode 2 `ent_pre` means the opposite, that
// the sale is still open.
it.each([
  [1, '07:59:59.900', false, false, 'toCome'],
  [1, '08:00:00', true, false, 'open'],
  ['1', '11:59:59', true, false, 'open'],
  [1, '12:00:00.900', true, true, 'closing'],
  [1, '12:00:01', false, true, 'over'],
  [2, '12:00:00.900', false, true, 'open'],
  [2, '12:00:01', false, false, 'over'],
  [undefined, '09:00:00', false, false, 'over'],
])('the windows of mode %s at %s', (sellType, time, Start_pre, ent_pre, phase) => {
  at(time)
  const info = { sellType, depositStart: START, depositEnd: END, endTime: END }
  const windows = windowsOf(info, UNSET)
  expect([windows, phaseOf(info, windows)]).toEqual([{ Start_pre, ent_pre }, phase])
})

const PRICES = { deposit: '50.00', balance: 160, z_freight: 8 }
const UNPAID = { id: 1, status: 0, ...PRICES, startTime: START, endTime: END, deliveryTime: 3 }

// The balance is 160 plus 8 freight, 168, and the whole order 218. An amount of 208 matches no
// part, and a balance of 42 + 8 equals the deposit of 50, so both are "unclear".
it.each([
  ['an unpaid deposit', { sellType: 1, z_price: 50 }, '08:00:00', 'NO', '待付款-支付订金', 'deposit'],
  ['a balance to come', { sellType: 1, z_price: 168 }, '07:59:59', 'YS', '待付款-支付尾款', 'balance'],
  ["an order's total", { sellType: 1, z_price: 218 }, '07:59:59', 'YS', '待付款', 'unclear'],
  ['a total less a coupon', { sellType: 1, z_price: 208 }, '07:59:59', 'YS', '待付款', 'unclear'],
  ['no amount', { sellType: 1 }, '08:00:00', 'NO', '待付款', 'unclear'],
  ['one of two equal parts', { sellType: 1, z_price: 50, balance: 42 }, '08:00:00', 'NO', '待付款', 'unclear'],
  ['a full payment', { sellType: 2, z_price: 50 }, '07:59:59', 'NO', '待付款', 'all'],
])('%s has one name in both lists, and tells which part is due', (_case, terms, time, otype, text, part) => {
  at(time)
  const row = listed({ ...UNPAID, ...terms })
  expect(presaleButtons(row, 1, row)).toMatchObject({ otype, part })
  const order = { ...UNPAID, ...terms, otype: 'PS' }
  // Writes `codetext` into the order it is given, which is why the order is compared only
  // afterwards.
  orderStatusText([order])
  expect([presaleStatusText(row), order]).toEqual([text, expect.objectContaining({ codetext: text })])
  expect(rowButtons(order).part).toBe(part)
})

// `order_failure` is in hours from 08:00: 4 closes at 12:00 and 0.5 at 08:30. 100 hours reach past
// the balance window's start a day later, so the same amount is taken for the balance and nothing
// closes.
it.each([
  ['a full payment', 2, 4, '12:00:00'],
  ['a deposit', 1, 0.5, '08:30:00'],
  ['a balance of the same amount', 1, 100, undefined],
])('the detail counts down to the closing of %s', (_case, sellType, order_failure, closing) => {
  at('08:00:00')
  const sellInfo = { sellType, deposit: 50, total: 50, startTime: '2024-05-11 08:00:00' }
  const deadline = closingTime({ status: 0, add_time: START, order_failure, z_price: 50, sellInfo })
  expect(deadline).toBe(closing && Date.parse(`2024-05-10T${closing}+08:00`))
  expect(dayAndTime(END)).toBe('05月10日 12:00:00')
  expect(deliveryPromise({ ...UNPAID, sellType })).toBe(sellType === 1 ? '付尾款后3天内发货' : '3天内发货')
})

it('groups the lines by store, in the order of their first appearance', () => {
  // The ids are the positions 0, 1 and 2, and the first store comes once as a number and once as
  // text.
  const list = [5, 2, '5'].map((shop_id, id) => ({ id, shop_id }))
  expect(storesOf({ list }).map((store) => store.list.map(({ id }) => id))).toEqual([[0, 2], [1]])
})
