import type { Shop, User } from '../records'
import { perShop } from '../handlers'

export type FavouriteKind = 'goods' | 'store' | 'meeting' | 'article' | 'salon'

export interface Favourite {
  id: number
  userId: number
  kind: FavouriteKind
  /** The id of the record of that kind. */
  targetId: number
}

const state = perShop(() => ({ lastId: 0, records: [] as Favourite[] }))

/** A user's favourites of one kind, the latest first. A visitor has none. */
export const favouritesOf = (shop: Shop, user: User | undefined, kind: FavouriteKind) =>
  state(shop)
    .records.filter((record) => record.userId === user?.id && record.kind === kind)
    .reverse()

export const findFavourite = (shop: Shop, user: User | undefined, kind: FavouriteKind, targetId: number) =>
  favouritesOf(shop, user, kind).find((record) => record.targetId === targetId)

/** What is a favourite already keeps its record. */
export function addFavourite(shop: Shop, user: User, kind: FavouriteKind, targetId: number): Favourite {
  const known = findFavourite(shop, user, kind, targetId)
  if (known) return known
  const record = { id: ++state(shop).lastId, userId: user.id, kind, targetId }
  state(shop).records.push(record)
  return record
}

export function removeFavourite(shop: Shop, favourite: Favourite) {
  state(shop).records = state(shop).records.filter((record) => record !== favourite)
}

/** How many of the demo's own users follow a store. */
export const followersOf = (shop: Shop, storeId: number) =>
  state(shop).records.filter((record) => record.kind === 'store' && record.targetId === storeId).length
