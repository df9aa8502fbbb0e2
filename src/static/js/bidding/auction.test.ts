/*
 * Mounts both auction pages on a fake server and counts their requests after the auction has ended
 * and answers have turned into errors.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { mountPages, fakeServer } from '@/testing'
import biddingPage from '@/pagesA/bidding/bidding_detailed_Two.vue'
import entryPage from '@/pagesA/bidding/bidding_detailed.vue'
import { store } from '@/store'
import { BIDDING, DETAIL } from './rules'

test.each([
  [DETAIL, entryPage],
  [BIDDING, biddingPage],
])('past the end of an auction, %s asks a server that fails ever more seldom', async (route, page) => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const record = { status: 1, mark: 1, end_second: 2 }
  let fails = false
  const sent = fakeServer(() => {
    if (fails) throw new Error('busy')
    return { code: 200, data: { res: [record] } }
  })
  store.SET_BINDDING_NUM(7)
  await mountPages({ [route]: page })
  await vi.advanceTimersByTimeAsync(1000)
  fails = true
  sent.length = 0
  await vi.advanceTimersByTimeAsync(600_000)
  // Asking every 5 seconds would make about 120 requests in these 600 seconds. 6 to 24 means that
  // the pages keep trying, at growing intervals.
  expect(sent.length).toBeGreaterThan(5)
  expect(sent.length).toBeLessThan(25)
})
