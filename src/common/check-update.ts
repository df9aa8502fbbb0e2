/*
 * Compares the running build with the newest one the server names and hands a newer one to the
 * update page through storage. The running version is recorded first, even where the app is not
 * installed and no request follows.
 */
import type { Answer, Numeric } from '@/api'
import { log } from '@/platform/log'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { isInstalled, systemInfo } from '@/platform/system'
import { globalData } from './globalData'
import { post } from './req/request'

export interface PackageInfo {
  title?: string
  contents?: string
  url?: string
  platform: string
  type: 'app'
  is_mandatory?: Numeric | boolean
  packageName?: string
  versionName?: string
  version: number
}

declare module '@/platform/storage' {
  interface StorageKeys {
    appVersion: string
    __package_info__: PackageInfo
  }
}

const NO_UPDATE = { message: '暂无可用更新' }

/** Opens the update page when a newer build exists, and resolves with the answer then: only that has a `code`. */
export async function checkUpdate(storeId: Numeric, silent = true): Promise<Answer<'app.version.getNewVerion'>> {
  const { osName, versionName, versionCode } = systemInfo()
  storage.set('appVersion', versionName)
  globalData.appVersion = versionName
  if (!isInstalled()) return NO_UPDATE

  const answer = await post('app.version.getNewVerion', {
    store_id: storeId,
    platform: osName === 'android' ? 1 : 2,
    versionNum: versionCode,
  })
  // A silent check rejects with null, which leaves the caller no message to show.
  if (answer.code !== 200) throw silent ? null : { message: answer.message }
  const newest = answer.data
  if (!newest || !Object.keys(newest).length) return silent ? Promise.reject(null) : NO_UPDATE

  const version = parseInt(String(newest.versionNum), 10)
  // Written as a negation so that NaN, from an unreadable number, also ends here. With build 118
  // running, "118" stops and "120" goes on.
  if (!(version > versionCode)) return NO_UPDATE

  // This must precede the navigation, since the page is given only the key.
  storage.set('__package_info__', {
    title: newest.appName,
    contents: newest.info,
    url: newest.downloadAddress,
    platform: osName,
    type: 'app',
    is_mandatory: newest.forceUpdate,
    packageName: newest.packageName,
    versionName: newest.versionName,
    version,
  })
  // Not awaited: the answer returns while the page opens, and a failed opening removes the entry
  // again.
  void navigateTo('/pages/tabBar/upgrade-popup', { local_storage_key: '__package_info__' }).then((opened) => {
    if (opened) return
    log('更新弹框跳转失败')
    storage.remove('__package_info__')
  })
  return answer
}
