import type { Numeric } from '@/api'
import type { QuestionnaireItem } from '@/api/meetings'
import { post } from '@/common/req/request'
import { boundPhone } from '@/common/session'
import { storage } from '@/platform/storage'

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

export const askMaterial = (id: Numeric) => post('regist.activityproject.getdetails', { id })
