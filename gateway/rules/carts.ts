import type { Goods, Shop, Sku } from '../records'
import { byId, idsOf, perShop, refuse, type Context } from '../handlers'

export interface CartLine {
  id: number
  /** A visitor's line has none, and belongs to whoever knows its id. */
  userId: number | undefined
  skuId: number
  num: number
  /** Repeats an earlier order: it can be checked out, but is not in the cart. */
  again?: boolean
}

export const carts = perShop(() => ({ lines: [] as CartLine[], lastId: 0 }))

export function findSku(shop: Shop, skuId: string | number | undefined): { goods: Goods; sku: Sku } {
  for (const goods of shop.goods) {
    const sku = byId(goods.skus, skuId) ?? byId(goods.retiredSkus ?? [], skuId)
    if (sku) return { goods, sku }
  }
  return refuse('商品规格不存在')
}

export function lineOf({ shop, user }: Context, id: string | number | undefined): CartLine {
  const line = byId(carts(shop).lines, id)
  return line && [undefined, user?.id].includes(line.userId) ? line : refuse('购物车中没有该商品')
}

export function removeLines(shop: Shop, lines: CartLine[]) {
  carts(shop).lines = carts(shop).lines.filter((line) => !lines.includes(line))
}

/** The caller's cart. The visitor's lines among `known` join it, and lines of the same SKU become one. */
export function cartOf({ shop, user }: Context, known?: string): CartLine[] {
  const ids = idsOf(known)
  const bySku = new Map<number, CartLine>()
  for (const line of carts(shop).lines) {
    if (line.again || (line.userId ? line.userId !== user?.id : !ids.includes(line.id))) continue
    line.userId = user?.id
    const twin = bySku.get(line.skuId)
    if (twin) {
      twin.num += line.num
      removeLines(shop, [line])
    } else bySku.set(line.skuId, line)
  }
  return [...bySku.values()]
}
