// A group is opened by its first payment and completed by its last; when its time is up, all are paid back.
import type { Cents, Goods, Order, Shop, Sku, User } from '../records'
import { GROUP, type Group, type GroupItem } from '../records/groups'
import { STATUS } from '../records/orders'
import { byId, money, nextId, perShop, refuse, signedIn, type Context } from '../handlers'
import { asOf, dateTime, DAY, now, timed } from '../rules/clock'
import { defineOrderKind } from '../rules/orderKinds'
import { closeOrder, statusWhenPaid } from '../rules/orders'
import type { WireFields } from '../rules/payments'
import { directPurchase, productFields } from '../rules/purchase'
import { findGoods, stockOf } from '../rules/views'

declare module '../records/orders' {
  interface OrderMarks {
    /** An order that opens a group has no `id` until it is paid. */
    group?: { activityNo: string; size: number; id?: number; joins?: boolean }
  }
}

export const groupBuys = perShop(() => ({ items: [] as GroupItem[], groups: [] as Group[] }))

/** For one buyer: the forming groups at a time, and how many of one item may be opened and joined. */
export const GROUP_LIMITS = { atOnce: 3, opened: 5, joined: 5 }

export const ITEM = { running: 1, soldOut: 2, ended: 3, upcoming: 4 } as const

/**
 * Without a type an item of either kind matches.
 */
export const itemOf = (shop: Shop, activityNo: unknown, type?: string): GroupItem =>
  groupBuys(shop).items.find((item) => item.activityNo === activityNo && (!type || item.type === type)) ??
  refuse('拼团活动不存在')

export const goodsOfItem = (shop: Shop, item: GroupItem): Goods => findGoods(shop, item.goodsId)

/**
 * The times are checked before the stock, so an ended item without stock reads as ended. The start
 * belongs to the running time, the end no longer does.
 */
export function itemStatus(shop: Shop, item: GroupItem) {
  if (item.startsAt > now(shop)) return ITEM.upcoming
  if (item.endsAt <= now(shop)) return ITEM.ended
  return stockOf(goodsOfItem(shop, item)) ? ITEM.running : ITEM.soldOut
}

/**
 * A level is a percentage of the SKU's price: 1999 cents at level 80 give 1599.2, rounded to 1599.
 * A size without a level is refused.
 */
export const groupPrice = (item: GroupItem, sku: Sku, size: number): Cents =>
  Math.round((sku.price * (item.levels[size] ?? refuse('请选择正确的拼团人数'))) / 100)

export const groupOf = (shop: Shop, order: Order) => byId(groupBuys(shop).groups, order.marks.group?.id)

/**
 * An id whose order is not found is dropped, so there may be fewer seats than `orderIds`.
 */
export const seatsOf = (shop: Shop, group: Group) => group.orderIds.flatMap((id) => byId(shop.orders, id) ?? [])

export const codeOf = (group: Group) => `KT${group.id}`

export const formingOrders = (shop: Shop, user: User) =>
  shop.orders.filter(({ userId, status }) => userId === user.id && status === STATUS.groupForming)

/**
 * Only paid orders for the same item count, even if closed since. Opened and joined ones are
 * counted apart, and a mark without `joins` counts as opened.
 */
export function mayTakePart(shop: Shop, user: User | undefined, item: GroupItem, joins: boolean) {
  const own = shop.orders.filter(
    ({ userId, paidAt, marks: { group } }) =>
      userId === user?.id && paidAt && group?.activityNo === item.activityNo && !!group.joins === joins,
  )
  return own.length < (joins ? GROUP_LIMITS.joined : GROUP_LIMITS.opened)
}

/** What a group's poster has in place of the goods' own price and link. */
export function groupPoster({ shop, origin }: Context, { type, sNo }: WireFields) {
  if (type !== 'pt_end' && type !== 'pp_end') return undefined
  const order = shop.orders.find((each) => each.sNo === sNo && each.marks.group) ?? refuse('该团不存在')
  const link = `${origin}/#/pagesA/group/group_end?sNo=${sNo}&friend=true${type === 'pp_end' ? '&a_type=1' : ''}`
  return { headline: `￥${money(order.lines[0]?.price ?? 0)}`, link }
}

/**
 * Runs when the basket is made and again before payment, because the group may fill up or run out
 * of time in between.
 */
function checkSeat(shop: Shop, group: Group, userId: number) {
  if (group.status !== GROUP.forming) refuse('该团已结束')
  if (seatsOf(shop, group).some((order) => order.userId === userId)) refuse('您已参加该团')
}

/**
 * Runs once an order is paid. With size 2, the opener's payment creates the group and makes `push`
 * return 1, so the order waits; the second payment makes it return 2, the group succeeds and both
 * orders move on together.
 */
function takeSeat(shop: Shop, order: Order) {
  const mark = order.marks.group
  if (!mark) return
  const { groups } = groupBuys(shop)
  const { activityNo, size } = mark
  // The id is written into the order's own mark, so `groupOf` below finds the new group. Its day
  // starts at this payment, not when the order was created.
  if (!mark.id) {
    mark.id = nextId(groups)
    groups.push({ id: mark.id, activityNo, size, orderIds: [], endsAt: now(shop) + DAY, status: GROUP.forming })
  }
  const group = groupOf(shop, order)
  order.status = STATUS.groupForming
  // `push` returns the new length, so the seat is taken even when the function returns here.
  if (!group || group.orderIds.push(order.id) < size) return
  group.status = GROUP.succeeded
  // A closed order keeps its status, though its id still counted towards the size.
  for (const seat of seatsOf(shop, group)) if (!seat.closedAt) seat.status = statusWhenPaid(seat)
}

const groupKind = (type: GroupItem['type']) =>
  defineOrderKind({
    type,
    basket({ product }, context) {
      const { shop } = context
      const user = signedIn(context)
      const { activity_no, groupnum, frompage, ptcode } = productFields(product)
      const item = itemOf(shop, activity_no, type)
      const piece = directPurchase(shop, product)
      const { activityNo } = item
      const size = Number(groupnum)
      const joins = frompage === 'cantuan'
      // The price is a share of the chosen SKU's own price, so that SKU has to belong to the
      // item's goods.
      if (piece.goods.id !== item.goodsId) refuse('商品信息有误，请返回重新选择')
      if (item.withdrawn || itemStatus(shop, item) !== ITEM.running) refuse('活动未开始或已结束')
      if (!mayTakePart(shop, user, item, joins)) refuse('已达参团上限')
      const group = joins ? groupBuys(shop).groups.find((each) => codeOf(each) === ptcode) : undefined
      // A code that matches no group is refused here too, since undefined differs from
      // `activityNo`. The size must match because it sets the price.
      if (joins && (group?.activityNo !== activityNo || group.size !== size)) refuse('该团不存在')
      if (group) checkSeat(shop, group, user.id)
      const price = groupPrice(item, piece.sku, size)
      return { items: [{ ...piece, price }], marks: { group: { activityNo, size, joins, id: group?.id } } }
    },
    // An order that opens a group has none yet, so there is nothing to check.
    checkPayment(shop, order) {
      const group = groupOf(shop, order)
      if (group) checkSeat(shop, group, order.userId)
    },
    detail(shop, order) {
      const group = groupOf(shop, order)
      const gstatus = group && { ptstatus: group.status, endtime: dateTime(group.endsAt) }
      return { pttype: order.marks.group?.joins ? 'cantuan' : 'kaituan', gstatus }
    },
    paid: takeSeat,
  })

export const GROUP_KINDS = { PT: groupKind('PT'), PP: groupKind('PP') }

// Fails each forming group whose time is up, the exact end included. Orders already closed are
// left alone; the others are closed as of the group's end, however late this runs. The status is
// set after `closeOrder`, so `groupFailed` is what stays.
timed((shop) => {
  for (const group of groupBuys(shop).groups) {
    if (group.status !== GROUP.forming || group.endsAt > now(shop)) continue
    group.status = GROUP.failed
    for (const order of seatsOf(shop, group).filter(({ closedAt }) => !closedAt)) {
      asOf(shop, group.endsAt, () => closeOrder(shop, order, 'time'))
      order.status = STATUS.groupFailed
    }
  }
})
