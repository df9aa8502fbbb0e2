import type { ApiEnvelope, Numeric } from '@/api'
import type { GroupAction } from '@/api/groups'
import type { PageSource } from '@/common/pagedList'
import { listOf } from '@/common/values'

/** `link` is what every link between the group pages adds to its query. */
export const groupKind = (a_type: Numeric | undefined) =>
  String(a_type) === '1'
    ? ({ action: 'pthd_groupbuy', link: { a_type: 1 }, ordertype: 'PP', poster: 'pp_end' } as const)
    : ({ action: 'groupbuy', link: {}, ordertype: 'pt', poster: 'pt_end' } as const)

export type Kinded<Row> = Row & { a_type?: 1 }

/** Both sources may use one id. */
export const kindedKey = ({ a_type, id }: Kinded<{ id: Numeric }>) => `${groupKind(a_type).action} ${id}`

/** A page is the store's rows, then the platform's. A source that refuses has none; a lost request fails the page. */
export function bothKinds<Row extends object, Data>(
  ask: (action: GroupAction, page: number) => Promise<ApiEnvelope<Data>>,
  rowsOf: (data: ApiEnvelope<Data>['data']) => Row[] | undefined,
): PageSource<Kinded<Row>, { rows: Kinded<Row>[] }> {
  async function source(a_type: 0 | 1, page: number) {
    const { action, link } = groupKind(a_type)
    const rows = rowsOf((await ask(action, page)).data)
    return listOf(rows).map((row) => ({ ...row, ...link }))
  }
  return {
    ask: async (page) => ({ code: 200, data: { rows: [...(await source(0, page)), ...(await source(1, page))] } }),
    rows: (data) => data.rows,
  }
}
