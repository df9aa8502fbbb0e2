/*
 * Converts a stored address into the fields of the edit form, checks the filled form, and compares
 * it with a row of the address book. The region is held in one string, `place`: `formOf` joins its
 * parts with hyphens and `isSaved` splits them there again.
 */
import type { AddressForm, EditableAddress, ShippingAddress } from '@/api/addresses'
import { isPlainName, telephone } from '@/common/validators'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { isDefault } from './addressBook'

export function formOf({ address, province, city_id, county }: Partial<EditableAddress> = {}): AddressForm {
  return {
    user_name: address?.name ?? '',
    mobile: String(address?.tel ?? ''),
    place: [province, city_id, county].filter(Boolean).join('-'),
    is_default: address && isDefault(address) ? 1 : 0,
    address: address?.address ?? '',
  }
}

/**
 * `is_default` is left out on purpose, since its 0 would count as a missing entry.
 */
export const isComplete = ({ user_name, mobile, place, address }: AddressForm) =>
  [user_name, mobile, place, address].every(Boolean)

/** Whether an entry of the address book is what the form says. */
export function isSaved({ user_name, mobile, place, address }: AddressForm, row: ShippingAddress) {
  // `address_xq` has the region in front of the detail: with "ABCD12" and the detail "D12", "ABC"
  // is left to search for each part of `place`.
  const { name, tel, address_xq = '' } = row
  const region = address_xq.slice(0, -address.length)
  return (
    name === user_name &&
    String(tel) === mobile &&
    address_xq.endsWith(address) &&
    place.split('-').every((part) => region.includes(part))
  )
}

/** Tells the first thing that is wrong. */
export function passesChecks(form: AddressForm) {
  if (!isComplete(form)) toast(language.addAddress.complete_info, 1000)
  // The dot belongs to the names of several peoples.
  else if (!isPlainName(form.user_name.replace(/·/g, ''))) toast(language.addAddress.Receiving_verification)
  else return telephone(form.mobile) === 1
  return false
}
