/*
 * Walks a customer through the flash-sale pages in a browser and checks two sides at once: what
 * the page shows, and which requests reached the demo server. The tests share one pattern: open a
 * route through `app`, act on it, then read `server.sent` or `server.user()`. `server.shop` is
 * live data, so a test can change stock, hours or status beneath an open page, and `passTime`
 * moves the clock to the edge of a sale. Setup such as held, replaced or altered answers has to
 * come before the tap that sends the request.
 */
import { FLASH } from '../../gateway/demo/flashSales'
import { expect, HOUR, test } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'
import { buy } from './steps'

const LIST = '/pagesB/seckill/seckill'
const DETAIL = '/pagesB/seckill/seckill_detail'
const CONFIRMATION = '/pagesB/seckill/seckillDetailsr'
const MINE = '/pagesB/seckill/seckill_my'

test('the list pages through a slot, and a late answer stays out of the next one', async ({ app, server }) => {
  await app.open(`${LIST}?index=9`, { user: 'demo' })
  await expect(app.cards.first()).toContainText(/毛巾.*距结束：\d\d:\d\d:\d\d.*￥9\.00￥49\.00\s*马上抢/)
  // Bringing the tenth card into view is what asks for the second page. With 12 cards in all, 加载完成
  // then tells that nothing more will follow.
  await app.cards.nth(9).scrollIntoViewIfNeeded()
  await expect(app.cards).toHaveCount(12)
  await expect(app.top).toContainText('加载完成')

  await app.leaveFor(0)
  // Coming back loads both pages again, not just the first. Otherwise the list would shrink and
  // the tenth card, checked next, could not still be in view.
  await expect.poll(() => server.sent('plugin/sec/index').map(({ page }) => page)).toEqual(['1', '2', '1', '2'])
  await expect(app.cards.nth(9)).toBeInViewport()

  // Holds back just the answers for the slot to come, so the tab tapped afterwards is answered
  // first. When the held answer finally arrives it belongs to a slot that was left, and the three
  // cards of the running slot must stay.
  const release = server.hold('plugin/sec/index', ({ needHera }) => needHera === 'true')
  await app.tab('即将开抢').tap()
  await app.top.getByRole('tab').nth(1).tap()
  await expect(app.cards).toHaveCount(3)
  await app.receiveLate(release, /needHera=true/)
  await expect(app.tab('已开始')).toHaveAttribute('aria-selected', 'true')
  await expect(app.cards).toHaveText([/咖啡豆/, /茉莉/, /醒茶罐/])

  await app.tab('即将开抢').tap()
  await expect(app.cards).toHaveText(/距开始.*待开始/)
  // Seven hours lead past the start. The countdown has to stop at 00:00:00 rather than run below
  // zero, and the button changes with it.
  await app.passTime(7 * HOUR)
  await expect(app.cards).toHaveText(/距开始：00:00:00.*马上抢/)
})

test('demo reserves goods, buys others up to the limit from the wallet, and finds the order', async ({
  app,
  server,
}) => {
  server.verifyRealName()
  await app.open(LIST, { user: 'demo' })
  await app.tab('即将开抢').tap()
  await expect(app.card('机械键盘')).toContainText(/距开始.*待开始/)
  await app.card('机械键盘').tap()
  await app.expectTop(DETAIL, { pro_id: '38', navType: '2', id: '13', type: 'MS' })
  await app.button('我要买').tap()
  await expect(app.toast).toHaveText('预约成功')
  // The reservation is found in the app's storage, with the goods id as the number 38 although the
  // address carried it as the text '38'.
  expect((await app.stored()).reserve).toMatchObject([{ pro_id: 38 }])
  // `toMatchObject` also compares the length of an array, so this proves a single load of the
  // goods up to here.
  expect(server.sent('app/product/index')).toMatchObject([{ navType: '2' }])
  await app.passTime(5 * HOUR)
  await expect(app.button('立即秒杀')).toBeEnabled()

  await app.go(LIST)
  await app.card('红富士').tap()
  // Read before the purchase, because the check afterwards is a difference: two pieces at ￥25.00
  // make ￥50.00, which is 5000 in the wallet's cents.
  const { balance } = server.user()
  await buy(app, '立即秒杀', '12枚', 2)
  await expect(app.top).toContainText(/￥25\.00￥42\.8\s*x2/)
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesE/pay/payResult', { is_ms: 'true' })
  expect(server.user().balance).toBe(balance - 5000)
  expect(server.sent('app/order/payment')).toMatchObject([
    { type: 'MS', sec_id: '5', activity_id: '105', time_id: '1' },
  ])

  // Counted before going back, so that the poll can tell the reload from the loads that came
  // earlier in the test.
  const loads = server.sent('app/product/index').length
  await app.back()
  await expect.poll(() => server.sent('app/product/index').length).toBe(loads + 1)
  // The new request may be counted before its answer is on the page, so the tap is repeated until
  // the used-up limit is known. The short inner timeout keeps one early tap from using up the
  // whole wait.
  await expect(async () => {
    await app.button('立即秒杀').tap()
    await expect(app.toast).toHaveText('每人限购2件', { timeout: 500 })
  }).toPass()

  await app.go(`${MINE}?order_type=send`)
  await expect(app.cards.first()).toContainText(/待发货.*红富士.*￥25\.00\s*x2\s*共2件\s*合计：￥50\.00/)
  expect(server.sent('app/order/index')[0]).toMatchObject({ order_type: 'MS', queryOrderType: 'send', pageNo: '1' })
})

test('a sale of the platform stays one, and takes no ids from another card', async ({ app, server }) => {
  server.verifyRealName()
  // Plants a foreign `cart_id` and then visits another card, so that ids left over from either
  // would show up in the requests checked below.
  await app.open(LIST, { user: 'demo', storage: { cart_id: '7' } })
  await app.card('毛巾').tap()
  await expect(app.button('立即秒杀')).toBeEnabled()
  await app.go(`${DETAIL}?pro_id=10&navType=1&id=${FLASH.platform}&b_type=1`)
  await buy(app, '立即秒杀', '标准版')
  await expect(app.top).toContainText('￥329.00')
  await app.expectStack(DETAIL, DETAIL, CONFIRMATION)
  await app.button(/使用优惠券/).tap()
  await app.button('关闭').last().tap()
  // Closing the coupons without a choice settles the order a second time. Waiting for that keeps
  // the payment from starting on a settlement still under way.
  await expect.poll(() => server.sent('app/order/SettlementNew').length).toBe(2)
  await submitOrder(app, '微信支付')
  await app.answerPayment('cancelled')
  await app.answer('确认')
  await app.expectTop(MINE, { order_type: 'payment' })
  await expect(app.cards.first()).toContainText(/待付款.*降噪耳机/)
  for (const operation of ['app/Coupon/my_coupon', 'app/Coupon/getvou'] as const)
    expect(server.sent(operation)).toMatchObject([{ cart_id: '' }])
  // Index 0 picks the settlement made on arrival, since closing the coupons added another.
  expect(server.sent('app/order/SettlementNew')[0]).toMatchObject({ product_type: 'PM', sec_id: '6', address_id: '' })
  // The address named no activity, so both ids go out as '0'. In the next test the same goods are
  // reached by their card, and 201 is sent instead.
  expect(server.sent('app/order/payment')).toMatchObject([
    { type: 'PM', sec_id: '6', activity_id: '0', platform_activities_id: '0' },
  ])
})

test("a platform's card hands its kind and ids to the order, which shows a member's price", async ({ app, server }) => {
  server.verifyRealName()
  // Keeps the usual answer and adds a member's rate to it. The page must then show 329.00 − 32.90
  // = 296.10, which is also 329.00 × 0.9, beside the old price.
  server.intercept('app/order/SettlementNew', async (_request, usual) => {
    const answer = (await usual()) as { data: object }
    return { ...answer, data: { ...answer.data, grade_rate: 0.9, grade_rate_amount: 32.9 } }
  })
  await app.open(LIST, { user: 'demo' })
  await app.card('降噪耳机').tap()
  await buy(app, '立即秒杀', '标准版')
  await expect(app.top).toContainText(/会员价\s*￥296\.10\s*￥329\.00/)
  await submitOrder(app, '微信支付')
  await app.answerPayment('paid')
  await app.expectTop('/pagesE/pay/payResult')
  expect(server.sent('app/product/index')[0]).toMatchObject({ type: 'PM', id: '6', navType: '1' })
  expect(server.sent('app/order/payment')).toMatchObject([{ type: 'PM', sec_id: '6', platform_activities_id: '201' }])
})

test('a freight keeps its cents, and what has ended cannot be reserved', async ({ app, server }) => {
  // Sets every rule, so the result does not depend on which one applies to the address. 1250 cents
  // must read 12.50, not 12 or 12.5.
  for (const rule of server.shop.freightTemplates.flatMap(({ rules }) => rules)) rule.freight = 1250
  await app.open(`${DETAIL}?pro_id=53&navType=1&id=${FLASH.withFreight}`, { user: 'demo' })
  await expect(app.top).toContainText('运费：12.50')
  await app.go(`${DETAIL}?pro_id=17&navType=0&id=${FLASH.ended}`)
  await expect(app.button('秒杀已结束')).toBeDisabled()
})

test('a refused tap shows how the sale stands now', async ({ app, server }) => {
  // Both constants point into the shop's live data, so assigning to them later changes what the
  // server answers while the page still shows the old state.
  const goods = server.shop.goods.find(({ id }) => id === 38)!
  const offer = server.shop.flashSales.flatMap(({ offers }) => offers).find(({ id }) => id === FLASH.toCome)!
  await app.open(`${DETAIL}?pro_id=38&navType=2&id=${offer.id}`, { user: 'demo' })
  await expect(app.top).toContainText(/距开始: \d\d:\d\d/)
  // The sale now runs all day, but the open page still counts down and offers the reservation. The
  // refusal makes it catch up, which is why 立即秒杀 can be tapped next.
  offer.hours = [0, 24]
  await app.button('我要买').tap()
  await expect(app.toast).toHaveText('预约失败,该商品不在预约时间内')

  await app.button('立即秒杀').tap()
  await app.skuSheet.locator('.chip').first().tap()
  // Changed between choosing and confirming, so the refusal comes from the confirmation. A later
  // tap on the main button is answered with a different text, once the page knows the new status.
  goods.status = 'offShelf'
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('商品已下架')
  await expect(async () => {
    await app.button('立即秒杀').tap()
    await expect(app.toast).toHaveText('该商品已下架!', { timeout: 500 })
  }).toPass()
})

test('as a sale begins, a busy server takes the page from nobody', async ({ app, server }) => {
  await app.open(`${DETAIL}?pro_id=38&navType=2&id=${FLASH.toCome}`, { user: 'demo' })
  await expect(app.top).toContainText(/距开始: \d\d:\d\d/)
  // Set after the first load, so it strikes the reload that the start of the sale brings about.
  // The page has to keep what it shows and still open the chooser.
  server.answer('app/product/index', { code: 500, message: '系统繁忙' })
  await app.passTime(5 * HOUR)
  await expect(app.toast).toHaveText('系统繁忙')
  await expect(app.top).toContainText('距开始: 00:00:00')
  await app.button('立即秒杀').tap()
  await expect(app.skuSheet).toBeVisible()
  await app.expectStack(DETAIL)
})
