/*
 * Runs `addToCart` against a fake server that can lose an answer before or after the line has
 * reached the cart. `held` stands for the pieces on the server, and flags flipped between taps
 * choose which calls fail. What one tap leaves open decides how the next behaves, so the order of
 * the taps, and what happens between them, is what is tested.
 */
import { expect, it } from 'vitest'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { fakeServer } from '@/testing'
import { addToCart, cartSeen } from './cart'
import { post } from './req/request'

const LINE = { pro_id: 1, attribute_id: 101, num: 2, type: 'addcart' } as const

it.each([
  ['is seen in the cart at once', { arrives: true, offline: false }, ['added'], 1],
  ['is seen in the cart by the next tap', { arrives: true, offline: true }, ['lost', 'added'], 1],
  ['has not arrived and goes out again', { arrives: false, offline: false }, ['lost', 'added'], 2],
])('an addition without an answer %s', async (_name, { arrives, offline }, outcomes, posts) => {
  // The badge is behind where nobody has counted yet, and after a change on another phone.
  store.SET_CART_NUM(0)
  let held = 3
  let tap = 0
  let cut = false
  const sent = fakeServer(({ operation }) => {
    if (operation === 'app/cart/index' && !cut) return { code: 200, data: { data: [{ num: held }] } }
    if (operation === 'app/product/add_cart' && (arrives || tap > 1)) held += LINE.num
    if (tap > 1) return { code: 200 }
    // The first tap gets no answer to its addition; in the offline row the recount right after it
    // fails too.
    cut = offline
    throw new Error()
  })
  for (const outcome of outcomes) {
    tap++
    cut = false
    const added = addToCart(LINE, () => post('app/product/add_cart', LINE)).then(({ code }) => code)
    if (outcome === 'lost') await expect(added).rejects.toThrow()
    else expect(await added).toBe(200)
  }
  // Whichever way it went, 3 pieces plus 2 make 5 once, and the badge that began at 0 agrees.
  expect([sent.filter(({ operation }) => operation === 'app/product/add_cart').length, held, store.cart_num]).toEqual([
    posts,
    5,
    5,
  ])
})

it('an addition goes out where the cart cannot be counted, for which a buyer names no lines', async () => {
  storage.set('access_id', 'token')
  // An id is known, so the empty `cart_id` below shows that the token alone keeps ids out of the
  // count.
  store.nCart = [7]
  const sent = fakeServer(({ operation }) => {
    if (operation === 'app/cart/index') throw new Error()
    return { code: 200 }
  })
  expect(await addToCart(LINE, () => post('app/product/add_cart', LINE))).toEqual({ code: 200 })
  expect(sent.map(({ fields }) => fields.cart_id)).toEqual(['', undefined])
})

// The first tap has no count to compare with, so nothing stays open. The second counts 0 and
// expects 2; its answer is lost as well, but the recount of 2 settles it.
it('an addition that was lost with its count is counted again by the next tap', async () => {
  let held = 0
  let online = false
  fakeServer(({ operation }) => {
    if (online && operation === 'app/cart/index') return { code: 200, data: { data: [{ num: held }] } }
    if (online) held += LINE.num
    throw new Error()
  })
  const add = () => addToCart(LINE, () => post('app/product/add_cart', LINE))
  await expect(add()).rejects.toThrow()
  online = true
  expect(await add()).toEqual({ code: 200 })
})

it.each([
  ['a look into the cart', cartSeen],
  ['a change of user', () => storage.set('user_id', 'another')],
])('after %s an addition is no second try of the one that was lost', async (_name, happen) => {
  let held = 0
  let cut = false
  fakeServer(({ operation }) => {
    if (operation === 'app/product/add_cart') {
      // `held` is 0 only at the first addition, so that one alone loses its answer and its
      // recount.
      cut = !held
      held += LINE.num
    }
    if (cut) throw new Error()
    return { code: 200, data: { data: [{ num: held }] } }
  })
  const add = () => addToCart(LINE, () => post('app/product/add_cart', LINE))
  await expect(add()).rejects.toThrow()
  cut = false
  happen()
  await add()
  // Taken for a second try, the tap would find the expected 2 pieces and send nothing, leaving 2
  // instead of 4.
  expect(held).toBe(4)
})

it('an addition that an expired sign-in has stopped is not lost', async () => {
  let held = 0
  const additions: unknown[] = []
  fakeServer(({ operation }) => {
    if (operation === 'app/cart/index') return { code: 200, data: { data: [{ num: held }] } }
    // `push` returns the new length, so the first addition gets 203 and later ones 200.
    return { code: additions.push(operation) === 1 ? 203 : 200 }
  })
  const add = () => addToCart(LINE, () => post('app/product/add_cart', LINE))
  await expect(add()).rejects.toThrow()
  // The cart of whoever has signed in holds as much as was wanted.
  held = LINE.num
  await add()
  expect(additions).toHaveLength(2)
})
