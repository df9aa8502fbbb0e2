/*
 * Answers the browsing requests for goods: the category tree, search, new arrivals,
 * recommendations, similar goods and the goods of a reduction campaign. The goods lists follow one
 * path: filter the shop's goods, sort where order matters, cut out a page, then turn that page
 * into cards. Cards are built after paging, so goods outside the page cost no card.
 */
import type { GoodsCategory } from '@/api/catalogue'
import type { Category, Goods, Shop } from '../records'
import { byId, ok, pageOf, refuse, type Area } from '../handlers'
import { dayOf, now } from '../rules/clock'
import { findGoods, goodsCard, inCategory, matches, onSale, published } from '../rules/views'

/**
 * Calls itself for the children, so the whole tree is copied down to entries whose child list is
 * empty.
 */
const categoryEntry = ({ id, name, picture, children }: Category): GoodsCategory => ({
  cate_id: id,
  cate_name: name,
  cimgurl: picture,
  children: children.map(categoryEntry),
  ishaveChild: children.length > 0,
})

/** A page of the lists that do not name the merchant. */
const plainPage = (shop: Shop, found: Goods[], page: string | undefined, size?: string) =>
  pageOf(found, page, size).map((goods) => ({ ...goodsCard(shop, goods), originCus: undefined }))

/**
 * Looks one level down: goods filed under a top category itself, or deeper than its direct
 * children, yield undefined.
 */
const topCategoryOf = (shop: Shop, goods: Goods) =>
  shop.categories.find(({ children }) => byId(children, goods.categoryId))

/** Twice a shared keyword, once a shared top category. */
const likeness = (shop: Shop, one: Goods, other: Goods) =>
  2 * one.keywords.filter((keyword) => other.keywords.includes(keyword)).length +
  Number(topCategoryOf(shop, one) === topCategoryOf(shop, other))

export const catalogue = {
  'app/search/index': (_fields, { shop }) => ok(shop.categories.map(categoryEntry)),

  'app/search/listdetail': ({ cid, keyword, page }, { shop }) => {
    const found = onSale(shop).filter((goods) => inCategory(shop, goods, cid) && matches(goods, keyword))
    return ok({ pro: pageOf(found, page).map((goods) => goodsCard(shop, goods)) })
  },

  'app/index/new_arrival': ({ page }, { shop }) => {
    const listed = published(shop).filter(({ status }) => status !== 'deleted')
    // The filter above made a new array, so sorting in place leaves the shop's own order alone.
    // Comparing the other date first puts later text first.
    const newestFirst = listed.sort((one, other) => other.listedAt.localeCompare(one.listedAt))
    return ok({ list: plainPage(shop, newestFirst, page) })
  },

  'app/index/recommend': ({ page }, { shop }) => {
    const recommended = onSale(shop).filter((goods) => goods.recommended)
    return ok({ list: plainPage(shop, recommended, page) })
  },

  'app/addFavorites/similar': ({ pro_id, page, keyword }, { shop }) => {
    const model = findGoods(shop, pro_id)
    // A likeness of 0 is falsy and drops the goods. Two shared keywords and the same top category
    // score 5, ahead of one shared keyword alone with 2.
    const found = onSale(shop)
      .filter((goods) => goods !== model && likeness(shop, model, goods) && matches(goods, keyword))
      .sort((one, other) => likeness(shop, model, other) - likeness(shop, model, one))
    // The total counts the matches before paging, so it doesn't shrink with the page size.
    return ok({
      list: plainPage(shop, found, page),
      product: [{ keyword: model.keywords.join() }],
      total: found.length,
    })
  },

  'app/subtraction/index': ({ id, page, pagesize }, { shop }) => {
    const { storeIds } = byId(shop.reductions, id) ?? refuse('活动不存在或已结束')
    const found = onSale(shop).filter(({ storeId }) => storeIds.includes(storeId))
    // The period is the full calendar year of the shop's clock, so moving that clock into another
    // year moves both ends.
    const year = dayOf(now(shop)).slice(0, 4)
    return ok({
      starttime: `${year}-01-01 00:00:00`,
      endtime: `${year}-12-31 23:59:59`,
      list: plainPage(shop, found, page, pagesize),
    })
  },
} satisfies Area
