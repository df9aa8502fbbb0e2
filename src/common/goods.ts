import type { Numeric } from '@/api'
import type { GoodsCard } from '@/api/catalogue'
import { language } from '@/language'
import { navigateTo } from '@/platform/pages'
import type { QueryValues } from '@/platform/url'
import { store } from '@/store'

export const goodsTitle = (goods: GoodsCard) => goods.product_title || goods.name || ''

/** What lies over the picture of goods that cannot be bought. */
export function goodsMark({ status, num }: GoodsCard): string {
  if (String(status) === '3') return language.shoppingCart.takeDown
  return String(num) === '0' ? language.shoppingCart.soldOut : ''
}

export function openGoods(id: Numeric, query: QueryValues = {}) {
  store.SET_PRO_ID(id)
  return navigateTo('/pagesE/goods/goodsDetailed', { ...query, pro_id: id })
}
