import type { Numeric } from '@/api'
import type { EnterpriseCard, EnterpriseFilter } from '@/api/enterprises'
import { throttle } from '@/common/guard'
import { createPagedList, type PagedList } from '@/common/pagedList'
import { postDirect, type postPublic } from '@/common/req/request'
import { commaList } from '@/common/values'
import { navigateTo } from '@/platform/pages'
import type { Place } from '@/platform/phone'

export const createEnterpriseList = (footerFrom = 10) => createPagedList<EnterpriseCard>({ stop: 'total', footerFrom })

export function listEnterprises(
  list: PagedList<EnterpriseCard>,
  filter: EnterpriseFilter,
  road: typeof postPublic = postDirect,
) {
  return list.start({
    ask: (pageNo) => road('saas.shop.getListForApp', { type: 1, definiteType: '', ...filter, pageNo, pageSize: 10 }),
    rows: (data) => data.dataList,
    total: (data) => data.total,
  })
}

export const openEnterprise = (id: Numeric, wait?: number) =>
  throttle(() => navigateTo('/pagesD/enterprise/enterprise-detail', { id }), wait)

export const logoOf = ({ merchant_logo, logo }: EnterpriseCard) => merchant_logo || logo

export const labelsOf = (enterprise: Pick<EnterpriseCard, 'service_type' | 'serviceType'>) =>
  commaList(enterprise.service_type ?? enterprise.serviceType)

export function placeOf({ lat, lng }: EnterpriseCard): Place | undefined {
  const latitude = parseFloat(String(lat))
  const longitude = parseFloat(String(lng))
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180 ? { latitude, longitude } : undefined
}
