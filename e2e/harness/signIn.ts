import type { App } from './app'
import type { Server } from './server'

export const agree = (app: App) => app.top.getByRole('checkbox', { name: '已阅读并同意' }).check()

export async function fillPasswordForm(app: App, account = 'demo', password = 'demo1234') {
  await app.expectTop('/pagesE/login/login')
  await app.field('请输入账号').fill(account)
  await app.field('请输入密码').fill(password)
  await agree(app)
}

/** Signs in on the login page, which must be on its way or on top. */
export async function signIn(app: App, account?: string, password?: string) {
  await fillPasswordForm(app, account, password)
  await app.button('登录').tap()
}

/** Types a phone number, asks for a code and types that. */
export async function provePhone(app: App, server: Server, phone: string) {
  await app.field('手机号').fill(phone)
  await app.button('获取验证码').tap()
  await app.button(/^\d+s后/).waitFor()
  await app.field('验证码').fill(await server.smsCode(phone))
}
