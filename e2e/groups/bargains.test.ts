import { expect, test } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'

test('one starts a bargain, a friend cuts it to the floor once, and the floor is paid', async ({ app, server }) => {
  server.verifyRealName()
  const before = server.user().balance
  await app.open('/pagesA/bargain/bargain?topTabBar=true', { user: 'demo' })
  await app.top.getByRole('article').filter({ hasText: '云桥' }).getByRole('button', { name: '立即砍价' }).tap()
  await expect(app.top.getByRole('dialog', { name: '您已砍47.00元' })).toBeVisible()

  const link = '/pagesA/bargain/bargainIng?proId=1&attr_id=102&order_no=B1009&brStatus=0&friend=true&bargain_id=9'
  await app.open(link, { user: 'member' })
  await app.doubleTap(app.button('帮好友砍一刀'))
  await expect(app.top.getByRole('dialog', { name: '您已帮好友砍47元' })).toBeVisible()
  expect(server.sent('app/bargain/helpbargain')).toHaveLength(1)

  await app.open(link, { user: 'demo' })
  await app.button('立即付款').tap()
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesE/pay/payResult')
  expect(before - server.user().balance).toBe(9400)
  expect(server.sent('app/bargain/createbargain')).toHaveLength(1)
})
