import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import type { Locator, Page } from '@playwright/test'
import type { App, OpenOptions } from '../e2e/harness/app'

export const MOST_SCRIPT_KB = 135

/** An icon, a service tile and a flash-sale price: the first screen is there when all are. */
const FIRST_SCREEN = ['超值拼团', '商户入驻', '秒杀价']

declare global {
  interface Window {
    probe: {
      /** Resolves with the time of the first paint in which `shown` holds. */
      painted(shown: () => boolean): Promise<number>
      content: Promise<number>
      blockingMs: number
      timed?: Promise<number>
    }
  }
}

/** Runs in the browser, before the page's own scripts. */
function installProbe(texts: string[]) {
  const painted = async (shown: () => boolean) => {
    do await new Promise(requestAnimationFrame)
    while (!shown())
    await new Promise((afterPaint) => setTimeout(afterPaint))
    return performance.now()
  }
  const isHome = () => texts.every((text) => document.body?.textContent.includes(text))
  // On another page the search would go on for ever, in every frame.
  const content = location.hash ? Promise.resolve(NaN) : painted(isHome)
  window.probe = { painted, content, blockingMs: 0 }
  new PerformanceObserver((tasks) => {
    for (const { duration } of tasks.getEntries()) window.probe.blockingMs += duration - 50
  }).observe({ type: 'longtask' })
}

/** Every document that the page opens from now on can be timed. */
export async function addProbe(page: Page) {
  // tsx wraps named functions in a helper that the browser lacks.
  await page.addInitScript(`window.__name = (f) => f; (${installProbe})(${JSON.stringify(FIRST_SCREEN)})`)
}

/** Starts the build in `folder` and waits for its home content. */
export async function launch(app: App, folder: string, options?: OpenOptions) {
  await addProbe(app.page)
  await app.start('', options)
  const { contentMs, scripts } = await app.page.evaluate(async () => {
    const contentMs = await window.probe.content
    // An entry appears only when its file has arrived.
    await new Promise((resolve) => setTimeout(resolve, 1000))
    const before = performance.getEntriesByType('resource').filter(({ startTime }) => startTime < contentMs)
    return { contentMs, scripts: before.map(({ name }) => new URL(name).pathname).filter((path) => /\.js$/.test(path)) }
  })
  const bytes = [...new Set(scripts)].reduce((sum, path) => sum + gzipSync(readFileSync(join(folder, path))).length, 0)
  return { contentMs, scriptKB: bytes / 1000, blockingMs: await app.page.evaluate(() => window.probe.blockingMs) }
}

/** Lets what came before end, so that it does not count for what is timed next. */
export const rest = (page: Page) => page.waitForTimeout(1100)

/** From the event that `act` causes to the first paint that has an element matching `answer`. */
export async function timeInput(page: Page, event: string, act: () => Promise<void>, answer: string) {
  await rest(page)
  await page.evaluate(
    ({ event, answer }) => {
      const { probe } = window
      probe.timed = new Promise<Event>((seen) => addEventListener(event, seen, { once: true, capture: true })).then(
        async ({ timeStamp }) => (await probe.painted(() => !!document.querySelector(answer))) - timeStamp,
      )
    },
    { event, answer },
  )
  await act()
  return page.evaluate(() => window.probe.timed ?? NaN)
}

/** From the lifting of the finger. */
export async function timeTap(page: Page, control: Locator, answer: string) {
  await control.scrollIntoViewIfNeeded()
  return timeInput(page, 'pointerup', () => control.tap(), answer)
}

/** From the arrival of the answer that `release` lets through to the first paint in which `scroller` has grown. */
export async function timeGrowth(scroller: Locator, release: () => void) {
  await rest(scroller.page())
  await scroller.evaluate((element) => {
    const { probe } = window
    const before = element.scrollHeight
    performance.clearResourceTimings()
    probe.timed = probe
      .painted(() => element.scrollHeight > before + element.clientHeight)
      .then((paint) => {
        const answer = performance.getEntriesByType('resource').find(({ name }) => name.includes('/gw'))
        return paint - (answer as PerformanceResourceTiming).responseEnd
      })
  })
  release()
  return scroller.page().evaluate(() => window.probe.timed ?? NaN)
}

/** The scripts' objects and the document's nodes, after a collection. */
export async function memoryMB(page: Page) {
  const session = await page.context().newCDPSession(page)
  await session.send('HeapProfiler.collectGarbage')
  const { usedSize, embedderHeapUsedSize } = await session.send('Runtime.getHeapUsage')
  return (usedSize + embedderHeapUsedSize) / 1e6
}
