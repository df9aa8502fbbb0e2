/*
 * Stacks pages through the platform's navigation, taps the header's arrow and compares the whole
 * stack, queries included, with the pages that `returnR` should lead to. Timers are faked to show
 * when the stack changes, and a second tap must not navigate again.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { feedback } from '@/platform/feedback'
import { HOME, navigateTo, stack } from '@/platform/pages'
import { withQuery } from '@/platform/url'
import { mountPages, recordingPhone } from '@/testing'
import heads from './header.vue'

const A = '/pagesA/shop/sign'
const B = '/pagesA/shop/invite'
const HERE = '/pagesA/shop/coupon'
const below = [HOME, A, B]

it.each([
  [{ returnR: '12' }, 200, below],
  [{ returnR: 99 }, 200, below],
  [{ returnR: 4 }, 200, [HOME]],
  [{ returnR: '6' }, 0, [HOME]],
  [{ returnR: 7 }, 0, ['/pages/tabBar/my']],
  [{ returnR: 5 }, 0, [...below, '/pagesE/order/myOrder']],
  [{ returnR: 11, types: 'IN', order_type: '2' }, 0, [...below, '/pagesB/integral/exchange?order_type=2']],
  [{ returnR: 13 }, 0, [...below, '/pagesE/order/order?order_id=']],
  [{ returnR: 11, types: 'XQ' }, 1000, [...below, HERE]],
  [{ returnR: 'no' }, 1000, [...below, HERE]],
])('a double tap on the arrow of %j, after %i ms', async (props, wait, expected) => {
  const onReturnC = vi.fn()
  const app = await mountPages({
    [HOME]: { render: () => null },
    [HERE]: { render: () => h(heads, { ...props, onReturnC }) },
  })
  for (const route of [A, B, HERE]) await navigateTo(route)
  // The timers are faked only now, so the navigation that builds the stack still runs in real
  // time.
  vi.useFakeTimers()

  const arrow = app.get('.heads button')
  // Both clicks are sent before either is awaited, so the second meets a navigation still under
  // way.
  await Promise.all([arrow.trigger('click'), arrow.trigger('click')])
  if (wait) {
    // One millisecond early the four pages must still be there; with 200 the check falls at 199 ms
    // and the change at 200.
    await vi.advanceTimersByTimeAsync(wait - 1)
    expect(stack).toHaveLength(4)
  }
  await vi.advanceTimersByTimeAsync(1)
  expect(stack.map(({ route, query }) => withQuery(route, query))).toEqual(expected)
  // A `returnR` without a target leaves the stack alone and hands each tap to the host, hence 2
  // calls.
  expect(onReturnC).toHaveBeenCalledTimes(props.returnR === 'no' ? 2 : 0)
})

const DASHBOARD = '/pagesA/myStore/myStore'
const ORDER = '/pagesE/order/order'

// A page counts as the same only with the same query: order 7 above order 7 goes back, order 8 is
// opened on top.
it.each([
  [{ returnR: 9 }, DASHBOARD, [HOME, DASHBOARD]],
  [{ returnR: 13, order_id: 7 }, `${ORDER}?order_id=7`, [HOME, `${ORDER}?order_id=7`]],
  [{ returnR: 13, order_id: 8 }, `${ORDER}?order_id=7`, [HOME, `${ORDER}?order_id=7`, `${ORDER}?order_id=8`]],
])('the arrow of %j above %s opens no page a second time', async (props, underneath, expected) => {
  const app = await mountPages({
    [HOME]: { render: () => null },
    [HERE]: { render: () => h(heads, props) },
  })
  for (const route of [underneath, HERE]) await navigateTo(route)
  await app.get('.heads button').trigger('click')
  await vi.waitFor(() => expect(stack.map(({ route, query }) => withQuery(route, query))).toEqual(expected))
})

it('says what customer service needs', async () => {
  recordingPhone().hasWechat.mockResolvedValue(false)
  const app = await mountPages({ [HOME]: { render: () => h(heads, { isHome: true }) } })
  await app.get('[aria-label=客服]').trigger('click')
  await vi.waitFor(() => expect(feedback.toast).toBe('请先安装微信'))
})
