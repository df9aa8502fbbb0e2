/*
 * Follows a search from the entry page, with its history and its choice between goods and
 * merchants, to the results page with sorting, filters, later pages, stores and the cart button.
 * The history lives in the app's storage, so tests seed it at the opening and read it back. On the
 * results page the requests sent are the main evidence: page number 1 marks a new search and
 * higher numbers continue it.
 */
import { expect, test, type App, type Server } from '../harness'

const SEARCH = 'app/search/search'

test.describe('search entry', () => {
  const entries = (app: App) => app.top.locator('.chip')

  test('finds what was typed and remembers it, the latest first and each text once', async ({ app }) => {
    await app.open('/pagesA/search/search', { storage: { history: ['茶'] } })
    await app.search('100%棉&a')
    await expect(app.cards).toHaveText([/100%棉&a/])

    await app.back()
    await expect(app.top.getByRole('searchbox')).toHaveValue('100%棉&a')
    // The history is folded at first, so its entries are absent until the button is tapped.
    await expect(entries(app)).toHaveCount(0)
    await app.button('历史搜索').tap()
    await expect(entries(app)).toHaveText(['100%棉&a', '茶'])

    // An entry that is used again moves to the front and is not added twice, so the order turns
    // from 100%棉&a, 茶 into 茶, 100%棉&a.
    await app.button('茶').tap()
    // obj is compared as text, so the order of its keys counts too.
    await app.expectTop('/pagesE/goods/goods', { obj: '{"keyword":"茶","searchKey":"茶","title":"搜索结果"}' })
    await app.back()
    await expect(entries(app)).toHaveText(['茶', '100%棉&a'])

    await app.button('清空历史搜索').tap()
    await expect(app.button('历史搜索')).toBeHidden()
    // After the clearing, the stored history must hold this one text and nothing from before.
    await app.search('蜜')
    expect((await app.stored()).history).toEqual(['蜜'])
  })

  test('blanks are no search, and a merchant search keeps its inner blank and leaves no history', async ({ app }) => {
    await app.open('/pagesA/search/search', { storage: { history: ['茶'] } })
    await app.search('   ')
    await expect(app.toast).toHaveText('请输入要搜索的内容')

    await app.button('商品').tap()
    await app.top.getByRole('menuitem', { name: '商户' }).tap()
    await expect(app.button('历史搜索')).toBeHidden()
    // The outer blanks are trimmed and the inner one stays, so ' tea co ' is sent as 'tea co'. The
    // keys are pressed one by one, so a blank removed while typing would show in the result.
    await app.top.getByRole('searchbox').pressSequentially(' tea co ')
    await app.top.getByRole('searchbox').press('Enter')
    await app.expectTop('/pagesD/enterprise/list-enterprise')
    expect(JSON.parse(app.query().obj!).searchKey).toBe('tea co')
    expect((await app.stored()).history).toEqual(['茶'])
  })
})

test.describe('search results', () => {
  // The keyword goes into the address as it is, so it must not contain characters such as & or %.
  const openResults = (app: App, keyword: string, kind = 0, user?: string) =>
    app.open(`/pagesA/search/searchResult?searchtxt=${keyword}&topTabBar=${kind}`, { user })
  // A request for page 1 stands for a new search, so loading further pages does not disturb the
  // counts.
  const firstPages = (server: Server) => server.sent(SEARCH).filter(({ num }) => num === '1')
  const cards = (app: App) => app.cards

  test('sales and price turn round on a second tap; the other keys send no direction', async ({ app, server }) => {
    await openResults(app, '茶')
    for (const [at, key] of ['销量', '销量', '销量', '销量', '价格', '评价', '评价', '综合'].entries()) {
      // Before each tap the former search must have gone out: one request before the first tap,
      // two before the second. Otherwise quick taps could run into each other and the list of
      // directions would not be reliable.
      await expect.poll(() => firstPages(server)).toHaveLength(at + 1)
      await app.button(key).tap()
    }
    await expect
      .poll(() => firstPages(server).map(({ sort_criteria, sort }) => [sort_criteria, sort].join()))
      .toEqual([
        ',',
        'volume,asc',
        'volume,desc',
        'volume,asc',
        'volume,desc',
        'price,asc',
        'comment_num,',
        'comment_num,',
        ',',
      ])
  })

  test('a filter counts once it is confirmed, with its bounds compared as numbers', async ({ app, server }) => {
    await openResults(app, '茶')
    const min = app.field('最低价')
    const max = app.field('最高价')
    await app.button('筛选').tap()
    await min.fill('7')
    // The tap lands outside the filter panel and closes it unconfirmed, so the 7 typed before must
    // be gone when it opens again.
    await app.page.touchscreen.tap(195, 800)
    await expect(min).toBeHidden()
    await app.button('筛选').tap()
    await expect(min).toHaveValue('')

    // As numbers 200 is above 90 and must be refused. Compared as text, '200' would come before
    // '90' and the wrong bounds would pass.
    await min.fill('200')
    await max.fill('90')
    await app.button('确认').tap()
    await expect(app.dialog).toContainText('最高价不能低于最低价')
    await app.dialog.getByRole('button').tap()
    await expect(max).toHaveValue('')
    // The refused filter sent no search; the one counted is from the opening.
    expect(firstPages(server)).toHaveLength(1)

    await min.fill('90')
    await max.fill('130')
    await app.button('品牌').tap()
    await app.button('青岚').tap()
    await app.button('确认').tap()
    await expect(cards(app)).toHaveText([/正山小种/])
    expect(firstPages(server)[1]?.query_criteria).toBe('{"brand_id":1,"min_price":"90","max_price":"130"}')

    await app.button('筛选').tap()
    // The reset is left with back and not confirmed, so the bounds confirmed earlier must return.
    await app.button('重置').tap()
    await app.back()
    await app.button('筛选').tap()
    await expect(max).toHaveValue('130')
  })

  test('later pages and the empty state belong to the search made, whatever the box holds', async ({ app, server }) => {
    // The shared keyword gives enough hits for a second page of ten.
    for (const goods of server.shop.goods) goods.keywords.push('好物')
    await openResults(app, '好物')
    await expect(cards(app)).toHaveCount(10)
    await app.top.getByRole('searchbox').fill('别的')
    await cards(app).last().scrollIntoViewIfNeeded()
    await expect(cards(app)).toHaveCount(20)
    // Page 2 still asks for 好物 although the box already says 别的, since typing alone makes no
    // search.
    expect(server.sent(SEARCH)[1]).toMatchObject({ num: '2', keyword: '好物' })

    // An empty search is ignored, and the 20 cards already loaded stay.
    await app.search('')
    await expect(cards(app)).toHaveCount(20)
    await app.search('无此物')
    await app.top.getByRole('searchbox').fill('别的')
    // The empty text names the search that was made, not what the box holds now.
    await expect(app.top.getByText('没有找到“无此物”的搜索结果')).toBeVisible()
  })

  test('stores have no sort bar and no marked tab, and lead to the store front', async ({ app }) => {
    await openResults(app, '青岚', 2)
    await expect(cards(app)).toHaveText([/青岚茶业.*3286关注人数/])
    await expect(app.button('筛选')).toBeHidden()
    await expect(app.top.getByRole('tab', { selected: true })).toHaveCount(0)
    await app.button('进店').tap()
    await app.expectTop('/pagesA/store/store', { shop_id: '1' })
  })

  test("the cart button adds by direct calls, and not for a closed store's goods", async ({ app, server }) => {
    await openResults(app, '橡皮树', 0, 'demo')
    // The goods of the closed store are found, but their cart button cannot be used.
    await expect(app.button('加入购物车')).toBeDisabled()

    await app.search('百花蜜')
    await expect(cards(app)).toHaveText([/百花蜜/])
    await app.button('加入购物车').tap()
    await app.button('500g').tap()
    await app.button('确认').tap()
    await expect(app.toast).toHaveText('添加成功，在购物车等您哦~')
    // The list holds one request, for the second goods, so the disabled button asked for nothing.
    // Adding to the cart also leaves the results page on top.
    expect(server.sent('app/product/index')).toEqual([{ module: 'app', action: 'product', app: 'index', pro_id: '4' }])
    await app.expectStack('/pagesA/search/searchResult')
  })
})
