import { describe, expect, it } from 'vitest'
import type { AddressForm } from '@/api/addresses'
import { createLoader } from '@/common/loader'
import { beginSession } from '@/common/session'
import { feedback } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { fakeServer } from '@/testing'
import { addressAdded, addressChanged, addressDeleted, chooseAddress, loadAddresses } from './addressBook'
import { isSaved, passesChecks } from './addressForm'

const STANDARD = { id: 1, is_default: 1 }
const OTHER = { id: 2, is_default: '0' }

const handedOver = () => ({
  order: store.address_id,
  standard: store.address_id_def,
  kept: storage.get('tvn_address_id_def'),
  added: storage.get('address_default'),
})

it.each<[Partial<AddressForm>, string]>([
  [{ user_name: '林_Lin2' }, ''],
  [{ user_name: '阿依努尔·买买提' }, ''],
  [{ place: '', user_name: 'a b' }, '请填写完整信息！'],
  [{ user_name: '林 知行', mobile: '1' }, '收货人姓名包含特殊字符！'],
  [{ user_name: '林-😀' }, '收货人姓名包含特殊字符！'],
  [{ mobile: '12800138000' }, '请输入正确的手机号！'],
])('the form with %o is told "%s"', (change, told) => {
  feedback.toast = ''
  const form = { user_name: '林', mobile: '13800138000', place: 'a-b-c', address: '1号', is_default: 0 } as const
  expect([passesChecks({ ...form, ...change }), feedback.toast]).toEqual([!told, told])
})

it('finds a new address among the others by its region too', () => {
  const form = {
    user_name: '林',
    mobile: '13800138000',
    place: '浙江省-杭州市-西湖区',
    address: '1号',
    is_default: 0,
  } as const
  const row = (address_xq: string) => ({ id: 1, name: '林', tel: '13800138000', address_xq })
  const found = ['浙江省杭州市西湖区1号', '浙江省宁波市海曙区1号'].map((text) => isSaved(form, row(text)))
  expect(found).toEqual([true, false])
})

describe('with 1 as the default and 2 chosen', () => {
  const BEFORE = { order: 2, standard: 1, kept: 1, added: '' }
  const signIn = (user_id: string) => beginSession({ token: 'T', user_id })

  it.each<[string, () => void, object]>([
    ['a first address', () => addressAdded(3, { isFirst: true, asDefault: true }), { order: 3, standard: 3 }],
    ['a further one', () => addressAdded(3, { isFirst: false, asDefault: false }), { order: 3 }],
    [
      'a new default',
      () => addressAdded(3, { isFirst: false, asDefault: true }),
      { order: 3, standard: 3, kept: 3, added: 1 },
    ],
    ['an edit of the chosen one', () => addressChanged('2', false), { kept: '2' }],
    ['an edit that makes another the default', () => addressChanged(3, true), { standard: 3, kept: 3 }],
    ['deleting the default', () => addressDeleted(STANDARD, false), { standard: '', kept: '' }],
    ['deleting another', () => addressDeleted(OTHER, false), {}],
    ['deleting the only one', () => addressDeleted(STANDARD, true), { standard: '' }],
    ["the same user's sign-in", () => signIn('u1'), {}],
    ["another user's sign-in", () => signIn('u2'), { order: '', standard: '', kept: '' }],
  ])('%s', (_, act, change) => {
    signIn('u1')
    store.address_id_def = 1
    storage.set('tvn_address_id_def', 1)
    chooseAddress(OTHER)
    act()
    expect(handedOver()).toEqual({ ...BEFORE, ...change })
  })
})

it('a load records the default only while none is known, and ticks one that was just added', async () => {
  fakeServer(() => ({ code: 200, data: { adds: [OTHER, null, STANDARD] } }))
  const page = { loader: createLoader(), adds: [], addre_id: 2 }
  store.address_id_def = ''
  await loadAddresses(page)
  expect([handedOver(), page.addre_id]).toMatchObject([{ order: '', standard: 1, kept: 1 }, 2])

  chooseAddress(OTHER)
  storage.set('address_default', 1)
  await loadAddresses(page)
  expect([handedOver(), page.addre_id]).toMatchObject([{ order: 2, added: '' }, 1])
})
