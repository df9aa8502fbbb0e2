/*
 * Checks that a tap acts once and that its busy flag is freed afterwards, by running requests,
 * dialogs and phone calls against a fake server. `feedback` is the shared state behind toasts and
 * the loading indicator, so the tests read there what the user would see. A plain object serves as
 * the page, since `guard` needs only the flag of it.
 */
import { expect, it, vi } from 'vitest'
import { feedback, NO_CONNECTION, showModal, toast, withLoading } from '@/platform/feedback'
import { phone } from '@/platform/phone'
import { deferred, fakeServer, recordingPhone, settles } from '@/testing'
import { guard, quietly } from './guard'
import { post, upLoad } from './req/request'

// The last column tells whether the code after `post` runs. A refusal still resolves, so `next` is
// called; a lost connection and code 203 reject, so it is not.
it.each([
  ['an answer', () => ({ code: 200 }), '', 1],
  ['a refusal', () => ({ code: 109, message: '不行' }), '不行', 1],
  ['a lost connection', () => Promise.reject(new Error()), NO_CONNECTION, 0],
  ['an expired sign-in', () => ({ code: 203 }), '', 0],
])('acts once on a double tap and is free after %s', async (_name, reply, message, continued) => {
  const sent = fakeServer(reply)
  const page = { fastTap: true }
  const next = vi.fn()
  const tap = () => guard(page, () => withLoading('请求中', () => post('app.advertising.close').then(next)))
  // Both taps start before either has ended: the first has already set `fastTap` to false, so the
  // second returns at once.
  await Promise.all([tap(), tap()])
  expect(sent).toHaveLength(1)
  expect(next).toHaveBeenCalledTimes(continued)
  expect([page.fastTap, feedback.loading, feedback.toast]).toEqual([true, undefined, message])
})

it.each([
  ['request', () => post('app.advertising.close')],
  ['upload', () => upLoad('data:image/png;base64,AA==')],
  ['payment sheet', () => phone.payWithAlipay('order')],
])("stays busy while its own %s is out, whatever another call's fate", async (_name, action) => {
  const payment = deferred()
  fakeServer(({ operation }) => (operation === 'app/index/footer' ? { code: 203 } : payment.promise))
  recordingPhone().payWithAlipay.mockImplementation(async () => void (await payment.promise))
  const page = { paying: true }
  const done = guard(page, action, 'paying')
  // Another call meets code 203 meanwhile. Its rejection ends in `quietly` and must not free a
  // flag that a different action holds.
  await quietly(() => post('app/index/footer'))
  expect(await settles(done)).toBe(false)
  expect(page.paying).toBe(false)

  payment.resolve({ code: 200 })
  await done
  expect(page.paying).toBe(true)
})

it.each([
  ['a refusal without a message', { code: 109 }, '', '请求出错'],
  ['one that names it "msg"', { code: 109, msg: '已售罄' }, '已售罄', '已售罄'],
  ['one that asks for a sign-in', { code: 404 }, '', ''],
  ['one whose rows the page shows', { code: 50942, data: [{ buyNum: 3 }] }, '', ''],
  ['a yes by `status` alone', { code: 0, status: '1' }, '', ''],
])('tells the user who tapped of %s', async (_name, reply, toAll, toTap) => {
  fakeServer(() => reply)
  // `isAwaited` is false outside a guard and again under `quietly` inside one, so a refusal
  // without a message stays silent in both.
  await post('app/recharge/grade_center')
  await guard({ fastTap: true }, () => quietly(() => post('app/recharge/grade_center')))
  expect(feedback.toast).toBe(toAll)
  await guard({ fastTap: true }, () => post('app/recharge/grade_center'))
  expect(feedback.toast).toBe(toTap)
})

it("stays busy under a dialog, whatever another call's fate", async () => {
  fakeServer(() => ({ code: 203 }))
  const page = { fastTap: true }
  const done = guard(page, () => showModal({ content: '提现？' }))
  await quietly(() => post('app/index/footer'))
  expect([await settles(done), page.fastTap]).toEqual([false, false])
})

it('keeps the outer mask through an inner wait', async () => {
  await withLoading('外', async () => {
    await withLoading('内', async () => {}, { mask: false })
    expect(feedback.loading).toEqual({ title: '外', mask: true })
  })
  expect(feedback.loading).toBeUndefined()
})

it('frees the flag after a bug, and does not hide the bug', async () => {
  const page = { fastTap: true }
  // `tellLostConnection` rethrows what is no `TransportError`, and `finally` frees the flag before
  // the error leaves.
  await expect(guard(page, () => JSON.parse('{'))).rejects.toThrow(SyntaxError)
  expect(page.fastTap).toBe(true)
})

it('gives a newer toast its whole time, also when the loading indicator goes', async () => {
  vi.useFakeTimers()
  toast('旧')
  // The new toast comes at 1000 ms and lasts until 2500. Were the old one's timer still running,
  // it would clear the text at 1500.
  vi.advanceTimersByTime(1000)
  await withLoading('请求中', async () => toast('新'))
  vi.advanceTimersByTime(1499)
  expect(feedback.toast).toBe('新')
  vi.advanceTimersByTime(1)
  expect(feedback.toast).toBe('')
})
