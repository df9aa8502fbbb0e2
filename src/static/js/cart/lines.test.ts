import { expect, it } from 'vitest'
import type { Numeric } from '@/api'
import type { CartRow } from '@/api/cart'
import { countOf, leaveField, stepDown, stepUp, totalOf, typeQuantity } from './lines'

const line = (num: Numeric, price: Numeric = 1): CartRow => ({ id: 1, pid: 1, attribute_id: 1, stock: '5', num, price })

const TOO_FEW = '该宝贝不能减少了哟！'
const TOO_MANY = '数量已达到上限哦！'

it('sums in cents and counts typed quantities by their whole part', () => {
  const lines = [line(2, '19.99'), line('3', 0.1), line('1.9', '1.15'), line('', 7), line(1, '')]
  expect([countOf(lines), totalOf(lines)]).toEqual([7, '41.43'])
})

it.each([
  ['3', { num: '3', save: '3' }],
  ['5.9', { num: '5.9', save: '5' }],
  ['7', { num: 5, notice: TOO_MANY }],
  ['0.5', { num: 1, notice: TOO_FEW }],
  ['00', { num: 0 }],
  ['', { num: '' }],
  ['-2', { num: '' }],
  ['2件', { num: '' }],
])('typing "%s" with a stock of 5', (text, change) => {
  expect(typeQuantity(line(2), text)).toEqual(change)
})

it.each([
  [leaveField, '2.7', { num: '2', save: '2' }],
  [leaveField, '', { num: 1, save: 1 }],
  [leaveField, 0, { num: 1, save: 1 }],
  [leaveField, 6, { num: 5, notice: TOO_MANY }],
  [stepUp, '4', { num: 5, save: 5 }],
  [stepUp, 5, { num: 5, notice: TOO_MANY }],
  [stepDown, 2, { num: 1, save: 1 }],
  [stepDown, 1, { num: 1, notice: TOO_FEW }],
])('%o at "%s" with a stock of 5', (action, num, change) => {
  expect(action(line(num))).toEqual(change)
})
