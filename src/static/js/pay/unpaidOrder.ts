import type { Sparse } from '@/api'
import type { PayingState } from '@/api/checkout'
import type { OrderDetail } from '@/api/orders'
import { returnTo } from '@/common/backRouting'
import { post } from '@/common/req/request'
import { tellAndOpen } from '@/common/tellAndOpen'
import { stack } from '@/platform/pages'
import type { Query } from '@/platform/url'
import { store } from '@/store'
import { duePart, MY_PRESALES } from '../preSale/terms'
import { endDoubts, orderKey } from './doubts'
import { ACTIONS, ALREADY_PAID, stateOfBill, type AskedKind } from './orderState'
import { close } from './outcome'
import { show_pay_way, takeOrder, type PayHost, type Payment } from './payment'
import { preloadReceipt, showPresaleReceipt } from './receipt'
import { BY_RELOAD, leaveNotice, orderEndings, orderMemory } from './endings'
import { promptFailure, toUnpaid, UNPAID_LISTS } from './endings'

const DETAIL = '/pagesE/order/order'
const LISTS_WITH_DETAIL = ['/pagesE/order/myOrder', '/pagesB/seckill/seckill_my', '/pagesB/integral/exchange']
/** The presale pages hand over "YS" or "NO" in the place of the order's own type. */
const PRESALE_TYPES = ['PS', 'YS', 'NO']

const isPresale = ({ ordertype = '' }: Query) => PRESALE_TYPES.includes(ordertype)

const isKind = (ordertype = ''): ordertype is AskedKind => ordertype in ACTIONS
const kindOf = (query: Query) => (isPresale(query) ? 'PS' : isKind(query.ordertype) ? query.ordertype : undefined)

export function askOrder(query: Query) {
  const { order_id = '' } = query
  const kind = kindOf(query)
  // Only with this type does the answer tell the deposit from the balance.
  const type = kind === 'PS' ? kind : undefined
  return post(`app/${kind ? ACTIONS[kind] : 'order'}/order_details`, { order_id, type }, 'both')
}

function listOf({ type, ordertype }: Query) {
  if (ordertype === 'PT' || ordertype === 'PP') return UNPAID_LISTS[ordertype]
  return UNPAID_LISTS[(['IN', 'MS'] as const).find((kind) => type === kind || ordertype === kind) ?? 'GM']
}

/** Shows what has become of an order that can't be paid any more. */
export function showOrder(query: Query) {
  const { order_id, ordertype } = query
  const detail = isPresale(query) ? '/pagesC/preSale/order' : DETAIL
  const group = ordertype === 'PP' ? { group: 1, a_type: 1 } : ordertype === 'PT' && { group: 1 }
  return returnTo(detail, { order_id, ...group })
}

/** Takes over a loaded order. Only what the server calls unpaid can be paid; of anything else the detail is shown. */
export async function takeUnpaidOrder(pay: Payment, query: Query, data: Sparse<OrderDetail & PayingState>) {
  // Found closed by another question: its notice, which may tell of lost money, must stay until it is read.
  if (pay.state === 'closed') return
  const { id = '', sNo = '', z_price, omsg, list } = data
  // The goods may be grouped by store.
  const [first] = list ?? []
  const order = { order_id: id, total: z_price, sNo, order_real_no: omsg?.real_sno }
  takeOrder(pay, order, z_price, first?.p_name ?? first?.list?.[0]?.p_name)
  show_pay_way(pay, data)
  pay.part = duePart(data)

  const state = stateOfBill(id, data)
  if (state === 'closed') await close(pay)
  if (state !== 'paid') return
  pay.state = 'paid'
  endDoubts(orderKey(id))
  await tellAndOpen(pay.page, ALREADY_PAID, 1500, () => showOrder(query))
}

/** Pays an order that was made earlier. It has no step that creates one. */
export function unpaidOrderHost(pay: Payment, query: Query): PayHost {
  const presale = isPresale(query)
  preloadReceipt(pay.page)

  async function payFail() {
    if (!(await promptFailure(pay))) return
    const previous = stack[stack.length - 2]?.route ?? ''
    if (previous !== DETAIL && !LISTS_WITH_DETAIL.includes(previous)) return toUnpaid(listOf(query))
    store.SET_STATUS(1)
    await returnTo(DETAIL, { order_id: query.order_id, showPay: true })
  }

  function wallet() {
    const order = { order_id: query.order_id, sNo: pay.order?.sNo, payment_money: pay.total }
    return post('app/pay/wallet_pay', { type: 'wallet_pay', parameter: 'order', ...order }, 'both')
  }

  return {
    ...orderEndings(pay),
    ...orderMemory(pay, kindOf(query)),
    ...(presale && { paySuccess: () => showPresaleReceipt(pay.order) }),
    wallet,
    payFail,
    walletCancel: payFail,
    unconfirmed: () => toUnpaid(presale ? MY_PRESALES : listOf(query)),
    closed: () => showOrder(query),
    // An auction's own page says that it awaits the payment.
    list: query.type === BY_RELOAD && query.ordertype !== 'JP' ? listOf(query) : undefined,
    leaveNotice: (order) => leaveNotice(pay, order),
  }
}
