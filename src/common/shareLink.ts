import { HOME, redirectTo, switchTab } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { withQuery, type Query } from '@/platform/url'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The app was reached by a shared link. It stays after a goods link. */
    isfx: boolean
    pages: string
    pro_id: string
    activity_no: string
    sNo: string
    friend: boolean
    /** "1" for a group buy of the platform. */
    a_type: string
  }
}

/** Leads on from the landing page. A group goes by way of the home tab, and through storage: a switch has no query. */
export function followShareLink(link: Query) {
  const { pages, productId, fatherId, fx_id } = link
  const isGroup = pages === 'groupDetailed' || pages === 'group_end'
  storage.set('isfx', true)
  storage.set('a_type', isGroup && Number(link.a_type) === 1 ? '1' : undefined)

  if (pages === 'goodsDetailed') {
    const distribution = fatherId && link.isDistribution && { isDistribution: true, fx_id }
    const referral = fatherId && { fatherId }
    void redirectTo('/pagesE/goods/goodsDetailed', { productId, isfx: true, ...referral, ...distribution })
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

/** The route of the group that the landing page left for the home tab, if any. It can be taken once. */
export function takeSharedGroup(): string | undefined {
  const pages = storage.get('isfx') && storage.get('pages')
  if (pages !== 'groupDetailed' && pages !== 'group_end') return undefined

  const a_type = storage.get('a_type')
  const target =
    pages === 'groupDetailed'
      ? { pro_id: storage.get('pro_id'), activity_no: storage.get('activity_no') }
      : { sNo: storage.get('sNo'), friend: true }
  storage.remove('isfx', 'pages', 'a_type', 'pro_id', 'activity_no', 'sNo', 'friend')
  return withQuery(`/pagesA/group/${pages}`, { ...target, isfx: true, ...(a_type && { a_type }) })
}
