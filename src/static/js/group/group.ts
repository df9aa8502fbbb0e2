/*
 * Loads the group buys of both sources into one paged list and tells the server when a row's time
 * is up. Rows get their deadline on arrival, and the countdown follows those deadlines. When one
 * is reached, the due rows are reported to their own source and the list is refreshed.
 */
import type { GroupBuyItem } from '@/api/groups'
import { followRows, hasPassed } from '@/common/countdown'
import type { GateHost } from '@/common/gate'
import { quietly } from '@/common/guard'
import { createPagedList } from '@/common/pagedList'
import { post } from '@/common/req/request'
import { is, mapRows } from '@/common/values'
import { bothKinds, groupKind, kindedKey, type Kinded } from './kind'
import { PRO_STATUS, timedRow, type Timed } from './rules'

export type GroupRow = Kinded<Timed<GroupBuyItem>>

export const groupListState = () => ({ navType: 1, list: createPagedList<GroupRow>({ keyOf: kindedKey }) })

type GroupListHost = GateHost & ReturnType<typeof groupListState>

export function _axios(page: GroupListHost) {
  const { navType } = page
  return page.list.start(
    bothKinds(
      (action, number) => post(`app/${action}/grouphome`, { page: number, navType }, 'm'),
      (data) => mapRows(data?.list, timedRow),
    ),
  )
}

/** The server learns from us that a row's time is up. One that comes without any has been reported. */
export function setTimeData({ $page, list }: GroupListHost) {
  // A row that arrived without time, or whose activity has ended, has no turn. `reached` reads
  // that as Infinity, which cannot pass, so the row is not reported.
  const turnOf = ({ leftTime, product_status, until }: GroupRow) =>
    Number(leftTime) > 0 && !is(product_status, PRO_STATUS.ended) ? until : undefined
  const reached = async () => {
    const due = list.rows.filter((row) => hasPassed(turnOf(row) ?? Infinity))
    const tell = ({ id, a_type }: GroupRow) => post(`app/${groupKind(a_type).action}/set_status`, { id }, 'm')
    await quietly(() => Promise.all(due.map(tell)))
    await list.refresh()
  }
  followRows($page, list, turnOf, { reached })
}
