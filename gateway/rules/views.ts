// How the shop's records look on the wire, where several areas need the same.
import type { GoodsCard } from '@/api/catalogue'
import type { AttributeGroup, SkuRow } from '@/api/goods'
import type { PointsGoods } from '@/api/points'
import type { Goods, Shop, Sku, Store } from '../records'
import { byId, money, refuse, sum } from '../handlers'

type Id = string | number | undefined

/**
 * An id that matches nothing ends in a refusal, so callers need no check for undefined.
 */
export const findStore = (shop: Shop, id: Id): Store => byId(shop.stores, id) ?? refuse('店铺不存在')
export const findGoods = (shop: Shop, id: Id): Goods => byId(shop.goods, id) ?? refuse('商品不存在')

export const storeOf = (shop: Shop, goods: Goods): Store => findStore(shop, goods.storeId)

export const stockOf = (goods: Goods) => sum(goods.skus, (sku) => sku.stock)

/**
 * Goods need at least one SKU, as reduce without a starting value throws on an empty list. Among
 * equal prices the earlier SKU stays.
 */
export const cheapestSku = (goods: Goods) => goods.skus.reduce((low, sku) => (sku.price < low.price ? sku : low))

export const sizeOf = (sku: Sku) => Object.values(sku.attributes).join(' ')

/** All that has ever been on the shelf. */
export const published = (shop: Shop) => shop.goods.filter((goods) => goods.status !== 'waiting')

/**
 * Goods marked unlisted are held back here even while their status is onSale; findGoods still
 * finds them by id.
 */
export const onSale = (shop: Shop) => shop.goods.filter((goods) => goods.status === 'onSale' && !goods.unlisted)

/**
 * The keyword is trimmed and case is ignored, so " TEA" finds "Green tea". A keyword of spaces
 * alone matches all goods.
 */
export const matches = (goods: Goods, keyword = '') =>
  [goods.title, ...goods.keywords].some((text) => text.toLowerCase().includes(keyword.trim().toLowerCase()))

/** An empty or zero id means every category; a top category holds the goods of its children. */
export function inCategory(shop: Shop, goods: Goods, categoryId: string | undefined) {
  // Text that is no number becomes NaN and so counts as no filter too.
  if (!Number(categoryId) || goods.categoryId === Number(categoryId)) return true
  // The id is looked up among the top categories only. One that is not there has no children to
  // search, which gives false.
  return !!byId(byId(shop.categories, categoryId)?.children ?? [], goods.categoryId)
}

export function goodsCard(shop: Shop, goods: Goods) {
  const store = storeOf(shop, goods)
  // One price, that of the cheapest SKU, fills all three price fields, while num adds up the stock
  // of all SKUs.
  const price = money(cheapestSku(goods).price)
  return {
    id: goods.id,
    cover_map: goods.cover ?? goods.pictures[0],
    imgurl: goods.pictures[0],
    product_title: goods.title,
    name: goods.title,
    subtitle: goods.subtitle,
    vip_yprice: price,
    vip_price: price,
    price,
    status: goods.status === 'onSale' ? 2 : 3,
    num: stockOf(goods),
    is_open: store.open ? 1 : 2,
    originCus: store.name,
    merchant_logo: store.logo,
  } satisfies GoodsCard
}

export const pointsGoods = (shop: Shop): PointsGoods[] =>
  shop.pointsOffers.flatMap(({ id, goodsId, points, cash, stock }) => {
    const goods = byId(shop.goods, goodsId)
    // An offer whose goods no longer exist drops out, because flatMap flattens the empty array
    // away.
    if (!goods) return []
    // Cash is held in hundredths and leaves as a plain number: 990 becomes 9.9.
    const price = { integral: points, money: cash / 100 }
    return { id, goods_id: goodsId, ...price, num: stock, imgurl: goods.pictures[0], product_title: goods.title }
  })

/**
 * The attributes are spread first, so the fixed fields win if an attribute is named, say, Price.
 */
export const skuRows = (goods: Goods): SkuRow[] =>
  goods.skus.map(({ id, attributes, price, picture, stock }) => ({
    ...attributes,
    SkuID: id,
    Price: money(price),
    Pic: picture,
    Stock: stock,
  }))

/**
 * Without attributeNames the keys of the first SKU decide the groups and their order, so there
 * must be one. A SKU that lacks an attribute adds nothing to its group, and the Set keeps each
 * value once in order of first sight: red, blue, red gives red, blue.
 */
export const attributeGroups = ({ skus, attributeNames }: Goods): AttributeGroup[] =>
  (attributeNames ?? Object.keys(skus[0].attributes)).map((attrName) => ({
    attrName,
    all: [...new Set(skus.flatMap(({ attributes }) => attributes[attrName] ?? []))],
  }))

export const brandView = ({ id, name }: { id: number; name: string }) => ({ brand_id: id, brand_name: name })
export const categoryView = ({ id, name }: { id: number; name: string }) => ({ cid: id, pname: name })

/** The second-level categories in which there are any of these goods. */
export const stockedCategories = (shop: Shop, goods: Goods[]) =>
  shop.categories
    .flatMap(({ children }) => children)
    .filter(({ id }) => goods.some(({ categoryId }) => categoryId === id))
    .map(categoryView)

export const bannerViews = (shop: Shop) => shop.banners.map(({ image, route }) => ({ image, url: route, openType: '' }))
