import type { Numeric } from '@/api'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'

export const openStore = (shop_id: Numeric | undefined) => navigateTo('/pagesA/store/store', { shop_id })

export const isClosed = ({ is_open }: { is_open?: Numeric }) => Number(is_open) === 2

/** Of the region that the buyer chose; empty before that. */
export const storedPosition = () => ({ longitude: storage.get('longitude'), latitude: storage.get('latitude') })
