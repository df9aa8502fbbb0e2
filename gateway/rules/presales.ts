import type { SellGoodInfo } from '@/api/presale'
import type { Cents, Goods, Instant, OrderMarks, Shop } from '../records'
import type { Presale } from '../records/presales'
import { paragraphs } from '../records/values'
import { money, refuse, sum } from '../handlers'
import { dateTime, DAY, MINUTE, now, startOfDay } from './clock'
import type { Item } from './orderKinds'

declare module '../records/orders' {
  interface OrderMarks {
    /** The terms under which it was ordered. `deposit` is that of all its pieces. */
    presale?: { deposit: Cents; closesAt: Instant; balanceFrom: Instant; balanceUntil: Instant; shipsInDays: number }
  }
}

export const INSTRUCTIONS = {
  depositDesc: paragraphs(
    '支付订金后，请在规定时间内付清尾款，商家按约定时间发货。',
    '逾期未付尾款或取消订单，订金不予退还。',
  ),
  balanceDesc: paragraphs('本商品需全款预订，商家按约定时间发货。', '发货前可随时申请退款。'),
}

const termsOf = (goods: Goods): Presale => goods.presale ?? refuse('预售商品不存在')

export function presaleMarks(goods: Goods, pieces: number): OrderMarks {
  const { deposit, closesAt, balanceFrom, shipsInDays } = termsOf(goods)
  const balanceUntil = startOfDay(balanceFrom) + DAY - MINUTE
  return { presale: { deposit: deposit * pieces, closesAt, balanceFrom, balanceUntil, shipsInDays } }
}

function piecesLeft(shop: Shop, goods: Goods) {
  const lines = shop.orders.flatMap((order) => (order.type === 'PS' && !order.closedAt ? order.lines : []))
  return termsOf(goods).quantity - sum(lines, ({ goodsId, quantity }) => (goodsId === goods.id ? quantity : 0))
}

export function checkPresale(shop: Shop, { goods, quantity }: Item) {
  const { opensAt, closesAt } = termsOf(goods)
  if (now(shop) < opensAt) refuse('预售未开始')
  if (now(shop) > closesAt) refuse('预售已结束')
  if (quantity > piecesLeft(shop, goods)) refuse('库存不足')
}

export function sellGoodInfo(shop: Shop, goods: Goods): SellGoodInfo {
  const { deposit, opensAt, closesAt, balanceFrom, quantity, shipsInDays } = termsOf(goods)
  const common = { ...INSTRUCTIONS, sellNum: quantity, surplusNum: piecesLeft(shop, goods), deliveryTime: shipsInDays }
  if (!deposit) return { ...common, sellType: 2, endTime: dateTime(closesAt) }
  const times = { depositStart: dateTime(opensAt), depositEnd: dateTime(closesAt), startTime: dateTime(balanceFrom) }
  return { ...common, sellType: 1, deposit: money(deposit), ...times }
}
