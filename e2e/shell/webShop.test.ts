import { existsSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { SAMPLE_SETTINGS } from '../../scripts/phone/tenant.js'
import { expect, test } from '../harness'
import { buildForTenant } from '../harness/builds'
import { submitOrder, typePassword } from '../harness/paying'

const SHOP = new URL(SAMPLE_SETTINGS.VITE_H5_URL).origin

let build: string

test.beforeAll(() => {
  test.setTimeout(180_000)
  build = mkdtempSync(join(tmpdir(), 'web-shop-'))
  // One host for all, so that the shop needs nobody's leave to ask the gateway.
  buildForTenant('web', build, { VITE_ADDRESS: SHOP, VITE_ROOT_URL: SHOP })
})
test.afterAll(() => rmSync(build, { recursive: true }))

test("whoever opens a shared link in a browser buys from the wallet in the tenant's own web build", async ({
  app,
  page,
  server,
}) => {
  const { origin } = server
  Object.assign(server, { origin: SHOP })
  await page.route(`${SHOP}/**`, async (route) => {
    const { pathname, search } = new URL(route.request().url())
    const path = join(build, pathname === '/' ? 'index.html' : pathname)
    if (existsSync(path)) return route.fulfill({ path })
    const response = await route.fetch({ url: origin + pathname + search })
    const isPicture = pathname.startsWith('/pic/')
    await route.fulfill({ response, ...(!isPicture && { body: (await response.text()).replaceAll(origin, SHOP) }) })
  })
  server.verifyRealName()
  await app.open('/pages/index/share?pages=goodsDetailed&productId=1&isfx=true', { user: 'demo' })
  await app.expectTop('/pagesE/goods/goodsDetailed')
  await app.button('立即购买').tap()
  await app.skuSheet.waitFor()
  for (const values of await app.skuSheet.getByRole('group').all())
    await values.locator('button:not(.off)').first().tap()
  await app.skuSheet.getByRole('button', { name: '确认' }).tap()
  await submitOrder(app, '微信支付')
  await expect(app.dialog).toContainText('此功能请在手机App中使用')
  await app.answer('确定')
  await app.answer('确认')
  await app.cards.first().getByRole('button', { name: '立即付款' }).tap()
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesE/pay/payResult')
  // The launch looks for a newer app after a while; a web page has none.
  await page.waitForFunction(() => performance.now() > 4000)
  expect(server.sent('app.version.getNewVerion')).toEqual([])

  // Anyone can write such a link.
  await app.go('/pagesC/webView/webView?url=https%3A%2F%2Fother.example')
  await expect(app.button('在浏览器中打开')).toBeVisible()
  await expect(page.locator('iframe')).toHaveCount(0)

  // Where the phone shares a picture, a browser saves it.
  await app.go('/pagesA/distribution/distribution_share?fatherId=user1001')
  const download = page.waitForEvent('download')
  await app.top.getByRole('img', { name: '推广海报' }).dispatchEvent('contextmenu')
  await download

  await app.start('/pagesE/pay/payResult?payment_money=8888&sNo=GM1')
  await app.expectTop('/pages/tabBar/home')
  // From another site the user can also go back to the entry that the link has made.
  await page.goto('data:text/html,')
  await page.evaluate(() => history.go(-2))
  await app.expectTop('/pages/tabBar/home')
  // The home tab may still be asking when the gateway closes.
  await page.unrouteAll({ behavior: 'ignoreErrors' })
})
