/*
 * Checks `rebase` with one field for each case: the name changed alike on both sides, the price
 * differently, the stock only in `onto`, and the tags only in the draft.
 */
import { expect, it } from 'vitest'
import { rebase } from './rebase'

it('calls only another change overtaken, not the same one made by two people', () => {
  const from = { name: '茶', price: '1', stock: '9', tags: [{ id: 1, on: false }] }
  const draft = { name: '绿茶', price: '2', stock: '9', tags: [{ id: 1, on: true }] }
  // The tag's fields are in another order than in `from`, which must not count as a change.
  const onto = { name: '绿茶', price: '3', stock: '4', tags: [{ on: false, id: 1 }] }
  expect(rebase(draft, from, onto)).toEqual({
    draft: { name: '绿茶', price: '2', stock: '4', tags: draft.tags },
    touched: ['name', 'price', 'tags'],
    overtaken: ['price'],
  })
})
