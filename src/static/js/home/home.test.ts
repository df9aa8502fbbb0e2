/*
 * Checks three helpers behind the home page: the cart count, shared goods taken from storage, and
 * the next turn of a timed activity. Storage, the store and the server's answer are set up first,
 * then the result is compared.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { countCart } from '@/common/cart'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { fakeServer } from '@/testing'
import { nextTurn } from './nextTurn'
import { takeSharedInStorage } from '@/common/shareLink'

it.each([
  ['sums texts as numbers', { code: 200, data: { data: [{ num: '2' }, { num: 3 }] } }, 5],
  ['empties with the cart', { code: 200, data: { data: [] } }, 0],
  ['passes over a null row', { code: 200, data: { data: [null, { num: 2 }] } }, 2],
  ['stays without rows', { code: 200, data: {} }, 9],
  ['stays after a refusal', { code: 500, data: { data: [] } }, 9],
])('the cart count %s', async (_, answer, count) => {
  const sent = fakeServer(() => answer)
  // Starts from 9, a number no answer adds up to, so the cases that must leave the count alone can
  // be told apart.
  store.SET_CART_NUM(9)
  storage.set('nCart', [12])
  await countCart()
  expect(store.cart_num).toBe(count)
  // A visitor's lines are found by their ids alone.
  expect(sent).toMatchObject([{ fields: { cart_id: '12' } }])
})

it('takes shared goods from storage once, and leaves an unknown target alone', () => {
  storage.set('isfx', true)
  storage.set('productId', '4')
  storage.set('fatherId', 'user1003')
  storage.set('pages', 'other')
  expect(takeSharedInStorage()).toBeUndefined()

  // Only the target changes, so the earlier call must have left the other entries in storage.
  storage.set('pages', 'goodsDetailed')
  expect(takeSharedInStorage()).toBe('/pagesE/goods/goodsDetailed?productId=4&isfx=true&fatherId=user1003')
  expect(takeSharedInStorage()).toBeUndefined()
})

// At 22:00 sharp the end is still today's, within the minute that `nextTurn` allows. At 23:00 a
// start of 20:00 is long past and moves to the next day.
it.each([
  [1, '21:00', '2025-03-05T22:00+08:00'],
  [1, '22:00', '2025-03-05T22:00+08:00'],
  [2, '23:00', '2025-03-06T20:00+08:00'],
])('the next turn of a slot of type %i at %s is %s', (type, time, turn) => {
  vi.useFakeTimers({ now: new Date(`2025-03-05T${time}+08:00`) })
  onTestFinished(() => void vi.useRealTimers())
  const current_time = [{ type, starttime: '20:00:00', endtime: '22:00:00' }]
  // The entry with `plug_type` 7 must be passed over, and the text '8' must match as a number.
  const moment = nextTurn([
    { activity_type: 1, plug_type: 7 },
    { activity_type: 1, plug_type: '8', list: { current_time } },
  ])
  expect(moment).toBe(Date.parse(turn))
})
