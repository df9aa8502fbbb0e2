import type { OrderStatus, OrderSummary } from '@/api/orders'
import type { PresaleTotals } from '@/api/presale'
import { listOf } from '@/common/values'
import { language } from '@/language'
import { DUE_TEXTS, partDue } from '../preSale/terms'

export interface ListedOrder extends OrderSummary, PresaleTotals {
  /** The status in the words of the order's kind. */
  codetext?: string
  /** Every kind but a store's group buy has the ordinary buttons. */
  isExtract?: boolean
}

type StatusTexts = Record<string, string | undefined>

const { myorder, order: detail, orderSearch } = language.order
const { obligation, complete, closed, spelling, noRefund, refunded } = language.groupOrder
const [, , , succeeded, shut] = detail.state

const UNDER_WAY = { 0: myorder.to_paid, 1: myorder.to_delivered, 2: myorder.to_Receiving }
const PURCHASE = { ...UNDER_WAY, 3: succeeded, 4: myorder.return_goods, 5: succeeded, 6: shut, 7: shut }
const ORDINARY = { ...PURCHASE, 12: myorder.transaction }
const MARKETING: StatusTexts = { ...PURCHASE, 3: myorder.to_evaluated, 12: succeeded }
const GROUP = {
  ...UNDER_WAY,
  0: obligation,
  3: complete,
  5: complete,
  6: closed,
  9: spelling,
  10: noRefund,
  11: refunded,
  12: complete,
}

const BY_KIND = new Map<string | undefined, StatusTexts>([
  ['pt', GROUP],
  ['GM', ORDINARY],
  ['integral', ORDINARY],
  ['FX', MARKETING],
  ['KJ', MARKETING],
  ['MS', MARKETING],
])

/** Gives each row of an answer its status text and its layout of buttons, and blanks a store's repeated name. */
export function orderStatusText(orders: ListedOrder[] | null | undefined) {
  for (const order of listOf(orders)) {
    if (order.otype !== 'pt') order.isExtract = true

    const texts = BY_KIND.get(order.otype)
    if (texts && /^\d/.test(String(order.status))) order.codetext = texts[String(order.status)] ?? ''

    const part = order.otype === 'PS' && partDue(order)
    if (part) order.codetext = DUE_TEXTS[part]

    const seen = new Set<string>()
    for (const group of order.list ?? []) {
      if (!group.shop_name) continue
      if (seen.has(group.shop_name)) group.shop_name = ''
      else seen.add(group.shop_name)
    }
  }
}

/** For each status, its place among the states of the language pack. */
const STATE_AT: Record<string, number> = { 0: 0, 1: 1, 2: 2, 3: 3, 5: 3, 8: 3, 6: 4, 7: 4, 12: 5, 10: 6, 11: 6, 9: 7 }

const stateIn = (states: readonly string[], status: OrderStatus | undefined) =>
  states[STATE_AT[String(status)] ?? -1] ?? ''

export const cardState = ({ codetext, status }: Pick<ListedOrder, 'codetext' | 'status'>) =>
  codetext || stateIn(orderSearch.state, status)

/** In the lists of flash-sale and points orders. */
export const kindState = (status: OrderStatus | undefined) => cardState({ codetext: MARKETING[String(status)], status })

export const detailState = (status: OrderStatus | undefined) => stateIn(detail.state, status)
