import { expect, it } from 'vitest'
import { fakeServer } from '@/testing'
import { draftOf, sendReviews } from './evaluating'

it('tells who ticks "匿名发布" after a lost answer that the name is out', async () => {
  fakeServer(({ operation }) => {
    if (operation === 'app/product/add_comment') throw new Error('cut')
    return { code: 200, data: { commentList: [] } }
  })
  const draft = { ...draftOf({ id: 1 }), text: '好', starnum: 5 }
  for (const anonymous of [0, 1] as const) await sendReviews([draft], { order_details_id: '1', anonymous })
  expect([draft.accepted, draft.note]).toEqual([true, expect.stringMatching(/./)])
})
