/*
 * Browser tests of coupons from claiming to spending, most of them about the checkout of an
 * exchange coupon. That checkout creates an order first and then pays it from the wallet, through
 * an outside payment method, or with a part from each. The tests break this chain at its different
 * points and check that a retry carries on with the existing order and asks only for what is still
 * unpaid. Screen amounts are in yuan and the shop's in cents, and stubs are lifted with the
 * function that `server.answer` returns.
 */
import { claims } from '../../gateway/rules/coupons'
import { callerOf } from '../../gateway/testing'
import { expect, test, type App, type Server } from '../harness'
import { keypad, typePassword } from '../harness/paying'

const CENTRE = '/pagesA/shop/coupon'
const MINE = '/pagesB/coupon/mycoupon'
const RESULT = '/pagesE/pay/payResult'

const use = (app: App, name: string) => app.card(name).getByRole('button', { name: '立即使用' }).tap()
/**
 * Looks for the dialog by its text, so that a different dialog that happens to be open is not
 * confirmed by mistake.
 */
const confirm = (app: App, text: string) =>
  app.dialog.filter({ hasText: text }).getByRole('button', { name: '确认' }).tap()

/** Opens the checkout of the coupon that leaves 30 yuan and 8 of freight to pay. */
async function openCheckout(app: App, server: Server, balance: number) {
  // The balance is given in yuan and kept in cents, so 50 becomes 5000. It is set before the
  // checkout opens, as the page reads it from there.
  server.user().balance = balance * 100
  await app.open(MINE, { user: 'demo' })
  await use(app, '醒茶罐换购券')
  await expect(app.top).toContainText('付款金额：￥38.00')
}

test('a coupon is claimed once, without a phone number, and then stands among the own', async ({ app, server }) => {
  await app.open(MINE, { user: 'demo', storage: { user_phone: '' } })
  await app.button('去领更多券').tap()
  // Both taps land on the same coupon, yet a single claim for id 31 may go out.
  await app.doubleTap(app.button(/满600可用/))
  await expect(app.toast).toHaveText('领取成功')
  await expect(app.button(/满600可用/)).toContainText('去使用')
  expect(server.sent('app/coupon/receive')).toMatchObject([{ id: '31' }])
  await expect(app.button(/满1000可用/)).toContainText('已抢光')
  await expect(app.button(/满99可用/)).toBeVisible()
  await expect(app.button(/满99可用/).getByText('已使用')).toBeHidden()

  // Sells out after the list was drawn, so the button still invites a claim. The refused tap has
  // to turn it into 已抢光.
  server.shop.coupons.find(({ id }) => id === 32)!.remaining = 0
  await app.button(/满88可用/).tap()
  await expect(app.button(/满88可用/)).toContainText('已抢光')

  await app.back()
  await expect(app.card('办公采购券')).toContainText('￥80')
  await app.card('帆布袋').getByRole('button', { name: '使用说明' }).tap()
  await expect(app.card('帆布袋')).toContainText('自领取日起30日内有效。')
  await use(app, '青岚秋茶券')
  await app.expectTop('/pagesA/store/store', { shop_id: '1' })
  // Takes away the latest claim while another page is on top. The missing card then proves that
  // the list was loaded again, and the instructions opened before must still be open after that
  // reload.
  claims(server.shop).pop()
  await app.back()
  await expect(app.card('办公采购券')).toBeHidden()
  await expect(app.card('帆布袋')).toContainText('自领取日起30日内有效。')
  await app.tab('已过期').tap()
  // The `s` flag lets the dot match line breaks, since the parts of the card may stand on separate
  // lines.
  await expect(app.card('会员生日礼')).toContainText(/9\s*折.*已过期/s)
})

test('a visitor is led to sign in, and a link that is no route counts as none', async ({ app, server }) => {
  await app.open(CENTRE)
  await app.button(/满600可用/).tap()
  await expect(app.toast).toHaveText('未登录，请先登录')
  await app.expectTop('/pagesE/login/login', { landing_code: 'coupon' })

  // The link leads outside the app's own routes. Tapping the coupon must then open the home page,
  // as for a coupon without a link.
  server.answer('app/coupon/index', {
    code: 200,
    data: { list: [{ id: 1, point_type: 2, url: 'https://elsewhere.example' }] },
  })
  await app.open(CENTRE, { user: 'demo' })
  await app.button('去使用').tap()
  await app.expectStack(CENTRE, '/pages/tabBar/home')
})

test('the older list has all three tabs from one answer', async ({ app, server }) => {
  await app.open('/pagesE/my/mycoupon?loop=false', { user: 'demo' })
  await expect(app.card('会员大宗采购券')).not.toContainText('800')
  await expect(app.button('去领更多券')).toBeHidden()
  await app.tab('已使用').tap()
  await expect(app.card('开门红满减券')).toContainText('已使用')
  await app.tab('未使用').tap()
  await use(app, '商城满减券')
  await app.expectStack('/pages/tabBar/allGoods')
  // One request for three tabs: switching between them only sorts what is already there.
  expect(server.sent('app/Coupon/mycoupon')).toHaveLength(1)
})

test.describe('an exchange coupon', () => {
  test('that is free is ordered once, and not before a price was shown', async ({ app, server }) => {
    await app.open(MINE, { user: 'demo' })
    // A settlement without any data gives no price to agree to, so the page must offer to load
    // again and not to exchange.
    const restore = server.answer('app/order/Settlement', { code: 200, data: {} })
    await use(app, '帆布袋')
    await expect(app.button('重新加载')).toBeVisible()
    restore()
    await app.button('重新加载').tap()
    await app.doubleTap(app.button('立即兑换'))
    await app.expectTop(RESULT, { payment_money: '0.00' })
    // The product list kept in storage is what both the price request and the order send, so the
    // two are compared with the same value.
    const { order_list: product } = await app.stored()
    expect(server.requests('app/order/Settlement')[0]).toMatchObject({
      method: 'GET',
      fields: { product, grade_l: '0' },
    })
    expect(server.sent('app/order/payment')).toMatchObject([{ product, address_id: '1' }])
  })

  test('is paid from the wallet, to the address on screen, once its order exists', async ({ app, server }) => {
    await openCheckout(app, server, 50)
    await app.button('立即支付').tap()
    await expect(app.toast).toHaveText('请选择支付方式！')
    await app.top.getByRole('switch').tap()
    // The wallet covers all 38 yuan, which leaves nothing for another method to pay.
    await expect(app.radio('微信支付')).toBeHidden()
    await app.button(/西湖区/).tap()
    await app.radio('深圳市').tap()
    await app.back()
    // The other address raises the freight from 8 to 12, so the total goes from 38 to 42 and the
    // wallet part has to follow.
    await expect(app.top.getByRole('textbox', { name: '使用余额' })).toHaveValue('42')

    // The order is refused before any payment. The password may be asked for only when there is an
    // order to pay, so the keypad must stay away.
    const restore = server.answer('app/order/payment', { status: 0, err: '库存不足' })
    await app.button('立即支付').tap()
    await expect(app.toast).toHaveText('库存不足')
    await expect(keypad(app)).toBeHidden()
    restore()
    await app.button('立即支付').tap()
    await typePassword(app, '111111')
    await expect(app.toast).toHaveText('您输入密码错误,请重新输入')
    await typePassword(app, '123456')
    await app.expectTop(RESULT, { payment_money: '42' })
    expect(server.sent('app/pay/wallet_pay')).toMatchObject([{ address_id: '2', payment_money: '42', m: 'wallet_pay' }])
    // 5000 cents less the 4200 paid. The wrong password before must not have cost anything.
    expect(server.user().balance).toBe(800)
  })

  test('asks for the remainder alone after its wallet part was paid', async ({ app, server }) => {
    await openCheckout(app, server, 10)
    await app.top.getByRole('switch').tap()
    const part = app.top.getByRole('textbox', { name: '使用余额' })
    // With 10 yuan in the wallet, 20 is cut back to 10. The test then goes on with 9.99 to get a
    // remainder with cents in it.
    await part.fill('20')
    await expect(app.toast).toHaveText('已超过最大金额')
    await expect(part).toHaveValue('10')
    await part.fill('9.99')
    // One more yuan arrives while the page is open. The refused tap must also refresh the balance,
    // from 10.00 to 11.00.
    server.user().balance += 100
    await app.button('立即支付').tap()
    await expect(app.toast).toHaveText('金额不足以支付商品价格!')
    await expect(app.top).toContainText('余额￥11.00')

    await app.radio('微信支付').tap()
    // Hits the outside payment but not the wallet's own operation, so the 9.99 is paid and only
    // the rest fails. From here on the wallet part and the address belong to an existing order and
    // must be locked.
    const restore = server.answer('app/pay/', { code: 109, message: '微信支付维护中' })
    await app.button('立即支付').tap()
    await typePassword(app, '123456')
    await expect(app.toast).toHaveText('微信支付维护中')
    await expect(part).not.toBeEditable()
    await app.button(/西湖区/).tap()
    await expect(app.toast).toHaveText('订单已生成，收货地址不可修改')

    restore()
    await app.radio('支付宝支付').tap()
    await app.button('立即支付').tap()
    await app.answerPayment('paidWithoutResult')
    await app.expectTop(RESULT)
    const order = server.shop.orders[server.shop.orders.length - 1]!
    await expect(app.top).toContainText(order.sNo)
    // 999 and 2801 cents make up the 3800 of the order. The counts below show that the second try
    // made neither a new order nor a second wallet payment.
    expect(order.payments).toMatchObject([
      { method: 'wallet_pay', amount: 999 },
      { method: 'alipay', amount: 2801 },
    ])
    expect([server.sent('app/order/payment').length, server.sent('app/pay/wallet_pay').length]).toEqual([1, 1])
    // Index 1 is the try that went through, since index 0 was refused by the stub; it asks for
    // 38.00 less 9.99.
    expect(server.sent('app/pay/')[1]).toMatchObject({ type_: 'KJ', total: '28.01' })
    expect(server.sent('app/pay/')[1]).not.toHaveProperty('access_id')
  })

  test('whose wallet payment gets no answer is known by its order', async ({ app, server }) => {
    await openCheckout(app, server, 50)
    await app.top.getByRole('switch').tap()
    // The payment is carried out and only its answer is missing. The page has to look at the order
    // to learn that it is paid, since asking for the password again could charge twice.
    server.loseAnswer('app/pay/wallet_pay')
    await app.button('立即支付').tap()
    await typePassword(app, '123456')
    await app.expectTop(RESULT, { payment_money: '38' })
    expect(server.sent('app/pay/wallet_pay')).toHaveLength(1)
  })

  test('whose wallet part gets no answer asks for the remainder alone', async ({ app, server }) => {
    await openCheckout(app, server, 50)
    await app.top.getByRole('switch').tap()
    await app.top.getByRole('textbox', { name: '使用余额' }).fill('9.99')
    await app.radio('支付宝支付').tap()
    server.loseAnswer('app/pay/wallet_pay')
    await app.button('立即支付').tap()
    await typePassword(app, '123456')
    await expect(app.toast).toHaveText('余额部分已支付，请继续支付剩余金额')
    // 50.00 less 9.99: the wallet was charged although no answer came, so only the 28.01 left may
    // be asked for.
    await expect(app.top).toContainText('余额￥40.01')
    await app.button('立即支付').tap()
    await app.answerPayment('paid')
    await app.expectTop(RESULT)
    expect(server.shop.orders[server.shop.orders.length - 1]!.payments).toMatchObject([
      { method: 'wallet_pay', amount: 999 },
      { method: 'alipay', amount: 2801 },
    ])
  })

  test("that the wallet may not pay keeps its one order, after the day's last try as after a refusal", async ({
    app,
    server,
  }) => {
    await openCheckout(app, server, 50)
    await app.top.getByRole('switch').tap()
    // Stands for the day's last password try. The keypad must close, and the next tap must be told
    // of the limit without creating another order.
    const restore = server.answer('app/user/payment_password', { code: 109, data: { enterless: false } })
    await app.button('立即支付').tap()
    await typePassword(app, '111111')
    await expect(keypad(app)).toBeHidden()
    await app.button('立即支付').tap()
    await expect(app.toast).toContainText('已达当日上限')
    expect([server.sent('app/order/payment').length, server.sent('app/pay/wallet_pay')]).toEqual([1, []])

    restore()
    // The second half runs on made-up answers: an order GM1 of 5 yuan, a wallet that refuses to
    // pay, and order details that still show it as unpaid. Since the order exists, the page must
    // say where to find it and leave the checkout.
    server.answer('app/order/Settlement', {
      code: 200,
      data: { products_total: 5, user_money: 9, password_status: 1, address: { id: 1, name: '林' } },
    })
    server.answer('app/order/payment', { status: 1, data: { sNo: 'GM1', order_id: 1, total: 5 } })
    server.answer('app/pay/wallet_pay', { code: 112 })
    server.answer('app/order/order_details', { code: 200, data: { status: 0, z_price: 5 } })
    await app.back()
    await use(app, '帆布袋')
    await app.top.getByRole('switch').tap()
    await app.button('立即支付').tap()
    await typePassword(app, '123456')
    await expect(app.toast).toHaveText('支付失败,订单已生成，可以在订单列表中查看')
    await app.expectTop('/pagesB/coupon/coupon_detail')
  })

  test('whose order costs more than was shown says so, and the wallet part follows', async ({ app, server }) => {
    await openCheckout(app, server, 50)
    await app.top.getByRole('switch').tap()
    // The order is really created through `usual`, and only the total in its answer is raised from
    // 38 to 40. The buyer agreed to 38, so the payment has to stop before the keypad opens.
    server.intercept('app/order/payment', async (_request, usual) => {
      const answer = (await usual()) as { data: object }
      return { ...answer, data: { ...answer.data, total: 40 } }
    })
    await app.button('立即支付').tap()
    await expect(app.toast).toContainText('订单金额已变为￥40.00')
    await expect(app.top.getByRole('textbox', { name: '使用余额' })).toHaveValue('40')
    await expect(keypad(app)).toBeHidden()
  })

  test('whose address was deleted meanwhile goes to another one only once that is told', async ({ app, server }) => {
    await openCheckout(app, server, 0)
    await app.radio('微信支付').tap()
    // Deletes the address as the same user would on another device. The first tap must not pay: it
    // names the new address and the new total of 42, and only the second tap accepts them.
    callerOf(server.shop, 'demo')('app/address/del_adds', { addr_id: 1 })
    await app.button('立即支付').tap()
    await expect(app.toast).toContainText('收货地址已更换，订单金额已变为￥42.00，请核对后再提交')
    await expect(app.button(/南山区/)).toBeVisible()
    await app.button('立即支付').tap()
    await app.answerPayment()
    await app.expectTop(RESULT)
  })

  test('whose creation gets no answer leads to its order', async ({ app, server }) => {
    await openCheckout(app, server, 0)
    await app.radio('微信支付').tap()
    server.loseAnswer('app/order/payment')
    await app.button('立即支付').tap()
    // The page cannot know whether the order was made. Sending it again might create a second one,
    // so it leads to the order list instead.
    await expect(app.toast).toHaveText('订单可能已生成，请先查看订单列表')
    await app.expectStack(MINE, '/pagesE/order/myOrder')
  })

  test('that was used on another phone is offered no more', async ({ app, server }) => {
    await openCheckout(app, server, 0)
    await app.radio('微信支付').tap()
    // `??=` marks only the claims that have no order yet and leaves those already used as they
    // are.
    for (const claim of claims(server.shop)) claim.orderId ??= 1
    await app.button('立即支付').tap()
    await expect(app.toast).toHaveText('兑换券不可用')
    await expect(app.button('立即支付')).toBeHidden()
  })

  test('whose sheet is cancelled leads to the orders', async ({ app, server }) => {
    await openCheckout(app, server, 0)
    // With an empty wallet there is nothing to switch on, so the outside methods are the only ones
    // on offer.
    await expect(app.top.getByRole('switch')).toBeHidden()
    await app.radio('微信支付').tap()
    await app.button('立即支付').tap()
    await app.answerPayment('cancelled')
    await confirm(app, '支付失败,查看订单详情')
    await app.expectStack(MINE, '/pagesE/order/myOrder')
  })
})
