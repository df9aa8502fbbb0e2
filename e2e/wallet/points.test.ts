/*
 * Plays through earning and spending points as a shopper would, in a running app that talks to a
 * scripted server. Each test opens a page as some user, acts through visible labels, then compares
 * the screen with the requests the server recorded or with its shop records. Answers can be held,
 * replaced or restored along the way, so a test sets up the failing or late case before the tap
 * that causes the request. The steps inside a test build on one another: what is earned, picked or
 * ordered early is looked for at the end.
 */
import { POINTS_SAMPLES } from '../../gateway/demo/points'
import { SIGN_IN } from '../../gateway/records/points'
import { movePoints } from '../../gateway/rules/ledgers'
import { DAY, expect, test, type App } from '../harness'
import { typePassword } from '../harness/paying'

const MALL = '/pagesB/integral/integral'
const DETAIL = '/pagesB/integral/integral_detail'
const CONFIRM = '/pagesB/integral/integral_order'
const EXCHANGES = '/pagesB/integral/exchange'
const LEDGER = '/pagesE/my/myScore'

/**
 * Must start on an offer's detail page. It picks the variant by its label and returns once the
 * confirmation page is on top, so paying, or refusing to, is left to the caller.
 */
async function exchange(app: App, value: string) {
  await app.button('立即兑换').tap()
  await app.button(value).tap()
  await app.skuSheet.locator('.confirm').tap()
  await app.expectTop(CONFIRM)
}

test('signs in for points, exchanges goods for them, and finds the order and both entries', async ({ app, server }) => {
  // Both numbers are read before anything is earned or spent, because the last lines compare
  // against them: 10 points come in, 500 go out, and the cash balance must not move.
  const { score, balance } = server.user()
  await app.open(`${LEDGER}?signPlugin=1`, { user: 'demo' })
  await app.button('签到领积分').tap()
  // Three days are already marked, so today's sign-in makes the four in the popup.
  await expect(app.top.locator('.streak .reached')).toHaveCount(3)
  // The second tap must not reach the server; the count of sign-in requests at the end of the test
  // proves it.
  await app.doubleTap(app.button('点击签到'))
  await expect(app.top.getByRole('dialog')).toContainText('获得10积分,已连续签到4天')
  await app.button('关闭').tap()
  await expect(app.top.locator('time.today.signed')).toBeVisible()
  await expect(app.button('今日已签')).toBeVisible()
  await app.button(/当前积分/).tap()
  await app.expectStack(LEDGER)

  await app.go(MALL)
  await app.button(/帆布袋/).tap()
  await app.expectTop(DETAIL, { pro_id: '5', goodsId: '45', integral: '500', num: '200' })
  await exchange(app, '带拉链')
  await expect(app.top.getByRole('radio')).toHaveText(['微信支付', /支付宝支付/])
  await app.doubleTap(app.button('确认兑换'))
  await typePassword(app, '123456')
  await app.expectTop('/pagesE/pay/payResult', { is_jifen: 'true' })
  // Compared as exact text, so the order of the keys matters, and so does `pid` being quoted while
  // `cid` is not. The 45 is the `goodsId` the detail page was opened with.
  const product = '[{"pid":"45"},{"cid":4502},{"num":1}]'
  // An array in `toMatchObject` must also match in length, so the double tap on the confirm button
  // is shown to have paid once.
  expect(server.sent('app/integral/payment')).toMatchObject([
    { jifen_id: '5', type: 'IN', address_id: '1', product, cart_id: '', pay_type: 'app_wechat', shippingType: '1' },
  ])
  expect(server.sent('app/pay/wallet_pay')).toMatchObject([{ payment_money: '0', product }])

  await app.button('查看订单').tap()
  // The `s` flag lets `.*` run across the line breaks between the parts of a card.
  await expect(app.cards.first()).toContainText(/待发货.*帆布袋.*带拉链.*合计：￥0.00\+\s*500/s)
  await app.go(LEDGER)
  // Newest first: the exchange stands above the sign-in that came before it.
  await expect(app.cards.nth(0)).toContainText(/积分兑换.*-500/)
  await expect(app.cards.nth(1)).toContainText(/每日签到.*\+10/)
  await expect(app.button('签到领积分')).toBeHidden()
  expect(server.user()).toMatchObject({ score: score + 10 - 500, balance })
  expect(server.sent('app/sign/index')).toHaveLength(1)
})

test('an offer opened by its id alone is paid in cash and points, to the address picked', async ({ app, server }) => {
  await app.open(`${DETAIL}?pro_id=${POINTS_SAMPLES.crossBorder}`, { user: 'demo' })
  await expect(app.top.getByText('参考税率：9.1%')).toBeVisible()
  // The address held only `pro_id`, so the page had to find the goods id and the price in points
  // by itself before it could ask for the product.
  expect(server.sent('app/product/index')).toMatchObject([{ pro_id: '50', type: 'IN', id: '6', integralNum: '2000' }])

  // Replaced before the exchange, since the confirmation page asks for the settlement as it opens.
  // It is restored before the reload, which then succeeds.
  const restore = server.answer('app/order/SettlementNew', { code: 500, message: '内部错误' })
  await exchange(app, '250g')
  await expect(app.top.getByText('交易异常')).toBeVisible()
  // Without a settlement there is no price to agree to, so there must be nothing to confirm.
  await expect(app.button('确认兑换')).toBeHidden()
  restore()
  await app.button('重新加载').tap()
  // Another address is picked on its own page and has to survive the way back. The payment request
  // below then carries address 2, where the first test sent 1.
  await app.button(/西湖区/).tap()
  await app.radio('深圳市').tap()
  await app.back()
  await app.expectTop(CONFIRM)
  await expect(app.button(/深圳市/)).toBeVisible()

  await app.button('确认兑换').tap()
  await app.answerPayment('cancelled')
  await app.answer('确认')
  await app.expectTop(EXCHANGES, { order_type: 'payment' })
  await expect(app.tab('待付款')).toHaveAttribute('aria-selected', 'true')
  await expect(app.cards.first()).toContainText(/合计：￥108.01\+\s*2000/)
  expect(server.sent('app/integral/payment')).toMatchObject([{ address_id: '2' }])
  expect(server.sent('app/order/index')[0]).toMatchObject({ page: '1', order_type: 'IN', queryOrderType: 'payment' })

  await app.tab('待评价').tap()
  await app.cards.first().locator('.goods-line').getByRole('button', { name: '立即评价' }).tap()
  await app.expectTop('/pagesE/evaluate/evaluating', { num: 'all' })
})

test('the mall ends at its total, and offers that are not to be had say so', async ({ app, server }) => {
  await app.open(MALL, { user: 'demo' })
  await expect(app.button(/北屿意式.*29\s*元\+\s*900\s*积分/)).toBeVisible()
  await app.scrollToEnd()
  await expect(app.top.getByText('没有更多数据了')).toBeAttached()
  // Two pages and no third request: the list knows from the total that it is complete and doesn't
  // need an empty page to find out.
  expect(server.sent('app/integral/index').map(({ pageNo }) => pageNo)).toEqual(['1', '2'])

  // Offer ids count from one and follow the order of the array, so offer 3 sits at index 2. Its
  // `goodsId` then leads to the title on the card.
  const titleOf = (id: number) =>
    server.shop.goods.find((goods) => goods.id === server.shop.pointsOffers[id - 1]!.goodsId)!.title
  // Tapping a card leaves the mall, so each round opens it anew.
  for (const id of [POINTS_SAMPLES.soldOut, POINTS_SAMPLES.offShelf]) {
    await app.open(MALL, { user: 'demo' })
    await app.top.getByText(titleOf(id)).tap()
    await expect(app.button('立即兑换')).toBeDisabled()
  }
  // With no points left in the price, the headline still has to show the cash part. Unlike the two
  // offers above, this one keeps its button enabled and is turned down on the tap.
  server.shop.pointsOffers[POINTS_SAMPLES.ended - 1]!.points = 0
  await app.go(`${DETAIL}?pro_id=${POINTS_SAMPLES.ended}`)
  await expect(app.top.locator('.headline')).toContainText('￥6.00')
  await app.button('立即兑换').tap()
  await expect(app.toast).toHaveText('该活动已结束！')

  await app.open(MALL)
  await app.gate.getByRole('button', { name: '关闭' }).tap()
  await app.expectStack('/pages/tabBar/home')
})

test('each tab of the ledger pages by itself, and a later show starts all again', async ({ app, server }) => {
  await app.open(LEDGER, { user: 'demo' })
  await expect(app.cards.first()).toBeVisible()
  // While this answer is held, the tab must already show ten gains and nothing else, so it can't
  // be waiting for its own first page.
  const release = server.hold('app/sign/integral')
  await app.tab('获取明细').tap()
  await expect(app.cards.locator('.amount')).toHaveText(Array(10).fill(/^\+/))
  release()
  // One scroll may bring only one more page, so the scroll is repeated until the end mark shows.
  // The short timeout lets a round fail quickly and scroll again.
  await expect(async () => {
    await app.scrollToEnd()
    await expect(app.top.getByText('没有更多数据了')).toBeVisible({ timeout: 500 })
  }).toPass()
  // Page 1 comes from `app/sign/integral`, which is why the further pages begin at 2.
  const gainedPages = server.sent('app/sign/load_integral').filter(({ type }) => type === '1')
  expect(gainedPages.map(({ pageNo }) => pageNo)).toEqual(['2', '3'])

  await app.go('/pagesB/integral/guide')
  await expect(app.top.getByText('积分可在积分商城兑换商品')).toBeVisible()
  await app.back()
  // Polled, as the request after the return may still be on its way. Entries read type/page: `1/1`
  // is the tab of gains, and the last one shows the return asking for page one without that tab's
  // type.
  await expect
    .poll(() => server.sent('app/sign/integral').map(({ type, pageNo }) => `${type}/${pageNo}`))
    .toEqual(['/1', '1/1', '/1'])
  await expect(app.cards.first()).toContainText('+')

  server.answer('app/sign/Instructions', { code: 200, data: {} })
  await app.button('使用说明').tap()
  await expect(app.toast).toHaveText('暂无使用说明')
})

test('a bare text in place of a list of orders means that there are none, a page of a proxy does not', async ({
  app,
  server,
}) => {
  await app.open(EXCHANGES, { user: 'demo' })
  await app.button('删除订单').first().tap()
  // Replaced after the page has loaded and before the deletion is confirmed, so only the reload
  // that follows the deletion gets the bare text.
  const restore = server.answer('app/order/index', '暂无订单')
  await app.answer('确认')
  await expect(app.button('去逛逛')).toBeVisible()
  await expect(app.button('重新加载')).toBeHidden()
  await expect(app.toast).toHaveText('删除成功')
  restore()
  server.answer('app/order/index', '<html>')
  await app.open('/pagesC/preSale/myPreSale', { user: 'demo' })
  await expect(app.button('重新加载')).toBeVisible()
})

test('a tab that is chosen before the first answer does not cost the balance', async ({ app, server }) => {
  // Held before the page opens, so that the tab is switched while the very first request is still
  // pending.
  const release = server.hold('app/sign/integral')
  await app.open(LEDGER, { user: 'demo' })
  await app.tab('使用明细').tap()
  release()
  await expect(app.cards.first().locator('.amount')).toHaveText(/^-/)
  await expect(app.top.locator('.figure')).toHaveText(String(server.user().score))
})

test('with several sign-ins a day the button follows the server', async ({ app, server }) => {
  // The pause is 1 h, 1 min and 1 s in milliseconds. The popup may read 01：01：00 or, two seconds
  // in, 01：00：59, hence `0[01]` in the pattern below.
  server.shop.signIn = { points: 5, timesADay: 2, pause: 3_661_000 }
  // The next morning on the server, so that both sign-ins fall on one day.
  await app.setTime(Math.ceil(Date.now() / DAY) * DAY)
  await app.open('/pagesA/shop/sign', { user: 'demo' })
  await app.button('点击签到').tap()
  const popup = app.top.getByRole('dialog')
  await expect(popup).toContainText(/第1次签到获得5积分\s*今日还可签到1次，距离下次01：0[01]：\d\d/)

  await app.button('关闭').tap()
  await expect(app.button('今日已签')).toBeVisible()
  await app.passTime(3_661_000)
  await app.button('点击签到').tap()
  await expect(popup).toContainText(/第2次签到获得5积分\s*今日签到已完成，请明日再来/)
  await app.button('关闭').tap()
  await expect(app.button('今日已签')).toBeVisible()

  // The page is left open overnight.
  await app.passTime(DAY)
  await expect(app.button('点击签到')).toBeVisible()
  // Both of the day's sign-ins are used up directly in the records, as if by other phones. The
  // open page still offers the button, and the tap must bring it in line with the server.
  for (let phone = 0; phone < 2; phone++) movePoints(server.shop, server.user(), 5, SIGN_IN)
  await app.button('点击签到').tap()
  await expect(app.button('今日已签')).toBeVisible()
})
