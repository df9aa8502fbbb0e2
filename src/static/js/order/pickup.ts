import { reactive } from 'vue'
import type { PickupCode } from '@/api/orders'
import type { Page } from '@/platform/pages'

interface Pickup {
  show: boolean
  receiving_check: PickupCode
  /** Loads the order again once the popup is closed: the goods may have been handed out meanwhile. */
  refresh(): unknown
}

const pickups = new WeakMap<Page, Pickup>()

/** Joins the buttons of a page's orders to its one popup. */
export function pickupOf(page: Page): Pickup {
  const pickup = pickups.get(page) ?? reactive({ show: false, receiving_check: {}, refresh() {} })
  pickups.set(page, pickup)
  return pickup
}
