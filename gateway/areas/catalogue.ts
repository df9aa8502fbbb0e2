import type { GoodsCategory } from '@/api/catalogue'
import type { Category } from '../demo'
import { ok, pageOf, type Area } from '../handlers'
import { goodsCard, inCategory, matches, onSale } from '../views'

const categoryEntry = ({ id, name, picture, children }: Category): GoodsCategory => ({
  cate_id: id,
  cate_name: name,
  cimgurl: picture,
  children: children.map(categoryEntry),
  ishaveChild: children.length > 0,
})

export const catalogue = {
  'app/search/index': (_fields, { shop }) => ok(shop.categories.map(categoryEntry)),

  'app/search/listdetail': ({ cid, keyword, page, shop_id }, { shop }) => {
    const found = onSale(shop).filter(
      (goods) => inCategory(shop, goods, cid) && matches(goods, keyword) && (!shop_id || goods.storeId === +shop_id),
    )
    return ok({ pro: pageOf(found, page).map((goods) => goodsCard(shop, goods)) })
  },
} satisfies Area
