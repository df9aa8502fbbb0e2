import type { ApiEnvelope, Numeric } from '@/api'
import type { GroupAction } from '@/api/groups'
import type { PageSource } from '@/common/pagedList'
import { mapRows } from '@/common/values'

/** `link` is what every link between the group pages adds to its query. */
export const groupKind = (a_type: Numeric | undefined) =>
  String(a_type) === '1'
    ? ({ action: 'pthd_groupbuy', link: { a_type: 1 }, ordertype: 'PP', poster: 'pp_end' } as const)
    : ({ action: 'groupbuy', link: {}, ordertype: 'PT', poster: 'pt_end' } as const)

export type Kinded<Row> = Row & { a_type?: 1 }

/** Both sources may use one id. */
export const kindedKey = ({ a_type, id }: Kinded<{ id: Numeric }>) => `${groupKind(a_type).action} ${id}`

/**
 * A page is the store's rows, then the platform's. A source that refuses has none; a page that both refuse is refused, and
 * a lost request fails it.
 */
export function bothKinds<Row extends object, Data>(
  ask: (action: GroupAction, page: number) => Promise<ApiEnvelope<Data>>,
  rowsOf: (data: ApiEnvelope<Data>['data']) => Row[] | undefined,
): PageSource<Kinded<Row>, { rows: Kinded<Row>[] }> {
  async function source(a_type: 0 | 1, page: number) {
    const { action, link } = groupKind(a_type)
    const { data, ...envelope } = await ask(action, page)
    const rows = mapRows(rowsOf(data), (row) => ({ ...row, ...link }))
    return { rows, refusal: (envelope.code ?? 200) !== 200 && envelope }
  }
  return {
    async ask(page) {
      const store = await source(0, page)
      const platform = await source(1, page)
      const rows = [...store.rows, ...platform.rows]
      const refused = !rows.length && store.refusal && platform.refusal
      return refused || { code: 200, data: { rows } }
    },
    rows: (data) => data.rows,
  }
}
