import type { Numeric } from '@/api'
import type { GoodsCard } from '@/api/catalogue'
import { language } from '@/language'
import { navigateTo, type Page } from '@/platform/pages'
import { withQuery, type QueryValues } from '@/platform/url'
import { store } from '@/store'

export const goodsTitle = (goods: GoodsCard) => goods.product_title || goods.name || ''

/** What lies over the picture of goods that cannot be bought. */
export function goodsMark({ status, num }: GoodsCard): string {
  if (String(status) === '3') return language.shoppingCart.takeDown
  return String(num) === '0' ? language.shoppingCart.soldOut : ''
}

/** The product that a page is about. Where only the store names it, a reload must not find the product of another page. */
export function shownProduct(page: Page, named: Numeric | undefined) {
  const pro_id = named || store.pro_id
  if (!named) page.reloadsAs = () => withQuery(page.route, { ...page.query, pro_id })
  return pro_id
}

export function openGoods(id: Numeric, query: QueryValues = {}) {
  store.SET_PRO_ID(id)
  return navigateTo('/pagesE/goods/goodsDetailed', { ...query, pro_id: id })
}
