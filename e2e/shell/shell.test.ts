/*
 * Drives the app in a browser to test what surrounds the pages: the launch, the stack of open
 * pages, the bottom bar, an advertisement and the update page. A test usually prepares the server
 * first, with changed data, canned answers, or calls that are held back or cut off, because the
 * launch already asks for them. It then opens an address, acts by tap or back key, and compares
 * the stack from the lowest page to the top one. Where something must not happen, the test first
 * waits for a sign that it had its chance.
 */
import { expect, MINUTE, test } from '../harness'

const HOME = '/pages/tabBar/home'
const LIST = '/pagesE/goods/goods'
const SHOWROOM = '/pages/tabBar/allGoods'

test.describe('the launch', () => {
  test('a link works on a fresh installation, in the skin of the store', async ({ app, server, page }) => {
    server.shop.mall.skin = 'skinForGreen'
    // The store lookup stays unanswered until the app has been opened, so both the list and the
    // skin depend on an answer that comes late.
    const answerLookup = server.hold('wx.index.store')
    await app.open(LIST, { firstLaunch: true })
    answerLookup()
    await expect(app.cards).toHaveCount(10)
    await expect(page.locator('html')).toHaveAttribute('data-skin', 'skinForGreen')
  })

  test('an unknown store leaves only the not-found page, until a return finds it', async ({ app, server }) => {
    const { mall } = server.shop
    const { appId } = mall
    mall.appId = 'another'
    await app.open()
    await app.expectStack('/pagesD/404/404')
    await expect(app.top.getByRole('button')).toHaveCount(0)
    await app.leaveFor(5000)
    // One lookup comes from the launch, the second from the return. Waiting for the second
    // matters, because the 404 page is already on the stack and the next check would pass without
    // any new lookup.
    await expect.poll(() => server.sent('wx.index.store').length).toBe(2)
    await app.expectStack('/pagesD/404/404')
    mall.appId = appId
    // The store can be found again, but the connection is cut, so the third lookup is sent and
    // fails. After reconnect() the test does nothing more: the app has to ask once more by itself
    // to reach the home tab.
    const reconnect = server.cut()
    await app.leaveFor(5 * MINUTE)
    await expect.poll(() => server.sent('wx.index.store').length).toBe(3)
    reconnect()
    await app.expectStack(HOME)
    await expect(app.top.getByText('限时秒杀').first()).toBeVisible()
  })

  for (const [locale, loads] of [
    ['zh-CN', 0],
    ['en-US', 1],
  ] as const) {
    test.describe(locale, () => {
      test.use({ locale })
      test(`loads the English pack ${loads} times`, async ({ app, page }) => {
        const packs: string[] = []
        // Has to listen before the app opens, or a pack requested during the launch would be
        // missed.
        page.on('request', (request) => /\/en-[\w-]+\.js/.test(request.url()) && packs.push(request.url()))
        await app.open(LIST)
        await expect(app.cards).toHaveCount(10)
        // With 0 expected, this poll passes at its first look. The wait for ten cards above is
        // what gives an unwanted pack the time to be requested.
        await expect.poll(() => packs.length).toBe(loads)
      })
    })
  }
})

test.describe('the page stack', () => {
  // The sliding test below stops an animation midway, so motion must not be reduced here.
  test.use({ contextOptions: { reducedMotion: 'no-preference' } })

  test('the back key closes a dialog, then a page; the page below is as it was left', async ({ app, page }) => {
    await app.open(LIST)
    await expect(app.cards).toHaveCount(10)
    // A locator is resolved anew at each use. The last reading therefore finds the scroller of the
    // page that is then on top, which is the list only once both back steps are done.
    const scroller = app.top.locator('> .scroller')
    await scroller.evaluate((element) => element.scrollTo(0, 300))
    await app.go('/pagesC/webView/webView?formId=1')
    await expect(app.gate).toBeVisible()

    await app.back()
    await expect(app.gate).toBeHidden()
    await app.expectStack(LIST, '/pagesC/webView/webView')
    await app.back()
    await app.expectStack(LIST)
    expect(await scroller.evaluate((element) => element.scrollTop)).toBe(300)
    await expect(page).toHaveURL(new RegExp(`#${LIST}$`))
    await expect(page).toHaveTitle('商品')

    // The list was opened directly and has no page below it, so going back leads to the home tab
    // instead.
    await app.back()
    await app.expectStack(HOME)
  })

  test('while a page slides, neither it nor the one below takes a tap or a key', async ({ app, page }) => {
    await app.open('/pagesA/search/search')
    const field = page.locator('input[type=search]').first()
    await field.focus()
    // At 600 seconds the slide cannot end during the test, so its middle can be examined without a
    // race.
    await page.addStyleTag({ content: ':root { --t-page: 600s !important }' })
    // Looks at two points, 5 and 385 pixels from the left at a height of 400, and tells for each
    // whether a page frame would receive a tap there. [false, false] means that neither the
    // arriving nor the lower page can be hit.
    const takesTaps = () =>
      page.evaluate(() => [5, 385].map((x) => !!document.elementFromPoint(x, 400)?.closest('[data-route]')))
    // Jumps to the end of the first animation of each frame; a frame without one is passed over.
    const endSlide = () =>
      page.locator('[data-route]').evaluateAll((frames) => frames.map((frame) => frame.getAnimations()[0]?.finish()))

    await app.go(LIST)
    expect(await takesTaps()).toEqual([false, false])
    await expect(field).not.toBeFocused()
    // The app may react to the end a moment later, or the slide may not have begun at the first
    // try. Repeating both steps is harmless, since finished frames are skipped.
    await expect.poll(() => endSlide().then(takesTaps)).toEqual([true, true])

    await app.back()
    expect(await takesTaps()).toEqual([false, false])
    await expect.poll(() => endSlide().then(takesTaps)).toEqual([true, true])
    await app.expectStack('/pagesA/search/search')
  })

  test('an address that names no route opens the home tab', async ({ app }) => {
    await app.open('/nowhere?a=1')
    await app.expectStack(HOME)
  })

  test('a long list keeps only the rows near the screen', async ({ app, server }) => {
    const pro = Array.from({ length: 300 }, (_, id) => ({ id, name: `第${id}件`, vip_yprice: '1.00' }))
    server.answer('app/search/listdetail', { code: 200, data: { pro } })
    await app.open(LIST)
    await expect(app.top.getByText('第0件')).toBeVisible()
    // With 300 rows in the answer, fewer than 80 cards in the document show that the rest are not
    // rendered. After the scroll, row 0 must be gone from the document, not just out of view.
    await expect.poll(() => app.cards.count()).toBeLessThan(80)
    await app.scrollToEnd()
    await expect(app.top.getByText('第299件')).toBeInViewport()
    await expect(app.top.getByText('第0件')).toHaveCount(0)
  })
})

test('a page whose code was lost opens by a tap, though browsers ask only once for a file', async ({ app, page }) => {
  await app.open(LIST)
  // Turns false at the first navigation and stays so: a script request gives true && true, a page
  // load true && false. As the listener starts after the launch, the file can only be had once the
  // app has loaded the whole document again.
  let lost = true
  page.on('request', (request) => (lost &&= !request.isNavigationRequest()))
  await page.route(/goodsDetailed-[\w-]+\.js/, (route) => (lost ? route.abort() : route.continue()))
  await app.cards.first().tap()
  await expect(app.button('立即购买')).toBeVisible()
  await app.expectStack(LIST, '/pagesE/goods/goodsDetailed')
})

test.describe('the bottom bar', () => {
  const entry = (url: string, name: string) => ({ url, name, image_choose: '', image_unchoose: '' })

  test('replaces the page, and keeps the query of an entry whole', async ({ app, server }) => {
    // The second address already has a query and its name contains an ampersand. Added unencoded,
    // the title would be cut to 资讯 and the rest would become a parameter of its own.
    const footList = [entry(SHOWROOM, '展厅'), entry('/pages/tabBar/news?id=5', '资讯&动态')]
    server.answer('app/index/footer', { code: 200, data: { footList } })
    await app.open(SHOWROOM)
    await expect(app.button('展厅')).toHaveAttribute('aria-current', 'page')
    await app.button('资讯&动态').tap()
    await app.expectStack('/pages/tabBar/news')
    expect(app.query()).toEqual({ id: '5', title: '资讯&动态' })
    await expect(app.button('资讯&动态')).not.toHaveAttribute('aria-current')
  })

  test('takes the last of quick taps, also one on the page that is still shown', async ({ app, page }) => {
    // A promise runs its executor at once, so arrive is the real resolver before anything calls
    // it. Until then the cart's code is held back, which keeps the showroom on screen for the
    // second tap.
    let arrive = () => {}
    const arrived = new Promise<void>((resolve) => (arrive = resolve))
    await page.route(/shoppingCart-[\w-]+\.js/, (route) => arrived.then(() => route.continue()))
    await app.open(SHOWROOM)
    await app.button('购物车').tap()
    await app.button('展厅').tap()
    arrive()
    // The showroom was opened without a query, so the title proves that the tap on the current
    // page was carried out and not ignored.
    await expect.poll(() => app.query()).toEqual({ title: '展厅' })
    await app.expectStack(SHOWROOM)
  })

  test("has the next page's icons before it opens", async ({ app, page }) => {
    // The wait starts before the launch, as the request may be over by the time open() returns.
    const icon = page.waitForRequest(/tab-showroom-active/)
    await app.open(HOME)
    await icon
  })

  test('comes back with the connection', async ({ app, server }) => {
    const reconnect = server.cut()
    await app.open(SHOWROOM)
    await expect(app.button('重新加载')).toBeVisible()
    // Makes sure that the bar's request has gone out over the cut connection. Otherwise it could
    // slip through after reconnect(), and the reload would prove nothing about the bar.
    await expect.poll(() => server.sent('app/index/footer')).toHaveLength(1)
    reconnect()
    await app.button('重新加载').tap()
    await expect(app.button('购物车')).toBeVisible()
  })

  test('stays away from a page that the server does not name', async ({ app, page }) => {
    const answered = page.waitForResponse((response) => !!response.request().postData()?.includes('app=footer'))
    await app.open('/pages/tabBar/team')
    // The bar could appear only after this answer. Waiting for its whole body and then one
    // animation frame keeps the check for absence from passing too early.
    await (await answered).finished()
    await page.evaluate(() => new Promise(requestAnimationFrame))
    await expect(app.top.getByRole('navigation')).toHaveCount(0)
  })
})

test('an advertisement opens its page once, waits there, and is reported closed', async ({ app, server }) => {
  await app.open(HOME, { ads: true })
  const overlay = app.top.getByRole('dialog', { name: '广告' })
  // Two quick taps may add the coupon page only once, which the exact stack shows.
  await app.doubleTap(overlay.getByRole('button', { name: '广告1', includeHidden: true }))
  await app.expectStack(HOME, '/pagesA/shop/coupon')
  await app.back()
  await overlay.getByRole('button', { name: '关闭' }).tap()
  await expect(overlay).toBeHidden()
  await expect.poll(() => server.sent('app.advertising.close')).toHaveLength(1)
})

test.describe('the update page', () => {
  const UPDATE = '/pages/tabBar/upgrade-popup'
  const offer = (downloadAddress: string) => ({
    code: 200,
    data: { versionNum: 184, info: '<b>更快</b>', forceUpdate: 1, downloadAddress },
  })

  test('hands an https address to the system and cannot be left when mandatory', async ({ app, server, page }) => {
    server.answer('app.version.getNewVerion', offer('https://store.example/app'))
    // The route is set on the context because the address opens in a new page, which a route on
    // this page would not cover.
    await page.context().route('https://store.example/**', (route) => route.fulfill({ body: '' }))
    await app.open(LIST)
    // The tags are looked for as text: the server's release notes must not be rendered as markup.
    await expect(app.top.getByText('<b>更快</b>')).toBeVisible()
    const opened = page.context().waitForEvent('page')
    await app.button('立即更新').tap()
    await expect(await opened).toHaveURL('https://store.example/app')
    await app.back()
    await expect(app.toast).toHaveText('请更新后继续使用')
    await app.expectStack(LIST, UPDATE)
  })

  test('refuses any other address, and then lets the user go', async ({ app, server }) => {
    // The offer is still mandatory and differs only in its http address. The way out appears
    // because the update has failed.
    server.answer('app.version.getNewVerion', offer('http://store.example/app.apk'))
    await app.open(LIST)
    await app.button('立即更新').tap()
    await expect(app.toast).toHaveText('更新失败！')
    await app.button('暂不更新').tap()
    await app.expectStack(LIST)
  })
})
