import { settle } from '../everywhere/checks'
import { expect, MINUTE, test, type App } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'
import { signIn } from '../harness/signIn'
import { PAGES, pick, tick } from './steps'

const press = (app: App, text: string, name: string) => app.card(text).getByRole('button', { name }).tap()

test('journey: pay the deposit, issue a coupon for chosen goods, and see a buyer claim it', async ({ app, server }) => {
  await app.open(`${PAGES}/myStore`, { user: 'merchant2' })
  await app.button('优惠券').tap()
  await app.answer('确认')
  await app.button('交纳保证金').tap()
  await submitOrder(app)
  await typePassword(app, '123456')
  const kinds = [{ name: '满减券', value: 2 }]
  server.answer('app/coupon/add_page', { code: 200, data: { limit_type: 0, coupon_type_list: kinds } })
  // The dashboard below still shows the store without its deposit.
  const release = server.hold('app/mch/ownIndex')
  await app.button('进入店铺').tap()
  await app.button('优惠券').tap()
  release()

  await app.button(/请选择优惠券类型/).tap()
  await pick(app)
  await app.field('请输入优惠券名称').fill('咖啡尝新券')
  await app.field('请输入发行的优惠券数量').fill('50')
  await app.tab('已发行优惠券').tap()
  await app.card('北屿八五折券').waitFor()
  await app.back()
  await app.answer('继续填写')
  await app.tab(/^发行/).tap()
  await expect(app.field('请输入优惠券名称')).toHaveValue('咖啡尝新券')
  await app.field('请输入优惠券面值').fill('-12.')
  await app.field('请输入优惠券使用门槛').fill('0')
  await app.button('指定商品').tap()
  await app.button(/选择商品/).tap()
  await tick(app, '挂耳咖啡').tap()
  await app.top.getByRole('searchbox').fill('冷萃')
  await app.button('搜索').tap()
  await expect(tick(app, '挂耳咖啡')).toHaveCount(0)
  await tick(app, '冷萃').tap()
  await app.button('确认').tap()
  await app.button(/开始时间/).tap()
  await pick(app)
  await app.button(/过期时间/).tap()
  await app.top
    .locator('.van-popup--bottom:visible .van-picker-column')
    .first()
    .getByRole('button')
    .nth(2)
    .dispatchEvent('click')
  await pick(app)
  await expect(app.button(/过期时间/)).toContainText(' 23:59:59')
  await expect(app.field('请输入每人限领的数量')).toHaveValue('1')
  server.loseAnswer('app/coupon/add')
  await app.doubleTap(app.button('提交'))
  await expect(app.card('咖啡尝新券')).toContainText('￥12无门槛券')
  await expect(app.toast).toHaveText('操作成功')
  const coupon = server.shop.coupons[server.shop.coupons.length - 1]!
  expect([coupon.scope, server.sent('app/coupon/add').length]).toEqual([{ goodsIds: [26, 27] }, 1])
  await app.back()
  await app.expectStack(`${PAGES}/myStore`)

  await app.open('/pagesA/store/store?shop_id=5', { user: 'demo' })
  await app.card('￥12').filter({ hasText: '无门槛' }).getByRole('button').tap()
  await expect.poll(() => coupon.remaining).toBe(49)

  await app.open(`${PAGES}/coupon`, { user: 'merchant2' })
  await app.tab('已发行优惠券').tap()
  await press(app, '咖啡尝新券', '领取记录')
  await expect(app.cards).toHaveText([/林知行.*领取1张/])
  await app.back()
  await press(app, '咖啡尝新券', '删除')
  await app.answer('确认')
  await expect(app.cards).toHaveText([/北屿八五折券/])
})

test('a coupon taken through its picker and saved untouched keeps its kind, scope and limit', async ({
  app,
  server,
}) => {
  // The gateway puts a new record in the place of an edited one.
  const both = () => server.shop.coupons.filter(({ id }) => id === 60 || id === 61)
  for (const coupon of both()) coupon.limitPerUser = 3
  const edited = () => both().map(({ benefit, scope, limitPerUser }) => ({ benefit, scope, limitPerUser }))
  const before = structuredClone(edited())
  await app.open(`${PAGES}/coupon`, { user: 'merchant' })
  await app.tab('已发行优惠券').tap()
  const relent = server.answer('app/coupon/modify_page', { code: 109, message: '系统繁忙' })
  await press(app, '岩茶普洱专享券', '编辑')
  await app.button('重新加载').waitFor()
  await expect(app.button('提交')).toHaveCount(0)
  relent()
  await app.button('重新加载').tap()

  // The kinds now come in another order, and the picker's page holds none of the coupon's goods.
  const kinds = [
    { name: '折扣券', value: 3 },
    { name: '满减券', value: 2 },
  ]
  server.answer('app/coupon/add_page', { code: 200, data: { limit_type: 0, coupon_type_list: kinds } })
  server.answer('app/coupon/product', { code: 200, data: [] })
  const release = server.hold('app/coupon/product')
  await app.button(/选择商品/).tap()
  await app.expectTop(`${PAGES}/choosePro`)
  await app.back()
  release()
  await app.button(/选择商品/).tap()
  await app.button('继续添加').waitFor()
  await expect(app.cards).toHaveText([/大红袍/, /普洱/])
  await app.back()
  // A colleague's change.
  both()[0]!.limitPerUser = before[0]!.limitPerUser = 5
  await app.button('提交').tap()

  await press(app, '花茶白茶八八折', '编辑')
  await app.field('请输入优惠券的使用说明').fill('仅限周末')
  await app.tab('已发行优惠券').tap()
  await app.answer('继续填写')
  await app.field('请输入优惠券的使用说明').fill('')
  await app.button(/选择分类/).tap()
  await app.button('茶酒饮品的子类').tap()
  await app.button('茶叶的子类').tap()
  await expect(app.top.getByRole('checkbox', { checked: true })).toHaveText(['花茶', '白茶'])
  await app.button('确认').tap()
  await app.button('提交').tap()
  await expect(app.card('开业纪念券')).toContainText('已过期')
  expect([server.sent('app/coupon/modify').length, edited()]).toEqual([2, before])
})

test('two SKUs of one product are filtered for, registered and go into review', async ({ app, server }) => {
  await app.open(`${PAGES}/platform_activities`, { user: 'merchant' })
  await press(app, '企业福利团购周', '参与报名')
  await app.button('设置活动商品').tap()
  await expect(app.toast).toHaveText('活动报名时间还未开始')
  await app.back()
  await press(app, '新春年货拼团节', '参与报名')
  await app.button('设置活动商品').tap()

  await app.button('子类').tap()
  await expect(app.toast).toHaveText('请先选择分类')
  await app.button('品牌').tap()
  await app.button('青岚').tap()
  await app.button('分类').tap()
  await app.button('茶酒饮品').tap()
  await app.button('更多').tap()
  await app.field('输入商品的名称').fill('正山小种')
  await app.button('确认').tap()
  await expect(tick(app, '规格')).toHaveText([/单罐/, /双罐/])
  expect(server.sent('app/platform_activities/listdetail').pop()).toMatchObject({
    cid: '1',
    brand_id: '',
    product_title: '正山小种',
  })
  await tick(app, '全选').tap()
  server.expireSessions()
  await app.leaveFor(5 * MINUTE)
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app, 'merchant')
  await app.expectTop(`${PAGES}/activities_add`)
  await settle(app, server)
  await app.button('拼团设置').tap()

  await app.field('请输入活动库存').last().fill('9999')
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('活动库存不能大于总库存')
  await app.field('请输入活动库存').last().fill('20')
  await expect(app.card('单罐')).toContainText(/活动价：￥\d+\.\d\d（成本价的8折）/)
  server.loseAnswer('app/platform_activities/add_pt_pro')
  await app.doubleTap(app.button('提交'))
  await app.expectTop(`${PAGES}/activities_pro`, { id: '1', type: 'pt' })
  await app.tab('待审核商品').tap()
  await expect(app.cards).toHaveText([/单罐.*库存： 8审核中/, /双罐.*库存： 20审核中/])
  expect(server.sent('app/platform_activities/add_pt_pro')).toHaveLength(1)
})

test('after a refusal the goods of a campaign show what is left of them', async ({ app, server }) => {
  const { goods, campaignEntries } = server.shop
  const sell = (left: number) => goods.forEach(({ skus }) => skus.forEach((sku) => (sku.stock = left)))
  const share = app.field('请输入活动库存')
  await app.open(`${PAGES}/activities_add?id=1&type=pt&platform_activities_id=1`, { user: 'merchant' })
  await tick(app, '单罐').first().tap()
  await tick(app, '双罐').first().tap()
  await app.button('拼团设置').tap()
  await share.first().fill('9')
  sell(7)
  // A colleague registers the other one.
  const taken = goods.find(({ id }) => id === 2)!.skus[1]!
  campaignEntries.push({ ...campaignEntries[0]!, id: 99, campaignId: 1, skuId: taken.id })
  await app.button('提交').tap()
  await expect(app.cards).toHaveText([/单罐.*库存： 7/])
  await expect(share).toHaveValue('9')

  await app.go(`${PAGES}/activities_pro?id=2&type=ms&tab=1`)
  await press(app, '审核失败：活动库存过少', '编辑')
  await share.fill('6')
  sell(5)
  await app.button('提交').tap()
  await expect(app.top).toContainText('当前商品总库存量：5')
  await expect(share).toHaveValue('6')
})

test('registered goods are topped up once, edited, withdrawn and deleted', async ({ app, server }) => {
  await app.open(`${PAGES}/activities_pro?id=2&type=ms`, { user: 'merchant' })
  server.loseAnswer('app/platform_activities/add_num')
  await app.button('追加库存').tap()
  await app.field('请输入追加的库存数量').fill('5')
  await app.answer('确认')
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await expect(app.card('正山小种')).toContainText('库存： 15')
  await expect(app.dialog).toHaveCount(0)
  await app.button('追加库存').tap()
  await expect(app.field('请输入追加的库存数量')).toHaveValue('')
  await app.answer('取消')

  await app.tab('待审核商品').tap()
  await press(app, '审核失败：活动库存过少', '编辑')
  await app.field('请输入活动库存').fill('20')
  const relent = server.loseAnswer('app/platform_activities/modify_pro')
  await app.button('提交').tap()
  await expect(app.card('茉莉花茶')).toContainText('库存： 20审核中')
  relent()
  await press(app, '茉莉花茶', '撤销')
  await press(app, '茉莉花茶', '删除')
  await expect(app.cards).toHaveText([/大红袍/, /普洱/])
})
