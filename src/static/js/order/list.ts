import type { OrderTab } from '@/api/orders'
import { firstPageGated, type GateHost } from '@/common/gate'
import type { PageSource } from '@/common/pagedList'
import { post } from '@/common/req/request'
import { language } from '@/language'
import { orderStatusText, type ListedOrder } from './statusText'

const { whole, to_paid, to_delivered, to_Receiving, to_evaluated } = language.order.myorder

/** The tabs of every order list, and what each asks for. The server spells the last one so. */
export const TAB_TITLES = [whole, to_paid, to_delivered, to_Receiving, to_evaluated]
export const TABS: OrderTab[] = ['', 'payment', 'send', 'receipt', 'evaluete']

/** With a `gate`, the first page is asked for behind it. */
export function ordersOf(
  filter: { ordervalue?: string; queryOrderType: OrderTab },
  gate?: GateHost,
): PageSource<ListedOrder, { order: ListedOrder[] }> {
  const ask = (page: number) => post('app/order/indexByBusinessNew', { page, ...filter })
  return {
    ask: gate ? firstPageGated(gate, ask) : ask,
    rows({ order }) {
      orderStatusText(order)
      return order
    },
  }
}
