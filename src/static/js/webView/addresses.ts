import { TVN_H5_DEFURL } from '@/common/addresses'
import { globalData } from '@/common/globalData'
import { mayFrame } from '@/platform/frames'
import { storage } from '@/platform/storage'
import type { Query, QueryValues } from '@/platform/url'
import { formHosts } from '@/common/env'
import { store } from '@/store'

/** The operator's web apps read their values raw, so only what could add or end a field is escaped. */
function joined(values: QueryValues): string {
  const escape = (value: unknown) => String(value ?? '').replace(/[%&#+=\s]/g, encodeURIComponent)
  return Object.entries(values)
    .map(([key, value]) => `${key}=${escape(value)}`)
    .join('&')
}

export function webFormAddress({ formId, title, demandId, pageType, apiType }: Query): string {
  const [apiHost = '', formHost = ''] = formHosts.find(([host]) => host && globalData.ADDRESS.includes(host)) ?? []
  const values = joined({
    formId,
    title,
    store_id: globalData.PLXR_STROEID,
    store_type: 1,
    access_id: store.access_id || storage.get('tolvaneAccessId'),
    demandId,
    pageType: pageType || 1,
    apiType: apiType || 'null',
  })
  return `${globalData.ADDRESS.replace(apiHost, formHost)}/#/formRender?${values}`
}

export function preSaleAddress(base: string, { status, id }: Query): string {
  // What cannot be framed opens in the system's browser, whose history would keep the token.
  const known = (key: 'access_id' | 'user_phone') => (mayFrame(base) ? storage.get(key) : '')
  const tail = { access_id: known('access_id'), phone: known('user_phone'), url: TVN_H5_DEFURL }
  if (status === '0' || status === '1') return `${base}#/pagesC/preSale/myPreSale?${joined({ status, ...tail })}`
  if (id) return `${base}#/pagesC/preSale/goodsDetailed?${joined({ pro_id: id, ...tail })}`
  return `${base}#/?${joined(tail)}`
}
