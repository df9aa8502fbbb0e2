/*
 * Checks what becomes of a page's unfinished work when the page is covered, closed or in the
 * background: endings after a success, polls, dialogs and hooks that throw. The tests open a form
 * above HOME, start the work, move the stack or the clock, and look at whether the step ran and
 * whether the guard's flag was freed.
 */
import { flushPromises } from '@vue/test-utils'
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { guard } from '@/common/guard'
import { deferred, mountPages, openRoutes, settles } from '@/testing'
import { currentPage, HOME, navigateBack, navigateTo, redirectTo } from '.'
import { feedback, showActionSheet, showModal } from '../feedback'

const FORM = '/pagesB/myWallet/putForward'
const OTHER = '/pagesB/myWallet/myWallet'

async function openForm() {
  await mountPages()
  await navigateTo(FORM)
  return currentPage()!
}

describe('the ending after a success', () => {
  it('keeps a covered page busy and runs at its next show', async () => {
    const page = await openForm()
    const flags = { fastTap: true }
    const step = vi.fn()
    const done = guard(flags, () => page.conclude(5, step))
    await navigateTo(OTHER)
    // While the page is covered the promise stays open, so the guard holds the flag at false and a
    // second tap finds it busy.
    expect([await settles(done), flags.fastTap, step.mock.calls.length]).toEqual([false, false, 0])
    await navigateBack()
    await done
    expect(step).toHaveBeenCalledOnce()
  })

  it('is dropped when the page closes', async () => {
    const page = await openForm()
    const step = vi.fn()
    await navigateTo(OTHER)
    // Asked for while already covered, with no delay, so only the next show could run it. Closing
    // settles the promise without the step; otherwise the wait below would hang.
    const done = page.conclude(0, step)
    await settles(done)
    await navigateBack(2)
    await done
    expect(step).not.toHaveBeenCalled()
  })
})

it('skips the ticks of a poll whose request is out', async () => {
  const page = await openForm()
  const answer = deferred()
  vi.useFakeTimers()
  const poll = vi.fn(() => answer.promise)
  page.every('poll', 1000, poll)
  // The ticks at 1000, 2000 and 3000 give one call, as its answer is still out. Once that has
  // come, the tick at 4000 polls again.
  await vi.advanceTimersByTimeAsync(3500)
  expect(poll).toHaveBeenCalledOnce()
  answer.resolve({})
  await vi.advanceTimersByTimeAsync(500)
  expect(poll).toHaveBeenCalledTimes(2)
})

it('rests in the background, and makes up for it on the return', async () => {
  const page = await openForm()
  vi.useFakeTimers()
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  onTestFinished(() => hidden.mockRestore())
  const poll = vi.fn()
  page.every('poll', 5000, poll)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(poll).not.toHaveBeenCalled()
  hidden.mockReturnValue(false)
  // The mocked getter fires no event by itself. Twelve ticks were missed, but the return makes up
  // for them with a single call, made at once.
  document.dispatchEvent(new Event('visibilitychange'))
  expect(poll).toHaveBeenCalledOnce()
})

it.each([
  ['dialog', (page: Parameters<typeof showModal>[1]) => showModal({}, page)],
  ['action sheet', (page: Parameters<typeof showModal>[1]) => showActionSheet(['一'], page)],
])('ends a %s with its page, and runs no step of it', async (_name, ask) => {
  const page = await openForm()
  const flags = { fastTap: true }
  const step = vi.fn()
  const prompt = () => guard(flags, () => ask(page).then(step))
  await Promise.all([prompt(), redirectTo(OTHER)])
  // The page is closed now, and a dialog asked for it must still settle, or the flag would stay
  // false.
  await prompt()
  expect([feedback.modals, feedback.sheet, step.mock.calls, flags.fastTap]).toEqual([[], undefined, [], true])
})

it.each(['onHide', 'onUnload'])('opens the next page although %s throws, and reports it', async (hook) => {
  const reported = vi.spyOn(console, 'error').mockImplementation(() => {})
  await mountPages({ [HOME]: defineComponent({ [hook]: () => JSON.parse('{'), render: () => h('div') }) })
  // Opening above HOME hides it, replacing it unloads it, so either way the throwing hook runs in
  // the middle of the change.
  await (hook === 'onHide' ? navigateTo(OTHER) : redirectTo(OTHER))
  await flushPromises()
  expect(openRoutes().pop()).toBe(OTHER)
  expect(reported).toHaveBeenCalledWith(expect.any(SyntaxError))
})
