/*
 * Gives the first demo user some favourite goods and stores, through the same `addFavourite` rule
 * that the shop uses, one at a time in list order.
 */
import type { Shop } from '../records'
import { addFavourite, type FavouriteKind } from '../rules/favourites'
import { SAMPLES } from './catalogue'
import { demoUser } from './users'

const FAVOURITES: [FavouriteKind, number][] = [
  ['goods', SAMPLES.deleted],
  ['goods', SAMPLES.presale],
  ['goods', 17],
  ['goods', 9],
  ['store', 5],
  ['store', 4],
]

export function seedFavourites(shop: Shop) {
  for (const [kind, id] of FAVOURITES) addFavourite(shop, demoUser(shop, 1), kind, id)
}
