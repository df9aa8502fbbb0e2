/*
 * Seeds the two kinds of group buying, PT and PP: the items on offer, then groups that are
 * forming, failed or complete. An order and its group refer to each other, and `enterGroup` writes
 * both sides so that they agree. Some orders are made here and others come from the order history,
 * which must be seeded first.
 */
import { nextId } from '../handlers'
import { groupBuys } from '../kinds/groups'
import type { Order, Shop } from '../records'
import { GROUP, type Group, type GroupItem } from '../records/groups'
import { STATUS } from '../records/orders'
import { DAY, HOUR, MINUTE, now } from '../rules/clock'
import { findGoods } from '../rules/views'
import { demoOrder } from './orderHistory'
import { seedOrder } from './seedOrder'

/** Days from now; running when absent. */
type ItemSeed = [goodsId: number, levels: GroupItem['levels'], days?: [from: number, to: number]]

/**
 * The keys of `levels` are group sizes, and the groups below use sizes listed here: 3 for goods 5
 * and 2 for goods 19.
 */
const ITEMS: Record<GroupItem['type'], ItemSeed[]> = {
  PT: [
    [1, { 2: 85, 4: 75 }],
    [4, { 2: 80 }],
    [5, { 3: 80 }],
    [25, { 5: 70 }],
    [27, { 3: 75 }],
    [32, { 3: 78 }],
    [19, { 2: 90 }],
    [14, { 2: 80 }, [-9, -1]],
    [35, { 2: 80 }],
    [11, { 3: 80 }, [1.2, 8]],
    [17, { 2: 85 }, [3, 10]],
  ],
  PP: [
    [30, { 2: 80, 5: 70 }],
    [32, { 3: 78 }],
    [42, { 2: 85 }],
    [44, { 3: 80 }],
    [38, { 5: 70 }, [2, 9]],
  ],
}

const WITHDRAWN_GOODS = 35

/**
 * Goods 5 in a PT group gives PT1005. Goods 32 is offered in both kinds, and the type keeps its
 * two numbers apart.
 */
export const activityNoOf = (type: string, goodsId: number) => `${type}${1000 + goodsId}`

/**
 * The first order opens the group and the others join it. The activity number is taken from that
 * first order alone, so all must be of one type and for one goods. A negative `left` puts the end
 * in the past.
 */
function enterGroup(shop: Shop, orders: Order[], size: number, status: Group['status'], left: number) {
  const { groups } = groupBuys(shop)
  const id = nextId(groups)
  const activityNo = activityNoOf(orders[0]?.type ?? '', orders[0]?.lines[0]?.goodsId ?? 0)
  orders.forEach((order, at) => (order.marks.group = { activityNo, size, id, joins: at > 0 }))
  groups.push({ id, activityNo, size, orderIds: orders.map((order) => order.id), endsAt: now(shop) + left, status })
}

export function seedGroups(shop: Shop) {
  for (const type of ['PT', 'PP'] as const) {
    // Without days an item runs from 60 days ago until 20 days ahead. One that has not started has
    // sold nothing, and the others begin with a quarter of the goods' sales.
    const items = ITEMS[type].map(([goodsId, levels, [from, to] = [-60, 20]], at) => ({
      id: at + 1,
      type,
      activityNo: activityNoOf(type, goodsId),
      goodsId,
      levels,
      startsAt: now(shop) + from * DAY,
      endsAt: now(shop) + to * DAY,
      withdrawn: goodsId === WITHDRAWN_GOODS,
      soldBefore: from > 0 ? 0 : Math.floor(findGoods(shop, goodsId).sold / 4),
    }))
    groupBuys(shop).items.push(...items)
  }

  const seat = (userId: number, skuId: number, price: number, age: number, type = 'PT') => {
    const order = seedOrder(shop, { userId, items: [{ skuId, price }], age, stage: 'paid', type })
    // `seedOrder` leaves a paid order, whose status would not show that the group still lacks
    // members.
    order.status = STATUS.groupForming
    return order
  }
  for (const [at, userId] of [5, 6, 7, 4, 5, 6].entries()) {
    const age = (at + 1) * HOUR
    // A group lasts one day from its opening: one opened 3 hours ago has 21 hours left.
    enterGroup(shop, [seat(userId, 501, 5520, age)], 3, GROUP.forming, DAY - age)
  }
  enterGroup(shop, [seat(7, 3001, 3992, HOUR, 'PP')], 2, GROUP.forming, 23 * HOUR)
  enterGroup(shop, [seat(6, 3201, 3588, HOUR)], 3, GROUP.forming, 23 * HOUR)

  enterGroup(shop, [demoOrder(shop, 'groupForming')], 3, GROUP.forming, 4 * DAY)
  enterGroup(shop, [demoOrder(shop, 'groupRefunding')], 3, GROUP.failed, -7 * DAY)
  const failed = demoOrder(shop, 'groupFailed')
  failed.closedAt = failed.createdAt + DAY
  enterGroup(shop, [failed], 3, GROUP.failed, -8 * DAY)

  const complete = [1, 5].map((userId) => seat(userId, 1901, 8010, 50 * DAY))
  // `seat` marked both orders as forming, so a full group has to move them on itself.
  for (const order of complete) order.status = STATUS.toShip
  enterGroup(shop, complete, 2, GROUP.succeeded, -49 * DAY)

  const items = [{ skuId: 4401, price: 6880 }]
  // The order is unpaid, so its mark has no group id and no group is added for it.
  const marks = { group: { activityNo: activityNoOf('PP', 44), size: 3 } }
  seedOrder(shop, { userId: 1, items, age: 12 * MINUTE, stage: 'unpaid', type: 'PP', marks })
}
