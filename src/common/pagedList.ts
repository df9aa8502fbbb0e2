import { reactive } from 'vue'
import type { ApiEnvelope, Numeric, Sparse } from '@/api'
import { assign, listOf } from '@/common/values'
import { textOfRecord } from '@/platform/record'
import { createLoader, tellIfOffline, type Loader } from './loader'

export interface PagingRules<Row> {
  pageSize?: number
  /** The list ends at a short page, at an empty one, when it holds the answer's total, or with its first page. */
  stop?: 'short' | 'empty' | 'total' | 'single'
  /** The footer shows from this many rows on. */
  footerFrom?: number
  /**
   * Tells rows apart, so that one which slid onto the next page is not shown twice. By default their `id`; rows without
   * one are told apart by all their fields.
   */
  keyOf?(row: Row): unknown
  /** How many pages `refresh` asks for again, at most. */
  refreshPages?: number
}

export interface PageSource<Row, T> {
  ask(page: number): Promise<ApiEnvelope<T>>
  /** Called for current answers only, so it may also keep what else the answer brings. */
  rows(data: Sparse<T>, page: number): Row[] | null | undefined
  total?(data: Sparse<T>): Numeric | undefined
  /**
   * Leaves rows out that the server sends unasked. A list that is empty for it goes on by itself, for ten pages; then it
   * shows whatever came.
   */
  shows?(row: Row): boolean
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
  /**
   * Loads again what is shown, so that the list keeps its place; the rows stay until all of it is there. A long list
   * goes on from the last page that was asked for again. Resolves with whether everything arrived.
   */
  refresh(): Promise<boolean>
  /** Loads the next page, or again the one that failed. */
  more(): Promise<void>
}

/** So many pages in a row without anything to show, and the rest is not worth the wait. */
const FRUITLESS = 10

const idOrRow = (row: object) => ('id' in row ? (row.id ?? row) : row)

export function createPagedList<Row extends object>(rules: PagingRules<Row> = {}): PagedList<Row> {
  const { pageSize = 10, stop = 'short', footerFrom = 10, keyOf = idOrRow, refreshPages = 20 } = rules
  const loader = createLoader()
  let source: PageSource<Row, unknown> | undefined
  let asked: [first: number, last?: number] = [1]
  let hidden: Row[] = []
  let fruitless = 0

  function identityOf(row: Row) {
    const key = keyOf(row)
    return typeof key === 'object' ? textOfRecord(key) : key
  }

  /** Asks for these pages in order, and shows them together. */
  async function load(first: number, last = first) {
    const current = source
    if (!current) return false
    const { ask, rows: rowsOf, total, shows = () => true, refused } = current
    asked = [first, last]
    let rows = first === 1 ? [] : list.rows
    if (first === 1) {
      hidden = []
      fruitless = 0
    }
    for (let page = first, ended = false; !ended && (page <= last || !rows.length); page++) {
      const answer = await loader.run(
        () => ask(page),
        (data) => {
          const given = data && rowsOf(data, page)
          const arrived = Array.isArray(given) ? given : []
          const known = new Set([...rows, ...hidden].map(identityOf))
          const fresh = listOf(arrived).filter((row) => !known.has(identityOf(row)))
          rows = [...rows, ...fresh.filter(shows)]
          hidden = [...hidden, ...fresh.filter((row) => !shows(row))]
          fruitless = fresh.some(shows) ? 0 : fruitless + 1
          // A server that repeats its last page for ever must not be asked for ever.
          ended =
            !fresh.length ||
            stop === 'single' ||
            (stop === 'short' && arrived.length < pageSize) ||
            (stop === 'total' && rows.length >= Number(total?.(data)))
          const inVain = fruitless === FRUITLESS
          if (!rows.length && (ended || inVain)) {
            rows = hidden
            source = { ...current, shows: undefined }
          } else ended ||= inVain
          if (ended || (page >= last && rows.length)) assign(list, { rows, page, ended })
        },
      )
      if (answer?.code != null && answer.code !== 200) refused?.(answer)
      if (answer?.code !== 200) return false
    }
    return true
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
      assign(list, { rows: [], page: 0, ended: false })
      await load(1)
    },
    async refresh() {
      const arrived = await load(1, Math.min(Math.max(list.page, 1), refreshPages))
      // The rows on screen are out of date, and the list shows its failure only at its far end.
      if (list.page) tellIfOffline(loader)
      return arrived
    },
    async more() {
      if (loader.failure) await load(...asked)
      else if (!loader.loading && !list.ended) await load(list.page + 1)
    },
  } satisfies PagedList<Row> as PagedList<Row>) as PagedList<Row>
  return list
}
