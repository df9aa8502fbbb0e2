import { expect, test, type Server } from '../harness'

const LIST = 'saas.shop.getListForApp'
const TAB = '/pages/tabBar/enterprise'
const HOME_PAGE = '/pagesD/enterprise/enterprise-detail'
const MAP = '/pagesD/enterprise/enterprise-map'

const pagesAsked = (server: Server) =>
  server.sent(LIST).flatMap(({ recommend, definiteType, pageNo }) => (recommend ? [] : `${definiteType}:${pageNo}`))

test('the directory opens on the type of its link, pages, and leads to goods and enterprises', async ({
  app,
  server,
}) => {
  await app.open(`${TAB}?id=2`)
  await expect(app.top.getByRole('tab', { selected: true })).toHaveText('家居器物')
  await expect(app.cards).toHaveText([/朴木家居/, /云桥器物/, /棉里纺织/, /拾翠花房/])

  await app.tab('全部').tap()
  await expect(app.cards).toHaveCount(10)
  const middle = app.cards.first().locator('[aria-current=true]')
  const next = await app.cards.first().getByRole('button').last().innerText()
  const { x, y } = (await middle.boundingBox())!
  await app.drag([x + 90, y + 40], [x, y + 40])
  await expect(middle).toHaveText(next, { useInnerText: true })
  await middle.tap()
  await app.expectStack(TAB, '/pagesE/goods/goodsDetailed')
  await app.back()
  await app.expectStack(TAB)

  await app.scrollToEnd()
  await expect(app.cards).toHaveCount(server.shop.stores.length)
  await expect(app.card('拾翠花房').getByRole('button')).toHaveCount(1)
  expect(pagesAsked(server)).toEqual(['家居器物:1', ':1', ':2'])

  const second = app.top.getByRole('group', { name: '推荐商户' }).getByRole('button').nth(1)
  await second.tap()
  await expect(second).toHaveAttribute('aria-pressed', 'true')
  await app.expectStack(TAB)
  await second.tap()
  await app.expectTop(HOME_PAGE, { id: '4' })
})

test('search and the lists of chambers and associations ask directly', async ({ app, server }) => {
  await app.open(`/pagesD/enterprise/list-enterprise?obj=${encodeURIComponent('{"searchKey":"茶业"}')}`, {
    user: 'demo',
  })
  await expect(app.cards).toHaveText([/青岚茶业/])
  expect(server.sent(LIST)).toEqual([
    { api: LIST, type: '1', definiteType: '', company: '茶业', pageNo: '1', pageSize: '10' },
  ])
  await app.top.getByRole('searchbox').fill('没有')
  await app.button('搜索').tap()
  await expect(app.top.getByText('暂无相关商户')).toBeVisible()
  await app.top.getByRole('searchbox').fill('')
  await app.button('搜索').tap()
  await expect(app.cards).toHaveCount(10)

  for (const [route, kind] of [
    ['commerce', '商会'],
    ['association', '协会'],
  ] as const) {
    await app.go(`/pagesD/category/${route}`)
    const members = server.shop.community.enterprises.filter(({ memberOf }) => memberOf?.includes(kind))
    await expect(app.cards).toHaveCount(10)
    await app.scrollToEnd()
    await expect(app.cards).toHaveCount(members.length)
  }
})

test('an enterprise is kept as a favourite, gives out coupons and shows its goods by category', async ({
  app,
  server,
}) => {
  server.cut('app.customer.noticeInfo')
  await app.open(`${HOME_PAGE}?id=1`, { user: 'suwanqing' })
  await expect(app.top.getByText(`联系电话：${server.shop.stores[0]!.phone}`)).toBeVisible()
  await expect(app.top.getByText('联系邮箱：暂无')).toBeVisible()
  expect(server.sent('app.customer.hotShopSaleList')).toMatchObject([{ pStoreId: '1', storeId: '1' }])

  await app.doubleTap(app.button('收藏店铺'))
  await expect(app.button('取消收藏')).toBeVisible()
  expect(server.sent('app.collection.clickCollection')).toMatchObject([{ indexId: '1', type: 'TVN_SZFL_003' }])

  const coupon = app.top.getByRole('region', { name: '优惠券' }).getByRole('article').first()
  const reconnect = server.cut('app/coupon/index')
  const listLost = app.page.waitForEvent('requestfailed')
  await coupon.getByRole('button', { name: '立即领取' }).tap()
  await listLost
  reconnect()
  await coupon.getByRole('button', { name: '立即领取' }).tap()
  await expect(coupon.getByRole('button')).toHaveText('去使用')

  const categories = app.top.getByRole('region', { name: '商品分类' })
  await categories.getByRole('button', { name: '茶叶', exact: true }).tap()
  await expect.poll(() => server.sent('app.customer.selectGoodsByClass').map(({ cid }) => cid)).toEqual(['', '11'])
  await categories.getByRole('article').first().tap()
  await app.expectTop('/pagesE/goods/goodsDetailed', { toback: 'true' })

  await app.go('/pagesE/collection/collection')
  await app.tab('商户').tap()
  await expect(app.cards).toHaveText([/青岚茶业/])
})

test('on the map, card, large marker, callout and centre name one enterprise', async ({ app }) => {
  const map = app.top.locator('.map-view')
  const large = map.locator('.map-pin[style*="width: 50px"]')

  async function expectChosen(name: string) {
    await expect(app.top.locator('article[aria-current=true]')).toContainText(name)
    await expect(app.top.locator('article[aria-current=true]')).toBeInViewport({ ratio: 1 })
    await expect(large).toHaveAttribute('title', name)
    await expect(map.getByRole('article')).toContainText(name)
    const offCentre = async () => {
      const pin = (await large.boundingBox())!
      const ground = (await map.boundingBox())!
      return Math.hypot(pin.x + 25 - ground.x - ground.width / 2, pin.y + 50 - ground.y - ground.height / 2)
    }
    await expect.poll(offCentre).toBeLessThan(3)
  }

  await app.open('/pagesD/party/building')
  await app.go(`${MAP}?id=3`)
  await expectChosen('朴木家居')
  await map.getByTitle('墨川文具').tap()
  await expectChosen('墨川文具')

  await app.drag([60, 100], [340, 100])
  await expect(app.top.locator('article[aria-current=true]')).toContainText('南坡果园')
  await expect(map.getByRole('article')).toHaveCount(0)
  await expect(large).toHaveCount(0)
  // Far off.
  await app.drag([60, 100], [340, 100])
  await expectChosen('棉里纺织')

  await app.button('我的位置').tap()
  await app.answer('同意')
  await expect(map.locator('.map-user')).toBeInViewport()

  await map.getByTitle('朴木家居').dispatchEvent('click')
  await expectChosen('朴木家居')
  await map.getByRole('article').tap()
  await app.expectStack('/pagesD/party/building')
})

test('the cards of a long map go on where their strip ends', async ({ app, server }) => {
  const dataList = Array.from({ length: 60 }, (_, at) => ({ id: at, company: `第${at}家`, lat: 39.9, lng: 116.4 }))
  server.answer(LIST, { code: 200, data: { dataList, total: 60 } })
  await app.open(`${MAP}?id=1`)
  const current = app.top.locator('.cards [aria-current=true]')
  await app.top.locator('.map-pin').nth(38).dispatchEvent('click')
  for (const at of [38, 39, 40, 41]) {
    await expect(current).toContainText(`第${at}家`)
    await expect(current).toBeInViewport({ ratio: 1 })
    await app.drag([340, 100], [60, 100])
  }
})
