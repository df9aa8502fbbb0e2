/*
 * Checks that stored values outlive a restart and that a session, once ended, stays ended.
 * `signedIn` fills a storage over a fake secure store, and `afterRestart` opens a second storage
 * over the same store, so it sees only what was really written. In between, the tests slow down,
 * refuse or empty single native calls.
 */
import { fakeShell, refusal } from '@/testing/shell'
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { openStorage } from './storage'

async function signedIn() {
  const native = fakeShell()
  const storage = await openStorage()
  storage.setItem('access_id', '"T1"')
  storage.setItem('userinfo', '{"user":{"access_id":"T1"}}')
  // Lets the write finish, so that tests start from a stored session.
  await flushPromises()
  return { native, storage }
}

async function afterRestart(key: string) {
  await flushPromises()
  return (await openStorage()).getItem(key)
}

it('keeps values over a restart, in one write and not in the web view', async () => {
  const { native } = await signedIn()
  expect(await afterRestart('access_id')).toBe('"T1"')
  // Two values were set in the same turn and share this write.
  expect(native.sent('SecureStorage.internalSetItem')).toHaveLength(1)
  expect(localStorage).toHaveLength(0)
})

it('keeps a removal and a clearing', async () => {
  const { storage } = await signedIn()
  storage.removeItem('access_id')
  expect(await afterRestart('access_id')).toBeNull()
  expect(await afterRestart('userinfo')).not.toBeNull()
  storage.clear()
  expect(await afterRestart('userinfo')).toBeNull()
})

it('does not let a slow write overtake a sign-out', async () => {
  const { native, storage } = await signedIn()
  let finish = () => {}
  native.handlers['SecureStorage.internalSetItem'] = async ({ prefixedKey, data }) => {
    // Takes itself away, so that only this first write is slow and later ones work as usual.
    delete native.handlers['SecureStorage.internalSetItem']
    await new Promise<void>((resolve) => (finish = resolve))
    // Stores what was handed over before the removal, token included. If it landed last, the
    // session would be back.
    native.secure.set(prefixedKey, data)
  }
  storage.setItem('online', 'true')
  await flushPromises()
  storage.removeItem('access_id')
  await flushPromises()
  finish()
  expect(await afterRestart('access_id')).toBeNull()
})

it('does not bring back a session whose end could not be written', async () => {
  const { native, storage } = await signedIn()
  native.handlers['SecureStorage.internalSetItem'] = refusal('full', 'osError')
  storage.removeItem('access_id')
  // The removals follow the refused write at some later moment, so the test polls for them.
  await vi.waitFor(() => expect(native.sent('SecureStorage.internalRemoveItem')).toHaveLength(2))
  expect(await afterRestart('access_id')).toBeNull()
})

it('starts a new installation empty, whatever the keychain has kept', async () => {
  const { native } = await signedIn()
  // Only the folders go, as with a new installation; the secure store keeps its old session.
  native.folders.clear()
  expect(await afterRestart('access_id')).toBeNull()
  // Asked twice, since a first start that merely hid the old values would show them on the second.
  expect(await afterRestart('access_id')).toBeNull()
})

it.each([
  ['refuses a single read', refusal('busy', 'osError')],
  ['once answers a read with nothing', () => ({ data: null })],
])('stays signed in when the secure store %s', async (_, failure) => {
  const { native } = await signedIn()
  native.handlers['SecureStorage.internalGetItem'] = () => {
    delete native.handlers['SecureStorage.internalGetItem']
    return failure()
  }
  expect(await afterRestart('access_id')).toBe('"T1"')
})

it('waits for the first unlocking after a restart, before which the keychain gives nothing', async () => {
  const { native } = await signedIn()
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  native.handlers['SecureStorage.internalGetItem'] = () => ({ data: null })
  // Not awaited yet: the read has to stay open while the page is hidden and the store gives
  // nothing.
  const token = afterRestart('access_id')
  await new Promise((unlocked) => setTimeout(unlocked, 250))
  // The store answers again before the page shows, as it would after unlocking.
  delete native.handlers['SecureStorage.internalGetItem']
  hidden.mockReturnValue(false)
  expect(await token).toBe('"T1"')
})

it('works in memory when the secure store cannot be read', async () => {
  fakeShell({ 'SecureStorage.internalGetItem': refusal('locked', 'osError') })
  const storage = await openStorage()
  storage.setItem('a', '1')
  expect(storage.getItem('a')).toBe('1')
  // Lets whatever the change has set going settle within this test.
  await flushPromises()
})
