import type { Numeric } from '@/api'
import { isSet } from '@/common/values'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'

export const openStore = (shop_id: Numeric | undefined) => navigateTo('/pagesA/store/store', { shop_id })

/** To the enterprise behind a store, or to the store's front page where it has none. */
export function wayToSeller({ originCusId, shop_id }: { originCusId?: Numeric; shop_id?: Numeric }) {
  if (isSet(originCusId)) return () => navigateTo('/pagesD/enterprise/enterprise-detail', { id: originCusId })
  return isSet(shop_id) ? () => openStore(shop_id) : undefined
}

export const isClosed = ({ is_open }: { is_open?: Numeric }) => Number(is_open) === 2

/** Of the region that the buyer chose; empty before that. */
export const storedPosition = () => ({ longitude: storage.get('longitude'), latitude: storage.get('latitude') })
