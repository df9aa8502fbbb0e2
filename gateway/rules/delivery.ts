import type { ShippingAddress } from '@/api/addresses'
import type { Address, Cents, Goods, Shop, User, UserAddress } from '../records'
import { byId } from '../handlers'

export const addressesOf = (shop: Shop, user: User) => shop.addresses.filter(({ userId }) => userId === user.id)

const defaultOf = <T extends { isDefault: boolean }>(records: T[]): T | undefined =>
  records.find(({ isDefault }) => isDefault) ?? records[0]

/** The one that `id` names among the user's own, else the default. */
export function addressFor(shop: Shop, user: User, id?: string) {
  const own = addressesOf(shop, user)
  return byId(own, id) ?? defaultOf(own)
}

export const fullAddress = ({ province, city, district, street }: Address) => province + city + district + street

export const shippingAddress = (address: UserAddress) =>
  ({
    id: address.id,
    addr_id: address.id,
    name: address.name,
    tel: address.tel,
    address_xq: fullAddress(address),
    is_default: address.isDefault ? 1 : 0,
  }) satisfies ShippingAddress

/** Where all these goods can be collected: the one that `id` names, else their store's default. */
export function pickupStoreFor(shop: Shop, goods: Goods[], id?: string) {
  const offered = shop.pickupStores.filter((place) =>
    goods.every(({ pickup, storeId }) => pickup && storeId === place.storeId),
  )
  return byId(offered, id) ?? defaultOf(offered)
}

export const templatesOf = (shop: Shop, storeId: number) =>
  shop.freightTemplates.filter((each) => each.storeId === storeId)

export const templateOf = (shop: Shop, goods: Goods) => byId(shop.freightTemplates, goods.freightTemplateId)

/** One store's goods travel together, at the freight of the dearest. */
export function freightFor(shop: Shop, goods: Goods[], { province }: Address): Cents {
  const rules = goods.flatMap((each) => (each.virtual ? [] : (templateOf(shop, each)?.rules ?? [])))
  return Math.max(0, ...rules.filter(({ provinces }) => provinces.includes(province)).map(({ freight }) => freight))
}
