/*
 * Exercises the group-buy code through its exported functions: the state, order-card and hindrance
 * rules, the merging of the two group sources, the countdown list, SKU choice and price
 * arithmetic. The rule and price cases pass literal values straight to pure functions. The list
 * case runs the whole loop of load, time-out, report and refresh, so it needs fake timers, a page
 * on the platform's stack and a fake server.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import type { ApiEnvelope } from '@/api'
import { Page, stack } from '@/platform/pages/page'
import { fakeServer } from '@/testing'
import { chosenSku, groupPrice, preselected, showState, stillOffered } from './choice'
import { _axios, groupListState, setTimeData } from './group'
import { bothKinds } from './kind'
import { amountsOf } from './payfor'
import { groupState, joinHindrance, openHindrance, orderCard, visitHindrance } from './rules'

// With one second left the line is already undefined while the button still invites to join,
// because `groupState` wants more than 1 for the line and more than 0 for the button. A negative
// time counts as none.
test.each([
  [1, true, 60, 'forming', 'inviteFriends'],
  [1, false, 1, undefined, 'tuxedo'],
  [1, false, 0, undefined, 'groupAgain'],
  [2, false, 60, 'succeeded', 'groupAgain1'],
  [3, false, 60, 'failed', 'groupAgain1'],
  [11, true, -5, 'failed', 'groupAgain'],
])('a group in state %i (member %s, %i s left)', (ptstatus, isSelf, leftTime, line, button) => {
  expect(groupState({ ptstatus, isSelf, leftTime })).toMatchObject({ line, button })
})

// Status 4 has no card, so text and buttons are both undefined. A refund of '0' counts as not
// refunded, and a refund of 1 changes the text of status 11 but keeps its buttons.
test.each([
  [0, 0, '待付款', ['cancel', 'pay']],
  [4, 0, undefined, undefined],
  ['11', '0', '拼团失败-退款中', ['remove', 'group']],
  [11, 1, '拼团失败-已退款', ['remove', 'group']],
])('an order of status %s, refund %s', (status, refund, ...expected) => {
  const { text, buttons } = orderCard({ status, refund })
  expect([text, buttons]).toEqual(expected)
})

test("the store's and the platform's groups are asked for the same page", async () => {
  const ask = vi.fn(async () => ({ code: 200, data: [] }))
  await bothKinds(ask, () => []).ask(2)
  expect(ask.mock.calls).toEqual([
    ['groupbuy', 2],
    ['pthd_groupbuy', 2],
  ])
})

const REFUSAL = { code: 404, signedOut: true } as const

// A refusal reaches the caller when both sources refuse. One that answers 200 without data still
// makes the page a successful, empty one.
test.each([
  ['both sources refuse', [REFUSAL, REFUSAL], REFUSAL],
  ['one refuses', [REFUSAL, { code: 200, data: [{ id: 1 }] }], { code: 200, data: { rows: [{ id: 1, a_type: 1 }] } }],
  ['the other has nothing', [{ code: 200 }, REFUSAL], { code: 200, data: { rows: [] } }],
])('a page of groups when %s', async (_case, answers, page) => {
  // The copy keeps `shift` from emptying the table's own array. The first answer goes to the store
  // and the second to the platform, as `ask` awaits them in that order.
  const waiting: ApiEnvelope<{ id: number }[]>[] = [...answers]
  const source = bothKinds(
    async () => waiting.shift()!,
    (data) => data ?? [],
  )
  expect(await source.ask(1)).toEqual(page)
})

test('a row is reported when its time runs out, once, and nothing is asked for after the sign-in has gone', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const page = { $page: new Page('', {}, {}, {}), $refs: {}, $nextTick: async () => {}, ...groupListState() }
  stack.push(page.$page)
  onTestFinished(() => void stack.splice(0).forEach((each) => each.unload()))
  let leftTime = 5
  let code = 200
  // Row 0 arrives without time and must not be reported; row 1 has the time under test. Both
  // sources get this same answer, so ids repeat and the rows differ by `a_type`.
  const rows = () => [0, leftTime].map((left, id) => ({ id, leftTime: left }))
  const sent = fakeServer(() => ({ code, data: { list: rows() } }))
  setTimeData(page)
  await _axios(page)
  // Changed after the first load, so the refresh that follows the report brings row 1 back without
  // time. The remaining 55 of the 60 seconds would show a second report.
  leftTime = 0
  await vi.advanceTimersByTimeAsync(60_000)
  // The store's row and the platform's.
  expect(sent.flatMap(({ fields }) => fields.id ?? [])).toEqual(['1', '1'])

  leftTime = 5
  await page.list.refresh()
  // The rows loaded just before still run out after 5 seconds, now against a server that answers
  // 203. The count is taken after 10 seconds, so it includes what that turn sends, and the next
  // minute must add nothing.
  code = 203
  await vi.advanceTimersByTimeAsync(10_000)
  const asked = sent.length
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sent).toHaveLength(asked)
})

test('a SKU follows from all rows, and goods without rows have their one', () => {
  const value = (attributeId: number, id: number) => ({ id, attributeId, enable: true, select: id === 12 })
  const sku = (cid: number, ...ids: number[]) => ({
    cid,
    attributes: ids.map((attributeValId, at) => ({ attributeId: at + 1, attributeValId })),
  })
  const choices = {
    attrList: [1, 2].map((id) => ({ id, attr: [value(id, id * 10 + 1), value(id, id * 10 + 2)] })),
    skuBeanList: [sku(1, 11, 21), sku(2, 11, 22), sku(3, 12, 22)],
  }
  // Value 12 is the one marked as selected, so the second attribute has no pick yet and no SKU
  // follows.
  const picks = preselected(choices)
  expect(chosenSku(choices, picks)).toBeUndefined()
  // No SKU joins 12 with 21, so the same picks object comes back. 12 with 22 is SKU 3.
  expect(showState(choices, picks, 1, value(2, 21))).toBe(picks)
  expect(chosenSku(choices, showState(choices, picks, 1, value(2, 22)))?.cid).toBe(3)
  // 29 is no value of the second attribute, so its place stays in the array as undefined.
  expect(stillOffered(choices, [12, 29])).toEqual([12, undefined])
  expect(chosenSku({ skuBeanList: [sku(7)] }, [])?.cid).toBe(7)
  expect(groupPrice({ cid: 1, price: 110 }, '90')).toBe('99.00')
})

// 2 × 50.00 at 0.58 is 58.00, which leaves 42.00 as the discount; the freight of 8 is added
// afterwards and gives 66.00.
test('the member price is cut from the exact product, and the freight gets no discount', () => {
  const amounts = amountsOf({ price: '50.00', num: 2 }, { grade_rate: '0.58', yunfei: '8' })
  expect(amounts).toMatchObject({ huiyuan: '58.00', membership_price: '42.00', total: '66.00' })
})

// Several rows meet more than one limit and so fix the order of the checks: '4' with `again_open`
// false reports the start, not the repeat. Flags and states may come as text, number or boolean.
test.each([
  [openHindrance, { pro_status: '4', again_open: false }, '活动暂未开始，无法购买'],
  [openHindrance, { again_open: '0', user_can_open: false }, '不能继续开此商品的拼团'],
  [openHindrance, { again_open: 1, user_can_open: false, user_can_open_num: '10' }, '每位用户最多能开10个团'],
  [visitHindrance, { again_can: false, user_can_can: false }, '不能继续参加此商品的拼团！'],
  [visitHindrance, { again_can: true, user_can_can: 0, user_can_can_num: 2 }, '每位用户最多参团2次！'],
  [visitHindrance, { pro_status: 2, again_can: true, user_can_can: true }, undefined],
  [joinHindrance, { goodscode: '1' }, '活动暂未开始，无法购买'],
  [joinHindrance, { goodscode: { g_status: '3' }, group_again_by: false }, '活动已结束，无法购买'],
  [joinHindrance, { group_again_by: false, user_can_can: false }, '此商品无法再次参团'],
  [joinHindrance, { group_again_by: true, user_can_can: false }, '已达参团上限，无法继续参团'],
])('the first limit that is met stops the buyer (%#)', (hindrance, answer, text) => {
  expect(hindrance(answer)).toBe(text)
})
