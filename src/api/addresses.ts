import type { NoFields, Numeric } from '.'

export interface ShippingAddress {
  id: Numeric
  /** The same id again. */
  addr_id?: Numeric
  name?: string
  tel?: string
  /** Region and street in one text. */
  address_xq?: string
  is_default?: Numeric
}

export interface AddressForm {
  user_name: string
  mobile: string
  /** The names of province, city and district, joined by "-". */
  place: string
  is_default: 0 | 1
  /** The street. */
  address: string
}

export interface EditableAddress {
  address: Omit<ShippingAddress, 'id'> & { address?: string }
  province: string
  /** The city's name. */
  city_id: string
  county: string
}

declare module '.' {
  interface Operations {
    'app/address/index': { fields: NoFields; data: { adds: ShippingAddress[] } }
    'app/address/set_default': { fields: { addr_id: Numeric }; data: unknown }
    'app/address/del_adds': { fields: { addr_id: Numeric }; data: unknown }
    'app/address/up_addsindex': { fields: { addr_id: Numeric }; data: EditableAddress }
    'app/address/SaveAddress': { fields: AddressForm; data: { address_id: Numeric; is_default: Numeric } }
    'app/address/up_adds': { fields: AddressForm & { addr_id: Numeric }; data: unknown }
  }
}
