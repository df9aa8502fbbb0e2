/*
 * Keeps the products reserved ahead of their sale in storage, with no second entry for a product
 * already held. `checkReserve` prunes the list before it answers, so asking also writes.
 */
import type { Numeric } from '@/api'
import { deadlineAt, hasPassed } from '@/common/countdown'
import { storage } from '@/platform/storage'

interface Reservation {
  pro_id?: Numeric
  /** When the sale starts, in milliseconds since 1970. */
  remainingTime?: Numeric
  name?: string
}

declare module '@/platform/storage' {
  interface StorageKeys {
    reserve: Reservation[]
  }
}

function stored(): Reservation[] {
  const list = storage.get('reserve')
  // A stored value that is no list counts as an empty one.
  return Array.isArray(list) ? list.filter(Boolean) : []
}

/**
 * Compares as text: 7 and '7' are one product.
 */
const holds = (list: Reservation[], id: Numeric | undefined) => list.some(({ pro_id }) => String(pro_id) === String(id))

/** Whether the product is reserved. It drops the reservations whose sale has started. */
export function checkReserve(pro_id: Numeric) {
  const ahead = stored().filter(({ remainingTime }) => !hasPassed(deadlineAt(remainingTime)))
  storage.set('reserve', ahead)
  return holds(ahead, pro_id)
}

export function keepReservation({ pro_id, remainingTime, name }: Reservation) {
  const list = stored()
  // An entry already held keeps its old start time.
  if (!holds(list, pro_id)) storage.set('reserve', [...list, { pro_id, remainingTime, name }])
}
