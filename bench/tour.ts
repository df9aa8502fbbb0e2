// Opens and closes pages from all areas, and looks at what they leave behind.
import { expect } from '@playwright/test'
import { SCREENS, type Screen } from '../e2e/everywhere/screens'
import { launch, memoryMB, rest } from './measure'
import type { Phone } from './scenes'

export const PAGES = 100

const HOME = '/pages/tabBar/home'
/** Longer than the pause of any poll. */
const LISTEN_MS = 6000

declare global {
  interface Window {
    intervals: Set<number>
  }
}

/** The areas take turns, each with the screens that open by their address alone. The shell's own leave by themselves. */
export function stops() {
  const areas = Object.entries(SCREENS).filter(([area]) => area !== 'shell')
  return areas
    .flatMap(([, screens]) =>
      Object.entries<Screen>(screens)
        .filter(([route, { via, stage, leadsTo }]) => route !== HOME && !via && !stage && !leadsTo)
        .map(([route, screen], turn) => ({ route, ...screen, turn })),
    )
    .sort((a, b) => a.turn - b.turn)
    .slice(0, PAGES)
}

/** Runs in the browser. */
function countIntervals() {
  const { setInterval, clearInterval } = window
  window.intervals = new Set()
  Object.assign(window, {
    setInterval(tick: () => void, ms: number) {
      const id = setInterval(tick, ms) as unknown as number
      window.intervals.add(id)
      return id
    },
    clearInterval(id: number) {
      window.intervals.delete(id)
      clearInterval(id)
    },
  })
}

async function lap({ app, server }: Phone) {
  const frames = app.page.locator('[data-route]')
  for (const { route, query = '', user = 'demo', storage = {} } of stops()) {
    await app.signIn(user || 'demo')
    await app.store(storage)
    await app.go(`${route}?${typeof query === 'string' ? query : query(server.shop)}`)
    await app.top.locator(':is(.bone, .toload):visible').first().waitFor({ state: 'hidden' })
    // A step back may only close a popup, or ask whether to leave.
    await expect(async () => {
      if (await app.dialog.count()) await app.dialog.getByRole('button').last().tap({ timeout: 1000 })
      else if ((await frames.count()) > 1 && (await app.top.getAttribute('data-route')) !== HOME) await app.back()
      await expect(frames).toHaveCount(1, { timeout: 1000 })
    }, `the way back from ${route}`).toPass({ timeout: 20_000 })
    await app.expectStack(HOME)
  }
  await rest(app.page)
}

export async function tour(phone: Phone) {
  const { app, server, folder } = phone
  const { page } = app
  // A real shop has bitmaps. Each of the demo's drawings would be a document of its own in the browser's cache.
  const body = await page.screenshot()
  await page.route('**/pic/**', (picture) => picture.fulfill({ contentType: 'image/png', body }))
  await page.addInitScript(countIntervals)
  // Pages slide for longer than they take to open.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await launch(app, folder, { user: 'demo' })
  await app.expectStack(HOME)
  const intervals = () => page.evaluate(() => window.intervals.size)
  const before = { memory: await memoryMB(page), intervals: await intervals() }

  await lap(phone)
  const once = await memoryMB(page)
  // The code of a page stays once it is loaded, so a leak shows in the second lap.
  await lap(phone)
  const asked = server.requests().length
  await page.waitForTimeout(LISTEN_MS)
  return {
    growthMB: once - before.memory,
    againMB: (await memoryMB(page)) - once,
    intervals: (await intervals()) - before.intervals,
    requests: server.requests().length - asked,
  }
}
