/*
 * Answers the group-buying calls for both kinds of group, PT and PP, from one set of handlers. The
 * view functions turn items, groups and orders into the shapes the client expects: itemRow works
 * out prices, size and sales, and goodsView and groupView build on its result. Previews and new
 * orders pass through the shared quoteFor and placeOrder, given the kind that belongs to the type.
 * An item finds its groups by activity number, and a group finds its buyers through its orders.
 */
import type { GroupAction, GroupBuyItem, GroupCall, GroupDetail, GroupGoods, OpenGroup } from '@/api/groups'
import type { Goods, Order, Shop } from '../records'
import { GROUP, type GroupItem } from '../records/groups'
import { STATUS } from '../records/orders'
import {
  money,
  ok,
  pageOf,
  Refusal,
  refuse,
  signedIn,
  signedInOr404,
  sum,
  type Context,
  type Handlers,
} from '../handlers'
import {
  groupBuys,
  codeOf,
  formingOrders,
  goodsOfItem,
  GROUP_KINDS,
  GROUP_LIMITS,
  groupOf,
  groupPrice,
} from '../kinds/groups'
import { ITEM, itemOf, itemStatus, mayTakePart, seatsOf } from '../kinds/groups'
import { now, secondsUntil } from '../rules/clock'
import { shippingAddress } from '../rules/delivery'
import { buyerOf, closeOrder, deleteForBuyer, ownOrder, placeOrder } from '../rules/orders'
import { buyerOrders, indexRowView } from '../rules/orderViews'
import { payingState, type WireFields } from '../rules/payments'
import { quoteFor } from '../rules/pricing'
import { authorView } from '../rules/reviews'
import { storeSummary } from '../rules/stores'
import { attributeGroups, cheapestSku, sizeOf, stockOf, storeOf } from '../rules/views'

const RULE = [
  '<p>1. 开团或参团并完成支付后，可邀请好友一起拼团。</p>',
  '<p>2. 24小时内人数凑齐即拼团成功，商家按订单发货。</p>',
  '<p>3. 到时人数不足则拼团失败，款项全额退回。</p>',
].join('')

/**
 * Maps an order list tab to the statuses it shows. A tab without an entry here filters nothing,
 * because grouporder falls back to true.
 */
const TABS: Record<string, (order: Order) => unknown> = {
  notpay: ({ status }) => status === STATUS.unpaid,
  grouping: ({ status }) => status === STATUS.groupForming,
  success: ({ status }) => [1, 2, 3, 5, 12].includes(status),
  fail: ({ status }) => [10, STATUS.groupFailed].includes(status),
}

/** Goods with one SKU have nothing to choose. */
function choices(goods: Goods) {
  // Ids are built from positions: the second value of the first attribute gets 1 * 100 + 1 = 101.
  // They stay distinct as long as no attribute has more than 100 values.
  const attrList = (goods.skus.length > 1 ? attributeGroups(goods) : []).map(({ attrName, all }, row) => ({
    id: row + 1,
    attrName,
    attr: all.map((attributeValue, at) => ({ id: (row + 1) * 100 + at, attributeId: row + 1, attributeValue })),
  }))
  // Each SKU points back at the value ids made above by matching its own attribute text. With an
  // empty attrList its attributes are empty too.
  const skuBeanList = goods.skus.map((sku) => ({
    cid: sku.id,
    price: money(sku.price),
    count: sku.stock,
    imgurl: sku.picture,
    name: sizeOf(sku),
    attributes: attrList.flatMap(({ attrName, attr }) =>
      attr
        .filter(({ attributeValue }) => attributeValue === sku.attributes[attrName])
        .map(({ id, attributeId }) => ({ attributeId, attributeValId: id })),
    ),
  }))
  return { attrList, skuBeanList }
}

const groupsOf = (shop: Shop, item: GroupItem) =>
  groupBuys(shop).groups.filter(({ activityNo }) => activityNo === item.activityNo)

const openGroups = (shop: Shop, item: GroupItem): OpenGroup[] =>
  groupsOf(shop, item).flatMap((group) => {
    // The first seat stands for the whole group: its order number and buyer are what others see. A
    // group without seats, or one no longer forming, adds nothing to the list.
    const [first] = seatsOf(shop, group)
    if (!first || group.status !== GROUP.forming) return []
    const { avatar: headimgurl, name: user_name } = buyerOf(shop, first)
    const seats = { groupman: group.size, ptnumber: group.orderIds.length }
    return { sNo: first.sNo, headimgurl, user_name, ...seats, leftTime: secondsUntil(shop, group.endsAt) }
  })

/**
 * Builds the list row, which the two detail views reuse so that their prices and sales agree with
 * the list. An upcoming item is reported as running here, while leftTime then counts down to its
 * start instead of its end.
 */
function itemRow(shop: Shop, item: GroupItem) {
  const goods = goodsOfItem(shop, item)
  const status = itemStatus(shop, item)
  // The keys of levels are group sizes held as strings. With levels for 2, 3 and 5 the size is 5,
  // and the lowest price shown is the one for that size. At least one level is needed, since
  // Math.max of nothing is -Infinity.
  const size = Math.max(...Object.keys(item.levels).map(Number))
  // Sales are the units in the orders seated in this item's groups, whatever state the group is
  // in, added to the starting count soldBefore.
  const lines = groupsOf(shop, item).flatMap((group) => seatsOf(shop, group).flatMap((order) => order.lines))
  return {
    id: item.id,
    product_id: goods.id,
    imgurl: goods.pictures[0],
    pro_name: goods.title,
    activity_no: item.activityNo,
    platform_activities_id: item.type === 'PP' ? 7 : 0,
    product_status: status === ITEM.upcoming ? ITEM.running : status,
    sales_volume: item.soldBefore + sum(lines, ({ quantity }) => quantity),
    groupnum: size,
    min_man: size,
    min_price: money(groupPrice(item, cheapestSku(goods), size)),
    market_price: money(cheapestSku(goods).price),
    leftTime: secondsUntil(shop, status === ITEM.upcoming ? item.startsAt : item.endsAt),
  } satisfies GroupBuyItem
}

/**
 * Takes price, size and countdown from the row but asks itemStatus again for pro_status, because
 * the row hides the upcoming state. It also works without a user, in which case islogin is false.
 */
function goodsView({ shop, user }: Context, item: GroupItem): GroupGoods {
  const goods = goodsOfItem(shop, item)
  const row = itemRow(shop, item)
  const store = storeOf(shop, goods)
  const reviews = shop.reviews.filter(({ goodsId }) => goodsId === goods.id)
  return {
    ...choices(goods),
    images: goods.pictures,
    detail: {
      pro_name: goods.title,
      market_price: row.market_price,
      content: goods.description,
      freight_name: goods.freightTemplateId ? '按收货地址计算' : '免邮',
      buysum: sum(groupsOf(shop, item), ({ orderIds }) => orderIds.length),
    },
    can_min_price: row.min_price,
    can_min_man: row.min_man,
    leftTime: row.leftTime,
    group_level: item.levels,
    pro_status: itemStatus(shop, item),
    isshow: !item.withdrawn && goods.status === 'onSale',
    groupList: openGroups(shop, item),
    comments: reviews.map((each) => ({ ...authorView(shop, each), time: each.createdAt, content: each.content })),
    shop_list: { ...storeSummary(shop, store), shop_id: store.id, shop_logo: store.logo, shop_name: store.name },
    rule: RULE,
    islogin: !!user,
    user_can_open: mayTakePart(shop, user, item, false),
    user_can_open_num: GROUP_LIMITS.opened,
    again_open: true,
    user_can_can: mayTakePart(shop, user, item, true),
    user_can_can_num: GROUP_LIMITS.joined,
    again_can: true,
  }
}

function groupView({ shop, user }: Context, order: Order): GroupDetail {
  // refuse throws, so everything below can rely on a group being there.
  const group = groupOf(shop, order) ?? refuse('该团不存在')
  const item = itemOf(shop, group.activityNo)
  const seats = seatsOf(shop, group)
  const goods = goodsOfItem(shop, item)
  const row = itemRow(shop, item)
  // The visitor's own seat decides isSelf and which total is shown as pay_price. Without a seat,
  // the total of the order that was asked for is used.
  const own = seats.find(({ userId }) => userId === user?.id)
  const status = itemStatus(shop, item)
  return {
    ...choices(goods),
    groupmsg: {
      activity_no: item.activityNo,
      platform_activities_id: row.platform_activities_id,
      sum: row.sales_volume,
      ptgoods_id: goods.id,
      p_name: goods.title,
      img: row.imgurl,
      p_num: stockOf(goods),
      price: row.market_price,
      zekou: item.levels[group.size],
      groupman: group.size,
      ptnumber: seats.length,
      ptstatus: group.status,
      leftTime: secondsUntil(shop, group.endsAt),
      isSelf: !!own,
    },
    groupMember: seats.map((seat) => ({ headimgurl: buyerOf(shop, seat).avatar })),
    groupList: openGroups(shop, item).filter(({ sNo }) => sNo !== seats[0]?.sNo),
    ptcode: codeOf(group),
    goodscode: status === ITEM.upcoming ? 1 : status === ITEM.ended ? 3 : 2,
    group_again_by: true,
    user_can_can: mayTakePart(shop, user, item, true),
    isshow: item.withdrawn || goods.status !== 'onSale' ? 0 : 1,
    pay_price: money((own ?? order).total),
    min_price: money(groupPrice(item, cheapestSku(goods), group.size)),
    rule: RULE,
  }
}

/**
 * The sign-in check comes first so that a visitor gets the 404 answer before any order is looked
 * up.
 */
function groupOrder(context: Context, id: string | undefined) {
  signedInOr404(context)
  return ownOrder(context, id)
}

/**
 * Makes the full set of handlers for one type. The type and its kind are captured here, so the
 * handlers themselves never read the type from the request.
 */
function area<Action extends GroupAction>(action: Action, type: GroupItem['type']) {
  const kind = GROUP_KINDS[type]
  const detail = ({ oid }: WireFields, context: Context) => {
    // The type has to match as well as the number: a PP order asked for through the PT path is
    // refused as an unknown group.
    const order = context.shop.orders.find((each) => each.sNo === oid && each.type === type)
    return ok(groupView(context, order ?? refuse('该团不存在')))
  }

  // The mapped type demands a handler for each name in GroupCall, so leaving one out fails to
  // compile.
  const calls: { [Name in GroupCall]: Handlers[`app/groupbuy/${Name}`] } = {
    grouphome({ page, navType }, { shop }) {
      // The comparison with now runs first, and its result is then compared with the tab. Tab 2
      // keeps items that have yet to start; any other value keeps those that have started, ended
      // ones included.
      const wanted = (item: GroupItem) => item.type === type && item.startsAt > now(shop) === (navType === '2')
      return ok({ list: pageOf(groupBuys(shop).items.filter(wanted), page).map((item) => itemRow(shop, item)) })
    },

    set_status: () => ({ ...ok(), status: 1 }),

    getgoodsdetail: ({ activity_no }, context) => ok(goodsView(context, itemOf(context.shop, activity_no, type))),

    group_success_detail: detail,
    group_other_detail: detail,

    payfor({ product, address_id }, context) {
      const { user, address, parts, lines, memberRate, freight } = quoteFor({ product, address_id }, context, kind)
      const { payment, password_status, user_money } = payingState(context.shop, user)
      // The default is evaluated just when lines is empty, and refusing there guarantees goods and
      // sku below.
      const [{ goods, sku } = refuse('商品不存在')] = lines
      // The number of groups the buyer is already in, sent beside the limit atOnce that
      // createOrder enforces.
      const have = formingOrders(context.shop, user).length
      return ok({
        payment,
        password_status,
        money: user_money,
        grade_rate: memberRate,
        yunfei: money(freight),
        is_add: address ? 1 : 0,
        buymsg: address ? shippingAddress(address) : [],
        groupres: { groupnum: GROUP_LIMITS.atOnce },
        mch_data: { id: goods.storeId, name: parts[0]?.store.name },
        proattr: { pro_name: goods.title, image: sku.picture, size: sizeOf(sku), have },
      })
    },

    createOrder({ pro_id, sizeid, num, man_num, activity_no, frompage, ptcode, address_id }, context) {
      const user = signedIn(context)
      // Packs the separate fields into the single product string that payfor receives ready made,
      // so both reach the pricing rules in one form. JSON.stringify drops undefined fields, so
      // opening a new group simply carries no ptcode.
      const product = JSON.stringify({
        pid: pro_id,
        cid: sizeid,
        num,
        groupnum: man_num,
        activity_no,
        frompage,
        ptcode,
      })
      // A refusal in here becomes a successful reply whose data holds code 500 and the message.
      // The sign-in check stands outside the try, so its refusal keeps its own reply code.
      try {
        // Checked before placeOrder so that a buyer at the limit leaves no order behind.
        if (formingOrders(context.shop, user).length >= GROUP_LIMITS.atOnce)
          refuse('您参加中的拼团已达上限，请等其中一个结束后再试')
        const { sNo, id } = placeOrder({ product, address_id }, context, kind)
        return ok({ code: 200, order: sNo, order_id: id })
      } catch (error) {
        // Anything but a Refusal is an unexpected error and must not reach the buyer as a message.
        if (!(error instanceof Refusal)) throw error
        return ok({ code: 500, msg: error.message })
      }
    },

    grouporder({ order_type = '', page }, context) {
      const { shop } = context
      const own = buyerOrders(shop, signedIn(context)).filter(
        (order) => order.type === type && (TABS[order_type]?.(order) ?? true),
      )
      // The fields after the spread replace those of the same name in the shared row view.
      const row = (order: Order) => ({
        ...indexRowView(shop, order),
        sNo: order.sNo,
        otype: type,
        refund: !!order.closedAt,
      })
      return ok({ order: pageOf(own, page).map((order) => ({ ...row(order), z_price: money(order.total) })) })
    },

    removeGroupOrder({ order_id }, context) {
      const order = groupOrder(context, order_id)
      // Must come before the status test: a shipped order isn't unpaid either, and would otherwise
      // get the general message instead of code 202.
      if (order.shippedAt) refuse('卖家已发货', 202)
      if (order.status !== STATUS.unpaid) refuse('订单已付款或已关闭，无法取消')
      closeOrder(context.shop, order, 'buyer')
      return ok()
    },

    del_order({ order_id }, context) {
      deleteForBuyer(groupOrder(context, order_id))
      return ok()
    },
  }
  // The action becomes part of each path, so createOrder turns into app/groupbuy/createOrder.
  // Object.fromEntries loses the link between name and handler type, which the cast on the next
  // line restores.
  const named = Object.entries(calls).map(([name, handler]) => [`app/${action}/${name}`, handler])
  return Object.fromEntries(named) as { [Name in GroupCall as `app/${Action}/${Name}`]: (typeof calls)[Name] }
}

/**
 * The two areas can be spread together because their paths differ in the action and so never
 * overwrite each other.
 */
export const groups = { ...area('groupbuy', 'PT'), ...area('pthd_groupbuy', 'PP') }
