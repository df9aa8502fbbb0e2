/*
 * Sells goods for points and cash as the kind IN. The basket checks the request against an offer,
 * puts the offer's cash and points in place of the goods' price, and marks the order with the
 * offer's id. Through that mark the offer's stock goes down when the order is created and up again
 * when it is closed.
 */
import type { Order, Shop } from '../records'
import { byId, money, refuse } from '../handlers'
import { defineOrderKind } from '../rules/orderKinds'
import { TRY_AGAIN } from '../rules/orders'
import { directPurchase } from '../rules/purchase'
import { settlementLine } from '../rules/settlements'

declare module '../records/orders' {
  interface OrderMarks {
    pointsOfferId?: number
  }
}

export const pointsOfferOf = (shop: Shop, id: string | undefined) =>
  byId(shop.pointsOffers, id) ?? refuse('积分商品不存在')

/**
 * Steps by one because the basket admits a quantity of 1 only. An offer that is not found is
 * passed over without an error.
 */
function moveOfferStock(shop: Shop, { marks }: Order, by: 1 | -1) {
  const offer = byId(shop.pointsOffers, marks.pointsOfferId)
  if (offer) offer.stock += by
}

export const pointsKind = defineOrderKind({
  type: 'IN',
  basket({ jifen_id, product }, { shop }) {
    const { id, goodsId, points, cash, stock, ended } = pointsOfferOf(shop, jifen_id)
    const item = directPurchase(shop, product)
    if (item.goods.id !== goodsId || item.quantity !== 1) refuse('商品信息有误，请返回重新选择')
    if (ended) refuse('该活动已结束')
    if (!stock) refuse('库存不足', TRY_AGAIN)
    return { items: [{ ...item, price: cash, points }], memberRate: 1, marks: { pointsOfferId: id } }
  },
  // The basket returns a single item, so only the first line of all the stores' parts is taken.
  settlement(_shop, { parts, goodsTotal, points, user }) {
    const [products] = parts.flatMap(({ store, lines }) =>
      lines.map((line) => {
        const { img: imgurl, product_title, size, num, proType, selfTax, taxation } = settlementLine(line)
        const price = { money: money(line.price), integral: line.points, taxation: line.tax ? taxation : 0 }
        const seller = { mch_id: store.id, shop_logo: store.logo, shop_name: store.name }
        return { ...seller, imgurl, product_title, size, num, proType, selfTax, ...price }
      }),
    )
    return { products, money: money(goodsTotal), integral: points, user_score: user.score }
  },
  created: (shop, order) => moveOfferStock(shop, order, -1),
  closed: (shop, order) => moveOfferStock(shop, order, 1),
})
