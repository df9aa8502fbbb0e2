/*
 * Runs the token check against a faked server and pins down which answers may touch the session.
 * Most cases compare a snapshot of storage and store from before the call with one from after it,
 * and look at what the check wrote on its target. The last test covers `isempty` by itself.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { TransportError } from '@/platform/http'
import { SignInRequired } from '@/platform/interrupted'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { deferred, fakeServer } from '@/testing'
import { TolvaneCommon } from '@/common/tolvaneCommon'

/**
 * Both work detached from their object, since neither reads `this`.
 */
const { isempty, tolvaCheckTimeout } = TolvaneCommon

describe('the token check', () => {
  // The spread copies the stored entries as raw texts, so a later write cannot change a snapshot
  // already taken.
  const session = () => ({ ...localStorage, token: store.access_id, cart: store.nCart.length })

  beforeEach(() => {
    storage.set('access_id', 'T1')
    storage.set('user_phone', '13800138000')
    storage.set('history', ['茶'])
    store.nCart = [1]
  })

  it('confirms a signed-in user by a plain GET', async () => {
    const sent = fakeServer(() => ({ code: 200, data: { login_status: '1' } }))
    const target = { access_id: '' }
    // The check resolves with the very object it was given, hence `toBe`. The status '1' passes as
    // a text because it is compared as a number.
    expect(await tolvaCheckTimeout(target)).toBe(target)
    expect(sent[0]).toMatchObject({ method: 'GET', operation: 'app/login/token', fields: { access_id: 'T1' } })
    expect([target.access_id, store.access_id, storage.get('tolvaneAccessId')]).toEqual(['T1', 'T1', 'T1'])
  })

  it.each([
    ['a visitor', { code: 200, data: { login_status: 0 } }, { visitor: true }],
    ['an error page', '<h1>502</h1>', expect.any(TransportError)],
    ['JSON without a code', { error: 'down' }, expect.any(TransportError)],
  ])('clears nothing for %s', async (_name, body, outcome) => {
    fakeServer(() => body)
    const before = session()
    // The catch turns a rejection into a value, so one comparison serves the visitor, who
    // resolves, and both transport errors, which reject.
    expect(await tolvaCheckTimeout({ access_id: '' }).catch((error) => error)).toEqual(outcome)
    expect(session()).toEqual(before)
  })

  it('opens the popup on 404, keeps the session and rejects', async () => {
    fakeServer(() => ({ code: 404 }))
    const target = { access_id: '' }
    const before = session()
    await expect(tolvaCheckTimeout(target)).rejects.toBeInstanceOf(SignInRequired)
    // The target has no `_back1`, so the popup is its way out, and without a second argument the
    // login route is the default one.
    expect(target).toMatchObject({ showWin: true, forwardUrl: '/pagesE/login/login?toHome=true' })
    expect(session()).toEqual(before)
  })

  it('asks again when somebody has signed in meanwhile', async () => {
    const late = deferred()
    const sent = fakeServer(({ fields }) =>
      fields.access_id === 'T1' ? late.promise : { code: 200, data: { login_status: 1 } },
    )
    const check = tolvaCheckTimeout({ access_id: '' })
    // The request for T1 must be on its way before the token changes, or the check would start
    // with T2 and never meet a stale answer.
    await expect.poll(() => sent).toHaveLength(1)
    storage.set('access_id', 'T2')
    // Code 500 would end the session if it were applied. As the held token is now T2, the check
    // drops this verdict and asks again.
    late.resolve({ code: 500 })
    expect(await check).toEqual({ access_id: 'T2' })
  })

  it("ends the session on any other code, and prefers the target's own way to the popup", async () => {
    fakeServer(() => ({ code: 500 }))
    const target = { access_id: 'T1', timeout: vi.fn() }
    await expect(tolvaCheckTimeout(target)).rejects.toBeInstanceOf(SignInRequired)
    expect(target.timeout).toHaveBeenCalledOnce()
    // The target keeps exactly these two members: its own `timeout` ran, so neither `showWin` nor
    // `forwardUrl` was set.
    expect(target).toEqual({ access_id: '', timeout: target.timeout })
    const { PLXR_API_URL: _url, ...left } = session() as Record<string, unknown>
    // The whole remainder is compared, which also shows that the token, phone number and history
    // set up before the test are gone.
    expect(left).toEqual({ tolvaneAccessId: '""', online: 'false', token: '', cart: 0 })
  })
})

it('knows what is empty', () => {
  // Keeps whatever is not recognised as empty, so an empty result means that the whole list
  // passed.
  expect([undefined, null, '', 'null', 'undefined', 0, false, []].filter((value) => !isempty(value))).toEqual([])
  // These must count as filled: a text with any character is truthy, '0' and a blank included, and
  // so is an object without members.
  expect(['0', ' ', [0], {}].filter(isempty)).toEqual([])
})
