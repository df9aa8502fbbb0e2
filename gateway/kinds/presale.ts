// With a deposit, one order is paid twice, and stays unpaid in between.
import type { Cents, Order, OrderMarks, Shop } from '../records'
import { STATUS } from '../records/orders'
import { inYuan, money, refuse } from '../handlers'
import { dateTime, HOUR, MINUTE, now } from '../rules/clock'
import { defineOrderKind } from '../rules/orderKinds'
import { dueOf, paidOf } from '../rules/orders'
import { detailView } from '../rules/orderViews'
import { checkPresale, INSTRUCTIONS, presaleMarks } from '../rules/presales'
import { directPurchase } from '../rules/purchase'

/** Discounts come off the balance first. */
const depositOf = ({ marks, total }: { marks?: OrderMarks; total: Cents }) =>
  Math.min(marks?.presale?.deposit ?? 0, total)

/**
 * Something has been paid but the order does not count as paid: the deposit is in and the balance
 * is open.
 */
const owesBalance = (order: Order) => order.payments.length > 0 && !order.paidAt

/**
 * Before the first payment the order closes after `orderFailure` minutes or at the presale's end,
 * whichever is earlier. Once the deposit is in, only `balanceUntil` counts, and without one the
 * order stays open.
 */
function closesAt({ mall }: Shop, order: Order) {
  const { balanceUntil = Infinity, closesAt: end = Infinity } = order.marks.presale ?? {}
  return owesBalance(order) ? balanceUntil : Math.min(order.createdAt + mall.orderFailure * MINUTE, end)
}

/**
 * Without a deposit there is no second payment, so no dates are given.
 */
function windowOf(order: Order) {
  const { deposit, balanceFrom = 0, balanceUntil = 0 } = order.marks.presale ?? {}
  if (!deposit) return { sellType: 2 }
  return {
    sellType: 1,
    deposit: money(depositOf(order)),
    startTime: dateTime(balanceFrom),
    endTime: dateTime(balanceUntil),
  }
}

defineOrderKind({
  type: 'PS',
  basket({ product }, { shop }) {
    const item = directPurchase(shop, product)
    checkPresale(shop, item)
    return { items: [item], marks: presaleMarks(item.goods, item.quantity) }
  },
  coupons: 'pickers',
  settlement(_shop, { basket: { marks }, total }) {
    // The deposit is capped at the total: 5000 of 12000 leaves 7000 as balance, but with a total
    // of 4000 the deposit is 4000 and the balance 0.
    const deposit = depositOf({ marks, total })
    if (!deposit) return { sellMap: { ...INSTRUCTIONS, sellType: 2 } }
    const parts = { deposit: inYuan(deposit), balance: inYuan(total - deposit) }
    return { total: inYuan(deposit), sellMap: { ...INSTRUCTIONS, sellType: 1, ...parts } }
  },
  // With a total of 12000 and a deposit of 5000, the first payment is 5000 and the next 7000. A
  // deposit of 0 falls through to the whole total.
  due: (_shop, order) => (!order.payments.length && depositOf(order)) || order.total - paidOf(order),
  // Only the balance has to wait; the deposit passes at once.
  checkPayment(shop, order) {
    if (owesBalance(order) && now(shop) < (order.marks.presale?.balanceFrom ?? 0)) refuse('尾款支付尚未开始')
  },
  closesAt,
  // Keeps back what was paid when the balance is still owed, unless the store itself closed the
  // order.
  forfeit: (_shop, order) => (owesBalance(order) && order.closedBy !== 'store' ? paidOf(order) : 0),
  row: (shop, order) => ({
    ...windowOf(order),
    ...(order.status === STATUS.unpaid && { z_price: inYuan(dueOf(shop, order)) }),
    deliveryTime: order.marks.presale?.shipsInDays ?? 0,
    balance: inYuan(order.total - depositOf(order) - order.freight),
    z_freight: inYuan(order.freight),
  }),
  // `order_failure` changes its unit with the request: two hours are 2 for type PS and 120 for any
  // other.
  detail(shop, order, { type }) {
    const timeToPay = closesAt(shop, order) - order.createdAt
    if (type !== 'PS') return { order_failure: timeToPay / MINUTE }
    const groups = detailView(shop, order).list ?? []
    return {
      order_failure: timeToPay / HOUR,
      sellInfo: { ...windowOf(order), total: inYuan(order.paidAt ? 0 : order.total - depositOf(order)) },
      list: groups.flatMap(({ list = [], logo, ...store }) =>
        list.map((line) => ({ ...store, shop_logo: logo, ...line })),
      ),
    }
  },
})
