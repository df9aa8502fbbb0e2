import { STATUS } from '../../gateway/records/orders'
import { carts, findSku } from '../../gateway/rules/carts'
import { expect, productOf, SAMPLES, test, type App, type Server } from '../harness'
import { keypad, submitOrder, typePassword } from '../harness/paying'

const CHECKOUT = '/pagesE/pay/orderDetailsr'
const PAYMENT = '/pagesE/order/order_payment'
const RESULT = '/pagesE/pay/payResult'
const SETTLE = 'app/order/SettlementNew'
const CREATE = 'app/order/payment'

const yuan = (cents: number) => `￥${(cents / 100).toFixed(2)}`
const bar = (app: App) => app.top.locator('footer')
const direct = (goodsId: number, more = '') => `${CHECKOUT}?product=${encodeURIComponent(productOf(goodsId))}${more}`

function createdOrder({ shop }: Server) {
  return shop.orders.reduce((latest, order) => (order.id > latest.id ? order : latest))
}

async function buy(app: App, server: Server, goodsId: number, more = '') {
  server.verifyRealName()
  await app.open(direct(goodsId, more), { user: 'demo' })
  await expect(app.button('立即支付')).toBeEnabled()
}

test('two stores from the wallet, then a direct purchase that is paid later', async ({ app, server }) => {
  test.slow()
  const { shop } = server
  const demo = server.user()
  const stocks = () => [102, 201, 401].map((id) => findSku(shop, id).sku.stock)
  const before = { balance: demo.balance, stocks: stocks(), orders: shop.orders.length }
  server.intercept('app.certification.getIdenAuthentication', (_request, usual) =>
    demo.identity ? usual() : { code: 109, message: '未找到认证记录' },
  )

  await app.open('/pages/tabBar/shoppingCart', { user: 'demo' })
  for (const hasText of ['正山小种', '保温杯']) {
    await app.top.getByRole('listitem').filter({ hasText }).getByRole('checkbox').tap()
  }
  await app.button(/^结算/).tap()
  await app.expectTop(CHECKOUT)

  await submitOrder(app, '余额支付')
  await app.dialog.getByLabel('姓名').fill('林知行')
  await app.dialog.getByLabel('身份证号').fill(' 110105 19491231 002X')
  await app.answer('是')
  await expect.poll(() => demo.identity).toBeDefined()
  await expect(app.dialog).toBeHidden()

  await app.button(/同禾大厦/).tap()
  await app.top.getByText('林知远').tap()
  await app.back()
  await expect(app.button(/海景花园/)).toBeVisible()

  await app.button(/请选择店铺优惠/).tap()
  await app.top.locator('.van-picker:visible').getByText('确认').tap()
  await expect(app.button(/使用优惠券.*九折/)).toBeVisible()
  await app.top.locator('.card', { hasText: '正山小种' }).getByRole('textbox').fill('请开发票')

  await submitOrder(app)
  await typePassword(app, '000000')
  await expect(app.toast).toHaveText('您输入密码错误,请重新输入')
  const first = createdOrder(server)
  await expect(bar(app)).toContainText(`付款金额：${yuan(first.total)}`)
  await typePassword(app, '123456')
  await app.expectStack('/pages/tabBar/shoppingCart', RESULT)
  await expect(app.top).toContainText(`订单编号：${first.sNo}支付金额：${yuan(first.total)}`)
  expect(first).toMatchObject({ status: STATUS.toShip, consignee: { name: '林知远' } })
  expect(first.parts.find(({ storeId }) => storeId === 1)).toMatchObject({
    remarks: '请开发票',
    coupon: { couponId: 6 },
  })
  expect(carts(shop).lines.filter(({ skuId }) => skuId === 102 || skuId === 201)).toEqual([])

  await app.go(direct(SAMPLES.oneSku))
  await submitOrder(app, '支付宝支付')
  await app.answerPayment('cancelled')
  await app.answer('确认')
  await app.expectTop('/pagesE/order/myOrder', { status: '1' })
  const second = createdOrder(server)
  await app.go(`${PAYMENT}?order_id=${second.id}&ordertype=GM&type=XQ`)
  await expect(bar(app)).toContainText(yuan(second.total))
  await submitOrder(app)
  await app.answerPayment('paidWithoutResult')
  await app.expectTop(RESULT)
  await expect(app.top).toContainText(second.sNo)
  expect(server.sent('app/pay/wxv3')).toMatchObject([{ description: second.lines[0]?.title }])

  expect(second).toMatchObject({ status: STATUS.toShip, payments: [{ method: 'app_wechat', amount: second.total }] })
  expect([demo.balance, shop.orders.length]).toEqual([before.balance - first.total, before.orders + 2])
  expect(stocks().map((stock, at) => before.stocks[at]! - stock)).toEqual([2, 1, 1])
})

test('a pickup order is fixed once it exists, and a lost wallet answer is asked about', async ({ app, server }) => {
  await buy(app, server, SAMPLES.pickup)
  await app.top.getByRole('switch').tap()
  await expect(app.button(/示例路18号/)).toBeVisible()
  await expect(app.top).toContainText('运费自提')

  const allow = server.answer('app/pay/wxv3', { code: 109, message: '微信支付维护中' })
  await submitOrder(app)
  await expect(app.toast).toHaveText('微信支付维护中')
  allow()
  expect(server.sent(CREATE)).toMatchObject([{ shippingType: '2', shop_address_id: '1', pay_type: 'app_wechat' }])
  for (const [control, text] of [
    [app.button(/示例路18号/), '收货地址不可修改'],
    [app.top.getByRole('textbox'), '订单备注不可修改'],
    [app.top.getByRole('switch'), '收货地址不可修改'],
  ] as const) {
    await control.tap()
    await expect(app.toast).toHaveText(`订单已生成，${text}`)
  }
  await app.expectStack(CHECKOUT)

  server.loseAnswer('app/pay/wallet_pay')
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop(RESULT)
  expect([server.sent(CREATE).length, createdOrder(server).payments.length]).toEqual([1, 1])
})

test('a payment that the server learns of late is not taken again, nor its order cancelled', async ({
  app,
  server,
}) => {
  await buy(app, server, SAMPLES.oneSku)
  const arrive = server.postponeNotices()
  await submitOrder(app)
  await app.answerPayment('paidWithoutResult')
  await expect(app.loading).toContainText('正在确认支付结果')
  await expect(app.toast).toHaveText('支付结果确认中，请稍后查看')
  await app.expectTop('/pagesE/order/myOrder', { status: '1' })

  const order = createdOrder(server)
  const card = app.cards.first()
  await card.getByRole('button', { name: '立即付款' }).tap()
  await app.expectTop(PAYMENT)
  await submitOrder(app)
  await expect(app.dialog).toContainText('请勿重复支付')
  await app.answer('取消')
  await app.back()
  await card.getByRole('button', { name: '取消订单' }).tap()
  await expect(app.dialog).toContainText('该订单可能已支付')
  await app.answer('取消')

  await arrive()
  await card.getByRole('button', { name: '取消订单' }).tap()
  await expect(app.toast).toHaveText('订单已支付')
  expect(order).toMatchObject({ status: STATUS.toShip, payments: [{ amount: order.total }] })
  expect((await app.stored()).paymentDoubts).toEqual({})
})

test('the bar asks for a phone, tells of the tax limit, and waits for a price', async ({ app, server }) => {
  await buy(app, server, SAMPLES.overTaxLimit)
  await expect(app.top).toContainText('进口税（含运费税款）价格已含税')
  await app.store({ user_phone: '' })
  await submitOrder(app)
  await expect(app.toast).toHaveText('您还未绑定手机号')
  await expect(app.button('允许')).toBeVisible()
  await app.back()
  await app.store({ user_phone: server.user().mobile })

  await app.button(/^德国/).tap()
  await app.expectTop('/pagesE/goods/goodsDetailed', { toback: 'true', pro_id: String(SAMPLES.overTaxLimit) })
  const reconnect = server.cut(SETTLE)
  await app.back()
  await expect(app.button('立即支付')).toBeHidden()
  await expect(app.button('重新加载')).toBeVisible()
  reconnect()
  const release = server.hold(SETTLE)
  await app.button('重新加载').tap()
  await expect(app.button('立即支付')).toBeDisabled()
  release()

  await submitOrder(app)
  await expect(app.dialog).toContainText('已知悉')
  expect(server.sent(CREATE)).toEqual([])
  server.answer('app/pay/wxv3', { code: 109, message: '微信支付维护中' })
  await app.answer('已知悉')
  await expect(app.toast).toHaveText('微信支付维护中')
  await app.button(/^平台优惠/).tap()
  await expect(app.toast).toHaveText('订单已生成，优惠/满减不可变更')

  await app.store({ user_phone: '' })
  await submitOrder(app)
  await app.button('允许').tap()
  await app.expectTop('/pagesB/setUp/bindPhone')

  // An expired sign-in takes the stored phone with it.
  server.expireSessions()
  await app.back()
  await expect(app.gate).toBeVisible()
  await app.back()
  await submitOrder(app)
  await expect(app.gate).toBeVisible()
})

test('goods need an address unless they are virtual, and a gift stands under its store', async ({ app, server }) => {
  server.shop.addresses = []
  await buy(app, server, SAMPLES.gift)
  await expect(app.button(/^赠品/)).toBeVisible()
  await submitOrder(app)
  await expect(app.toast).toHaveText('请先设置收货地址')
  await app.button('手动添加地址').tap()
  await app.expectTop('/pagesE/address/addAddress', { state_addre: '1', addNum: '0' })

  await app.go(direct(SAMPLES.virtual, '&commodity_type=1'))
  await expect(app.button('立即支付')).toBeVisible()
  await expect(app.top).not.toContainText(/地址|运费/)
  await submitOrder(app)
  await app.answerPayment()
  await app.expectTop(RESULT)
  expect(server.sent(SETTLE).pop()).toMatchObject({ product_type: 'VI', cart_id: '', coupon_id: '0' })
})

test('an earlier order: no button without it, a new password is seen, the keypad yields to back', async ({
  app,
  server,
}) => {
  server.verifyRealName()
  const order = server.placeOrder(SAMPLES.oneSku)
  server.user().paymentPassword = ''
  const reconnect = server.cut('app/order/order_details')
  await app.open(`${PAYMENT}?order_id=${order.id}`, { user: 'demo' })
  await expect(app.button('重新加载')).toBeVisible()
  await expect(app.button('立即支付')).toBeHidden()
  reconnect()
  await app.button('重新加载').tap()

  await submitOrder(app, '余额支付')
  await app.answer('确认')
  await app.expectTop('/pagesB/setUp/payment')
  server.user().paymentPassword = '123456'
  await app.back()

  await submitOrder(app)
  await app.button('忘记密码').tap()
  await app.expectTop('/pagesB/setUp/paymentPassword')
  await app.back()
  await expect(keypad(app)).toBeHidden()
  await expect(app.dialog).toBeHidden()

  await submitOrder(app)
  await typePassword(app, '12345')
  await app.back()
  await expect(app.dialog).toContainText('支付失败,查看订单详情')
  await app.answer('取消')
  await submitOrder(app)
  await typePassword(app, '19')
  await keypad(app).getByRole('button', { name: '删除' }).tap()
  await typePassword(app, '23456')
  await app.expectTop(RESULT)
  expect(server.sent('app/pay/wallet_pay')).toMatchObject([{ order_id: String(order.id), parameter: 'order' }])
  expect([server.sent('app/user/payment_password').length, server.sent(CREATE)]).toEqual([1, []])
})

test('the result page leads on by the kind of order; the landing takes no token', async ({ app, server }) => {
  const payRes = JSON.stringify({ sNo: 'IN77', order_id: 7, total: 0, total_score: 300 })
  await app.open(`${RESULT}?is_jifen=true`, { user: 'demo', storage: { payRes } })
  await expect(app.top).toContainText('订单编号：IN77支付金额：300')
  await app.button('查看订单').tap()
  await app.expectTop('/pagesB/integral/exchange')

  await app.go(`${RESULT}?payment_money=12.5&sNo=MS88`)
  await expect(app.top).toContainText('订单编号：MS88支付金额：￥12.50')
  await app.button('查看订单').tap()
  await app.expectTop('/pagesB/seckill/seckill_my')

  await app.go('/pages/tabBar/payForApp?access_id=stranger&user_id=u9&sNo=GM1&pay_type=icbc-wx&total=1')
  await expect(app.top).toContainText('工银聚富通支付-微信支付')
  expect(JSON.stringify([await app.stored(), server.sent('*')])).not.toContain('stranger')
})
