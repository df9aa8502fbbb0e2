import { reactive } from 'vue'
import type { Numeric } from '@/api'
import { config } from '@/static/js/env'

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
    /** The signed-in user's own store. */
    shop_id: Numeric
    longitude: Numeric
    latitude: Numeric
  }
}

/** What the launch learns. Reactive, because the entry page is drawn before the lookup answers. */
export const globalData = reactive({
  ISDEVTOOLS: false,
  PLXR_API_URL: '',
  PLXR_STROEID: '' as Numeric,
  isFail: false,
  SHOP_NAME: '',
  SHAREIMG: '',
  SHOP_LOGO: '',
  isIphoneXup: false,
  ORIGINID: config.ORIGINID,
  AppleID: '',
  appId: '',
  ADDRESS: '',
  COMPANY_NAME: '',
  appVersion: '',
})

/** `done` settles when the store lookup has ended, either way. A page opened by a link can be earlier than that. */
export const lookup = { done: Promise.resolve() }
