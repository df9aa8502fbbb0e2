import type { Shop } from '../demo'
import { byId, refuse } from '../handlers'

/** What the `product` text of a direct purchase names. */
export function directPurchase(shop: Shop, product = '') {
  const { pid, cid, num } = merged(product)
  const goods = byId(shop.goods, pid) ?? refuse('商品不存在')
  const sku = byId(goods.skus, cid) ?? refuse('商品规格不存在')
  const quantity = Number(num)
  if (!Number.isInteger(quantity) || quantity < 1) refuse('购买数量有误')
  return { goods, sku, quantity }
}

function merged(product: string): Record<string, string | number | undefined> {
  try {
    return Object.assign({}, ...JSON.parse(product))
  } catch {
    return refuse('商品参数错误')
  }
}
