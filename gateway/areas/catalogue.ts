import { ok, pageOf, type Area } from '../handlers'
import { goodsCard, inCategory, matches, onSale } from '../views'

export const catalogue = {
  'app/search/listdetail': ({ cid, keyword, page, shop_id }, { shop }) => {
    const found = onSale(shop).filter(
      (goods) => inCategory(shop, goods, cid) && matches(goods, keyword) && (!shop_id || goods.storeId === +shop_id),
    )
    return ok({ pro: pageOf(found, page).map((goods) => goodsCard(shop, goods)) })
  },
} satisfies Area
