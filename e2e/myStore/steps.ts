import type { App } from '../harness'

export const PAGES = '/pagesA/myStore'

export const field = (app: App, placeholder: string) => app.top.getByPlaceholder(placeholder, { exact: true })

export const card = (app: App, text: string) => app.top.getByRole('article').filter({ hasText: text })

export const tick = (app: App, name: string) => app.top.getByRole('checkbox', { name })

export const confirmDialog = (app: App) => app.dialog.getByRole('button', { name: '确认' }).click()

/** Taps entries of the open picker's wheels, confirms, and waits until it has gone. */
export async function pick(app: App, ...entries: string[]) {
  const picker = app.top.locator('.van-popup--bottom:visible')
  for (const entry of entries) await picker.getByText(entry, { exact: true }).first().dispatchEvent('click')
  await picker.getByRole('button', { name: /确[认定]/ }).click()
  await picker.waitFor({ state: 'hidden' })
}
