/*
 * Narrows the goods on sale to one store, totals them for that store's summary, and strips the
 * merchant's fields from a goods card.
 */
import type { Goods, Shop, Store } from '../records'
import { sum } from '../handlers'
import { followersOf } from './favourites'
import { goodsCard, onSale } from './views'

export const goodsOf = (shop: Shop, store: Store) => onSale(shop).filter((goods) => goods.storeId === store.id)

/** The store front and the search do not name the merchant on a card. */
export function plainCard(shop: Shop, goods: Goods) {
  const { originCus, merchant_logo, ...card } = goodsCard(shop, goods)
  return card
}

export function storeSummary(shop: Shop, store: Store) {
  // Both quantities count goods now on sale, so taking goods off the shelf lowers quantity_sold as
  // well.
  const goods = goodsOf(shop, store)
  return {
    logo: store.logo,
    name: store.name,
    is_open: store.open ? 1 : 2,
    quantity_on_sale: goods.length,
    quantity_sold: sum(goods, ({ sold }) => sold),
    collection_num: store.followers + followersOf(shop, store.id),
  }
}
