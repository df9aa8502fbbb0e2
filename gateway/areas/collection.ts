/*
 * Lists and removes what the signed-in user has collected: goods and stores. A favourite holds
 * just the id of its target, so both lists look the targets up and skip those that no longer
 * resolve. Removal works on the favourite's own id, which the goods list returns beside the goods
 * id.
 */
import { favouritesOf, removeFavourite } from '../rules/favourites'
import { byId, ok, pageOf, refuse, signedIn, type Area } from '../handlers'
import { memberCard } from '../rules/community'
import { cheapestSku } from '../rules/views'

export const collection = {
  'app/addFavorites/collection': (_fields, context) => {
    // Goods marked deleted still have a record, so they stay listed with recycle set to 1. Prices
    // are divided by 100, so 1990 becomes 19.9.
    const list = favouritesOf(context.shop, signedIn(context), 'goods').flatMap(({ id, targetId }) => {
      const goods = byId(context.shop.goods, targetId)
      if (!goods) return []
      const { price, listPrice } = cheapestSku(goods)
      return {
        id,
        p_id: goods.id,
        imgurl: goods.pictures[0],
        product_title: goods.title,
        vip_yprice: price / 100,
        yprice: listPrice / 100,
        recycle: goods.status === 'deleted' ? 1 : 0,
        isPreGood: !!goods.presale,
      }
    })
    return ok({ list, isGrade: false })
  },

  'app.collection.collectionPage': ({ type, pageNum, pageSize }, context) => {
    const followed = favouritesOf(context.shop, signedIn(context), 'store')
    if (type !== 'TVN_SZFL_003') refuse('收藏类型错误')
    // Stores are resolved before paging, so a missing one doesn't leave a gap in a page.
    const stores = followed.flatMap(({ targetId }) => byId(context.shop.stores, targetId) ?? [])
    return ok({ list: pageOf(stores, pageNum, pageSize).map((store) => memberCard(context.shop, store, context.user)) })
  },

  'app/addFavorites/removeFavorites': ({ collection = '' }, context) => {
    // Ids are matched against the user's own goods favourites, so those of other users or of
    // stores find nothing. If "4,9" is sent and just 4 matches, 4 is removed and 9 is ignored; a
    // refusal needs no match at all.
    const own = favouritesOf(context.shop, signedIn(context), 'goods')
    const chosen = collection.split(',').flatMap((id) => byId(own, id) ?? [])
    if (!chosen.length) refuse('收藏不存在')
    for (const favourite of chosen) removeFavourite(context.shop, favourite)
    return ok(undefined, '取消收藏成功')
  },
} satisfies Area
