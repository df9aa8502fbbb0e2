/*
 * Runs the app under the user agent of an iPhone's chat browser and takes away what such browsers
 * may lack: downloads, the newer clipboard call, storage, and history entries. Replacements made
 * by `addInitScript` are in place before the app's own scripts run, while those made by
 * `page.evaluate` affect a page already open.
 */
import { expect, test, USER_AGENTS } from '../harness'
import { signIn } from '../harness/signIn'

/** Most shared links are opened within the chat that brought them. */
test.use({ userAgent: `${USER_AGENTS.ios} MicroMessenger/8.0` })

test('where a browser drops downloads, a picture stays open and tells how it is saved', async ({ app }) => {
  await app.open('/pagesA/shop/invite', { user: 'demo' })
  await app.button('面对面邀请').tap()
  const poster = app.top.getByRole('dialog').getByRole('img')
  await poster.tap()
  await expect(app.toast).toHaveText('请长按图片保存')
  await expect(poster).toBeVisible()

  await app.go('/pagesA/distribution/distribution_share?fatherId=user1001')
  // A long press reaches the page as a `contextmenu` event, so that event is sent directly.
  await app.top.getByRole('img', { name: '推广海报' }).dispatchEvent('contextmenu')
  await expect(app.toast).toHaveText('请在浏览器中打开后保存')
})

test('a text is copied where the browser refuses the newer way', async ({ app, page, context, server }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const { id, sNo } = server.placeOrder(6)
  await app.open(`/pagesE/order/order?order_id=${id}`, { user: 'demo' })
  // Just writing is made to fail. `readText` stays real and, with the permissions granted above,
  // shows whether the older way of copying filled the clipboard.
  await page.evaluate(() => Object.assign(navigator.clipboard, { writeText: () => Promise.reject(new Error()) }))
  await app.button('复制').tap()
  await expect.poll(() => page.evaluate(() => navigator.clipboard.readText())).toBe(sNo)
})

test('the shop takes a sign-in where the browser has no storage, or blocks it', async ({ app, page, server }) => {
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException('blocked', 'SecurityError')
    }
    // Two different failures: reading `localStorage` throws, as when it is blocked, while
    // `sessionStorage` is simply null. The sign-in then has to last through a change of page
    // without either.
    Object.defineProperty(window, 'localStorage', { get: refuse, configurable: true })
    Object.defineProperty(window, 'sessionStorage', { value: null, configurable: true })
  })
  await page.goto(`${server.origin}/#/pagesE/login/login`)
  await signIn(app)
  await app.go('/pages/tabBar/my')
  await expect(app.top.getByText('林知行')).toBeVisible()
})

test('an iPhone does not enlarge the page for a field', async ({ app, page }) => {
  await app.open()
  await expect(page.locator('meta[name=viewport]')).toHaveAttribute('content', /\bmaximum-scale=1$/)
})

test('the shop opens though the browser refuses its entries at first, and the back key finds the way', async ({
  app,
  page,
}) => {
  await page.addInitScript(() => {
    for (const way of ['pushState', 'replaceState'] as const) {
      const write = history[way]
      history[way] = (...entry) => {
        // Entries are refused until `ready` is set on the window, so the app starts without being
        // able to write its first one. Later calls go through to the browser's own method, and the
        // stack and the way back must still be right.
        if (!('ready' in window)) throw new DOMException('refused', 'SecurityError')
        write.apply(history, entry)
      }
    }
  })
  await app.open('/pagesE/goods/goods')
  await page.evaluate(() => Object.assign(window, { ready: true }))
  await app.cards.first().getByRole('button').first().tap()
  await app.expectStack('/pagesE/goods/goods', '/pagesE/goods/goodsDetailed')
  await app.back()
  await app.expectStack('/pagesE/goods/goods')
})
