import type { Shop, User } from '../records'
import { byId } from '../handlers'
import { now } from './clock'

/** Nothing once the membership has run out. */
export const gradeOf = (shop: Shop, { membership }: User) =>
  membership && now(shop) < membership.until ? byId(shop.grades, membership.gradeId) : undefined

/** The share of a price that the user pays: 0.9 is 10 % off. */
export const memberRate = (shop: Shop, user: User): number => gradeOf(shop, user)?.rate ?? 1
