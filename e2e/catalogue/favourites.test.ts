import { favouritesOf, removeFavourite } from '../../gateway/rules/favourites'
import { expect, SAMPLES, test } from '../harness'

const FAVOURITES = '/pagesE/collection/collection'
const GOODS = 'app/addFavorites/collection'
const MERCHANTS = 'app.collection.collectionPage'

test('deleted goods open nothing, presale goods their web page, others the goods page', async ({ app, server }) => {
  await app.open(FAVOURITES, { user: 'demo' })
  await expect(app.card('台灯')).toContainText('￥299.00￥ 359.00')
  await app.card('已删除').tap()
  await app.card('预售').tap()
  await app.expectTop('/pagesC/webView/preSale', { id: String(SAMPLES.presale) })
  await app.back()
  await app.expectStack(FAVOURITES)

  await app.card('台灯').tap()
  await app.expectTop('/pagesE/goods/goodsDetailed', { pro_id: '9' })
  // The id travels in the shared store, where the page of similar goods finds it as well.
  await app.go('/pagesE/collection/discover')
  await expect.poll(() => server.sent('app/addFavorites/similar')).toMatchObject([{ pro_id: '9' }])
})

test('loads again on every return; a refusal then keeps the rows', async ({ app, server }) => {
  const leaveAndReturn = () => app.go('/pagesB/home/chooseArea').then(() => app.back())
  await app.open(FAVOURITES, { user: 'demo' })
  await expect(app.cards).toHaveCount(4)
  removeFavourite(server.shop, favouritesOf(server.shop, server.shop.users[0], 'goods')[0]!)
  await leaveAndReturn()
  await expect(app.cards).toHaveCount(3)

  server.answer(GOODS, { code: 109, message: '系统繁忙' })
  await leaveAndReturn()
  await expect(app.toast).toHaveText('系统繁忙')
  await expect(app.cards).toHaveCount(3)
})

test('hides prices when the server says so', async ({ app, server }) => {
  const list = [{ id: 1, p_id: 9, product_title: '台灯', vip_yprice: 299, yprice: 359 }]
  server.answer(GOODS, { code: 200, data: { list, isGrade: true } })
  await app.open(FAVOURITES, { user: 'demo' })
  await expect(app.cards).toHaveText(['台灯'])
})

test('merchants come as one page of 50; back on the goods tab nothing shows before the answer', async ({
  app,
  server,
}) => {
  server.shop.stores[4]!.open = false
  await app.open(FAVOURITES, { user: 'demo' })
  await expect(app.cards).toHaveCount(4)
  await app.drag([340, 600], [40, 600])
  await expect(app.cards).toHaveText([/云桥器物.*刻字定制\s*破损包赔.*去看看/, /北屿咖啡.*未开通/])
  expect(server.sent(MERCHANTS)).toMatchObject([{ type: 'TVN_SZFL_003', pageNum: '1', pageSize: '50' }])
  await app.card('北屿咖啡').tap()
  await app.expectTop('/pagesD/enterprise/enterprise-detail', { id: '5' })
  await app.back()

  const release = server.hold(GOODS)
  await app.tab('商品').tap()
  await expect(app.top.getByRole('progressbar')).toBeVisible()
  release()
  await expect(app.cards).toHaveCount(4)
})

test('says so on both tabs when there is nothing', async ({ app }) => {
  await app.open(FAVOURITES, { user: 'merchant' })
  await expect(app.top.getByText('您还没有收藏的商品哦！')).toBeVisible()
  await app.tab('商户').tap()
  await expect(app.top.getByText('您还没有收藏的商户哦！')).toBeVisible()
})

test('a visitor is asked to sign in and is not left waiting', async ({ app }) => {
  await app.open(FAVOURITES)
  await expect(app.gate).toBeVisible()
  await expect(app.top.locator('.van-empty').getByRole('button')).toHaveText('立即登录')
})
