import type { PurchaseLimitRow } from '@/api/shell'
import type { Goods, Shop, User } from '../records'
import { byId, idsOf, parsed, refuse, sum, type Context } from '../handlers'
import { findSku, lineOf } from './carts'
import type { Basket, Item, PurchaseRequest } from './orderKinds'
import { findGoods, storeOf } from './views'

/** What the `product` text of a direct purchase names. */
export function directPurchase(shop: Shop, product = ''): Item {
  const { pid, cid, num } = productFields(product)
  const goods = findGoods(shop, pid)
  const sku = byId(goods.skus, cid) ?? refuse('商品规格不存在')
  const quantity = Number(num)
  if (!Number.isInteger(quantity) || quantity < 1) refuse('请填写正确的购买数量')
  return { goods, sku, quantity }
}

/** The members of a `product` text, which is one record or a list of them. */
export function productFields(product = ''): Record<string, string | number | undefined> {
  return Object.assign({}, ...[parsed(product, '商品信息有误，请返回重新选择')].flat())
}

/** A direct purchase or lines of the cart, at the SKUs' own prices. */
export function plainBasket({ product, cart_id }: PurchaseRequest, context: Context): Basket {
  const cartLines = [...new Set(idsOf(cart_id))].map((id) => lineOf(context, id))
  if (product && cartLines.length) refuse('商品信息有误，请返回重新选择')
  if (!cartLines.length) return { items: [directPurchase(context.shop, product)] }
  return { cartLines, items: cartLines.map(({ skuId, num }) => ({ ...findSku(context.shop, skuId), quantity: num })) }
}

export function checkAvailable(shop: Shop, { goods, sku, quantity }: Item) {
  if (goods.status !== 'onSale') refuse('商品已下架')
  if (!storeOf(shop, goods).open) refuse('店铺已打烊')
  if (quantity > sku.stock) refuse('库存不足')
}

const piecesBought = (shop: Shop, user: User, goods: Goods) =>
  shop.orders
    .filter(({ userId, closedAt }) => userId === user.id && !closedAt)
    .flatMap(({ lines }) => lines.filter(({ goodsId }) => goodsId === goods.id))
    .reduce((sum, { quantity }) => sum + quantity, 0)

/** A row for each goods of which the user would then have more than one user may buy. */
export function overLimit(shop: Shop, user: User, items: Item[]): PurchaseLimitRow[] {
  return [...new Set(items.map(({ goods }) => goods))].flatMap((goods) => {
    const { purchaseLimit = Infinity, pictures, title } = goods
    const buyNum = sum(items, (item) => (item.goods === goods ? item.quantity : 0))
    const remainNum = Math.max(purchaseLimit - piecesBought(shop, user, goods), 0)
    if (buyNum <= remainNum) return []
    return { limitMsg: `每人限购${purchaseLimit}件`, coverMap: pictures[0], productTitle: title, buyNum, remainNum }
  })
}
