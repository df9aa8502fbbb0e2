import type { AfterSaleApplication, AfterSaleRecord, AfterSaleType, OpenKinds } from '@/api/afterSale'
import { quietly } from '@/common/guard'
import { fileRecord } from '@/common/irrevocably'
import { amountOf } from '@/common/money'
import { post } from '@/common/req/request'
import { uploadSeries } from '@/common/uploadSeries'
import { is, isSet, listOf } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { redirectTo, type Page } from '@/platform/pages'
import type { Query, QueryValues } from '@/platform/url'
import { isExchange, KIND } from './progress'

export function kindLabel(kind: AfterSaleType): string {
  const { only, Return_refund, exchange } = language.returnGoods
  return isExchange(kind) ? exchange : is(kind, KIND.refundOnly) ? only : Return_refund
}

/** The kinds to choose from, each with its explanation. */
export function offeredKinds(open: Partial<OpenKinds>) {
  const { orderType = '' } = open
  const offers = [
    [KIND.refundOnly, isSet(open.refund_only_status) && orderType !== 'FX'],
    [KIND.returnAndRefund, isSet(open.return_refund_status) && !['PM', 'FX'].includes(orderType)],
    [KIND.exchange, isSet(open.exchange_goods_status)],
  ] as const
  return offers.flatMap(([kind, offered], at) => (offered ? { kind, note: language.returnGoods.Tips[at] } : []))
}

/** What the choice of a kind hands on to the form. An empty `rType` makes the form ask for a picture. */
export const formQuery = (
  kind: number,
  { order_details_id, order_anking, r_status, rType, isbatch }: Query,
): QueryValues => ({
  refund_type: kind,
  order_details_id,
  ...(kind !== KIND.returnAndRefund && { order_anking }),
  ...(kind === KIND.exchange && { r_status }),
  rType: rType ?? '',
  isbatch: isbatch === 'true',
})

/** The amount as it was typed, or the most when it is none or out of range. */
export function allowedAmount(typed: string, most: string) {
  const amount = amountOf(typed)
  return amount && Number(amount) <= Number(most) ? amount : most
}

const send = ({ pictures, ...fields }: AfterSaleApplication & { pictures: string[] }) =>
  pictures.length
    ? uploadSeries('app/order/ReturnData', pictures, { ...fields, explain: encodeURI(fields.explain) })
    : post('app/order/ReturnData', fields)

/**
 * Files an application once: should the answer get lost, the own after-sales tell whether it is there. They don't tell
 * its amount, so they are shown in the place of a summary, which could name another.
 */
export async function apply(page: Page, application: Parameters<typeof send>[0], unconfirmed: string) {
  const lines = application.order_details_id.split(',')
  let filed: AfterSaleRecord | undefined
  const isFiled = async () => {
    const { code, data } = await post('app/order/ReturnDataList', { page: 1, keyword: '', limit: 0 })
    filed = listOf(data?.list).find(({ detailId, r_type }) => lines.includes(String(detailId)) && is(r_type, 0))
    return code === 200 ? !!filed : undefined
  }
  const showFiled = () => page.conclude(0, () => redirectTo('/pagesA/afterSale/afterSale', { searchtxt: filed?.sNo }))
  const file = async (sent: typeof application) => (await send(sent)) ?? {}
  const answer = await fileRecord(page, application, file, isFiled, { unconfirmed, showFiled })
  // The only goods that it names may have been applied for on another phone.
  if (answer && answer.code !== 200 && lines.length === 1) await quietly(isFiled)
  if (!answer || !filed) return answer
  toast(answer.code === 200 ? language.refund.Tips[1] : answer.message)
  await showFiled()
}
