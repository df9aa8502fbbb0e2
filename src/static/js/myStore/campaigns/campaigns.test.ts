/*
 * Pins down the campaign rules with small tables: which buttons a campaign or a registered row
 * offers, when registration is open, how rules are worded, and which figures are sent. Statuses
 * appear both as numbers and as texts, because the server's fields may be either.
 */
import { expect, it } from 'vitest'
import { feedback } from '@/platform/feedback'
import { byInnerCode, campaignButtons, registrationProblem, ruleLine } from './campaigns'
import { additionProblem, campaignEntries, lacksCost, reviewButtons, reviewState, withDefaults } from './registration'

it.each([
  [1, 0, 'register'],
  ['1', '1', 'goods'],
  [2, 0, 'orders,goods'],
  [3, 0, 'orders,delete'],
  [3, 1, 'orders,goods'],
])('a campaign of status %s, joined %s, offers %s', (status, status1, buttons) =>
  expect(campaignButtons({ id: 1, status, status1 }).join()).toBe(buttons),
)

// State 3 and a missing state both fall outside the button table and end in the fallback: editing,
// with the reason for the failure.
it.each([
  ['0', 'delete,editor,submit', '待提交审核'],
  [1, 'undo', '审核中'],
  [3, 'editor', '审核失败：太少'],
  [undefined, 'editor', '审核失败：太少'],
])('a row in review state %s offers %s', (audit_status, buttons, state) => {
  const row = { id: 1, audit_status, reason: '太少' }
  expect([reviewButtons(row).join(), reviewState(row)]).toEqual([buttons, state])
})

const START = '2030-05-01 10:00:00'
const END = '2030-05-02 10:00:00'

// The start belongs to the window and the end does not: 86,400,000 ms is exactly one day, the
// moment of `END`. The times are read as UTC+8.
it.each([
  [START, END, -1, '活动报名时间还未开始'],
  [START, END, 0, undefined],
  [START, END, 86_400_000, '活动报名时间已截止！'],
  ['', END, 0, '活动报名时间已截止！'],
  [START, undefined, 0, '活动报名时间已截止！'],
])('the window from "%s" to "%s", %i ms after its start', (join_starttime, join_endtime, after, problem) =>
  expect(
    registrationProblem({ id: 1, join_starttime, join_endtime }, Date.parse('2030-05-01T10:00+08:00') + after),
  ).toBe(problem),
)

it('words the rules of each type', () => {
  const rules = {
    id: 1,
    group_man: 3,
    group_time: 24,
    group_kai_num: 2,
    group_can_num: 5,
    free_freight: '1',
    buy_time1: '10点',
    default_num: 2,
  }
  expect(['pt', 'ms', 'kj'].map((type) => ruleLine({ ...rules, type }))).toEqual([
    '3 人团，拼团时间为 24 小时，用户最多可开团 2 个，参团 5 次， 不可重复参团',
    '包邮 ，秒杀时段分别为 10点 ，限购 2 个',
    '',
  ])
})

// A tenth of the stock is offered, rounded down but at least 1: 29 gives 2, while 5 gives 0 and is
// raised to 1.
it.each([
  [0, 1],
  [5, 1],
  ['29', 2],
  [100, 10],
])('a stock of %s is registered with %i, at the unrounded price', (num, offered) =>
  expect(campaignEntries([withDefaults({ id: 2, attr_id: 201, num, costprice: '99.9' })])).toBe(
    `[{"id":201,"price":79.92000000000002,"num":${offered},"pid":2}]`,
  ),
)

// A text that is no number becomes NaN, which is not above zero either.
it('registers no SKU without a cost price', () =>
  expect(
    [undefined, '', '0.00', '无', '0.01'].map((costprice) => lacksCost({ id: 2, attr_id: 201, costprice })),
  ).toEqual([true, true, true, true, false]))

// 10 + 5 just reaches the total of 15, and 10 + 6 exceeds it.
it.each([
  ['', '请填写追加库存数量'],
  ['5', undefined],
  ['6', '追加的库存数量不能大于商品总库存量'],
])('adding "%s" to 10 of 15', (typed, problem) =>
  expect(additionProblem({ id: 1, num: '10', num1: '15' }, typed)).toBe(problem),
)

it('takes an inner refusal for a refusal', () => {
  expect([byInnerCode({ code: 200, data: { code: '109', message: '活动已下线' } }), feedback.toast]).toEqual([
    { code: 109, message: '活动已下线' },
    '活动已下线',
  ])
})
