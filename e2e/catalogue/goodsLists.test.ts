import { expect, MINUTE, SAMPLES, test, type App } from '../harness'

const rows = (count: number) => Array.from({ length: count }, (_, at) => ({ id: at + 1, name: `商品${at + 1}` }))

const LOADED_ONCE = [
  '/pages/tabBar/allGoods',
  '/pagesE/goods/goods?cid=1',
  '/pagesA/search/searchResult?searchtxt=茶',
  '/pagesC/preSale/preSale',
  '/pagesD/enterprise/enterprise-detail?id=1',
]

test('a list that loads once is renewed after some minutes in another app', async ({ app, server }) => {
  for (const [at, route] of LOADED_ONCE.entries()) {
    await app.open(route, { user: 'demo' })
    await app.cards.last().waitFor()
    for (const goods of server.shop.goods) goods.title = `茶${at}`
    await app.leaveFor(5 * MINUTE)
    await expect(app.cards.last()).toContainText(`茶${at}`)
  }
})

test.describe('new arrivals and recommended goods', () => {
  for (const [type, operation, title] of [
    [1, 'app/index/new_arrival', '新品上市'],
    [2, 'app/index/recommend', '好物优选'],
  ] as const) {
    test(`${title} goes on after a short page and stops at an empty one`, async ({ app, server }) => {
      const list = [{ id: 1, name: '月饼', vip_yprice: 59.9, status: '3' }]
      server.intercept(operation, ({ fields }) => ({ code: 200, data: fields.page === '1' ? { list } : {} }))
      await app.open(`/pagesB/home/proList?type=${type}`)
      await expect(app.page).toHaveTitle(title)
      await expect(app.cards).toHaveText([/已下架\s*月饼\s*￥59\.90/])
      await expect.poll(() => server.sent(operation).map(({ page }) => page)).toEqual(['1', '2'])
      await expect(app.top.getByText('没有更多数据了')).toHaveCount(0)
    })
  }

  test('on return the rows stay until the first page replaces them', async ({ app, server }) => {
    await app.open('/pagesB/home/proList?type=2')
    await app.cards.first().tap()
    await app.expectTop('/pagesE/goods/goodsDetailed', { toback: 'true', pro_id: '1' })
    server.shop.goods[0]!.recommended = false
    const release = server.hold('app/index/recommend')
    await app.back()
    await expect(app.cards.first()).toContainText('保温杯')
    release()
    await expect(app.cards.first()).toContainText('百花蜜')
  })

  test('on return a long list keeps its place, and shows nothing that is gone', async ({ app, server }) => {
    let list = rows(25)
    server.intercept('app/index/recommend', ({ fields }) => {
      const from = (Number(fields.page) - 1) * 10
      return { code: 200, data: { list: list.slice(from, from + 10) } }
    })
    await app.open('/pagesB/home/proList?type=2')
    for (const last of ['商品10', '商品20', '商品25']) await app.card(last).scrollIntoViewIfNeeded()
    await app.card('商品24').tap()
    await app.expectTop('/pagesE/goods/goodsDetailed')
    list = list.filter(({ id }) => id !== 2)
    await app.back()
    await expect(app.card('商品2')).toHaveCount(6)
    await expect(app.card('商品24')).toBeInViewport()
  })

  test('the cart button adds the goods without leaving the list', async ({ app, server }) => {
    await app.open('/pagesB/home/proList?type=2', { user: 'demo' })
    await app.doubleTap(app.card('百花蜜').getByRole('button', { name: '加入购物车' }))
    await app.button('500g').tap()
    await app.top.getByRole('dialog').getByRole('button', { name: /确/ }).tap()
    await expect(app.toast).toHaveText('添加成功，在购物车等您哦~')
    expect(server.sent('app/product/index')).toHaveLength(1)
    expect(server.sent('app/product/add_cart')).toMatchObject([
      { pro_id: String(SAMPLES.oneSku), attribute_id: '401', num: '1', type: 'addcart' },
    ])
    await app.expectStack('/pagesB/home/proList')
  })

  test('no chooser waits for a buyer who went on before the goods had loaded', async ({ app, server }) => {
    await app.open('/pagesB/home/proList?type=2')
    const release = server.hold('app/product/index')
    await app.button('加入购物车').first().tap()
    await app.card('百花蜜').tap()
    await app.expectTop('/pagesE/goods/goodsDetailed')
    await app.receiveLate(release, /\bpro_id=1\b/)
    await app.back()
    await app.expectStack('/pagesB/home/proList')
    await expect(app.top.getByRole('dialog')).toHaveCount(0)
  })
})

test.describe('similar goods', () => {
  const SIMILAR = 'app/addFavorites/similar'
  const tags = (app: App) => app.top.getByRole('group', { name: '关键词' }).getByRole('button')

  for (const [keyword, shown, reloadsWith] of [
    ['红茶,送礼', ['全部', '红茶', '送礼'], ''],
    ['红茶', ['红茶'], '红茶'],
    [null, [], undefined],
  ] as const) {
    test(`the keywords "${keyword}" give ${shown.length} tags; the total ends the list`, async ({ app, server }) => {
      server.answer(SIMILAR, { code: 200, data: { list: rows(2), product: [{ keyword }], total: '2' } })
      await app.open('/pagesE/collection/discover?pro_id=2')
      await expect(app.top.getByText('没有更多数据了')).toBeVisible()
      await expect(tags(app)).toHaveText([...shown])
      await app.pullDown()
      await expect.poll(() => server.sent(SIMILAR).map((fields) => fields.keyword)).toEqual([undefined, reloadsWith])
    })
  }

  test('a keyword that came with the first page does not narrow those that follow', async ({ app, server }) => {
    server.answer(SIMILAR, { code: 200, data: { list: rows(10), product: [{ keyword: '红茶' }], total: 20 } })
    await app.open('/pagesE/collection/discover?pro_id=2')
    await expect(app.button('红茶')).toBeVisible()
    await app.scrollToEnd()
    await expect.poll(() => server.sent(SIMILAR).map((fields) => fields.keyword)).toEqual([undefined, undefined])
  })

  test('a tag narrows the list and outlasts a refresh, also one that fails', async ({ app, server }) => {
    await app.open('/pagesE/collection/discover?pro_id=2')
    await expect(app.card('干红')).toHaveCount(1)
    await app.button('茶叶').tap()
    await expect(app.card('龙井')).toHaveCount(1)
    await expect(app.card('干红')).toHaveCount(0)

    server.cut(SIMILAR)
    await app.pullDown()
    await expect(app.toast).toHaveText('网络开小差了，请稍后再试')
    expect(server.sent(SIMILAR).at(-1)).toMatchObject({ pro_id: '2', page: '1', keyword: '茶叶' })
    await expect(app.button('茶叶')).toHaveAttribute('aria-pressed', 'true')
    await app.card('龙井').tap()
    await app.expectTop('/pagesE/goods/goodsDetailed', { toback: 'true', pro_id: String(SAMPLES.presale) })
  })
})

test.describe('full reduction', () => {
  const ACTIVITY = 'app/subtraction/index'

  test('shows the period and the label; only the button opens, and the list starts over', async ({ app, server }) => {
    const period = { starttime: '2023-05-01 10:00:00', endtime: '2023-05-31 23:59:59' }
    const list = rows(9).map((row) => ({ ...row, price: '12.50', vip_yprice: '99.00' }))
    server.intercept(ACTIVITY, ({ fields }) => ({
      code: 200,
      data: { ...period, list: fields.page === '1' ? list : [] },
    }))
    await app.open('/pagesB/home/substration?id=7&title=满199减30')
    await expect(app.top.getByText('活动时间：2023.05.01 - 2023.05.31')).toBeVisible()
    await expect(app.card(/满199减30\s*￥12\.50/)).toHaveCount(9)
    expect(server.sent(ACTIVITY)[0]).toMatchObject({ m: 'index', id: '7', page: '1', pagesize: '10' })
    await app.scrollToEnd()
    await expect(app.top.getByText('没有更多数据了')).toBeVisible()

    await app.top.getByText('商品8').tap()
    await app.button('去抢购').last().tap()
    await app.expectTop('/pagesE/goods/goodsDetailed', { toback: 'true', pro_id: '9' })
    await app.back()
    await expect(app.cards.first()).toBeInViewport()
    expect(server.sent(ACTIVITY).map(({ page }) => page)).toEqual(['1', '2', '1'])
  })

  test("an unknown activity shows the server's words and no period", async ({ app }) => {
    await app.open('/pagesB/home/substration?id=99')
    await expect(app.top.getByText('活动不存在或已结束')).toBeVisible()
    await expect(app.top.getByText('活动时间')).toHaveCount(0)
  })
})
