/*
 * Turns the server's delivery data into tabs of carriers and into the trace of a waybill. `tabsOf`
 * works on an answer already loaded, while `getLogisticDetail` asks for one trace at a time.
 * Domestic and cross-border orders use different endpoints with different answers, and both are
 * brought to the same entries.
 */
import type { ApiEnvelope, Numeric } from '@/api'
import type { LogisticsInfo, Waybill } from '@/api/logistics'
import { dateFormat } from '@/common/dates'
import { tellIfOffline, type Loader } from '@/common/loader'
import { post } from '@/common/req/request'
import { listOf } from '@/common/values'
import { language } from '@/language'
import { parseRecord } from '@/platform/url'

/** What a card shows. Its button copies the number. */
export interface Carrier {
  title?: string
  facts?: [label: string, value: string | undefined][]
  /** The parcel's, or the courier's phone. */
  number?: string
}

export interface LogisticsTab {
  name: string
  carriers: Carrier[]
  /** Only a waybill has a trace. */
  waybill?: Waybill
}

export interface TraceEntry {
  time?: string
  text?: string
}

export function tabsOf(info: Partial<LogisticsInfo>, crossBorder: boolean): LogisticsTab[] {
  const waybills = (info.logisticsList ?? []).map((waybill, at) => {
    // Must match the endpoint that is asked later, so both functions need the same `crossBorder`.
    const number = crossBorder ? waybill.emsNo : waybill.orderIdNo
    const carrier = { title: waybill.deliveryName, number }
    return { name: `快递运单${at + 1}`, carriers: [carrier], waybill }
  })
  const couriers = (info.shipperList ?? []).map(({ shipperName, shipperPhone, products }): Carrier => ({
    facts: [
      ['配送员姓名', shipperName],
      ['配送员手机', shipperPhone],
      ['商品信息', String(products ?? '')],
    ],
    number: shipperPhone,
  }))
  const selfService = (info.simpleLogisticsList ?? []).map(({ deliveryName, deliveryNo }) => ({
    title: deliveryName,
    number: deliveryNo,
  }))
  const tabs = [...waybills, { name: '商家配送', carriers: couriers }, { name: '自助物流', carriers: selfService }]
  // Couriers and self-service always get a tab above, even with nothing in it, and the empty ones
  // go here. A waybill's tab has exactly one carrier and stays.
  return tabs.filter(({ carriers }) => carriers.length)
}

/**
 * The server counts in seconds. A missing or zero time becomes null, so that no NaN reaches
 * `dateFormat`.
 */
const timeOf = (seconds: Numeric | undefined) => dateFormat(Number(seconds) * 1000 || null)

export async function getLogisticDetail(orderNo: string, crossBorder: boolean): Promise<ApiEnvelope<TraceEntry[]>> {
  if (crossBorder) {
    const answer = await post('app.logistics.order.ems.trail', { orderNo })
    // This trace needs parsing before it can be read as a list.
    const entries = parseRecord<{ opTime?: string; opDesc?: string }[]>(answer.data ?? '')
    const data = listOf(entries).map((entry) => ({ time: entry?.opTime, text: entry?.opDesc }))
    return { ...answer, data }
  }
  const answer = await post('app.logistics.order.trail', { orderNo })
  const data = answer.data?.path_item_list?.map((entry) => ({
    time: timeOf(entry.action_time),
    text: entry.action_msg,
  }))
  // Only `data` is replaced, so the caller can still read the rest of the envelope. Without a
  // `path_item_list` it is undefined, not an empty list.
  return { ...answer, data }
}

export const tellFailedLoad = (loader: Loader) => tellIfOffline(loader, language.expressage.loading_fail, 2000)
