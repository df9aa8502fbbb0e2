import { demoOrder } from '../../gateway/demo/orderHistory'
import { HOUR } from '../../gateway/rules/clock'
import { collectOrder } from '../../gateway/rules/fulfilment'
import { expect, test, type App } from '../harness'

const DETAIL = 'app/order/order_detailsNew'
const ROUTE = '/pagesE/order/order'

const state = (app: App, name: string) => app.top.getByRole('heading', { name, exact: true })

test('an unpaid order counts down, and reloads once when the phone slept past its end', async ({ app, server }) => {
  const { id } = demoOrder(server.shop, 'unpaid')
  await app.open(`${ROUTE}?order_id=${id}`, { user: 'demo' })
  await expect(app.top).toContainText(/0时2\d分\d+秒后订单关闭/)
  await app.passTime(HOUR)
  await expect(state(app, '交易关闭')).toBeVisible()
  await expect(app.button('再次购买')).toBeVisible()
  await expect(app.button('立即付款')).toBeHidden()

  await app.button('删除订单').tap()
  await app.answer('确认')
  await app.expectStack('/pages/tabBar/home')
  const sent = { module: 'app', action: 'order', app: 'order_detailsNew', order_id: String(id) }
  expect(server.sent(DETAIL)).toEqual(Array(2).fill({ ...sent, access_id: expect.any(String) }))
})

test('follows what the store or another phone has done to the order meanwhile', async ({ app, server }) => {
  const pickup = demoOrder(server.shop, 'toCollect')
  await app.open(`${ROUTE}?order_id=${pickup.id}`, { user: 'demo' })
  await app.button('提取码').tap()
  await expect(app.top.getByRole('dialog', { name: '提取码' })).toContainText('验证码')
  collectOrder(server.shop, pickup, pickup.pickup!.code)
  await app.button('关闭').tap()
  await expect(state(app, '交易成功')).toBeVisible()

  const closed = demoOrder(server.shop, 'cancelled')
  await app.open(`${ROUTE}?order_id=${closed.id}`, { user: 'demo' })
  await expect(state(app, '交易关闭')).toBeVisible()
  closed.deletedByBuyer = true
  await app.button('再次购买').tap()
  await expect(app.button('重新加载')).toBeVisible()
})

test.describe('in New York', () => {
  test.use({ timezoneId: 'America/New_York' })
  test('on a phone that is two hours fast, an order closes when the server says so', async ({ app, server }) => {
    await app.setPhoneClock(Date.now() + 2 * HOUR)
    await app.open(`${ROUTE}?order_id=${demoOrder(server.shop, 'unpaid').id}`, { user: 'demo' })
    await expect(app.top).toContainText(/0时2\d分\d+秒后订单关闭/)
  })
})

test('leads to goods, after-sale and review with what those pages need', async ({ app, server }) => {
  const visit = async (control: ReturnType<App['button']>, route: Parameters<App['expectTop']>[0]) => {
    await control.tap()
    await app.expectTop(route)
    const query = app.query()
    await app.back()
    await app.expectTop(ROUTE)
    return query
  }
  const open = async (name: Parameters<typeof demoOrder>[1]) => {
    const order = demoOrder(server.shop, name)
    await app.open(`${ROUTE}?order_id=${order.id}`, { user: 'demo' })
    return { order, order_details_id: String(order.lines[0]?.id) }
  }
  const CHOICE = '/pagesA/returnGoods/returnGoods'

  const { order, order_details_id } = await open('toShip')
  const refund = app.button('申请退款').first()
  expect(await visit(refund, CHOICE)).toEqual({ rType: 'true', order_details_id, order_anking: '1', r_status: '1' })
  expect(await visit(app.button('批量售后'), '/pagesE/order/batchOrder')).toEqual({ orde_id: String(order.id) })
  expect(await visit(app.button(/普洱/), '/pagesE/goods/goodsDetailed')).toEqual({ pro_id: '23' })
  order.status = 2
  await open('toShip')
  expect(await visit(refund, CHOICE)).toEqual({ order_details_id, order_anking: '1', r_status: '2' })

  const abroad = await open('crossBorder')
  expect(await visit(refund, '/pagesA/returnGoods/refund')).toEqual({
    order_details_id: abroad.order_details_id,
    order_anking: '2',
    rType: '',
    isbatch: 'true',
    refund_type: '2',
  })

  const flash = await open('flashSale')
  const review = app.top.locator('footer').getByRole('button', { name: '立即评价' })
  expect(await visit(review, '/pagesE/evaluate/evaluating')).toEqual({
    order_details_id: flash.order_details_id,
    num: 'all',
  })
})

test('a group order is asked for by its kind, and cancelled when its group has failed', async ({ app, server }) => {
  const data = { status: 0, otype: 'PP', pttype: 'cantuan', gstatus: { ptstatus: 3 } }
  server.answer('app/pthd_groupbuy/order_details', { code: '200', data })
  server.answer('app/order/order_details', { code: 200, data: {} })
  const { id, closedAt } = demoOrder(server.shop, 'unpaid')
  expect(closedAt).toBeUndefined()
  for (const paymentDoubts of [{ [`order:${id}`]: [Date.now()] }, {}]) {
    await app.open(`${ROUTE}?order_id=${id}&group=1&a_type=1`, { user: 'demo', storage: { paymentDoubts } })
    await expect(app.toast).toHaveText('此团已失败，请重新选择参团或开团')
  }
  await expect.poll(() => demoOrder(server.shop, 'unpaid').closedBy).toBe('buyer')
  expect(server.sent('app/order/removeOrder')).toHaveLength(1)

  await app.open(`${ROUTE}?order_id=${id}&group=1&a_type=1&status=2`, { user: 'demo' })
  await expect(app.top).toContainText('实付款')
  expect(server.sent('app/order/order_details')).toMatchObject([{ m: 'order_details' }])

  const find = server.answer(DETAIL, { code: 404, message: '订单不存在' })
  await app.open(`${ROUTE}?order_id=${id}`, { user: 'demo' })
  await expect(app.button('重新加载')).toBeVisible()
  find()
  await app.open(`${ROUTE}?order_id=${id}`)
  await expect(app.button('立即登录')).toBeVisible()
})

test('each waybill has its own trace, and no other', async ({ app, server, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const { sNo } = demoOrder(server.shop, 'parcels')
  await app.open(`/pagesB/expressage/expressage?sNo=${sNo}`, { user: 'demo' })
  await app.button(/物流单号：TC20480017/).tap()
  await app.expectTop('/pagesE/expressage/expressage', { sNo })
  await expect(app.top.getByRole('tab')).toHaveText(['快递运单1', '快递运单2', '商家配送', '自助物流'])
  const trace = app.top.getByRole('listitem')
  await expect(trace.first()).toHaveText(/^20\d\d\/\d\d\/\d\d \d\d:\d\d:\d\d\s*快件正在派送中/)

  const reconnect = server.cut('app.logistics.order.trail')
  await app.tab('快递运单2').tap()
  await expect(app.toast).toHaveText('数据加载失败！')
  await expect(trace).toHaveCount(0)
  reconnect()
  await app.button('重新加载').tap()
  await expect(trace).toHaveCount(4)

  await app.tab('商家配送').tap()
  await expect(trace).toHaveCount(0)
  await app.go('/pagesE/message/service')
  await app.back()
  await expect.poll(() => server.sent('app.logistics.order.list')).toHaveLength(2)
  await expect(app.top).toContainText(/配送员姓名：何师傅.*商品信息：雪松香薰蜡烛/)
  await app.button('复制').tap()
  await expect(app.toast).toHaveText('复制成功')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe('13800138020')

  const cleared = demoOrder(server.shop, 'cleared')
  await app.open(`/pagesE/expressage/expressage?sNo=${cleared.sNo}`, { user: 'demo' })
  await expect(app.top).toContainText(/EA\d+CN/)
  await expect(trace.last()).toHaveText(/^20\d\d-\d\d-\d\d [\d:]+\s*商家已发货/)
})
