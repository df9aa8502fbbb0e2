/*
 * Moves between pages; a route that needs a login is handed to the gate of the given page, wrapped
 * in that page's `unlessLeft`, instead of being opened directly.
 */
import { HOME, navigateBack, navigateTo, switchTab, type Destination } from '@/platform/pages'
import { gateOf, LOGIN_AND_RETURN, type GateHost } from './gate'

export const navigator = {
  async to(route: Destination, needsLogin = false, page?: GateHost) {
    if (!needsLogin) await navigateTo(route)
    else if (page)
      await gateOf(page)?.handleAfterAuth(
        page,
        LOGIN_AND_RETURN,
        page.$page.unlessLeft(() => navigateTo(route)),
      )
  },
  back: () => navigateBack(),
  switchTab,
  toHome: () => switchTab(HOME),
}
