/*
 * Answers requests about the member enterprises, which are the shop's stores seen with their
 * community profile. One handler searches and pages the stores; the others show a single store's
 * goods by sales, by category or as a category tree. Nothing here changes the shop.
 */
import type { Goods, Shop } from '../records'
import { byId, money, ok, pageOf, refuse, type Area } from '../handlers'
import { enterpriseCard, profileOf, serviceTypes } from '../rules/community'
import { goodsOf } from '../rules/stores'
import { bannerViews, cheapestSku, inCategory, stockedCategories } from '../rules/views'

const BEST_SELLERS = 6

/**
 * An unknown store is refused here, so the handlers that use this need no check of their own.
 */
const goodsOfEnterprise = (shop: Shop, id: string | undefined) =>
  goodsOf(shop, byId(shop.stores, id) ?? refuse('商户不存在'))

const saleRow = (goods: Goods) => ({
  id: goods.id,
  coverMap: goods.pictures[0],
  productTitle: goods.title,
  salePrice: money(cheapestSku(goods).price),
})

export const enterprises = {
  'saas.shop.getListForApp': (fields, { shop, user }) => {
    const { definiteType, serviceType, company = '', recommend, productNum = 3, pageNo, pageSize } = fields
    // A filter left empty lets all stores through, and the given ones must all match. A store
    // without a profile fails the type and recommendation filters but can still be found by
    // company name.
    const found = shop.stores.filter((store) => {
      const profile = profileOf(shop, store)
      return (
        (!definiteType || byId(shop.community.customerTypes, profile?.typeId)?.name === definiteType) &&
        (!serviceType || serviceTypes(shop, store).includes(serviceType)) &&
        (!recommend || profile?.recommended) &&
        store.company.includes(company.trim())
      )
    })
    const dataList = pageOf(found, pageNo, pageSize).map((store) => ({
      ...enterpriseCard(shop, store, user, Number(productNum)),
      service_type: serviceTypes(shop, store).join(),
    }))
    // The total counts all stores found, so it can exceed the length of this page.
    return ok({ dataList, total: found.length })
  },

  'customer.type.list': (_fields, { shop }) =>
    ok({ list: shop.community.customerTypes.map(({ id, name }) => ({ id, type_name: name })) }),

  'app/index/indexOne': (_fields, { shop }) => ok({ banner: bannerViews(shop) }),

  'app.customer.noticeInfo': () =>
    ok([{ id: 1, type: 1, title: '欢迎加入：在这里可以向会员企业采购，也可以开一家自己的店' }]),

  'app.customer.hotShopSaleList': ({ storeId }, { shop }) => {
    // Sorting works in place, so this relies on goodsOf handing out an array of its own.
    const ranked = goodsOfEnterprise(shop, storeId).sort((a, b) => b.sold - a.sold)
    return ok(ranked.slice(0, BEST_SELLERS).map((goods) => ({ ...saleRow(goods), productId: goods.id })))
  },

  'app.customer.productClassTree': ({ originCusId }, { shop }) =>
    ok(stockedCategories(shop, goodsOfEnterprise(shop, originCusId))),

  'app.customer.selectGoodsByClass': ({ storeId, cid }, { shop }) =>
    ok(
      goodsOfEnterprise(shop, storeId)
        .filter((goods) => inCategory(shop, goods, cid))
        .map(saleRow),
    ),
} satisfies Area
