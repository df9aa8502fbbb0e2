import { expect, it } from 'vitest'
import { reactive } from 'vue'
import { renewRows, taken } from './renew'

interface Line {
  id: number | string
  num?: number | string
  stock?: number
  tags?: string[]
  ticked?: boolean
}

it('keeps what the user has changed in a row, and renews all else', () => {
  const load = (...rows: Line[]) => (page.rows = renewRows(page.rows, rows))
  const page = reactive({ rows: [] as Line[] })
  load({ id: 1, num: 2, stock: 9, tags: ['新品'] }, { id: 2, num: 1 })
  const [first, second] = page.rows
  Object.assign(first!, { num: '', ticked: true })

  load({ id: 3 }, { id: '1', num: 2, stock: 4, tags: ['特价'] }, { id: 2, num: 5 })
  expect(page.rows).toEqual([
    { id: 3 },
    { id: '1', num: '', stock: 4, tags: ['特价'], ticked: true },
    { id: 2, num: 5 },
  ])
  expect(page.rows.slice(1)).toEqual([first, second])

  first!.num = 4
  load({ id: 1, num: 2, stock: 4 })
  taken(first!, 'num')
  load({ id: 1, num: 7 })
  expect(page.rows).toEqual([{ id: 1, num: 7, ticked: true }])
})
