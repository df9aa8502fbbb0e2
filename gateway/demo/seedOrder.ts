import type { Shop } from '../records'
import { STATUS, type Order, type PayMethod } from '../records/orders'
import type { Cents } from '../records/values'
import { findSku } from '../rules/carts'
import { asOf, HOUR, MINUTE, now } from '../rules/clock'
import { addShipment } from '../rules/fulfilment'
import type { Basket } from '../rules/orderKinds'
import { enterOrder, statusWhenPaid } from '../rules/orders'
import { priceBasket } from '../rules/pricing'
import { demoUser } from './users'

export interface OrderSeed extends Omit<Basket, 'items' | 'cartLines'> {
  userId: number
  /** SKU ids, or what differs from one piece at the SKU's own price. */
  items: (number | { skuId: number; quantity?: number; price?: Cents; points?: number })[]
  /** Milliseconds since it was created. */
  age: number
  /** Each stage has the times of those before it. "closed" was never paid. */
  stage: 'unpaid' | 'closed' | 'paid' | 'shipped' | 'received'
  type?: string
  method?: PayMethod
  pickupStoreId?: number
  /** Takes the full reduction, and its gift, where the goods earn it. */
  reduction?: boolean
  remarks?: string
}

/**
 * Enters an order of the past, priced like any other. The demo's stock, balances and coupons are those after it,
 * so it takes nothing and calls no step of its kind. Change the record that it returns for all else.
 */
export function seedOrder(shop: Shop, seed: OrderSeed): Order {
  const { userId, age, stage, type = 'GM', method = 'app_wechat', pickupStoreId = 0, reduction, remarks = '' } = seed
  const user = demoUser(shop, userId)
  const items = seed.items.map((item) => {
    const { skuId, ...figures } = typeof item === 'number' ? { skuId: item } : item
    return { ...findSku(shop, skuId), quantity: 1, ...figures }
  })
  const stores = new Set(items.map(({ goods }) => goods.storeId))
  const fields = {
    shop_address_id: String(pickupStoreId),
    coupon_id: `${'0,'.repeat(stores.size)}${reduction ? `${shop.reductions[0]?.id},subtraction` : 0}`,
  }
  const quote = priceBasket(shop, user, { type, coupons: 'pickers' }, { ...seed, items }, fields)
  const order = asOf(shop, now(shop) - age, () => enterOrder(shop, quote, [remarks]))
  if (!quote.virtual) order.consignee ??= { name: user.name, tel: user.mobile, ...shop.mall.address }
  const after = (ms: number, shareOfAge: number) => order.createdAt + Math.min(ms, Math.floor(age * shareOfAge))

  if (stage === 'unpaid') return order
  if (stage === 'closed') {
    const closedAt = after(10 * MINUTE, 0.1)
    return Object.assign(order, { status: STATUS.closed, closedAt, closedBy: 'buyer' } satisfies Partial<Order>)
  }
  order.paidAt = after(MINUTE, 0.1)
  order.payments.push({ method, amount: order.total, at: order.paidAt })
  order.status = statusWhenPaid(order)
  if (stage === 'paid') return order
  if (!order.pickup) for (const each of [order, ...order.lines]) each.shippedAt = after(5 * HOUR, 0.4)
  if (order.shippedAt && order.consignee) addShipment(order, order.lines, order.shippedAt)
  order.status = STATUS.toReceive
  if (stage === 'shipped') return order
  order.receivedAt = after(50 * HOUR, 0.8)
  order.status = STATUS.completed
  return order
}
