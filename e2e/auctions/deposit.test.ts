import { callerOf } from '../../gateway/testing'
import { expect, MINUTE, test } from '../harness'
import { keypad, typePassword } from '../harness/paying'
import { AUCTIONS, bid, BIDDING, chooseWay, confirm, DETAIL, linkTo, pickAddress } from './auctions'

const GO_PAY = 'app/auction/go_pay'

test('a sheet pays once, whatever goes wrong on the way', async ({ app, server }) => {
  await app.open(linkTo(AUCTIONS.dear), { user: 'demo', storage: { chooseAddress: { id: 3, name: '林' } } })
  await chooseWay(app, '余额支付')
  await expect(app.toast).toHaveText('余额不足，请充值')
  await expect(app.radio('微信支付')).toBeChecked()

  const allow = server.answer(GO_PAY, { code: 400, message: '暂不可参拍' })
  await confirm(app).click()
  await expect(app.toast).toHaveText('暂不可参拍')
  expect(server.sent('app/pay/')).toEqual([])
  allow()

  await chooseWay(app, '微信支付')
  await app.doubleTap(confirm(app))
  await app.answerPayment('cancelled')
  await expect(app.page.getByText('支付失败')).toBeVisible()
  await confirm(app).click()

  await chooseWay(app, '微信支付')
  await confirm(app).click()
  await app.answerPayment('unpaidWithoutResult')
  await expect(app.toast).toHaveText('支付结果确认中，请稍后查看')
  await chooseWay(app, '支付宝')
  await confirm(app).click()
  await app.answer('继续支付')
  await app.answerPayment('paidWithoutResult')
  await app.expectTop(BIDDING, { mark: '1', detail_one: '1' })
  expect(server.sent(GO_PAY).map(({ type }) => type)).toEqual(['app_wechat', 'app_wechat', 'alipay'])
  expect(server.sent(GO_PAY)[2]).not.toHaveProperty('address_id')
})

test('a wallet payment without an answer is not repeated before the server has been asked', async ({ app, server }) => {
  await app.open(linkTo(AUCTIONS.noBids), { user: 'demo' })
  await pickAddress(app)
  await chooseWay(app, '余额支付')
  await confirm(app).click()
  server.loseAnswer(GO_PAY)
  const release = server.hold(GO_PAY)
  await typePassword(app, '123456')
  await expect.poll(() => server.sent(GO_PAY).length).toBe(1)
  const reconnect = server.cut('app/auction/detail')
  release()
  await expect(app.toast).toHaveText('支付结果确认中，请稍后查看')

  reconnect()
  await chooseWay(app, '微信支付')
  await confirm(app).click()
  await app.expectStack(BIDDING)
  expect(server.sent(GO_PAY)).toHaveLength(1)
})

test('a deposit paid under another page leads on only at the return', async ({ app, server }) => {
  const rules = '/pagesA/bidding/bidding_rule'
  await app.open(linkTo(AUCTIONS.noBids), { user: 'demo', storage: { chooseAddress: 1 } })
  await chooseWay(app, '余额支付')
  await confirm(app).click()
  const release = server.hold(GO_PAY)
  await typePassword(app, '123456')
  await app.go(rules)
  await app.expectStack(DETAIL, rules)
  release()
  await expect(app.toast).toHaveText('上交押金成功')
  await app.expectStack(DETAIL, rules)
  await app.back()
  await app.expectStack(BIDDING)
  expect(server.sent(GO_PAY)).toHaveLength(1)
})

test('the end of the auction waits for a payment, and is announced until the server has heard', async ({
  app,
  server,
}) => {
  const announce = 'app/auction/startAution'
  await app.open(linkTo(AUCTIONS.endingSoon), { user: 'demo', storage: { chooseAddress: 1 } })
  await chooseWay(app, '微信支付')
  await confirm(app).click()
  await app.dialog.waitFor()
  await app.passTime(10 * MINUTE)
  await app.page.waitForTimeout(2500)
  expect(server.sent(announce)).toEqual([])

  const reconnect = server.cut(announce)
  await app.answerPayment('cancelled')
  await confirm(app).click()
  await expect.poll(() => server.sent(announce).length).toBe(1)
  reconnect()
  await app.expectStack(BIDDING)
  expect(server.sent(announce)).toHaveLength(2)
})

test('a wallet answer that says neither yes nor no is asked about', async ({ app, server }) => {
  await app.open(linkTo(AUCTIONS.noBids), { user: 'demo', storage: { chooseAddress: 1 } })
  await chooseWay(app, '余额支付')
  await confirm(app).click()
  server.intercept(GO_PAY, (_request, usual) => usual().then(() => ({ code: 200 })))
  await typePassword(app, '123456')
  await app.expectStack(BIDDING)
  expect(server.sent(GO_PAY)).toHaveLength(1)
})

test('without a payment password the wallet leads to setting one', async ({ app, server }) => {
  server.user().paymentPassword = ''
  await app.open(linkTo(AUCTIONS.noBids), { user: 'demo', storage: { chooseAddress: 1 } })
  await chooseWay(app, '余额支付')
  await confirm(app).click()
  await app.page.getByRole('button', { name: '去设置' }).click()
  await app.expectTop('/pagesB/setUp/payment')
  expect(server.sent(GO_PAY)).toEqual([])
})

test('no sheet opens over another page, and the next try pays the same bill', async ({ app, server }) => {
  await app.open(linkTo(AUCTIONS.noBids), { user: 'demo', storage: { chooseAddress: 1 } })
  const release = server.hold(GO_PAY)
  await chooseWay(app, '微信支付')
  await confirm(app).click()
  await expect.poll(() => server.sent(GO_PAY).length).toBe(1)
  await app.go('/pagesA/bidding/bidding_rule')
  release()
  await expect.poll(() => server.sent('app/pay/').length).toBe(1)
  await app.back()
  await chooseWay(app, '微信支付')
  await confirm(app).click()
  await app.answerPayment()
  await app.expectStack(BIDDING)
  expect(server.sent(GO_PAY)).toHaveLength(1)
})

for (const way of ['微信支付', '余额支付'])
  test(`a deposit that was paid on another phone leads on, by ${way}`, async ({ app, server }) => {
    const id = AUCTIONS.noBids
    await app.open(linkTo(id), { user: 'demo', storage: { chooseAddress: 1 } })
    await chooseWay(app, way)
    callerOf(server.shop, 'demo')(GO_PAY, { id, type: 'wallet_pay', password: '123456', address_id: 1 })
    await confirm(app).click()
    await app.expectStack(BIDDING)
    expect(server.sent('app/pay/')).toEqual([])
  })

test('a wallet that was topped up on another phone can be chosen', async ({ app, server }) => {
  const { balance } = server.user()
  server.user().balance = 0
  await app.open(linkTo(AUCTIONS.noBids), { user: 'demo', storage: { chooseAddress: 1 } })
  server.user().balance = balance
  await chooseWay(app, '余额支付')
  await expect(app.toast).toHaveText('余额不足，请充值')
  await expect(async () => {
    await app.radio('余额支付').click()
    await expect(app.radio('余额支付')).toBeChecked({ timeout: 500 })
  }).toPass()
})

test('a deposit that was raised meanwhile is shown before it is paid', async ({ app, server }) => {
  const auction = server.shop.auctions.find(({ id }) => id === AUCTIONS.noBids)!
  const { balance } = server.user()
  await app.open(linkTo(AUCTIONS.noBids), { user: 'demo', storage: { chooseAddress: 1 } })
  await chooseWay(app, '微信支付')
  auction.deposit = 4000
  await confirm(app).click()
  await expect(app.toast).toContainText('订单金额已变为￥40.00')

  // Another bill is needed where the page itself has learned that it was put right again.
  auction.deposit = 3000
  await app.go('/pagesA/bidding/bidding_rule')
  await app.back()
  await expect(app.top.locator('footer')).toContainText('30.00')
  await chooseWay(app, '微信支付')
  await confirm(app).click()
  await app.answerPayment('cancelled')
  await confirm(app).click()

  const payFromWallet = async () => {
    await chooseWay(app, '余额支付')
    await confirm(app).click()
  }
  auction.deposit = 5000
  const allow = server.answer('app/auction/detail', { code: 500, message: '系统繁忙' })
  await payFromWallet()
  await expect(app.toast).toHaveText('系统繁忙')
  await expect(keypad(app)).toBeHidden()
  allow()
  await payFromWallet()
  await expect(app.toast).toContainText('订单金额已变为￥50.00')
  await expect(keypad(app)).toBeHidden()

  await payFromWallet()
  await keypad(app).waitFor()
  auction.deposit = 5500
  await typePassword(app, '123456')
  await expect(app.toast).toContainText('订单金额已变为￥55.00')
  await expect(app.top).toContainText('￥55.00')

  await payFromWallet()
  await typePassword(app, '123456')
  await app.expectStack(BIDDING)
  expect(server.user().balance).toBe(balance - 5500)
})

test('a sheet that paid too little is followed by the deposit at the first bid', async ({ app, server }) => {
  await app.open(linkTo(AUCTIONS.noBids), { user: 'demo', storage: { chooseAddress: 1 } })
  await chooseWay(app, '微信支付')
  await confirm(app).click()
  await app.dialog.waitFor()
  server.shop.auctions.find(({ id }) => id === AUCTIONS.noBids)!.deposit = 8000
  await app.answerPayment()
  await app.expectStack(BIDDING)
  await app.button('出价').click()
  await bid(app, '100')
  await expect(app.toast).toContainText('请先交纳保证金')
  await app.expectStack(DETAIL)
})

test('an address that was deleted meanwhile is chosen anew, and a withdrawn auction shows as such', async ({
  app,
  server,
}) => {
  async function payFromWallet() {
    await chooseWay(app, '余额支付')
    await confirm(app).click()
    await typePassword(app, '123456')
  }
  await app.open(linkTo(AUCTIONS.noBids), { user: 'demo', storage: { chooseAddress: 2 } })
  callerOf(server.shop, 'demo')('app/address/del_adds', { addr_id: 2 })
  await payFromWallet()
  await expect(app.toast).toHaveText('收货地址不存在')
  await pickAddress(app)

  server.shop.auctions.find(({ id }) => id === AUCTIONS.noBids)!.withdrawn = true
  await payFromWallet()
  await expect(app.toast).toHaveText('该竞拍已失效')
  await expect(app.top.getByText('已失效')).toBeVisible()
})
