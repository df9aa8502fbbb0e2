/*
 * Exercises registration with an account name and the replacement of a forgotten password. The
 * helpers bring the form to a known state without submitting it, so that a test can first hold,
 * cut or lose a reply. What counts afterwards is the page stack, the stored session and the
 * requests sent. Several tests separate a request that never arrived from one that was carried out
 * without a reply, because only the second leaves an account behind.
 */
import { expect, MINUTE, test, type App, type Server } from '../harness'
import { agree, provePhone, signIn } from '../harness/signIn'

const LOGIN = '/pagesE/login/login'
const CALLER = '/pagesE/goods/goods'

async function openRegistration(app: App, storage = {}) {
  await app.open(CALLER, { storage })
  await app.go(`${LOGIN}?landing_code=1`)
  await app.button('注册').tap()
  await app.expectTop('/pagesE/login/register')
}

/**
 * Fills in everything that a valid registration needs, including a proven phone and the agreement,
 * and stops before the button is tapped.
 */
async function fillRegistration(app: App, server: Server) {
  await openRegistration(app)
  await app.field('请输入账号').fill('NewUser1')
  await app.field('新密码').fill('secret12')
  await app.field('再次输入').fill('secret12')
  await provePhone(app, server, '13912345678')
  await agree(app)
}

test('a visitor registers once and is signed in as the new user alone', async ({ app, server }) => {
  // Leftovers of an earlier user are planted in storage. By the end `user_id` must be replaced and
  // `userinfo` gone, while `fatherId` has to reach the server as `pid`.
  await openRegistration(app, { fatherId: 'user1003', user_id: 'user9', userinfo: { openid: 'old' } })
  // Five characters are one too few and sixteen one too many for the range of 6 to 15. The check
  // runs when the field loses focus, and it empties the field.
  for (const [placeholder, broken, told] of [
    ['请输入账号', 'abc12', '请输入6-15位数字或字母账号！'],
    ['新密码', 'a'.repeat(16), '请输入6-15位数字或字母密码！'],
  ] as const) {
    await app.field(placeholder).fill(broken)
    await app.field(placeholder).blur()
    await expect(app.toast).toHaveText(told)
    await expect(app.field(placeholder)).toHaveValue('')
  }

  // The blank at the end of the account is not held against it: the complaints that follow concern
  // the agreement and then the passwords, in that order.
  await app.field('请输入账号').fill('NewUser1 ')
  await app.field('新密码').fill('secret12')
  await app.field('再次输入').fill('secret13')
  await provePhone(app, server, '13912345678')
  await expect(app.toast).toHaveText('发送成功')
  await app.button('注册').tap()
  await expect(app.toast).toContainText('请阅读并同意')
  await agree(app)
  await app.button('注册').tap()
  await expect(app.toast).toHaveText('两次密码输入不一致，请重新输入！')

  await app.field('再次输入').fill('secret12')
  for (const [placeholder, good, told] of [
    ['请输入账号', 'NewUser1', '账号！'],
    ['新密码', 'secret12', '密码！'],
  ] as const) {
    // Eight characters are within the range, so it is the blank in the middle that is refused,
    // this time on Enter.
    await app.field(placeholder).fill('bad name')
    await app.field(placeholder).press('Enter')
    await expect(app.toast).toHaveText(`请输入6-15位数字或字母${told}`)
    await app.field(placeholder).fill(good)
  }
  await app.doubleTap(app.button('注册'))
  await app.expectStack(CALLER)
  expect(server.sent('app/login/user_register')).toMatchObject([
    { userId: 'NewUser1', password: 'secret12', phone: '13912345678', store_type: '2', pid: 'user1003' },
  ])
  const stored = await app.stored()
  expect(stored).toMatchObject({ access_id: expect.any(String), LoingByHand: true, user_phone: '13912345678' })
  expect(stored).toMatchObject({ user_id: 'user1101' })
  expect(stored).not.toHaveProperty('userinfo')
})

test('a registration whose answer was lost signs in', async ({ app, server }) => {
  await fillRegistration(app, server)
  // The first attempt never gets through and is only reported. The second creates the account but
  // loses the reply, and the page must then sign in with what was typed.
  const reconnect = server.cut('app/login/user_register')
  await app.button('注册').tap()
  await expect(app.toast).toContainText('网络')
  reconnect()
  server.loseAnswer('app/login/user_register')
  await app.button('注册').tap()
  await app.expectStack(CALLER)
  expect(await app.stored()).toMatchObject({ user_phone: '13912345678' })
})

test('an account that was created without an answer is entered at the next try, with its own phone', async ({
  app,
  server,
}) => {
  await fillRegistration(app, server)
  // Both steps fail together: the account is created without a reply, and the sign-in that should
  // follow is cut. The user is left with an account that the page could not confirm.
  const lost = [server.loseAnswer('app/login/user_register'), server.cut('app/login/login')]
  await app.button('注册').tap()
  await expect(app.toast).toContainText('网络')
  for (const reconnect of lost) reconnect()
  // The phone is changed before the second try. As the account already exists, it is entered
  // rather than created, and the stored number must be the one it was registered with, ending in
  // 78, not 79.
  await app.field('手机号').fill('13912345679')
  await app.button('注册').tap()
  await app.expectStack(CALLER)
  expect(await app.stored()).toMatchObject({ user_phone: '13912345678' })
})

test('whoever leaves while the registration is out stays a visitor', async ({ app, server }) => {
  await fillRegistration(app, server)
  const release = server.hold('app/login/user_register')
  await app.button('注册').tap()
  // Leaving makes sense only once the request is out; otherwise the test could pass without a late
  // reply ever existing.
  await expect.poll(() => server.sent('app/login/user_register')).toHaveLength(1)
  await app.back()
  await app.receiveLate(release, /user_register/)
  expect(await app.stored()).not.toHaveProperty('access_id')
})

test('the registration leads to the agreements, back to the login page, or past it', async ({ app }) => {
  await openRegistration(app)
  for (const [link, type] of [
    ['《用户服务协议》', '0'],
    ['《隐私政策》', '2'],
  ] as const) {
    await app.button(link).tap()
    await app.expectTop('/pagesE/login/agreement', { type })
    await app.button('返回').tap()
  }
  await app.button('登录').tap()
  // Going back to the login page uncovers the one already in the stack rather than adding another.
  // Closing the registration, further down, removes both pages at once.
  await app.expectStack(CALLER, LOGIN)
  await app.button('注册').tap()
  await app.expectTop('/pagesE/login/register')
  await app.button('关闭').tap()
  await app.expectStack(CALLER)
})

test('a forgotten password is replaced in three steps, each of which can fail and be repeated', async ({
  app,
  page,
  server,
}) => {
  const tap = async (name: string, told: string) => {
    await app.button(name).tap()
    await expect(app.toast).toHaveText(told)
  }
  await app.open('/pages/tabBar/my')
  await app.go('/pagesE/my/aboutMe')
  await app.go(`${LOGIN}?landing_code=1`)
  // Typed so that the end of the test can show that the old password is cleared from the login
  // page after the reset.
  await app.field('请输入密码').fill('forgotten')
  await app.button('忘记密码？').tap()
  await app.expectTop('/pagesE/login/retrievepassword')
  // The stale token and the reload put the recovery page in its worst starting state; it must
  // still work, and the account field begins empty.
  await app.store({ access_id: 'expired' })
  await page.reload()
  await tap('下一步', '账号不存在')
  // Blanks in a typed phone number are removed. The account is locked from here on, so that the
  // code and the new password belong to the same account.
  await app.field('请输入账号').fill('138 0013 8000')
  await app.button('下一步').tap()
  await expect(app.field('请输入账号')).toHaveValue('13800138000')
  await expect(app.field('请输入账号')).not.toBeEditable()

  const recover = server.answer('app/user/secret_key', { code: 219, message: '没有配置' })
  await tap('获取验证码', '获取验证码失败，请稍后再试。')
  recover()
  await tap('获取验证码', '发送成功')
  await expect(app.button(/^\d+s后可重获/)).toBeDisabled()
  // This request must lack the field that the settings pages send with theirs.
  expect(server.sent('app/user/secret_key').pop()).not.toHaveProperty('message_type1')
  // Six digits are taken as a well-formed code that is wrong, whereas five are refused for their
  // format, with a different message.
  await app.field('验证码').fill('000000')
  await tap('下一步', '验证码错误')
  await app.field('验证码').fill('00000')
  await tap('下一步', '验证码输入错误！')
  await app.field('验证码').fill(await server.smsCode('13800138000'))
  await app.button('下一步').tap()

  await app.field('字母密码').waitFor()
  // Lets the proven code lapse while the password is being chosen. The first two rows below fail
  // on the form itself; only the third, with valid passwords, learns that the code is no longer
  // accepted.
  await app.passTime(6 * MINUTE)
  for (const [password, confirmation, told] of [
    ['abc', 'abc', '密码格式错误！'],
    ['secret12', 'secret13', '两次密码输入不一致，请重新输入！'],
    ['secret12', 'secret12', '验证码已失效，请重新获取'],
  ] as const) {
    await app.field('字母密码').fill(password)
    await app.field('确认新密码').fill(confirmation)
    await tap('保存', told)
  }
  await tap('获取验证码', '发送成功')
  await app.field('验证码').fill(await server.smsCode('13800138000'))
  await app.button('下一步').tap()
  // The passwords are not typed again after the new code, so they must have survived the return to
  // the code step.
  await tap('保存', '密码已重置，请重新登录')
  await app.expectTop(LOGIN)
  await expect(app.field('请输入密码')).toHaveValue('')
  await signIn(app, 'demo', 'secret12')
  // Signing in with the new password proves the reset, and the stack shows that neither the login
  // nor the recovery page was left behind.
  await app.expectStack('/pages/tabBar/my', '/pagesE/my/aboutMe')
})
