/*
 * Counts drawn rows: of 2000 that arrive at once 20 are drawn, while a list of 20 that grows to 40
 * shows all of them immediately.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import VirtualRows from './VirtualRows.vue'

test('of the rows that arrive together only the first are drawn at once', async () => {
  const rows = (count: number) => Array.from({ length: count }, (_, at) => at)
  const list = mount(VirtualRows, { props: { rows: rows(2000) }, slots: { default: '<i />' } })
  const drawn = () => list.findAll('i').length
  expect(drawn()).toBe(20)

  await list.setProps({ rows: rows(20) })
  await list.setProps({ rows: rows(40) })
  expect(drawn()).toBe(40)
})
