import type { ApiEnvelope } from '@/api'
import type { ApplicationRow } from '@/api/demands'
import { post } from '@/common/req/request'
import { is, listOf } from '@/common/values'
import type { Tone } from '@/static/js/community/tones'
import { toast } from '@/platform/feedback'
import { navigateBack, type Page } from '@/platform/pages'
import { succeeded } from './access'
import { asked, MOBILE_NUMBER, required, type FormField } from './fields'

const applicationTelephone: FormField<'applicationTelephone'> = {
  name: 'applicationTelephone',
  label: '电话',
  placeholder: '请输入电话',
  type: 'digit',
  rules: [required('请输入电话号码'), MOBILE_NUMBER],
}

/** The fields that the short forms share. */
export const APPLICANT = {
  applicationName: asked('applicationName', '姓名', '请输入姓名'),
  applicationTelephone,
  businessName: asked('businessName', '商户名称', '请输入商户名称'),
}

/** Whether an application with these texts awaits its review, in the category of that name. */
export async function isApplied(category: string, wanted: Partial<ApplicationRow>) {
  const categories = await post('saas.dic.getDictionaryInfo', { key: '小程序申请分类' })
  if (categories.code !== 200) return undefined
  const code = listOf(categories.data?.list).find(({ text }) => text === category)?.value
  if (code == null) return false
  const own = await post('app.user.all.list', { pageNo: 1, pageSize: 10, code })
  if (own.code !== 200) return undefined
  const texts = Object.entries(wanted) as [keyof ApplicationRow, unknown][]
  return listOf(own.data?.data).some((row) => is(row.status, 0) && texts.every(([name, text]) => row[name] === text))
}

/** How each of the short forms ends. */
export async function concludeApplication(
  page: Page,
  answer: ApiEnvelope | undefined | null,
  thanks = '已提交,待审核！',
) {
  if (!answer || !succeeded(answer)) return
  toast(thanks, 2000)
  await page.conclude(1000, navigateBack)
}

export type Removal = 'app.user.demand.delete' | 'app.user.member.delete'

export interface ApplicationView {
  heading: string
  lines: string[]
  badge?: { text: string; tone: Tone }
  reason?: string
  /** The operation that deletes it, where it may be deleted. */
  removal?: Removal
}

const BADGES: Record<string, ApplicationView['badge']> = {
  0: { text: '待审核', tone: 'waiting' },
  1: { text: '已通过', tone: 'good' },
}

export function viewOf(category: string | undefined, row: ApplicationRow): ApplicationView {
  const salon = category === '沙龙申请'
  const refused = Number(row.status) === (salon ? 2 : -1)
  const badge = refused ? ({ text: '已拒绝', tone: 'bad' } as const) : BADGES[String(row.status)]
  const contact = [row.link_name, row.link_phone].filter(Boolean).join(' ')
  const lines = (salon ? [row.company, contact] : [contact, row.info]).filter((line): line is string => !!line)

  if (salon) {
    const reason = refused ? `拒绝原因：${row.content ?? ''}` : undefined
    return { heading: `申请加入${row.name ?? ''}沙龙`, lines, badge, reason }
  }
  const removal = category === '需求申请' ? 'app.user.demand.delete' : 'app.user.member.delete'
  return { heading: row.company_name ?? '', lines, badge, removal: refused ? removal : undefined }
}
