import type { DemandRecord, DemandStatus, DemandType } from '@/api/demands'
import { GMTConvert } from '@/common/dates'
import { quietly } from '@/common/guard'
import { fileRecord } from '@/common/irrevocably'
import { post, postPublic } from '@/common/req/request'
import { listOf } from '@/common/values'
import type { Tone } from '@/static/js/community/tones'
import { navigateTo, type Page } from '@/platform/pages'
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

/** The sign-in names a user "user1005", a demand 1005. */
const numberOf = (id: unknown) => /\d+$/.exec(String(id ?? ''))?.[0]

export function isOwn({ userId }: DemandRecord): boolean {
  const userinfo = storage.get('userinfo')
  const known = [storage.get('user_id'), userinfo && userinfo.user?.user_id]
  return known.some((id) => !!id && numberOf(id) === numberOf(userId))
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
  return (Array.isArray(list) ? list : String(business ?? '').split(/[,，]/)).filter(Boolean).map(String)
}

export const maskedName = (name: string | null | undefined) => (name ? `${[...String(name)][0]}**` : '')

export const maskedPhone = (phone: string | null | undefined) =>
  String(phone ?? '').replace(/^(.{0,3}).{0,4}(.*)$/, (_, head, tail) => (head ? `${head}****${tail}` : ''))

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

/** Whether a demand with these texts awaits its review. An earlier one may read the same. */
export async function isPublished(wanted: Partial<DemandRecord>) {
  const { code, data } = await post('app.user.demand.list', { pageNo: 1, pageSize: 10 })
  if (code !== 200) return undefined
  const texts = Object.entries(wanted) as [keyof DemandRecord, unknown][]
  return listOf(data?.list).some(
    (demand) => demand.statusName === '待审核' && texts.every(([name, text]) => demand[name] === text),
  )
}

export async function publish(page: Page, fields: ReturnType<typeof fieldsOf>) {
  const send = (demand: typeof fields) => post('app.user.demand.publish', demand)
  const answer = await fileRecord(page, fields, send, ({ title, info }) => isPublished({ title, info }))
  return answer && { message: '发布成功', ...answer }
}
