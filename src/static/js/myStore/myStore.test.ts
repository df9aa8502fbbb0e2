/*
 * Checks how the merchant pages obtain, use and lose the store they act for, and what the small
 * helpers of the menu, application, settings and visitor pages return. The first group mounts fake
 * pages before it acts, then follows a call of postMerchant through the fake server into storage
 * and the open routes. The later tests need neither pages nor server: they pass plain records in
 * and compare the results.
 */
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { guard } from '@/common/guard'
import { beginSession } from '@/common/session'
import { navigateBack, navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { fakeServer, mountPages, openRoutes } from '@/testing'
import { applicationProblem, boldAsSpans, isResidentId } from './application'
import { menuOf } from './dashboard'
import { keepOwnStore, ownStoreId, postMerchant } from './ownStore'
import { closeDownWarning, maskedId, maskedPhone } from './settings'
import { visitorGroups } from './visitors'

/**
 * The status is a string on purpose of the type: withOwnStore compares it as a number, so '2'
 * counts as open just as 2 would.
 */
const OPEN = { status: '2', mch_data: { shop_id: 7, commodity_setup: ['1'] } }
/**
 * Starts on a page that is not the dashboard, with none below it, so a missing store has to
 * replace this page.
 */
const onFunds = () => mountPages({ '/pagesA/myStore/myCha': { render: () => null } })

describe('the own store', () => {
  it('is loaded once by a page that finds no id, and named in its operations', async () => {
    await onFunds()
    const sent = fakeServer(() => ({ code: 200, data: OPEN }))
    await postMerchant('app/mch/my_wallet')
    await postMerchant('app/mch/del_store', { id: 3 })
    // Two calls make three requests: the first finds no id and asks ownIndex, without shop_id,
    // while the second already finds 7 in storage and goes straight out.
    expect(sent.map(({ fields }) => [fields.m, fields.shop_id])).toEqual([
      ['ownIndex', undefined],
      ['my_wallet', '7'],
      ['del_store', '7'],
    ])
    // commodity_setup holds only '1', which grants up2 and leaves up1 false.
    expect((['mch_id', '_up1', '_up2'] as const).map((key) => storage.get(key))).toEqual([7, false, true])
  })

  // Status 1 is an answer about the store, so the page gives way to the dashboard. Code 109 says
  // nothing about it, so the page stays where it is.
  it.each([
    [{ code: 200, data: { status: 1, mch_data: { shop_id: 7 } } }, '/pagesA/myStore/myStore'],
    [{ code: 109, message: '系统繁忙' }, '/pagesA/myStore/myCha'],
  ])('is missing after %j, which ends on %s', async (answer, route) => {
    await onFunds()
    const sent = fakeServer(() => answer)
    expect((await postMerchant('app/mch/my_wallet')).code).not.toBe(200)
    // A single request means that my_wallet itself was not sent: the caller receives the refusal
    // instead.
    expect([sent.length, openRoutes()]).toEqual([1, [route]])
  })

  it('is missing over the dashboard, to which that page leads back', async () => {
    await mountPages({ '/pagesA/myStore/myStore': { render: () => null } })
    await navigateTo('/pagesA/myStore/myCha')
    fakeServer(() => ({ code: 200, data: { status: 0 } }))
    await postMerchant('app/mch/my_wallet')
    // A redirect in place of the step back would leave the dashboard in this list twice.
    expect(openRoutes()).toEqual(['/pagesA/myStore/myStore'])
  })

  it.each([
    ["another user's sign-in", () => beginSession({ token: 'T2', user_id: 'user2' })],
    ['an answer without a store', () => keepOwnStore({ status: 0 })],
  ])('is forgotten after %s', async (_, happen) => {
    await onFunds()
    beginSession({ token: 'T1', user_id: 'user1' })
    keepOwnStore(OPEN)
    happen()
    // An id that was taken away or kept as undefined reads as an empty string here. The double
    // negation lets a removed right and a stored false pass alike.
    expect([ownStoreId(), storage.get('mch_id'), !!storage.get('_up2')]).toEqual(['', '', false])
  })

  it('leads a visitor to the login page, but not again by itself once he has come back', async () => {
    await onFunds()
    keepOwnStore(OPEN)
    fakeServer(() => ({ code: 404, message: '请先登录' }))
    vi.useFakeTimers()
    // Registered before the loop, so that real timers return even when an expectation fails.
    onTestFinished(() => void vi.useRealTimers())
    const load = () => postMerchant('app/mch/my_wallet')
    const tap = () => guard({ fastTap: true }, load)
    const ends: unknown[] = []
    // The first load opens the login page. The second, after the way back, stays on the page. The
    // third runs inside a guard as a tap, and may open the login page again.
    for (const ask of [load, load, tap]) {
      await ask()
      await vi.advanceTimersByTimeAsync(1500)
      ends.push(openRoutes().pop())
      // Not awaited, because a step that waits for a timer would hang here: the clock only moves
      // on with the next line.
      if (openRoutes().length > 1) void navigateBack()
      await vi.advanceTimersByTimeAsync(1000)
    }
    expect(ends).toEqual(['/pagesE/login/login', '/pagesA/myStore/myCha', '/pagesE/login/login'])
  })
})

// Rights come as numbers or strings and count alike. In the second row the route still carries
// up1=true although no 自选商品 entry leads the menu.
it.each([
  [[1], true, ['上架商品'], 'up1=false&up2=true'],
  [['2'], '0', [], 'up1=true&up2=false'],
  [[1, '2'], true, ['自选商品', '上架商品'], 'up1=true&up2=true'],
])('the menu for the rights %j and zx %s', (commodity_setup, zx, leading, query) => {
  const menu = menuOf({ zx, mch_data: { commodity_setup } })
  expect(menu.map(({ label }) => label)).toEqual([
    ...leading,
    '我的商品',
    '我的订单',
    '资金管理',
    '我的客户',
    '运费设置',
    '门店管理',
  ])
  expect(menu[leading.length]?.route).toBe(`/pagesA/myStore/myPro?${query}`)
})

describe('the application', () => {
  // The first 17 digits of the first row have the weighted sum 167, which leaves 2 modulo 11 and
  // so calls for X; a final 1 fails. The row with 30 February ends in its correct check digit, so
  // only the date can refuse it.
  it.each([
    ['11010519491231002X', true],
    ['11010519491231002x', true],
    ['110105194912310021', false],
    ['110105194902300020', false],
    ['1101051949123100X2', false],
  ])('judges the ID %s', (id, valid) => expect(isResidentId(id)).toBe(valid))

  const form = {
    name: '店',
    shop_information: '简介',
    shop_range: '茶',
    realname: '林知',
    ID_number: '110105194912310021',
    tel: '13800138000',
    city_all: '甲-乙-丙',
    address: '路',
    shop_nature: 0,
  } as const

  // Rows that break two fields show which is named first: shop information, then name, ID,
  // telephone, region and range. A one-character name, a 17-digit ID or the telephone 138 is
  // reported like an empty field.
  it.each([
    [{}, undefined],
    [{ shop_range: '' }, '经营范围不能为空'],
    [{ shop_range: '', address: '' }, '所在地区不能为空'],
    [{ city_all: '', tel: '138' }, '联系电话不能为空'],
    [{ tel: '', ID_number: '11010519491231002' }, '身份证号不能为空'],
    [{ ID_number: '', realname: '林' }, '用户姓名不能为空'],
    [{ realname: '', shop_information: '' }, '店铺信息不能为空'],
  ])('with %j names %s', (change, problem) => expect(applicationProblem({ ...form, ...change }, true)).toBe(problem))

  // The inner span has to vanish together with its closing tag, or that tag would end the bold
  // text early.
  it('keeps the spans of the agreement balanced', () => {
    expect(boldAsSpans('<b><span lang="zh">甲</span></b><br><b>乙</b>')).toBe(
      '<span style="font-weight:bold;">甲</span><br><span style="font-weight:bold;">乙</span>',
    )
  })
})

it('masks only what is long enough, and warns of any balance but none', () => {
  // Eighteen characters keep the first eight and the last four, fourteen stay as they are, and a
  // missing ID gives an empty string.
  expect(['11010519491231002X', '11010519491231', undefined].map((ID_number) => maskedId({ ID_number }))).toEqual([
    '11010519******002X',
    '11010519491231',
    '',
  ])
  expect(['13800138002', '0571-000'].map((tel) => maskedPhone({ tel }))).toEqual(['138****8002', '0571-000'])
  // The last two are no plain numbers: a grouped amount and an unknown balance both warn, so doubt
  // counts as money left.
  const balances = ['0.00', '0', 0, '8.50', '1,200.00', undefined]
  expect(balances.map((cashable_money) => closeDownWarning({ cashable_money }).includes('可提现余额'))).toEqual([
    false,
    false,
    false,
    true,
    true,
    true,
  ])
})

it('reads the visitors behind an empty day too', () => {
  const groups = visitorGroups({
    list1: [],
    list2: [],
    list3: { time: '5-1', res: [[{ event: 'a' }, { event: 'b' }], []] },
  })
  // Days without visitors arrive as bare arrays and give no group, nor does the empty entry inside
  // res. The heading 前天 follows from the key list3, not from the position among the groups left.
  expect(groups).toMatchObject([{ heading: '5-1(前天)', first: { event: 'a' }, further: [{ event: 'b' }] }])
  expect(visitorGroups([])).toEqual([])
})
