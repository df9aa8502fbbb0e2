import { demoOrder, type DemoOrder } from '../../gateway/demo/orderHistory'
import { PRESALES } from '../../gateway/demo/presales'
import { shipOrder } from '../../gateway/rules/fulfilment'
import { expect, productOf, test, type App, type Server } from '../harness'

const LIST = 'app/order/indexByBusinessNew'
const ROUTE = '/pagesE/order/myOrder'

function cardOf(app: App, server: Server, name: DemoOrder) {
  const order = demoOrder(server.shop, name)
  const card = app.card(order.sNo)
  return { order, card, button: (label: string) => card.getByRole('button', { name: label, exact: true }) }
}

test('pages through the orders, and shows no row under another tab than its own', async ({ app, server }) => {
  await app.open(ROUTE, { user: 'demo' })
  await expect(app.cards).toHaveCount(10)
  await app.scrollToEnd()
  await expect(app.cards).toHaveCount(20)

  const release = server.hold(LIST, ({ queryOrderType }) => queryOrderType === 'send')
  await app.tab('待发货').tap()
  await expect(app.cards).toHaveCount(0)
  await expect.poll(() => server.sent(LIST)).toHaveLength(3)
  await app.tab('待评价').tap()
  const received = cardOf(app, server, 'received')
  await expect(received.card).toBeVisible()
  await app.receiveLate(release, /queryOrderType=send/)
  await expect(app.card('待发货')).toHaveCount(0)
  await received.button('立即评价').last().tap()
  await app.expectStack(ROUTE, '/pagesE/evaluate/evaluating')
  expect(app.query()).toEqual({ order_details_id: String(received.order.lines[1]?.id), num: 'all' })

  await app.back()
  await expect
    .poll(() => server.sent(LIST).map(({ page, queryOrderType }) => `${page} ${queryOrderType}`))
    .toEqual(['1 ', '2 ', '1 send', '1 evaluete', '1 evaluete'])
})

test('an order that is being confirmed stays so on a card that is drawn anew', async ({ app, server }) => {
  await app.open(`${ROUTE}?status=3`, { user: 'demo' })
  const shipped = cardOf(app, server, 'shipped')
  await shipped.button('确认收货').tap()
  const release = server.hold('app/order/ok_Order')
  await app.answer('确认')
  await expect.poll(() => server.sent('app/order/ok_Order')).toHaveLength(1)
  await app.tab('全部').tap()
  await shipped.button('确认收货').tap()
  await app.page.waitForTimeout(300)
  await expect(app.dialog).toBeHidden()
  release()
  await expect(app.toast).toHaveText('收货成功！')
})

test("an order's buttons rest from its dialog to the end of the reload; another's do not", async ({ app, server }) => {
  await app.open(`${ROUTE}?status=3`, { user: 'demo' })
  const shipped = cardOf(app, server, 'shipped')
  await app.doubleTap(shipped.button('确认收货'))
  await expect(app.dialog).toContainText('请确认已收到，否则您可能钱货两空')
  const release = server.hold(LIST)
  await app.answer('确认')
  await expect(app.toast).toHaveText('收货成功！')
  await expect.poll(() => server.sent(LIST)).toHaveLength(2)
  await shipped.button('确认收货').tap()
  await shipped.button('查看物流').tap()

  const pickup = cardOf(app, server, 'toCollect')
  await pickup.button('提取码').tap()
  const popup = app.top.getByRole('dialog', { name: '提取码' })
  await expect(popup).toContainText(`验证码:${pickup.order.pickup?.code}`)
  await expect(popup).not.toContainText('已提取')
  await app.back()
  await expect(popup).toBeHidden()
  await expect(app.dialog).toBeHidden()
  await app.expectStack(ROUTE)
  release()
  await expect(shipped.card).toBeHidden()
  expect(server.sent('app/order/ok_Order')).toMatchObject([{ order_id: String(shipped.order.id) }])

  server.answer('app/order/see_extraction_code', { code: 109, message: '没有提取码' })
  await pickup.button('提取码').tap()
  await expect(app.toast).toHaveText('没有提取码')
  await expect(popup).toBeHidden()

  const parcels = cardOf(app, server, 'parcels')
  await parcels.button('延长收货').tap()
  await expect(app.dialog).toContainText('请确认延长收货3天')
  await app.answer('确认')
  await expect(parcels.button('延长收货')).toBeDisabled()
})

test('pays only what the server still holds open, then cancels, buys again and deletes', async ({ app, server }) => {
  await app.open(ROUTE, { user: 'demo' })
  const { order, card, button } = cardOf(app, server, 'unpaid')
  for (const [answer, text] of [
    [{ code: 200, data: { status: '6' } }, '订单关闭，支付失败'],
    [{ code: 109, message: '稍后再试' }, '稍后再试'],
  ] as const) {
    const restore = server.answer('app/order/order_details', answer)
    const reloaded = app.page.waitForResponse((response) =>
      /indexByBusinessNew/.test(response.request().postData() ?? ''),
    )
    await button('立即付款').tap()
    await expect(app.toast).toHaveText(text)
    await (await reloaded).finished()
    await app.expectStack(ROUTE)
    restore()
  }
  await button('立即付款').tap()
  await app.expectTop('/pagesE/order/order_payment', { order_id: String(order.id), ordertype: 'GM', type: 'XQ' })
  await expect(app.top).toContainText('376.00')
  await app.open(ROUTE, { user: 'demo' })

  server.loseAnswer('app/order/removeOrder')
  await button('取消订单').tap()
  await app.answer('确认')
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await expect(card).toContainText('交易关闭')

  await button('再次购买').tap()
  await app.expectTop('/pagesE/pay/orderDetailsr', { buy_again: 'true', commodity_type: '0' })
  await expect(app.top).toContainText('茉莉花茶')
  expect(server.sent('app/order /buy_again')).toMatchObject([{ action: 'order ', id: String(order.id) }])
  await app.back()

  // On another phone.
  order.deletedByBuyer = true
  await button('删除订单').tap()
  await app.answer('确认')
  await expect(app.toast).toHaveText('订单不存在')
  await expect(card).toBeHidden()
})

test('warns before a presale is cancelled whose deposit was paid on another phone meanwhile', async ({
  app,
  server,
}) => {
  const order = server.placeOrder({ product: productOf(PRESALES.deposit), type: 'PS' })
  await app.open(ROUTE, { user: 'demo' })
  const card = app.card(order.sNo)
  await expect(card).toContainText('待付款-支付订金')
  server.payOrder(order)
  await card.getByRole('button', { name: '取消订单' }).tap()
  await expect(app.dialog).toContainText('您已支付订金，确定要取消订单吗？')
  await app.answer('取消')

  // Over another order, the question would seem to be about that one.
  const unpaid = server.placeOrder({ product: productOf(PRESALES.deposit), type: 'PS' })
  await app.open(ROUTE, { user: 'demo' })
  const release = server.hold('app/order/order_details')
  await app.card(unpaid.sNo).getByRole('button', { name: '取消订单' }).tap()
  await app.go(`/pagesE/order/order?order_id=${demoOrder(server.shop, 'unpaid').id}`)
  await app.receiveLate(release, /order_details&/)
  await expect(app.dialog).toBeHidden()
})

test('searches by name or number, and follows an order that changes meanwhile', async ({ app, server }) => {
  await app.open(ROUTE, { user: 'demo' })
  await app.button('搜索').tap()
  await expect(app.toast).toHaveText('请输入搜索关键词')
  await app.top.getByRole('searchbox').fill('普洱')
  await app.button('搜索').tap()
  await app.expectTop('/pagesE/order/orderSearch', { sreach_value: '普洱' })
  const { order, card, button } = cardOf(app, server, 'toShip')
  await expect(app.cards).toHaveText([/青岚茶业.*普洱.*挂耳.*共3件\s*合计￥298\.00/])
  await button('提醒发货').tap()
  await expect(button('提醒发货')).toBeDisabled()

  await card.getByText('普洱').tap()
  await app.expectTop('/pagesE/order/order', { order_id: String(order.id) })
  shipOrder(server.shop, order)
  await app.back()
  await expect(card).toContainText('待收货')
})

test("a store's group buy leads to its group, and a closed one to the group buys", async ({ app, server }) => {
  const order = [1, 7].map((status) => ({ id: status, status, otype: 'pt', sNo: `PT${status}`, shop_id: 1 }))
  server.answer(LIST, { code: 200, data: { order } })
  await app.open(ROUTE, { user: 'demo' })
  await expect(app.cards.first().getByRole('button')).toHaveText(['拼团详情', '提醒发货'])
  await app.button('再次购买').tap()
  await app.expectTop('/pagesA/group/group')
  await app.back()
  await app.button('拼团详情').tap()
  await app.expectTop('/pagesA/group/group_end', { sNo: 'PT1', returnR: '1' })
})

test('a row without a store only shows; a visitor is asked to sign in', async ({ app, server }) => {
  const list = [{ list: [{ id: 1, p_name: '茶', comments_type: 1, r_status: 4, re_type: 1 }] }]
  server.answer(LIST, {
    code: 200,
    data: { order: [{ id: 1, status: 0, shop_id: '0', ismch: true, list }, { id: 2 }] },
  })
  await app.open(ROUTE, { user: 'demo' })
  await expect(app.cards.first()).toHaveText(/^\s*茶\s*共0件\s*合计\s*$/)
  await expect(app.cards.first().getByRole('button')).toHaveCount(0)

  await app.open(ROUTE)
  await expect(app.gate).toBeVisible()
  expect(server.sent(LIST)).toHaveLength(1)
})
