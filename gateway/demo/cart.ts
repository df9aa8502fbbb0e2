import type { Shop } from '../records'
import { carts } from '../rules/carts'

// All of it can be bought at once, but the last two, which are invalid.
const CART = [
  { skuId: 102, num: 2 },
  { skuId: 801, num: 3 },
  { skuId: 201, num: 1 },
  { skuId: 1302, num: 1 },
  { skuId: 4601, num: 1 },
  { skuId: 2501, num: 1 },
]

export function seedCart(shop: Shop) {
  const cart = carts(shop)
  for (const line of CART) cart.lines.push({ id: ++cart.lastId, userId: 1, ...line })
}
