import type { Address, Cents } from './values'

export interface Consignee extends Address {
  name: string
  tel: string
}

export interface UserAddress extends Consignee {
  id: number
  userId: number
  isDefault: boolean
}

export interface PickupStore extends Address {
  id: number
  storeId: number
  name: string
  mobile: string
  /** "09:00~18:00" */
  hours: string
  isDefault: boolean
}

export interface FreightTemplate {
  id: number
  storeId: number
  name: string
  /** 0 a courier, 1 the store's own delivery. */
  method: 0 | 1
  isDefault: boolean
  /** Provinces by name. One that no rule names costs nothing. */
  rules: { freight: Cents; provinces: string[] }[]
}
