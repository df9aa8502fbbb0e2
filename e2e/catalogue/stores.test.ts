import { expect, test, type App } from '../harness'
import type { OpenOptions } from '../harness/app'

const HOMEPAGE = 'app/mch/store_homepage'
const MORE = 'app/mch/store_homepage_load'
const FOLLOW = 'app/mch/collection_shop'
const CLAIM = 'app/coupon/receive'

const openStore = (app: App, id: number | string, options?: OpenOptions) =>
  app.open(`/pagesA/store/store?shop_id=${id}`, options)
const tiles = (app: App) => app.top.locator('article.tile')

test('shows the store at its distance, and keeps a chosen pickup store for later loads', async ({ app, server }) => {
  await openStore(app, 1, { storage: { longitude: '118.041', latitude: '27.7711', shop_address_id: 7 } })
  await expect(app.top.getByText('福建省南平市武夷山市示例路8号（1.2km）')).toBeVisible()
  expect(await app.stored()).not.toHaveProperty('shop_address_id')

  await tiles(app).first().tap()
  await app.expectTop('/pagesE/goods/goodsDetailed', { toback: 'true', pro_id: '2', mch_id: '1' })
  await app.back()
  await expect.poll(() => server.sent(HOMEPAGE).map(({ shop_list_id }) => shop_list_id)).toEqual(['7', '7'])

  await app.button('查看门店信息').tap()
  await app.expectTop('/pagesA/myStore/storeList', { isStore: 'true', shop_id: '1' })
})

test('a lost first load can be repeated, and a bare record still makes a page', async ({ app, server }) => {
  const reconnect = server.cut(HOMEPAGE)
  await openStore(app, 1)
  await expect(app.button('重新加载')).toBeVisible()
  reconnect()
  server.answer(HOMEPAGE, { code: 200, data: {} })
  await app.button('重新加载').tap()
  await expect(app.top.getByText('该店铺暂无推荐商品哦~')).toBeVisible()
  await expect(app.top.getByText('已售0件')).toBeVisible()
  await expect(app.button('查看门店信息')).toBeHidden()
})

test('goods are paged until an empty page; a late page stays out of the next tab', async ({ app, server }) => {
  for (const goods of server.shop.goods) goods.storeId = goods.id <= 13 ? 1 : 2
  await openStore(app, 1)
  const release = server.hold(MORE, ({ type }) => type === '1')
  await expect(tiles(app).first()).toBeVisible()
  await app.scrollToEnd()
  await expect.poll(() => server.sent(MORE)).toHaveLength(1)

  await app.tab('普通商品').tap()
  await expect(tiles(app)).toHaveCount(10)
  release()
  await app.scrollToEnd()
  await expect(tiles(app)).toHaveCount(13)
  await app.scrollToEnd()
  await expect(app.top.getByText('没有更多数据了')).toBeVisible()
  expect(server.sent(MORE).map(({ type, page }) => `${type}:${page}`)).toEqual(['1:2', '2:2', '2:3'])
})

test('a tab loads once for each tap, also the selected one', async ({ app, server }) => {
  await openStore(app, 1)
  for (const name of ['普通商品', '普通商品', '推荐']) {
    await app.tab(name).tap()
    await expect(tiles(app).first()).toBeVisible()
  }
  await expect.poll(() => server.sent(HOMEPAGE).map(({ type }) => type)).toEqual(['1', '2', '2', '1'])
})

test('presale goods and categories lead to their own pages', async ({ app }) => {
  await openStore(app, 1)
  await app.tab('预售商品').tap()
  await expect(tiles(app).first()).toHaveText(/预售\s*明前龙井.*￥268\.00\s*订金￥50\.00/)
  await tiles(app).first().tap()
  await app.expectTop('/pagesC/webView/preSale', { id: '21' })

  await app.back()
  await app.tab('商品分类').tap()
  await app.button('茶具').tap()
  await app.expectTop('/pagesE/goods/goods', { cid: '61', name: '茶具', shop_id: '1' })
  await expect(tiles(app)).toHaveText([/紫砂壶/, /醒茶罐/])
})

test('a banner opens its page on top or in place of the store, as its type says', async ({ app, server }) => {
  for (const [type, ...below] of [['navigate', '/pagesA/store/store'], ['switchTab']] as const) {
    server.answer(HOMEPAGE, { code: 200, data: { banner: [{ url: '/pages/tabBar/allGoods', type }] } })
    await openStore(app, 1)
    await app.button('店铺活动1').tap()
    await app.expectStack(...below, '/pages/tabBar/allGoods')
  }
})

test('a visitor meets the gate, and nothing is claimed, followed or shared', async ({ app, server }) => {
  await openStore(app, 2)
  for (const name of ['领取', '收藏店铺', '分享店铺']) {
    await app.button(name).tap()
    await app.gate.getByRole('button', { name: '关闭' }).tap()
    await expect(app.gate).toBeHidden()
  }
  await expect(app.button('收藏店铺')).toHaveAttribute('aria-pressed', 'false')
  await expect(app.button('微信')).toBeHidden()
  expect([...server.sent(CLAIM), ...server.sent(FOLLOW)]).toEqual([])
})

test('a coupon is claimed once, and one that is claimed or gone does nothing', async ({ app, server }) => {
  server.shop.coupons = server.shop.coupons.filter(({ id }) => id === 5 || id === 6)
  server.shop.coupons.find(({ id }) => id === 6)!.remaining = 0
  await openStore(app, 1, { user: 'xuxiaoman' })
  await expect(app.button('已抢光')).toBeDisabled()
  const recover = server.loseAnswer(CLAIM)
  await app.doubleTap(app.button('领取'))
  await expect(app.toast).toHaveText(/网络/)
  recover()
  await app.button('领取').tap()

  await expect(app.top.getByText('去使用')).toBeVisible()
  await expect(app.button('去使用')).toHaveCount(0)
  await app.button('收藏店铺').tap()
  await expect(app.toast).toHaveText('收藏成功')
  expect(server.sent(CLAIM).map(({ id }) => id)).toEqual(['5', '5'])
})

test('the star turns at once and the count follows; it turns back unless the server agrees', async ({
  app,
  server,
}) => {
  await openStore(app, 1, { user: 'demo' })
  const star = app.button('收藏店铺')
  const release = server.hold(FOLLOW)
  await app.doubleTap(star)
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  release()
  await expect(app.top.getByText('3287人收藏')).toBeVisible()
  expect(server.sent(FOLLOW)).toHaveLength(1)

  const accept = server.answer(FOLLOW, { code: 109, message: '请稍后再试' })
  await star.tap()
  await expect(app.toast).toHaveText('请稍后再试')
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  accept()
  server.loseAnswer(FOLLOW)
  await star.tap()
  await expect(app.toast).toHaveText('网络开小差了，请稍后再试')
  await expect(star).toHaveAttribute('aria-pressed', 'false')
})

test('goods go into the cart from the list, unless the store is closed', async ({ app, server }) => {
  await openStore(app, 1, { user: 'demo' })
  await app.button('加入购物车').first().tap()
  await app.button('250g 双罐').tap()
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('添加成功，在购物车等您哦~')
  expect(server.sent('app/product/add_cart')).toMatchObject([{ pro_id: '2', attribute_id: '202', num: '1' }])

  await openStore(app, 12)
  await expect(app.top.getByText('已打烊')).toBeVisible()
  await expect(app.button('加入购物车')).toBeDisabled()
})

test('a shared link hides the way back and keeps the referrer; it is shared on in our own name', async ({ app }) => {
  await openStore(app, '1&is_share=true&isfx=true&fatherId=user1004', { user: 'demo' })
  await app.button('分享店铺').tap()
  await expect(app.button('返回')).toBeHidden()
  expect((await app.stored()).fatherId).toBe('user1004')

  await app.button('二维码分享').tap()
  await expect(app.top.getByRole('img', { name: '分享海报' })).toBeVisible()
  await app.back()
  await app.button('分享店铺').tap()
  await app.button('微信').tap()
  await expect(app.dialog).toContainText('pagesA/store/store?is_share=true&shop_id=1&isfx=true&fatherId=user1001')
})

test('recommended stores are listed to their end, and a closed one can be entered', async ({ app, server }) => {
  await app.open('/pagesB/home/mchList')
  const cards = app.cards
  await expect(cards).toHaveCount(10)
  await app.scrollToEnd()
  await expect(cards).toHaveCount(12)
  await app.scrollToEnd()
  await expect(app.top.getByText('没有更多数据了')).toBeVisible()
  expect(server.sent('app/index/recommend_stores')).toMatchObject(
    ['1', '2', '3'].map((page) => ({ longitude: '', latitude: '', page })),
  )

  await cards.filter({ hasText: '已打烊' }).getByRole('button', { name: '进店' }).tap()
  await app.expectTop('/pagesA/store/store', { shop_id: '12' })
})
