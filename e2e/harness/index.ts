import { test as base, expect } from '@playwright/test'
import { createGateway } from '../../gateway'
import { startServer } from '../../gateway/server'
import { App } from './app'
import { paceTaps } from './pace'
import { Server } from './server'
import { keepLastToast, LAST_TOAST, TOAST } from './toasts'

export { SAMPLES } from '../../gateway/demo'
export { DAY, HOUR, MINUTE } from '../../gateway/rules/clock'
export { productOf } from '../../gateway/testing'
export { USER_AGENTS, type App } from './app'
export type { Server } from './server'
export { expect }

export const ABSENT_VALUE = /undefined|NaN|null(?![a-z])|\[object /

/** Every test gets the built app and a gateway of its own, and fails if the app throws or shows an absent value. */
export const test = base.extend<{ server: Server; app: App }>({
  // eslint-disable-next-line no-empty-pattern -- the runner reads a fixture's needs from this pattern
  async server({}, use) {
    const gateway = createGateway((line) => server.log.push(line))
    const { origin, close } = await startServer(gateway, 'dist')
    const server: Server = new Server(gateway, origin)
    await use(server)
    close()
  },

  async app({ page, server }, use) {
    paceTaps(page)
    const app = new App(page, server)
    const { errors } = app
    // Other tabs count too.
    const tabs = page.context()
    tabs.on('weberror', (failure) => errors.push(failure.error().stack || failure.error().message))
    tabs.on('console', (line) => {
      if (line.type() === 'error' && !line.text().startsWith('Failed to load resource')) errors.push(line.text())
    })
    await tabs.addInitScript(keepLastToast, [TOAST, LAST_TOAST] as const)
    await use(app)
    expect(errors, 'errors in the browser').toEqual([])
    await expect(page.locator('body')).not.toContainText(ABSENT_VALUE)
  },
})
