import type { Numeric } from '@/api'
import { HOME, redirectTo, stack, switchTab } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { withQuery, type Query } from '@/platform/url'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The app was reached by a shared link. It stays after a goods link. */
    isfx: boolean | Numeric
    pages: string
    productId: string
    pro_id: string
    activity_no: string
    sNo: string
    friend: boolean
    /** "1" for a group buy of the platform. */
    a_type: string
  }
}

/** The route of what a link names by `pages`, if it names anything. */
function sharedRoute({ pages, productId, fatherId, pro_id, activity_no, sNo, a_type }: Query): string | undefined {
  const platform = a_type && { a_type }
  if (pages === 'goodsDetailed')
    return withQuery('/pagesE/goods/goodsDetailed', { productId, isfx: true, ...(fatherId && { fatherId }) })
  if (pages === 'groupDetailed')
    return withQuery('/pagesA/group/groupDetailed', { pro_id, activity_no, isfx: true, ...platform })
  if (pages === 'group_end') return withQuery('/pagesA/group/group_end', { sNo, friend: true, isfx: true, ...platform })
}

/** Leads on from the landing page. A group goes by way of the home tab, and through storage: a switch has no query. */
export function followShareLink(link: Query) {
  const { pages, fatherId, fx_id } = link
  const isGroup = pages === 'groupDetailed' || pages === 'group_end'
  const a_type = isGroup && Number(link.a_type) === 1 ? '1' : undefined
  // The switch would close the pages below, and what is being written there.
  if (isGroup && stack.length > 1) return void redirectTo(sharedRoute({ ...link, a_type }) ?? '')
  storage.set('isfx', true)
  storage.set('a_type', a_type)

  if (pages === 'goodsDetailed') {
    const distribution = fatherId && link.isDistribution && { isDistribution: true, fx_id }
    void redirectTo(sharedRoute(link) ?? '', distribution || {})
  }
  if (!isGroup) return

  storage.set('pages', pages)
  if (pages === 'groupDetailed') {
    storage.set('activity_no', link.activity_no)
    storage.set('pro_id', link.pro_id)
  } else {
    storage.set('sNo', link.sNo)
    storage.set('friend', true)
  }
  void switchTab(HOME)
}

/** The route of what was shared, when the home tab's own query names it. */
export const sharedInQuery = (query: Query) => (query.isfx ? sharedRoute(query) : undefined)

const HAND_OVER = ['pages', 'productId', 'pro_id', 'activity_no', 'sNo', 'a_type'] as const

/** The route of what was left in storage for the home tab. It can be taken once. */
export function takeSharedInStorage(): string | undefined {
  const link: Query = Object.fromEntries(HAND_OVER.map((key) => [key, storage.get(key)]))
  const route = storage.get('isfx') ? sharedRoute({ ...link, fatherId: storage.get('fatherId') }) : undefined
  if (!route) return undefined
  storage.remove('isfx', 'friend', ...HAND_OVER)
  if (link.pages === 'goodsDetailed') storage.remove('fatherId')
  return route
}
