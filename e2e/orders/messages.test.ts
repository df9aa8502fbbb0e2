import { expect, test } from '../harness'

const ROUTE = '/pagesE/message/systemMesage'

test('reads, selects and deletes messages', async ({ app, server }) => {
  await app.open(ROUTE, { user: 'demo' })
  const cards = app.cards
  const counts = app.top.getByText(/^\s*共有/)
  await expect(counts).toHaveText('共有13条信息，有3条未读')
  await app.button(/企业团购周/).tap()
  await app.expectTop('/pagesE/message/detailedMesage', { id: '12' })
  await expect(app.top.locator('.rich-text img')).toHaveAttribute('style', /width:\s*100%/)
  await app.back()
  await expect(counts).toHaveText('共有13条信息，有2条未读')

  await app.button('编辑').tap()
  for (const at of [0, 2]) {
    await cards.nth(at).getByText('查看详情').tap()
    await expect(cards.nth(at).getByRole('checkbox')).toBeChecked()
  }
  await expect(counts).toContainText('有2条未读')
  await app.button('完成').tap()

  await app.button('一键已读').tap()
  await expect(app.button('一键已读')).toBeDisabled()
  await expect(app.top.getByRole('img', { name: '未读' })).toHaveCount(0)
  await app.scrollToEnd()
  await expect(cards).toHaveCount(13)

  await app.button('编辑').tap()
  await app.button('删除').tap()
  await expect(app.toast).toHaveText('请选择需要删除的消息！')
  for (const at of [1, 3]) await cards.nth(at).getByRole('checkbox').tap()
  await app.doubleTap(app.button('删除'))
  await expect(app.toast).toHaveText('成功删除 2 条消息')
  await expect(cards).toHaveCount(11)
  await expect(counts).toContainText('共有11条信息')
  expect(server.sent('app/message/del')).toMatchObject([{ id: '12,10,' }])

  await app.top.getByRole('checkbox', { name: '全选' }).tap()
  // On another phone.
  server.shop.messages = []
  await app.button('删除').tap()
  await expect(app.toast).toHaveText('消息不存在')
  await expect(app.top).toContainText('您还没有收到消息哦~！')
})

test('a visitor is led to the sign-in', async ({ app }) => {
  await app.open(ROUTE)
  await expect(app.toast).toHaveText('未登录，请先登录')
  await app.expectTop('/pagesE/login/login', { landing_code: '1' })
  await app.back()
  await expect(app.button('立即登录')).toBeVisible()
  await app.page.waitForTimeout(2000)
  await app.expectTop(ROUTE)
})

test("customer service frames the store's page, and nothing but a web address", async ({ app, server }) => {
  await app.open('/pagesE/message/service?mch_id=1')
  await expect(app.top.frameLocator('iframe').getByRole('heading')).toHaveText('青岚茶业客服')

  server.answer('app/url/geturl', { code: 200, data: { kefu_url: 'javascript:alert(1)' } })
  await app.open('/pagesE/message/service?pid=4')
  await expect(app.top).toContainText('暂未开通在线客服')
  const asked = server.sent('app/url/geturl').filter(({ get }) => get === 'kefu_url')
  expect(asked.map(({ mch_id }) => mch_id)).toEqual(['1', undefined])
})
