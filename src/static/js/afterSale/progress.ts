// What an after-sale's kind and progress mean on screen.
import type { AfterSaleInfo, AfterSaleRecord, AfterSaleType } from '@/api/afterSale'
import { is } from '@/common/values'
import { language } from '@/language'

/**
 * The codes that records carry in `re_type`. The application form sends the same ones as
 * `refund_type`.
 */
export const KIND = { returnAndRefund: 1, refundOnly: 2, exchange: 3 } as const

export const isExchange = (kind: AfterSaleType | undefined) => is(kind, KIND.exchange)

/**
 * Progress 8 stands for two outcomes that only the reason tells apart. The comparison is exact and
 * uses the current language's text, so a reason in other words reads as a refusal.
 */
export const isFinishedExchange = ({ type, r_content }: AfterSaleInfo) =>
  is(type, 8) && r_content === language.afterDetail.receiving

export function progressHeading(info: AfterSaleInfo): string {
  const [underReview, refunding, refundFailed, exchangeFailed, refunded, exchanged] = language.afterDetail.type_list
  const { type, re_type } = info
  if (is(type, 0)) return underReview
  if (is(type, 1)) return '退换中'
  if (is(type, 2)) return refundFailed
  if (is(type, 3)) return refunding
  if (is(type, 5, 10)) return exchangeFailed
  // Has to stay below the checks for 0 to 3, 5 and 10. From here on an exchange reads as completed
  // whatever its progress, so one that failed at 10 would otherwise be announced as a success.
  if (is(type, 11) || isExchange(re_type) || isFinishedExchange(info)) return exchanged
  if (is(type, 8)) return refundFailed
  return is(type, 4, 9, 12) ? refunded : ''
}

export function progressExplanation(info: AfterSaleInfo): string {
  const [underReview, sendBack, checking, refunded, shipped, complete, exchanged, refused] =
    language.afterDetail.typeDisc_list
  const { type, r_content } = info
  // Comes before the refusals, because 8 is among them too and a received exchange would be shown
  // with a reason for refusal.
  if (isFinishedExchange(info)) return exchanged
  if (is(type, 10) && r_content === language.afterDetail.receiving) return ''
  // A null reason leaves just the prefix instead of printing "null".
  if (is(type, 2, 5, 8, 10)) return refused + (r_content ?? '')
  const texts = { 0: underReview, 1: sendBack, 3: checking, 4: refunded, 9: refunded, 11: shipped, 12: complete }
  // Object keys are strings, hence the conversion back to a number. A progress without an entry,
  // such as 7, gives an empty text.
  return Object.entries(texts).find(([code]) => is(type, Number(code)))?.[1] ?? ''
}

/** The order status whose icon and colour suit the progress: waiting, under way, done or closed. */
export function statusLike(info: AfterSaleInfo) {
  if (is(info.type, 0, 1)) return 0
  if (is(info.type, 3, 11)) return 2
  // 7 is the remainder: the refusals 2, 5 and 10, an 8 without the receipt reason, and an unknown
  // progress.
  return is(info.type, 4, 9, 12) || isFinishedExchange(info) ? 5 : 7
}

/** Which blocks the detail has above the application itself. */
export const detailBlocks = ({ type }: AfterSaleInfo) => ({
  replacement: is(type, 11, 12),
  sentBack: is(type, 3, 5, 11, 12),
  address: is(type, 1, 3, 5, 11, 12),
})

type Row = Pick<AfterSaleRecord, 're_type' | 'r_type'>

export function rowLabel({ re_type, r_type }: Row): string {
  const { return_types, return_end } = language.afterSale
  const [returned, refundOnly, exchanged, exchanging] = return_types
  // Also taken for a missing kind, since the next line tests only for 1 and 2.
  const otherwise = isExchange(re_type) && is(r_type, 12) ? exchanged : exchanging
  const kind = is(re_type, KIND.returnAndRefund) ? returned : is(re_type, KIND.refundOnly) ? refundOnly : otherwise
  return is(r_type, 4, 9) ? `${kind} ${return_end}` : kind
}

/** The one thing that the buyer can do at a progress. */
export function rowAction({ re_type, r_type }: Row) {
  if (is(r_type, 0)) return 'withdraw'
  // A refund without return has nothing to send back, so at 1 it gets no action.
  if (is(r_type, 1) && is(re_type, KIND.returnAndRefund, KIND.exchange)) return 'sendBack'
  if (is(r_type, 5) && isExchange(re_type)) return 'service'
  return is(r_type, 11) ? 'receive' : undefined
}
