import { expect } from '@playwright/test'
import type { App } from '../harness/app'

const DOUBLE_PRESS = 1000

/** Opens the chooser by the main button and confirms it, later than a double press would. */
export async function buy(app: App, button: string | RegExp, value?: string, pieces = 1) {
  await app.button(button).tap()
  const chooser = app.top.getByRole('dialog')
  await expect(chooser).toBeVisible()
  if (value) await chooser.getByRole('button', { name: value, exact: true }).tap()
  await chooser.locator('input').fill(String(pieces))
  await chooser.locator('input').blur()
  await app.page.waitForTimeout(DOUBLE_PRESS)
  await chooser.getByRole('button', { name: /^确[认定]$/ }).tap()
  await expect(app.button('立即支付')).toBeVisible()
}
