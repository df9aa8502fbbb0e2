import type { Numeric } from '@/api'
import type { Route } from '@/routes'
import { HOME, navigateBack, redirectTo, reLaunch, stack, switchTab, type Page } from '@/platform/pages'
import type { QueryValues } from '@/platform/url'

export interface BackRouting {
  /** Pages inside a flow receive this code in their query: it leads to the flow's own list instead of the page below. */
  returnR?: Numeric
  types?: string
  order_type?: string
  order_id?: Numeric
}

const ORDER_LISTS = new Map<string, Route>([
  ['IN', '/pagesB/integral/exchange'],
  ['MS', '/pagesB/seckill/seckill_my'],
])

/** For a page that a link may have opened: without a page below, the app starts anew at home. */
export const backOrHome = () => (stack.length > 1 ? navigateBack() : reLaunch(HOME))

/** Whether the page lies right below, where a way to it leads back instead of opening it once more above itself. */
export function liesBelow(route: Route, order_id?: Numeric) {
  const below = stack[stack.length - 2]
  return below?.route === route && (order_id === undefined || below.query.order_id === String(order_id))
}

/** The lists there are the same whatever part of them is shown; an order's detail is that of one order. */
export const returnTo = (route: Route, query: QueryValues & { order_id?: Numeric } = {}) =>
  liesBelow(route, query.order_id) ? navigateBack() : redirectTo(route, query)

const DISTRIBUTION_CENTRE = '/pagesA/distribution/distribution_center'

/** The withdrawal form lies between a withdrawal's result and the centre, which must not open once more above both. */
export function toDistributionCentre() {
  const at = stack.map(({ route }) => route).lastIndexOf(DISTRIBUTION_CENTRE)
  return at < 0 ? redirectTo(DISTRIBUTION_CENTRE) : navigateBack(stack.length - 1 - at)
}

export function routeBack(page: Page, { returnR, types = '', order_type, order_id }: BackRouting) {
  const backSoon = (pages: number) => page.after(200, () => navigateBack(pages))

  switch (parseInt(String(returnR), 10)) {
    case 1:
    case 12:
      return backSoon(1)
    case 2:
      return switchTab('/pages/tabBar/shoppingCart')
    case 3:
      return returnTo('/pagesE/login/login')
    case 4:
      return backSoon(3)
    case 5:
      return returnTo('/pagesE/order/myOrder')
    case 6:
      return switchTab(HOME)
    case 7:
    case 8:
      return switchTab('/pages/tabBar/my')
    case 9:
      return returnTo('/pagesA/myStore/myStore')
    case 10:
      return toDistributionCentre()
    case 11: {
      const list = ORDER_LISTS.get(types)
      return list && returnTo(list, { order_type })
    }
    case 13:
      return returnTo('/pagesE/order/order', { order_id })
    default:
      return stack.length > 1 ? backSoon(1) : switchTab(HOME)
  }
}
