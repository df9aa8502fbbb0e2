/*
 * Fills the pickup store form from a record and names the first required field left empty, or
 * nothing.
 */
import type { PickupStoreForm, PickupStoreToEdit } from '@/api/myStore'
import { regionText } from './regions'

/**
 * Opening hours may come alone or in a list, whose first entry counts; no record gives a blank
 * form.
 */
export const pickupForm = (record: PickupStoreToEdit = {}): PickupStoreForm => ({
  name: record.name ?? '',
  mobile: String(record.mobile ?? ''),
  business_hours: [record.business_hours].flat()[0] ?? '',
  city_all: regionText(record),
  address: record.address ?? '',
  is_default: Number(record.is_default) === 1 ? 1 : 0,
})

export function pickupProblem({ name, mobile, business_hours, city_all }: PickupStoreForm) {
  if (!name) return '门店名称不能为空！'
  if (!mobile) return '联系电话不能为空！'
  if (!business_hours) return '请设置门店营业时间！'
  if (!city_all) return '请设置门店地址！'
}
