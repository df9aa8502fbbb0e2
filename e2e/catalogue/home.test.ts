/*
 * Drives the home tab through a scripted server and checks what the visitor sees, which requests
 * went out and which page ends up on top. Most tests first bend the server (hold, answer, cut,
 * intercept or a change to its shop data), then open the app, and undo the fault through the
 * function that hold, answer and cut return. SECTIONS is the shared table: it ties an operation to
 * the label of its section, and both the visibility helper and the request counts are built from
 * it. Faults have to be in place before the step that sends the request, since a fault set later
 * would miss it.
 */
import { CUT } from '../../gateway'
import { expect, test, USER_AGENTS, type App, type Server } from '../harness'

const HOME = '/pages/tabBar/home'
const GOODS = '/pagesE/goods/goodsDetailed'
const UPDATE = '/gw/widgetinfo/update.php'
const PAGE = 'app.search.listdetail'

/** Each of the seven calls with the section that it fills; the last one fills none. */
const SECTIONS = [
  ['app.index.index_INFO', '分类导航'],
  ['app.index.index_SV', '服务专区'],
  ['app.index.index_MS', '限时秒杀'],
  ['app.index.index_MK', '营销活动'],
  ['app.index.index_IN', '积分好礼'],
  ['app.index.index_DS', '分销商品'],
  ['app.index.index_SL', ''],
] as const

/**
 * The exact match matters because getByLabel otherwise accepts any label that contains the text,
 * and a longer label would then match as well.
 */
const section = (app: App, name: string) => app.top.getByLabel(name, { exact: true })
const bottomBar = (app: App) => section(app, '主导航')
const ok = (data: object) => ({ code: 200, data })

/**
 * The section named by `but` must be missing while the others show. An empty `but` means that
 * nothing is missing, and the table row with an empty name is skipped because it has no section to
 * look for. The absence is checked after the others are visible, since a count of zero would also
 * hold on a page that has not loaded yet.
 */
async function expectSections(app: App, but = '') {
  for (const [, name] of SECTIONS) if (name && name !== but) await expect(section(app, name)).toBeVisible()
  if (but) await expect(section(app, but)).toHaveCount(0)
  await expect(bottomBar(app)).toBeVisible()
}

/** Taps until the app's tap throttle lets it through, and comes back. */
async function expectOpens(app: App, name: string | RegExp, ...target: Parameters<App['expectTop']>) {
  // A dropped tap leaves the route at HOME, so the block runs again. The route is read before the
  // tap so that a slow page change is not answered with a second tap on the page that has just
  // opened. The short timeouts keep one failed try from using up the whole test.
  await expect(async () => {
    if ((await app.top.getAttribute('data-route')) === HOME) await app.button(name).tap({ timeout: 2000 })
    await expect(app.top).not.toHaveAttribute('data-route', HOME, { timeout: 500 })
  }).toPass()
  // The exact page and query are checked once, outside the retry. Going back and checking the
  // stack lets the next call start from the home tab again.
  await app.expectTop(...target)
  await app.back()
  await app.expectStack(HOME)
}

// With a card for each of the day's slots, the category goods lie too far down to be drawn.
test.beforeEach(({ server }) => void server.shop.flashSales.splice(1))

test.describe('loading', () => {
  // Each entry starts one kind of fault for one call and returns the function that ends it, so the
  // loop below can treat the four alike.
  const troubles: Record<string, (server: Server, call: (typeof SECTIONS)[number][0]) => () => void> = {
    slow: (server, call) => server.hold(call),
    refused: (server, call) => server.answer(call, { code: 500, message: '系统繁忙' }),
    empty: (server, call) => server.answer(call, { code: 200 }),
    missing: (server, call) => server.cut(call),
  }
  // The sessions rotate with the row number: rows 0, 3 and 6 start with an expired token, rows 1
  // and 4 as a visitor, rows 2 and 5 signed in. Each trouble thus meets the three kinds of session
  // without a test for every pair.
  const sessions = [{ storage: { access_id: 'expired' } }, {}, { user: 'demo' }]
  for (const [trouble, cause] of Object.entries(troubles)) {
    test(`a ${trouble} answer costs only its own section`, async ({ app, server }) => {
      // One test opens the app seven times, which needs more than the usual time limit; slow()
      // triples it.
      test.slow()
      // Code 203 goes back just to requests that carry the expired token. A request sent again
      // without it gets the usual answer, so an expired session must still end with its sections
      // shown.
      server.intercept('*', ({ fields }, usual) => (fields.access_id === 'expired' ? { code: 203 } : usual()))
      for (const [at, [call, name]] of SECTIONS.entries()) {
        const end = cause(server, call)
        await app.open(HOME, sessions[at % sessions.length])
        // For the last row the name is empty, so the six sections must show although its call is
        // in trouble.
        await expectSections(app, name)
        // A held call is still under way, so a progress bar may rightly stay; with the other
        // troubles the call has ended and none may be left.
        if (trouble !== 'slow') await expect(app.top.getByRole('progressbar')).toHaveCount(0)
        // The fault must end before the next round, or two calls would be in trouble at once. For
        // a held call this also lets the answer through, and the section must then appear without
        // a reload.
        end()
        if (trouble === 'slow') await expectSections(app)
      }
    })
  }

  test('the icons come by themselves after a lost call', async ({ app, server }) => {
    const calls = () => server.sent('app.index.index_INFO').length
    // The request is already counted when the handler runs: the first sees 1 and is cut, the
    // second sees 2 and gets the usual answer.
    server.intercept('app.index.index_INFO', (_fields, usual) => (calls() > 1 ? usual() : CUT))
    await app.open()
    await expectSections(app)
    // One lost call and one repeat make two; a third would mean that the app goes on asking after
    // a good answer.
    expect(calls()).toBe(2)
  })

  test('a row that is null costs no list, nor the bottom bar', async ({ app, server }) => {
    // JSON.parse hands every value to this function, inner ones first, so nested lists are changed
    // too: [1, 2] becomes [null, 1, 2] and an empty list becomes [null].
    const withNull = (_key: string, value: unknown) => (Array.isArray(value) ? [null, ...value] : value)
    const others = ['app/index/footer', 'app.advertising.list', 'app/search/index', 'admin.content.list'] as const
    for (const call of [...others, ...SECTIONS.map(([call]) => call)])
      server.intercept(call, async (_request, usual) => JSON.parse(JSON.stringify(await usual()), withNull))
    await app.open(HOME, { ads: true })
    await app.button('广告1').waitFor()
    await expectSections(app)
    await expect(section(app, '分类商品')).toBeVisible()
    await expect(section(app, '新闻中心')).toBeVisible()
  })

  test('a mall without anything in it says so', async ({ app, server }) => {
    // The store call keeps its usual answer; the rest succeed with no data at all, which is an
    // empty mall and not a failed one.
    server.intercept('*', ({ operation }, usual) => (operation === 'wx.index.store' ? usual() : { code: 200 }))
    await app.open()
    await expect(app.top.getByText('暂无相关产品')).toBeVisible()
  })

  test('started without a connection, it says so once and comes back whole', async ({ app, server }) => {
    // Without an operation, cut() takes the whole connection away, so many calls fail together;
    // the count below demands a single retry button for them.
    const reconnect = server.cut()
    await app.open()
    await expect(app.button('重新加载')).toHaveCount(1)
    // A progress bar left here would belong to a section still waiting for a call that has already
    // failed.
    await expect(app.top.getByRole('progressbar')).toHaveCount(0)

    reconnect()
    await app.button('重新加载').tap()
    await expectSections(app)
    await expect(section(app, '新闻中心')).toBeVisible()
    await expect(section(app, '分类商品').getByRole('article').first()).toBeVisible()
  })

  test('with an expired token it asks to sign in and loads as a visitor', async ({ app, server }) => {
    server.intercept('*', ({ fields }, usual) => (fields.access_id ? { code: 203 } : usual()))
    // Else a call of the launch may meet the expiry before the page is there.
    server.hold('wx.index.store')
    await app.open(HOME, { user: 'demo' })
    await expect(app.gate).toBeVisible()
    await expectSections(app)
    // The pair shows the order: the first request carried the token and was refused, the second
    // went out without one. A longer list would mean a further repeat.
    expect(server.sent('app.index.index_SV').map(({ access_id }) => !!access_id)).toEqual([true, false])
  })

  test('a pull sends the stored place with every call, and keeps what an empty answer leaves out', async ({
    app,
    server,
  }) => {
    await app.open(HOME, { storage: { longitude: '120.1', latitude: '30.2' } })
    await expectSections(app)
    // The region is put in storage after the first load, so that its absence at the end is the
    // work of the pull.
    await app.store({ region: { city_GroupID: 1 } })
    // Three lists come back empty, yet the check after the pull misses just 积分好礼: flash sales and
    // distribution goods keep what they showed before.
    server.answer('app.index.index_MS', ok({ Seckill_list: [] }))
    server.answer('app.index.index_DS', ok({ distribution_list: { list: [] } }))
    server.answer('app.index.index_IN', ok({ Integral_list: [] }))
    await app.pullDown()

    const longitudes = () => SECTIONS.map(([call]) => server.sent(call).map(({ longitude }) => longitude))
    // Each of the seven calls must have gone out twice, once at the opening and once for the pull,
    // both times with the stored longitude.
    await expect.poll(longitudes).toEqual(Array(7).fill(['120.1', '120.1']))
    await expectSections(app, '积分好礼')
    expect(await app.stored()).not.toHaveProperty('region')
  })

  test('a pull without a connection says so and keeps the sections', async ({ app, server }) => {
    await app.open()
    await expectSections(app)
    // The cut comes after the sections are drawn, so there is content that a failed pull could
    // wrongly clear.
    server.cut()
    await app.pullDown()
    await expect(app.toast).toHaveText('网络开小差了，请稍后再试')
    await expectSections(app)
  })

  test('the turn of a timed activity reloads the sections, once', async ({ app, page, server }) => {
    // The clock starts at 19:00 in UTC+8, an hour before the activity begins. The 55 minutes lead
    // to 19:55, where nothing may happen yet; 6 more lead to 20:01, just past the start at
    // 20:00:00.
    await app.setTime(Date.parse('2025-03-05T19:00:00+08:00'))
    const current_time = [{ type: '2', starttime: '20:00:00', endtime: '22:00:00' }]
    const timed = { activity_type: '1', plug_type: 8, logo: '/pic/none.png', list: { current_time } }
    server.answer('app.index.index_MK', ok({ Marketing_list: [timed] }))
    await app.open()
    await expect(section(app, '营销活动')).toHaveText('加载失败')
    await app.passTime(55 * 60_000)
    // This pause gives an early reload the time to show up; without it the count could be read
    // before a wrong request was sent.
    await page.waitForTimeout(1500)
    expect(server.sent('app.index.index_MK')).toHaveLength(1)

    // The new answer has two entries instead of one, so two images prove that the reload was drawn
    // and not merely requested.
    server.answer('app.index.index_MK', ok({ Marketing_list: [timed, { logo: server.shop.mall.logo }] }))
    await app.passTime(6 * 60_000)
    await expect(section(app, '营销活动').locator('.van-image')).toHaveCount(2)
    // A second reload would need a moment to go out, so the count is read after a pause and once
    // the network is quiet.
    await page.waitForTimeout(1500)
    await page.waitForLoadState('networkidle')
    expect(server.sent('app.index.index_MK')).toHaveLength(2)
  })
})

test.describe('sections', () => {
  test('every section leads where it should', async ({ app, server }) => {
    test.slow()
    // One banner is left, so the one to be tapped is the one on show.
    server.shop.banners.splice(1)
    // The route now has a query of its own. The target expected below holds both from and title,
    // so the title must be added to that query and not replace it.
    server.shop.navIcons[0]!.route += '?from=home'
    await app.open(HOME, { user: 'demo' })
    await expectOpens(app, '轮播图1', '/pagesA/store/store', { shop_id: '1' })
    await expectOpens(app, '限时秒杀', '/pagesB/seckill/seckill', { from: 'home', title: '限时秒杀' })
    await expectOpens(app, '账号设置', '/pagesB/setUp/setUp')
    await expectOpens(app, /^供需对接/, '/pagesD/demand/index', { title: '供需对接' })
    await expectOpens(app, /^武夷山茶企探访/, '/pagesD/news/detail', { id: '2' })
    const points = { pro_id: '2', goodsId: '7', integral: '900', num: '40' }
    await expectOpens(app, /29\s?元\+\s?900\s?积分/, '/pagesB/integral/integral_detail', points)
    await expectOpens(app, /最高可赚 12.00/, GOODS, { isDistribution: 'true', pro_id: '6', fx_id: '6' })
    await expectOpens(app, /^武夷正山小种/, GOODS, { toback: 'true', pro_id: '2' })
  })

  for (const entry of [/^每日签到/, /^商户入驻/]) {
    test(`a visitor must sign in for ${entry.source}`, async ({ app }) => {
      await app.open()
      await app.button(entry).tap()
      // The sign-in gate must come up over the home tab; the stack check makes sure that no page
      // was opened behind it.
      await expect(app.gate).toBeVisible()
      await app.expectStack(HOME)
    })
  }

  for (const [entry, route, storage] of [
    [/^每日签到/, '/pagesA/shop/sign', {}],
    [/^供需对接/, '/pagesD/demand/index', {}],
    [/^前往我的预售/, '/pagesC/preSale/myPreSale', { myPopup: 2 }],
  ] as const) {
    test(`${entry.source} acts once while the token check is slow`, async ({ app, page, server }) => {
      // The clock has to be installed before the app starts, so that its timers and time stamps
      // follow the jump made below.
      await page.clock.install()
      const release = server.hold('app/login/token')
      await app.open(HOME, { user: 'demo', storage })
      await app.button(entry).tap()
      // Two seconds pass between the taps so that the tap throttle cannot be what stops the second
      // one. It has to be ignored because the token check of the first is still held.
      await page.clock.fastForward(2000)
      await app.button(entry).tap()
      release()
      await app.expectStack(HOME, route)
      // One token request and one opened page show that the second tap was neither sent on nor
      // kept for later.
      expect(server.sent('app/login/token')).toHaveLength(1)
    })
  }

  test('customer service needs no sign-in', async ({ app, server }) => {
    // The first icon, 限时秒杀, now leads to customer service, so both an icon and the entry named
    // 在线客服 are tried.
    server.shop.navIcons[0]!.route = '在线客服'
    await app.open()
    for (const entry of ['限时秒杀', /^在线客服/]) {
      await app.button(entry).tap()
      await expect(app.dialog).toContainText('isKF=1')
      await app.back()
    }
    expect(server.sent('app/login/token')).toEqual([])
  })

  test('flash sales show slots with goods, four of each, at whole prices', async ({ app, server }) => {
    // Six goods are two more than a slot may show. The price 9.99 must appear as 9, cut and not
    // rounded, and the goods without prices must show 0.
    const goods = Array(6).fill({ goodsName: '毛巾', goodsPrice: 49, secPrice: '9.99' })
    const slots = [[], goods, [{ goodsName: '茶杯' }]].map((list, id) => ({ id, list }))
    server.answer('app.index.index_MS', ok({ Seckill_list: slots }))
    await app.open()
    await expect(section(app, '限时秒杀').getByRole('button')).toHaveText([
      ...Array(4).fill('毛巾原价：￥49秒杀价：￥9'),
      '茶杯原价：￥0秒杀价：￥0',
    ])
    // The index counts the slots that are shown: the empty slot 0 is dropped, the towels become 0
    // and the cup, whose id is 2, becomes 1.
    await expectOpens(app, /^茶杯/, '/pagesB/seckill/seckill', { index: '1' })
  })

  test('the news keep their place until they come', async ({ app, server }) => {
    const release = server.hold('admin.content.list')
    await app.open()
    const top = async () => (await section(app, '营销活动').boundingBox())!.y
    await section(app, '营销活动').scrollIntoViewIfNeeded()
    const before = await top()
    release()
    await app.button(/^武夷山茶企探访/).waitFor()
    // The marketing section may move by less than 4 pixels when the news arrive, so their space
    // has to be reserved while they load.
    expect(Math.abs((await top()) - before)).toBeLessThan(4)
  })

  test('an article shows up to three pictures, and a frame for none', async ({ app, server }) => {
    // The pictures are one comma-separated text: two names give two frames, four names give none
    // and an empty text gives one.
    const list = ['a,b', 'a,b,c,d', ''].map((titleImg, id) => ({ id, title: `新闻${id}`, titleImg }))
    // Here the code is the text '200' and not a number, and the articles must show all the same.
    server.answer('admin.content.list', { code: '200', data: { list } })
    await app.open()
    for (const [id, frames] of [2, 0, 1].entries())
      await expect(app.button(new RegExp(`^新闻${id}`)).locator('.app-image')).toHaveCount(frames)
  })
})

test.describe('category goods', () => {
  // Turns each request into category/page, so '1/2' is the second page of category 1.
  const asked = (server: Server) => server.sent(PAGE).map(({ cid, page }) => `${cid}/${page}`)
  const cards = (app: App) => section(app, '分类商品').getByRole('article')
  const tab = (app: App, name: string) => app.top.getByRole('tab', { name })

  test('a tab loads when first shown, and again when tapped again', async ({ app, server }) => {
    await app.open()
    await expect(cards(app).first()).toContainText('正山小种')
    await app.scrollToEnd()
    await app.drag([330, 400], [40, 400])
    await expect(cards(app).first()).toContainText('百花蜜')
    await tab(app, '茶酒饮品').tap()
    await expect(cards(app).first()).toContainText('正山小种')
    // The swipe loaded category 2, and the tap back to category 1 sent nothing, because its goods
    // were already there.
    expect(asked(server)).toEqual(['1/1', '2/1'])

    // The tab is already selected now, and this second tap is what asks for its first page again.
    await tab(app, '茶酒饮品').tap()
    await expect.poll(() => asked(server)).toEqual(['1/1', '2/1', '1/1'])
  })

  test('a refused page keeps the goods, names its code and is asked for again', async ({ app, server }) => {
    await app.open()
    await expect(cards(app)).toHaveCount(10)
    const mend = server.answer(PAGE, { code: 502 })
    await cards(app).last().scrollIntoViewIfNeeded()
    await expect(app.button(/重新加载/)).toContainText('502')

    mend()
    await app.button(/重新加载/).tap()
    await expect(cards(app)).toHaveCount(12)
    // Page 2 appears twice, so the retry repeats the refused page and does not skip to page 3.
    expect(asked(server)).toEqual(['1/1', '1/2', '1/2'])
  })

  test('when the selected category is gone, the last one takes its place', async ({ app, server }) => {
    await app.open()
    await tab(app, '家居日用').tap()
    await expect(cards(app).first()).toContainText('毛巾')
    // Two categories are left and the selected one is not among them. The home tab has to learn of
    // this when it is shown again, hence the trip to another page and back.
    server.shop.categories.splice(2)
    await app.go('/pagesE/goods/goods')
    await app.back()
    await expect(tab(app, '粮油生鲜')).toHaveAttribute('aria-selected', 'true')
    await expect(cards(app).first()).toContainText('百花蜜')
  })
})

test.describe('hand-overs', () => {
  // Each row gives a shared link, the page it opens and the query that must arrive there. The page
  // name and the empty fatherId are dropped, isfx is passed on, and the second link gains friend.
  for (const [link, route, query] of [
    ['pages=goodsDetailed&productId=4&fatherId=', GOODS, { productId: '4', isfx: 'true' }],
    ['pages=group_end&sNo=PT1', '/pagesA/group/group_end', { sNo: 'PT1', friend: 'true', isfx: 'true' }],
  ] as const) {
    test(`the query ${link} opens what was shared`, async ({ app }) => {
      await app.open(`${HOME}?isfx=true&${link}`)
      await app.expectStack(HOME, route)
      await expect.poll(() => app.query()).toEqual(query)
    })
  }

  test('a group left in storage opens once, and the sections wait for the return', async ({ app, server }) => {
    const group = { pro_id: '4', activity_no: '7', a_type: '1' }
    await app.open(HOME, { storage: { isfx: true, pages: 'groupDetailed', ...group } })
    await app.expectTop('/pagesA/group/groupDetailed', group)
    // While the group page is on top no section may be asked for; the sections load after the
    // return, and the group must not open a second time.
    expect(server.sent('app.index.index_SV')).toEqual([])

    await app.back()
    await expectSections(app)
    await app.expectStack(HOME)
  })

  test('unpaid orders are told once after a sign-in, though the update service is silent', async ({
    app,
    page,
    server,
  }) => {
    const reminder = app.top.getByRole('dialog', { name: '你有2笔待付款订单' })
    // The home tab gives up its search for an update after 3 s, and both of its taps come before.
    await page.clock.install()
    // From here the app's timers stand still until runFor, so the search for an update cannot give
    // up before both taps are done.
    await page.clock.pauseAt(Date.now() + 60_000)
    server.hold(UPDATE)
    // myPopup is a text here and a number in the next test; both must lead to the reminder of two
    // orders.
    await app.open(HOME, { user: 'demo', storage: { myPopup: '2', login_key: 0 } })
    // The bottom bar opens a new home tab.
    await app.button('我的').tap()
    await app.expectStack('/pages/tabBar/my')
    await app.button('首页').tap()
    await app.expectStack(HOME)
    await app.go('/pagesE/goods/goods')
    // The three seconds run out while another page covers the home tab, so the reminder has to
    // wait for the return.
    await page.clock.runFor(3000)
    await page.clock.resume()
    await app.back()
    await expect(reminder).toBeVisible()
    await expectOpens(app, '前往我的预售', '/pagesC/preSale/myPreSale', { status: '1' })
    await expect(reminder).toHaveCount(0)
  })

  test('notices open one at a time, in their order', async ({ app, server }) => {
    server.answer(UPDATE, { status: 1, version: '2.0.0' })
    // The update answer is prepared first and then held, so found() releases the new version and
    // not an empty reply.
    const found = server.hold(UPDATE)
    await app.open(`${HOME}?isKF=1`, { user: 'demo', storage: { myPopup: 2 }, ads: true })
    // The advertisement request is already out, yet no dialog may open: the update comes first in
    // the order, and its answer is still missing.
    await expect.poll(() => server.sent('app.advertising.list')).toHaveLength(1)
    await expect(app.top.getByRole('dialog')).toHaveCount(0)
    found()
    for (const name of ['2.0.0更新内容', '你有2笔待付款订单', '联系客服', '广告']) {
      // This check fails if more than one dialog matches, so it proves both the order and that a
      // single notice is open at a time.
      await expect(app.top.getByRole('dialog')).toHaveAccessibleName(name)
      await app.button('关闭').tap()
    }
    await expect(app.top.getByRole('dialog')).toHaveCount(0)
  })
})

test.describe('the update notice', () => {
  test.use({ userAgent: USER_AGENTS.ios })

  test("shows cleaned notes and opens this phone's address", async ({ app, page, server }) => {
    const note = '<p>更快了</p><img src="x" onerror="throw 1">'
    const ios_url = `${server.origin}/web/presell`
    // The two addresses differ, so the page that opens tells which one was chosen for the iOS user
    // agent.
    server.answer(UPDATE, { status: '1', version: '2.0.0', note, android_url: server.origin, ios_url })
    await app.open()
    await expect(app.top.getByRole('dialog', { name: '2.0.0更新内容' })).toContainText('更快了')
    expect(server.sent(UPDATE)).toEqual([{ store_id: 'null', version: expect.stringMatching(/^\d/), name: 'Quorin' }])

    // The wait has to start before the tap, or the new page could open unnoticed.
    const opened = page.context().waitForEvent('page')
    await app.button('立即升级').tap()
    await expect(await opened).toHaveURL(ios_url)
    await expect(app.top.getByRole('dialog')).toHaveCount(0)
  })

  test('comes without a stored service address too, and refuses what is no web address', async ({ app, server }) => {
    // The store call is held to the end, so the notice has to come without its answer.
    server.hold('wx.index.store')
    server.answer(UPDATE, { status: 1, ios_url: 'javascript:alert(1)' })
    await app.open(HOME, { storage: { endurl: '' } })
    await app.button('立即升级').tap()
    await expect(app.toast).toHaveText('更新失败！')
  })
})
