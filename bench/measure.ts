import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import type { Locator, Page } from '@playwright/test'
import type { App, OpenOptions } from '../e2e/harness/app'

export const BARS = { scriptKB: 150, ratio: 2, blockingMs: 600, tapMs: 200, growthMB: 5 }

/** An icon, a service tile and a flash-sale price: the first screen is there when all are. */
const FIRST_SCREEN = ['超值拼团', '会员入驻', '秒杀价']

declare global {
  interface Window {
    probe: {
      /** Resolves with the time of the first paint in which `shown` holds. */
      painted(shown: () => boolean): Promise<number>
      content: Promise<number>
      blockingMs: number
      tap?: Promise<number>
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
  const content = painted(() => texts.every((text) => document.body?.textContent.includes(text)))
  window.probe = { painted, content, blockingMs: 0 }
  new PerformanceObserver((tasks) => {
    for (const { duration } of tasks.getEntries()) window.probe.blockingMs += duration - 50
  }).observe({ type: 'longtask' })
}

/** Starts the build in `folder` and waits for its home content. */
export async function launch(app: App, folder: string, options?: OpenOptions) {
  // tsx wraps named functions in a helper that the browser lacks.
  await app.page.addInitScript(`window.__name = (f) => f; (${installProbe})(${JSON.stringify(FIRST_SCREEN)})`)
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

/** From the lifting of the finger to the first paint that has an element matching `answer`. */
export async function timeTap(page: Page, control: Locator, answer: string): Promise<number> {
  await control.scrollIntoViewIfNeeded()
  await page.waitForTimeout(1000)
  await page.evaluate((selector) => {
    const { probe } = window
    probe.tap = new Promise<Event>((lifted) => addEventListener('pointerup', lifted, { once: true })).then(
      async ({ timeStamp }) => (await probe.painted(() => !!document.querySelector(selector))) - timeStamp,
    )
  }, answer)
  await control.tap()
  return page.evaluate(() => window.probe.tap ?? NaN)
}

/** The scripts' objects and the document's nodes, after a collection. */
export async function memoryMB(page: Page) {
  const session = await page.context().newCDPSession(page)
  await session.send('HeapProfiler.collectGarbage')
  const { usedSize, embedderHeapUsedSize } = await session.send('Runtime.getHeapUsage')
  return (usedSize + embedderHeapUsedSize) / 1e6
}
