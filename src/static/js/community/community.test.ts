import { describe, expect, it } from 'vitest'
import type { DemandStatus } from '@/api/demands'
import { storage } from '@/platform/storage'
import { fakeServer } from '@/testing'
import { joinText, percentTaken, registrationState } from './activities'
import { viewOf } from './applications'
import {
  actionsFor,
  fieldsOf,
  formOf,
  industries,
  isOwn,
  isPublished,
  maskedName,
  maskedPhone,
  typeName,
} from './demands'
import { placeOf } from './enterprises'
import { findNewsPlace } from './news'
import { phoneKnown, toQuestion } from './questionnaires'

describe('activities', () => {
  it.each([
    [0, '待付款', '待付款', ['取消参与', '付款']],
    ['1', '待审核', '待审核', ['取消参与']],
    [2, '审核通过', '审核通过', []],
    [3, '待退款', '待退款', []],
    [-1, '审核未通过', '审核未通过', ['重新参与']],
    [4, '已取消参与', '参与已取消', ['重新参与']],
  ])('a registration in state %s is listed as %s, reads %s and offers %j', (isChecked, listed, text, buttons) => {
    const state = registrationState(isChecked)!
    expect([state.listed ?? state.text, state.text, state.buttons]).toEqual([listed, text, buttons])
    expect(!!state.showsReason).toBe(isChecked === -1)
  })

  it.each([undefined, '', 9])('offers nothing for the state %j', (isChecked) => {
    expect(registrationState(isChecked)).toBeUndefined()
  })

  it.each([
    [1, 3, 34],
    [7, 100, 7],
    [5, 0, 0],
    [70, 60, 100],
    [undefined, 60, 0],
  ])('%s of %s seats fill the bar to %i', (registedNum, numLimit, percent) => {
    expect(percentTaken({ registedNum, numLimit })).toBe(percent)
  })

  it('labels its button by the state', () => {
    expect([1, 2, '3', 4].map((registState) => joinText({ registState }))).toEqual(['去参与', '已结束', '即将开始', ''])
  })
})

describe('demands', () => {
  it.each<[DemandStatus, boolean, boolean, string]>([
    ['待审核', true, true, ''],
    ['已下架', false, true, ''],
    ['已拒绝', true, true, ''],
    ['已结束', true, true, ''],
    ['对接中', true, false, '下架'],
    ['对接中', false, false, '上架'],
  ])('in status %s, shown %s: edit %s, shelf button "%s"', (statusName, show, edit, shelf) => {
    expect(actionsFor({ statusName, show })).toEqual({ edit, shelf })
  })

  it.each([
    ['["甲","乙"]', ['甲', '乙']],
    ['甲,乙，丙', ['甲', '乙', '丙']],
    ['12', ['12']],
    [undefined, []],
  ])('reads the industries %j', (business, names) => {
    expect(industries({ business })).toEqual(names)
  })

  it('takes only a demand in review for the one just published', async () => {
    const list = [{ id: 1, title: '采购茶歇', statusName: '已结束' as DemandStatus }]
    fakeServer(() => ({ code: 200, data: { list } }))
    expect(await isPublished({ title: '采购茶歇' })).toBe(false)
    list[0]!.statusName = '待审核'
    expect(await isPublished({ title: '采购茶歇' })).toBe(true)
  })

  it('masks the contact', () => {
    expect([maskedName('林'), maskedName('𠮷田'), maskedName(null)]).toEqual(['林**', '𠮷**', ''])
    expect([maskedPhone('13812345678'), maskedPhone(undefined)]).toEqual(['138****5678', ''])
  })

  it('tells the type 0 from none', () => {
    const types = [{ id: 0, name: '采购需求' }]
    expect([0, '0', '', undefined, 5].map((type) => typeName(types, type))).toEqual([
      '采购需求',
      '采购需求',
      '',
      '',
      '',
    ])
  })

  it('opens for editing with the times as they are shown, and with empty fields for what it lacks', () => {
    const region = { province: '浙江省', citiy: '杭州市', county: '西湖区' }
    const form = formOf({ ...region, type: 0, startTime: '2023-05-01T02:00:00.000+0000', business: '["A","B"]' })
    expect(fieldsOf(form)).toMatchObject({ ...region, type: '0', startTime: '2023-05-01 10:00:00', business: 'A,B' })
    expect(new Set(Object.values(formOf({ id: 1 })))).toEqual(new Set(['']))
  })

  it('knows its owner by either record of the sign-in', () => {
    expect(isOwn({ id: 1 })).toBe(false)
    storage.set('user_id', '7')
    storage.set('userinfo', { user: { user_id: '8' } })
    expect([7, 'user8', 9].map((userId) => isOwn({ id: 1, userId }))).toEqual([true, true, false])
  })
})

describe('applications', () => {
  const row = { id: 1, name: '茶饮', company: '甲', content: '不符', company_name: '乙', info: '备注', link_name: '林' }

  it.each([
    ['沙龙申请', 0, '待审核', undefined, undefined],
    ['沙龙申请', 2, '已拒绝', '拒绝原因：不符', undefined],
    ['沙龙申请', -1, undefined, undefined, undefined],
    ['入会申请', 1, '已通过', undefined, undefined],
    ['入会申请', 2, undefined, undefined, undefined],
    ['入会申请', -1, '已拒绝', undefined, 'app.user.member.delete'],
    ['需求申请', '-1', '已拒绝', undefined, 'app.user.demand.delete'],
  ])('%s in state %s', (category, status, badge, reason, removal) => {
    const view = viewOf(category, { ...row, status })
    expect([view.badge?.text, view.reason, view.removal]).toEqual([badge, reason, removal])
    expect([view.heading, ...view.lines]).toEqual(
      category === '沙龙申请' ? ['申请加入茶饮沙龙', '甲', '林'] : ['乙', '林', '备注'],
    )
  })
})

describe('the place in the news tree', () => {
  const LEVELS: Record<string, object[]> = {
    0: [{ id: 7, name: '动态', banner: 'a,b' }],
    7: [
      { id: 11, name: '要闻', banner: 'c' },
      { id: 12, name: '走访', banner: '' },
    ],
  }

  it.each([
    [undefined, { channelId: 0, banner: [] }, []],
    ['7', { title: '动态', banner: ['a', 'b'], subChannels: LEVELS[7] }, ['0', '7']],
    ['3-7-12', { title: '走访', channelId: 12, banner: [], subChannels: [] }, ['7', '12']],
    ['7-99', { channelId: 7, banner: ['c'], subChannels: [] }, ['7']],
    ['5-99', { channelId: 5, banner: [] }, ['5']],
  ])('of the path %s', async (path, place, parents) => {
    const sent = fakeServer(({ fields }) => ({ code: '200', data: { list: LEVELS[String(fields.parentId)] ?? [] } }))
    expect((await findNewsPlace(path)).data).toMatchObject(place)
    expect(sent.map(({ fields }) => fields.parentId)).toEqual(parents)
  })
})

it.each([
  ['30.26', '120.1', true],
  ['', '120.1', false],
  [undefined, undefined, false],
  ['120.1', '30.26', false],
])('latitude %j with longitude %j is a place: %s', (lat, lng, readable) => {
  expect(!!placeOf({ id: 1, lat, lng })).toBe(readable)
})

it('splits options at both commas and keeps the empty ones', () => {
  expect(toQuestion({ id: 1, options: '好，中,,差' }).options).toEqual(['好', '中', '', '差'])
})

it.each([
  ['user_phone', '138'],
  ['phoneNumbers', '138'],
  ['userinfo', { user: { mobile: '138' } }],
] as const)('knows a phone by the key %s', (key, value) => {
  expect(phoneKnown()).toBe(false)
  storage.set(key, value)
  expect(phoneKnown()).toBe(true)
})
