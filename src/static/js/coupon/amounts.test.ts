import { expect, it } from 'vitest'
import { correctedAmount, split, totalOf } from './amounts'

it.each([
  [{ products_total: '30.00', freight: 8 }, 3800],
  [{ products_total: 19.9, grade_rate: 0.85, freight: '0.10' }, 1702],
  [{ products_total: 0, grade_rate: 0.9, freight: 0 }, 0],
])('%j comes to %i cents', (prices, total) => expect(totalOf(prices)).toBe(total))

it.each([
  [3000, 5000, '30', 3000, 0],
  [3000, 1000, '30', 1000, 2000],
  [1702, 5000, '0.07', 7, 1695],
  [1702, 5000, '40', 1702, 0],
  [3000, 5000, '', 0, 3000],
  [3000, -100, '5', 0, 3000],
])('of %i with a balance of %i, "%s" takes %i and leaves %i', (total, balance, typed, wallet, remainder) => {
  expect(split(total, balance, typed)).toEqual({ wallet, remainder })
})

it.each([
  ['12.346', 5000, '12.35', false],
  ['40', 5000, '30', false],
  ['40', 1000, '10', false],
  ['20', 1000, '10', true],
])('typing %s against 30 yuan with a balance of %i leaves %s', (typed, balance, text, overBalance) => {
  expect(correctedAmount(typed, 3000, balance)).toEqual({ text, overBalance })
})
