import { placeOrder } from '../../gateway/rules/orders'
import { contextOf, productOf, userOf } from '../../gateway/testing'
import { expect, SAMPLES, test, type App, type Server } from '../harness'
import { keypad, submitOrder, typePassword } from '../harness/paying'

const CHECKOUT = '/pagesE/pay/orderDetailsr'
const PAYMENT = '/pagesE/order/order_payment'
const RESULT = '/pagesE/pay/payResult'
const SETTLE = 'app/order/SettlementNew'
const CREATE = 'app/order/payment'
const IDENTITY = { name: '林知行', idNo: '11010519491231002X' }

const direct = (goodsId: number, more = '') => `${CHECKOUT}?product=${encodeURIComponent(productOf(goodsId))}${more}`
const answer = (app: App, name: string) => app.dialog.getByRole('button', { name, exact: true }).tap()

function createdOrder({ shop }: Server) {
  return shop.orders.reduce((latest, order) => (order.id > latest.id ? order : latest))
}

async function buy(app: App, server: Server, goodsId: number, more = '') {
  userOf(server.shop, 'demo').identity = IDENTITY
  await app.open(direct(goodsId, more), { user: 'demo' })
  await expect(app.button('立即支付')).toBeEnabled()
}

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

test('the bar asks for a phone, tells of the tax limit, and waits for a price', async ({ app, server }) => {
  await buy(app, server, SAMPLES.overTaxLimit)
  await expect(app.top).toContainText('进口税（含运费税款）价格已含税')
  await app.store({ user_phone: '' })
  await submitOrder(app)
  await expect(app.toast).toHaveText('您还未绑定手机号')
  await expect(app.button('允许')).toBeVisible()
  await app.back()
  await app.store({ user_phone: userOf(server.shop, 'demo').mobile })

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
  await answer(app, '已知悉')
  await expect(app.toast).toHaveText('微信支付维护中')
  await app.button(/^平台优惠/).tap()
  await expect(app.toast).toHaveText('订单已生成，优惠/满减不可变更')

  await app.store({ user_phone: '' })
  await submitOrder(app)
  await app.button('允许').tap()
  await app.expectTop('/pagesB/setUp/bindPhone')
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
  await answer(app, '支付成功')
  await app.expectTop(RESULT)
  expect(server.sent(SETTLE).pop()).toMatchObject({ product_type: 'VI', cart_id: '', coupon_id: '0' })
})

test('an earlier order: no button without it, a new password is seen, the keypad yields to back', async ({
  app,
  server,
}) => {
  userOf(server.shop, 'demo').identity = IDENTITY
  const order = placeOrder({ product: productOf(SAMPLES.oneSku) }, contextOf(server.shop, 'demo'))
  userOf(server.shop, 'demo').paymentPassword = ''
  const reconnect = server.cut('app/order/order_details')
  await app.open(`${PAYMENT}?order_id=${order.id}`, { user: 'demo' })
  await expect(app.button('重新加载')).toBeVisible()
  await expect(app.button('立即支付')).toBeHidden()
  reconnect()
  await app.button('重新加载').tap()

  await submitOrder(app, '余额支付')
  await answer(app, '确认')
  await app.expectTop('/pagesB/setUp/payment')
  userOf(server.shop, 'demo').paymentPassword = '123456'
  await app.back()

  await submitOrder(app)
  await typePassword(app, '12345')
  await app.back()
  await expect(app.dialog).toContainText('支付失败,查看订单详情')
  await answer(app, '取消')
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
