/*
 * Puts goods on presale and seeds orders of user 1 at various points of a presale, from an unpaid
 * one to after-sale cases. Goods get their terms first, because each order copies its presale
 * marks from the goods it buys. The order history must already be seeded, since its presale order
 * receives its marks here.
 */
import type { Shop } from '../records'
import { KIND, PROGRESS, type Kind, type Progress } from '../records/afterSales'
import type { Presale } from '../records/presales'
import { yuan } from '../records/values'
import { DAY, MINUTE, now, startOfDay } from '../rules/clock'
import { presaleMarks } from '../rules/presales'
import { findGoods } from '../rules/views'
import { seedAfterSale } from './afterSales'
import { goods, sizes } from './goods'
import { demoOrder } from './orderHistory'
import { seedOrder, type OrderSeed } from './seedOrder'

/** The id of presale goods in each state. */
export const PRESALES = { deposit: 21, depositToCome: 141, depositOver: 142, full: 143, fullOver: 144 } as const

/**
 * Price and deposit are in yuan, and a deposit of 0 means the goods are paid in full at once. A
 * negative opensInDays lies in the past.
 */
type Row = [
  id: number,
  picture: string,
  title: string,
  place: [number, number],
  price: number,
  deposit: number,
  opensInDays: number,
]

// prettier-ignore
const GOODS: Row[] = [
  [141, 'tea-cake', '冰岛古树生普 春茶头采 357g', [10, 11], 468, 100, 2],
  [142, 'wine-jar', '冬酿原浆黄酒 封坛预订 5L', [10, 13], 328, 60, -9],
  [143, 'oranges', '高山晚熟血橙 树上挂果 5kg', [8, 23], 69.9, 0, -2],
  [144, 'apples', '冰糖心苹果 霜降后采 5kg', [8, 23], 59, 0, -9],
  [145, 'suitcase', '远汀前开盖登机箱 新款首发', [11, 72], 599, 80, -1],
  [146, 'pen', '墨川大漆钢笔 手工限量款', [9, 31], 680, 120, -3],
  [147, 'fan', '苏工檀香折扇 名家手绘', [9, 82], 360, 50, -2],
  [148, 'honey', '椴树雪蜜 当季新蜜 500g', [8, 22], 88, 0, -1],
  [149, 'plum-wine', '桂花米酿 秋酿新酒 500ml', [10, 13], 46, 0, -3],
  [150, 'cushion', '手织蓝染靠垫 45×45cm', [7, 41], 128, 20, -1],
  [151, 'umbrella', '竹柄晴雨伞 十二骨 新款', [11, 71], 108, 0, -2],
]

/**
 * Orders are taken for seven days, and the balance falls due a day after closing. With opensInDays
 * at -9, the sale closed two days before today began and the balance opened one day before.
 */
function terms(shop: Shop, deposit: number, opensInDays: number, shipsInDays: number): Presale {
  const opensAt = startOfDay(now(shop)) + opensInDays * DAY
  const times = { opensAt, closesAt: opensAt + 7 * DAY, balanceFrom: opensAt + 8 * DAY }
  return { deposit: yuan(deposit), ...times, quantity: 100, shipsInDays }
}

function seedPresaleOrder(shop: Shop, goodsId: number, stage: OrderSeed['stage'], age: number) {
  const marks = presaleMarks(findGoods(shop, goodsId), 1)
  // Picks the first sku of the goods by the goodsId * 100 + 1 scheme, so goods 143 gives 14301.
  return seedOrder(shop, { userId: 1, type: 'PS', items: [goodsId * 100 + 1], stage, age, marks })
}

/**
 * The stage stays unpaid although a payment is recorded, because only the deposit has been paid
 * and the balance is still owed.
 */
function seedPaidDeposit(shop: Shop, goodsId: number, age: number) {
  const order = seedPresaleOrder(shop, goodsId, 'unpaid', age)
  order.payments.push({ method: 'app_wechat', amount: order.marks.presale?.deposit ?? 0, at: order.createdAt })
  return order
}

const AFTER_SALES: [goodsId: number, kind: Kind, progress: Progress, refusal?: string][] = [
  [145, KIND.refundOnly, PROGRESS.applied],
  [146, KIND.returnAndRefund, PROGRESS.approved],
  [147, KIND.returnAndRefund, PROGRESS.sentBack],
  [150, KIND.exchange, PROGRESS.replaced],
  [151, KIND.exchange, PROGRESS.goodsRefused, '寄回的商品有使用痕迹'],
]

export function seedPresales(shop: Shop) {
  findGoods(shop, PRESALES.deposit).presale = terms(shop, 50, -2, 15)
  for (const [id, picture, title, place, price, deposit, opensInDays] of GOODS) {
    // Deposit goods ship in 7 days. The rest vary by id: 143 ships in 3 days, 144 in 0.
    const rest = { presale: terms(shop, deposit, opensInDays, deposit ? 7 : id % 4), unlisted: true }
    shop.goods.push(
      goods(id, picture, title, '按订单备货，到期即发', place, '预售', sizes('规格', { 标准装: price }), rest),
    )
  }

  // The history order buys sku 2101, which belongs to goods 21, so it takes the marks of the goods
  // given terms at the top.
  demoOrder(shop, 'presale').marks = presaleMarks(findGoods(shop, PRESALES.deposit), 1)
  seedPresaleOrder(shop, PRESALES.full, 'unpaid', 5 * MINUTE)
  seedPaidDeposit(shop, 145, 6.1 * DAY)
  const { presale: due } = seedPaidDeposit(shop, PRESALES.depositOver, 6.2 * DAY).marks
  // Moves this order's balance window so that it is open now: it began a day ago and has two days
  // to run.
  if (due) Object.assign(due, { balanceFrom: now(shop) - DAY, balanceUntil: now(shop) + 2 * DAY })
  seedPresaleOrder(shop, 148, 'shipped', 6.5 * DAY)
  seedPresaleOrder(shop, PRESALES.fullOver, 'received', 8.5 * DAY)

  AFTER_SALES.forEach(([goodsId, kind, progress, refusal], at) => {
    // Ages run from 50 to 54 days, so no two of these orders share a creation time.
    const order = seedPresaleOrder(shop, goodsId, 'received', (50 + at) * DAY)
    for (const line of order.lines)
      seedAfterSale(shop, order, line, { kind, progress, refusal, reason: '与预期不符。' })
  })
}
