// What a merchant can decide about an after-sale, by its kind and progress, and the code that says so.
import type { Numeric } from '@/api'
import type { ItemKey } from '@/api/storeOrders'
import { is } from '@/common/values'
import { language } from '@/language'
import { isExchange, KIND } from '../afterSale/progress'
import { postMerchant } from './ownStore'

type Code = Numeric | null | undefined

export const APPROVED = 1
export const REPLACED = 11

export function refusalCode(kind: Code, progress: Code) {
  if (is(kind, KIND.returnAndRefund)) return is(progress, 3) ? 5 : 2
  return is(kind, KIND.refundOnly) ? 8 : 10
}

export const refundCode = (kind: Code) => (is(kind, KIND.returnAndRefund) ? 4 : 9)

/** What "通过" leads to on the review page. Nothing for a request that awaits no decision. */
export function passStep(kind: Code, progress: Code) {
  if (!is(progress, 0, 3)) return undefined
  if (is(kind, KIND.exchange)) return is(progress, 3) ? 'resend' : 'confirm'
  if (is(kind, KIND.refundOnly)) return 'refund'
  if (is(kind, KIND.returnAndRefund)) return is(progress, 3) ? 'refund' : 'approve'
  return undefined
}

export function auditType(kind: Numeric | undefined, progress: Code) {
  const [pending, refunding, refunded, refundFailed, exchanging, exchanged, exchangeFailed] =
    language.returnDetail.type_list
  if (is(progress, 0)) return pending
  if (is(progress, 1, 3) && is(kind, KIND.returnAndRefund)) return refunding
  if (is(progress, 4, 9)) return refunded
  if (is(progress, 12)) return exchanged
  if (!isExchange(kind)) return is(progress, 2, 5, 8) ? refundFailed : ''
  if (is(progress, 1, 3, 11)) return exchanging
  return is(progress, 5, 10) ? exchangeFailed : ''
}

/** The most that may be refunded. An answer that does not name it is a failure, not 0. */
export async function askRefundCap(item: ItemKey) {
  const answer = await postMerchant('app/mch/return_amount', item)
  const named = String(answer.data?.price ?? '') !== ''
  return answer.code === 200 && !named ? { ...answer, code: 0, message: '' } : answer
}
