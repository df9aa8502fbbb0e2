// Measures the app beside a bare page of the same content. It reports: timings are too noisy to fail a build.
import { resolve } from 'node:path'
import { chromium } from '@playwright/test'
import { build, loadConfigFromFile } from 'vite'
import { App } from '../e2e/harness/app'
import { Server } from '../e2e/harness/server'
import { createGateway } from '../gateway'
import { startServer } from '../gateway/server'
import playwright from '../playwright.config'
import { BARS, launch, memoryMB, timeTap } from './measure'

const ROUNDS = 7
const SLOWDOWN = 4
const PAGES = 50

/** The pages that are opened in turn, each with another record. */
const TOUR = [
  (id: number) => `/pagesE/goods/goodsDetailed?pro_id=${id}`,
  (id: number) => `/pagesA/store/store?shop_id=${id}`,
  (id: number) => `/pagesE/goods/goods?cid=${id}`,
  (id: number) => `/pagesE/collection/discover?pro_id=${id}`,
  () => '/pagesD/marketingActivities/index',
]

/** Builds with the app's own settings, whichever page it is. */
async function buildPage(name: string, root: string) {
  const { config } = (await loadConfigFromFile({ command: 'build', mode: 'production' })) ?? {}
  const outDir = resolve('node_modules/.cache/bench', name)
  const rolldownOptions = { ...config?.build?.rolldownOptions, ...(root !== '.' && { input: undefined }) }
  const settings = { ...config?.build, rolldownOptions, outDir, emptyOutDir: true }
  await build({ ...config, configFile: false, root, logLevel: 'warn', build: settings })
  return outDir
}

const APP = await buildPage('app', '.')
const BARE = await buildPage('bare', 'bench/bare')
const { launchOptions, viewport, isMobile, hasTouch, locale } = playwright.use ?? {}
const browser = await chromium.launch(launchOptions)

/** Gives `work` a phone with an empty cache and a slow processor, and a server with a fresh shop. */
async function onPhone<T>(folder: string, work: (app: App, server: Server) => Promise<T>): Promise<T> {
  const gateway = createGateway()
  const { origin, close } = await startServer(gateway, folder)
  const page = await browser.newPage({ viewport, isMobile, hasTouch, locale })
  try {
    await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
    const server = new Server(gateway, origin)
    return await work(new App(page, server), server)
  } finally {
    await page.close()
    close()
  }
}

const visit = (folder: string) =>
  onPhone(folder, async (app) => {
    const start = await launch(app, folder)
    const tabMs = await timeTap(app.page, app.page.getByRole('tab').nth(1), '.van-tab:nth-child(2).van-tab--active')
    const goods = app.top.getByRole('article').first()
    const openMs = folder === APP ? await timeTap(app.page, goods, '[data-route$=goodsDetailed]') : NaN
    return { ...start, tabMs, openMs }
  })

/** Requests are held only if the page asks before the lookup has answered, as it does on any real network. */
async function launchFirst(app: App, server: Server) {
  const answerLookup = server.hold('wx.index.store')
  void app.page.waitForFunction(() => document.querySelector('[data-route]')).then(answerLookup)
  return launch(app, APP, { firstLaunch: true })
}

async function tour(app: App) {
  // A real shop has bitmaps. Each of the demo's drawings would be a document of its own in the browser's cache.
  const body = await app.page.screenshot()
  await app.page.route('**/pic/**', (picture) => picture.fulfill({ contentType: 'image/png', body }))
  await launch(app, APP, { user: 'demo' })
  await app.expectStack('/pages/tabBar/home')
  const before = await memoryMB(app.page)
  for (let round = 1; round <= PAGES / TOUR.length; round++) {
    for (const route of TOUR) {
      await app.go(route(round))
      await app.top.getByRole('progressbar').first().waitFor({ state: 'hidden' })
      await app.back()
      await app.expectStack('/pages/tabBar/home')
    }
  }
  return (await memoryMB(app.page)) - before
}

type Visit = Awaited<ReturnType<typeof visit>>

// In turns, so that whatever else the machine does weighs on both alike.
const visits = { app: [] as Visit[], bare: [] as Visit[] }
for (let round = 0; round < ROUNDS; round++) {
  visits.app.push(await visit(APP))
  visits.bare.push(await visit(BARE))
}
const firstLaunch = await onPhone(APP, launchFirst)
const growthMB = await onPhone(APP, tour)
await browser.close()

const median = (runs: Visit[], key: keyof Visit) =>
  runs.map((run) => run[key]).sort((a, b) => a - b)[ROUNDS >> 1] ?? NaN
const both = (key: keyof Visit) => ({ app: median(visits.app, key), bare: median(visits.bare, key) })
const content = both('contentMs')

const rows: { name: string; app: number; bare?: number; bar?: number }[] = [
  { name: 'JavaScript up to home content, KB gzipped', ...both('scriptKB'), bar: BARS.scriptKB },
  { name: 'time to home content, ms', ...content },
  { name: '  as a ratio', app: content.app / content.bare, bar: BARS.ratio },
  { name: '  first launch, with its 1500 ms hold, ms', app: firstLaunch.contentMs },
  { name: 'blocking time, ms', ...both('blockingMs'), bar: BARS.blockingMs },
  { name: 'a tap selects a tab, ms', ...both('tabMs'), bar: BARS.tapMs },
  { name: 'a tap opens goods, ms', ...both('openMs'), bar: BARS.tapMs },
  { name: `memory growth after ${PAGES} pages, MB`, app: growthMB, bar: BARS.growthMB },
]

const cell = (value = NaN) => (Number.isNaN(value) ? '' : value.toFixed(value < 10 ? 2 : 0)).padStart(8)
console.log(`CPU slowed ${SLOWDOWN} times, median of ${ROUNDS}`.padEnd(44) + '     app    bare     bar')
for (const { name, app, bare, bar } of rows) {
  const verdict = bar === undefined ? '' : app <= bar ? '  ok' : '  OVER'
  console.log((name.padEnd(44) + cell(app) + cell(bare) + cell(bar) + verdict).trimEnd())
}
