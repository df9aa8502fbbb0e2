import type { Shop, User } from '../demo'

/** The share of a price that the user pays: 0.9 is 10 % off. */
export const memberRate = (_shop: Shop, user: User): number => user.memberRate ?? 1
