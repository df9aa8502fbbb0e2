import { execSync } from 'node:child_process'
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { SAMPLE_SETTINGS } from '../scripts/phone/tenant.js'
import { installBridge, nativeSide, type Handlers } from '../src/testing/bridge'
import { expect, test, USER_AGENTS, type Server } from './harness'

const TENANT = SAMPLE_SETTINGS.VITE_ADDRESS
const HOME = '/pages/tabBar/home'
const LIST = '/pagesE/goods/goods'

let bundle: string
const build = (env: object) =>
  execSync(`npx vite build --mode phone --outDir "${bundle}"`, { env: { ...process.env, ...env }, stdio: 'pipe' })

// In one worker, so that the bundle is built once.
test.describe.configure({ mode: 'default' })
test.use({ userAgent: USER_AGENTS.android })
test.beforeAll(() => {
  test.setTimeout(180_000)
  bundle = mkdtempSync(join(tmpdir(), 'phone-bundle-'))
  build(SAMPLE_SETTINGS)
})
test.afterAll(() => rmSync(bundle, { recursive: true }))

/** Serves the bundle as Android does. The web view reaches the tenant's pictures, only the native side its gateway. */
async function installShell(page: Page, server: Server, handlers: Handlers = {}) {
  server.shop.advertisements = []
  const local = (url: unknown) => String(url).replace(TENANT, server.origin)
  const native = nativeSide({
    async 'CapacitorHttp.request'({ url, method, headers, data }) {
      const { 'content-type': type = '' } = Object(headers)
      const body = typeof data === 'string' ? data : undefined
      const answer = await fetch(local(url), { method: String(method), headers: { 'content-type': type }, body })
      return { data: (await answer.text()).replaceAll(server.origin, TENANT) }
    },
    ...handlers,
  })
  await page.exposeFunction('nativeCall', native.call)
  await page.addInitScript(installBridge)
  await page.route('https://localhost/**', (route) =>
    route.fulfill({ path: join(bundle, new URL(route.request().url()).pathname.replace(/\/$/, '/index.html')) }),
  )
  await page.route(`${TENANT}/pic/**`, (route) =>
    route.fetch({ url: local(route.request().url()) }).then(
      (response) => route.fulfill({ response }),
      () => {}, // the test has ended
    ),
  )
  return native
}

const tell = (page: Page, name: string, data?: object) =>
  page.evaluate(([name, data]) => nativeEvent(name, data), [name, data] as const)

// A breach of the policy is an error in the console, which fails each of these tests.
test('the phone bundle starts under its policy and keeps nothing in the web view', async ({ app, page, server }) => {
  const native = await installShell(page, server)
  await page.goto(`https://localhost/#${LIST}?cid=`)

  const picture = app.top.locator(`img[src^="${TENANT}"]`).first()
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
  expect(native.sent('SplashScreen.hide')).toHaveLength(1)
  await expect.poll(() => server.sent('app.version.getNewVerion')).toMatchObject([{ platform: '1', versionNum: '200' }])
  expect(JSON.stringify([...native.secure])).toContain('PLXR_API_URL')
  expect(await app.stored()).toEqual({})
})

test("the policy lets no script run but the bundle's own", async ({ page, server }) => {
  await installShell(page, server)
  await page.goto('https://localhost/')
  await expect(page.addScriptTag({ content: 'window.ran = true' })).rejects.toThrow(/Content Security Policy/)
  await page.route('https://other.example/**', (route) => route.fulfill({ contentType: 'text/javascript', body: '' }))
  await expect(page.addScriptTag({ url: 'https://other.example/a.js' })).rejects.toThrow()
})

test('links open known pages only, and the back key leaves the app from home', async ({ app, page, server }) => {
  const native = await installShell(page, server)
  await page.goto('https://localhost/')
  await app.expectStack(HOME)

  for (const url of [
    'https://shop.tenant.example/#/pagesE/nothing/here',
    'https://shop.tenant.example/#/pagesC/webView/webView?formId=1',
    'https://shop.tenant.example/#/pagesE/goods/../../pagesC/webView/webView?query=1',
    'https://shop.tenant.example/#/pagesC/preSale/myPreSale?access%5Fid=theirs',
    'https://operator.example/app/wx1111111111111111/pay/?ret=0',
    'wx1111111111111111://oauth/pagesE/my/aboutMe',
    `https://shop.tenant.example/?from=wechat#${LIST}?cid=100%25`,
  ]) {
    await tell(page, 'appUrlOpen', { url })
  }
  await app.expectTop(LIST, { cid: '100%' })
  await app.expectStack(HOME, LIST)

  await tell(page, 'backButton')
  await app.expectStack(HOME)
  expect(native.sent('App.exitApp')).toEqual([])
  await tell(page, 'backButton')
  await expect.poll(() => native.sent('App.exitApp')).toHaveLength(1)
})

test('there is no phone bundle without an https server', () => {
  expect(() => build({ ...SAMPLE_SETTINGS, VITE_ADDRESS: 'http://api.tenant.example' })).toThrow('VITE_ADDRESS')
})

test("the browser's bundle carries none of the shell", () => {
  const withShell = (folder: string) =>
    readdirSync(join(folder, 'assets')).filter((file) =>
      /capacitor/i.test(readFileSync(join(folder, 'assets', file), 'utf8')),
    )
  expect(withShell(bundle)).not.toEqual([])
  expect(withShell('dist')).toEqual([])
})
