/*
 * Exercises signing in through WeChat and Apple, including the step in which an account without a
 * phone has to bind one. The provider's answer either completes the session or leaves a pending
 * account, which the binding page finishes with a proven phone. Until then no token may be stored
 * for a new account. The tests follow this through the page stack, the client storage and the
 * provider-specific requests.
 */
import { expect, test, USER_AGENTS, type App } from '../harness'
import { agree, provePhone } from '../harness/signIn'

const BIND = '/pagesB/setUp/bindPhone'
const CALLER = '/pagesE/goods/goods'
const PROFILE = '/pagesE/my/myInfo'
const PHONE = '13912345678'

test.use({ userAgent: USER_AGENTS.ios })

async function authorise(app: App, name: string, choice = '同意') {
  await agree(app)
  await app.button(name).tap()
  await app.dialog.getByRole('button', { name: choice }).tap()
}

/**
 * Opens another page below the login page, so that a finished or abandoned sign-in has somewhere
 * to return to.
 */
async function openLogin(app: App, storage = {}) {
  await app.open(CALLER, { storage })
  await app.go('/pagesE/login/login?landing_code=1')
}

for (const [name, via, proof] of [
  ['微信', 'wx', { code: 'demo-wechat-code' }],
  ['Apple', 'apple', { identityToken: 'demo-apple-token' }],
] as const) {
  test(`${name}: a new account binds a phone, and is known the next time`, async ({ app, server }) => {
    await openLogin(app, { fatherId: 'user1003' })
    await authorise(app, name)
    // The binding page takes the place of the login page instead of lying on top of it, so
    // finishing leads straight back to the caller.
    await app.expectStack(CALLER, BIND)
    expect(await app.stored()).not.toHaveProperty('access_id')
    await provePhone(app, server, PHONE)
    await app.button('确认').tap()
    await app.expectStack(CALLER)

    expect(server.sent(`app/login/${via}BindPhoneNew`)).toHaveLength(1)
    expect(server.sent(`app/login/${via}LoginNext`)).toMatchObject([
      { ...proof, phone: PHONE, newRegist: 'true', openId: expect.stringContaining('demo') },
    ])
    // Used after the first registration and again after the later sign-in, because both routes
    // have to leave the same session. The token is stored under two keys that must agree, and the
    // pending account must be gone.
    const expectSession = async () => {
      const stored = await app.stored()
      expect(stored).toMatchObject({ user_id: 'user1101', user_phone: PHONE, online: true, LoingByHand: true })
      expect(stored).toMatchObject({ access_id: expect.any(String), tolvaneAccessId: stored.access_id })
      expect(stored.userinfo).toMatchObject({ openid: expect.any(String), user: { mobile: PHONE } })
      expect(stored).not.toHaveProperty('userinfoRegist')
    }
    await expectSession()
    // The `fatherId` stored before the sign-in is reported as `pid` once the new account exists.
    expect(server.sent('app/login/chang_pid')).toMatchObject([{ pid: 'user1003' }])

    await openLogin(app)
    await authorise(app, name)
    await app.expectStack(CALLER)
    await expectSession()
  })
}

test('a known account without a phone binds one with its own provider', async ({ app, server }) => {
  await app.open(PROFILE, { user: 'nophone' })
  // The faked provider answer reuses the token of the user already signed in, so the binding that
  // follows is made for an account the server knows.
  const user = { access_id: (await app.stored()).access_id, user_id: 'user1002', mobile: '' }
  server.answer('app/login/appleLogin', { code: 200, data: { newRegist: false, is_binding: false, user } })
  await app.go('/pagesE/login/login')
  await authorise(app, 'Apple')
  await app.expectStack(PROFILE, BIND)
  await provePhone(app, server, PHONE)
  await app.button('确认').tap()
  await app.expectStack(PROFILE)
  await app.top.getByText(PHONE).waitFor()

  // A known account uses the plain bind operation, not the one for new accounts, and keeps its
  // token.
  expect(server.sent('app/login/appleBindPhone')).toHaveLength(1)
  const stored = await app.stored()
  expect(stored).toMatchObject({ access_id: user.access_id, user_phone: PHONE, userinfo: { user: { mobile: PHONE } } })
  expect(stored).not.toHaveProperty('userinfoRegist')
})

test('a completion that is refused stays, and one that has lapsed drops the pending account', async ({
  app,
  server,
}) => {
  await openLogin(app)
  await authorise(app, '微信')
  await app.expectTop(BIND)
  await provePhone(app, server, PHONE)
  // Code 109 leaves the user on the binding page to try again, while '-1' ends the attempt and
  // returns to the caller.
  for (const refusal of [
    { code: 109, message: '请稍后再试' },
    { code: '-1', message: '授权已失效' },
  ]) {
    server.answer('app/login/wxLoginNext', refusal)
    await app.button('确认').tap()
    await expect(app.toast).toHaveText(refusal.message)
  }
  await app.expectStack(CALLER)
  // Confirm was tapped twice, yet the phone was bound once: the repeat resumes at the step that
  // failed.
  expect(server.sent('app/login/wxBindPhoneNew')).toHaveLength(1)
  for (const key of ['userinfoRegist', 'access_id']) expect(await app.stored()).not.toHaveProperty(key)
})

test('a sign-in that fails leaves what the pages below have stored', async ({ app, server }) => {
  await openLogin(app, { history: ['茶'], fatherId: 'user1003' })
  // The page below writes these keys on its own after loading. Taking the snapshot earlier would
  // make the comparison at the end fail for reasons unrelated to the sign-in.
  await expect.poll(() => app.stored()).toMatchObject({ hasGrade: 1, appVersion: expect.any(String) })
  const stored = await app.stored()

  await authorise(app, '微信', '拒绝')
  await expect(app.toast).toHaveText('取消登录')
  // The code says success, but the data contains no user, so the page must treat it as a failure
  // and store nothing.
  server.answer('app/login/wxLogin', { code: 200, data: { is_binding: true } })
  await authorise(app, '微信')
  await expect(app.toast).toHaveText('登录失败')
  expect(await app.stored()).toEqual(stored)
  await app.expectTop('/pagesE/login/login')
})
