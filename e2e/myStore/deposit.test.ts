import { userOf } from '../../gateway/testing'
import { expect, test, type App } from '../harness'
import { keypad, submitOrder, typePassword } from '../harness/paying'
import { PAGES } from './steps'

const PAYMENT = 'mch/promise/payment'

async function openPayment(app: App) {
  await app.open('/pagesC/bond/payText', { user: 'merchant2' })
  await app.button('交纳保证金').tap()
}

test('a lost answer pays nothing more until the store says whether it is paid', async ({ app, server }) => {
  const owner = userOf(server.shop, 'merchant2')
  const rest = owner.balance - server.shop.mall.storeDeposit
  await openPayment(app)
  server.loseAnswer(PAYMENT)
  const reconnect = server.cut('app/mch/ownIndex')
  await submitOrder(app)
  await typePassword(app, '123456')
  await expect(app.toast).toHaveText('支付结果确认中，请稍后查看')

  reconnect()
  await submitOrder(app)
  await app.expectTop('/pagesC/bond/success', { str: 'true' })
  expect(server.sent(PAYMENT)).toMatchObject([{ mch_id: '5', money: '1000', payType: 'wallet_pay', pwd: '123456' }])
  expect(owner.balance).toBe(rest)
})

test('a payment password and money that came meanwhile are seen, with step and way kept', async ({ app, server }) => {
  const owner = userOf(server.shop, 'merchant2')
  Object.assign(owner, { paymentPassword: '', balance: server.shop.mall.storeDeposit - 1 })
  await openPayment(app)
  await submitOrder(app)
  await app.answer('确认')
  await app.expectTop('/pagesB/setUp/payment')

  owner.paymentPassword = '123456'
  await app.back()
  await expect.poll(() => server.sent('mch/promise/index')).toHaveLength(2)
  owner.balance += 1
  await submitOrder(app)
  await expect(app.toast).toHaveText('余额不足以支付保证金')
  await submitOrder(app)
  await expect(keypad(app)).toBeVisible()
})

test('without the balance the first offered way pays, and a cancelled sheet shows no result', async ({
  app,
  server,
}) => {
  Object.assign(server.shop.mall.payment, { wallet_pay: '0', app_wechat: '0' })
  await openPayment(app)
  await submitOrder(app)
  await app.page.getByRole('button', { name: /取消/ }).click()
  await expect(app.dialog).toContainText('支付失败,查看订单详情')
  await app.expectStack('/pagesC/bond/payText')
  expect(server.sent(PAYMENT)).toMatchObject([{ payType: 'alipay', pwd: '' }])
})

for (const outcome of ['paid', 'paidWithoutResult'] as const)
  test(`a sheet that ends as ${outcome} leads to the pay result`, async ({ app, server }) => {
    Object.assign(server.shop.mall.payment, { wallet_pay: '0' })
    await openPayment(app)
    await submitOrder(app)
    await app.answerPayment(outcome)
    await app.expectStack('/pagesE/pay/payResult')
    expect(server.sent(PAYMENT)).toMatchObject([{ payType: 'app_wechat', pwd: '' }])
  })

test("a proxy's page in answer to the refund is no refusal", async ({ app, server }) => {
  await app.open('/pagesC/bond/index', { user: 'merchant' })
  server.intercept('mch/promise/returnPromisePrice', () => new Response('<h1>Busy</h1>'))
  await app.button('退还保证金').tap()
  await app.answer('确认')
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await expect.poll(() => server.sent('mch/promise/promiseManage')).toHaveLength(2)
  await expect(app.dialog).toHaveCount(0)
})

test('a refund whose answer was lost is known by the deposit that is gone', async ({ app, server }) => {
  await app.open('/pagesC/bond/index', { user: 'merchant' })
  server.loseAnswer('mch/promise/returnPromisePrice')
  await app.button('退还保证金').tap()
  await app.answer('确认')
  await expect(app.top.getByText('退还保证金申请提交成功')).toBeVisible()
  expect(server.sent('mch/promise/returnPromisePrice')).toHaveLength(1)
})

test('a reclaimed deposit goes to the wallet and closes the gate again', async ({ app, server }) => {
  const owner = userOf(server.shop, 'merchant')
  const expected = owner.balance + server.shop.mall.storeDeposit
  await app.open(`${PAGES}/myStore`, { user: 'merchant' })
  await app.button('保证金管理').tap()
  const relent = server.answer('mch/promise/returnPromisePrice', { code: 109, message: '还有未结订单' })
  await app.button('退还保证金').tap()
  await app.answer('确认')
  // Said once: the toast with the same words is only read aloud.
  await expect(app.dialog.filter({ hasText: '还有未结订单' })).toBeVisible()
  await expect(app.page.getByRole('status')).toHaveCSS('opacity', '0')
  await app.dialog.filter({ hasText: '还有未结订单' }).getByRole('button', { name: '知道了' }).click()

  relent()
  await app.button('退还保证金').tap()
  await app.answer('确认')
  await expect(app.top.getByText('退还保证金申请提交成功')).toBeVisible()
  expect(owner.balance).toBe(expected)

  await app.button('进入店铺').tap()
  for (const name of ['扫码核销', /账户金额/, '保证金管理']) {
    await app.button(name).tap()
    await app.dialog.filter({ hasText: '您尚未交纳保证金' }).getByRole('button', { name: '取消' }).click()
  }
  await app.expectStack(`${PAGES}/myStore`)
})
