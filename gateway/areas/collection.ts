import { favouritesOf, removeFavourite } from '../favourites'
import { byId, ok, refuse, signedIn, type Area } from '../handlers'

export const collection = {
  'app/addFavorites/removeFavorites': ({ collection = '' }, context) => {
    const own = favouritesOf(context.shop, signedIn(context), 'goods')
    const chosen = collection.split(',').flatMap((id) => byId(own, id) ?? [])
    if (!chosen.length) refuse('收藏不存在')
    for (const favourite of chosen) removeFavourite(context.shop, favourite)
    return ok(undefined, '取消收藏成功')
  },
} satisfies Area
