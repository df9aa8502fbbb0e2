/*
 * Tests the pages that the app embeds in a frame: the address each one is given, when it is shown
 * or refused, and what it may do to the app around it. Most tests open the web view with a query
 * and read the frame's src. The sign-out test instead sends messages and looks at the app's
 * storage afterwards. The last test loads the standalone agreement pages without the app.
 */
import { expect, test } from '../harness'
import { signIn } from '../harness/signIn'

const WEB_VIEW = '/pagesC/webView/webView'

test("a web form gets the token, and a title cannot add to the form's address", async ({ app, server }) => {
  // The title holds characters that would end or split a query. In the expected address & has
  // become %26 and # has become %23, so formId and store_id keep their places, while the Chinese
  // characters stand unencoded.
  await app.open(`${WEB_VIEW}?formId=4&title=${encodeURIComponent('求购 A&B#1=100%+')}`, { user: 'demo' })
  const { access_id } = await app.stored()
  await expect(app.top.locator('iframe')).toHaveAttribute(
    'src',
    `${server.origin}/web/forms/#/formRender?formId=4&title=求购%20A%26B%231%3D100%25%2B&store_id=1&store_type=1` +
      `&access_id=${access_id}&demandId=&pageType=1&apiType=null`,
  )
})

test('a visitor who signs in for a web form finds it open', async ({ app }) => {
  await app.open('/pagesD/demand/index')
  await app.go(`${WEB_VIEW}?formId=4`)
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app)
  // The sign-in leaves no page of its own behind: the same two pages are open as before it.
  await app.expectStack('/pagesD/demand/index', WEB_VIEW)
  await expect(app.top.locator('iframe')).toBeVisible()
})

test('a web form without a connection says so, and opens with it', async ({ app, server }) => {
  // Only the token call fails; the rest of the app stays connected.
  const reconnect = server.cut('app/login/token')
  await app.open(`${WEB_VIEW}?formId=4`, { user: 'demo' })
  await expect(app.top.getByText('网络开小差了，请稍后再试')).toBeVisible()
  reconnect()
  await app.button('重新加载').tap()
  await expect(app.top.locator('iframe')).toBeVisible()
})

test('only the embedded page, at its own origin, can end the sign-in', async ({ app, server, page }) => {
  await app.open(`${WEB_VIEW}?formId=4`, { user: 'demo' })
  const signOut = app.top.frameLocator('iframe').getByRole('button')
  await signOut.waitFor()
  // Resolves at the next message the app's window receives. It has to be listening before the
  // message is sent, and it shows that a message without effect did arrive.
  const heard = () => page.evaluate(() => new Promise((resolve) => addEventListener('message', () => resolve(1))))
  async function leadFrameTo(origin: string) {
    await app.top.locator('iframe').evaluate((frame: HTMLIFrameElement, address) => {
      // The load listener can be added after replace(), because the new document cannot finish
      // loading while this script is still running.
      frame.contentWindow!.location.replace(address)
      return new Promise((resolve) => frame.addEventListener('load', () => resolve(1)))
    }, `${origin}/web/forms/`)
  }

  // Two messages that must fail, each for one reason: this one has the app's own origin but does
  // not come from the frame; the next comes from the frame, but at localhost instead of 127.0.0.1.
  // One look at the storage then covers both.
  await Promise.all([heard(), page.evaluate(() => postMessage({ needLogin: true }, '*'))])
  await leadFrameTo(server.origin.replace('127.0.0.1', 'localhost'))
  await Promise.all([heard(), signOut.tap()])
  expect(await app.stored()).toHaveProperty('access_id')

  await leadFrameTo(server.origin)
  await Promise.all([heard(), signOut.tap()])
  const stored = await app.stored()
  // Signing out removes both access ids but keeps the phone number.
  expect([stored.access_id, stored.tolvaneAccessId, stored.user_phone]).toEqual([undefined, undefined, '13800138000'])
})

// Two addresses with schemes other than http, a query that is not valid JSON, and valid JSON whose
// url is a number.
for (const query of ['url=javascript:alert(1)', 'url=data:text/html,hi', 'query={broken', 'query={"url":5}']) {
  test(`${query} is not shown`, async ({ app }) => {
    await app.open(`${WEB_VIEW}?${query}`)
    await expect(app.top.getByText('无法打开此网页')).toBeVisible()
  })
}

// Each query stands with the route it must lead to. If status and id are both given, status wins
// and the id is dropped; an id alone becomes pro_id=21. Nobody is signed in, so access_id and
// phone stay empty.
for (const [query, route] of [
  ['status=0&id=21', '/pagesC/preSale/myPreSale?status=0&'],
  ['id=21', '/pagesC/preSale/goodsDetailed?pro_id=21&'],
  ['', '/?'],
]) {
  test(`the presale web app opens for "${query}"`, async ({ app, server: { origin } }) => {
    await app.open(`/pagesC/webView/preSale?${query}`)
    const address = `${origin}/web/presell#${route}access_id=&phone=&url=${origin}/%23/`
    await expect(app.top.locator('iframe')).toHaveAttribute('src', address)
  })
}

test("a foreign page can leave its frame for the browser, the tenant's own, which knows the token, cannot", async ({
  app,
  context,
  page,
  server,
}) => {
  const kefu_url = 'https://chat.example/'
  server.answer('app/url/geturl', { code: 200, data: { kefu_url } })
  // Set on the context, since the popup is a page of its own.
  await context.route(kefu_url, (route) => route.fulfill({ body: '在线' }))
  await app.open('/pagesE/message/service', { user: 'demo' })
  const opened = page.waitForEvent('popup')
  await app.button('在浏览器中打开').tap()
  await expect(await opened).toHaveURL(kefu_url)

  await app.go(`${WEB_VIEW}?formId=4`)
  // The button would also count as hidden before the page is there, so the form has to be loaded
  // first.
  await app.top.frameLocator('iframe').getByRole('button').waitFor()
  await expect(app.button('在浏览器中打开')).toBeHidden()
})

test('a standalone agreement is cleaned after its backslashes are gone', async ({ server, page }) => {
  // With its backslash the second tag is no tag yet; it becomes an img with a handler when the
  // backslash is removed. Cleaning before that step would let it through.
  const content = '<view>第\\一条</view><\\img src=x onerror="document.title=1"><a href="javascript:1">链接</a>'
  server.answer('app/login/register_agreement', { code: 200, data: { content } })
  await page.goto(`${server.origin}/static/html/agreement.html`)
  await expect(page.locator('main p')).toHaveText('第一条')
  await expect(page.locator('main :is([onerror], [href])')).toHaveCount(0)
  expect(server.requests()).toMatchObject([{ url: '/gw?store_id=1&store_type=1' }])

  // An error message from the server is shown as text, tags included.
  server.answer('app/login/privacy_agreement', { code: 500, message: '<b>维护中</b>' })
  await page.goto(`${server.origin}/static/html/privacy.html`)
  await expect(page.locator('main')).toHaveText('<b>维护中</b>')
})
