/*
 * Runs the phone bundle in a browser, with the native half played by the test. `beforeAll` builds
 * the bundle once; `installShell` then serves it, installs the bridge and passes native requests
 * on to the test server, so it has to run before the first `goto`. `tell` sends events the other
 * way, from the native side into the page, and `native.sent` shows what the page asked of it. The
 * tests at the end look at the builds themselves.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { openSession } from '../../gateway/rules/sessions'
import { SAMPLE_SETTINGS } from '../../scripts/phone/tenant.js'
import { installBridge, nativeSide, type Handlers } from '../../src/testing/bridge'
import { expect, test, USER_AGENTS, type Server } from '../harness'
import { buildForTenant } from '../harness/builds'

const TENANT = SAMPLE_SETTINGS.VITE_ADDRESS
const HOME = '/pages/tabBar/home'
const GOODS = '/pagesE/goods/goodsDetailed'
const LIST = '/pagesE/goods/goods'

let bundle: string

// In one worker, so that the bundle is built once.
test.describe.configure({ mode: 'default' })
test.use({ userAgent: USER_AGENTS.android })
test.beforeAll(() => {
  test.setTimeout(180_000)
  bundle = mkdtempSync(join(tmpdir(), 'phone-bundle-'))
  buildForTenant('phone', bundle)
})
test.afterAll(() => rmSync(bundle, { recursive: true }))

/** Serves the bundle as Android does. The web view reaches the tenant's pictures, only the native side its gateway. */
async function installShell(page: Page, server: Server, handlers: Handlers = {}) {
  server.shop.advertisements = []
  // Turns the tenant's address into the test server's. Answers are turned back below, so the page
  // still sees tenant addresses and asks for pictures where the route further down takes them.
  const local = (url: unknown) => String(url).replace(TENANT, server.origin)
  // Handlers given by a test come last and so replace those of the same name.
  const native = nativeSide({
    async 'CapacitorHttp.request'({ url, method, headers, data }) {
      // An array is a form. Its headers are left out, because `fetch` has to write the multipart
      // boundary itself. Other data that is no string becomes null, as a GET may carry no body.
      const content = Array.isArray(data)
        ? { body: formOf(data) }
        : { body: typeof data === 'string' ? data : null, headers: Object(headers) }
      const answer = await fetch(local(url), { method: String(method), ...content })
      return { data: (await answer.text()).replaceAll(server.origin, TENANT) }
    },
    ...handlers,
  })
  await page.exposeFunction('nativeCall', native.call)
  await page.addInitScript(installBridge)
  // A path that ends in a slash gets the index page, so `/` is answered with the bundle's
  // `index.html`. Query and hash take no part.
  await page.route('https://localhost/**', (route) =>
    route.fulfill({ path: join(bundle, new URL(route.request().url()).pathname.replace(/\/$/, '/index.html')) }),
  )
  await page.route(
    `${TENANT}/pic/**`,
    (route) =>
      route
        .fetch({ url: local(route.request().url()) })
        .then((response) => route.fulfill({ response }))
        .catch(() => {}), // the test has ended
  )
  return native
}

/**
 * Builds the form that the native side would send. A part with a file name holds base64 and
 * becomes a file; the others are plain text.
 */
function formOf(parts: { key: string; value: string; fileName?: string; contentType?: string }[]) {
  const form = new FormData()
  for (const { key, value, fileName, contentType } of parts) {
    form.append(key, fileName ? new File([Buffer.from(value, 'base64')], fileName, { type: contentType }) : value)
  }
  return form
}

/**
 * Puts a session where the app looks for it at its start, so call it before the page opens. Values
 * are JSON within JSON: a token `abc` is stored as `[["access_id","\"abc\""]]`.
 */
function signIn(native: ReturnType<typeof nativeSide>, server: Server) {
  const token = openSession(
    server.shop,
    server.shop.users.find(({ account }) => account === 'demo')!,
  )
  native.folders.add('installed')
  native.secure.set('capacitor-storage_storage', JSON.stringify([['access_id', JSON.stringify(token)]]))
  return token
}

const tell = (page: Page, name: string, data?: object) =>
  page.evaluate(([name, data]) => nativeEvent(name, data), [name, data] as const)

/** The shell starts at the home tab, whatever its address says. */
async function start(page: Page) {
  await page.goto('https://localhost/')
  await expect(page).toHaveURL(new RegExp(HOME))
}

// A breach of the policy is an error in the console, which fails each of these tests.
test('the phone bundle starts under its policy and keeps nothing in the web view', async ({ app, page, server }) => {
  const native = await installShell(page, server)
  await page.goto('https://localhost/')

  const picture = app.top.locator(`img[src^="${TENANT}"]`).first()
  // A picture that is blocked or fails keeps a natural width of 0, so this shows that the policy
  // and the route both let it in.
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
  expect(native.sent('SplashScreen.hide')).toHaveLength(1)
  await expect.poll(() => server.sent('app.version.getNewVerion')).toMatchObject([{ platform: '1', versionNum: '200' }])
  expect(JSON.stringify([...native.secure])).toContain('PLXR_API_URL')
  expect(await app.stored()).toEqual({})
  await expect(page.locator('meta[name=viewport]')).toHaveAttribute('content', /\bmaximum-scale=1\b/)
})

test("the policy lets no script run but the bundle's own", async ({ page, server }) => {
  await installShell(page, server)
  await page.goto('https://localhost/')
  await expect(page.addScriptTag({ content: 'window.ran = true' })).rejects.toThrow(/Content Security Policy/)
  // The other host answers with a valid script, so only the policy can be what refuses it.
  await page.route('https://other.example/**', (route) => route.fulfill({ contentType: 'text/javascript', body: '' }))
  await expect(page.addScriptTag({ url: 'https://other.example/a.js' })).rejects.toThrow()
})

test('links open only pages made for them, and the back key leaves the app from home', async ({
  app,
  page,
  server,
}) => {
  const native = await installShell(page, server)
  await page.goto('https://localhost/')
  await app.expectStack(HOME)

  // Only the last of these may open a page. The others name an unknown page, one that links may
  // not open, `access_id` written with an escape, or a foreign host or scheme. Since they are told
  // in a row, a stack of home and goods proves that none of them left a page behind. In the last,
  // the query before the hash is ignored and `100%25` arrives as `100%`.
  for (const url of [
    'https://shop.tenant.example/#/pagesE/nothing/here',
    'https://shop.tenant.example/#/pagesA/bargain/bargainIng?proId=1&attr_id=102&brStatus=0&bargain_id=9',
    'https://shop.tenant.example/#/pagesE/pay/payResult?payment_money=8888',
    'https://shop.tenant.example/#/pages/tabBar/payForApp',
    'https://shop.tenant.example/#/pagesC/webView/webView?formId=1',
    'https://shop.tenant.example/#/pagesE/goods/../../pagesC/webView/webView?query=1',
    'https://shop.tenant.example/#/pagesA/store/store?access%5Fid=theirs',
    'https://operator.example/app/wx1111111111111111/pay/?ret=0',
    'wx1111111111111111://oauth/pagesA/store/store',
    `https://shop.tenant.example/?from=wechat#${GOODS}?productId=1&fatherId=100%25`,
  ]) {
    await tell(page, 'appUrlOpen', { url })
  }
  await app.expectTop(GOODS, { productId: '1', fatherId: '100%' })
  await app.expectStack(HOME, GOODS)

  // Over open pages even a tab opens on top.
  await tell(page, 'appUrlOpen', { url: `https://shop.tenant.example/#${HOME}` })
  await app.expectStack(HOME, GOODS, HOME)
  for (const below of [[HOME, GOODS], [HOME]] as const) {
    await tell(page, 'backButton')
    await app.expectStack(...below)
  }

  // An invitation names who sent it.
  await tell(page, 'appUrlOpen', { url: `https://shop.tenant.example/#${HOME}?isfx=true&fatherId=7` })
  await expect.poll(() => server.sent('app/login/chang_pid')).toMatchObject([{ pid: '7' }])
  // With home alone in the stack, a link to home adds no second one.
  await app.expectStack(HOME)
  expect(native.sent('App.exitApp')).toEqual([])
  await tell(page, 'backButton')
  await expect.poll(() => native.sent('App.exitApp')).toHaveLength(1)
})

test('a web view that reloaded itself starts at the home tab', async ({ app, page, server }) => {
  await installShell(page, server)
  await start(page)
  await app.go(LIST)
  await expect(page).toHaveURL(new RegExp(LIST))
  await page.reload()
  await app.expectStack(HOME)
})

test('a stored session uploads a large picture as a smaller JPEG', async ({ app, page, server }) => {
  const webPath = 'https://localhost/_capacitor_file_/large'
  const native = await installShell(page, server, {
    'Camera.requestPermissions': () => ({ camera: 'granted' }),
    'Camera.takePhoto': () => ({ webPath }),
  })
  // An SVG gives a picture of 8000 by 2500 pixels in a few bytes.
  const body = '<svg xmlns="http://www.w3.org/2000/svg" width="8000" height="2500"/>'
  // Playwright asks the route added last first, so this one wins over the bundle's.
  await page.route(webPath, (route) => route.fulfill({ contentType: 'image/svg+xml', body }))
  const token = signIn(native, server)

  await start(page)
  await app.go('/pagesE/my/myInfo')
  await app.button(/头像/).tap()
  await app.button('拍摄').tap()

  const parts = () => native.sent('CapacitorHttp.request').flatMap(({ data }) => (Array.isArray(data) ? data : []))
  // The parts are read once below, so the upload must have ended by then.
  await expect(app.toast).toContainText('成功')
  expect(parts()).toContainEqual({ key: 'access_id', type: 'string', value: token })
  const file = parts().find(({ type }) => type === 'base64File')
  expect(file).toMatchObject({ contentType: 'image/jpeg', fileName: expect.stringMatching(/\.jpeg$/) })
  const size = await page.evaluate(async (base64) => {
    const { width, height } = await createImageBitmap(await (await fetch(`data:;base64,${base64}`)).blob())
    return [width, height]
  }, file.value)
  // Both sides are halved, so the ratio of 3.2 is kept.
  expect(size).toEqual([4000, 1250])
  expect(await app.stored()).toEqual({})
})

test('the app starts on the oldest web view that it claims', async ({ app, page, server }) => {
  await installShell(page, server)
  // Removes newer built-ins before the app starts, so that using one throws unless the bundle
  // brings its own.
  await page.addInitScript(() => {
    const newer = ['at', 'findLast', 'findLastIndex', 'toSorted', 'toReversed', 'hasOwn', 'structuredClone']
    for (const owner of [Object, Array.prototype, String.prototype, globalThis]) {
      for (const name of newer) Reflect.deleteProperty(owner, name)
    }
  })
  await start(page)
  await expect(app.top.locator(`img[src^="${TENANT}"]`).first()).toBeVisible()
})

test.describe('on a web view that is too old', () => {
  // Only the name is old: the engine is the same, so the app has to judge by the user agent.
  test.use({ userAgent: USER_AGENTS.android.replace('140', '89') })

  test('the app says so, and does not start', async ({ page, server }) => {
    const native = await installShell(page, server)
    await page.goto('https://localhost/', { waitUntil: 'commit' })
    await expect(page.getByRole('heading')).toHaveText('系统组件版本过低')
    await expect.poll(() => native.sent('SplashScreen.hide')).toHaveLength(1)
    expect(native.sent('App.getInfo')).toEqual([])
  })
})

test.describe('on iOS', () => {
  const OWN = `https://${SAMPLE_SETTINGS.VITE_FRAME_HOSTS}`
  // Begins with the whole of the own address, so a comparison by prefix would mistake it for the
  // tenant's.
  const FOREIGN = `${OWN}.other.example`
  const PRESALE = '/pagesC/webView/preSale'

  test.use({ userAgent: USER_AGENTS.ios })

  // Opens the presale page as a signed-in member on iOS, with `jump_address` as the place it leads
  // to. The page served there holds one link to another host. Returns the native side, to see what
  // was asked of it.
  async function openPresale(page: Page, server: Server, jump_address: string) {
    const native = await installShell(page, server)
    // Capacitor tells its platform by these globals: `androidBridge` means Android, the message
    // handler iOS.
    await page.addInitScript(() =>
      Object.assign(globalThis, { androidBridge: undefined, webkit: { messageHandlers: { bridge: {} } } }),
    )
    signIn(native, server)
    await page.route(/^https:\/\/presale\./, (route) =>
      route.fulfill({ contentType: 'text/html', body: `<a href="${FOREIGN}">away</a>` }),
    )
    server.answer('app/plugins/getPluginInfo', { code: 200, data: { pluginInfo: { jump_address } } })
    await start(page)
    await page.evaluate((route) => (location.hash = route), PRESALE)
    return native
  }

  test("the tenant's own page is framed, and the edge swipe leaves it", async ({ app, page, server }) => {
    const native = await openPresale(page, server, OWN)
    await app.top.frameLocator('iframe').getByRole('link').click({ trial: true })
    await expect(app.top.locator('iframe')).toHaveAttribute('src', /access_id=\w/)
    await expect(app.top).not.toHaveClass(/enter-active/)
    // Chromium has a swipe back of its own, which the shell has not.
    await page.addStyleTag({ content: 'html, body { overscroll-behavior: none }' })
    // A frame would take the touches for itself, so a strip of the app has to lie over its left
    // edge.
    expect(await page.evaluate(() => document.elementFromPoint(8, 400)?.tagName)).toBe('DIV')
    await app.drag([8, 400], [200, 400])
    await app.expectStack(HOME)
    expect(native.sent('AppLauncher.openUrl')).toEqual([])

    // On a tablet the edge lies beside the app.
    await page.setViewportSize({ width: 820, height: 1180 })
    await app.go(`${GOODS}?pro_id=2`)
    await expect(app.top).not.toHaveClass(/enter-active/)
    await app.drag([0, 400], [200, 400])
    await app.expectStack(HOME)
  })

  test('a framed page cannot lead its frame to another host', async ({ page, server }) => {
    await openPresale(page, server, OWN)
    // Awaited from before the click, so that the message is not missed.
    const refusal = page.waitForEvent('console', (line) => line.text().includes('frame-src'))
    await page.frameLocator('iframe').getByRole('link').dispatchEvent('click')
    expect((await refusal).text()).toContain(FOREIGN)
  })

  test("another host opens in the system's browser, without the token", async ({ app, page, server }) => {
    const native = await openPresale(page, server, FOREIGN)
    await app.button('在浏览器中打开').tap()
    const url = expect.stringContaining(`${FOREIGN}#/?access_id=&phone=&`)
    // One tap, yet two openings: the page also opens the browser by itself.
    await expect.poll(() => native.sent('AppLauncher.openUrl')).toEqual([{ url }, { url }])
    await expect(page.locator('iframe')).toHaveCount(0)
    await app.button('返回').tap()
    await app.expectStack(HOME)
  })
})

test('there is no phone bundle without an https server', () => {
  const settings = { VITE_ADDRESS: 'http://api.tenant.example' }
  // The next test still reads this folder, so the refusal must come before anything is written to
  // it.
  expect(() => buildForTenant('phone', bundle, settings)).toThrow('VITE_ADDRESS')
})

test("the browser's bundle carries none of the shell", () => {
  const withShell = (folder: string) =>
    readdirSync(join(folder, 'assets')).filter((file) =>
      /capacitor/i.test(readFileSync(join(folder, 'assets', file), 'utf8')),
    )
  // Shows that the search finds the shell where it is present; without this, the empty list for
  // `dist` would prove little. `dist` has to be built beforehand.
  expect(withShell(bundle)).not.toEqual([])
  expect(withShell('dist')).toEqual([])
})
