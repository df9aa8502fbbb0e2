import { SAMPLES, type Shop, type User } from '../demo'
import { perShop } from '../handlers'

type Kind = 'goods' | 'store' | 'meeting' | 'article' | 'salon'

export interface Favourite {
  id: number
  userId: number
  kind: Kind
  /** The id of the record of that kind. */
  targetId: number
}

const DEMO_USER = 1
const DEMO_FAVOURITES: [Kind, number][] = [
  ['goods', SAMPLES.deleted],
  ['goods', SAMPLES.presale],
  ['goods', 17],
  ['goods', 9],
  ['store', 5],
  ['store', 4],
]

const state = perShop(() => ({
  lastId: DEMO_FAVOURITES.length,
  records: DEMO_FAVOURITES.map(([kind, targetId], at): Favourite => ({
    id: at + 1,
    userId: DEMO_USER,
    kind,
    targetId,
  })),
}))

/** A user's favourites of one kind, the latest first. A visitor has none. */
export const favouritesOf = (shop: Shop, user: User | undefined, kind: Kind) =>
  state(shop)
    .records.filter((record) => record.userId === user?.id && record.kind === kind)
    .reverse()

export const findFavourite = (shop: Shop, user: User | undefined, kind: Kind, targetId: number) =>
  favouritesOf(shop, user, kind).find((record) => record.targetId === targetId)

/** What is a favourite already keeps its record. */
export function addFavourite(shop: Shop, user: User, kind: Kind, targetId: number): Favourite {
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
