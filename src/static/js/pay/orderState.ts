import type { Numeric } from '@/api'
import { quietly } from '@/common/guard'
import { post } from '@/common/req/request'

/** "unknown": the server gave no answer that says. */
export type OrderState = 'paid' | 'unpaid' | 'closed' | 'unknown'

const STATES: Partial<Record<string, OrderState>> = { 0: 'unpaid', 6: 'closed', 7: 'closed' }

/** Asks whether an order was paid, and for the number under which it is paid now. Never rejects for want of an answer. */
export async function _check_order_status(
  order_id: Numeric,
  ordertype?: string,
): Promise<{ state: OrderState; real_sno?: string; z_price?: Numeric }> {
  const action = ordertype === 'pt' ? 'groupbuy' : ordertype === 'PP' ? 'pthd_groupbuy' : 'order'
  const answer = await quietly(() => post(`app/${action}/order_details`, { order_id }, 'm'))
  const status = String(answer?.data?.status ?? '')
  if (answer?.code !== 200 || !status) return { state: 'unknown' }
  return { state: STATES[status] ?? 'paid', real_sno: answer.data?.omsg?.real_sno, z_price: answer.data?.z_price }
}
