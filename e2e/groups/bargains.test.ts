/*
 * Plays bargains from both sides, the owner's and the friend's, and checks the amounts, the number
 * of requests and what the page says when answers come late or not at all. The accounts in a test
 * share one gateway, so what one of them does, or what a test changes in `server.shop`, is there
 * for the next page that is opened. Steps therefore build on each other, and an override that
 * later steps cannot bear is ended first.
 */
import { byId } from '../../gateway/handlers'
import { bargaining } from '../../gateway/kinds/bargains'
import { callerOf } from '../../gateway/testing'
import { DAY, expect, HOUR, productOf, test } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'

test('one starts a bargain, a friend cuts it to the floor once, and the floor is paid', async ({ app, server }) => {
  server.verifyRealName()
  const before = server.user().balance
  await app.open('/pagesA/bargain/bargain?topTabBar=true', { user: 'demo' })
  await app.card('云桥').getByRole('button', { name: '立即砍价' }).tap()
  await expect(app.top.getByRole('dialog', { name: '您已砍47.00元' })).toBeVisible()

  const link = '/pagesA/bargain/bargainIng?proId=1&attr_id=102&order_no=B1009&brStatus=0&friend=true&bargain_id=9'
  await app.open(link, { user: 'member' })
  await app.go('/pagesB/integral/guide')
  // Holds the reload that coming back starts. The friend cuts while it is under way, and the old
  // answer, let through afterwards, must not wipe out the result dialog.
  const release = server.hold('app/bargain/getgoodsdetail')
  await app.back()
  await app.doubleTap(app.button('帮好友砍一刀'))
  await expect(app.top.getByRole('dialog', { name: '您已帮好友砍47元' })).toBeVisible()
  await app.receiveLate(release, /getgoodsdetail/)
  await expect(app.top.getByRole('dialog', { name: '您已帮好友砍47元' })).toBeVisible()
  expect(server.sent('app/bargain/helpbargain')).toHaveLength(1)

  await app.open(link, { user: 'demo' })
  await app.button('立即付款').tap()
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesE/pay/payResult')
  // Balances are in cents. The price of 188.00 loses 47.00 to the owner's cut and 47.00 to the
  // friend's, which leaves 94.00, or 9400.
  expect(before - server.user().balance).toBe(9400)
  expect(server.sent('app/bargain/createbargain')).toHaveLength(1)
})

test('a won bargain counts down the time to pay, and a paid one leads to its order, also once it is void', async ({
  app,
  server,
}) => {
  const won = '/pagesA/bargain/bargainIng?proId=10&attr_id=1001&order_no=B1003&brStatus=2&bargain_id=3'
  await app.open(won, { user: 'demo' })
  await expect(app.top.getByRole('timer')).toHaveText(/^22:59:|^23:00:/)
  const reconnect = server.cut('app/bargain/getgoodsdetail')
  // About 23 hours are left, and this leaves some two seconds of them. The countdown then ends by
  // itself and causes the second load, which is lost because the connection is cut.
  await app.passTime(DAY - HOUR - 2000)
  await expect.poll(() => server.sent('app/bargain/getgoodsdetail').length).toBe(2)
  reconnect()
  await expect(app.top).toContainText('砍价失败，付款超时')

  const restore = server.answer('app/bargain/getgoodsdetail', {
    code: 200,
    data: { list: { status: 2, leftTime: (2 * HOUR) / 1000 } },
  })
  await app.open(won, { user: 'demo' })
  await expect(app.top).toContainText(/01:59:\d\d 后结束/)
  restore()

  for (const offer of bargaining(server.shop).offers) offer.withdrawn = true
  await app.open('/pagesA/bargain/bargain', { user: 'demo' })
  await app.card('已付款').getByRole('button', { name: '砍价成功' }).tap()
  await app.expectTop('/pagesA/bargain/bargainIng')
  await expect(app.top).toContainText('砍价成功,已付款！')
  await expect(app.top.getByRole('timer')).toBeHidden()
  await app.button('查看订单详情').tap()
  await app.expectTop('/pagesE/order/order')
  // Undone because the friends' bargains below come from the same shop.
  for (const offer of bargaining(server.shop).offers) offer.withdrawn = false

  // The answer to a friend may name the friend's own bargain.
  const friends = '/pagesA/bargain/bargainIng?proId=17&attr_id=1701&order_no=B1002&brStatus=1&friend=true&bargain_id=2'
  // Puts another order number, B1001, into the answer. The cut must still go to B1002, the one in
  // the link.
  server.intercept('app/bargain/getgoodsdetail', async (_request, usual) => {
    const answer = (await usual()) as { data: object }
    return { ...answer, data: { ...answer.data, order_no: 'B1001' } }
  })
  await app.open(friends, { user: 'member' })
  await app.button('帮好友砍一刀').tap()
  await expect(app.top.getByRole('dialog')).toContainText('您已帮好友砍')
  expect(server.sent('app/bargain/helpbargain')).toMatchObject([{ order_no: 'B1002' }])

  await app.open(friends, { user: 'suwanqing' })
  await app.button('帮好友砍一刀').waitFor()
  // Cuts at the gateway as the same user once the page has loaded, so the page still offers a cut
  // that has been given already. The tap must end in one of the two later states.
  callerOf(server.shop, 'suwanqing')('app/bargain/helpbargain', { order_no: 'B1002' })
  await app.button('帮好友砍一刀').tap()
  await expect(app.button(/^您已帮好友砍价成功|^帮好友分享/)).toBeVisible()
})

test('the owner invites by link and poster, and a visitor sees who asks', async ({ app, server }) => {
  // Written without a leading slash, as a part of the shared text; the visitor's visit below adds
  // it.
  const link = 'pagesA/bargain/bargainIng?proId=17&attr_id=1701&order_no=B1002&brStatus=1&friend=true&bargain_id=2'
  await app.open('/pagesA/bargain/bargain', { user: 'demo' })
  await app.button('继续砍价').first().tap()
  await app.button('邀请好友帮砍').tap()
  await app.button('微信').tap()
  await expect(app.dialog).toContainText(link)
  await app.dialog.getByRole('button').first().tap()
  await app.button('邀请好友帮砍').tap()
  await app.button('二维码分享').tap()
  await app.button('保存图片').tap()
  await expect(app.button('保存图片')).toBeHidden()
  expect(server.sent('app/getcode/share')).toMatchObject([{ order_no: 'B1002', proId: '17' }])

  await app.open(`/${link}`)
  await expect(app.top).toContainText('来帮我砍价吧')
  await app.button('帮好友砍一刀').tap()
  await expect(app.gate).toBeVisible()
})

test('pickup drops the freight with the order, and a sheet pays what is left', async ({ app, server }) => {
  server.verifyRealName()
  // Set before opening, so that freight could be due if the goods were shipped. Choosing pickup
  // must bring it to 免邮.
  Object.assign(byId(server.shop.goods, 10)!, { storeId: 1, pickup: true, freightTemplateId: 2 })
  const query = `bargain=true&bargain_id=3&order_no=B1003&product=${productOf(10)}`
  await app.open(`/pagesA/bargain/bargainDetailsr?${query}`, { user: 'demo' })
  await app.top.getByText('自提').first().tap()
  await expect(app.top).toContainText(/运费\s*免邮/)
  await submitOrder(app, '微信支付')
  await app.answerPayment()
  await app.expectTop('/pagesE/pay/payResult')
  expect(server.sent('app/order/payment')).toMatchObject([{ type: 'KJ', shippingType: '1' }])
  // `expect.anything()` accepts whatever is neither null nor undefined, so the order just has to
  // carry pickup data.
  expect(server.shop.orders.at(-1)).toMatchObject({ total: 35_900, pickup: expect.anything() })
})
