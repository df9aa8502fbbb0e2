import type { DemandRecord, DemandStatus, DemandType } from '@/api/demands'
import { GMTConvert } from '@/common/dates'
import { quietly } from '@/common/guard'
import { postPublic } from '@/common/req/request'
import type { Tone } from '@/components/community/StateTag.vue'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { parseRecord } from '@/platform/url'

export const STATUS_TONES: Record<DemandStatus, Tone> = {
  待审核: 'waiting',
  已下架: 'warning',
  对接中: 'good',
  已拒绝: 'bad',
  已结束: 'over',
}

/** What its publisher may do with a demand. `shelf` is the label of the button that takes it off or puts it back. */
export function actionsFor({ statusName, show }: Pick<DemandRecord, 'statusName' | 'show'>) {
  const docking = statusName === '对接中'
  return { edit: !docking, shelf: docking ? (show ? '下架' : '上架') : '' }
}

export function isOwn({ userId }: DemandRecord): boolean {
  const userinfo = storage.get('userinfo')
  const known = [storage.get('user_id'), userinfo && userinfo.user?.user_id]
  return known.some((id) => !!id && String(id) === String(userId))
}

/** Nothing when the types did not arrive. */
export async function fetchTypes(): Promise<DemandType[] | undefined> {
  const answer = await quietly(() => postPublic('admin.demand.type.page'))
  return answer?.code === 200 ? (answer.data?.list ?? []) : undefined
}

export const typeIndex = (types: DemandType[], type: DemandRecord['type']) =>
  types.findIndex(({ id }) => String(id) === String(type))

export const typeName = (types: DemandType[], type: DemandRecord['type']) => types[typeIndex(types, type)]?.name ?? ''

export function industries({ business }: Pick<DemandRecord, 'business'>): string[] {
  const list = parseRecord(business)
  return (Array.isArray(list) ? list : (business ?? '').split(/[,，]/)).filter(Boolean).map(String)
}

export const maskedName = (name: string | null | undefined) => (name ? `${[...name][0]}**` : '')

export const maskedPhone = (phone: string | null | undefined) =>
  phone ? `${phone.slice(0, 3)}****${phone.slice(7)}` : ''

/** The operator's web form of a demand: to fill in, or with `pageType` 2 to read what was filled in. */
export const openDocking = ({ sdformId, id, title }: DemandRecord, view: { pageType?: 2; apiType?: 1 } = {}) =>
  navigateTo('/pagesC/webView/webView', { formId: sdformId, demandId: id, title, ...view })

export type DemandForm = ReturnType<typeof formOf>

/** The times are held, and sent back, as they are shown. */
export const formOf = (demand: Partial<DemandRecord> = {}) => ({
  title: demand.title ?? '',
  type: String(demand.type ?? ''),
  address: [demand.province, demand.citiy, demand.county].filter(Boolean).join('-'),
  startTime: GMTConvert(demand.startTime),
  endTime: GMTConvert(demand.endTime),
  info: demand.info ?? '',
  imageUrl: demand.image ?? '',
  companyName: demand.companyName ?? '',
  business: industries(demand).join(','),
  linkName: demand.linkName ?? '',
  linkPhone: demand.linkPhone ?? '',
})

export function fieldsOf({ address, ...form }: DemandForm) {
  const [province = '', citiy = '', county = ''] = address.split('-')
  return { ...form, province, citiy, county, attachment: '' }
}
