/*
 * Tests signing in by password and by SMS code, and binding a phone to an account that lacks one.
 * Most tests put the login page over a caller page, act on the form, and then compare the page
 * stack, the requests the server got and the keys left in storage. The stack tells where a sign-in
 * lands: back on the caller if landing_code asked for it, else on the personal centre. A session
 * without a phone is provisional, so several tests check when access_id is dropped and when it has
 * to stay.
 */
import { expect, test, type App } from '../harness'
import { agree, fillPasswordForm, provePhone, signIn } from '../harness/signIn'

const LOGIN = '/pagesE/login/login'
const BIND = '/pagesB/setUp/bindPhone'
const MY = '/pages/tabBar/my'
const PASSWORD = '/pagesB/setUp/loginPassword'
const CALLER = '/pagesE/goods/goods'
const DEMO_PHONE = '13800138000'
const NEW_PHONE = '13912345678'
/**
 * Leftovers of another account, whose id and phone differ from those of the users who sign in, so
 * a value that was not replaced shows.
 */
const LAST_USER = { user_id: 'user9', user_phone: '13900000009', userinfo: { user: { user_id: 'user9' } } }

/**
 * Passing undefined as the query selects the default, which asks for a return to the caller.
 */
async function openOverCaller(app: App, query = '?landing_code=1', storage = {}) {
  await app.open(CALLER, { storage })
  await app.go(LOGIN + query)
}

async function toCodeForm(app: App) {
  await app.button('验证码登录').tap()
  await agree(app)
}

test('a double tap signs in once, goes back one page, and leaves nothing of the last user', async ({ app, server }) => {
  await app.open(CALLER, { storage: { ...LAST_USER, signFlag: 1 } })
  // A second caller page makes the steps countable: if the double tap went back twice, only one
  // CALLER would remain.
  await app.go(`${CALLER}?cid=1`)
  await app.go(`${LOGIN}?landing_code=coupon`)
  // The trailing space is deliberate: the request below must carry the name without it.
  await fillPasswordForm(app, 'demo ')
  await app.doubleTap(app.button('登录'))
  await app.expectStack(CALLER, CALLER)

  // Comparing the whole list proves both that there was one request and that it had no further
  // fields, such as a pid.
  expect(server.sent('app/login/login')).toEqual([
    {
      module: 'app',
      action: 'login',
      app: 'login',
      phone: 'demo',
      password: 'demo1234',
      access_id: '',
      clientid: '',
      language: '',
    },
  ])
  const stored = await app.stored()
  // The phone comes from the account, not from the form, where the name demo was typed.
  expect(stored).toMatchObject({ access_id: expect.any(String), user_id: 'user1001', user_phone: DEMO_PHONE })
  expect(stored).toMatchObject({ LoingByHand: true, isHomeShow: 1, myPopup: 0, login_key: 0 })
  for (const key of ['userinfo', 'tolvaneAccessId', 'online', 'signFlag']) expect(stored).not.toHaveProperty(key)
})

// In the first case a caller lies below but the query lacks landing_code; in the second
// landing_code is there but nothing lies below.
for (const [road, open] of Object.entries({
  'nobody asked to be returned to': (app: App) => openOverCaller(app, '?toHome=true'),
  'there is no page to return to': (app: App) => app.open(`${LOGIN}?landing_code=1`),
})) {
  test(`lands on the personal centre when ${road}`, async ({ app }) => {
    await open(app)
    await signIn(app)
    await app.expectStack(MY)
  })
}

test('closing leads back, home from the only page, and past the settings of who signed out', async ({ app }) => {
  // Each pair is the page below the login and the only page left after closing. The empty string
  // stands for a login page opened by itself.
  for (const [below, after] of [
    [CALLER, CALLER],
    ['', '/pages/tabBar/home'],
    ['/pagesB/setUp/setUp', MY],
  ] as const) {
    await app.open(below || LOGIN, { user: 'demo' })
    if (below) await app.go(LOGIN)
    await app.button('关闭').tap()
    await app.expectStack(after)
  }
})

test('nothing is sent without consent, and every failure leaves the form ready for another try', async ({
  app,
  server,
}) => {
  await openOverCaller(app)
  await expect(app.button('登录')).toBeDisabled()
  await fillPasswordForm(app, 'demo', 'wrong123')
  // Consent is withdrawn only after the fields are filled, so that it is the one thing missing
  // when the buttons are tapped.
  await app.top.getByRole('checkbox').uncheck()
  for (const name of ['登录', 'Apple']) {
    await app.button(name).tap()
    await expect(app.toast).toHaveText('请阅读并同意《用户服务协议》和《隐私政策》！')
  }
  await expect(app.dialog).toHaveCount(0)
  expect(server.sent('app/login/login')).toEqual([])

  await expect(app.field('请输入密码')).toHaveAttribute('type', 'password')
  await app.button('显示密码').tap()
  await expect(app.field('请输入密码')).toHaveAttribute('type', 'text')

  await agree(app)
  // Each entry starts a disturbance and returns the function that ends it. The first disturbs
  // nothing, since the wrong password still in the form is enough; the last answers 200 but
  // without any data.
  for (const [interfere, told] of [
    [() => () => {}, '账号或密码错误'],
    [() => server.cut('app/login/login'), '网络开小差了，请稍后再试'],
    [() => server.answer('app/login/login', { code: 200, message: '操作成功' }), '登录失败'],
  ] as const) {
    const end = interfere()
    await app.button('登录').tap()
    await expect(app.toast).toHaveText(told)
    end()
  }
  // The 200 without data must not leave a half-finished sign-in behind.
  expect(await app.stored()).not.toHaveProperty('LoingByHand')
  await signIn(app)
  await app.expectStack(CALLER)
})

test("a stored referrer wins over the query's, also on the way to the registration", async ({ app, server }) => {
  // With both present the stored user1003 wins over user1004; with empty storage the query's value
  // is used.
  for (const [storage, pid] of [
    [{ fatherId: 'user1003' }, 'user1003'],
    [{}, 'user1004'],
  ] as const) {
    await app.open(`${LOGIN}?fatherId=user1004`, { storage })
    // A wrong password sends the request and yet keeps the login page open, so that the way to the
    // registration can be tried as well.
    await signIn(app, 'demo', 'wrong123')
    await expect(app.toast).toHaveText('账号或密码错误')
    expect(server.sent('app/login/login').pop()).toMatchObject({ pid })
    await app.button('注册').tap()
    await app.expectTop('/pagesE/login/register', { fatherId: pid })
  }
})

test('an SMS code signs in only the phone it was sent to', async ({ app, server }) => {
  await openOverCaller(app, undefined, LAST_USER)
  await toCodeForm(app)
  // The country code, dash and space have to go, which leaves 13800138000.
  await app.field('手机号').fill('+86 138-0013 8000')
  await expect(app.field('手机号')).toHaveValue(DEMO_PHONE)
  // A code typed before any was requested is turned down whatever its digits are.
  await app.field('验证码').fill('000000')
  await app.button('登录').tap()
  await expect(app.toast).toHaveText('请先获取验证码！')

  await provePhone(app, server, DEMO_PHONE)
  await expect(app.toast).toHaveText('发送成功')
  // The code belongs to the first phone. Changing the number afterwards is caught in the page, so
  // no request goes out.
  await app.field('手机号').fill(NEW_PHONE)
  await app.button('登录').tap()
  await expect(app.toast).toHaveText('手机号码输入错误！')
  expect(server.sent('app/register/login')).toEqual([])

  // Going back to the first number makes the same code usable again; the mismatch did not use it
  // up.
  await app.field('手机号').fill(DEMO_PHONE)
  await app.button('登录').tap()
  await app.expectStack(CALLER)
  const stored = await app.stored()
  expect(stored).toMatchObject({ access_id: expect.any(String), user_phone: DEMO_PHONE, LoingByHand: true })
  expect(stored).toMatchObject({ user_id: 'user1001' })
  expect(stored).not.toHaveProperty('userinfo')
})

// Everything after the query is the expected stack. Without landing_code the password page stands
// alone, and declining returns to the caller.
for (const [choice, query, ...end] of [
  ['确认', '?landing_code=1', CALLER, PASSWORD],
  ['确认', '', PASSWORD],
  ['取消', '?landing_code=1', CALLER],
] as const) {
  test(`an account without a password is offered to set one: ${choice}${query}`, async ({ app, server }) => {
    await openOverCaller(app, query)
    await toCodeForm(app)
    await provePhone(app, server, NEW_PHONE)
    await app.button('登录').tap()
    await expect(app.dialog).toContainText('您的账号还未设置密码，是否前往设置？')
    await app.answer(choice)
    await app.expectStack(...end)
    // Only the first case has a caller below the password page, so only there can the return after
    // setting a password be checked.
    if (end.length < 2) return

    await app.button('获取验证码').tap()
    // The countdown shows that the code was requested, so the server has one to hand out.
    await app.button(/s后再次获取/i).waitFor()
    await app.field('验证码').fill(await server.smsCode(NEW_PHONE))
    for (const label of ['新密码', '确认密码']) await app.top.getByLabel(label, { exact: true }).fill('Spring2024')
    await app.button('确认').tap()
    await app.expectStack(CALLER)
  })
}

test('an account without a phone is signed out by leaving the binding, and lands after binding', async ({
  app,
  server,
}) => {
  await openOverCaller(app, undefined, LAST_USER)
  await signIn(app, 'nophone')
  await app.expectStack(CALLER, LOGIN, BIND)
  // The phone of the last user must not pass for one of this account.
  expect(await app.stored()).not.toHaveProperty('user_phone')
  await app.back()
  await app.expectStack(CALLER, LOGIN)
  // Leaving removes the token alone; the user's id and the mark of a sign-in by hand stay.
  expect(await app.stored()).toMatchObject({ user_id: 'user1002', LoingByHand: true })
  expect(await app.stored()).not.toHaveProperty('access_id')

  await signIn(app, 'nophone')
  await app.expectTop(BIND)
  // The first two are refused in the page and the third by the server, which is why the list of
  // requests below starts with DEMO_PHONE.
  for (const [phone, code, told] of [
    ['12912345678', '123456', '请输入有效的手机号码'],
    [NEW_PHONE, '12345', '请输入有效的手机验证码'],
    [DEMO_PHONE, '123456', '该手机号已绑定其他账号'],
  ] as const) {
    await app.field('手机号').fill(phone)
    await app.field('验证码').fill(code)
    await app.button('确认').tap()
    await expect(app.toast).toHaveText(told)
  }
  await provePhone(app, server, NEW_PHONE)
  server.loseAnswer('app/login/wxBindPhone')
  await app.doubleTap(app.button('确认'))
  await app.expectStack(CALLER)
  // NEW_PHONE appears once: neither the double tap nor the lost answer led to a second request.
  expect(server.sent('app/login/wxBindPhone').map(({ phone }) => phone)).toEqual([DEMO_PHONE, NEW_PHONE])
  expect(await app.stored()).toMatchObject({ access_id: expect.any(String), user_phone: NEW_PHONE })
})

test('closing a binding page whose session expired does not end the next one', async ({ app, server }) => {
  await app.open(BIND, { user: 'nophone' })
  await provePhone(app, server, NEW_PHONE)
  // The session ends after the code was obtained, so it is the confirmation that meets the expiry.
  server.expireSessions()
  await app.button('确认').tap()
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app)
  await app.expectStack(MY)
  // The binding page drops the token when left without a phone; here that would hit the token of
  // the sign-in that just replaced it.
  expect(await app.stored()).toHaveProperty('access_id')
})

test('a late answer that knows no phone yet leaves one that was bound meanwhile', async ({ app, server }) => {
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  // The usual answer is worked out at once and only its delivery waits, so it still describes the
  // user without a phone.
  const end = server.intercept('app/user/index', (_request, usual) => usual().then((old) => released.then(() => old)))
  await app.open(MY, { user: 'nophone' })
  await expect.poll(() => server.sent('app/user/index')).toHaveLength(1)
  // Later requests are answered normally again, while the one already caught stays pending until
  // the release.
  end()
  await app.go(BIND)
  await provePhone(app, server, NEW_PHONE)
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('绑定成功')
  release()
  await app.expectStack(MY)
  expect(await app.stored()).toMatchObject({ access_id: expect.any(String), user_phone: NEW_PHONE })
})

test('a binding whose answer a reload has lost keeps the session', async ({ app, server }) => {
  await app.open(MY, { user: 'nophone' })
  // Sets the phone on the server directly, which leaves the page in the state after a lost answer:
  // bound there, unknown here.
  server.user('nophone').mobile = NEW_PHONE
  await app.go(BIND)
  // Opening the binding page is enough to learn of the phone. Going back before that would count
  // as leaving without one.
  await expect.poll(() => app.stored()).toMatchObject({ user_phone: NEW_PHONE })
  await app.back()
  await app.expectStack(MY)
  expect(await app.stored()).toHaveProperty('access_id')
})

test('a binding counts when the token has outlived an expiry answer', async ({ app, server }) => {
  const STORE = '/pagesA/store/store'
  // Every attempt at the action is answered as expired, although the token itself is still good.
  server.answer('app/mch/collection_shop', { code: 203 })
  await app.open(`${STORE}?shop_id=2`, { user: 'demo' })
  await app.button('收藏店铺').tap()
  await expect.poll(() => server.sent('app/login/token')).toHaveLength(2)
  // Waits for this key first, because the check that access_id is gone does not retry.
  await expect.poll(() => app.stored()).toHaveProperty('tolvaneAccessId')
  expect(await app.stored()).not.toHaveProperty('access_id')

  await app.go(BIND)
  await provePhone(app, server, NEW_PHONE)
  await app.button('确认').tap()
  await app.expectStack(STORE)
  // The binding succeeds although access_id was missing from storage when the page opened.
  expect(await app.stored()).toMatchObject({ user_phone: NEW_PHONE })
})
