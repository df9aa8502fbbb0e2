// What the home tab looks up on the side. None of it is worth a word when it fails.
import type { UpdateRecord } from '@/api/home'
import { TVN_ENDURL } from '@/common/addresses'
import { quietly } from '@/common/guard'
import { TolvaneCommon } from '@/common/tolvaneCommon'
import { send } from '@/platform/http'
import { storage } from '@/platform/storage'
import { isInstalled, systemInfo } from '@/platform/system'

export interface NewApp extends UpdateRecord {
  /** The address for this phone. */
  url?: string
}

export async function findNewApp(): Promise<NewApp | undefined> {
  if (!isInstalled()) return undefined
  const { osName, versionName, appName } = systemInfo()
  const service = `${storage.get('endurl') || TVN_ENDURL}widgetinfo/update.php?store_id=${TolvaneCommon.TVN_STORE_ID}`
  const body = await quietly(() => send(service, { version: versionName, name: appName }))
  const record: UpdateRecord = body && typeof body === 'object' ? body : {}
  if (Number(record.status) !== 1) return undefined
  return { ...record, url: osName === 'android' ? record.android_url : record.ios_url }
}

/** The number of unpaid orders that the last sign-in left behind. It is told once. */
export function takeUnpaidCount(): number {
  const count = Number(storage.get('myPopup'))
  if (!(count > 0) || Number(storage.get('login_key'))) return 0
  storage.set('login_key', 1)
  return count
}
