import type { HomeLink } from '@/api/home'
import { takeSharedGroup } from '@/common/shareLink'
import { storage } from '@/platform/storage'
import { withQuery, type Query } from '@/platform/url'

declare module '@/platform/storage' {
  interface StorageKeys {
    productId: string
  }
}

/** What the server writes in place of a route to mean customer service. */
export const CUSTOMER_SERVICE = '在线客服'

export const isContact = ({ openType, url }: HomeLink) => openType === 'contact' || url === CUSTOMER_SERVICE

/** The route of an entry, with the entry's name as the title of the page it opens. */
export const titledRoute = ({ url, name }: HomeLink & { name?: string }) => withQuery(url ?? '', { title: name })

const sharedGoods = (productId?: string, fatherId?: string) =>
  withQuery('/pagesE/goods/goodsDetailed', { productId, isfx: true, ...(fatherId && { fatherId }) })

/** The route of what was shared, when the home tab's own query names it. */
export function sharedInQuery({ isfx, pages, productId, fatherId, pro_id, activity_no, a_type, sNo }: Query) {
  if (!isfx) return undefined
  if (pages === 'goodsDetailed') return sharedGoods(productId, fatherId)
  if (pages === 'groupDetailed')
    return withQuery('/pagesA/group/groupDetailed', { pro_id, activity_no, isfx: true, ...(a_type && { a_type }) })
  return pages === 'group_end' ? withQuery('/pagesA/group/group_end', { sNo, friend: true, isfx: true }) : undefined
}

/** The route of what was shared, when it was left in storage. It can be taken once. */
export function takeSharedInStorage() {
  if (!storage.get('isfx') || storage.get('pages') !== 'goodsDetailed') return takeSharedGroup()
  const route = sharedGoods(storage.get('productId'), storage.get('fatherId'))
  storage.remove('isfx', 'pages', 'fatherId', 'productId')
  return route
}
