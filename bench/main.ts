// Measures the app beside a bare page of the same content. It reports: timings are too noisy to fail a build.
// ROUNDS=<n> sets how often everything is timed.
import { resolve } from 'node:path'
import { chromium } from '@playwright/test'
import { build, loadConfigFromFile } from 'vite'
import { App } from '../e2e/harness/app'
import { Server } from '../e2e/harness/server'
import { createGateway } from '../gateway'
import { startServer } from '../gateway/server'
import playwright from '../playwright.config'
import { MOST_SCRIPT_KB } from './measure'
import { buy, launchFirst, pageThroughOrders, typeIntoSkus, visitHome, type Phone } from './scenes'
import { sumShifts } from './shifts'
import { PAGES, tour } from './tour'

/**
 * Unset, not a number or 0 all fall back to 7, because NaN and 0 are falsy.
 */
const ROUNDS = Number(process.env.ROUNDS) || 7
const SLOWDOWN = 4

/** Builds with the app's own settings, whichever page it is. */
async function buildPage(name: string, root: string) {
  const { config } = (await loadConfigFromFile({ command: 'build', mode: 'production' })) ?? {}
  const outDir = resolve('node_modules/.cache/bench', name)
  // The app's settings may name entries of their own. For another root the undefined overrides
  // them, and Vite falls back to the index.html in that root.
  const rolldownOptions = { ...config?.build?.rolldownOptions, ...(root !== '.' && { input: undefined }) }
  // Being absolute, outDir does not move with root. Vite empties a folder outside the root only
  // when told to, and the bare page's folder is one, so old scripts would pile up there.
  const settings = { ...config?.build, rolldownOptions, outDir, emptyOutDir: true }
  // The config is loaded already. Without configFile: false Vite would look for a config file
  // again and merge it in, plugins included.
  await build({ ...config, configFile: false, root, logLevel: 'warn', build: settings })
  return outDir
}

const APP = await buildPage('app', '.')
const BARE = await buildPage('bare', 'bench/bare')
const { launchOptions, viewport, isMobile, hasTouch, locale } = playwright.use ?? {}
const browser = await chromium.launch(launchOptions)

/** Gives `work` a phone with an empty cache and a slow processor, and a server with a fresh shop. */
async function onPhone<T>(folder: string, work: (phone: Phone) => Promise<T>, rate = SLOWDOWN): Promise<T> {
  // Nothing carries over between calls: each has its own gateway, server and browser context,
  // which newPage creates and closes with the page.
  const gateway = createGateway()
  const { origin, close } = await startServer(gateway, folder)
  const page = await browser.newPage({ viewport, isMobile, hasTouch, locale })
  try {
    // Must come before `work` opens anything, or the first scripts would run at full speed. A rate
    // of 1 means no slowdown.
    await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate })
    const server = new Server(gateway, origin)
    return await work({ app: new App(page, server), server, folder })
  } finally {
    await page.close()
    close()
  }
}

/** App and bare page in turns, so that whatever else the machine does weighs on both alike. */
async function timeRound() {
  // Each call is awaited before the next, so two phones never compete for the processor.
  const home = await onPhone(APP, visitHome)
  const bare = await onPhone(BARE, visitHome)
  return {
    home,
    bare,
    firstLaunchMs: await onPhone(APP, launchFirst),
    buying: await onPhone(APP, buy),
    figureMs: await onPhone(APP, typeIntoSkus),
    orders: await onPhone(APP, pageThroughOrders),
  }
}

type Round = Awaited<ReturnType<typeof timeRound>>

const rounds: Round[] = []
while (rounds.length < ROUNDS) rounds.push(await timeRound())
/**
 * This and the next call count megabytes, requests and shifts instead of timing, so they run
 * unthrottled.
 */
const left = await onPhone(APP, tour, 1)
/**
 * The sums come sorted from largest to smallest, so the first is the worst page; it is undefined
 * if no page was visited.
 */
const [jumpiest] = await onPhone(APP, sumShifts, 1)
await browser.close()

/** Each row's bar, and its time in a round with the time that it is held against. */
const TIMES: [name: string, bar: number, times: (round: Round) => [number, number]][] = [
  ['time to home content', 1.2, ({ home, bare }) => [home.contentMs, bare.contentMs]],
  ['the same on a first launch', 1.4, ({ firstLaunchMs, bare }) => [firstLaunchMs, bare.contentMs]],
  ['blocking time', 1.3, ({ home, bare }) => [home.blockingMs, bare.blockingMs]],
  ['a tap opens goods / a bare tab', 2, ({ buying, bare }) => [buying.goodsMs, bare.tabMs]],
  ['a tap opens the confirmation page / the same', 3, ({ buying, bare }) => [buying.confirmationMs, bare.tabMs]],
  ['a digit on the keypad / the same', 1, ({ buying, bare }) => [buying.digitMs, bare.tabMs]],
  ['a figure into 200 SKU rows / the same', 1.5, ({ figureMs, bare }) => [figureMs, bare.tabMs]],
  ['the page after 1,000 orders / the second', 1.5, ({ orders }) => [orders.lateMs, orders.secondMs]],
]

function median(values: number[]) {
  // Sorts a copy, since sort works in place, and compares as numbers because the default order is
  // that of text.
  const sorted = [...values].sort((a, b) => a - b)
  // Seven values give index 3 twice, so the middle one; four give indexes 1 and 2, whose mean is
  // taken. An empty list gives NaN.
  return ((sorted[(sorted.length - 1) >> 1] ?? NaN) + (sorted[sorted.length >> 1] ?? NaN)) / 2
}

/**
 * Small fractions keep two decimals: 1.234 gives 1.23, 12.6 gives 13 and 2 stays 2.
 */
const figure = (value: number) => value.toFixed(value < 10 && !Number.isInteger(value) ? 2 : 0)

function print(name: string, value: number, bar?: number, detail = '') {
  // Compares with undefined because 0 is a real bar. NaN is never <= bar, so a missing measurement
  // prints OVER.
  const verdict = bar === undefined ? '' : `${String(bar).padStart(6)}  ${value <= bar ? 'ok' : 'OVER'}`
  console.log((name.padEnd(48) + figure(value).padStart(6) + verdict.padEnd(14) + detail).trimEnd())
}

console.log(`CPU slowed ${SLOWDOWN} times, medians of ${ROUNDS}`.padEnd(48) + '   app   bar')
print('JavaScript up to home content, KB gzipped', median(rounds.map(({ home }) => home.scriptKB)), MOST_SCRIPT_KB)
for (const [name, bar, times] of TIMES) {
  // App and bare times stay paired by round, which the ratios below rely on.
  const pairs = rounds.map(times)
  const own = median(pairs.map(([ms]) => ms))
  const yardstick = median(pairs.map(([, ms]) => ms))
  const ratios = pairs.map(([ms, against]) => ms / against)
  const spread = `${figure(Math.min(...ratios))} to ${figure(Math.max(...ratios))}`
  // The verdict rests on the ratio of the two medians: 900 ms against 600 ms gives 1.50, which is
  // over a bar of 1.2. The range of the single rounds' ratios shows how far noise moves it.
  print(name, own / yardstick, bar, `${figure(own)} / ${figure(yardstick)} ms; single rounds ${spread}`)
}
// Has no bar, since this growth includes the code that pages load on their first visit.
print(`memory after ${PAGES} pages, MB`, left.growthMB)
print('  more after the same pages again, MB', left.againMB, 2)
print('  intervals that they left running', left.intervals, 0)
print('  requests after they closed', left.requests, 0)
print('most that a page jumps while it loads', jumpiest?.sum ?? 0, 0.1, jumpiest?.route)
