import { reactive } from 'vue'
import type { ApiEnvelope, Numeric, Sparse } from '@/api'
import { createLoader, tellIfOffline, type Loader } from './loader'

export interface PagingRules<Row> {
  pageSize?: number
  /** The list ends at a short page, at an empty one, when it holds the answer's total, or with its first page. */
  stop?: 'short' | 'empty' | 'total' | 'single'
  /** The footer shows from this many rows on. */
  footerFrom?: number
  /** Tells rows apart, so that one which slid onto the next page is not shown twice. By default their `id`. */
  keyOf?(row: Row): unknown
}

export interface PageSource<Row, T> {
  ask(page: number): Promise<ApiEnvelope<T>>
  /** Called for current answers only, so it may also keep what else the answer brings. */
  rows(data: Sparse<T>, page: number): Row[] | null | undefined
  total?(data: Sparse<T>): Numeric | undefined
  /** Called when the current answer has a code other than 200. */
  refused?(answer: ApiEnvelope<T>): void
}

export interface PagedList<Row> {
  rows: Row[]
  /** The last page that arrived; 0 before the first. */
  page: number
  ended: boolean
  readonly loader: Loader
  /** For the footer: 0 more to load, 1 loading, 2 no more. */
  readonly loadingType: 0 | 1 | 2
  readonly showFooter: boolean
  keyOf(row: Row): unknown
  /** Empties the list and loads it from a new source: another tab, filter or search. */
  start<T>(source: PageSource<Row, T>): Promise<void>
  /** Loads the first page again; the rows stay until it is there. Resolves with whether it arrived. */
  refresh(): Promise<boolean>
  /** Loads the next page, or again the one that failed. */
  more(): Promise<void>
}

const idOrRow = (row: object) => ('id' in row ? (row.id ?? row) : row)

export function createPagedList<Row extends object>(rules: PagingRules<Row> = {}): PagedList<Row> {
  const { pageSize = 10, stop = 'short', footerFrom = 10, keyOf = idOrRow } = rules
  const loader = createLoader()
  let source: PageSource<Row, unknown> | undefined
  let asked = 1

  async function load(page: number) {
    if (!source) return false
    const { ask, rows: rowsOf, total, refused } = source
    asked = page
    const answer = await loader.run(
      () => ask(page),
      (data) => {
        const given = data && rowsOf(data, page)
        const arrived = Array.isArray(given) ? given : []
        const kept = page === 1 ? [] : list.rows
        const known = new Set(kept.map(keyOf))
        const fresh = arrived.filter((row) => !known.has(keyOf(row)))
        list.rows = [...kept, ...fresh]
        list.page = page
        // A server that repeats its last page for ever must not be asked for ever.
        list.ended =
          !fresh.length ||
          stop === 'single' ||
          (stop === 'short' && arrived.length < pageSize) ||
          (stop === 'total' && list.rows.length >= Number(total?.(data)))
      },
    )
    if (answer?.code != null && answer.code !== 200) refused?.(answer)
    return answer?.code === 200
  }

  const list = reactive({
    rows: [],
    page: 0,
    ended: false,
    loader,
    keyOf,
    get loadingType() {
      return loader.loading ? 1 : list.ended ? 2 : 0
    },
    get showFooter() {
      return list.rows.length >= footerFrom
    },
    async start(next) {
      source = next
      loader.reset()
      Object.assign(list, { rows: [], page: 0, ended: false })
      await load(1)
    },
    async refresh() {
      const arrived = await load(1)
      // The rows on screen are out of date, and the list shows its failure only at its far end.
      if (list.page) tellIfOffline(loader)
      return arrived
    },
    async more() {
      if (loader.failure) await load(asked)
      else if (!loader.loading && !list.ended) await load(list.page + 1)
    },
  } satisfies PagedList<Row> as PagedList<Row>) as PagedList<Row>
  return list
}
