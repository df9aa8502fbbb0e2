import type { Locator } from '@playwright/test'
import { expect, test, type App, type Server } from '../harness'

const SHOWROOM = '/pages/tabBar/allGoods'
const CATEGORIES = 'app/search/index'
const LIST = 'app/search/listdetail'

const asked = (server: Server) => server.sent(LIST).map(({ cid, page }) => `${cid}:${page}`)

/** Lifts the finger as soon as the offer is there, which is early enough for the browser to send a click. */
async function longPress(app: App, card: Locator) {
  const { x, y, width, height } = (await card.boundingBox())!
  const finger = await app.page.context().newCDPSession(app.page)
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  await card.evaluate(async ({ parentElement }) => {
    while (!parentElement?.textContent.includes('找相似')) await new Promise(requestAnimationFrame)
  })
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

for (const [id, selected, cid] of [
  ['8', '商务礼品', '8'],
  ['999', '全部', ''],
] as const) {
  test(`a link to category ${id} opens on ${selected} and asks once, by a direct call`, async ({ app, server }) => {
    await app.open(`${SHOWROOM}?id=${id}&title=好物馆`, { user: 'demo' })
    await expect(app.top.getByRole('heading', { name: '好物馆' })).toBeVisible()
    await expect(app.tab(selected)).toHaveAttribute('aria-selected', 'true')
    await expect(app.tab(selected)).toBeInViewport()
    await expect(app.cards.first()).toBeInViewport()
    expect(server.sent(LIST)).toEqual([
      { module: 'app', action: 'search', app: 'listdetail', cid, page: '1', query_criteria: '' },
    ])
  })
}

test('all goods load beside the categories', async ({ app, server }) => {
  const release = server.hold(CATEGORIES)
  await app.open(SHOWROOM)
  await expect.poll(() => asked(server)).toEqual([':1'])
  release()
  await expect(app.cards.first()).toBeVisible()
  expect(asked(server)).toEqual([':1'])
})

test('a tap, a second tap and a swipe load once each, and a late answer is dropped', async ({ app, server }) => {
  const release = server.hold(LIST, ({ cid }) => cid === '')
  await app.open(SHOWROOM)
  await app.tab('茶酒饮品').tap()
  await expect(app.cards.first()).toContainText('正山小种')
  await app.receiveLate(release, /cid=&/)
  await expect(app.card('保温杯')).toHaveCount(0)

  const answerMidSwipe = server.hold(LIST)
  await app.tab('茶酒饮品').tap()
  await expect(app.top.getByRole('progressbar')).toBeVisible()
  await app.drag([340, 400], [40, 400], async () => {
    answerMidSwipe()
    await expect(app.cards.first()).toBeVisible()
  })
  await expect(app.tab('粮油生鲜')).toHaveAttribute('aria-selected', 'true')
  await expect(app.cards.first()).toContainText('百花蜜')
  expect(asked(server)).toEqual([':1', '1:1', '1:1', '2:1'])
})

test('pages on under the pinned tabs, and keeps its place while the goods are open', async ({ app, server }) => {
  await app.open(SHOWROOM)
  await app.cards.nth(9).scrollIntoViewIfNeeded()
  await expect(app.cards).toHaveCount(20)
  await expect(app.tab('全部')).toBeInViewport()

  await app.cards.nth(9).tap()
  await app.expectTop('/pagesE/goods/goodsDetailed', { toback: 'true', pro_id: '10' })
  await app.back()
  await expect(app.cards.nth(9)).toBeInViewport()
  expect(asked(server)).toEqual([':1', ':2'])
})

test('hands on a trimmed keyword with its title, and no blanks', async ({ app }) => {
  await app.open(`${SHOWROOM}?title=好物馆`)
  const box = app.top.getByRole('searchbox')
  await box.fill('  ')
  await box.press('Enter')
  await expect(app.toast).toHaveText('请输入关键字搜索')

  await box.fill(' 100%棉&a ')
  await box.press('Enter')
  await app.expectTop('/pagesE/goods/goods', { obj: '{"keyword":"100%棉&a","title":"好物馆"}' })
  await app.expectStack(SHOWROOM, '/pagesE/goods/goods')
})

test('a long press offers similar goods on that card alone, and opens nothing by itself', async ({ app }) => {
  await app.open(SHOWROOM)
  await longPress(app, app.cards.nth(0))
  await app.top.locator('.cover').tap({ position: { x: 20, y: 20 } })
  await expect(app.button('找相似')).toHaveCount(0)

  await longPress(app, app.cards.nth(0))
  await longPress(app, app.cards.nth(1))
  await app.button('找相似').tap()
  await app.expectTop('/pagesE/collection/discover', { pro_id: '2' })
  await app.back()
  await app.expectStack(SHOWROOM)
  await expect(app.button('找相似')).toHaveCount(0)
})

test('without categories it keeps the bottom bar, can load again, and shows all goods', async ({ app, server }) => {
  const reconnect = server.cut(CATEGORIES)
  await app.open(SHOWROOM)
  await expect(app.button('重新加载')).toBeVisible()
  await expect(app.top.getByRole('navigation')).toBeVisible()

  reconnect()
  server.answer(CATEGORIES, { code: 200, data: {} })
  await app.button('重新加载').tap()
  await expect(app.top.getByRole('tab')).toHaveText(['全部'])
  await expect(app.cards.first()).toBeVisible()
})
