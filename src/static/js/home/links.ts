import type { HomeLink } from '@/api/home'
import { withQuery } from '@/platform/url'

/** What the server writes in place of a route to mean customer service. */
export const CUSTOMER_SERVICE = '在线客服'

export const isContact = ({ openType, url }: HomeLink) => openType === 'contact' || url === CUSTOMER_SERVICE

/** The route of an entry, with the entry's name as the title of the page it opens. */
export const titledRoute = ({ url, name }: HomeLink & { name?: string }) => withQuery(url ?? '', { title: name })
