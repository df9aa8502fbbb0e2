import type { StoreRow } from '@/api/stores'
import type { Shop, Store } from '../records'
import { addFavourite, findFavourite, removeFavourite } from '../rules/favourites'
import { ok, pageOf, signedIn, type Area } from '../handlers'
import { goodsOf, plainCard, storeSummary } from '../rules/stores'
import { findStore, stockedCategories } from '../rules/views'

const METRES_PER_DEGREE = 111_195

/** On a flat map, which is near enough within one country; 0 without a position. */
function metresTo(store: Store, { longitude, latitude }: { longitude?: string; latitude?: string }) {
  if (!Number(longitude) || !Number(latitude)) return 0
  const east = (store.longitude - Number(longitude)) * Math.cos((store.latitude * Math.PI) / 180)
  return Math.round(Math.hypot(east, store.latitude - Number(latitude)) * METRES_PER_DEGREE)
}

function tabRows(shop: Shop, store: Store, tab: string | undefined): StoreRow[] {
  const all = goodsOf(shop, store)
  if (tab === '3') return stockedCategories(shop, all)
  const listed = all.filter((goods) => (tab === '4' ? goods.presale : !goods.presale))
  // A store recommends what the mall does, and its best sellers.
  const shown = tab === '1' ? listed.filter((goods) => goods.recommended || goods.sold > 600) : listed
  return shown.map((goods) => plainCard(shop, goods))
}

function bannersOf(shop: Shop, store: Store) {
  const [featured] = goodsOf(shop, store)
  const url = featured ? `/pagesE/goods/goodsDetailed?pro_id=${featured.id}` : ''
  const own = shop.banners.filter(({ route }) => route.endsWith(`shop_id=${store.id}`))
  return own.map(({ image }) => ({ image, url, type: 'navigate' }))
}

export const stores = {
  'app/index/recommend_stores': (fields, { shop }) => {
    const nearest = [...shop.stores].sort((a, b) => metresTo(a, fields) - metresTo(b, fields))
    return ok({
      list: pageOf(nearest, fields.page).map((store) => ({ shop_id: store.id, ...storeSummary(shop, store) })),
    })
  },

  'app/mch/store_homepage': (fields, { shop, user }) => {
    const store = findStore(shop, fields.shop_id)
    const { logo, name, ...figures } = storeSummary(shop, store)
    const rows = tabRows(shop, store, fields.type)
    return ok({
      ...figures,
      list: fields.type === '3' ? rows : pageOf(rows, '1'),
      shop_name: name,
      shop_logo: logo,
      collection_status: findFavourite(shop, user, 'store', store.id) ? 1 : 0,
      banner: bannersOf(shop, store),
      shop_list: [{ id: store.id, name }],
      distance: metresTo(store, fields),
      sheng: store.address.province,
      shi: store.address.city,
      xian: store.address.district,
      address: store.address.street,
    })
  },

  'app/mch/store_homepage_load': ({ shop_id, type, page, pagesize }, { shop }) =>
    ok({ list: pageOf(tabRows(shop, findStore(shop, shop_id), type), page, pagesize) }),

  'app/mch/collection_shop': ({ shop_id }, context) => {
    const { shop } = context
    const user = signedIn(context)
    const { id } = findStore(shop, shop_id)
    const followed = findFavourite(shop, user, 'store', id)
    if (followed) removeFavourite(shop, followed)
    else addFavourite(shop, user, 'store', id)
    return ok(undefined, followed ? '已取消收藏' : '收藏成功')
  },
} satisfies Area
