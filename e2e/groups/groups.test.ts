import { DAY, expect, test, type App } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'

async function payFromWallet(app: App) {
  await app.expectTop('/pagesA/group/payfor')
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesA/group/group_end')
}

test('one opens a group of two, another fills it by the link, and the order has succeeded', async ({ app, server }) => {
  const [demo, member] = [server.user(), server.user('member')]
  for (const account of ['demo', 'member']) server.verifyRealName(account)
  server.shop.addresses.push({ ...server.shop.addresses[0]!, id: 99, userId: member.id })
  const before = { demo: demo.balance, member: member.balance }

  await app.open('/pagesA/group/group', { user: 'demo' })
  await app.top.getByText('赣南脐橙').tap()
  await app.button(/我要开团/).tap()
  await app.button(/中果/).tap()
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('请选择拼团人数')
  await app.button('2人拼团').tap()
  await app.button('确认').tap()
  await payFromWallet(app)
  expect(before.demo - demo.balance).toBe(3992)
  await expect(app.button('立即邀请好友参团')).toBeVisible()
  const { sNo = '', a_type } = app.query()
  expect([sNo.slice(0, 2), a_type]).toEqual(['PP', '1'])

  await app.open(`/pagesA/group/group_end?sNo=${sNo}&friend=true&a_type=1`, { user: 'member' })
  await app.button('立即参团').tap()
  await app.button(/中果/).tap()
  await app.button('确认').tap()
  await payFromWallet(app)
  expect(before.member - member.balance).toBe(3593)
  await expect(app.top.getByRole('heading', { name: '拼团成功', exact: true })).toBeVisible()

  await app.open('/pagesA/group/groupOrder', { user: 'demo' })
  await app.top.getByRole('tab', { name: '拼团成功' }).tap()
  await expect(app.top.getByRole('article').filter({ hasText: '赣南脐橙' })).toContainText('拼团成功')
  await app.top.getByRole('tab', { name: '待付款' }).tap()
  await app.doubleTap(app.button('取消订单'))
  await expect(app.top.getByText('您还没有相关的订单哦')).toBeVisible()
  expect(server.sent('app/pthd_groupbuy/removeGroupOrder')).toHaveLength(1)
})

test('a row whose start the clock has jumped past is reported once', async ({ app, server }) => {
  await app.open('/pagesA/group/group')
  await app.top.getByRole('tab', { name: '拼团抢先知' }).tap()
  await expect(app.top.getByRole('article')).toHaveCount(3)
  await app.passTime(1.5 * DAY)
  await expect(app.top.getByRole('article')).toHaveCount(2)
  expect(server.sent('app/groupbuy/set_status')).toHaveLength(1)
})
