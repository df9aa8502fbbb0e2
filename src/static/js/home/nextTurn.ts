import type { MarketingEntry } from '@/api/home'
import { deadlineAt, hasPassed, type Deadline } from '@/common/countdown'
import { today } from '@/common/dates'

const DAY = 86_400_000
/** A server may still name what has just turned. */
const BEHIND = 60_000

/** When the timed activity begins or ends, if the entries name one. They give the time of day, which may be tomorrow's. */
export function nextTurn(entries: MarketingEntry[]): Deadline | undefined {
  const timed = entries.find(({ activity_type, plug_type }) => Number(activity_type) === 1 && Number(plug_type) === 8)
  const slot = timed?.list?.current_time?.[0]
  const time = Number(slot?.type) === 2 ? slot?.starttime : slot?.endtime
  if (!time) return undefined
  const turn = deadlineAt(`${today()} ${time}`)
  return hasPassed(turn + BEHIND) ? turn + DAY : turn
}
