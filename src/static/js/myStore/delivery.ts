// Choosing the lines of a parcel, and the checks of its waybill.
import type { Numeric } from '@/api'
import type { DeliveryLine, WaybillRequest } from '@/api/storeOrders'
import { is, listOf } from '@/common/values'
import { serverNow } from '@/platform/clock'
import { parseRecord } from '@/platform/url'

export type ChoosableLine = DeliveryLine & { chooseMe?: boolean }

/**
 * The filter keeps the same line objects, so a mark set on a result also shows on the list passed
 * in.
 */
export const shippable = (lines: DeliveryLine[]): ChoosableLine[] => lines.filter(({ r_status }) => is(r_status, 1))

/** False when the line travels otherwise than those already chosen. */
function choose(lines: ChoosableLine[], line: ChoosableLine) {
  // One chosen line with another method is enough to refuse. Methods are compared as strings, so 1
  // and "1" travel together.
  const fits = lines.every((other) => !other.chooseMe || String(other.shipping_method) === String(line.shipping_method))
  line.chooseMe = fits
  return fits
}

/** Like `toggleAll`, false when methods would be mixed. */
export function toggleLine(lines: ChoosableLine[], line: ChoosableLine) {
  if (!line.chooseMe) return choose(lines, line)
  line.chooseMe = false
  return true
}

/**
 * The length check matters because `every` is true for an empty list.
 */
export const allChosen = (lines: ChoosableLine[]) => lines.length > 0 && lines.every(({ chooseMe }) => chooseMe)

export function toggleAll(lines: ChoosableLine[]) {
  // Stops at the first line that does not fit and leaves the earlier ones chosen: with methods 1,
  // 1, 2 and nothing chosen before, the first two end up ticked and the result is false.
  if (!allChosen(lines)) return lines.every((line) => choose(lines, line))
  for (const line of lines) line.chooseMe = false
  return true
}

export interface Service {
  service_type?: Numeric
  service_name?: string
}

export function servicesOf(serviceTypeNames = ''): Service[] {
  const services = parseRecord<Service[]>(serviceTypeNames)
  // Null entries in the parsed list are dropped.
  return listOf(services).flatMap((service) => service ?? [])
}

export type Waybill = Omit<WaybillRequest, 'orderId' | 'orderDetailIds'>

export function complaintAbout(waybill: Waybill, booked: boolean, now = serverNow()) {
  // The first failed check gives the message, so the order is the order of asking. `expectTime` is
  // in seconds and `now` in milliseconds, hence the factor of 1000. Both time checks apply only to
  // a booked pickup.
  const checks: [failed: boolean, text: string][] = [
    [booked && !waybill.expectTime, '请选择预约时间'],
    [booked && waybill.expectTime * 1000 < now, '预约时间需大于当前时间'],
    [waybill.logisticsCompanyId === '', '请选择快递公司'],
    [!waybill.serviceName, '请选择服务类型'],
    [waybill.senderId === '', '请选择发货人'],
    [!waybill.cargoCount, '请输入包裹数量'],
    [!waybill.cargoWeight, '请输入包裹重量'],
    [!waybill.cargoSpaceX, '请输入包裹长度'],
    [!waybill.cargoSpaceY, '请输入包裹宽度'],
    [!waybill.cargoSpaceZ, '请输入包裹高度'],
    [waybill.useInsured === 1 && !waybill.insuredValue, '请输入保价金额'],
  ]
  return checks.find(([failed]) => failed)?.[1]
}
