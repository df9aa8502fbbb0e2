/*
 * Checks which label and button a flash sale gets from its told state and its deadline, and how
 * reservations are kept. The deadlines lie around the real clock, which is not mocked here.
 */
import { expect, it } from 'vitest'
import { storage } from '@/platform/storage'
import { checkReserve, keepReservation } from './reservations'
import { cardClock, clockOf, mainButton, navTypeOf, SALE, saleOpenedAs, slotLabel, told, turnOf } from './sale'

const AHEAD = Date.now() + 3_600_000
const PAST = Date.now() - 1000

// Label and button may differ: a sale past its start can be bought already, but its slot keeps the
// label of the wait, as its end is not known yet.
it.each([
  ['running', 2, AHEAD, '距结束', '立即秒杀', 'buy'],
  ['running without an end', 2, undefined, '距结束', '立即秒杀', 'buy'],
  ['past its end', 2, PAST, '已结束', '秒杀已结束'],
  ['to come', '4', AHEAD, '距开始', '我要买', 'reserve'],
  ['to come without a start', 4, undefined, '距开始', '我要买', 'reserve'],
  ['past its start', 4, PAST, '距开始', '立即秒杀', 'buy'],
  ['sold out', 5, AHEAD, '已结束', '立即秒杀'],
  ['ended', 3, AHEAD, '已结束', '秒杀已结束'],
  ['unknown', undefined, AHEAD, '已结束', '秒杀已结束'],
])('a sale that is %s', (_, secStatus, remainingTime, slot, label, tap?) => {
  const sale = { secStatus, remainingTime }
  // The buyer is neither barred nor holding a reservation here, so the button is grey exactly
  // where nothing can be tapped.
  expect([slotLabel(clockOf(sale)), mainButton(navTypeOf(sale), 2, false)]).toEqual([slot, { label, tap, grey: !tap }])
})

it('counts down to the end of the sale on the card of sold-out goods', () => {
  const card = cardClock({ secStatus: '5', remainingTime: AHEAD })
  expect([slotLabel(told(card)), turnOf(card)]).toEqual(['距结束', AHEAD])
})

it('greys the button of a barred buyer, and of a reservation until the sale starts', () => {
  // `toEqual` ignores the undefined `tap`.
  expect(mainButton(SALE.running, '-1', true)).toEqual({ label: '立即秒杀', grey: true })
  expect([SALE.toCome, SALE.running].map((state) => mainButton(state, 2, true).grey)).toEqual([true, false])
})

// The state arrives as text, is turned into a `secStatus` and back. 0 has no such status and falls
// back to ended.
it.each([0, 1, 2, 3])('a page opened as %s stays so until it has loaded', (navType) => {
  expect(navTypeOf({ ...saleOpenedAs(`${navType}`), remainingTime: AHEAD })).toBe(navType)
})

it('keeps one reservation for each product, until its sale starts', () => {
  // A stored text in place of a list has to count as no reservations.
  localStorage.setItem('reserve', '"broken"')
  keepReservation({ pro_id: 7, remainingTime: AHEAD })
  keepReservation({ pro_id: '7', remainingTime: AHEAD })
  keepReservation({ pro_id: 8, remainingTime: PAST })
  keepReservation({ pro_id: 9, remainingTime: 'soon' })
  // Product 8 is gone because its start has passed. The check also rewrites storage, which the
  // next expectation relies on: 9, whose start is no time, is dropped too.
  expect(['7', '8'].map(checkReserve)).toEqual([true, false])
  expect(storage.get('reserve')).toEqual([{ pro_id: 7, remainingTime: AHEAD }])
})
