import type { Address, Instant, Merchant, Shop, Store, User } from '../records'
import { byId, refuse, signedIn, type Context } from '../handlers'
import { dayOf } from './clock'
import { moveMoney } from './ledgers'

export const storeOwnedBy = (shop: Shop, user: User) => shop.stores.find(({ ownerId }) => ownerId === user.id)

export const merchantOf = (shop: Shop, store: Store): Merchant =>
  shop.merchants.find(({ storeId }) => storeId === store.id) ?? refuse('店铺不存在')

export const storeOfUser = (context: Context): Store =>
  storeOwnedBy(context.shop, signedIn(context)) ?? refuse('您还未开通店铺')

/** The store of the signed-in user, which the request must name. Every handler of the back office starts here. */
export function ownStore(context: Context, id: string | undefined): Store {
  const store = storeOfUser(context)
  return store.id === Number(id) ? store : refuse('无权操作该店铺')
}

/** A store owes one deposit, so every try pays under the same number. */
export const depositNumber = (shop: Shop, store: Store) => `BZJ${shop.mall.id}${String(store.id).padStart(6, '0')}`

export function returnDeposit(shop: Shop, store: Store) {
  const owner = byId(shop.users, store.ownerId ?? undefined)
  if (owner && store.deposit) moveMoney(shop, owner, store.deposit.amount, 'refund', depositNumber(shop, store))
  store.deposit = undefined
}

/** Reads the `city_all` and `address` of a request. */
export function addressFrom({ city_all = '', address = '' }): Address {
  const [province, city, district = ''] = city_all.split('-')
  return province && city ? { province, city, district, street: address } : refuse('请选择所在地区')
}

export const regionNames = ({ province, city, district, street }: Address) => ({
  sheng: province,
  shi: city,
  xian: district,
  address: street,
})

/** Groups records that are in the order of time by their day, which the back office writes without leading zeros. */
export function byDay<T, View>(records: T[], timeOf: (record: T) => Instant, view: (record: T) => View) {
  const groups: { time: string; res: View[] }[] = []
  for (const record of records) {
    const time = dayOf(timeOf(record)).replace(/-0/g, '-')
    if (groups.at(-1)?.time !== time) groups.push({ time, res: [] })
    groups.at(-1)?.res.push(view(record))
  }
  return groups
}
