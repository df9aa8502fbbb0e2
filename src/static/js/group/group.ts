import type { GroupBuyItem } from '@/api/groups'
import { hasPassed } from '@/common/countdown'
import type { GateHost } from '@/common/gate'
import { quietly } from '@/common/guard'
import { createPagedList } from '@/common/pagedList'
import { post } from '@/common/req/request'
import { is } from '@/common/values'
import { bothKinds, groupKind, inviting, kindedKey, type Kinded } from './kind'
import { timed, type Timed } from './rules'

/** `told`: its end has been reported. */
export type GroupRow = Kinded<Timed<GroupBuyItem>> & { told?: boolean }

export const groupListState = () => ({ navType: 1, list: createPagedList<GroupRow>({ keyOf: kindedKey }) })

type GroupListHost = GateHost & ReturnType<typeof groupListState>

export function _axios(page: GroupListHost) {
  const { navType } = page
  return page.list.start(
    bothKinds(
      (action, number) => inviting(page, post(`app/${action}/grouphome`, { page: number, navType }, 'm')),
      (data) => timed(data?.list),
    ),
  )
}

/** One watch for the whole list. */
export function setTimeData(page: GroupListHost) {
  page.$page.every('timing', 1000, () => quietly(() => timing(page)))
}

/** The server learns from us that a row's time is up. */
async function timing({ list }: GroupListHost) {
  const due = list.rows.filter((row) => Number(row.leftTime) > 0 && hasPassed(row.until) && !row.told)
  for (const row of due) row.told = true
  const answers = await Promise.all(
    due.map(({ id, a_type }) => post(`app/${groupKind(a_type).action}/set_status`, { id }, 'm')),
  )
  if (answers.some(({ status }) => is(status, 1))) await list.refresh()
}
