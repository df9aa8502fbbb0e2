import { describe, expect, it } from 'vitest'
import { storage } from '@/platform/storage'
import { checkReserve, keepReservation } from './reservations'
import { afterCountdown, afterLefttime, mainButton, navTypeOf, openedAs, slotLabel } from './sale'

const AHEAD = Date.now() + 3_600_000
const PAST = Date.now() - 1000

it.each([
  [2, AHEAD, 1],
  ['4', AHEAD, 2],
  [4, PAST, 1],
  [4, undefined, 1],
  [5, AHEAD, 3],
  [3, AHEAD, 0],
  [undefined, AHEAD, 0],
])('a card of status %s that runs until %s opens as %s', (secStatus, remainingTime, navType) => {
  expect(navTypeOf({ secGoodsId: 1, secStatus, remainingTime })).toBe(navType)
})

describe('the label and the main button', () => {
  const counted = (navType: string) => afterCountdown(openedAs(navType))

  it.each([
    ['on sale', openedAs('1'), 2, '距结束', '立即秒杀', 'buy', false],
    ['on sale, barred', openedAs('1'), '-1', '距结束', '立即秒杀', undefined, true],
    ['to come', openedAs('2'), 2, '距开始', '我要买', 'reserve', false],
    ['to come, barred', openedAs('2'), -1, '距开始', '立即秒杀', 'reserve', false],
    ['sold out', openedAs('3'), 2, '已结束', '立即秒杀', 'reserve', false],
    ['ended', openedAs('0'), 2, '已结束', '秒杀已结束', 'reserve', false],
    ['unknown', openedAs('5'), 2, '已结束', '我要买', 'reserve', false],
    ['counted to its start', counted('2'), 2, '距开始', '立即秒杀', 'buy', false],
    ['counted to its end', counted('1'), 2, '已结束', '立即秒杀', undefined, true],
    ['out of seconds', afterLefttime(), 2, '已结束', '秒杀已结束', 'reserve', false],
  ])('%s', (_, state, buyNum, slot, label, tap, grey) => {
    expect([slotLabel(state), mainButton(state, buyNum, false)]).toEqual([slot, { label, tap, grey }])
  })

  it('is greyed by a reservation only until the sale starts', () => {
    expect([openedAs('2'), counted('2')].map((state) => mainButton(state, 2, true).grey)).toEqual([true, false])
  })
})

it('keeps one reservation for each product, until its sale starts', () => {
  localStorage.setItem('reserve', '"broken"')
  keepReservation({ pro_id: 7, remainingTime: AHEAD })
  keepReservation({ pro_id: '7', remainingTime: AHEAD })
  keepReservation({ pro_id: 8, remainingTime: PAST })
  keepReservation({ pro_id: 9, remainingTime: 'soon' })
  expect(['7', '8'].map(checkReserve)).toEqual([true, false])
  expect(storage.get('reserve')).toEqual([{ pro_id: 7, remainingTime: AHEAD }])
})
