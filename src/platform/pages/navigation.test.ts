/*
 * Drives the navigation functions against a mounted app and compares the routes left on the stack,
 * the queries delivered and the order of the page hooks. Most cases first build a stack with
 * `stackUp`, then run a step and read the outcome. Steps are queued and end asynchronously, so a
 * test awaits them, or flushes promises after `pressBack`, which returns before the page has
 * closed.
 */
import { flushPromises } from '@vue/test-utils'
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { routes } from '@/routes'
import { mountPages, openRoutes } from '@/testing'
import { amendSystemInfo } from '../system'
import * as pages from '.'
import { callingPage, currentPage, HOME, navigateBack, navigateTo, pressBack, switchTab } from '.'

const CART = '/pages/tabBar/shoppingCart'
const MY = '/pages/tabBar/my'
const A = '/pagesE/order/myOrder'
const B = '/pagesE/order/order'

/**
 * The mounted app already has HOME at the bottom, so `stackUp(A)` gives HOME, A. Waiting for one
 * route before the next matters for relative ones, which are resolved against the page on top.
 */
async function stackUp(...rest: string[]) {
  const app = await mountPages()
  for (const route of rest) await navigateTo(route)
  return app
}

it('has a route for every page file', () => {
  // Cuts '/src' and '.vue': '/src/pages/tabBar/my.vue' becomes '/pages/tabBar/my'. The fixed count
  // below has to change along with the table.
  const files = Object.keys(import.meta.glob('/src/pages*/*/*.vue')).map((file) => file.slice(4, -4))
  expect(Object.keys(routes)).toHaveLength(204)
  expect(Object.keys(routes)).toEqual(expect.arrayContaining(files))
})

describe('from home, cart and two more pages', () => {
  // The rows start from four pages. Going back 9 keeps max(4 - 9, 1) = 1, so HOME stays. The
  // second call of a double tap has the name of the first and shares its promise. To and fro,
  // neighbouring names differ, so three steps run: MY alone, CART alone, MY alone.
  it.each([
    ['replace', () => pages.redirectTo(MY), [HOME, CART, A, MY]],
    ['relaunch', () => pages.reLaunch(A), [A]],
    ['back', () => navigateBack(2), [HOME, CART]],
    ['back too far', () => navigateBack(9), [HOME]],
    ['back by a double tap', () => Promise.all([navigateBack(), navigateBack()]), [HOME, CART, A]],
    ['open by a double tap', () => Promise.all([navigateTo(MY), navigateTo(MY)]), [HOME, CART, A, B, MY]],
    ['switch to an open page', () => switchTab(CART), [HOME, CART]],
    ['switch to a closed page', () => switchTab(MY), [MY]],
    ['switch to and fro', () => Promise.all([MY, CART, MY].map(switchTab)), [MY]],
    ['a sibling by its name', () => navigateTo('myOrder?status=1'), [HOME, CART, A, B, A]],
    ['a relative route', () => navigateTo('../../../pages/tabBar/my'), [HOME, CART, A, B, MY]],
  ])('%s', async (_name, operation, expected) => {
    await stackUp(CART, A, B)
    // The relative rows start from the folder of B, /pagesE/order. Three '..' there need only two
    // steps to reach the root, and the third stays at it.
    await operation()
    expect(openRoutes()).toEqual(expected)
  })

  it.each(['', '/nowhere', 'https://evil.example/pages/tabBar/my', 'javascript:alert(1)', '//evil.example'])(
    'refuses "%s"',
    async (route) => {
      // Text without a leading slash is taken as relative to A, even with a scheme: the empty one
      // becomes '/pagesE/order/'. None of the results is in the table, so nothing is queued.
      await stackUp(A)
      expect(await navigateTo(route)).toBe(false)
      expect(openRoutes()).toEqual([HOME, A])
    },
  )
})

it('delivers a query as it was given, decodes a text once, and delivers none on a switch', async () => {
  await stackUp()
  // '%41' must arrive as typed, not as 'A', and an undefined value arrives as an empty text.
  await navigateTo(A, { word: '100%棉&a=+ #', twice: '%41', absent: undefined })
  expect(currentPage()?.query).toEqual({ word: '100%棉&a=+ #', twice: '%41', absent: '' })
  // A lone %E6 is no complete character, so that value stays whole. '%2541' is decoded once, to
  // '%41', and only the first '=' parts name from value.
  await navigateTo(`${B}?broken=100%棉%E6&coded=%E6%A3%89%2541&json={"a":"b=c"}`)
  expect(currentPage()?.query).toEqual({ broken: '100%棉%E6', coded: '棉%41', json: '{"a":"b=c"}' })
  await switchTab(`${MY}?a=1`)
  expect(currentPage()?.query).toEqual({})
})

it('runs the hooks in order, and those of a mixin first', async () => {
  const calls: string[] = []
  const note = (name: string) => () => void calls.push(name)
  const page = defineComponent({
    mixins: [{ onLoad: note('mixin') }],
    created: note('created'),
    onLoad: note('load'),
    onShow: note('show'),
    onReady: note('ready'),
    onHide: note('hide'),
    onUnload: note('unload'),
    render: () => h('div', note('draw')()),
  })
  await mountPages({ [A]: page })
  await navigateTo(B)
  await navigateBack()
  await navigateBack()
  // B covers the page, which gives hide; the first way back gives show without a new draw, as the
  // instance was kept; the second closes it.
  expect(calls.join(' ')).toBe('created mixin load show draw ready hide show unload')
  expect(openRoutes()).toEqual([HOME])
})

it('runs a delayed step only on top, and a ticker once and only until its page closes', async () => {
  await stackUp(A)
  // Only now, so that mounting and opening still run on real timers.
  vi.useFakeTimers()
  const page = currentPage()!
  const step = vi.fn()
  const tick = vi.fn(() => callingPage()?.id)
  void page.after(1000, step)
  page.every('clock', 1000, tick)
  page.every('clock', 1000, tick)
  await navigateTo(B)
  await vi.advanceTimersByTimeAsync(1000)
  // B covers the page: its delayed step is held, while the ticker goes on. Started twice under one
  // name, it ticks once a second, and `callingPage` still names its own page.
  expect([step.mock.calls.length, tick.mock.calls.length]).toEqual([0, 1])
  expect(tick).toHaveReturnedWith(page.id)

  await navigateBack(2)
  // The page is closed by now, so a ticker asked of it never starts.
  page.every('late', 1000, tick)
  await vi.advanceTimersByTimeAsync(5000)
  expect(tick).toHaveBeenCalledOnce()
})

it('lets a page keep the back key, and leaves the app from the home tab only', async () => {
  await mountPages({ [MY]: { render: () => null }, [A]: { onBackPress: () => true, render: () => null } })
  await navigateTo(A)
  expect(pressBack()).toBe(true)
  await flushPromises()
  expect(openRoutes()).toEqual([MY, A])

  // Only `pressBack` asks `onBackPress`; this call closes the page regardless.
  await navigateBack()
  // MY is the only page and not home, so the way back switches to HOME instead of leaving.
  expect(pressBack()).toBe(true)
  await flushPromises()
  expect(openRoutes()).toEqual([HOME])
  expect(pressBack()).toBe(false)

  await navigateTo(CART)
  // Leaves HOME twice on the stack. What counts is that no page on it lacks `quit`, not that just
  // one is left.
  await pages.redirectTo(HOME)
  expect(pressBack()).toBe(false)
})

it('closes what lies over the whole app before a later popup of the page beneath it', async () => {
  await stackUp(A)
  const dialog = vi.fn()
  const popup = vi.fn()
  // The dialog is registered first and still wins, because an overlay without a page goes before
  // later ones. The withdrawals are run at the end, since the set of overlays outlives a test.
  onTestFinished(pages.holdBackKey(undefined, dialog))
  onTestFinished(pages.holdBackKey(currentPage(), popup))
  pressBack()
  expect([dialog.mock.calls.length, popup.mock.calls.length]).toEqual([1, 0])
})

it.each([
  ['ios', 5, [HOME]],
  ['ios', 100, [HOME, A]],
  ['android', 5, [HOME, A]],
] as const)('a swipe on %s from x = %i leaves %j', async (osName, x, expected) => {
  amendSystemInfo({ native: true, osName })
  const frame = (await stackUp(A)).get(`[data-route="${A}"]`)
  await frame.trigger('touchstart', { touches: [{ clientX: x, clientY: 300 }] })
  // 120 sideways against 10 down is a horizontal move, and more than the 72 that close a page.
  await frame.trigger('touchmove', { touches: [{ clientX: x + 120, clientY: 310 }] })
  await frame.trigger('touchend')
  await flushPromises()
  expect(openRoutes()).toEqual(expected)
})
