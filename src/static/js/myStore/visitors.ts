import type { VisitorLog, VisitRecord } from '@/api/myStore'
import { language } from '@/language'

const { today, yesterday, beforeYesterday, earlier } = language.storeMyCli

const BUCKETS = [
  ['list1', today],
  ['list2', yesterday],
  ['list3', beforeYesterday],
  ['list4', earlier],
] as const

export interface VisitorGroup {
  /** Tells a group that a later page repeats. */
  id: string
  /** From 0, today, to 3. */
  bucket: number
  heading: string
  first: VisitRecord
  further: VisitRecord[]
}

export function visitorGroups(list: VisitorLog['list'] | undefined): VisitorGroup[] {
  return BUCKETS.flatMap(([key, label], bucket) => {
    const visits = Array.isArray(list) ? undefined : list?.[key]
    if (!visits || Array.isArray(visits)) return []
    const heading = (visits.time ?? '') + label
    return (visits.res ?? []).flatMap(([first, ...further]) =>
      first ? { id: [bucket, first.zhanghao, first.add_time].join(), bucket, heading, first, further } : [],
    )
  })
}
