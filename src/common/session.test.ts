import { expect, it } from 'vitest'
import { UserChanged } from '@/platform/interrupted'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { deferred, fakeServer, mountPages, openRoutes } from '@/testing'
import { createLoader } from './loader'
import { post, postDirect } from './req/request'
import {
  beginSession,
  dropAccount,
  dropToken,
  expireSession,
  followOtherTabs,
  keepReferrer,
  learnUserId,
  userChanges,
  visitorsReferrer,
} from './session'

const FORM = '/pagesB/myWallet/putForward'
const LOGIN = '/pagesE/login/login'
const FIRST = { token: 'T1', user_id: '1005', mobile: '13800000001' }

async function expireOnForm() {
  await mountPages()
  beginSession(FIRST)
  storage.set('chooseAddress', 7)
  storage.set('shop_id', 3)
  store.rememberCartLine(12)
  await navigateTo(FORM)
  expireSession()
  await navigateTo(LOGIN)
}

it.each([
  ['by password', { user_id: '1005' }],
  ['by an id that now comes as a number', { user_id: 1005 as never }],
  ['by SMS, which names no id', { mobile: '13800000001' }],
])('gives the same user the open page and its data back: %s', async (_how, who) => {
  await expireOnForm()
  beginSession({ token: 'T2', ...who })
  expect(openRoutes().slice(-2)).toEqual([FORM, LOGIN])
  expect([storage.get('chooseAddress'), storage.get('shop_id'), String(storage.get('user_id'))]).toEqual([7, 3, '1005'])
})

it.each([
  ['another id', { user_id: 'user2', mobile: '13800000001' }],
  ['another phone', { mobile: '13800000002' }],
  ['nothing to tell by', {}],
])('closes the pages of the last user and forgets the data for %s', async (_who, who) => {
  await expireOnForm()
  beginSession({ token: 'T2', ...who })
  expect(openRoutes()).toEqual([LOGIN])
  expect([storage.get('chooseAddress'), storage.get('shop_id'), store.nCart]).toEqual(['', '', []])
  expect(storage.get('user_id')).toBe('user_id' in who ? who.user_id : '')
})

it("leaves a visitor's cart, referrer and inviter to whoever signs in next, but not the last user's", async () => {
  await mountPages()
  beginSession(FIRST)
  keepReferrer('met-by-user1')
  store.rememberCartLine(1)
  dropToken()
  expect([visitorsReferrer(), store.nCart]).toEqual(['', []])
  keepReferrer('met-by-visitor')
  storage.set('tui_id', 'inviter')
  store.rememberCartLine(2)
  beginSession({ token: 'T2', user_id: 'user2' })
  expect([storage.get('fatherId'), storage.get('tui_id'), store.nCart]).toEqual(['met-by-visitor', 'inviter', [2]])
  dropToken()
  beginSession({ token: 'T3', user_id: 'user3' })
  expect(storage.get('fatherId')).toBe('')
})

it.each([
  ['the client', () => post('app/user/set')],
  ['a direct call', () => postDirect('app/user/set')],
])('drops the answer that %s gets for an earlier user, and a page asks again', async (_road, ask) => {
  const late = deferred()
  const sent = fakeServer(() => (sent.length === 1 ? late.promise : { code: 200, data: { password_status: 2 } }))
  beginSession(FIRST)
  const taken: unknown[] = []
  const load = createLoader().run(ask, (data) => taken.push(data))
  await expect.poll(() => sent).toHaveLength(1)
  dropToken()
  late.resolve({ code: 200, data: { password_status: 1 } })
  await load
  expect(taken).toEqual([{ password_status: 2 }])
})

it('takes whoever registers with the phone of a cancelled account for somebody new', () => {
  beginSession(FIRST)
  storage.set('chooseAddress', 7)
  dropAccount()
  beginSession({ token: 'T2', mobile: FIRST.mobile })
  expect([storage.get('user_id'), storage.get('chooseAddress')]).toEqual(['', ''])
})

it('learns an id only for a user who has none', () => {
  beginSession({ token: 'T1', mobile: '13800000001' })
  learnUserId('user1')
  learnUserId('user2')
  expect(storage.get('user_id')).toBe('user1')
})

/** A call is out while another tab writes `token`. */
async function hearOfToken(token: string | undefined) {
  const late = deferred()
  const sent = fakeServer(() => late.promise)
  beginSession(FIRST)
  followOtherTabs()
  const call = post('app/user/set')
  await expect.poll(() => sent).toHaveLength(1)
  storage.set('access_id', token)
  const newValue = localStorage.getItem('access_id')
  dispatchEvent(Object.assign(new Event('storage'), { key: 'access_id', oldValue: '"T1"', newValue }))
  return { late, call }
}

it('takes a new token of another tab without a reload, which would bring the next one, and not for the refused one', async () => {
  const { late, call } = await hearOfToken('T2')
  late.resolve({ code: 203 })
  await expect(call).rejects.toThrow()
  const changes = userChanges()
  await new Promise((arrived) => setTimeout(arrived, 100))
  expect([storage.get('access_id'), userChanges()]).toEqual(['T2', changes])
})

it('drops an answer that arrives right after the sign-out in another tab', async () => {
  const { late, call } = await hearOfToken(undefined)
  late.resolve({ code: 200 })
  await expect(call).rejects.toBeInstanceOf(UserChanged)
})
