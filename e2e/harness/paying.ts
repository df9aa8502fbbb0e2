import { expect } from '@playwright/test'
import type { App } from './app'

const TAP_WINDOW = 1000
const lastTaps = new WeakMap<App, number>()

/** Taps the submit bar's button, but not within the time in which the bar ignores a second tap. */
export async function submitOrder(app: App, way?: '余额支付' | '微信支付' | '支付宝支付') {
  if (way) await app.radio(way).click()
  await app.page.waitForTimeout(Math.max((lastTaps.get(app) ?? 0) + TAP_WINDOW - Date.now(), 0))
  await app.button('立即支付').click()
  lastTaps.set(app, Date.now())
}

export const keypad = (app: App) => app.top.getByRole('dialog', { name: '输入支付密码' })

export async function typePassword(app: App, password: string) {
  await expect(keypad(app).locator('[aria-busy=true]')).toHaveCount(0)
  for (const digit of password) await keypad(app).getByRole('button', { name: digit, exact: true }).click()
}
