// Where the areas meet: the entries of the top-level pages, an order of every kind, and a change of user.
import type { Locator } from '@playwright/test'
import type { Route } from '@/routes'
import { STATUS } from '../../gateway/records/orders'
import { money } from '../../gateway/handlers'
import { expect, productOf, test, type App, type Server } from '../harness'
import { signIn } from '../harness/signIn'
import { expectContent, expectFilled, settle } from './checks'

const HOME = '/pages/tabBar/home'
const CENTRE = '/pages/tabBar/my'
const DASHBOARD = '/pagesA/myStore/myStore'

/** The app drops a tap that follows another sooner than this. */
const TAP_THROTTLE = 1050

/** For one control. A busy machine needs many times as long as a quiet one. */
const PATIENCE = 30_000

/** They open the tenant's mini program, the scanner or a question. */
const NO_PAGE = /在线客服|扫码|退出登录/

/** Taps each control, finds a filled page behind it, and comes back. */
async function tour(app: App, server: Server, start: Route, controls: Locator) {
  // `allInnerTexts` does not wait for a match, so without this a page still loading could give no
  // names and the tour would pass with nothing tapped.
  await controls.first().waitFor()
  await settle(app, server)
  const names = await controls.allInnerTexts()
  // The limit grows with the list: 16 controls add 480 seconds to what the test already has.
  test.setTimeout(test.info().timeout + names.length * PATIENCE)
  let left = 0
  for (const [at, name] of names.entries()) {
    if (NO_PAGE.test(name)) continue
    await test.step(name || `control ${at}`, async () => {
      // `left` is taken after the tap, so a wait counted from it covers the throttle. If the tour
      // is back 400 ms later, it waits another 650 ms; before the first tap `left` is 0 and
      // nothing is waited for.
      await app.page.waitForTimeout(Math.max(left + TAP_THROTTLE - Date.now(), 0))
      // The event goes straight to the element, without Playwright's checks that it is visible,
      // still and uncovered, which a sliding banner could fail.
      await controls.nth(at).dispatchEvent('click')
      await expect(app.top).not.toHaveAttribute('data-route', start, { timeout: PATIENCE })
      left = Date.now()
      await settle(app, server)
      await expectContent(app)
      await expectFilled(app)
      await app.back()
      await app.expectTop(start)
      // Controls are found again by index, so `at` and `name` belong together only while the list
      // keeps its length.
      await expect(controls).toHaveCount(names.length)
    })
  }
}

// The last part has no end index, so it takes whatever follows the first 32 icons.
for (const [part, from, to] of [
  ['first', 0, 16],
  ['next', 16, 32],
  ['last', 32, undefined],
] as const) {
  test(`the ${part} icons of the home tab lead to filled pages`, async ({ app, server }) => {
    const icons = server.shop.navIcons.slice(from, to)
    // An empty slice would give the loop below no user, and the test would pass without a tap.
    expect(icons).not.toEqual([])
    // Each icon is tapped by somebody who has something behind it.
    const userOf = ({ route }: { route: string }) =>
      route.includes('/myStore/') ? 'merchant' : route.includes('/vipClub/') ? 'member' : 'demo'
    // `slice` made `icons` a separate array, so each round can replace the shop's list with one
    // user's share. That has to happen before the home tab is opened and loads it.
    for (const user of new Set(icons.map(userOf))) {
      server.shop.navIcons = icons.filter((icon) => userOf(icon) === user)
      await app.open(HOME, { user })
      await tour(app, server, HOME, app.top.getByRole('navigation', { name: '分类导航' }).getByRole('button'))
    }
  })
}

test('the banners, tiles and tabs of the home tab lead to filled pages', async ({ app, server }) => {
  await app.open(HOME, { user: 'demo' })
  // The current tab is left out: a tap on it would not leave the home tab, and the tour would wait
  // for another route in vain.
  const controls = '[aria-label^=轮播图], [aria-label=服务专区] button, [aria-label=主导航] button:not([aria-current])'
  await tour(app, server, HOME, app.top.locator(controls))
})

test('every entry of the personal centre leads to a filled page', async ({ app, server }) => {
  await app.open(CENTRE, { user: 'demo' })
  await tour(app, server, CENTRE, app.top.locator('.centre button:not(nav *):visible'))
})

test("every entry of the merchant's dashboard leads to a filled page", async ({ app, server }) => {
  await app.open(DASHBOARD, { user: 'merchant' })
  await tour(app, server, DASHBOARD, app.top.locator('.figures, nav').getByRole('button'))
})

for (const type of ['GM', 'IN', 'PT', 'KJ', 'MS', 'PS', 'JP', 'FX']) {
  test(`an order of kind ${type} has one amount for its buyer and its store`, async ({ app, server }) => {
    const { shop } = server
    const paid: number[] = [STATUS.toShip, STATUS.toReceive, STATUS.received, STATUS.completed]
    const order = shop.orders.find(
      (one) =>
        one.type === type && one.userId === 1 && paid.includes(one.status) && one.parts.length === 1 && one.total,
    )!
    // With no other order in the shop, the number and the amount found on a screen must come from
    // this one.
    shop.orders = [order]
    const shown = async (url: string, user: string) => {
      await app.open(url, { user })
      await expect(app.top, url).toContainText(order.sNo)
      await expect(app.top, url).toContainText(money(order.total))
    }
    await shown('/pagesE/order/myOrder', 'demo')
    await shown(`/pagesE/order/order?order_id=${order.id}`, 'demo')

    // Whichever store sold it, only `merchant` has an account to look with.
    for (const record of [...order.lines, ...order.parts]) record.storeId = 1
    // Two kinds have a list of their own; for the rest the lookup is undefined, so KJ, for
    // example, falls back to `myOrder`.
    const list = { PT: 'fight_manage', MS: 'MsIndex' }[type] ?? 'myOrder'
    await shown(`/pagesA/myStore/${list}`, 'merchant')
    await shown(`/pagesA/myStore/order?order_id=${order.sNo}`, 'merchant')
  })
}

test('signing out and in as another user leaves nothing of the first', async ({ app, server }) => {
  test.slow()
  const { shop } = server
  const first = server.user('demo')
  // The order matters: the first pass below expects the first four entries, which are name,
  // mobile, search word and the first address.
  const traces = [
    first.name,
    first.mobile,
    '私人搜索',
    ...shop.addresses.filter(({ userId }) => userId === first.id).map(({ name }) => name),
    ...shop.orders.filter(({ userId }) => userId === first.id).map(({ sNo }) => sNo),
  ]
  const personal = [
    `/pagesE/pay/orderDetailsr?product=${productOf(2)}`,
    '/pagesE/address/receivingAddress?state_manage=1',
    '/pagesA/search/search',
    '/pagesE/my/myInfo',
    '/pagesE/order/myOrder',
    '/pagesB/myWallet/putForward',
    '/pagesB/setUp/paymentPassword',
    '/pagesA/distribution/distribution_center',
    '/pagesE/my/myApply',
    DASHBOARD,
  ]
  const tracesOnScreens = async () => {
    let text = await app.top.innerText()
    for (const url of personal) {
      await app.go(url)
      await settle(app, server)
      for (const folded of await app.top.locator('.history [aria-expanded=false]').all()) await folded.tap()
      // `innerText` leaves out what stands in input fields, so their values are added by hand.
      text += await app.top.evaluate((frame: HTMLElement) =>
        [frame.innerText, ...[...frame.querySelectorAll('input')].map(({ value }) => value)].join(),
      )
      await app.back()
      await app.expectStack(CENTRE)
    }
    return traces.filter((trace) => text.includes(trace))
  }

  await app.open(CENTRE, { user: 'demo', storage: { history: ['私人搜索'] } })
  // This proves that the scan can find the traces. Without it, the empty result for the second
  // user would mean little.
  expect(await tracesOnScreens()).toEqual(expect.arrayContaining(traces.slice(0, 4)))
  await app.button('退出登录').tap()
  await app.answer('确认')
  await signIn(app, 'member')
  await expect(app.top).toContainText(server.user('member').name)
  expect(await tracesOnScreens()).toEqual([])
})
