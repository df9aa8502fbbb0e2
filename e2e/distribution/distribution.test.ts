import { money } from '../../gateway/handlers'
import { balancesOf } from '../../gateway/rules/distribution'
import { settle } from '../everywhere/checks'
import { expect, test } from '../harness'
import { submitOrder } from '../harness/paying'
import { signIn } from '../harness/signIn'

const AT = '/pagesA/distribution'
const CENTRE = `${AT}/distribution_center`
const FORM = `${AT}/distribution_form`
const APPLY = `${AT}/apply_distribution`
const WITHDRAW = 'app/commcenter/withdrawals'
const INFO = 'app/commcenter/into_withdrawals'
const DEMO = { user: 'demo' }

test('a friend buys by a shared link; the distributor finds the order and withdraws', async ({ app, server }) => {
  server.verifyRealName('suwanqing')
  const link = 'pages=goodsDetailed&productId=6&isfx=true&isDistribution=true&fatherId=user1001&fx_id=6'
  await app.open(`/pages/index/share?${link}`, { user: 'suwanqing' })
  await app.button('立即购买').tap()
  await app.button('单瓶').tap()
  await app.button('确认').tap()
  await submitOrder(app, '微信支付')
  await app.answerPayment()
  await app.expectTop('/pagesE/pay/payResult')
  const { sNo } = server.shop.orders.slice(-1)[0]!

  const before = balancesOf(server.shop, 1).available
  await app.open(CENTRE, DEMO)
  await app.button(/累计分销订单/).tap()
  const row = app.top.locator('article', { hasText: sNo })
  await expect(row).toContainText(/苏晚晴.*待结算.*订单奖赏: ￥12.00/)
  await row.tap()
  await expect(app.top).toContainText(/等待平台核算.*直推分佣\s*￥12.00\s*间推分佣\s*￥0.00/)
  await app.back()
  await app.back()

  await app.button('去提现').tap()
  const amount = app.top.getByLabel('提现金额')
  await amount.fill('99999')
  for (let tap = 0; tap < 2; tap++) {
    await app.button('提现').tap()
    await expect(app.toast).toHaveText('提现金额不能大于总金额，请重新输入!')
  }
  await amount.fill('100')
  await app.doubleTap(app.button('获取验证码'))
  const code = await server.smsCode(server.user().mobile)
  await app.button(/^\d+s 后再次获取/).waitFor()
  await app.field('请输入手机验证码').fill(code)
  await app.doubleTap(app.button('提现'))
  await expect(app.top).toContainText('提现申请审核中')
  expect(server.sent(WITHDRAW)).toMatchObject([{ amoney: '100', code }])
  expect(server.sent('app/user/secret_key').map((fields) => 'access_id' in fields)).toEqual([false])

  await app.back()
  await expect(amount).toHaveValue('')
  await expect(app.top).toContainText(`当前待提现佣金总额¥${money(before - 10_000)}元`)
  await app.button('提现明细').tap()
  await expect(app.top.locator('article').first()).toContainText(/待审核.*手续费：￥5.00\s*￥100.00/)
})

test('a withdrawal without an answer is neither called refused nor sent again', async ({ app, server }) => {
  server.loseAnswer(WITHDRAW)
  await app.open(FORM, DEMO)
  await app.top.getByLabel('提现金额').fill('20')
  await app.button('提现').tap()
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await expect(app.top.getByLabel('提现金额')).toHaveValue('')
  expect(server.sent(WITHDRAW)).toHaveLength(1)
})

test("a withdrawal's result leads back to the centre where it began", async ({ app }) => {
  for (const way of ['返回', '完成']) {
    await app.open(CENTRE, DEMO)
    await app.go(FORM)
    await app.go(`${AT}/distribution_result?txId=1`)
    await app.button('完成').waitFor()
    await app.button(way).tap()
    await app.expectStack(CENTRE)
  }
})

test('a balance that could not be renewed after a withdrawal says so, until it is', async ({ app, server }) => {
  await app.open(CENTRE, DEMO)
  await app.button('去提现').tap()
  await app.top.getByLabel('提现金额').fill('20')
  server.loseAnswer(WITHDRAW)
  server.answer(INFO, { code: 109, message: '系统繁忙' })
  await app.button('提现').tap()
  await expect(app.top.getByLabel('提现金额')).toHaveValue('')
  await app.button('余额刷新失败 重新加载').waitFor()
  server.answer(INFO, { code: 200, data: { money: '7.00', mobile: '13800138000' } })
  await app.button('余额刷新失败 重新加载').tap()
  await expect(app.top).toContainText('当前待提现佣金总额¥7.00元')
  await expect(app.top).not.toContainText('余额刷新失败')

  server.cut('app/commcenter/index')
  await app.back()
  await app.button('余额刷新失败 重新加载').waitFor()
})

test('after a moment offline, what was not sent stays typed and goes out with the next tap', async ({
  app,
  server,
}) => {
  await app.open(FORM, DEMO)
  const amount = app.top.getByLabel('提现金额')
  const restore = server.cut()
  await amount.fill('20')
  await app.button('提现').tap()
  await expect(amount).toHaveValue('')
  restore()

  await amount.fill('30')
  await app.button('提现').tap()
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await expect(app.button('提现')).toBeEnabled()
  await expect(amount).toHaveValue('30')
  const sent = server.sent(WITHDRAW).length
  const looks = server.sent(INFO).length
  await app.button('提现').tap()
  await expect.poll(() => server.sent(WITHDRAW).slice(sent)).toMatchObject([{ amoney: '30' }])

  // One before it, and one after its refusal: late, that one would bring the new fee before the tap.
  await expect.poll(() => server.sent(INFO).length).toBe(looks + 2)
  await settle(app, server)
  server.shop.distribution.terms.feeRate = 0.2
  await app.button('提现').tap()
  await expect(app.toast).toHaveText('提现手续费已变为20%，请确认后再提现')
  expect(server.sent(WITHDRAW)).toHaveLength(sent + 1)
})

test('a code leads a visitor through the sign-in to one application', async ({ app, server }) => {
  await app.open(`${AT}/fxProduct?scene=demo`)
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app, 'xuxiaoman')
  await app.expectStack(APPLY)
  await expect(app.field('请填写推荐号')).toHaveValue('1001')
  await expect(app.field('请填写推荐号')).not.toBeEditable()
  await app.field('请填写姓名').fill('许小满')
  await app.button('提交申请').tap()
  await expect(app.toast).toHaveText('请勾选分销员申请协议')
  await app.top.getByRole('checkbox').tap()
  await app.doubleTap(app.button('提交申请'))
  await app.expectTop('/pages/tabBar/my')
  expect(server.sent('plugin.distribution.applyBuilderLevel')).toMatchObject([{ name: '许小满', userId: '1001' }])

  await app.open(`${AT}/fxProduct?scene=demo`, DEMO)
  await app.expectStack(CENTRE)
  await app.open(`${AT}/fxProduct?scene=expired`, DEMO)
  await app.expectStack('/pages/tabBar/home')
})

test('the poster keeps the stored referrer, and is shared by a long press', async ({ app, server }) => {
  await app.open(CENTRE, { ...DEMO, storage: { fatherId: 'user1003' } })
  await app.button('我的推广码').tap()
  const poster = app.top.getByRole('img', { name: '推广海报' })
  await poster.dispatchEvent('contextmenu')
  await app.answer('拒绝相册权限')
  await expect(app.dialog.filter({ hasText: '请授予先图片保存到相册权限' })).toBeVisible()
  const path = 'pagesA/distribution/fxProduct?fatherId=user1001'
  expect(server.sent('app/getcode/index')).toMatchObject([{ app: 'index', m: 'product_share', path }])
  expect((await app.stored()).fatherId).toBe('user1003')
})

test('every list of goods opens the product with its offer', async ({ app, server }) => {
  const answer = { code: 200, data: { pro: [{ id: 60, p_id: 6, product_title: '山茶油', price: 12, fx_price: 1 }] } }
  server.answer('app/commproduct/listdetail', answer)
  server.answer('app/commproduct/getstart', answer)
  for (const route of [CENTRE, `${AT}/fxProduct`, `${AT}/fxPackageProduct`]) {
    await app.open(route, DEMO)
    await app.button('山茶油').tap()
    await app.expectTop('/pagesE/goods/goodsDetailed', { isDistribution: 'true', pro_id: '6', fx_id: '60' })
  }
})

test('what belongs to a former choice goes at once', async ({ app, server }) => {
  await app.open(`${AT}/distribution_order?cur=1`, DEMO)
  const stats = app.top.getByRole('region', { name: '统计' })
  await expect(stats).toContainText('￥')
  server.answer('app/commcenter/orderAndPersion', { code: 109, message: '系统繁忙' })
  await app.button('本月').tap()
  await expect(stats).toContainText('重新加载')
  await expect(stats).not.toContainText('￥')

  await app.open(`${AT}/fxRanking`, DEMO)
  await expect(app.top).toContainText('我的排名')
  server.answer('app/commcenter/getRanking', { code: 109, message: '系统繁忙' })
  await app.tab('本年').tap()
  await expect(app.button('重新加载')).toBeVisible()
  await expect(app.top).not.toContainText('我的排名')

  await app.open(`${AT}/distribution_team`, DEMO)
  const member = (name: string) => app.top.locator('article', { hasText: name })
  const release = server.hold('app/commcenter/mygroup', ({ uid }) => uid === 'user1601')
  await member('陈望舒').getByRole('button').tap()
  await member('何清和').getByRole('button').tap()
  await expect(member('何清和')).toContainText('石立言')
  await app.receiveLate(release, /user1601/)
  await expect(app.top).not.toContainText('范云舒')
})

test('code 103 ends every list, and is no failure', async ({ app, server }) => {
  await app.open(`${AT}/distribution_flow`, { user: 'newagent' })
  await expect(app.top).toContainText('您还没有相关记录~')
  for (const [page, operation] of [
    ['distribution_team', 'app/commcenter/mygroup'],
    ['distribution_order', 'app/commcenter/promote_order'],
    ['fxProduct', 'app/commproduct/listdetail'],
  ] as const) {
    server.answer(operation, { code: 103, message: '没有更多数据' })
    await app.open(`${AT}/${page}`, DEMO)
    await expect(app.top.locator('.van-empty')).toBeVisible()
    await expect(app.button('重新加载')).toHaveCount(0)
    await expect(app.toast).toHaveCount(0)
  }
  await app.open(`${AT}/distribution_flow`, DEMO)
  await expect(async () => {
    await app.scrollToEnd()
    await expect(app.top).toContainText('没有更多啦', { timeout: 500 })
  }).toPass()
})

test('a code that was scanned without a connection lands on "重新加载"', async ({ app, server }) => {
  const reconnect = server.cut()
  await app.open(`${AT}/fxProduct?scene=demo`, { user: 'xuxiaoman' })
  await app.button('重新加载').waitFor()
  await expect.poll(() => server.sent('app/commcenter/index').length).toBeGreaterThan(0)
  reconnect()
  await app.button('重新加载').tap()
  await app.expectTop(APPLY, { fatherId: 'user1001' })
})

test('a scanned code can be followed again when only its own requests fail', async ({ app, server }) => {
  const renew = server.answer('app/getcode/getCodeParameter', 'Bad Gateway')
  await app.open(`${AT}/fxProduct?scene=demo`, { user: 'xuxiaoman' })
  await app.button('扫码内容加载失败 重新加载').waitFor()
  await expect(app.cards.first()).toBeVisible()
  renew()
  await app.button('扫码内容加载失败 重新加载').tap()
  await app.expectTop(APPLY, { fatherId: 'user1001' })
})

test('a visitor who signs in finds the poster, and both tabs of the orders', async ({ app }) => {
  await app.open(`${AT}/distribution_share?fatherId=user1001`)
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app, 'demo')
  await expect(app.top.getByRole('img', { name: '推广海报' })).toBeVisible()

  await app.open(`${AT}/distribution_order?cur=0`)
  await app.gate.waitFor()
  await app.go('/pagesE/login/login?landing_code=1')
  await signIn(app, 'demo')
  await expect(app.top).toContainText(/待结算奖赏.*订单编号/)
  await app.tab('分销下线').dispatchEvent('click')
  await expect(app.top).toContainText('加入时间')
})

test('without a bound phone the form leads to binding one', async ({ app, server }) => {
  server.answer(INFO, { code: 200, data: { money: 50, mobile: '' } })
  await app.open(FORM, DEMO)
  await app.dialog.filter({ hasText: '请先绑定手机号再提现！' }).getByRole('button', { name: '确认' }).tap()
  await app.expectTop('/pagesB/setUp/changePhone', { withdrawalNoPhone: 'true' })
})

test('a late answer for a former grade or level changes no rows', async ({ app, server }) => {
  const rows = app.top.locator('article')
  async function overtake(operation: 'app/commcenter/mygroupNew' | 'app/commproduct/getstart', field: string) {
    const choice = (name: string) =>
      app
        .button(new RegExp(`^${name}（`))
        .or(app.top.getByRole('tab', { name }))
        .first()
    await rows.first().waitFor()
    const release = server.hold(operation, (fields) => fields[field] === '2')
    await choice('银牌').tap()
    await expect(rows).toHaveCount(0)
    await choice('金牌').tap()
    await rows.first().waitFor()
    const chosen = await rows.allInnerTexts()
    await app.receiveLate(release, new RegExp(`${field}=2`))
    await app.scrollToEnd()
    expect(await rows.allInnerTexts()).toEqual(chosen)
  }
  await app.open(`${AT}/distribution_order?cur=1`, DEMO)
  await overtake('app/commcenter/mygroupNew', 'gradeId')
  await app.open(`${AT}/fxPackageProduct`, DEMO)
  await overtake('app/commproduct/getstart', 'distributor_id')
})

test('a code is not lost when the sign-in turns out to have expired', async ({ app, server }) => {
  const GOODS = 'app/commproduct/listdetail'
  const renew = server.answer(GOODS, { code: 203, message: '请先登录' })
  const release = server.hold(GOODS)
  await app.open(`${AT}/fxProduct?scene=demo`)
  await app.gate.waitFor()
  await expect.poll(() => server.sent('app/commcenter/index').length).toBe(1)
  release()
  await app.top.locator('.van-empty').waitFor()
  renew()
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app, 'xuxiaoman')
  await app.expectStack(APPLY)
})
