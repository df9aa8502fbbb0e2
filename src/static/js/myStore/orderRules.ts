// The three order lists look alike. What they say and offer differs, and stands here.
import type { MerchantItem, MerchantOrder, OrderListAnswer } from '@/api/storeOrders'
import { is, isSet, listOf } from '@/common/values'
import { language } from '@/language'
import { isExchange } from '../afterSale/progress'
import { countDays } from './records'

const texts = language.storeMyOrder

/**
 * The list is always an array here, which ordersOf ensures for orders that come with a lone item
 * or none.
 */
export type ListedOrder = Omit<MerchantOrder, 'list'> & { list: MerchantItem[]; day?: string }

export type Counters = Omit<OrderListAnswer, 'list'>

/** Each is the key of its label. */
export type OrderButton =
  | 'closeOrder'
  | 'audit'
  | 'details'
  | 'editOrder'
  | 'delivery'
  | 'checkLogistics'
  | 'refund'
  | 'backSend'
  | 'refuse'
  | 'verificationCode'
  | 'scanQRcode'

export interface ListRules {
  m: 'my_order' | 'pt_order' | 'ms_order'
  title: string
  /** A list of campaign orders, not of all. */
  campaign: boolean
  tabs(counters: Counters): [order_type: string, title: string][]
  /**
   * Undefined means that the list has no words for this state.
   */
  state(order: ListedOrder, order_type: string): string | undefined
  buttons(order: ListedOrder, order_type: string): OrderButton[]
  showFooter(orders: ListedOrder[]): boolean
  scanning: string
}

/** Out of their days, since a day may go on over the next page. */
export const ordersOf = (days: OrderListAnswer['list'] | undefined): ListedOrder[] =>
  listOf(days).flatMap(({ time, res }) =>
    listOf(res)
      .flatMap((entry) => (Array.isArray(entry) ? entry.slice(0, 1) : entry))
      .map((order) => ({ ...order, day: time, list: [order.list || []].flat() })),
  )

/**
 * An unknown or missing status opens the first tab: 'success' for group orders, '' for the others.
 * Group orders have no return tab, so 'sh' leads them to 'success' too.
 */
export function openingType({ m }: ListRules, status = '') {
  const type = new Map([
    ['all', ''],
    ['dfk', 'payment'],
    ['dfh', 'send'],
    ['sh', 'return'],
  ]).get(status)
  return m === 'pt_order' && (type === undefined || type === 'return') ? 'success' : (type ?? '')
}

export function chipOf({ campaign }: ListRules, { otype = '' }: MerchantItem) {
  const { pt, kj, jp, fx, ms } = texts
  // Campaign lists leave out the flash sale chip. A type without an entry gives undefined, hence
  // no chip.
  const chips: Record<string, string> = { pt, PP: pt, KJ: kj, JP: jp, FX: fx, ...(campaign ? {} : { MS: ms, PM: ms }) }
  return chips[otype]
}

const PROGRESS_TEXTS: Record<number, string> = {
  0: texts.returnReview,
  1: texts.agreeReturn,
  2: texts.refusedReturn,
  3: texts.receiveMerchant,
  4: texts.agreeRefund,
  5: texts.rejectReturn,
  8: texts.refusedRefund,
  9: texts.agreeAndRefund,
  11: texts.sendMerchandise,
  12: texts.afterComplete,
}

/** The server writes 0 for the progress of what was never returned, too. */
const hasRequest = ({ re_type }: Pick<MerchantItem, 're_type'>) => !is(re_type, 0)

export const REFUNDED = '已退款'

/** Nobody is to pack it. */
export const isRefunded = (item: Pick<MerchantItem, 're_type' | 'r_type'>) => hasRequest(item) && is(item.r_type, 4, 9)

/** Came back, was refused, and still has to go to the buyer again. */
const goesBack = ({ r_type, r_status }: MerchantItem) => is(r_type, 5) && (r_status == null || is(r_status, 1))

/**
 * Only the first line speaks for the order, and only if it has a request. An agreed exchange is
 * caught before the table, whose entry for 1 would call it a return. A code without an entry, such
 * as 10, gives undefined.
 */
function progressText({ list }: ListedOrder) {
  const [item] = list.slice(0, 1).filter(hasRequest)
  if (is(item?.r_type, 1) && isExchange(item?.re_type)) return texts.agreeReplacement
  return Object.entries(PROGRESS_TEXTS).find(([code]) => is(item?.r_type, Number(code)))?.[1]
}

const isPickup = ({ self_lifting }: ListedOrder) => is(self_lifting, 1)

/** The keys whose condition holds, in their order. */
export const offered = <Key extends string>(conditions: Partial<Record<Key, boolean>>) =>
  (Object.keys(conditions) as Key[]).filter((key) => conditions[key])

/**
 * The order of the keys below is the order of the buttons on screen, and several conditions may
 * hold at once.
 */
function deliveryButtons(order: ListedOrder, items: MerchantItem[], logistics: boolean) {
  // Filtering drops a line without a request, so a leftover r_type of 0 does not bring up the
  // audit button.
  const [item] = items.slice(0, 1).filter(hasRequest)
  const { status, pay_time, order_status } = order
  const returned = is(item?.r_type, 3)
  // An unpaid order can be edited only without a pay_time and with order_status set; at status 1
  // neither matters. Delivery looks at every line passed in, not just the first, because refused
  // goods may stand anywhere in the order.
  return offered<OrderButton>({
    closeOrder: is(status, 0),
    audit: is(item?.r_type, 0),
    editOrder: (is(status, 0) && !pay_time && isSet(order_status)) || is(status, 1),
    delivery: is(status, 1) || items.some(goesBack),
    checkLogistics: logistics,
    refund: returned && !isExchange(item?.re_type),
    backSend: returned && isExchange(item?.re_type),
    refuse: returned,
  })
}

const pickupButtons = ({ status }: ListedOrder): OrderButton[] =>
  is(status, 2) ? ['verificationCode', 'scanQRcode'] : []

/**
 * With a limit of 99, 100 gives '(99+)' and 99 gives '(99)'. Zero, a missing count and text that
 * is no number leave the title bare.
 */
function counted(title: string, count: unknown, most = Infinity) {
  const number = Number(count)
  return number ? `${title}(${number > most ? `${most}+` : number})` : title
}

export const ALL_ORDERS: ListRules = {
  m: 'my_order',
  title: texts.title,
  campaign: false,
  scanning: language.toload.load,
  showFooter: (orders) => orders.length > 6,
  tabs: ({ payment_num, send_num, return_num }) => [
    ['', texts.tabList[0]],
    ['payment', counted(texts.tabList[1], payment_num, 99)],
    ['send', counted(texts.tabList[2], send_num, 99)],
    ['return', counted(texts.tabList[3], return_num, 99)],
  ],
  // The return tab shows the prompt that came with the item. Elsewhere the status decides, and
  // what it leaves over, such as 4 or a pickup order at 1, is described by the progress of its
  // request.
  state(order, order_type) {
    const { status } = order
    if (order_type === 'return') return order.list[0]?.prompt
    if (is(status, 0)) return texts.obligation
    if (is(status, 1) && !isPickup(order)) return texts.waitSend
    if (is(status, 2)) return texts.waitReceiving
    if (is(status, 3)) return language.MsIndex.comment
    if (is(status, 5)) return texts.done
    return is(status, 6, 7) ? texts.orderClosed : progressText(order)
  },
  buttons(order, order_type) {
    const [item] = order.list
    // Progress 0 and 3 still wait for the merchant's decision; any other can only be looked at.
    if (order_type === 'return') return [is(item?.r_type, 0, 3) ? 'audit' : 'details']
    // Here is_send decides about the logistics button, whereas campaign lists go by the status.
    if (!isPickup(order)) return deliveryButtons(order, order.list, is(order.is_send, 1))
    return is(order.status, 0) ? ['closeOrder', 'editOrder'] : pickupButtons(order)
  },
}

/**
 * Shared by both campaign lists, which spread it first and then add their own names and tabs.
 */
const CAMPAIGN_ORDERS = {
  campaign: true,
  showFooter: (orders) => countDays(orders) > 10,
  state(order) {
    const { status } = order
    // Pickup orders at 0 and 1 must stop here, or the table below would label them like
    // deliveries.
    if (is(status, 0, 1) && isPickup(order)) return undefined
    if (is(status, 2) && isPickup(order)) return texts.waitSend
    if (is(status, 4)) return progressText(order)
    const { comment, done } = language.MsIndex
    // The position is the status code. The empty string holds the place of 4, which is handled
    // above; without it, done would move from 5 to 4. Status 7 lies beyond the table and gives
    // undefined.
    const states = [texts.obligation, texts.waitSend, texts.waitReceiving, comment, '', done, texts.orderClosed]
    return states.find((_, code) => is(status, code))
  },
  buttons(order) {
    // Lines count only at status 4. A finished order whose line was once refused therefore offers
    // no delivery button here, unlike in the list of all orders.
    const items = is(order.status, 4) ? order.list : []
    // A pickup order with a request at status 4 skips this line and gets the same after-sale
    // buttons as a delivery.
    if (isPickup(order) && !is(order.status, 4)) return pickupButtons(order)
    return deliveryButtons(order, items, is(order.status, 2) || is(items[0]?.r_type, 3))
  },
} satisfies Partial<ListRules>

export const GROUP_ORDERS: ListRules = {
  ...CAMPAIGN_ORDERS,
  m: 'pt_order',
  title: language.fight_manage.title,
  scanning: language.showLoading.loading,
  // These tabs carry no counters, and their keys are outcomes of the group, not order statuses.
  tabs() {
    const [success, grouping, fail] = language.fight_manage.tabTitle
    return [
      ['success', success],
      ['grouping', grouping],
      ['fail', fail],
    ]
  },
}

export const FLASH_ORDERS: ListRules = {
  ...CAMPAIGN_ORDERS,
  m: 'ms_order',
  title: language.MsIndex.title,
  scanning: language.MsIndex.loading,
  // Without a limit the full count appears, so 100 reads '(100)' and not '(99+)'.
  tabs: ({ send_num }) => [
    ['', language.MsIndex.all],
    ['send', counted(texts.waitSend, send_num)],
  ],
}
