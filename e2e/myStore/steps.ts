import type { App } from '../harness'

export const PAGES = '/pagesA/myStore'

export const tick = (app: App, name: string) => app.top.getByRole('checkbox', { name })

/** Taps entries of the open picker's wheels, confirms, and waits until it has gone. */
export async function pick(app: App, ...entries: string[]) {
  const picker = app.top.locator('.van-popup--bottom:visible')
  for (const entry of entries) await picker.getByText(entry, { exact: true }).first().dispatchEvent('click')
  await picker.getByRole('button', { name: /确[认定]/ }).click()
  await picker.waitFor({ state: 'hidden' })
}
