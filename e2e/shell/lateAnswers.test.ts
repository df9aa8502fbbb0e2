/*
 * Each test holds back one answer of the gateway, moves on to the product list and only then
 * releases it. Whatever the answer would have opened on the page below must not appear over the
 * list. Going back then shows that the page was left as it was or, for an expired sign-in, that it
 * tells of it itself.
 */
import { expect, test } from '../harness'

const HOME = '/pages/tabBar/home'
const LIST = '/pagesB/home/proList'
const GOODS = '/pagesE/goods/goodsDetailed'
const CART = '/pages/tabBar/shoppingCart'
const TOKEN = /app=token/

test('a tile whose check ends late opens nothing over the page that came meanwhile', async ({ app, server }) => {
  await app.open(HOME, { user: 'demo' })
  const tile = app.top.getByRole('region', { name: '服务专区' }).getByRole('button').first()
  await tile.waitFor()
  // Held before the tap, so that the check cannot end while home is still on top.
  const release = server.hold('app/login/token')
  await tile.tap()
  await app.go(LIST)
  await app.receiveLate(release, TOKEN)
  await app.back()
  await app.expectStack(HOME)
})

test('a visitor who has gone on is asked for no sign-in', async ({ app, server }) => {
  await app.open(`${GOODS}?pro_id=2`)
  const release = server.hold('app/login/token')
  await app.button('立即购买').tap()
  await app.go(LIST)
  await app.receiveLate(release, TOKEN)
  await expect(app.toast).toHaveCount(0)
  await app.back()
  await app.expectStack(GOODS)
  await expect(app.gate).toBeHidden()
})

test('an expired sign-in is told on the page that found out, not over the one that came meanwhile', async ({
  app,
  server,
}) => {
  await app.open('/pagesE/my/myInfo', { user: 'demo' })
  const release = server.hold('app.certification.getIdenAuthentication')
  await app.go('/pagesE/my/authentication')
  await app.go(LIST)
  // Expires only after the page was opened with a live session.
  server.expireSessions()
  await app.receiveLate(release, TOKEN)
  await expect(app.toast).toHaveCount(0)
  await expect(app.gate).toBeHidden()
  await app.back()
  await app.button('立即登录').waitFor()
})

test('the choice of a cart line opens in no covered cart', async ({ app, server }) => {
  await app.open(CART, { user: 'demo' })
  const release = server.hold('app/cart/dj_attribute')
  await app.top.getByRole('listitem').locator('button.note').first().tap()
  await app.go(LIST)
  await app.receiveLate(release, /dj_attribute/)
  await app.back()
  await app.expectStack(CART)
  await expect(app.skuSheet).toBeHidden()
})
