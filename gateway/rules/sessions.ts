/*
 * Keeps each shop's sessions in memory under random tokens; a user may hold several at once, and
 * closeSessions ends them all together.
 */
import { randomUUID } from 'node:crypto'
import type { Shop, User } from '../records'
import { perShop } from '../handlers'

/** Users by token. */
export const sessions = perShop(() => new Map<string, User>())

export function openSession(shop: Shop, user: User): string {
  const token = randomUUID()
  sessions(shop).set(token, user)
  return token
}

export function closeSessions(shop: Shop, user: User) {
  for (const [token, holder] of sessions(shop)) if (holder === user) sessions(shop).delete(token)
}
