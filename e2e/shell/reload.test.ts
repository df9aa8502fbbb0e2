/*
 * Reloads the page at awkward moments and checks that the stack, the address and what was chosen
 * come back. Several tests first hold or swallow an answer of the gateway, so that the reload
 * falls while a request is under way; others abort scripts, so that it meets an app that has not
 * started or a page without its code. The gateway lives on through a reload, so its record, such
 * as `server.shop.orders`, can be compared with what the app finds again.
 */
import { expect, productOf, SAMPLES, test } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'
import { provePhone, signIn } from '../harness/signIn'

const HOME = '/pages/tabBar/home'
const FAVOURITES = '/pagesE/collection/collection'
const CART = '/pages/tabBar/shoppingCart'
const GOODS = '/pagesE/goods/goodsDetailed'
const CHECKOUT = '/pagesE/pay/orderDetailsr'
const PAYMENT = '/pagesE/order/order_payment'
const WALLET = 'app/pay/wallet_pay'

const product = (text: string) => `?product=${encodeURIComponent(text)}`

// What is paid for, its checkout, and the page that the reload has to open. The forms of `product`
// differ: a group passes one object, the flash sale and the presale a list of them.
for (const [kind, checkout, opens] of [
  ['ordinary goods', CHECKOUT + product(productOf(6)), PAYMENT],
  [
    'a flash sale',
    `/pagesB/seckill/seckillDetailsr${product('[{"pid":15},{"cid":1501},{"num":1},{"sec_id":1}]')}`,
    PAYMENT,
  ],
  [
    'a group',
    `/pagesA/group/payfor${product('{"pid":4,"cid":401,"num":1,"groupnum":2,"price":"47.92","activity_no":"PT1004"}')}`,
    PAYMENT,
  ],
  [
    'a presale',
    `/pagesC/preSale/orderDetailsr${product('[{"pid":21},{"cid":2101},{"num":1},{}]')}`,
    '/pagesC/preSale/order',
  ],
] as const) {
  test(`a reload while the wallet pays for ${kind} finds the order that was made`, async ({ app, page, server }) => {
    server.verifyRealName()
    const { orders } = server.shop
    // Also the index of the order to come: with 5 orders before, the new one is `orders[5]`.
    const before = orders.length
    await app.open(HOME, { user: 'demo' })
    await app.go(checkout)
    const answer = server.hold(WALLET)
    await submitOrder(app, '余额支付')
    await typePassword(app, '123456')
    // The payment must have reached the gateway, or the reload would come too early.
    await expect.poll(() => server.sent(WALLET)).toHaveLength(1)
    await page.reload()
    await app.expectStack(HOME, opens)
    answer()
    // Exactly one more, so the reload did not submit a second order.
    expect(orders).toHaveLength(before + 1)
    await app.expectTop(opens, { order_id: `${orders[before]?.id}` })
  })
}

test('a reload while the order is being made finds it among the unpaid ones', async ({ app, page, server }) => {
  server.verifyRealName()
  await app.open(HOME, { user: 'demo' })
  await app.go(CHECKOUT + product(productOf(6)))
  // The order is made, but the promise never resolves, so the app never learns its id and can only
  // look among the unpaid.
  server.intercept('app/order/payment', (_request, usual) => usual().then(() => new Promise(() => {})))
  await submitOrder(app, '余额支付')
  await expect.poll(() => server.sent('app/order/payment')).toHaveLength(1)
  await page.reload()
  await app.expectStack(HOME, '/pagesE/order/myOrder')
  await expect(app.cards.first()).toContainText(/待付款.*山茶油/)
})

test('whoever signs in after a reload is back where he was to buy', async ({ app, page, server }) => {
  await app.open(HOME)
  await app.go(`${GOODS}?pro_id=1`)
  await app.button('立即购买').tap()
  await app.button('立即登录').tap()
  await app.expectTop('/pagesE/login/login')
  await page.reload()
  await signIn(app, 'nophone')
  await app.expectTop('/pagesB/setUp/bindPhone')
  await page.reload()
  await provePhone(app, server, '13912345678')
  await app.button('确认').tap()
  // Sign-in and phone binding, each reloaded once, have both left the stack.
  await app.expectStack(HOME, GOODS)
})

test('what a tap opens while a reload waits is open after it, above the pages below', async ({ app, page, server }) => {
  await app.open(HOME, { user: 'demo' })
  await app.go(CART)
  const answer = server.hold('app/cart/up_cart')
  await app.top.getByRole('checkbox', { name: /保温杯/ }).tap()
  await app.button(/^结算/).tap()
  await expect.poll(() => server.sent('app/cart/up_cart')).toHaveLength(1)
  // Holds the new document back while the old page still runs: the released answer lets it open
  // the checkout, and only then does the reload go on.
  await page.route(`${server.origin}/`, async (route) => {
    answer()
    await page.waitForURL(/orderDetailsr/, { waitUntil: 'commit' })
    await route.continue()
  })
  await page.reload()
  await app.expectStack(HOME, CART, CHECKOUT)
})

test('a link that is reloaded before the app has started opens its own page', async ({ app, page }) => {
  await app.open(FAVOURITES, { user: 'demo' })
  await page.route(/\.js$/, (route) => route.abort())
  // The query makes this a new document; a change of the hash alone would keep the running app.
  await page.evaluate((link) => location.replace(link), `/?link#${GOODS}?pro_id=2`)
  await page.waitForURL(/link/)
  await page.unrouteAll()
  await page.reload()
  // The favourites that were open before do not come back below it.
  await app.expectStack(GOODS)
})

test('a reloaded checkout keeps the address and the pickup that were chosen', async ({ app, page }) => {
  await app.open(HOME, { user: 'demo' })
  await app.go(CHECKOUT + product(productOf(SAMPLES.pickup)))
  await app.button(/同禾大厦/).tap()
  await app.radio('周静宜').tap()
  await app.back()
  await expect(app.button(/周静宜/)).toBeVisible()
  await page.reload()
  await expect(app.button(/周静宜/)).toBeVisible()
  await app.top.getByRole('switch').tap()
  await app.button(/示例路18号/).tap()
  await app.top.getByRole('checkbox').last().tap()
  await expect(app.button(/武夷山/)).toBeVisible()
  // Covers the checkout, so that its choices have to survive two reloads in a row without it being
  // on top.
  await app.go(`${GOODS}?pro_id=2`)
  await page.reload()
  await app.expectStack(HOME, CHECKOUT, GOODS)
  await page.reload()
  await app.expectStack(HOME, CHECKOUT, GOODS)
  await app.back()
  await expect(app.button(/武夷山/)).toBeVisible()
  await expect(app.top).toContainText('运费自提')
})

test('the page on top waits for its code where a reload did not get it', async ({ app, page, server }) => {
  const { id } = server.placeOrder(6)
  await app.open(HOME, { user: 'demo' })
  await app.go(`${PAYMENT}?order_id=${id}`)
  await page.route(/order_payment-/, (route) => route.abort())
  await page.reload()
  await app.button('重新加载').waitFor()
  // Lifted before the tap, since the retry asks for the same script.
  await page.unrouteAll()
  await app.button('重新加载').tap()
  await expect(app.button('立即支付')).toBeVisible()
  await app.expectStack(HOME, PAYMENT)
})

test('a reload keeps what pages have left for each other', async ({ app, page }) => {
  await app.open(FAVOURITES, { user: 'demo' })
  await app.card('台灯').tap()
  await app.expectTop(GOODS)
  await page.reload()
  await expect(app.top.getByText('台灯').first()).toBeVisible()

  await app.go('/pagesA/bidding/bidding_my')
  await app.card('手作茶点').click()
  await app.answer('确认')
  await app.expectTop('/pagesA/bidding/bidding_order')
  await page.reload()
  await expect(app.top.getByText('手作茶点')).toBeVisible()
})

test("a visitor's cart outlasts the app, and the sign-in of another user than the last", async ({
  app,
  page,
  server,
}) => {
  const signedInAs = { user_id: 'user1003', left: true }
  await app.open(`${GOODS}?pro_id=${SAMPLES.oneSku}`, { storage: { signedInAs } })
  await app.button('加入购物车').tap()
  await app.skuSheet.getByRole('group').first().locator('button').first().tap()
  await app.skuSheet.getByRole('button', { name: '确认' }).tap()
  await expect(app.toast).toHaveText(/^添加成功/)
  // Loads a new document, so nothing of the cart that was held in memory alone is left.
  await page.goto(server.origin)
  await app.go('/pagesE/login/login?landing_code=1')
  await signIn(app)
  await app.expectStack(HOME)
  await app.go(CART)
  await expect(app.top.getByRole('listitem').filter({ hasText: '百花蜜' })).toBeVisible()
})
