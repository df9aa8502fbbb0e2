/*
 * Runs `createPagedList` against scripted answers, mostly with two rows to a page, and looks at
 * the rows, the page number and the end of the list. The cases cover the stop rules, doubled and
 * hidden rows, retries, refreshing, and answers that come too late. Many scripts hold more pages
 * than the list may ask for, so a list that fails to stop shows up as extra rows or calls.
 */
import { expect, it, vi } from 'vitest'
import type { ApiEnvelope } from '@/api'
import { deferred, fakeServer } from '@/testing'
import { createPagedList, type PagingRules } from './pagedList'
import { client } from './req/request'

type Row = { id: number }
type Reply = ApiEnvelope<{ list: Row[]; total: number }>

/**
 * The total is 3 whatever rows are given, which matters to the rule 'total' alone. Without ids
 * this is an empty page.
 */
const reply = (...ids: number[]): Reply => ({ code: 200, data: { list: ids.map((id) => ({ id })), total: 3 } })

function listOf(rules: PagingRules<Row> = {}) {
  const list = createPagedList<Row>({ pageSize: 2, ...rules })
  const start = (ask: (page: number) => Promise<Reply>) =>
    list.start({ ask, rows: (data) => data.list, total: (data) => data.total })
  return { list, start, ids: () => list.rows.map(({ id }) => id) }
}

// In the 'total' case page 2 brings the count to 3, so row 4 is not asked for. In the fifth case
// page 2 adds only row 3 but is still full; page 3 adds nothing new, which ends the list before 4
// and 5.
it.each([
  ['short', [reply(1, 2), reply(3), reply(4)], [1, 2, 3]],
  ['empty', [reply(1), reply(2), reply(), reply(3)], [1, 2]],
  ['total', [reply(1), reply(2, 3), reply(4)], [1, 2, 3]],
  ['single', [reply(1, 2), reply(3)], [1, 2]],
  ['short', [reply(1, 2), reply(2, 3), reply(2, 3), reply(4, 5)], [1, 2, 3]],
  ['short', [{ code: 200 }, reply(1)], []],
] as const)('stops by the rule "%s", without doubled rows (%#)', async (stop, pages, expected) => {
  const { list, start, ids } = listOf({ stop })
  await start(async (page) => pages[page - 1] ?? reply())
  // More turns than any script needs: once the list has ended, `more` does nothing.
  for (let turn = 0; turn < 5; turn++) await list.more()
  expect([ids(), list.loadingType]).toEqual([expected, 2])
})

// The null row is not shown but still counts towards the page's length, so that page is not short
// and the second one is fetched. In the last case the two rows with `at` 2 differ only in the
// order of their fields and count as one.
it.each([
  ['an empty text for a list', ['{"list":""}'], 0],
  ['a page with a row that is null', ['{"list":[null,{"id":1}]}', '{"list":[{"id":2}]}'], 2],
  [
    'rows without an id, one of which slid onto the next page',
    ['{"list":[{"id":null,"at":3},{"id":null,"at":2}]}', '{"list":[{"at":2,"id":null},{"at":1}]}'],
    3,
  ],
])('takes %s', async (_name, pages, count) => {
  const { list, start } = listOf()
  await start(async (page) => ({ code: 200, data: JSON.parse(pages[page - 1] ?? '{}') }))
  for (let turn = 0; turn < 2; turn++) await list.more()
  expect([list.rows.length, list.loader.loaded, list.ended]).toEqual([count, true, true])
})

it('goes on past pages of which it shows nothing, to their end or for ten pages, and then shows them', async () => {
  const { list, ids } = listOf()
  const pages = [reply(1, 2), reply(3, 4), reply(5, 6), reply(5, 6)]
  const ask = vi.fn(async (page: number) => pages[page - 1]!)
  await list.start({ ask, rows: (data) => data.list, shows: ({ id }) => id === 4 })
  // Page 1 has nothing to show, so `start` goes on to page 2 by itself and stops there at row 4.
  expect([ids(), list.page, list.ended]).toEqual([[4], 2, false])
  for (let turn = 0; turn < 3; turn++) await list.more()
  expect([ids(), ask.mock.calls.length, list.ended]).toEqual([[4], 4, true])

  const endless = vi.fn(async (page: number) => reply(2 * page, 2 * page + 1))
  // Row 4 on page 2 sets the count of fruitless pages back to 0; pages 3 to 12 then make ten,
  // hence 12 calls. Row 41 would come on page 20, which is not reached.
  await list.start({ ask: endless, rows: (data) => data.list, shows: ({ id }) => id === 4 || id > 40 })
  for (let turn = 0; turn < 20; turn++) await list.more()
  expect([ids(), endless.mock.calls.length, list.ended]).toEqual([[4], 12, true])

  // With every row left out, the list would be empty at its end, so it shows the hidden rows
  // instead.
  await list.start({ ask, rows: (data) => data.list, shows: () => false })
  expect(ids()).toEqual([1, 2, 3, 4, 5, 6])
})

it('asks once at a time, and again for a page that was refused', async () => {
  const { list, start, ids } = listOf()
  const ask = vi.fn<(page: number) => Promise<Reply>>().mockResolvedValueOnce(reply(1, 2))
  ask.mockResolvedValueOnce({ code: 500, message: '忙' }).mockResolvedValueOnce(reply(3))
  await start(ask)
  // The first call marks the loader as loading before it waits, so the second finds it busy and
  // asks for nothing.
  await Promise.all([list.more(), list.more()])
  expect([ids(), list.loader.failure]).toEqual([[1, 2], '忙'])
  await list.more()
  expect(ask.mock.calls.flat()).toEqual([1, 2, 2])
  expect([ids(), list.loader.failure]).toEqual([[1, 2, 3], ''])
})

it('loads again the pages that are shown, up to its limit, and shows them together', async () => {
  const { list, start, ids } = listOf({ refreshPages: 5 })
  let newest = 20
  const ask = vi.fn(async (page: number) => reply(newest - 2 * page + 2, newest - 2 * page + 1))
  await start(ask)
  for (const page of [2, 3]) expect([await list.more(), list.page]).toEqual([undefined, page])
  // A new row on top moves the others down by one: page 1 was 20 and 19, and is now 21 and 20.
  newest = 21
  const last = deferred<Reply>()
  ask.mockResolvedValueOnce(reply(21, 20)).mockResolvedValueOnce(reply(19, 18)).mockReturnValueOnce(last.promise)
  const refreshed = list.refresh()
  await expect.poll(() => ask.mock.calls.flat()).toEqual([1, 2, 3, 1, 2, 3])
  expect(ids()).toEqual([20, 19, 18, 17, 16, 15])
  last.resolve({ code: 500 })
  expect([await refreshed, ids()]).toEqual([false, [20, 19, 18, 17, 16, 15]])

  // After a failed refresh `more` repeats the whole range, pages 1 to 3, and not just the page
  // that was refused.
  await list.more()
  expect(ids()).toEqual([21, 20, 19, 18, 17, 16])
  // Four more pages make seven, but the refresh stops at its limit of five, with rows 21 to 12.
  // The next `more` therefore fetches page 6, rows 11 and 10.
  for (let more = 0; more < 4; more++) await list.more()
  await list.refresh()
  expect([list.page, ids().length, await list.more(), ids().at(-1)]).toEqual([5, 10, undefined, 10])
})

it('drops the late answer of an earlier search', async () => {
  const { start, ids } = listOf()
  const late = deferred<Reply>()
  const first = start(() => late.promise)
  await start(async () => reply(9))
  // The second search has finished by now; its `start` made this answer outdated, so the rows are
  // not touched.
  late.resolve(reply(1, 2))
  await first
  expect(ids()).toEqual([9])
})

it('stops loading when the sign-in has expired', async () => {
  // This request goes through `client`, unlike the scripted replies above, so the test covers how
  // code 203 reaches the loader.
  fakeServer(() => ({ code: 203 }))
  const { list, start } = listOf()
  await start(() => client.post({ data: {} }))
  expect(list.loader).toMatchObject({ loading: false, failure: '未登录，请先登录' })
})
