import { afterEach, expect, it, vi } from 'vitest'
import { deliveryPromise, listed, presaleButtons, presaleStatusText } from './card'
import { closingTime, storesOf } from './order'
import { dayAndTime, phaseOf, windowsOf } from './terms'

const [START, END] = ['2024-05-10 08:00:00', '2024-05-10 12:00:00']
const UNSET = { Start_pre: false, ent_pre: false }
const at = (time: string) => vi.setSystemTime(new Date(`2024-05-10T${time}+08:00`))

afterEach(() => void vi.useRealTimers())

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

it.each([
  [1, '07:59:59', 'YS', '待付款-支付尾款', '付尾款后3天内发货'],
  [1, '08:00:00', 'NO', '待付款-支付尾款', '付尾款后3天内发货'],
  [2, '07:59:59', 'NO', '待付款', '3天内发货'],
])('an unpaid order of mode %s at %s', (sellType, time, ...expected) => {
  at(time)
  const row = listed({ id: 1, status: 0, sellType, startTime: START, deliveryTime: 3 })
  expect([presaleButtons(row, 1, row.start_pre).otype, presaleStatusText(row), deliveryPromise(row)]).toEqual(expected)
})

it('closes a full payment after so many hours, and a deposit never', () => {
  const order = { status: 0, add_time: START, order_failure: 4 }
  expect(dayAndTime(END)).toBe('05月10日 12:00:00')
  expect([2, 1].map((sellType) => closingTime({ ...order, sellInfo: { sellType } }))).toEqual([
    Date.parse('2024-05-10T12:00:00+08:00'),
    undefined,
  ])
})

it('groups the lines by store, in the order of their first appearance', () => {
  const list = [5, 2, '5'].map((shop_id, id) => ({ id, shop_id }))
  expect(storesOf({ list }).map((store) => store.list.map(({ id }) => id))).toEqual([[0, 2], [1]])
})
