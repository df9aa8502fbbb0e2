import type { Numeric } from '@/api'
import type { QuestionnaireItem } from '@/api/meetings'
import { post, postDirect } from '@/common/req/request'
import { boundPhone } from '@/common/session'
import { is, listOf } from '@/common/values'
import { storage } from '@/platform/storage'
import { token } from './access'

export const EVERYTHING = { pageNo: 1, pageSize: 999 } as const

export type Question = Omit<QuestionnaireItem, 'options'> & { options: string[] }

/** Keeps every field that the server sent: it gets them back with the answers. */
export const toQuestion = (item: QuestionnaireItem): Question => ({
  ...item,
  options: item.options == null ? [] : item.options.split(/[,，]/),
})

export function phoneKnown(): boolean {
  const userinfo = storage.get('userinfo')
  return !!(boundPhone() || (userinfo && userinfo.user?.mobile) || storage.get('phoneNumbers'))
}

export const askProjects = (activityId: Numeric) =>
  postDirect('app.regist.activityproject.list', { activityId, ...EVERYTHING, ...token() })

export async function isAnswered(activityId: Numeric, projectId: Numeric) {
  const { code, data } = await askProjects(activityId)
  return code === 200
    ? listOf(data?.list).some(({ id, hasRecord }) => hasRecord && is(id, Number(projectId)))
    : undefined
}

export const askMaterial = (id: Numeric) => post('regist.activityproject.getdetails', { id })
