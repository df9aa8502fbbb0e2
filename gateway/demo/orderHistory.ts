/*
 * Seeds the past orders of user 1, one for each situation the demo has to show, and keeps them by
 * name for each shop. Every row goes through seedOrder, and its extra fields are then laid over
 * the result. Other seeds fetch an order by name through demoOrder, so seedOrderHistory must have
 * run on that shop first.
 */
import { perShop, refuse } from '../handlers'
import type { Shop } from '../records'
import { STATUS, type Order } from '../records/orders'
import { yuan } from '../records/values'
import { DAY, HOUR, MINUTE } from '../rules/clock'
import { addShipment } from '../rules/fulfilment'
import { seedOrder, type OrderSeed } from './seedOrder'

/** `rest` is what the record has besides. */
type PastOrder = Omit<OrderSeed, 'userId'> & { rest?: Partial<Order> }

/**
 * Rows may also list a bare skuId, where neither quantity nor price is set by hand.
 */
const two = (skuId: number) => ({ skuId, quantity: 2 })

/**
 * Gives a single line an explicit price in yuan, used for groups, bargains, auctions and flash
 * sales, where the row states the price paid.
 */
const at = (skuId: number, price: number) => [{ skuId, price: yuan(price) }]

// prettier-ignore
const HISTORY = {
  unpaid: { stage: 'unpaid', age: 2 * MINUTE, items: [two(2402)] },
  /** Of two stores. */
  toShip: { stage: 'paid', age: 3 * HOUR, items: [2301, two(2601)], remarks: '请开具企业发票' },
  shipped: { stage: 'shipped', age: 30 * HOUR, items: [two(4101)], method: 'wallet_pay' },
  /** Two waybills, the store's courier and a self-service entry. */
  parcels: { stage: 'shipped', age: 2 * DAY, items: [two(901), 1801, 3601, 4801] },
  toCollect: { stage: 'paid', age: 2.2 * DAY, items: [two(5201)], pickupStoreId: 1 },
  /** Of one store, and not reviewed yet. */
  received: { stage: 'received', age: 4 * DAY, items: [3001, two(3101)], method: 'alipay' },
  cancelled: { stage: 'closed', age: 4.2 * DAY, items: [two(1901)] },
  gift: { stage: 'paid', age: 4.4 * DAY, items: [5401], reduction: true, rest: { reminded: true } },
  virtual: { stage: 'received', age: 4.6 * DAY, items: [4901], type: 'VI' },
  collected: { stage: 'received', age: 4.8 * DAY, items: [5201], pickupStoreId: 1 },
  crossBorder: { stage: 'paid', age: 5 * DAY, items: [5001] },
  inCustoms: { stage: 'shipped', age: 5.2 * DAY, items: [two(5001)], rest: { customs: 'waiting' } },
  cleared: { stage: 'shipped', age: 5.4 * DAY, items: [5101], rest: { customs: 'cleared' } },
  customsFailed: { stage: 'shipped', age: 5.6 * DAY, items: [5001], rest: { customs: 'failed' } },
  timedOut: { stage: 'closed', age: 6 * DAY, items: [2901], rest: { status: 6, closedBy: 'time' } },
  succeeded: { stage: 'received', age: 20 * DAY, items: [3901], rest: { status: 8 } },
  complete: { stage: 'received', age: 40 * DAY, items: [3301], rest: { status: 12 } },

  groupForming: { stage: 'paid', age: 7 * DAY, items: at(2701, 48.6), type: 'PT', rest: { status: STATUS.groupForming } },
  groupRefunding: { stage: 'paid', age: 8 * DAY, items: at(3201, 35.88), type: 'PP', rest: { status: 10 } },
  groupFailed: { stage: 'paid', age: 9 * DAY, items: at(3201, 35.88), type: 'PT', rest: { status: STATUS.groupFailed } },
  bargain: { stage: 'received', age: 10 * DAY, items: at(4001, 129), type: 'KJ' },
  auction: { stage: 'received', age: 11 * DAY, items: at(4702, 960), type: 'JP' },
  flashSale: { stage: 'received', age: 12 * DAY, items: at(1501, 9), type: 'MS', marks: { flashOfferId: 1 } },
  distribution: { stage: 'received', age: 14 * DAY, items: [2201], type: 'FX' },
  presale: { stage: 'paid', age: 15 * DAY, items: [2101], type: 'PS' },
} satisfies Record<string, PastOrder>

/**
 * The table is checked with satisfies and not annotated, which keeps its literal keys; this union
 * therefore grows with the table, and a misspelt order name fails to compile.
 */
export type DemoOrder = keyof typeof HISTORY

/**
 * Filled by seedOrderHistory. Until then the record is empty and demoOrder refuses the name.
 */
const seeded = perShop((): Record<string, Order> => ({}))

/** One of the orders with which `demo` starts. */
export const demoOrder = (shop: Shop, name: DemoOrder): Order => seeded(shop)[name] ?? refuse('订单不存在')

/**
 * Replaces the order's shipments with four, one line in each, and so relies on the row having
 * exactly four items. A fifth item would be left without a shipment.
 */
function splitUp(order: Order) {
  const { shippedAt = 0, lines } = order
  order.shipments = []
  addShipment(order, lines.slice(0, 1), shippedAt)
  // This waybill leaves 30 hours after the other three, so the parcels differ in progress.
  addShipment(order, lines.slice(1, 2), shippedAt + 30 * HOUR)
  addShipment(order, lines.slice(2, 3), shippedAt, { by: 'courier', name: '何师傅', phone: '13800138020' })
  addShipment(order, lines.slice(3, 4), shippedAt, { by: 'selfService', company: '同城快运', number: 'TC20480017' })
}

export function seedOrderHistory(shop: Shop) {
  // rest is taken out before seeding because seedOrder does not accept it, and it is applied last
  // so that it can override what the stage set: timedOut is seeded as closed and then given status
  // 6. A row without rest is unaffected, since Object.assign skips undefined.
  for (const [name, { rest, ...seed }] of Object.entries<PastOrder>(HISTORY))
    seeded(shop)[name] = Object.assign(seedOrder(shop, { userId: 1, ...seed }), rest)
  // Must follow the loop, which is what registers the order under its name.
  splitUp(demoOrder(shop, 'parcels'))
}
