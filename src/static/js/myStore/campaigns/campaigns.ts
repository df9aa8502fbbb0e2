/*
 * Holds the rules for platform campaigns that a store can join: state and title texts, the buttons
 * to offer, the wording of the rules and the registration window. Figures are converted with
 * `Number` before comparison, since they may arrive as texts. `byInnerCode` brings answers with a
 * second code inside their data into the usual envelope form.
 */
import type { ApiEnvelope, Numeric } from '@/api'
import type { InnerCode, PlatformCampaign } from '@/api/storePromotions'
import { serverTime } from '@/common/dates'
import { language } from '@/language'
import { serverNow } from '@/platform/clock'
import { toast } from '@/platform/feedback'
import { navigateTo } from '@/platform/pages'

/**
 * Statuses count from 1 and the texts from 0. An unknown status gives undefined.
 */
export const campaignState = ({ status }: PlatformCampaign): string | undefined =>
  language.platform.type[Number(status) - 1]

/** The title that `texts` has for a campaign's type. */
export const titleFor = (type: string | undefined, texts: Record<'title' | 'title_pt' | 'title_ms', string>) =>
  type === 'pt' ? texts.title_pt : type === 'ms' ? texts.title_ms : texts.title

export type CampaignButton = 'register' | 'goods' | 'orders' | 'delete'

export function campaignButtons({ status, status1 }: PlatformCampaign): CampaignButton[] {
  const joined = Number(status1) === 1
  if (Number(status) === 1) return [joined ? 'goods' : 'register']
  if (Number(status) === 2) return ['orders', 'goods']
  // Once a campaign has ended with status 3, only one that was never joined can be deleted. Any
  // other status offers nothing.
  return Number(status) === 3 ? ['orders', joined ? 'goods' : 'delete'] : []
}

export function ruleLine(campaign: PlatformCampaign): string {
  const { ptRules: pt, msRules: ms } = language.activities_details
  const { group_man, group_time, group_kai_num, group_can_num, buy_time1, default_num } = campaign
  // A missing flag counts as not repeatable, just as a missing `free_freight` takes the second
  // freight text.
  const again = pt[Number(campaign.group_can_again) === 1 ? 4 : 5]
  const freight = ms[Number(campaign.free_freight) === 1 ? 0 : 1]
  if (campaign.type === 'pt')
    return [group_man, pt[0], group_time, pt[1], group_kai_num, pt[2], group_can_num, pt[3], again].join(' ')
  return campaign.type === 'ms' ? [freight, ms[2], buy_time1, ms[3], default_num, ms[4]].join(' ') : ''
}

const moment = (text: string | undefined) => serverTime(text ?? '')

/** An end that cannot be read counts as past. */
export const hasClosed = ({ join_endtime }: Partial<PlatformCampaign>, now = serverNow()) =>
  !(now < moment(join_endtime))

export function registrationProblem(campaign: PlatformCampaign, now = serverNow()) {
  const { timeNoStart, timeClose } = language.activities_details
  const start = moment(campaign.join_starttime)
  if (now < start) return timeNoStart
  // An unreadable start is NaN, so the comparison above is false and it must be caught here. It
  // then counts as closed.
  if (Number.isNaN(start) || hasClosed(campaign, now)) return timeClose
}

export const openRegistration = (id: Numeric, type = '', platform_activities_id = id) =>
  navigateTo('/pagesA/myStore/activities_add', { id, type, platform_activities_id })

/** Makes a refusal inside `data` one of the envelope. */
export function byInnerCode<T extends InnerCode>(answer: ApiEnvelope<T>): ApiEnvelope<T> {
  const { code, message } = answer.data ?? {}
  // An envelope that already failed passes through unchanged. One with code 200 but no inner code
  // is treated as a refusal and gets 500.
  if (answer.code !== 200 || Number(code) === 200) return answer
  toast(message)
  return { code: Number(code) || 500, message }
}
