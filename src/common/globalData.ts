import { reactive } from 'vue'
import type { Numeric } from '@/api'
import { TransportError } from '@/platform/http'
import { storage, type StorageKeys } from '@/platform/storage'
import { config } from '@/common/env'

declare module '@/platform/storage' {
  interface StorageKeys {
    PLXR_API_URL: string
    url: string
    h5_url: string
    endurl: string
    grey: Numeric | boolean
    skinId: string
    data_height: number
    hasGrade: Numeric
    longitude: Numeric
    latitude: Numeric
  }
}

/** Written once per start: whoever clears the storage keeps these. */
export const LAUNCH_KEYS: (keyof StorageKeys)[] = [
  'PLXR_API_URL',
  'url',
  'h5_url',
  'endurl',
  'grey',
  'skinId',
  'data_height',
  'language',
  'hasGrade',
  'appVersion',
]

/** What the launch learns. Reactive, because the entry page is drawn before the lookup answers. */
export const globalData = reactive({
  PLXR_API_URL: '',
  PLXR_STROEID: '' as Numeric,
  isFail: false,
  SHOP_NAME: '',
  SHAREIMG: '',
  SHOP_LOGO: '',
  ORIGINID: config.ORIGINID,
  AppleID: '',
  appId: '',
  ADDRESS: '',
  COMPANY_NAME: '',
  appVersion: '',
})

export const lookup = {
  /** Settles when the latest store lookup has ended, either way. A page opened by a link can be earlier than that. */
  done: Promise.resolve(),
  /** There while the latest lookup has ended without an answer: starts the next one. */
  again: undefined as (() => void) | undefined,
}

/**
 * Every call passes here first. While no API URL is stored it waits for the lookup, and shares its lost connection.
 * `fresh` waits for a running lookup in any case: for what is not stored.
 */
export async function storeFound({ fresh = false } = {}) {
  lookup.again?.()
  if (fresh || !storage.get('PLXR_API_URL')) await lookup.done
  if (lookup.again && !storage.get('PLXR_API_URL')) throw new TransportError('request:fail no store')
}
