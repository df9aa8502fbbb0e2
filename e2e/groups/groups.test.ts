/*
 * Follows group purchases from the list through the choice and the payment to the finished group,
 * as opener, as joiner and from the order list. Payment goes through the shared paying helpers,
 * and the results are read from the pages, the requests and the shop's own orders and balances.
 * Tests with two accounts run them one after the other in the same browser page; the order number
 * taken from the first one's URL links them. Several tests tap twice or cancel on purpose, to show
 * that one order or one request comes of it.
 */
import { demoOrder } from '../../gateway/demo/orderHistory'
import { DAY, expect, test, type App } from '../harness'
import { keypad, submitOrder, typePassword } from '../harness/paying'

/**
 * Expects the choice to be confirmed already: it waits for the payment page, pays with the wallet
 * password, and returns once the group page is on top.
 */
async function payFromWallet(app: App) {
  await app.expectTop('/pagesA/group/payfor')
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesA/group/group_end')
}

test('one opens a group of two, another fills it by the link, and the order has succeeded', async ({ app, server }) => {
  const demo = server.user()
  const member = server.user('member')
  for (const account of ['demo', 'member']) server.verifyRealName(account)
  // Gives the second account a delivery address by copying the first one, with an id and an owner
  // of its own.
  server.shop.addresses.push({ ...server.shop.addresses[0]!, id: 99, userId: member.id })
  // The balances are copied as numbers, since `demo` and `member` are read again after paying and
  // show the new values by then.
  const before = { demo: demo.balance, member: member.balance }

  await app.open('/pagesA/group/group', { user: 'demo' })
  await app.top.getByText('赣南脐橙').tap()
  await app.button(/我要开团/).tap()
  await app.button(/中果/).tap()
  await app.button('确认').tap()
  // A variant without a group size is refused, and the sheet stays open, so the size can be added
  // and confirmed.
  await expect(app.toast).toHaveText('请选择拼团人数')
  await app.button('2人拼团').tap()
  await app.button('确认').tap()
  await payFromWallet(app)
  expect(before.demo - demo.balance).toBe(3992)
  await expect(app.button('立即邀请好友参团')).toBeVisible()
  // The empty default lets a missing order number fail in the comparison below rather than throw
  // at `slice`.
  const { sNo = '', a_type } = app.query()
  expect([sNo.slice(0, 2), a_type]).toEqual(['PP', '1'])

  await app.open(`/pagesA/group/group_end?sNo=${sNo}&friend=true&a_type=1`, { user: 'member' })
  await app.button('立即参团').tap()
  await app.button(/中果/).tap()
  await app.button('确认').tap()
  await payFromWallet(app)
  expect(before.member - member.balance).toBe(3593)
  // The opener pays without a group code and the joiner with one.
  expect(server.sent('app/pay/wallet_pay').map(({ ptcode }) => !!ptcode)).toEqual([false, true])
  await expect(app.top.getByRole('heading', { name: '拼团成功', exact: true })).toBeVisible()

  await app.open('/pagesA/group/groupOrder', { user: 'demo' })
  await app.tab('拼团成功').tap()
  await expect(app.card('赣南脐橙')).toContainText('拼团成功')
  await app.tab('待付款').tap()
  await app.doubleTap(app.button('取消订单'))
  await expect(app.top.getByText('您还没有相关的订单哦')).toBeVisible()
  expect(server.sent('app/pthd_groupbuy/removeGroupOrder')).toHaveLength(1)
})

test('a row whose start the clock has jumped past is reported once', async ({ app, server }) => {
  await app.open('/pagesA/group/group')
  await app.tab('拼团抢先知').tap()
  await expect(app.cards).toHaveCount(3)
  // A day and a half takes one of the three rows past its start, and it leaves the list. The other
  // two stay.
  await app.passTime(1.5 * DAY)
  await expect(app.cards).toHaveCount(2)
  expect(server.sent('app/groupbuy/set_status')).toHaveLength(1)
})

const GOODS = '/pagesA/group/groupDetailed'
/**
 * Opens the payment page directly, without the product page before it. One piece at 47.92 is the
 * 4792 cents that the order shows later.
 */
const PRODUCT = '{"pid":4,"cid":401,"num":1,"groupnum":2,"price":"47.92","activity_no":"PT1004"}'
const PAYFOR = `/pagesA/group/payfor?product=${PRODUCT}&returnR=1`

test('an ended item takes no tap but the way back, and grey buttons say why', async ({ app }) => {
  await app.open('/pagesA/group/group', { user: 'demo' })
  // The last column is a third button to try; the item that has not started uses the variant row
  // in place of sharing.
  for (const [item, text, other] of [
    ['pro_id=14&activity_no=PT1014', '活动已经结束!', '分享'],
    ['pro_id=35&activity_no=PT1035', '该拼团已失效', '分享'],
    ['pro_id=11&activity_no=PT1011', '活动还未开始，暂时不能购买~', '选择商品规格'],
  ] as const) {
    await app.go(`${GOODS}?${item}`)
    for (const name of [/单独购买/, /我要开团/, other]) {
      // `force` skips the checks that would otherwise make the tap wait for a button to be ready.
      await app.button(name).tap({ force: true })
      await expect(app.toast).toHaveText(text)
      // The three buttons give the same text, so one toast has to fade before the next tap, or the
      // old one could pass for the new.
      await expect(app.toastOnScreen).toBeHidden()
    }
    await app.scrollToEnd()
    await expect(app.button('返回')).toBeInViewport()
    await app.button('返回').tap()
    await app.expectStack('/pagesA/group/group')
  }
})

test('a platform item is shared as one, and bought alone at the full price', async ({ app, server }) => {
  await app.open(`${GOODS}?pro_id=30&activity_no=PP1030&a_type=1`, { user: 'demo' })
  // Used twice: the chat link must contain it, and so must the `href` that goes with the poster
  // request.
  const link = `share?pages=groupDetailed&isfx=true&pro_id=30&activity_no=PP1030&fatherId=${server.user().userId}&a_type=1`
  await app.button('分享').tap()
  await app.button('朋友圈').tap()
  await expect(app.dialog).toContainText(link)
  await app.dialog.getByRole('button').first().tap()
  await app.button('分享').tap()
  await app.button('二维码').tap()
  await app.button('保存图片').tap()
  await expect(app.toast).toContainText('保存')
  expect(server.sent('app/getcode/share')).toMatchObject([{ proId: '30', href: expect.stringContaining(link) }])

  await app.button(/单独购买/).tap()
  await app.button(/中果/).tap()
  await app.doubleTap(app.button('确认'))
  // Bought alone, the item goes to the ordinary checkout, at 49.90 and with no group data in
  // `product`.
  await app.expectTop('/pagesE/pay/orderDetailsr', { product: '[{"pid":"30"},{"cid":3001},{"num":1},{}]' })
  await expect(app.top).toContainText('49.90')
  expect(server.sent('app/product/immediately_cart')).toHaveLength(1)
})

test('after too small a balance and cancelled payments, a sheet pays the same order', async ({ app, server }) => {
  server.verifyRealName()
  // In cents, so 1.00 against a price of 47.92.
  server.user().balance = 100
  await app.open(PAYFOR, { user: 'demo' })
  await submitOrder(app, '余额支付')
  await expect(app.toast).toHaveText('金额不足以支付商品价格')

  server.user().balance = 10_000
  // Leaving and coming back makes the page read the wallet again. It then shows 100.00, and the
  // same page can go on to pay.
  await app.go('/pagesA/group/group')
  await app.back()
  await expect(app.top).toContainText('100.00')
  await submitOrder(app)
  await keypad(app).getByRole('button', { name: '关闭' }).tap()
  await app.answer('取消')

  await submitOrder(app, '支付宝支付')
  await app.answerPayment('cancelled')
  await app.answer('取消')
  await submitOrder(app, '微信支付')
  // The payment goes through but the app hears nothing of it, and must still arrive at the result
  // page.
  await app.answerPayment('paidWithoutResult')
  await app.expectTop('/pagesE/pay/payResult')
  // A wallet attempt broken off, a cancelled sheet and a paid one all belong to a single order.
  expect(server.sent('app/groupbuy/createOrder')).toHaveLength(1)
  expect(server.shop.orders.at(-1)).toMatchObject({ type: 'PT', status: 9, total: 4792 })
  await expect.poll(() => server.sent('app/groupbuy/goGroupLeaveSettlement')).toHaveLength(1)
})

test('the order list pays, deletes, and leads to the invitation of a forming group', async ({ app, server }) => {
  server.verifyRealName()
  await app.open('/pagesA/group/groupOrder', { user: 'demo' })
  await app.doubleTap(app.button('删除订单'))
  await expect(app.button('删除订单')).toHaveCount(0)
  expect(server.sent('app/groupbuy/del_order')).toHaveLength(1)

  // The order number comes from the demo data, so the shared link can be checked against the very
  // group that is forming.
  const { sNo } = demoOrder(server.shop, 'groupForming')
  await app.card('拼团中').getByRole('button', { name: '拼团详情' }).tap()
  await app.button('立即邀请好友参团').tap()
  await app.button('微信').tap()
  await expect(app.dialog).toContainText(`group_end?sNo=${sNo}&activity_no=PT1027&friend=true&isfx=true&cc=3`)
  await app.dialog.getByRole('button').first().tap()
  await app.button('立即邀请好友参团').tap()
  await app.button('二维码').tap()
  await app.button('保存图片').tap()
  await expect(app.button('保存图片')).toBeHidden()
  expect(server.sent('app/getcode/share')).toMatchObject([{ proId: '27', type: 'pt_end', sNo, friend: 'true' }])

  await app.button('返回').tap()
  await app.button('立即付款').tap()
  await submitOrder(app, '支付宝支付')
  await app.answerPayment()
  // Polled, because the order may change after the sheet has closed. No order of type `PP` may be
  // left with status 0.
  await expect.poll(() => server.shop.orders.filter(({ type, status }) => type === 'PP' && !status)).toEqual([])
})

test('a creation that is answered without an envelope is doubted, not refused', async ({ app, server }) => {
  server.verifyRealName()
  await app.open(PAYFOR, { user: 'demo' })
  // An object without a `code` says neither yes nor no. The page loads its payment data a second
  // time to find out, and must not start a payment meanwhile.
  server.answer('app/groupbuy/createOrder', {})
  await submitOrder(app, '微信支付')
  await expect.poll(() => server.sent('app/groupbuy/payfor')).toHaveLength(2)
  expect(server.sent('app/pay/wxv3')).toEqual([])
})
