/*
 * Tests the popup that asks for a sign-in when a button's action needs one. The tests open a store
 * page and tap 收藏店铺, while scripted answers to CHECK, a cut connection or ended sessions decide
 * what follows. The FOLLOW requests that reached the server then tell whether the action ran, and
 * the stored keys whether the user was signed out.
 */
import { expect, test, type App } from '../harness'
import { signIn } from '../harness/signIn'

const STORE = '/pagesA/store/store'
const LOGIN = '/pagesE/login/login'
const CHECK = 'app/login/token'
const FOLLOW = 'app/mch/collection_shop'

const openStore = (app: App, user?: string, storage = {}) => app.open(`${STORE}?shop_id=2`, { user, storage })
const follow = (app: App) => app.button('收藏店铺').tap()
const toLogin = (app: App) => app.gate.getByRole('button', { name: '立即登录' }).tap()

// All three answers lead to the popup; they differ in the toast and in whether the stored session
// goes. Only the 500 removes it.
for (const { who, answer, toasts, removed } of [
  { who: 'a visitor', answer: { code: 200, data: { login_status: 0 } }, toasts: ['请登录！'], removed: false },
  { who: 'someone not signed in', answer: { code: 404, message: '未登录' }, toasts: [], removed: false },
  { who: 'a refused token', answer: { code: 500, message: '已失效' }, toasts: [], removed: true },
]) {
  test(`${who} gets the popup in place of the action`, async ({ app, server, page }) => {
    server.answer(CHECK, answer)
    // Must precede the opening of the page, so that the page's timers run on the controlled clock.
    await page.clock.install()
    await openStore(app, 'demo', { history: ['茶'] })
    await app.button('收藏店铺').waitFor()
    // With the clock stopped, a toast stays for as long as it takes to look.
    await page.clock.pauseAt(Date.now() + 60_000)
    await follow(app)
    await expect(app.gate).toContainText('同禾商会')
    // Reads the toasts once, without retrying, so the popup has to be awaited first.
    expect(await app.toast.allInnerTexts()).toEqual(toasts)
    await page.clock.resume()
    const stored = await app.stored()
    for (const key of ['access_id', 'user_phone', 'history']) expect(key in stored, key).toBe(!removed)

    await toLogin(app)
    await app.expectTop(LOGIN, { landing_code: '1' })
    expect(server.sent(FOLLOW)).toEqual([])
  })
}

test('closing the popup counts as a failed sign-in', async ({ app, server }) => {
  // A 404 alone leaves access_id in place, as the test above shows, so the removal below comes
  // from closing the popup.
  server.answer(CHECK, { code: 404 })
  await openStore(app, 'demo', { tolvaneAccessId: 'copy', userinfo: { openid: 'o' } })
  await follow(app)
  await app.gate.getByRole('button', { name: '关闭' }).tap()
  await expect(app.toast).toHaveText('登录失败')
  for (const key of ['access_id', 'tolvaneAccessId', 'userinfo']) expect(await app.stored()).not.toHaveProperty(key)
})

test('a check without an answer signs nobody out, and a user without a phone is sent to bind one', async ({
  app,
  server,
}) => {
  const reconnect = server.cut(CHECK)
  await openStore(app, 'nophone')
  await follow(app)
  await expect(app.toast).toHaveText('网络开小差了，请稍后再试')
  reconnect()
  await follow(app)
  // Reaching the binding page instead of the popup shows that the session survived the unanswered
  // check.
  await app.expectStack(STORE, '/pagesB/setUp/bindPhone')
  expect(server.sent(FOLLOW)).toEqual([])
})

test('after an expired session the same button works again', async ({ app, server }) => {
  await openStore(app, 'demo')

  // The session ends between the check and the action, whose call then never settles.
  const release = server.hold(FOLLOW)
  await follow(app)
  // The sessions may end only once the action is on its way; any earlier, the check would find out
  // first.
  await expect.poll(() => server.sent(FOLLOW)).toHaveLength(1)
  server.expireSessions()
  release()
  await toLogin(app)
  await app.expectTop(LOGIN, { landing_code: '1' })
  await app.back()

  // It ends again, and this time the check finds out.
  await app.store({ access_id: 'expired' })
  await follow(app)
  await toLogin(app)
  await signIn(app)
  await app.expectStack(STORE)

  await follow(app)
  await expect(app.toast).toHaveText('收藏成功')
  // Three taps but two requests: the second tap stopped at the check. The last one carries the
  // token of the new sign-in.
  expect(server.sent(FOLLOW).map(({ access_id }) => access_id)).toEqual([
    expect.any(String),
    (await app.stored()).access_id,
  ])
})
