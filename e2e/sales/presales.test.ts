/*
 * Follows presale orders from the list through deposit and balance to cancelling, closing and
 * after-sale. Pages are driven through `app`, while `server.shop` serves both as the source of
 * expected ids and sums and as the place to change them in mid-flow. An order taken from it is a
 * live object, so its status can be read again after a payment without another lookup. Amounts
 * there are in cents, whereas the pages show yuan. Several tests bend single answers by holding,
 * losing or rewriting them, and must do so before the step that asks for them.
 */
import { PRESALES } from '../../gateway/demo/presales'
import { walletEntries } from '../../gateway/rules/ledgers'
import { expect, HOUR, test } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'
import { buy } from './steps'

const LIST = '/pagesC/preSale/preSale'
const GOODS = '/pagesC/preSale/goodsDetailed'
const MINE = '/pagesC/preSale/myPreSale'
const DETAIL = '/pagesC/preSale/order'

test('demo pays a deposit, and in its window the balance', async ({ app, server }) => {
  server.verifyRealName()
  await app.open(LIST, { user: 'demo' })
  await app.top.getByRole('searchbox').fill('龙井')
  await app.button('搜索').tap()
  // Waiting for one card is needed before the tap, since a Playwright locator that matches several
  // elements refuses to act.
  await expect(app.cards).toHaveCount(1)
  await app.cards.tap()
  await expect(app.top).toContainText(/订金 ￥50\.00.*距预售结束.*尾款\s*￥218\.00/)
  await buy(app, /立即付订金/, '100g')
  await expect(app.top).toContainText('付款金额：￥50.00')
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesE/pay/payResult')

  // The order just placed is the last one in the shop. The constant is used to the end of the
  // test, where its status has changed with the second payment.
  const order = server.shop.orders.at(-1)!
  await app.button('查看订单').tap()
  await app.expectTop(DETAIL, { order_id: `${order.id}` })
  // The sums have to agree: a total of 238.00 less the deposit of 50.00 leaves 188.00.
  await expect(app.top).toContainText(/待付款-支付尾款.*开始支付尾款.*订单总价￥238\.00.*需付尾款￥188\.00/)
  await app.button('取消订单').tap()
  await expect(app.dialog).toContainText('您已支付订金，确定要取消订单吗？')
  // Answering 取消 declines the question and so keeps the order, which the rest of the test still
  // needs.
  await app.answer('取消')

  await app.go('/pagesE/order/myOrder')
  await expect(app.cards.first()).toContainText(/待付款-支付尾款.*￥238\.00/)
  // The address of an ordinary order is used on purpose; it must lead on to the presale's own
  // page.
  await app.go(`/pagesE/order/order?order_id=${order.id}`)
  await app.expectTop(DETAIL)

  await app.go(MINE)
  await expect(app.cards.first()).toContainText(/待付款-支付尾款.*付尾款后15天内发货.*开始付尾款/)
  // Time is set from the order's own start of the balance window, twelve hours in, so the test
  // does not depend on when it runs.
  await app.setTime(order.marks.presale!.balanceFrom + 12 * HOUR)
  await app.tab('待付款').tap()
  await expect(app.cards.first()).toContainText('尾款支付倒计时')
  await app.cards.first().getByRole('button', { name: '立即付款' }).tap()
  await app.expectTop('/pagesE/order/order_payment', {
    order_id: `${order.id}`,
    showPay: 'true',
    ordertype: 'NO',
    type: 'XQ',
  })
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesE/pay/payResult')

  const paid = walletEntries(server.shop, server.user()).filter(({ sNo }) => sNo === order.sNo)
  // The balance was paid last and is listed first. With a total of 23800 cents the entries are
  // 18800 and 5000; `Math.abs` leaves their sign out of the comparison.
  expect(paid.map(({ amount }) => Math.abs(amount))).toEqual([order.total - 5000, 5000])
  expect(order.status).toBe(1)
  await app.go(`/pagesC/preSale/order?order_id=${order.id}`)
  await expect(app.top).toContainText(/已付款.*订金\s*￥50\.00\s*需付尾款\s*￥0\.00/)
})

test('a refused purchase can be confirmed again; an unclear deposit is not called unpaid', async ({ app, server }) => {
  server.verifyRealName()
  await app.open(`${GOODS}?pro_id=${PRESALES.deposit}&id=5`, { user: 'demo' })
  const [sku] = server.shop.goods.find(({ id }) => id === PRESALES.deposit)!.skus
  await app.button(/立即付订金/).tap()
  // These steps are `buy` written out, with the same pause against a double press, because the
  // stock has to run out between the choice and the confirmation, and `buy` itself expects to
  // reach the payment page.
  await app.page.waitForTimeout(1000)
  await app.button('100g').tap()
  sku.stock = 0
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('库存不足')
  sku.stock = 9
  // The refusal makes the page load its goods once more. The pause after it gives the restored
  // stock time to arrive, as a counted request need not have been shown yet.
  await expect.poll(() => server.sent('app/product/index').length).toBe(2)
  await app.page.waitForTimeout(500)

  // No value is passed, so `buy` taps none and relies on 100g still being chosen from the refused
  // attempt.
  await buy(app, /立即付订金/)
  // Keeps the payment notice from the server until `arrive` is called. Up to then the order counts
  // as waiting for its deposit, though the customer has paid, so the toast speaks of a result
  // being confirmed.
  const arrive = server.postponeNotices()
  await submitOrder(app, '微信支付')
  await app.answerPayment('paidWithoutResult')
  await expect(app.toast).toHaveText('支付结果确认中，请稍后查看')
  await app.expectStack(GOODS, MINE)
  await expect(app.cards.first()).toContainText('待付款-支付订金')
  await app.cards.first().getByText('龙井').tap()
  await expect(app.top).toContainText(/待付款-支付订金0时2\d分\d+秒后订单关闭/)
  expect(server.sent('app/order/payment')).toMatchObject([{ type: 'PS', cart_id: '', shippingType: '1' }])
  // Looks through every request of the test: an id that belongs to flash sales must not slip into
  // a presale.
  expect(JSON.stringify(server.sent('*'))).not.toContain('sec_id')

  // With the notice delivered, the same order now warns about a paid deposit when it is cancelled.
  await arrive()
  await app.back()
  await app.cards.first().getByRole('button', { name: '取消订单' }).tap()
  await expect(app.dialog).toContainText('您已支付订金，确定要取消订单吗？')
})

test('a deposit from the wallet whose answer is lost is taken once', async ({ app, server }) => {
  server.verifyRealName()
  const { balance } = server.user()
  await app.open(`${GOODS}?pro_id=${PRESALES.deposit}`, { user: 'demo' })
  await buy(app, /立即付订金/, '100g')
  // The payment goes through but its answer does not reach the app. Success must still be shown,
  // and a balance lower by 5000, not 10000, proves that nothing was taken twice.
  server.loseAnswer('app/pay/wallet_pay')
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await expect(app.toast).toHaveText('支付成功！')
  await app.expectStack(GOODS, '/pagesE/pay/payResult')
  expect(server.user().balance).toBe(balance - 5000)
})

test('the goods page widens its description and no more, shares, and leads to the service', async ({ app, server }) => {
  server.intercept('app/product/index', async (_request, usual) => {
    const answer = (await usual()) as { data: { pro: { content: string; img_arr: string[] } } }
    const { pro } = answer.data
    // The word src stands in the text and in the picture's query as well as in the tag, so a
    // careless text replacement would damage one of them. The picture starts 20 wide and has to
    // end as wide as the paragraph.
    pro.content = `<p>src 之茶</p><img alt="茶园" width="20" src="${pro.img_arr[0]}?src=1"><table><tr><td>产地</td></tr></table>`
    return answer
  })
  await app.open(`${GOODS}?pro_id=${PRESALES.deposit}&url=https://stranger.test/`, { user: 'demo' })
  const words = app.top.getByText('src 之茶', { exact: true })
  const picture = app.top.getByAltText('茶园')
  await expect(picture).toHaveAttribute('src', /^[^ ]+\?src=1$/)
  const { width } = (await words.boundingBox())!
  for (const widened of [picture, app.top.getByRole('table')])
    expect((await widened.boundingBox())?.width).toBeCloseTo(width, 0)

  await app.button('分享店铺').tap()
  await expect(app.top.getByRole('dialog')).toBeVisible()
  // Going back closes the sharing sheet and leaves the page, whose 客服 button is tapped next.
  await app.back()
  await app.button('客服').tap()
  await app.expectTop('/pagesE/message/service', { mch_id: '' })
})

test('no query signs a visitor in', async ({ app, server }) => {
  const handOver = 'access_id=stranger&phone=13900000000&url=https://stranger.test/'
  await app.open(`${LIST}?${handOver}`)
  await expect(app.cards.first()).toBeVisible()
  await app.go(`${GOODS}?pro_id=${PRESALES.fullOver}&${handOver}`)
  await expect(app.button('立即购买')).toBeDisabled()
  await app.go(`${MINE}?${handOver}`)
  await expect(app.gate).toBeVisible()
  // Checks both ways a query could leak in: what the app stored and what it sent.
  expect(JSON.stringify([await app.stored(), server.sent('*')])).not.toMatch(/stranger|13900000000/)
})

test('past its deadline an unpaid order is asked for until the server has closed it', async ({ app, server }) => {
  // Picks a presale order with status 0 and no payments, the state in which the closing countdown
  // runs.
  const order = server.shop.orders.find(({ type, status, payments }) => type === 'PS' && !status && !payments.length)!
  let behind: unknown
  server.intercept('app/order/order_details', async (_request, usual) => {
    // `??=` keeps the first answer and repeats it, so the server seems to lag behind the deadline.
    // Requests one to three get this old state and the fourth gets the real one, so the page has
    // to ask again by itself.
    const answer = (behind ??= await usual())
    return server.sent('app/order/order_details').length < 4 ? answer : usual()
  })
  await app.open(`/pagesC/preSale/order?order_id=${order.id}`, { user: 'demo' })
  await expect(app.top).toContainText(/待付款0时2\d分\d+秒后订单关闭/)
  await app.passTime(HOUR)
  await expect(app.top).toContainText('交易关闭', { timeout: 15_000 })
  // Exactly four: the page asked until it learned of the closing and then stopped.
  expect(server.sent('app/order/order_details')).toHaveLength(4)
})

test('an after-sale leads to its parcels and its detail, and goes back with its texts as typed', async ({
  app,
  server,
}) => {
  // Several cards carry buttons of the same name, so each lookup is tied to the card of its goods.
  const button = (goods: string, name: string) => app.card(goods).getByRole('button', { name })
  await app.open(MINE, { user: 'demo' })
  await app.tab('售后').tap()
  await button('折扇', '查看物流').tap()
  await expect(app.top).toContainText('远行快递')
  await app.back()
  await button('靠垫', '查看物流').tap()
  await expect(app.top).toHaveAttribute('data-route', '/pagesB/expressage/expressage')
  await app.back()
  await button('钢笔', '查看详情').tap()
  await expect(app.top).toContainText('退款中请您寄回商品')
  await app.back()
  await button('钢笔', '寄回商品').tap()
  await expect(app.top).toContainText('400-000-0009')
  await app.button(/请选择快递名称/).tap()
  // Confirms the courier that the wheel already shows. The pattern takes 确认 as well as 确定.
  await app.button(/^确[认定]$/).tap()
  await app.field('填写快递单号').fill('YX1000200030')
  await app.field('请填写联系人姓名').fill('Lin Zhixing')
  await app.field('请填写电话号码').fill('13800138000')
  await app.button('提交').tap()
  await expect(button('钢笔', '查看物流')).toBeVisible()
  // The name must arrive with its capitals and its space, just as it was typed.
  expect(server.sent('app/order/back_send')).toMatchObject([{ lxr: 'Lin Zhixing' }])
  await app.tab('待发货').tap()
  // The chosen tab is written into the address, so a reload or a return can find it again.
  await app.expectTop(MINE, { status: '2' })
})
