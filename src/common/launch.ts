/*
 * Starts the shop: asks the gateway which store belongs to the configured `appId`, and spreads the
 * answer over `globalData`, `store` and `storage`. `launch` first sets up what needs no answer;
 * then `findStore` ends in one of three ways: no answer leaves a retry in `lookup.again`, a
 * refusal opens the not-found page, and a success publishes the store. Addresses and membership
 * status are requested after that and not awaited, so a settled lookup does not mean that they
 * have arrived.
 */
import type { Numeric } from '@/api'
import type { StoreInfo } from '@/api/shell'
import { assign } from '@/common/values'
import { loadStoredLanguage } from '@/language'
import { send } from '@/platform/http'
import { log } from '@/platform/log'
import { HOME, NOT_FOUND, reLaunch } from '@/platform/pages'
import { useServerCall } from '@/platform/pages/background'
import { storage } from '@/platform/storage'
import { systemInfo } from '@/platform/system'
import { config, type TenantConfig } from '@/common/env'
import { store } from '@/store'
import { storeAddresses, TVN_API_URL } from './addresses'
import { checkUpdate } from './check-update'
import { globalData, lookup } from './globalData'
import { quietly } from './guard'
import { asEnvelope } from './req/operation'
import { postPublic } from './req/request'
import { followOtherTabs } from './session'

const UPDATE_CHECK_DELAY = 3000

/**
 * `/gw` is also how `/gw_trail` begins, so a comparison with a stored URL has to include the `?`
 * that follows, as in `launch`.
 */
const gatewayOf = ({ ADDRESS, version }: TenantConfig) => ADDRESS + (version ? '/gw_trail' : '/gw')

/** Finds the tenant's store and makes it known. The entry page opens meanwhile and waits for none of it. */
export function launch(): Promise<void> {
  // An update may have moved the shop, and the stored URL is where the user's token goes.
  if (!String(storage.get('PLXR_API_URL')).startsWith(`${gatewayOf(config)}?`)) storage.remove('PLXR_API_URL')
  const { ORIGINID, AppleID, appId, ADDRESS } = config
  assign(globalData, { ORIGINID, AppleID, appId, ADDRESS })
  store.nCart = storage.get('nCart') || []
  void loadStoredLanguage()
  followOtherTabs()
  useServerCall(() => askForStore(gatewayOf(config)))
  return lookUp()
}

export function lookUp() {
  // Cleared before asking, so that a retry is on offer only after this lookup, too, has gone
  // unanswered.
  lookup.again = undefined
  return (lookup.done = findStore(gatewayOf(config)))
}

const askForStore = (gateway: string) =>
  quietly(() => send(gateway, { api: 'wx.index.store', appId: config.appId }, { method: 'POST' }))

async function findStore(gateway: string) {
  const body = await askForStore(gateway)
  // A page without an envelope, such as a hotel network's sign-in, is not the server's word on the store.
  const { code, data: info } = asEnvelope<StoreInfo>(body ?? {})
  if (code == null) {
    lookup.again = () => void lookUp()
    return log('wx.index.store', 'no answer')
  }
  // A 200 without an id is treated like a refusal, since the URL below cannot be built without
  // one.
  if (code !== 200 || !info?.id) {
    globalData.isFail = true
    void reLaunch(NOT_FOUND)
    return
  }

  const storeId = info.id
  setTimeout(() => checkUpdate(storeId).catch(() => log('no update')), UPDATE_CHECK_DELAY)
  // For id 7 this ends in `?store_id=7&store_type=2`. The gateway and `?` in front are what
  // `launch` looks for when it decides whether to keep the stored URL.
  publishStore(info, storeId, `${gateway}?store_id=${encodeURIComponent(storeId)}&store_type=2`)
  // Has to read the flag before the next line clears it: only a lookup that follows a refused one
  // leads away from the not-found page.
  if (globalData.isFail) void reLaunch(HOME)
  globalData.isFail = false
  void geturl()
  void getHasGrade()
  publishSystem()
}

function publishStore(info: Partial<StoreInfo>, id: Numeric, url: string) {
  assign(globalData, {
    PLXR_API_URL: url,
    PLXR_STROEID: id,
    SHOP_NAME: info.name ?? '',
    COMPANY_NAME: info.company ?? '',
    SHAREIMG: info.posterUrl ?? '',
    SHOP_LOGO: info.merchant_logo ?? '',
  })
  store.$patch({ SHOP_NAME: globalData.SHOP_NAME, PLXR_API_URL: url })
  storage.set('PLXR_API_URL', url)
  // Goes before `getHasGrade` asks, so a request that fails leaves no status rather than one from
  // an earlier start.
  storage.remove('hasGrade')
  storage.set('url', TVN_API_URL)
  storage.set('grey', info.grey)
  storage.set('skinId', info.wxFileName)
  store.SET_SKIN_ID(info.wxFileName ?? '')
  store.SET_SHOP_LOGO(globalData.SHOP_LOGO)
}

function publishSystem() {
  const { statusBarHeight, language } = systemInfo()
  storage.set('data_height', statusBarHeight)
  // "en-US" is stored as 'en', "zh-CN" as undefined. The language is then loaded again, because
  // `launch` did so before this was written.
  storage.set('language', language.includes('en') ? 'en' : undefined)
  void loadStoredLanguage()
}

/** Resolves with whether the server answered, in which case the addresses are published. */
export async function geturl(): Promise<boolean> {
  const answer = await quietly(() => postPublic('app/url/geturl', { get: 'mini_url,H5,endurl' }))
  if (answer !== undefined) storeAddresses()
  return answer !== undefined
}

export async function getHasGrade() {
  const answer = await quietly(() => postPublic('app/index/get_membership_status'))
  if (answer?.code === 200) storage.set('hasGrade', answer.data?.membership_status)
}
