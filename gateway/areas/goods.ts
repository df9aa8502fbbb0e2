/*
 * Builds the product page and answers the purchase check, favourites and share posters. One
 * request serves all ways of selling: its type picks the offer, and the ordinary detail is then
 * built from the goods or from a changed copy of them, with extra figures laid over it. The stored
 * goods are not modified here, so special prices exist only in the answer.
 */
import type { ProductComment, ProductDetail, ProductInfo } from '@/api/goods'
import { auctionOf, priceOf } from '../rules/auctions'
import { couponLabel, couponsFor } from '../rules/coupons'
import type { Goods, Review, Shop, User } from '../records'
import type { PointsOffer } from '../records/points'
import { bargainFigures, bargainPoster } from '../kinds/bargains'
import { groupPoster } from '../kinds/groups'
import { pointsOfferOf } from '../kinds/points'
import { freightFor } from '../rules/delivery'
import { addFavourite, findFavourite } from '../rules/favourites'
import { flashPurchase, saleFigures, saleOf, secIdIn, soldAs } from '../rules/flashSales'
import { byId, inYuan, money, ok, refuse, signedIn, signedInOr404, type Area, type Context } from '../handlers'
import { keepPoster } from '../rules/posters'
import { sellGoodInfo } from '../rules/presales'
import { checkAvailable, directPurchase } from '../rules/purchase'
import { authorView } from '../rules/reviews'
import { attributeGroups, cheapestSku, findStore, published, skuRows, stockOf, storeOf } from '../rules/views'
import { storeSummary } from '../rules/stores'

const goodsOf = (shop: Shop, id: string | undefined) => byId(published(shop), id) ?? refuse('商品不存在')

/**
 * Price and stock are read from the goods passed in, so a copy with other SKU prices shows those
 * without any special case. The three price fields carry the same amount, that of the cheapest
 * SKU.
 */
function productInfo(goods: Goods, user: User | undefined): ProductInfo {
  const price = money(cheapestSku(goods).price)
  return {
    name: goods.title,
    price,
    vip_price: price,
    vip_yprice: price,
    num: stockOf(goods),
    photo_x: goods.pictures[0],
    img_arr: goods.pictures,
    status: goods.status === 'onSale' ? '2' : '3',
    recycle: goods.status === 'deleted' ? '1' : '0',
    is_distribution: goods.commission ? '1' : '0',
    canbuy: 1,
    user_id: user?.userId ?? '',
    content: goods.description,
    proType: goods.crossBorder ? 2 : 1,
    selfTax: goods.crossBorder?.taxIncluded ? 1 : 0,
    crossTaxRate: goods.crossBorder?.taxRate ?? 0,
  }
}

const comment = (shop: Shop, review: Review): ProductComment => ({
  ...authorView(shop, review),
  add_time: review.createdAt.slice(0, 10),
  content: review.content,
})

function productDetail(goods: Goods, { shop, user, token }: Context): ProductDetail {
  const store = storeOf(shop, goods)
  // The filter makes a new array, so reversing it leaves the shop's reviews in their order.
  const reviews = shop.reviews.filter(({ goodsId }) => goodsId === goods.id).reverse()
  const favourite = findFavourite(shop, user, 'goods', goods.id)
  // Coupons that have run out are removed first, so they neither set coupon_status nor take one of
  // the three labels.
  const coupons = couponsFor(shop, goods).filter(({ remaining }) => remaining > 0)
  return {
    pro: productInfo(goods, user),
    shop_list: {
      shop_id: store.id,
      shop_name: store.name,
      shop_logo: store.logo,
      is_open: store.open ? '1' : '2',
      originCusId: store.id,
    },
    attribute_list: skuRows(goods),
    attrList: attributeGroups(goods),
    qj_price: money(cheapestSku(goods).price),
    type: favourite ? 1 : 0,
    collection_id: favourite?.id ?? '',
    comments: reviews.map((review) => comment(shop, review)),
    commentsTotal: reviews.length,
    commodity_type: goods.virtual ? 1 : 0,
    active: goods.virtual ? '6' : '1',
    is_grade: 0,
    coupon_status: coupons.length > 0,
    coupon_str: coupons.slice(0, 3).map(couponLabel),
    login_status: user ? 1 : 0,
    access_id: user ? token : '',
    mediaPath: goods.video,
  }
}

/** For points, each SKU costs the offer's cash part and has at most its stock. */
function atCashPart(goods: Goods, { goodsId, cash, stock }: PointsOffer): Goods {
  // The offer is found by its own id, so it must be checked against the product, or one product
  // would be shown at another's price.
  if (goodsId !== goods.id) refuse('积分商品不存在')
  // With 20 in stock and 5 left in the offer, the SKU shows 5; with 3 in stock it shows 3.
  const skus = goods.skus.map((sku) => ({ ...sku, price: cash, stock: Math.min(sku.stock, stock) }))
  // Returns a copy, since changing the SKUs in place would alter the price for ordinary buyers.
  // The cast restores the type that map loses.
  return { ...goods, skus: skus as Goods['skus'] }
}

function withPresale(goods: Goods, context: Context): ProductDetail {
  const { shop } = context
  const detail = productDetail(goods, context)
  const { quantity_on_sale, quantity_sold, collection_num } = storeSummary(shop, storeOf(shop, goods))
  // Freight is worked out to the mall's own address, not to the viewer's.
  const yunfei = inYuan(freightFor(shop, [goods], shop.mall.address))
  // The nested pro and shop_list are spread again because a plain replacement would drop the
  // fields productDetail put there.
  return {
    ...detail,
    pro: { ...detail.pro, yprice: money(cheapestSku(goods).listPrice), yunfei, volume: goods.sold },
    shop_list: { ...detail.shop_list, quantity_on_sale, quantity_sold, collection_num },
    sellGoodInfo: sellGoodInfo(shop, goods),
  }
}

export const goods = {
  'app/product/index': ({ pro_id, type, attr_id, id }, context) => {
    // The meaning of id depends on type: a points offer for IN, a sale for MS and PM.
    const goods = goodsOf(context.shop, pro_id)
    if (type === 'IN') return ok(productDetail(atCashPart(goods, pointsOfferOf(context.shop, id)), context))
    // Presale details are added only when no type is given; a product opened through a special
    // offer skips them.
    if (!type && goods.presale) return ok(withPresale(goods, context))
    if (type === 'MS' || type === 'PM') {
      const sale = saleOf(context.shop, id, goods, type)
      const detail = productDetail(soldAs(sale), context)
      // The sale's figures come last in pro, so they win over the ordinary ones of the same name.
      return ok({ ...detail, pro: { ...detail.pro, ...saleFigures(sale, context) } })
    }
    if (type === 'FX' && !goods.commission) refuse('分销商品不存在')
    // For types other than KJ the condition is false, and spreading false adds nothing.
    return ok({ ...productDetail(goods, context), ...(type === 'KJ' && bargainFigures(context.shop, attr_id)) })
  },

  'app/product/immediately_cart': ({ product }, context) => {
    signedIn(context)
    // Both calls serve only to refuse a purchase that cannot be made; their results are not used.
    // The flash sale rules apply first, and only when the product data names a sale.
    if (secIdIn(product)) flashPurchase(context, product)
    checkAvailable(context.shop, directPurchase(context.shop, product))
    return ok()
  },

  'app/addFavorites/index': ({ pro_id }, context) => {
    const { id } = addFavourite(context.shop, signedIn(context), 'goods', goodsOf(context.shop, pro_id).id)
    return ok({ collection_id: id })
  },

  'app/getcode/share': async (fields, context) => {
    const { proId, href, type, bindding_id } = fields
    const { shop, origin } = context
    const { name, userId } = signedInOr404(context)
    const goods = goodsOf(shop, proId)
    // The group and bargain parts are spread last, so whatever they return replaces the ordinary
    // picture, texts or link. The headline shows the auction's price for type JP and the cheapest
    // SKU's otherwise.
    const imgUrl = await keepPoster(shop, {
      picture: goods.pictures[0],
      headline: `￥${money(type === 'JP' ? priceOf(auctionOf(shop, bindding_id)) : cheapestSku(goods).price)}`,
      text: goods.title,
      from: `${name} 推荐 · ${shop.mall.name}`,
      link: href || `${origin}/#/pagesE/goods/goodsDetailed?productId=${goods.id}&isfx=true&fatherId=${userId}`,
      ...groupPoster(context, fields),
      ...bargainPoster(context, fields),
    })
    return ok({ imgUrl })
  },

  'app/getcode/share_shop': async ({ shop_id }, context) => {
    const { shop, origin } = context
    const { name, userId } = signedInOr404(context)
    const store = findStore(shop, shop_id)
    // The link carries the sharer's userId as fatherId, as the default product link above does.
    const imgUrl = await keepPoster(shop, {
      picture: store.cover,
      headline: store.name,
      text: store.slogan,
      from: `${name} 推荐 · ${shop.mall.name}`,
      link: `${origin}/#/pagesA/store/store?is_share=true&shop_id=${store.id}&isfx=true&fatherId=${userId}`,
    })
    return ok({ imgUrl })
  },
} satisfies Area
