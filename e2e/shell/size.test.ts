/*
 * Keeps downloads and styling cheap, partly by running the app and partly by reading the style
 * sheets in dist/assets, so the app must be built before these tests run.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { launch, MOST_SCRIPT_KB } from '../../bench/measure'
import { expect, test } from '../harness'

test('the home content needs no more JavaScript than the bar allows', async ({ app }) => {
  const { scriptKB } = await launch(app, 'dist', { ads: true })
  // A count of zero would meet the upper limit as well, so a broken measurement has to fail here
  // first.
  expect(scriptKB, 'no script was counted').toBeGreaterThan(0)
  expect(scriptKB).toBeLessThanOrEqual(MOST_SCRIPT_KB)
})

test('a page comes in a few files, and without the map, the editor or the regions', async ({ app, page }) => {
  const files: Promise<string>[] = []
  page.on('response', (response) => response.url().includes('/assets/') && files.push(response.text()))
  await app.open('/pagesE/order/myOrder', { user: 'demo' })
  expect(files.length).toBeLessThan(16)
  const texts = await Promise.all(files)
  // Lists the marks that were found, so a failure names the part that slipped in.
  expect(['leaflet-', 'ProseMirror', '乌鲁木齐'].filter((mark) => texts.some((text) => text.includes(mark)))).toEqual(
    [],
  )
})

test('no style rule names any sibling of any element, which has all open pages styled anew when one opens', () => {
  const sheets = readdirSync('dist/assets').filter((name) => name.endsWith('.css'))
  expect(sheets.filter((name) => /\* ?[+~] ?\*/.test(readFileSync(`dist/assets/${name}`, 'utf8')))).toEqual([])
})
