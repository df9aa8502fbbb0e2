/*
 * Turns a table of short seeds into the tea store's orders, with their shipments, sale entries and
 * after-sale requests. Each row goes through seedOrder first, which prices it and sets the times
 * and status of its stage; the loop then adjusts the order that comes back. The steps build on one
 * another: requests read the times, and the last check looks at the lines that the requests have
 * left.
 */
import type { Shop } from '../records'
import type { Kind, Progress } from '../records/afterSales'
import { STATUS } from '../records/orders'
import { DAY, HOUR, MINUTE } from '../rules/clock'
import { addShipment } from '../rules/fulfilment'
import { keptLines } from '../rules/orders'
import { seedAfterSale } from './afterSales'
import { seedOrder, type OrderSeed } from './seedOrder'

type Seed = Omit<OrderSeed, 'userId'> & {
  /**
   * Replaces the status that the stage would give, as for a group that is still forming or has
   * failed.
   */
  status?: number
  /**
   * Ships one line of a paid order and leaves its status alone.
   */
  firstLineShipped?: boolean
  /** For its lines, in their order. */
  requests?: [Kind, Progress][]
}

// prettier-ignore
const ORDERS: Seed[] = [
  { stage: 'unpaid', age: 2 * MINUTE, items: [2101] },
  { stage: 'paid', age: 4 * MINUTE, items: [201, 1301, 2201], remarks: '请在工作日送达' },
  { stage: 'paid', age: 3 * HOUR, items: [5201], pickupStoreId: 1 },
  { stage: 'paid', age: DAY, items: [301, 1301], firstLineShipped: true, memberRate: 0.9, reduction: true },
  { stage: 'paid', age: 1.1 * DAY, items: [{ skuId: 2201, price: 9900, points: 500 }], type: 'IN' },
  { stage: 'paid', age: 1.2 * DAY, items: [2101], requests: [[2, 0]] },
  { stage: 'paid', age: 1.3 * DAY, items: [201], type: 'PT', status: STATUS.groupForming },
  { stage: 'paid', age: 2 * DAY, items: [201], type: 'PP', marks: { platformCampaignId: 7 } },
  { stage: 'paid', age: 2.1 * DAY, items: [2201], type: 'PM', marks: { platformCampaignId: 8 } },
  { stage: 'paid', age: 2.2 * DAY, items: [2101], type: 'MS', requests: [[2, 0]] },
  { stage: 'shipped', age: 2.5 * DAY, items: [{ skuId: 1301, quantity: 6 }] },
  { stage: 'closed', age: 3 * DAY, items: [301] },
  { stage: 'closed', age: 4 * DAY, items: [201], type: 'PT', status: STATUS.groupFailed },
  { stage: 'received', age: 5 * DAY, items: [201, 2101], requests: [[1, 0], [3, 0]] },
  { stage: 'received', age: 6 * DAY, items: [301], requests: [[1, 3]] },
  { stage: 'received', age: 7 * DAY, items: [5301, 2201], requests: [[3, 3]] },
  { stage: 'received', age: 8 * DAY, items: [2201], type: 'PT', requests: [[1, 3]] },
  { stage: 'received', age: 9 * DAY, items: [1301], requests: [[1, 5]] },
  { stage: 'received', age: 10 * DAY, items: [201, 2101, 2201], requests: [[2, 9], [2, 8]] },
  { stage: 'received', age: 11 * DAY, items: [2101], type: 'MS' },
]

/**
 * Ids from createUsers, taken in turn: rows 0, 1, 2 go to 5, 6, 7 and row 3 to 5 again. An id
 * without a user makes seedOrder throw.
 */
const BUYERS = [5, 6, 7]

/** What the tea store's merchant has to attend to. */
export function seedStoreOrders(shop: Shop) {
  ORDERS.forEach(({ status, firstLineShipped, requests = [], ...seed }, at) => {
    const order = seedOrder(shop, { ...seed, userId: BUYERS[at % BUYERS.length] ?? 0 })
    order.status = status ?? order.status
    const [first] = order.lines
    // The inner assignment dates the line and hands the same time to the shipment. The order's age
    // must exceed an hour, or this lies in the future.
    if (first && firstLineShipped) addShipment(order, [first], (first.shippedAt = order.createdAt + HOUR))
    // Only a received order counts as a sale. The entry has the full total, whatever requests
    // follow.
    if (order.receivedAt)
      shop.walletLedger.push({ storeId: 1, kind: 'sale', amount: order.total, at: order.receivedAt, sNo: order.sNo })

    for (const [position, line] of order.lines.entries()) {
      const [kind, progress] = requests[position] ?? []
      // Lines beyond the end of the requests have none. Progress 0 is a real value, so it is
      // compared with undefined and not tested for truth.
      if (!kind || progress === undefined) continue
      const reason = order.receivedAt ? '收到时包装已经破损。' : '拍错了规格。'
      const refusal = progress === 5 || progress === 8 ? '商品已开封，影响再次销售' : undefined
      seedAfterSale(shop, order, line, { kind, progress, reason, refusal, pictures: [line.picture] })
    }
    // Comes after all requests, since these decide which lines are kept.
    if (!keptLines(order).length) order.status = STATUS.closed
  })
}
