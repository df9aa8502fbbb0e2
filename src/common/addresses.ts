/*
 * Builds the service addresses from the configured origins, copies three of them into storage when
 * asked, and picks the API address in use: a stored value first, then the store's, then the
 * default here.
 */
import { storage } from '@/platform/storage'
import { rootOrigin, webBase } from '@/common/env'
import { store } from '@/store'

export const TVN_ROOT_URL = rootOrigin
export const TVN_ROOT_VERSION_URL = `${rootOrigin}/pic/`
export const TVN_API_URL = `${rootOrigin}/gw?store_id=null&`
export const TVN_H5_DEFURL = webBase
export const TVN_ENDURL = `${rootOrigin}/gw/`

const addresses = { url: `${TVN_API_URL}&store_type=2`, h5_url: TVN_H5_DEFURL, endurl: TVN_ENDURL }

export function storeAddresses() {
  for (const key of ['url', 'h5_url', 'endurl'] as const) storage.set(key, addresses[key])
}

export const apiUrl = () => storage.get('PLXR_API_URL') || store.PLXR_API_URL || TVN_API_URL
