import type { MarketingEntry } from '@/api/home'
import { deadlineAt, type Deadline } from '@/common/countdown'
import { today } from '@/common/dates'

/** Today's moment at which the timed activity begins or ends, if the entries name one. */
export function nextTurn(entries: MarketingEntry[]): Deadline | undefined {
  const timed = entries.find(({ activity_type, plug_type }) => Number(activity_type) === 1 && Number(plug_type) === 8)
  const slot = timed?.list?.current_time?.[0]
  const time = Number(slot?.type) === 2 ? slot?.starttime : slot?.endtime
  return time ? deadlineAt(`${today()} ${time}`) : undefined
}
