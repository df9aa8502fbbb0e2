/*
 * Opens shared links and checks the stack of pages and the query they end on. Goods and group
 * links are rewritten on the way: some parameters are dropped, others such as `isfx` are added.
 * Two tests record or abort requests for scripts, to see when the code behind a link is loaded and
 * how its loss is overcome. The last two deal with the guide and the share sample instead.
 */
import { expect, test } from '../harness'

const LANDING = '/pages/index/share'
const HOME = '/pages/tabBar/home'
const GOODS = '/pagesE/goods/goodsDetailed'

// Each row holds a link's end and what the goods page gets beside `productId` and `isfx`. An empty
// `fatherId` drops the distribution marks, `fx_id=9` included; with `user1003` and
// `isDistribution=true` they pass, and a missing `fx_id` becomes an empty string.
for (const [link, query] of [
  ['fatherId=&isDistribution=true&fx_id=9', {}],
  ['fatherId=user1003', { fatherId: 'user1003' }],
  ['fatherId=user1003&isDistribution=true', { fatherId: 'user1003', isDistribution: 'true', fx_id: '' }],
] as const) {
  test(`a goods link with ${link} leads to the goods`, async ({ app }) => {
    await app.open(`${LANDING}?pages=goodsDetailed&productId=6&${link}`, { user: 'demo' })
    await app.button(/秒后进入/).tap()
    await app.expectStack(GOODS)
    expect(app.query()).toEqual({ productId: '6', isfx: 'true', ...query })
  })
}

test('the document itself asks for the code behind a link, but not for the home tab', async ({ app, page }) => {
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  await page.route(/assets\/base-/, (route) => route.abort())
  const isShared = (url: string) => /assets\/shared-.*js/.test(url)
  await app.start(HOME)
  // `asked` is never emptied, so the home tab has to come before the link.
  expect(asked.filter(isShared)).toEqual([])
  await app.start(`${LANDING}?pages=goodsDetailed&productId=6`)
  await expect.poll(() => asked.some(isShared)).toBe(true)
})

for (const [kind, link] of [
  ['leads on by itself', `${LANDING}?pages=goodsDetailed&productId=6`],
  ['opens its page', `${GOODS}?productId=6`],
] as const) {
  test(`a link ${kind} though the code behind it was lost`, async ({ app, page }) => {
    let documents = 0
    // Counts from the first document on: the script is aborted in documents 1 and 2 and let
    // through in the third, which the app itself has to load.
    page.on('request', (request) => (documents += Number(request.isNavigationRequest())))
    // The first two are of another page and of the link.
    await page.route(/goodsDetailed-[\w-]+\.js/, (route) => (documents < 3 ? route.abort() : route.continue()))
    await app.start(link)
    await expect(app.button('立即购买')).toBeVisible()
  })
}

test('a group link binds the referrer and reaches the group by way of the home tab', async ({ app, server }) => {
  const link = 'pages=groupDetailed&isfx=true&pro_id=3&activity_no=A7&fatherId=user1003&a_type=1'
  server.cut('app/url/geturl')
  await app.open(`${LANDING}?${link}`, { user: 'demo' })
  await app.expectStack(HOME, '/pagesA/group/groupDetailed')
  expect(app.query()).toEqual({ pro_id: '3', activity_no: 'A7', isfx: 'true', a_type: '1' })
  expect(server.sent('app/login/chang_pid')).toMatchObject([{ pid: 'user1003' }])
  const stored = await app.stored()
  // The referrer stays in storage, while the target and the group's mark are gone once used.
  expect([stored.fatherId, stored.pages, stored.a_type]).toEqual(['user1003', undefined, undefined])
})

test('a group link that arrives over open pages closes none of them', async ({ app }) => {
  await app.open(HOME)
  await app.go('/pagesA/search/search')
  await app.go(`${LANDING}?pages=group_end&sNo=PT1&a_type=1`)
  await app.button(/秒后进入/).tap()
  // The landing page itself leaves the stack, and home is not opened a second time.
  await app.expectStack(HOME, '/pagesA/search/search', '/pagesA/group/group_end')
  expect(app.query()).toEqual({ sNo: 'PT1', friend: 'true', isfx: 'true', a_type: '1' })
})

test("a link to a store's group does not inherit the mark of an earlier platform group", async ({ app }) => {
  await app.open(`${LANDING}?pages=group_end&sNo=PT1`, { storage: { a_type: '1' } })
  await app.expectStack(HOME, '/pagesA/group/group_end')
  expect(app.query()).toEqual({ sNo: 'PT1', friend: 'true', isfx: 'true' })
})

test('the guide counts down to the home tab, and is skipped without pictures', async ({ app, server }) => {
  await app.open('/pages/index/index')
  await expect(app.top.locator('img')).toHaveCount(3)
  await app.expectStack(HOME)

  server.shop.guidePictures = []
  await app.open('/pages/index/index')
  await app.expectStack(HOME)
})

test('the share sample opens its panel for a member, and sends one without a phone to bind one', async ({ app }) => {
  await app.open('/pagesC/shareDemo/shareDemo', { user: 'demo' })
  await app.button('分享按钮').tap()
  await expect(app.top.getByRole('dialog', { name: '分享至' })).toBeVisible()

  await app.open('/pagesC/shareDemo/shareDemo', { user: 'nophone' })
  await app.button('分享按钮').tap()
  await app.expectTop('/pagesB/setUp/bindPhone')
})
