// What the group pages show and allow, for each state of an item, a group and an order.
import type { Numeric } from '@/api'
import type { GroupDetail, GroupGoods, GroupInfo, GroupOrderSummary, OpenGroup } from '@/api/groups'
import type { OrderLine } from '@/api/orders'
import { deadlineIn } from '@/common/countdown'
import { is, isSet, listOf } from '@/common/values'
import { language } from '@/language'

/**
 * Taken when the module loads. The button labels and cards below copy their texts from it at that
 * moment.
 */
const { group_end, groupOrder, toasts } = language

/**
 * Compared through `is`, which also matches numbers sent as text, such as '4'.
 */
export const PRO_STATUS = { running: 1, soldOut: 2, ended: 3, upcoming: 4 } as const

/** The `ptstatus` of a group that still waits for members. */
export const FORMING = 1

/**
 * `leftTime` is out of date as soon as time goes on; `until` is a fixed moment that can be
 * compared with the clock at any later time.
 */
export type Timed<Row> = Row & { until: number }

/** Call it when the row arrives. */
export const timedRow = <Row extends { leftTime?: Numeric }>(row: Row): Timed<Row> => ({
  ...row,
  until: deadlineIn(row.leftTime),
})

/**
 * A missing or null list gives an empty array, so callers can map the result directly.
 */
export const timed = <Row extends { leftTime?: Numeric }>(rows: Row[] | null | undefined) => listOf(rows).map(timedRow)

/**
 * Missing counts are taken as 0 and the result stops at 0: 5 members in a group of 3 leave no
 * seat, not -2.
 */
export const freeSeats = ({ groupman, ptnumber }: Pick<OpenGroup, 'groupman' | 'ptnumber'>) =>
  Math.max((Number(groupman) || 0) - (Number(ptnumber) || 0), 0)

/**
 * Derives the texts and the price to show from the state, the membership and the seconds left.
 * Unreadable time counts as 0.
 */
export function groupState({ ptstatus, isSelf, leftTime }: GroupInfo) {
  const left = Number(leftTime) || 0
  const member = isSet(isSelf)
  const forming = is(ptstatus, FORMING)
  const succeeded = is(ptstatus, 2)
  const failed = is(ptstatus, 3, 10, 11)
  return {
    line: forming && left > 1 ? 'forming' : succeeded ? 'succeeded' : failed ? 'failed' : undefined,
    button: forming && left > 0 ? (member ? 'inviteFriends' : 'tuxedo') : left > 0 ? 'groupAgain1' : 'groupAgain',
    others: member && is(ptstatus, 3),
    price: !member && !succeeded && left > 0 ? 'min_price' : 'pay_price',
  } as const
}

/** Why the viewer of a group cannot join it. */
export function joinHindrance({ goodscode, group_again_by, user_can_can }: Partial<GroupDetail>) {
  // The status comes either bare or inside an object. Here 1 means not started, whereas the
  // `pro_status` of goods uses 4 for that.
  const status = typeof goodscode === 'object' ? goodscode?.g_status : goodscode
  if (is(status, 1)) return group_end.nostart
  if (is(status, 3)) return group_end.activityOver
  if (!isSet(group_again_by)) return group_end.noAgain
  return isSet(user_can_can) ? undefined : group_end.upperLimit
}

/**
 * The first limit met wins, so the state of the activity is told before any personal limit. The
 * last text is built around the number: '10' gives "每位用户最多能开10个团", and a missing number shows as
 * 0.
 */
export function openHindrance({ pro_status, again_open, user_can_open, user_can_open_num }: Partial<GroupGoods>) {
  const [ended, notStarted, atMost, groups, noMore] = toasts.groupDetailed.buy
  if (is(pro_status, 4)) return notStarted
  if (is(pro_status, 3)) return ended
  if (!isSet(again_open)) return noMore
  return isSet(user_can_open) ? undefined : atMost + (user_can_open_num ?? 0) + groups
}

export function visitHindrance({ pro_status, again_can, user_can_can, user_can_can_num }: Partial<GroupGoods>) {
  const [ended, atMost, times, noMore] = toasts.groupDetailed.gocantuan
  if (is(pro_status, 3)) return ended
  if (!isSet(again_can)) return noMore
  return isSet(user_can_can) ? undefined : atMost + (user_can_can_num ?? 0) + times
}

export const ORDER_TABS = ['all', 'notpay', 'grouping', 'success', 'fail']

/**
 * Labels are picked by position, so a change of order in `leftText` or `rightText` changes what
 * these buttons say.
 */
export const ORDER_BUTTONS = {
  cancel: groupOrder.leftText[0],
  remove: groupOrder.leftText[2],
  group: groupOrder.leftText[4],
  pay: groupOrder.rightText[0],
  again: groupOrder.rightText[6],
  search: group_end.checkOrder,
}

export type OrderButton = keyof typeof ORDER_BUTTONS

/**
 * Keyed by the order's status as text. A status without an entry, such as 4, yields a card with no
 * text, buttons or stamp.
 */
const CARDS: Partial<Record<string, { text: string; buttons?: OrderButton[]; stamp?: 'success' | 'failure' }>> = {
  0: { text: groupOrder.obligation, buttons: ['cancel', 'pay'] },
  1: { text: groupOrder.dfh_order, buttons: ['group', 'search'] },
  2: { text: groupOrder.yfh_order },
  3: { text: groupOrder.dpj_order },
  5: { text: groupOrder.complete },
  6: { text: groupOrder.closed },
  7: { text: groupOrder.Failed, buttons: ['remove', 'again'] },
  9: { text: groupOrder.spelling, buttons: ['group'] },
  10: { text: groupOrder.noRefund, stamp: 'failure' },
  11: { text: groupOrder.refunding, stamp: 'failure', buttons: ['remove', 'group'] },
  12: { text: groupOrder.complete, stamp: 'success' },
}

/**
 * The refunded text is spread last to replace the one from the card; the stamp and buttons of
 * status 11 remain.
 */
export const orderCard = ({ status, refund }: Pick<GroupOrderSummary, 'status' | 'refund'>) => ({
  ...CARDS[String(status)],
  ...(is(status, 11) && isSet(refund) && { text: groupOrder.refunded }),
})

export function returnMark({ r_status, re_type }: OrderLine) {
  // Status 4 is marked whatever `re_type` says, while status 6 needs a `re_type` other than zero.
  // Anything else gives an empty mark.
  if (is(r_status, 4)) return groupOrder.returnOf
  return is(r_status, 6) && Number(re_type) ? groupOrder.returnComplete : ''
}
