/*
 * Takes posts that must not be repeated blindly through lost answers, refusals and reloads, and
 * counts what reaches the server. The results carry the meaning: an envelope is an answer,
 * undefined a post in doubt, null a call that was held back. Doubt is kept for each page object,
 * so successive taps on one open page build on one another.
 */
import { expect, it, vi } from 'vitest'
import type { ApiEnvelope } from '@/api'
import { feedback } from '@/platform/feedback'
import { TransportError } from '@/platform/http'
import { currentPage, navigateTo, pressBack } from '@/platform/pages'
import { deferred, fakeServer, mountPages, openRoutes, settles } from '@/testing'
import { deleteOnce, fileRecord, irrevocably, UNCONFIRMED, type Reload } from './irrevocably'
import { createLoader } from './loader'
import { post } from './req/request'
import { dropToken } from './session'

async function onForm(reload: Reload) {
  await mountPages()
  await navigateTo('/pagesB/myWallet/putForward')
  return () => irrevocably(currentPage()!, () => post('app.advertising.close'), reload)
}

it('holds the way back while the post is out', async () => {
  const answer = deferred()
  fakeServer(() => answer.promise)
  const posted = (await onForm(vi.fn()))()
  // Pressed before the answer, back leaves both routes open; after the refusal has come, the same
  // press closes the form.
  pressBack()
  expect([await settles(posted), openRoutes().length]).toEqual([false, 2])
  answer.resolve({ code: 109 })
  expect(await posted).toEqual({ code: 109 })
  pressBack()
  await expect.poll(openRoutes).toHaveLength(1)
})

it.each([
  ['a lost answer', () => Promise.reject(new Error())],
  ['a body that is no envelope', () => '<h1>维护中</h1>'],
  ['an answer that finds the user signed out', () => (dropToken(), { code: 200 })],
])('posts no more after %s until the page has loaded again', async (_name, reply) => {
  const sent = fakeServer(reply)
  // The first tap posts and its reload brings nothing. The second is held back and its reload gets
  // code 500. The third is held back too, but code 200 ends the doubt, so the fourth posts again.
  const reload = vi.fn<Reload>().mockResolvedValueOnce(undefined).mockResolvedValueOnce({ code: 500 })
  const tap = await onForm(reload.mockResolvedValue({ code: 200 }))
  expect([await tap(), await tap(), await tap()]).toEqual([undefined, null, null])
  expect([sent.length, reload.mock.calls.length, feedback.toast]).toEqual([1, 3, UNCONFIRMED])
  await tap()
  expect(sent).toHaveLength(2)
})

it('posts again once the page has loaded for any other reason', async () => {
  const sent = fakeServer(() => Promise.reject(new Error()))
  const shown = createLoader()
  const beside = createLoader()
  const ask = vi
    .fn<() => Promise<ApiEnvelope>>()
    .mockRejectedValueOnce(new TransportError(''))
    .mockResolvedValue({ code: 200 })
  const tap = await onForm(() => shown.run(ask))
  await tap()
  // Success of a loader that the reload did not run says nothing about the form, so the next tap
  // is still held back.
  await beside.run(async () => ({ code: 200 }))
  ask.mockResolvedValueOnce({ code: 500 })
  expect([await tap(), sent.length]).toEqual([null, 1])
  // No tap starts this load, yet it renews the loader that the doubt is tied to. The next tap
  // therefore posts, and is lost in its turn.
  await shown.run(ask)
  expect([await tap(), sent.length]).toEqual([undefined, 2])
})

it('files a lost record by the next tap, and one changed in doubt by a further tap if the first has arrived', async () => {
  await mountPages()
  const filed: string[] = []
  let online = false
  let arrives = true
  const file = async (name: string) => {
    if (arrives) filed.push(name)
    if (!online) throw new TransportError('')
    return { code: 200 }
  }
  const tap = (record: { name: string }) =>
    fileRecord(
      currentPage()!,
      record,
      ({ name }) => file(name),
      // As where the server tells only that there is one.
      async () => (online ? filed.length > 0 : undefined),
    )
  await tap({ name: '茶' })
  online = true
  // The text differs from the one in doubt, so `fileRecord` asks about 茶 first, finds it filed and
  // returns null without sending 红茶.
  expect([await tap({ name: '红茶' }), [...filed]]).toEqual([null, ['茶']])
  expect([await tap({ name: '红茶' }), filed]).toEqual([{ code: 200 }, ['茶', '红茶']])

  filed.length = 0
  online = arrives = false
  await tap({ name: '茶' })
  online = arrives = true
  // The first try never arrived and the text is the same: the held-back call learns that nothing
  // is filed, and `fileOnce` posts again within this tap.
  expect([await tap({ name: '茶' }), filed]).toEqual([{ code: 200 }, ['茶']])
})

it('counts as deleted what has gone on another phone, and nothing else that is refused', async () => {
  await mountPages()
  fakeServer(() => ({ code: 109 }))
  const remove = (isGone: boolean) =>
    deleteOnce(
      currentPage()!,
      () => post('app.advertising.close'),
      async () => isGone,
    )
  expect([await remove(true), await remove(false)]).toEqual([{ code: 200 }, { code: 109 }])
})
