import { expect, it } from 'vitest'
import { fakeServer } from '@/testing'
import { draftOf, sendReviews } from './evaluating'

it('tells who ticks "匿名发布" only after a first try that the names are out', async () => {
  let answered = false
  fakeServer(({ operation }) => {
    if (operation === 'app/product/add_comment' && answered) throw new Error('cut')
    answered = true
    return { code: 200, data: { commentList: [] } }
  })
  const drafts = [1, 2].map((id) => ({ ...draftOf({ id }), text: '好', starnum: 5 }))
  for (const anonymous of [0, 1] as const) await sendReviews(drafts, { order_details_id: '1', anonymous })
  expect(drafts.map(({ accepted, note }) => accepted && !!note)).toEqual([true, true])
})
