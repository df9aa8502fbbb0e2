import type { Locator, Page } from '@playwright/test'

const DOUBLE_TAP = 500
const REACH = 24

type Act = (this: Locator, options?: Parameters<Locator['tap']>[0]) => Promise<void>

let last = { time: 0, x: 0, y: 0 }

async function centreOf(control: Locator) {
  const { x, y, width, height } = (await control.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 }
  return { x: x + width / 2, y: y + height / 2 }
}

/**
 * A test means each of its taps, so none may pass for the second half of a double tap: at the place of the last one
 * it waits as long as people do. `page.touchscreen` taps at once.
 */
export function paceTaps(page: Page) {
  const locators: Record<'tap' | 'click', Act> & { paced?: true } = Object.getPrototypeOf(page.locator('html'))
  if (locators.paced) return
  locators.paced = true
  for (const name of ['tap', 'click'] as const) {
    const act = locators[name]
    locators[name] = async function (options) {
      if (options?.trial) return act.call(this, options)
      await act.call(this, { ...options, trial: true })
      const { x, y } = await centreOf(this)
      const left = last.time + DOUBLE_TAP - Date.now()
      if (left > 0 && Math.hypot(x - last.x, y - last.y) <= REACH)
        await new Promise((resolve) => setTimeout(resolve, left))
      await act.call(this, options)
      last = { time: Date.now(), x, y }
    }
  }
}
