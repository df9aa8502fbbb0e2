import axe from 'axe-core'
import { ABSENT_VALUE, expect, type App, type Server } from '../harness'

/** Waits until nothing on screen is loading and no further request has come. */
export async function settle(app: App, server: Server) {
  let asked
  do {
    asked = server.requests().length
    await expect(
      app.page.locator(`[data-route]:not([aria-hidden]) :is(.bone, .toload):visible, .layer > .loading`),
    ).toHaveCount(0)
    await app.page.waitForTimeout(150)
  } while (asked !== server.requests().length)
}

/** Runs in the browser: whether the page has anything to see below its title bar. */
function showsSomething(frame: HTMLElement) {
  const body = frame.querySelector<HTMLElement>('.scroller')!
  const bar = body.querySelector<HTMLElement>('.heads')?.innerText ?? ''
  return !!body.innerText.replace(bar, '').trim() || !!body.querySelector('img, iframe, .van-empty')
}

export async function expectContent(app: App) {
  await expect(app.page.locator('body')).not.toContainText(ABSENT_VALUE)
  await expect.poll(() => app.top.evaluate(showsSomething), 'an empty screen').toBe(true)
}

/** Neither the empty nor the failed state is what the user sees. */
export const expectFilled = (app: App) => expect(app.top.locator('.van-empty').first()).not.toBeInViewport()

const accessibility = {
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
  // The browser lets the keyboard scroll by itself.
  rules: { 'scrollable-region-focusable': { enabled: false } },
  resultTypes: ['violations' as const],
  preload: false,
}

/** Runs in the browser: the page without its words, figures and names, which no rule asks about. */
const markupOf = (frame: HTMLElement) =>
  frame.innerHTML.replace(/ (id|data-v-\w+)="[^"]*"|\d+/g, '').replace(/>[^<]+/g, '>…')

const passed = new Set<string>()

/**
 * The rules of WCAG 2.2 AA, as far as a program can check them. What is still loading is left out. The check takes half
 * as long as opening a screen, and most screens fail alike, so the same markup is checked once.
 */
export async function expectAccessible({ page, top }: App) {
  const drawn = await top.evaluate(markupOf)
  if (passed.has(drawn)) return
  await page.evaluate(axe.source)
  const faults = await page.evaluate(async (options) => {
    const { axe: checker } = globalThis as unknown as { axe: typeof axe }
    const { violations } = await checker.run({ exclude: ['.skeleton'] }, options)
    // Which no rule asks for.
    const unnamed = document.querySelectorAll('[role=radiogroup]:not([aria-label])')
    return violations
      .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
      .concat(Array.from(unnamed, ({ outerHTML }) => `a group without a name: ${outerHTML}`))
  }, accessibility)
  expect(faults).toEqual([])
  passed.add(drawn)
}
