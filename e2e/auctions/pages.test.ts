import { callerOf } from '../../gateway/testing'
import { DAY, expect, MINUTE, test } from '../harness'
import { submitOrder } from '../harness/paying'
import { AUCTIONS, bid, BIDDING, CHECKOUT, confirm, DETAIL, linkTo, LIST, MINE } from './auctions'

const POLL = 'app/auction/timeRequest'
const A_CYCLE = { timeout: 15_000 }

test('the list pages to its end, and its dialog leads the winner to a checkout with pickup', async ({
  app,
  server,
}) => {
  await app.open(LIST, { user: 'demo' })
  await expect(app.cards).toHaveCount(10)
  await app.scrollToEnd()
  await expect(app.cards).toHaveCount(15)
  await app.scrollToEnd()
  await expect(app.toast).toHaveText('没有更多数据了')

  await app.card('手作茶点').click()
  await confirm(app).click()
  await app.expectStack(LIST, CHECKOUT)
  await expect(app.top.getByText('手作茶点')).toBeVisible()
  expect(server.sent('app/order/Settlement')).toMatchObject([{ product_type: 'JP', auction_id: `${AUCTIONS.won}` }])
  await expect(app.top.getByText('免邮')).toBeHidden()
  await app.top.getByText(/^(到店)?自提$/).click()
  await expect(app.top.getByText('免邮')).toBeVisible()
})

test('an upcoming auction waits for its start and then leads its bidder on', async ({ app, server }) => {
  await app.open(LIST, { user: 'demo' })
  await app.tab('即将开拍').click()
  await expect(app.cards).toHaveCount(3)
  await app.passTime(5 * MINUTE)
  await expect(app.cards).toHaveCount(2)
  await app.card('古树普洱').filter({ hasText: '待开拍' }).click()
  await expect(app.button('未开拍')).toBeDisabled()
  await app.expectStack(LIST, DETAIL)

  // Another phone has announced the start first.
  server.answer('app/auction/startAution', { code: 500, message: '竞拍已开始' })
  await app.passTime(25 * 60 * MINUTE)
  await expect(app.top.getByText('正在进行中')).toBeVisible(A_CYCLE)
  await app.expectStack(LIST, BIDDING)
  expect(server.sent('app/auction/startAution')).toHaveLength(1)
})

test('the end is announced once, and a covered page waits with the outcome', async ({ app, server }) => {
  await app.open(linkTo(AUCTIONS.endingSoon))
  await app.button('竞拍规则').click()
  await expect(app.top.getByText('保证金').first()).toBeVisible()
  await app.passTime(10 * MINUTE)
  await expect.poll(() => server.sent('app/auction/detail').length).toBe(2)
  await app.expectStack(DETAIL, '/pagesA/bidding/bidding_rule')

  await app.back()
  await expect(app.top.getByText('恭喜 许** 成功获拍')).toBeVisible()
  await app.expectTop(BIDDING, { mark: '2' })
  expect(server.sent('app/auction/startAution')).toHaveLength(1)
})

test('the end of a withdrawn auction is announced once too', async ({ app, server }) => {
  await app.open(linkTo(AUCTIONS.withdrawn, 1, true))
  await expect(app.top.getByText('已失效')).toBeVisible()
  await app.passTime(30 * DAY)
  await expect(app.toast).toHaveText('竞拍已结束')
  await app.page.waitForTimeout(2500)
  expect(server.sent('app/auction/startAution')).toHaveLength(1)
})

test('the bidding page keeps its own auction, its poll and its price', async ({ app, server }) => {
  test.slow()
  const id = AUCTIONS.joined
  await app.open(MINE, { user: 'demo' })
  const reconnect = server.cut(POLL)
  await app.card('盖碗').click()
  await expect.poll(() => server.sent(POLL).length).toBeGreaterThan(0)
  reconnect()
  callerOf(server.shop, 'suwanqing')('app/auction/bid', { id, price: 200 })
  await expect(app.top.getByText('丨4 条')).toBeVisible(A_CYCLE)

  await app.go(linkTo(AUCTIONS.withdrawn, 1, true))
  await expect(app.top.getByText('已失效')).toBeVisible()
  await app.back()

  // A poll that was asked before the bid is answered after it.
  const late = { asked: false, answer() {} }
  const answered = new Promise<void>((resolve) => (late.answer = resolve))
  await app.page.route('**/gw**', async (route) => {
    if (late.asked || !route.request().postData()?.includes('timeRequest')) return route.fallback()
    const response = await route.fetch()
    late.asked = true
    await answered
    await route.fulfill({ response })
  })
  await expect.poll(() => late.asked, A_CYCLE).toBe(true)
  await app.button('出价').click()
  await bid(app, '210')
  await expect(app.top.getByText('丨5 条')).toBeVisible()
  const arrival = app.page.waitForResponse(async (response) => (await response.text()).includes('"max_price":"200.00"'))
  late.answer()
  await arrival
  await app.button('分享').click()
  expect(await app.top.getByText('最新价').locator('..').innerText()).toContain('210')
  await app.button('二维码分享').click()
  await expect.poll(() => server.sent('app/getcode/share')).toMatchObject([{ type: 'JP', bindding_id: `${id}` }])
  expect(server.sent('app/auction/bid')).toMatchObject([{ id: `${id}`, price: '210' }])

  await app.top.getByRole('dialog', { name: '分享海报' }).getByRole('button', { name: '关闭' }).click()
  await app.passTime(MINUTE)
  await app.button('出价').click()
  server.loseAnswer('app/auction/bid')
  await bid(app, '220')
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await expect(confirm(app)).toBeHidden()
  await expect(app.top.getByText('丨6 条')).toBeVisible()
})

test('the poll ends with its sign-in, so that the popup comes once', async ({ app, server }) => {
  await app.open(linkTo(AUCTIONS.joined), { user: 'demo' })
  // Who has joined is led on, to a page with a poll of its own.
  await app.expectStack(BIDDING)
  server.answer(POLL, { code: 203 })
  await expect(app.gate).toBeVisible(A_CYCLE)
  // The refused poll asks once more as a visitor.
  await expect.poll(() => server.sent(POLL).pop()).toMatchObject({ access_id: '' })
  await app.gate.getByRole('button', { name: '关闭' }).tap()
  const asked = server.sent(POLL).length
  await app.page.waitForTimeout(6000)
  await expect(app.gate).toBeHidden()
  expect(server.sent(POLL)).toHaveLength(asked)

  await app.signIn('demo')
  await app.go(linkTo(AUCTIONS.startingSoon, 0))
  server.answer('app/auction/startAution', { code: 203 })
  await app.passTime(5 * MINUTE)
  await app.gate.getByRole('button', { name: '关闭' }).tap()
  await app.page.waitForTimeout(6000)
  await expect(app.gate).toBeHidden()
})

test('only the server names the winner, who is led to pay until the lot is paid', async ({ app, server }) => {
  const id = AUCTIONS.joined
  server.verifyRealName()
  const auction = server.shop.auctions.find((each) => each.id === id)!
  callerOf(server.shop, 'demo')('app/auction/bid', { id, price: 200 })
  await app.open(MINE, { user: 'demo' })
  await app.card('盖碗').click()
  await expect(app.top.getByText('丨4 条')).toBeVisible()

  // After the last poll somebody else leads, and then demo again.
  server.cut(POLL)
  const leader = auction.bids[0]!
  auction.bids.unshift({ ...leader, userId: 4 })
  const reconnect = server.cut('app/auction/end_detail')
  await app.passTime(33 * 60 * MINUTE)
  await expect(app.top.getByText('已结束').first()).toBeVisible()
  await expect(app.top.getByText('成功获拍')).toBeHidden()
  reconnect()
  await expect(app.top.getByText(/恭喜 .\*\* 成功获拍/)).not.toContainText('林')
  await expect(confirm(app)).toBeHidden()

  auction.bids.shift()
  await app.back()
  await expect(app.card('盖碗')).toContainText('竞拍成功')
  // The page can do without the list of the own lots.
  const relist = server.cut('app/auction/index')
  await app.card('盖碗').click()
  await confirm(app).click()
  relist()
  await submitOrder(app, '微信支付')
  await app.answerPayment('cancelled')
  await app.answer('取消')
  await app.expectStack(MINE, BIDDING)
  await expect(app.top.getByText('待付款', { exact: true })).toBeVisible()
  await confirm(app).click()
  await app.expectTop('/pagesE/order/orderSearch')
  await expect(app.button('立即付款')).toBeVisible()

  await app.back()
  await app.top.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  await app.passTime(2 * DAY)
  await app.back()
  await app.card('盖碗').click()
  await expect(app.top.getByText('未及时付款，商品已流拍')).toBeVisible()
  await expect(confirm(app)).toBeHidden()
})

test('a refused bid shows how the lot stands by now', async ({ app, server }) => {
  const id = AUCTIONS.joined
  await app.open(MINE, { user: 'demo' })
  await app.card('盖碗').click()
  await app.button('出价').click()
  server.cut(POLL)
  callerOf(server.shop, 'suwanqing')('app/auction/bid', { id, price: 200 })
  await bid(app, '160')
  await expect(app.dialog).toContainText('出价不得低于 210.00 元')

  server.shop.auctions.find((each) => each.id === id)!.endsAt = Date.now()
  await bid(app, '210')
  await expect(app.top.getByText('已结束').first()).toBeVisible()
  await expect(app.dialog).toBeHidden()
})

test('my auctions load once when one of them ends', async ({ app, server }) => {
  await app.open(MINE, { user: 'demo' })
  await expect(app.card('盖碗')).toContainText(/距结束 1天\d\d:\d\d:\d\d/)
  await app.passTime(33 * 60 * MINUTE)
  await expect(app.card('盖碗')).toContainText('竞拍失败')
  expect(server.sent('app/auction/index')).toHaveLength(2)
})

test('pages that name no auction ask nothing', async ({ app, server }) => {
  await app.open(`${BIDDING}?mark=1`, { user: 'demo' })
  await expect(app.button('去商城逛逛')).toBeVisible()
  await app.go(`${DETAIL}?bid=%7B`)
  await app.expectStack(BIDDING, DETAIL)
  await expect(app.button('去商城逛逛')).toBeVisible()
  await app.go(CHECKOUT)
  await app.expectStack(BIDDING, DETAIL, CHECKOUT)
  await app.expectStack(BIDDING, DETAIL)
  expect([...server.sent('app/auction/detail'), ...server.sent('app/order/Settlement')]).toEqual([])
})

test("the winner's checkout shows a member's price and a distributor's rate", async ({ app, server }) => {
  const products = { address: {}, a_title: '茶点', products_total: '50.00', freight: 8, total: 53 }
  const rates = { grade_rate: 0.9, grade_rate_amount: 5, is_distribution: 1, discount: 0.95 }
  server.answer('app/order/Settlement', { code: 200, data: { ...products, ...rates } })
  await app.open(MINE, { user: 'demo' })
  await app.card('手作茶点').getByRole('button', { name: '我的订单' }).click()
  await app.expectTop(CHECKOUT)
  await expect(app.top).toContainText(/会员价\s*￥45.00.*9.5 折.*小计：\s*￥58.00.*会员折扣减：\s*￥5/)
})

test('at the end of a lot its row is asked for until it is answered, and a refusal keeps the list', async ({
  app,
  server,
}) => {
  await app.open(MINE, { user: 'demo' })
  await expect(app.card('盖碗').getByRole('timer')).toBeVisible()
  const takeBack = server.answer('app/auction/index', { code: 500, message: '系统繁忙' })
  await app.passTime(3 * DAY)
  await expect(app.toast).toHaveText('系统繁忙')
  await app.expectStack(MINE)
  takeBack()
  await expect(app.card('盖碗')).toContainText('结束', A_CYCLE)
  await expect(app.card('盖碗').getByRole('timer')).toBeHidden(A_CYCLE)
})
