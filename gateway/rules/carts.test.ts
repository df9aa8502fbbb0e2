/*
 * Checks that a visitor's cart line, known by its id alone, passes to one signed-in user and is
 * then out of others' reach.
 */
import { expect, it } from 'vitest'
import { cart } from '../areas/cart'
import { cartOf } from './carts'
import { createShop } from '../demo'
import type { Context } from '../handlers'

it("joins a visitor's line to the cart of whoever signs in with it, and to no other", () => {
  const shop = createShop()
  const as = (userId?: number): Context => {
    const user = shop.users.find(({ id }) => id === userId)
    return { shop, user, token: '', origin: '', file: undefined, log() {} }
  }
  const { data } = cart['app/product/add_cart']({ pro_id: '1', attribute_id: '102', num: '3' }, as())
  const known = String(data?.cart_id)
  expect(cartOf(as())).toEqual([])

  // The visitor's 3 pieces and the 2 that user 1 already has in the demo become one line of 5.
  expect(cartOf(as(1), known).filter(({ skuId }) => skuId === 102)).toMatchObject([{ num: 5 }])
  expect([cartOf(as(), known), cartOf(as(3), known)]).toEqual([[], []])
  expect(() => cart['app/cart/delcart']({ cart_id: known }, as(3))).toThrow('购物车中没有该商品')
})
