/*
 * Exercises the settings: login and payment passwords, binding or changing a phone, and signing
 * out. Most changes follow one path, in which a code is requested for a phone, read back from the
 * server, entered with the new value and confirmed. The tests then check the server's user data,
 * the requests and the client storage. Replies are replaced, cut or lost before the tap that needs
 * them. Users differ in whether they have a phone and a password, which decides the entries and
 * pages they see.
 */
import { expect, test, type App, type Server } from '../harness'

const SETTINGS = '/pagesB/setUp/setUp'
const SET_PAYMENT = '/pagesB/setUp/payment'
const CHANGE_PHONE = '/pagesB/setUp/changePhone'
const SMS = 'app/user/secret_key'
const DEMO_PHONE = '13800138000'
const NEW_PHONE = '13912345678'

const entries = (app: App) => app.top.locator('.rows').getByRole('button')
/**
 * `exact` applies to a string, which must match the whole label, so that 支付密码 does not also find
 * the control named 清空支付密码. It has no effect on a regular expression, which therefore has to be
 * anchored by its caller.
 */
const field = (app: App, label: string | RegExp) => app.top.getByLabel(label, { exact: true })

async function enterCode(app: App, server: Server, phone: string) {
  // The second tap must not request another code, and the disabled countdown button shows that the
  // first one was sent. Only then does the server have a code to read for this phone.
  await app.doubleTap(app.button('获取验证码'))
  await expect(app.button(/s后再次获取/i)).toBeDisabled()
  await app.field('验证码').fill(await server.smsCode(phone))
}

async function enterPassword(app: App, password: string) {
  // The first label differs between the login and the payment form, so one pattern covers both.
  for (const label of [/^(新|支付)密码/, '确认密码']) await field(app, label).fill(password)
}

for (const [entry, operation, old] of [
  ['修改登录密码', 'app/user/updatepassword', 'demo1234'],
  ['设置登录密码', 'app/user/set_password', ''],
] as const) {
  test(`${entry} goes through ${operation} and ends in the personal centre`, async ({ app, server }) => {
    // Changes the server's own user object before the page opens, since the stored password
    // decides which of the two entries is offered. The same reference later shows the password the
    // server saved.
    const user = Object.assign(server.shop.users[0]!, { password: old })
    await app.open(SETTINGS, { user: 'demo' })
    await app.button(entry).tap()
    await enterCode(app, server, DEMO_PHONE)
    await enterPassword(app, 'Spring2024')
    await app.doubleTap(app.button('确认'))
    await app.expectStack('/pages/tabBar/my')
    expect(server.sent(SMS)).toMatchObject([{ message_type1: '4' }])
    expect(server.sent(operation)).toHaveLength(1)
    expect(user.password).toBe('Spring2024')
  })
}

test('a payment password is masked, holds six digits, and survives a wrong code', async ({ app, server }) => {
  await app.open(SETTINGS, { user: 'demo' })
  await app.button('修改支付密码').tap()
  const password = field(app, '支付密码')
  await expect(password).toHaveAttribute('type', 'password')
  // Eight keys are pressed: the letter is dropped, which leaves 6543210, and the seventh digit no
  // longer fits, so 654321 remains.
  await password.pressSequentially('65a43210')
  await expect(password).toHaveValue('654321')
  await app.button('清空支付密码').tap()
  await expect(password).toHaveValue('')
  await expect(password).toBeFocused()

  await enterPassword(app, '654321')
  await app.top.getByLabel('验证码').fill('000000')
  await app.button('确认').tap()
  await expect(app.toast).toContainText('验证码')
  // Only the code is entered again after the refusal. The save succeeds with the password typed
  // before, so the page must have kept it.
  await enterCode(app, server, DEMO_PHONE)
  await app.button('确认').tap()
  await app.expectStack(SETTINGS)
  expect(server.shop.users[0]!.paymentPassword).toBe('654321')
})

test('the code for a password goes to the phone that was bound elsewhere meanwhile', async ({ app, server }) => {
  // The stored phone is deliberately out of date. The page has to show the account's number from
  // the server, and the code must go there as well.
  await app.open('/pagesB/setUp/paymentPassword', { user: 'demo', storage: { user_phone: NEW_PHONE } })
  await expect(app.top.getByLabel('手机号')).toHaveValue(DEMO_PHONE)
  await enterCode(app, server, DEMO_PHONE)
  await enterPassword(app, '654321')
  await app.button('确认').tap()
  await expect.poll(() => server.shop.users[0]!.paymentPassword).toBe('654321')
})

test('a code that was not sent starts no countdown', async ({ app, server }) => {
  // The refusal must leave the button enabled under its original name, so that the user can try
  // again at once.
  server.answer(SMS, { code: 220, message: '发送过于频繁' })
  await app.open(SET_PAYMENT, { user: 'demo' })
  await app.button('获取验证码').tap()
  await expect(app.toast).toHaveText('发送过于频繁')
  await expect(app.button('获取验证码')).toBeEnabled()
})

test('a new phone is checked, proven and kept', async ({ app, server }) => {
  await app.open(SETTINGS, { user: 'demo' })
  await app.button('修改手机号').tap()
  await app.button('获取验证码').tap()
  await expect(app.toast).toHaveText('未获取到正确的手机号码！')
  const phone = app.field('手机号码')
  const code = app.field('验证码')
  // The cases run from a missing code through a short one to a number equal to the current one,
  // and end with a phone of ten digits. Each needs the earlier conditions to be met, so its own
  // complaint is the one shown.
  for (const [number, digits, complaint] of [
    [NEW_PHONE, '', '请填写完整信息！'],
    [NEW_PHONE, '123', '验证码错误！'],
    [DEMO_PHONE, '123456', '您输入的手机号码与原号码相同，请重新输入！'],
    ['1391234567', '123456', '请输入正确的手机号！'],
  ] as const) {
    await phone.fill(number)
    await code.fill(digits)
    await app.button('确认').tap()
    await expect(app.toast).toHaveText(complaint)
  }

  await phone.fill(NEW_PHONE)
  await enterCode(app, server, NEW_PHONE)
  await app.doubleTap(app.button('确认'))
  await app.expectStack(SETTINGS)
  // A single request despite four refused attempts and a double tap; it carries the old number
  // together with the new one.
  expect(server.sent('app/user/update_phone')).toMatchObject([{ y_phone: DEMO_PHONE, x_phone: NEW_PHONE }])
  expect(await app.stored()).toMatchObject({ user_phone: NEW_PHONE })
})

test('a first phone leads on to the first payment password', async ({ app, server }) => {
  await app.open('/pagesE/my/aboutMe', { user: 'nophone' })
  await app.go(CHANGE_PHONE)
  await app.field('手机号码').fill(NEW_PHONE)
  await enterCode(app, server, NEW_PHONE)
  // The phone is changed on the server, but the reply is lost. The page must notice the change and
  // move on, and the payment page takes its place in the stack.
  server.loseAnswer('app/user/update_phone')
  await app.button('确认').tap()
  await app.expectStack('/pagesE/my/aboutMe', SET_PAYMENT)

  await expect(app.top.getByLabel('手机号')).toHaveValue(NEW_PHONE)
  await field(app, '支付密码').fill('135')
  // Leaving the field triggers the check: three digits are complained about before anything is
  // confirmed.
  await app.page.keyboard.press('Tab')
  await expect(app.toast).toHaveText('请输入6位支付密码')
  await enterCode(app, server, NEW_PHONE)
  await enterPassword(app, '135790')
  await app.button('确认').tap()
  await app.expectStack('/pagesE/my/aboutMe')
  expect(server.shop.users[1]).toMatchObject({ mobile: NEW_PHONE, paymentPassword: '135790' })
})

test('a granted number is verified by synchronising the account', async ({ app, server }) => {
  // With these query values the same page confirms through the synchronising operation and ends in
  // the personal centre instead of the settings.
  await app.open(`${CHANGE_PHONE}?verifyPhone=1&mobile=${NEW_PHONE}`, { user: 'nophone' })
  await enterCode(app, server, NEW_PHONE)
  await app.button('确认').tap()
  await app.expectStack('/pages/tabBar/my')
  expect(server.sent('app/user/synchronizeAccount')).toMatchObject([{ mobile: NEW_PHONE }])
})

test('the sign-out keeps the token until the server has answered, whatever it says', async ({ app, server }) => {
  const personal = { history: ['红茶'], hotStatu: 1, userinfo: { openid: 'o' } }
  await app.open(SETTINGS, { user: 'demo', storage: personal })
  // With no answer at all the user stays signed in, since the token is still needed to repeat the
  // sign-out. Any answer ends the session, even the refusal with code 109 below.
  const reconnect = server.cut('app/login/quit')
  await app.button('退出登录').tap()
  await expect(app.toast).toContainText('网络')
  const { access_id } = await app.stored()
  expect(access_id).toBeTruthy()

  reconnect()
  server.answer('app/login/quit', { code: 109 })
  await app.button('退出登录').tap()
  await app.expectTop('/pagesE/login/login', { toHome: 'true', quit: 'true' })
  // The second request still carries the token, so it must be removed after the answer, not before
  // sending.
  expect(server.sent('app/login/quit')[1]).toMatchObject({ access_id })
  const stored = await app.stored()
  const removed = [...Object.keys(personal), 'user_phone', 'tolvaneAccessId', 'online', 'LoingByHand', 'access_id']
  // Collects the keys that should be gone but are still stored, so a failure names them. The user
  // id is meant to stay.
  expect(removed.filter((key) => key in stored)).toEqual([])
  expect(stored).toMatchObject({ user_id: 'user1001', isHomeShow: 1 })
})

test('an expired sign-in is no reason to stay signed in', async ({ app, server }) => {
  await app.open(SETTINGS, { user: 'demo' })
  await app.button('退出登录').waitFor()
  // Code 203 means an expired sign-in and opens the gate elsewhere. Here it has to lead to the
  // login page without the gate on top.
  server.answer('app/login/quit', { code: 203 })
  await app.button('退出登录').tap()
  await app.expectStack('/pagesE/login/login')
  await expect(app.gate).toBeHidden()
})

test('an account that never registered has no login password and no sign-out', async ({ app }) => {
  await app.open(SETTINGS, { user: 'nophone', storage: { needRegister: 2, LoingByHand: false } })
  await expect(entries(app)).toHaveText(['绑定手机号', '设置支付密码'])
  await expect(app.button('退出登录')).toBeHidden()
  // The entry is offered but leads nowhere without a phone, because the code for a payment
  // password is sent to that number.
  await app.button('设置支付密码').tap()
  await expect(app.toast).toHaveText('您未绑定手机号码，请先绑定手机号')
})

test('a visitor can load the settings after signing in', async ({ app }) => {
  await app.open(SETTINGS)
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await app.expectTop('/pagesE/login/login')
  await app.signIn('demo')
  // Returning must load the entries by itself: the page was first opened without a session and is
  // not reloaded here.
  await app.back()
  await expect(entries(app)).toHaveText(['修改手机号', '修改登录密码', '修改支付密码'])
})
