/*
 * Checks the goods list that a keyword or a store's category row opens, comparing the cards on
 * show with the exact requests sent. openList covers the keyword route, while the category test
 * builds its own address with cid and shop_id. A page holds ten rows, which the paging test relies
 * on when it counts 10 and then 20.
 */
import { expect, test, type App } from '../harness'

const LIST = 'app/search/listdetail'

/**
 * The keyword travels as JSON inside one query value. Without the encoding, the & in '100%棉&a'
 * would end that value early and its % would be read as an escape.
 */
const openList = (app: App, keyword = '') =>
  app.open(`/pagesE/goods/goods?obj=${encodeURIComponent(JSON.stringify({ keyword, title: '搜索结果' }))}`)

test('finds a keyword as typed, by a direct call, and opens the goods', async ({ app, server }) => {
  await openList(app, '100%棉&a')
  await expect(app.top.getByRole('heading', { name: '搜索结果' })).toBeVisible()
  await expect(app.cards).toHaveText([/100%棉&a/])
  expect(server.sent(LIST)).toEqual([
    { module: 'app', action: 'search', app: 'listdetail', cid: '', keyword: '100%棉&a', page: '1', query_criteria: '' },
  ])

  // Two quick taps must open a single goods page, as the stack check below shows.
  await app.doubleTap(app.cards)
  await app.expectStack('/pagesE/goods/goods', '/pagesE/goods/goodsDetailed')
  expect(app.query()).toEqual({ toback: 'true', pro_id: '42' })
})

test('a page that failed keeps the rows and is asked for again', async ({ app, server }) => {
  await openList(app)
  await expect(app.cards).toHaveCount(10)
  const reconnect = server.cut(LIST)
  await app.scrollToEnd()
  await expect(app.button(/重新加载/)).toBeVisible()

  reconnect()
  await app.button(/重新加载/).tap()
  await expect(app.cards).toHaveCount(20)
  // The failed page 2 is asked for twice and page 3 not at all, so no rows are skipped.
  expect(server.sent(LIST).map(({ page }) => page)).toEqual(['1', '2', '2'])
})

test('blanks are no search, and a search without a hit says so', async ({ app }) => {
  await openList(app, '保温杯')
  await app.search('  ')
  await expect(app.toast).toHaveText('请输入关键字搜索')
  // The former rows stay, because blanks must not start a search that replaces them.
  await expect(app.cards.first()).toBeVisible()

  await app.search('没有这种东西')
  await expect(app.top.getByText('暂无相关产品')).toBeVisible()
})

test("a store's category row lists that category under its name", async ({ app, server }) => {
  await app.open('/pagesE/goods/goods?cid=1&name=茶酒饮品&shop_id=1&shop_name=青岚茶业')
  await expect(app.top.getByRole('heading', { name: '茶酒饮品' })).toBeVisible()
  await expect(app.cards.first()).toContainText('青岚茶业')
  // Scrolling to the end brings in whatever follows, so the store filter is also tested beyond the
  // first rows.
  await app.scrollToEnd()
  await expect(app.cards.filter({ hasNotText: '青岚茶业' })).toHaveCount(0)
  expect(server.sent(LIST)[0]).toMatchObject({ cid: '1', keyword: '', shop_id: '1' })
})
