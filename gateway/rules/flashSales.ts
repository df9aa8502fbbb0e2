/*
 * Runs limited-time sales, whose slots recur daily and hold offers of goods at reduced prices.
 * `standing` works out an offer's state from the clock, the stock and the orders marked with its
 * id, and cards, figures and purchases read that one result. Nothing is reserved here: pieces
 * count as taken once an order with the mark exists, and until it closes.
 */
import type { ProductInfo } from '@/api/goods'
import type { SeckillGoods } from '@/api/seckill'
import type { Goods, Shop, User } from '../records'
import type { FlashOffer, FlashSale } from '../records/flashSales'
import { byId, inYuan, money, refuse, signedIn, sum, type Context } from '../handlers'
import { DAY, HOUR, now, timed } from './clock'
import { addressFor, freightFor, templateOf } from './delivery'
import { directPurchase, productFields } from './purchase'
import { cheapestSku, onSale, stockOf } from './views'

declare module '../records/orders' {
  interface OrderMarks {
    /**
     * `piecesOrdered` counts by this, so an order without it uses up neither the offer's quantity
     * nor the user's limit.
     */
    flashOfferId?: number
    flashEndsAt?: number
  }
}

export const SEC_STATUS = { running: 2, ended: 3, toCome: 4, soldOut: 5 } as const

timed((shop) => {
  // Moves a slot by whole days, keeping its time of day: one that began 2.5 days ago now began 12
  // hours ago. A second run adds 0.
  for (const slot of shop.flashSales) slot.startsAt += Math.floor((now(shop) - slot.startsAt) / DAY) * DAY
})

const piecesOrdered = (shop: Shop, offer: FlashOffer, user?: User) =>
  sum(
    shop.orders.filter(
      (each) => each.marks.flashOfferId === offer.id && !each.closedAt && (!user || each.userId === user.id),
    ),
    ({ lines }) => sum(lines, ({ quantity }) => quantity),
  )

function standing(shop: Shop, slot: FlashSale, offer: FlashOffer, goods: Goods) {
  const startsAt = slot.startsAt + offer.hours[0] * HOUR
  const endsAt = slot.startsAt + offer.hours[1] * HOUR
  // With a quantity of 50, 20 sold and 5 ordered, 25 are left, or 8 if the goods' stock is 8.
  const left = Math.max(Math.min(offer.quantity - offer.sold - piecesOrdered(shop, offer), stockOf(goods)), 0)
  const inTime = left ? SEC_STATUS.running : SEC_STATUS.soldOut
  // The start belongs to the sale, the end does not. Sold out is told only while the sale runs.
  const status = now(shop) < startsAt ? SEC_STATUS.toCome : now(shop) < endsAt ? inTime : SEC_STATUS.ended
  // A point in time despite its name: the start while the sale is to come, else the end.
  const remainingTime = status === SEC_STATUS.toCome ? startsAt : endsAt
  return { slot, offer, goods, endsAt, left, status, remainingTime }
}

/** An offer as it stands now. */
export type Sale = ReturnType<typeof standing>

export const salesIn = (shop: Shop, slot: FlashSale, among = onSale(shop)): Sale[] =>
  slot.offers.flatMap((offer) => {
    const goods = byId(among, offer.goodsId)
    return goods ? standing(shop, slot, offer, goods) : []
  })

/** With a `type`, it must be the sale's own. */
export function saleOf(shop: Shop, id: string | number | undefined, goods: Goods | undefined, type?: string): Sale {
  // Searches among all the shop's goods, not just those on sale, unlike the default of `salesIn`.
  const sale = shop.flashSales
    .flatMap((slot) => salesIn(shop, slot, shop.goods))
    .find(({ offer }) => offer.id === Number(id))
  // Goods are compared as objects, so a copy from `soldAs` would not fit.
  const fits = sale && sale.goods === goods && (!type || type === (sale.offer.platform ? 'PM' : 'MS'))
  return fits ? sale : refuse('秒杀商品不存在')
}

/**
 * The offer's price is for the cheapest SKU, and the others drop by the same amount: with 9900 and
 * 12900, an offer of 5900 gives 5900 and 8900.
 */
const reductionOf = ({ goods, offer }: Sale) => cheapestSku(goods).price - offer.price

/** The goods at the sale's prices, with no more stock than it has left. */
export function soldAs(sale: Sale): Goods {
  const skus = sale.goods.skus.map((sku) => ({
    ...sku,
    price: sku.price - reductionOf(sale),
    stock: Math.min(sku.stock, sale.left),
  }))
  return { ...sale.goods, skus: skus as Goods['skus'] }
}

export const saleCard = ({ slot, offer, goods, status, remainingTime }: Sale) =>
  ({
    secGoodsId: offer.id,
    goodsId: goods.id,
    goodsName: goods.title,
    imgUrl: goods.pictures[0],
    secPrice: inYuan(offer.price),
    goodsPrice: inYuan(cheapestSku(goods).price),
    keyword: goods.keywords.slice(0, 2).join(),
    secStatus: status,
    remainingTime,
    b_type: offer.platform ? 1 : 0,
    activity_id: offer.platform ? 0 : 100 + offer.id,
    platform_activities_id: offer.platform ? 200 + slot.id : 0,
  }) satisfies SeckillGoods

export function saleFigures({ offer, goods, left, status, remainingTime }: Sale, { shop, user }: Context): ProductInfo {
  const purchased = user ? piecesOrdered(shop, offer, user) : 0
  // A visitor, or a user with no address, sees the freight to the mall's address.
  const address = (user && addressFor(shop, user)) ?? shop.mall.address
  return {
    pro_id: goods.id,
    yprice: money(cheapestSku(goods).price),
    num: left,
    secStatus: status,
    max_num: offer.quantity,
    buy_num: offer.limit,
    purchased,
    buyNum: offer.barred ? -1 : Math.max(offer.limit - purchased, 0),
    remainingTime,
    lefttime: status === SEC_STATUS.ended ? 0 : undefined,
    freight_name: templateOf(shop, goods)?.name ?? '包邮',
    freight: money(freightFor(shop, [goods], address)),
  }
}

export const secIdIn = (product: string | undefined) => (product ? productFields(product).sec_id : undefined)

/** What a `product` text buys of its sale. Refuses what lies outside the sale's time, stock or limit. */
export function flashPurchase(context: Context, product: string | undefined, type?: string) {
  const { shop } = context
  const item = directPurchase(shop, product)
  const sale = saleOf(shop, secIdIn(product), item.goods, type)
  const { offer, status, left } = sale
  if (status === SEC_STATUS.toCome) refuse('活动未开始')
  if (status === SEC_STATUS.ended) refuse('活动已结束')
  // This covers a sold-out sale too, as `left` is 0 then.
  if (item.quantity > left) refuse('库存不足')
  if (offer.barred) refuse('您暂不能购买该商品')
  if (piecesOrdered(shop, offer, signedIn(context)) + item.quantity > offer.limit) refuse(`每人限购${offer.limit}件`)
  return { sale, item: { ...item, price: item.sku.price - reductionOf(sale) } }
}
