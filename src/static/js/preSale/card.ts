// What a presale order says in the list, and the buttons that it has there and in its detail.
import type { Numeric } from '@/api'
import type { OrderRecord } from '@/api/orders'
import type { PresaleRow } from '@/api/presale'
import { deadlineAt } from '@/common/countdown'
import { is } from '@/common/values'
import { language } from '@/language'
import type { ButtonOrder } from '../order/buttons'
import { detailState } from '../order/statusText'
import { awaitsBalanceWindow, DUE_TEXTS, mayOweBalance, partDue, takesDeposit, type PresalePart } from './terms'

export interface ListedPresale extends PresaleRow {
  /** The balance window had not opened when the row arrived. */
  start_pre: boolean
  part?: PresalePart
}

const { to_delivered, to_Receiving } = language.order.myorder

export const listed = (row: PresaleRow): ListedPresale => ({
  ...row,
  start_pre: awaitsBalanceWindow(row),
  part: partDue(row),
})

/** When the row's balance window opens or ends. */
export const balanceTurn = ({ part, start_pre, startTime, endTime }: ListedPresale) =>
  mayOweBalance(part) ? deadlineAt(start_pre ? startTime : endTime) || undefined : undefined

export function presaleStatusText(row: ListedPresale): string {
  if (is(row.status, 0)) return row.part ? DUE_TEXTS[row.part] : ''
  return is(row.status, 1) ? to_delivered : is(row.status, 2) ? to_Receiving : detailState(row.status)
}

export function deliveryPromise(row: PresaleRow): string {
  if (!Number(row.deliveryTime)) return '付款后当天发货'
  return `${takesDeposit(row) ? '付尾款后' : ''}${row.deliveryTime}天内发货`
}

export const KIND_TAGS: Partial<Record<string, string>> = {
  pt: '拼团',
  PP: '拼团',
  KJ: '砍价',
  JP: '竞拍',
  FX: '分销',
  integral: '积分',
  MS: '秒杀',
  PM: '秒杀',
}

interface Terms {
  start_pre: boolean
  part?: PresalePart
}

export function presaleButtons(order: Partial<OrderRecord>, orde_id: Numeric, { start_pre, part }: Terms): ButtonOrder {
  const { status, self_lifting, sale_type, delivery_status, sNo } = order
  const isExtract = order.otype !== 'pt'
  const own = { otype: start_pre ? 'YS' : 'NO', part }
  return { status, isExtract, self_lifting, sale_type, delivery_status, orde_id, sNo, ...own }
}
