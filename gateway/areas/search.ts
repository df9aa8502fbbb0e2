/*
 * Searches stores by company name for type 2, and otherwise goods on sale by keyword, with
 * optional filters and sorting. Goods are matched first, then narrowed by passes, ordered by rank
 * and cut to a page.
 */
import type { SearchFilter } from '@/api/search'
import type { Goods, Shop } from '../records'
import { ok, pageOf, parsed, type Area } from '../handlers'
import { plainCard, storeSummary } from '../rules/stores'
import { brandView, cheapestSku, matches, onSale } from '../rules/views'

const HOT_FROM = 1000

/**
 * Prices are held in hundredths and the bounds arrive in yuan, so 1500 is compared as 15. Both
 * bounds are inclusive, and an empty one sets no limit.
 */
function passes(goods: Goods, { brand_id, min_price, max_price }: Partial<SearchFilter>) {
  const price = cheapestSku(goods).price / 100
  const inRange = price >= Number(min_price || 0) && price <= Number(max_price || Infinity)
  return inRange && (!brand_id || goods.brandId === Number(brand_id))
}

/** Lower ranks come first. The order by reviews has no direction: the most reviewed lead. */
function rank(shop: Shop, goods: Goods, key: string | undefined) {
  if (key === 'volume') return goods.sold
  if (key === 'price') return cheapestSku(goods).price
  // A missing or unknown key ranks all goods equally, and the stable sort then leaves them in the
  // shop's order.
  return key === 'comment_num' ? -shop.reviews.filter((review) => review.goodsId === goods.id).length : 0
}

export const search = {
  'app/search/search': ({ num, type, keyword = '', sort_criteria, sort, query_criteria }, { shop }) => {
    if (type === '2') {
      const named = shop.stores.filter((store) => store.company.includes(keyword.trim()))
      const list = pageOf(named, num).map((store) => {
        const { collection_num, is_open, ...summary } = storeSummary(shop, store)
        return { id: store.id, ...summary, follow: collection_num }
      })
      return ok({ list, brand_class_list: [] })
    }

    // Type 1 keeps just the goods that have sold at least HOT_FROM pieces.
    const found = onSale(shop).filter((goods) => matches(goods, keyword) && (type !== '1' || goods.sold >= HOT_FROM))
    const filter = parsed<Partial<SearchFilter>>(query_criteria ?? '{}')
    const sorted = found
      .filter((goods) => passes(goods, filter))
      .sort((a, b) => (rank(shop, a, sort_criteria) - rank(shop, b, sort_criteria)) * (sort === 'desc' ? -1 : 1))
    // Brands come from the matches before the filter, so choosing a brand or price range does not
    // shrink the choice of brands.
    const brands = shop.brands.filter((brand) => found.some((goods) => goods.brandId === brand.id))
    return ok({
      list: pageOf(sorted, num).map((goods) => plainCard(shop, goods)),
      brand_class_list: brands.map(brandView),
    })
  },
} satisfies Area
