import type { Numeric } from '@/api'
import type { ActivityRecord, ActivityRegistration } from '@/api/meetings'
import type { Tone } from '@/static/js/community/tones'

type Texts = Record<string, string | undefined>

const STATES: Texts = { 1: '进行中', 2: '已结束', 3: '即将开始' }
const TYPES: Texts = { 1: '在线报名', 2: '在线投票', 3: '在线考评' }

type Activity = Partial<ActivityRecord>

export const stateText = ({ registState }: Activity) => STATES[String(registState)] ?? ''
export const typeText = ({ type }: Activity) => TYPES[String(type)] ?? ''

export const hasEnded = ({ registState }: Activity) => Number(registState) === 2
export const isUpcoming = ({ registState }: Activity) => Number(registState) === 3
export const isEvaluation = ({ type }: Activity) => Number(type) === 3
export const hasFee = ({ isPay }: Activity) => Number(isPay) === 1

/** The kit's tag for an activity's state. */
export const stateTag = (activity: Activity) =>
  hasEnded(activity) ? 'default' : isUpcoming(activity) ? 'warning' : 'primary'

export const joinText = (activity: Activity) => (Number(activity.registState) === 1 ? '去参与' : stateText(activity))

export function percentTaken({ registedNum, numLimit }: Activity): number {
  return Number(numLimit) > 0 ? Math.min(Math.ceil((Number(registedNum) * 100) / Number(numLimit)) || 0, 100) : 0
}

export type RegistrationButton = '取消参与' | '付款' | '重新参与'

export interface RegistrationState {
  /** On the registration's own page. */
  text: string
  /** In the list, where it reads otherwise. */
  listed?: string
  tone: Tone
  buttons: RegistrationButton[]
  showsReason?: true
}

const REGISTRATION_STATES: Record<string, RegistrationState | undefined> = {
  0: { text: '待付款', tone: 'warning', buttons: ['取消参与', '付款'] },
  1: { text: '待审核', tone: 'waiting', buttons: ['取消参与'] },
  2: { text: '审核通过', tone: 'good', buttons: [] },
  3: { text: '待退款', tone: 'warning', buttons: [] },
  4: { text: '参与已取消', listed: '已取消参与', tone: 'over', buttons: ['重新参与'] },
  '-1': { text: '审核未通过', tone: 'bad', buttons: ['重新参与'], showsReason: true },
}

export const registrationState = (isChecked: Numeric | undefined) => REGISTRATION_STATES[String(isChecked)]

export const picturesOf = ({ activityPersionModel, enclosureList }: ActivityRegistration): string[] =>
  activityPersionModel?.id == null ? [] : (enclosureList ?? []).flatMap(({ url }) => url || [])
