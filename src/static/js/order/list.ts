import type { Data, Fields } from '@/api'
import type { OrderTab } from '@/api/orders'
import { firstPageGated, type GateHost } from '@/common/gate'
import type { PageSource } from '@/common/pagedList'
import { nameFields } from '@/common/req/operation'
import { client, post } from '@/common/req/request'
import { language } from '@/language'
import { orderStatusText, type ListedOrder } from './statusText'

const { whole, to_paid, to_delivered, to_Receiving, to_evaluated } = language.order.myorder

/** The tabs of every order list, and what each asks for. The server spells the last one so. */
export const TAB_TITLES = [whole, to_paid, to_delivered, to_Receiving, to_evaluated]
export const TABS: OrderTab[] = ['', 'payment', 'send', 'receipt', 'evaluete']

/** The orders of one kind. The server may say in a bare text that there are none. */
export const ordersByKind = (fields: Fields<'app/order/index'>) =>
  client.post<Data<'app/order/index'>>({ data: { ...nameFields('app/order/index'), ...fields }, nothingLeft: 'text' })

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
