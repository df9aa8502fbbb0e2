import type { Numeric } from '@/api'
import type { PayingState } from '@/api/checkout'
import { quietly } from '@/common/guard'
import { post } from '@/common/req/request'
import { toast } from '@/platform/feedback'
import { groupOverText, type ShownOrder } from '../order/detail'
import { duePart, type PresalePart } from '../preSale/terms'
import { endDoubts, isOrderDoubtful, orderKey } from './doubts'

export const ALREADY_PAID = '订单已支付'
export const MAYBE_PAID = '该订单可能已支付，确定要取消吗？'

/** "unknown": the server gave no answer that says. */
export type OrderState = 'paid' | 'unpaid' | 'closed' | 'unknown'

/** What the server says of a bill, and of who pays it. */
export interface Standing extends Partial<Omit<PayingState, 'payment'>> {
  state: OrderState
  /** The number under which it is paid now. */
  real_sno?: string
  /** What must be paid now. */
  z_price?: Numeric
  /** Of a presale, the part that this pays. */
  part?: PresalePart
  /** It waits to join a group that is over: a payment that is on its way may have come too late, and go back. */
  late?: boolean
}

const STATES: Partial<Record<string, OrderState>> = { '': 'unknown', 0: 'unpaid', 6: 'closed', 7: 'closed' }

export const stateOf = (status: Numeric | null | undefined): OrderState => STATES[String(status ?? '')] ?? 'paid'

/** An order that waits to join a group which is over can't be paid any more. One whose payment is in doubt may be paid. */
export const stateOfBill = (order_id: Numeric, order: ShownOrder | null | undefined) =>
  order && groupOverText(order) && !isOrderDoubtful(order_id) ? 'closed' : stateOf(order?.status)

/** The kinds whose orders are told of in a way of their own, as the payment page names them. */
export const ACTIONS = { PT: 'groupbuy', PP: 'pthd_groupbuy', KJ: 'bargain', PS: 'order' } as const
export type AskedKind = keyof typeof ACTIONS

/** Asks whether an order was paid. Never rejects for want of an answer. */
export async function _check_order_status(order_id: Numeric | undefined, ordertype?: AskedKind): Promise<Standing> {
  if (!order_id) return { state: 'unknown' }
  const action = ordertype ? ACTIONS[ordertype] : 'order'
  const type = ordertype === 'PS' ? ordertype : undefined
  const answer = await quietly(() => post(`app/${action}/order_details`, { order_id, type }, 'm'))
  const state = stateOfBill(order_id, answer?.data)
  if (answer?.code !== 200 || state === 'unknown') return { state: 'unknown' }
  const { omsg, z_price, user_money, password_status, enterless } = answer.data ?? {}
  const part = duePart(answer.data ?? {})
  const late = !!groupOverText(answer.data ?? {})
  return { state, real_sno: omsg?.real_sno, z_price, part, late, user_money, password_status, enterless }
}

/** Before an order is cancelled: whether one whose payment is in doubt has been paid or closed. Then the user is told. */
export async function turnsOutSettled(order_id: Numeric, ordertype?: AskedKind) {
  if (!isOrderDoubtful(order_id)) return false
  const { state } = await _check_order_status(order_id, ordertype)
  if (state !== 'paid' && state !== 'closed') return false
  endDoubts(orderKey(order_id))
  toast(state === 'paid' ? ALREADY_PAID : '订单已关闭')
  return true
}
