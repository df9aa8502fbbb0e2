/*
 * Runs the way that `wayToSeller` returns on mounted pages and compares the topmost route.
 */
import { expect, it } from 'vitest'
import { mountPages, openRoutes } from '@/testing'
import { wayToSeller } from './stores'

// The text '0' counts as unset, so the second seller falls through to the store.
it.each([
  [{ originCusId: 4, shop_id: 7 }, '/pagesD/enterprise/enterprise-detail'],
  [{ originCusId: '0', shop_id: 7 }, '/pagesA/store/store'],
  [{ shop_id: 0 }, '/pages/tabBar/home'],
])('the seller %j is met on %s', async (seller, route) => {
  await mountPages()
  // With neither id set there is no way to call, and the home page stays on top.
  await wayToSeller(seller)?.()
  expect(openRoutes().pop()).toBe(route)
})
