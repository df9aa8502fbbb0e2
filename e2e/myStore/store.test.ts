import { settle } from '../everywhere/checks'
import { expect, MINUTE, SAMPLES, test } from '../harness'
import { submitOrder } from '../harness/paying'
import { pickFiles } from '../harness/pictures'
import { productOf } from '../../gateway/testing'
import { PAGES, pick, tick } from './steps'

test('the dashboard: refused at first, then with figures that a later refusal leaves standing', async ({
  app,
  server,
}) => {
  const relent = server.answer('app/mch/ownIndex', { code: 109, message: '店铺已被冻结' })
  await app.open(`${PAGES}/myStore`, { user: 'merchant' })
  await expect(app.top.locator('section')).toHaveText(/店铺已被冻结\s*返回/)

  relent()
  await app.go(`${PAGES}/myCha`)
  await expect(app.button(/账户金额（元）/)).toContainText((server.shop.stores[0]!.balance / 100).toFixed(2))
  await app.button('提现').tap()
  await app.expectTop('/pagesB/myWallet/putForward', { type: 'store' })
  await app.back()
  await app.back()
  await app.button(/访客数/).tap()

  await app.button('更多记录').first().tap()
  await expect(app.cards.first().getByRole('listitem')).toHaveCount(3)
  await app.scrollToEnd()
  await expect(app.cards).toHaveCount(14)
  await expect(app.top.locator('h2')).toHaveText([/今天/, /昨天/, /前天/, /更早/])
  expect(server.sent('app/mch/shop_customer').map(({ page }) => page)).toEqual(['0', '1'])

  server.answer('app/mch/ownIndex', { code: 109, message: '系统繁忙' })
  await app.back()
  await expect(app.toast).toHaveText('系统繁忙')
  await app.button(/待发货订单/).tap()
  await app.expectTop(`${PAGES}/myOrder`, { status: 'dfh' })
})

test('an application waits for the check of the name that it sends, and ends in review', async ({ app, server }) => {
  await app.open(`${PAGES}/myStore`, { user: 'demo' })
  await app.button('申请开店').tap()
  await app.button('提交申请').tap()
  await expect(app.toast).toHaveText('请勾选我已阅读协议')

  await app.field('请填写店铺名称').fill('知行书屋')
  await app.field('请填写店铺简介信息（50字以内）').fill('一间书店')
  await app.field('请填写店铺经营范围').fill('图书')
  await app.field('请填写真实姓名').fill('林知行')
  await app.field('请填写身份证号').fill('110105194912310021')
  await expect(app.toast).toHaveText('请输入正确的身份证号')
  await app.field('请填写联系电话').fill('13800138000')
  await app.button(/请选择所在地区/).tap()
  await pick(app)
  await app.field('请填写详细地址').fill('示例路3号')
  await pickFiles(app, '上传营业执照')
  await tick(app, '我已阅读并了解').tap()

  const release = server.hold('app/mch/verify_store_name')
  await app.field('请填写店铺名称').fill('青岚茶业')
  await app.button('提交申请').tap()
  release()
  await expect(app.toast).toHaveText('店铺名称不能为空')
  await expect(app.top.getByText('该店铺名已经存在，请重新填写')).toBeVisible()
  expect(server.sent('app/mch/apply')).toEqual([])

  await app.field('请填写店铺名称').fill('知行书屋')
  const relent = server.answer('app/mch/verify_store_name', { code: 109, message: '系统繁忙' })
  await app.button('提交申请').tap()
  await expect(app.toast).toHaveText('店铺名称不能为空')
  relent()
  const troubles = [server.loseAnswer('app/mch/apply'), server.cut('app/mch/ownIndex')]
  await app.button('提交申请').tap()
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await settle(app, server)
  for (const end of troubles) end()
  await app.field('请填写店铺名称').tap()
  await app.field('请填写详细地址').fill('示例路4号')
  await settle(app, server)
  await app.doubleTap(app.button('提交申请'))
  await app.expectStack(`${PAGES}/myStore`, `${PAGES}/applySuc`)
  expect(server.requests('app/mch/apply')).toMatchObject([
    {
      file: expect.anything(),
      fields: { m: 'apply', app: 'apply', name: '知行书屋', city_all: '北京市-北京市-西城区', shop_nature: '0' },
    },
  ])
  await app.back()
  await expect(app.top.getByRole('heading', { name: '审核中' })).toBeVisible()
})

test('the settings show what the server holds after each change, until the store is closed down', async ({
  app,
  server,
}) => {
  const store = server.shop.stores[4]!
  server.shop.orders = []
  await app.open(`${PAGES}/storeSetup`, { user: 'merchant2' })
  await app.button(/店铺名称/).tap()
  await app.answer('确认')
  await expect(app.toast).toHaveText('请输入店铺名称')
  await app.dialog.getByRole('textbox').fill('北屿烘焙')
  await app.answer('确认')
  await expect(app.button(/店铺名称/)).toContainText('北屿烘焙')
  const reconnect = server.cut()
  await app.button(/经营范围/).tap()
  await app.dialog.getByRole('textbox').fill('面包')
  await app.answer('确认')
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await settle(app, server)
  reconnect()
  await app.answer('确认')
  await expect(app.button(/经营范围/)).toContainText('面包')

  const relent = server.answer('app/mch/set_shop', { code: 109, message: '暂不能打烊' })
  await app.button(/营业状态/).tap()
  await pick(app, '打烊')
  await expect.poll(() => server.sent('app/mch/set_shop')[3]).toMatchObject({ shop_id: '5', is_open: '2' })
  await expect(app.toast).toHaveText('暂不能打烊')
  await expect(app.button(/营业状态/)).toHaveText(/营业状态\s*营业$/)
  relent()

  await pickFiles(app, /头像设置/)
  await expect(app.top.locator('.logo img')).toHaveAttribute('src', /kept/)

  await app.button(/联系地址/).tap()
  await app.field('请填写详细地址').fill('A&B座 100%号')
  await app.button('保存').tap()
  await expect(app.button(/联系地址/)).toContainText('福建省-厦门市-思明区A&B座 100%号')

  store.balance = 100
  await app.button('店铺注销').tap()
  await expect(app.dialog).toContainText('您的店铺拥有可提现余额')
  await app.answer('取消')
  store.balance = 0
  await app.button('店铺注销').tap()
  await expect(app.dialog.filter({ hasText: '是否确认注销？' })).toBeVisible()
  server.loseAnswer('app/mch/cancellation_shop')
  await app.doubleTap(app.dialog.getByRole('button', { name: '确认' }))
  await app.expectStack('/pages/tabBar/my')
  expect([store.ownerId, server.sent('app/mch/cancellation_shop').length, (await app.stored()).shop_id]).toEqual([
    null,
    1,
    undefined,
  ])
})

test('a change of the settings writes over nothing that it has not seen', async ({ app, server }) => {
  const store = server.shop.stores[0]!
  const status = app.button(/营业状态/)
  await app.open(`${PAGES}/storeSetup`, { user: 'merchant' })
  await status.waitFor()
  await app.button(/店铺信息/).tap()
  await app.dialog.getByRole('textbox').fill('新介绍')
  store.slogan = '同事的新介绍'
  await app.answer('确认')
  await expect(app.toast).toHaveText('店铺设置有变动，请核对后重新提交')
  expect(store.slogan).toBe('同事的新介绍')
  await app.answer('确认')
  await expect(app.button(/店铺信息/)).toHaveText(/信息\s*新介绍$/)

  await app.button(/联系地址/).tap()
  await app.field('请填写详细地址').fill('新址1号')
  store.address.street = '新址2号'
  await app.button('保存').tap()
  await expect(app.toast).toHaveText('联系地址有变动，请核对后重新提交')
  expect(store.address.street).toBe('新址2号')
  await app.button('保存').tap()
  await expect(app.button(/联系地址/)).toContainText('新址1号')

  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  let seen: unknown
  const end = server.intercept('app/mch/into_set_shop', async (_request, usual) => {
    seen = await usual()
    await released
    return seen as object
  })
  await app.leaveFor(5 * MINUTE)
  await expect.poll(() => seen).toBeDefined()
  end()
  await status.tap()
  await pick(app, '打烊')
  await expect(status).toHaveText(/打烊$/)
  await app.receiveLate(release, /into_set_shop/)
  await expect(status).toHaveText(/打烊$/)
})

for (const [page, button, ...refused] of [
  ['addStore?edit=true&id=1', '保存', 'app/mch/edit_store_page'],
  ['freight_add?type=edit&id=4', '删除模板', 'app/mch/freight_del', 'app/mch/freight_modify_show'],
  ['addStock?p_id=2', '保存', 'app/mch/up_stock', 'app/mch/up_stock_page'],
  ['uploadPro?pageStatus=editor&p_id=85', '提交审核', 'app/mch/modify'],
] as const)
  test(`${page} lets go of what a colleague has deleted, and of nothing typed`, async ({ app, server }) => {
    await app.open(`${PAGES}/${page}`, { user: 'merchant' })
    const field = app.top.locator('input:not([readonly])').first()
    await field.fill('3')
    const relent = refused.map((operation) => server.answer(operation, { code: 109, message: '记录不存在' }))
    await app.button(button).tap()
    if (button === '删除模板') await app.answer('确认')
    await expect(app.button(button)).toBeHidden()
    if (!page.startsWith('addStock')) {
      await app.back()
      await app.answer('继续填写')
    }
    relent.forEach((end) => end())
    await app.button('重新加载').tap()
    await expect(field).toHaveValue('3')
  })

test('pickup stores are added once, edited only with their record, and deleted', async ({ app, server }) => {
  await app.open(`${PAGES}/storeList?status_class=1`, { user: 'merchant2' })
  await app.button('添加线下门店').tap()
  await app.field('请输入门店名称').fill('沙坡尾店')
  await app.field('请输入联系电话').fill('0592-0000001')
  await app.button('保存').tap()
  await expect(app.toast).toHaveText('请设置门店营业时间！')
  await app.button(/请输入营业时间/).tap()
  await pick(app, '09时', '至 18时')
  await app.button(/省\/市\/区/).tap()
  await pick(app)
  await tick(app, '设为默认门店').tap()
  server.loseAnswer('app/mch/add_store')
  await app.doubleTap(app.button('保存'))
  await expect(app.toast).toHaveText('操作成功')
  await expect(app.cards).toHaveText([/沙坡尾店\s*默认.*地址：北京市北京市西城区营业时间 09:00~18:00/])

  const relent = server.answer('app/mch/edit_store_page', { code: 109, message: '系统繁忙' })
  await app.button('编辑').tap()
  await app.button('重新加载').waitFor()
  await expect(app.button('保存')).toHaveCount(0)
  relent()
  await app.button('重新加载').tap()
  await expect(app.button(/营业时间/)).toContainText('09:00~18:00')
  const [place] = server.shop.pickupStores.slice(-1)
  place!.hours = '10:00~18:00'
  await app.field('请输入联系电话').fill('0592-0000002')
  await app.button('保存').tap()
  await expect(app.card('沙坡尾店')).toHaveText(/10:00~18:00.*0592-0000002/)
  await app.button('编辑').tap()
  await app.button('删除').tap()
  await expect(app.top.getByText('暂无门店')).toBeVisible()
})

test('the pickup store chosen from checkout is the one of the order', async ({ app, server }) => {
  server.shop.users[0]!.identity = { name: '林知行', idNo: '11010519491231002X' }
  await app.open(`/pagesE/pay/orderDetailsr?product=${encodeURIComponent(productOf(SAMPLES.pickup))}`, { user: 'demo' })
  await app.top.getByText(/自提/).first().tap()
  await app.top.getByText('示例路18号一层').tap()
  await expect(tick(app, '西湖店')).toBeChecked()
  await expect(app.card('西湖店')).not.toContainText('默认')
  await tick(app, '武夷山总店').tap()
  await expect(app.top.getByText(/示例路8号/)).toBeVisible()
  await app.expectStack('/pagesE/pay/orderDetailsr')

  const before = server.shop.orders.length
  await submitOrder(app, '余额支付')
  await expect.poll(() => server.shop.orders[before]?.pickup?.pickupStoreId).toBe(2)
})

test('after a lost answer, or once a colleague was faster, each page shows what is so', async ({ app, server }) => {
  const { shop } = server
  const press = (text: string, name: string) => app.card(text).getByRole('button', { name }).tap()
  await app.open(`${PAGES}/storeSetup`, { user: 'merchant' })
  server.loseAnswer('app/mch/set_shop')
  await app.button(/营业状态/).tap()
  await pick(app, '打烊')
  await settle(app, server)
  await expect(app.button(/营业状态/)).toHaveText(/打烊$/)

  await app.go(`${PAGES}/myPro`)
  await app.card('雨前龙井').waitFor()
  shop.goods.find(({ title }) => title.startsWith('雨前龙井'))!.status = 'deleted'
  await press('雨前龙井', '删除商品')
  await app.answer('确认')
  await expect(app.card('雨前龙井')).toHaveCount(0)

  await app.go(`${PAGES}/coupon`)
  await app.tab('已发行优惠券').tap()
  await app.card('开业纪念券').waitFor()
  shop.coupons = shop.coupons.filter(({ name }) => name !== '开业纪念券')
  await press('开业纪念券', '删除')
  await app.answer('确认')
  await expect(app.card('开业纪念券')).toHaveCount(0)
  await expect(app.dialog).toHaveCount(0)

  await app.go(`${PAGES}/activities_pro?id=2&type=ms`)
  await app.tab('待审核商品').tap()
  server.loseAnswer('app/platform_activities/modify_pro')
  await press('审核中', '撤销')
  await expect(app.card('审核中')).toHaveCount(0)

  await app.go(`${PAGES}/freight`)
  server.loseAnswer('app/mch/set_default')
  await press('节日礼盒', '设为默认')
  await expect(app.card('节日礼盒').getByRole('button', { name: '设为默认' })).toHaveCount(0)
})
