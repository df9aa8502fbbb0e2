// How far a page's content jumps while it loads on a slow line, as the browser counts layout shifts.
import type { Phone } from './scenes'
import { stops } from './tour'

/** Long enough that every section and picture arrives in a turn of its own. */
const pauseOf = (operation: string) => 150 + ((operation.length * 137) % 600)

/** Runs in the browser, before the page's own scripts. */
const OBSERVE = `window.shifts = []
new PerformanceObserver((list) => {
  for (const shift of list.getEntries()) if (!shift.hadRecentInput) window.shifts.push(shift)
}).observe({ type: 'layout-shift', buffered: true })`

declare global {
  interface Window {
    shifts: { value: number }[]
  }
}

export async function sumShifts({ app, server }: Pick<Phone, 'app' | 'server'>) {
  const { page } = app
  server.intercept('*', ({ operation }, usual) =>
    new Promise((wake) => setTimeout(wake, pauseOf(operation))).then(usual),
  )
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.addInitScript(OBSERVE)
  const sums: { route: string; sum: number }[] = []
  for (const { route, query = '', user = 'demo', storage = {} } of stops()) {
    await app.start(`${route}?${typeof query === 'string' ? query : query(server.shop)}`, { user, storage })
    await page.waitForTimeout(2500)
    const sum = await page.evaluate(() => window.shifts.reduce((total, { value }) => total + value, 0))
    sums.push({ route, sum })
  }
  return sums.sort((a, b) => b.sum - a.sum)
}
