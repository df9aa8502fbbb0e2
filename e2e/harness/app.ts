import { expect, type Locator, type Page } from '@playwright/test'
import { OF_TAB } from '@/platform/storage'
import type { Route } from '@/routes'
import { now, setClock } from '../../gateway/rules/clock'
import { openSession } from '../../gateway/rules/sessions'
import type { Server } from './server'
import { LAST_TOAST, TOAST } from './toasts'

export const USER_AGENTS = {
  android: 'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 Chrome/140.0 Mobile Safari/537.36',
  ios: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148',
}

export interface OpenOptions {
  /** The demo account that is signed in already. */
  user?: string
  storage?: Record<string, unknown>
  /** As just installed: no API URL is stored, so requests wait for the lookup. */
  firstLaunch?: boolean
  /** Leaves the pop-up advertisements on. */
  ads?: boolean
}

const isOfTab = (key: string) => (OF_TAB as readonly string[]).includes(key)

const FRAMES = '[data-route]'

const PAYMENT_OUTCOMES = {
  paid: '支付成功',
  cancelled: '取消支付',
  paidWithoutResult: '已付款，无结果',
  unpaidWithoutResult: '未付款，无结果',
}

/** Runs in the browser. Only the date moves, so timers and animations keep their pace. */
function shiftDate(ahead: number) {
  const host = globalThis as { Date: DateConstructor; RealDate?: DateConstructor }
  const RealDate = (host.RealDate ??= Date)
  const shifted = () => RealDate.now() + ahead
  host.Date = new Proxy(RealDate, {
    construct: (real, values, target) => Reflect.construct(real, values.length ? values : [shifted()], target),
    get: (real, key) => (key === 'now' ? shifted : Reflect.get(real, key)),
  })
}

export class App {
  /** The page on top. Pages below stay in the document, so look for things in here. */
  readonly top: Locator
  /** The last toast since the user's last step, also when it has faded meanwhile. */
  readonly toast: Locator
  readonly toastOnScreen: Locator
  readonly dialog: Locator
  readonly loading: Locator
  /** The sign-in popup. */
  readonly gate: Locator
  readonly skuSheet: Locator
  /** The rows or tiles of the page's lists. */
  readonly cards: Locator
  /** What the app has thrown or reported. A test fails on those that it leaves here. */
  readonly errors: string[] = []

  constructor(
    readonly page: Page,
    private readonly server: Server,
  ) {
    this.top = page.locator(`${FRAMES}:not([aria-hidden])`).last()
    this.toast = page.locator(LAST_TOAST)
    this.toastOnScreen = page.locator(TOAST)
    this.dialog = page.locator('.van-dialog:visible')
    this.loading = page.locator('.layer > .loading')
    this.gate = this.top.getByRole('dialog', { name: '登录', exact: true })
    this.skuSheet = this.top.getByRole('dialog', { name: '选择规格' })
    this.cards = this.top.getByRole('article')
  }

  /** Starts the app at a route, with storage holding nothing but what the options say. */
  async open(url: Route | (string & {}) = '', options?: OpenOptions) {
    await this.start(url, options)
    await this.top.waitFor()
  }

  /** `open` without looking for the page, which would run the test runner's scripts in it. */
  async start(url = '', { user, storage, firstLaunch, ads }: OpenOptions = {}) {
    const { shop, origin } = this.server
    if (!ads) shop.advertisements = []
    const launched = firstLaunch ? {} : { PLXR_API_URL: `${origin}/gw?store_id=${shop.mall.id}&store_type=2` }
    // Some document of the app's origin, to write its storage before it starts.
    await this.page.goto(origin + shop.mall.logo)
    await this.page.evaluate(() => [localStorage, sessionStorage].forEach((place) => place.clear()))
    await this.store({ ...launched, ...(user && this.sessionOf(user)), ...storage })
    await this.page.goto(`${origin}/${url && `#${url}`}`)
  }

  /** Opens a route on top, as a link does. */
  async go(url: Route | (string & {})) {
    const staying = this.page.locator(`${FRAMES}:not([class*=leave-active])`)
    const before = await staying.count()
    await this.beginStep()
    await this.page.evaluate((hash) => (location.hash = hash), url)
    await expect(staying).toHaveCount(before + 1)
  }

  /** The browser's back button, which is also Android's back key. */
  async back() {
    await this.beginStep()
    await this.page.evaluate(
      () =>
        new Promise<void>((resolve) => {
          let moves = 0
          addEventListener('popstate', function count() {
            if (++moves < 2) return
            removeEventListener('popstate', count)
            resolve()
          })
          history.back()
        }),
    )
  }

  /** Waits until exactly these routes are open, lowest first. */
  async expectStack(...routes: Route[]) {
    const open = () => this.page.locator(FRAMES).evaluateAll((frames) => frames.map((frame) => frame.dataset.route))
    await expect.poll(open).toEqual(routes)
  }

  /** Waits until this route is on top, with at least these query values. */
  async expectTop(route: Route, query: Record<string, string> = {}) {
    await expect(this.top).toHaveAttribute('data-route', route)
    await expect.poll(() => this.query()).toMatchObject(query)
  }

  query() {
    return Object.fromEntries(new URLSearchParams(this.page.url().split('?')[1]))
  }

  button(name: string | RegExp) {
    return this.top.getByRole('button', { name, exact: true })
  }

  card(hasText: string | RegExp) {
    return this.cards.filter({ hasText })
  }

  tab(name: string | RegExp) {
    return this.top.getByRole('tab', { name })
  }

  radio(name: string | RegExp) {
    return this.top.getByRole('radio', { name })
  }

  field(placeholder: string) {
    return this.top.getByPlaceholder(placeholder)
  }

  /** Taps a button of the open dialog. */
  async answer(name: string) {
    await this.dialog.getByRole('button', { name }).tap()
  }

  async search(text: string) {
    await this.top.getByRole('searchbox').fill(text)
    await this.button('搜索').tap()
  }

  /** Two taps before the app can draw anything in between. */
  async doubleTap(control: Locator) {
    await control.evaluate((element: HTMLElement) => [element.click(), element.click()])
  }

  async scrollToEnd() {
    await this.top.locator('> .scroller').evaluate((scroller) => scroller.scrollTo(0, scroller.scrollHeight))
  }

  async pullDown() {
    await this.drag([195, 250], [195, 500])
  }

  /** One finger, from point to point. `meanwhile` runs when it is down and has not moved yet. */
  async drag([x0, y0]: [number, number], [x1, y1]: [number, number], meanwhile?: () => Promise<void>) {
    // The kit's swipe views place themselves in their first frames, and lose a finger that is down meanwhile.
    await this.frames(4)
    const finger = await this.page.context().newCDPSession(this.page)
    for (let step = 0; step <= 8; step++) {
      const touchPoints = [{ x: x0 + ((x1 - x0) * step) / 8, y: y0 + ((y1 - y0) * step) / 8 }]
      await finger.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints })
      if (!step) await meanwhile?.()
    }
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    await finger.detach()
  }

  /** Sets the gateway's clock and the browser's; both run on from there. Go back in time only before `open`. */
  async setTime(time: number) {
    await this.setPhoneClock(time)
    // Last: an answer in between must not tell the app that this moment has come already.
    setClock(this.server.shop, time)
  }

  /** The phone's own clock alone, as its user may have set it. */
  async setPhoneClock(time: number) {
    const ahead = time - Date.now()
    await this.page.addInitScript(shiftDate, ahead)
    await this.page.evaluate(shiftDate, ahead)
  }

  async passTime(ms: number) {
    await this.setTime(now(this.server.shop) + ms)
  }

  /** The user spends so long in another app. */
  async leaveFor(ms: number) {
    for (const hidden of [true, false]) {
      await this.page.evaluate((value) => {
        Object.defineProperty(document, 'hidden', { value, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
      }, hidden)
      if (hidden) await this.passTime(ms)
    }
  }

  /** Releases a held answer, known by its request's fields, and waits until the app has had the chance to draw it. */
  async receiveLate(release: () => void, fields: RegExp) {
    const answered = this.page.waitForResponse((response) =>
      fields.test(response.request().postData() ?? response.url()),
    )
    release()
    await (await answered).finished()
    await this.frames(2)
  }

  /** Waits for the stand-in of a payment sheet, and ends it. */
  async answerPayment(outcome: keyof typeof PAYMENT_OUTCOMES = 'paid') {
    await this.answer(PAYMENT_OUTCOMES[outcome])
  }

  /** Leaves what a sign-in leaves, without going through the form. */
  async signIn(account: string) {
    await this.store(this.sessionOf(account))
  }

  async store(values: Record<string, unknown>) {
    const entries = Object.entries(values).map(([key, value]) => [key, JSON.stringify(value), isOfTab(key)] as const)
    await this.page.evaluate((all) => {
      for (const [key, text, ofTab] of all) (ofTab ? sessionStorage : localStorage).setItem(key, text)
    }, entries)
  }

  /** All of storage, parsed. */
  async stored(): Promise<Record<string, unknown>> {
    const entries = await this.page.evaluate(() =>
      [localStorage, sessionStorage].flatMap((place) => Object.entries(place)),
    )
    return Object.fromEntries(entries.map(([key, text]) => [key, JSON.parse(text)]))
  }

  /** Another tab of the same browser, as a link from a chat opens it. */
  async openTab(url: Route | (string & {})) {
    const tab = new App(await this.page.context().newPage(), this.server)
    await tab.page.goto(`${this.server.origin}/#${url}`)
    await tab.top.waitFor()
    return tab
  }

  private async frames(count: number) {
    await this.page.evaluate(async (left) => {
      while (left--) await new Promise(requestAnimationFrame)
    }, count)
  }

  /** For a step of the user's that sends the page no input event. */
  private async beginStep() {
    await this.page.evaluate(() => dispatchEvent(new Event('user-step')))
  }

  private sessionOf(account: string) {
    const { shop } = this.server
    const user = this.server.user(account)
    const phone = user.mobile && { user_phone: user.mobile }
    const signedInAs = { user_id: user.userId, mobile: user.mobile }
    return { access_id: openSession(shop, user), user_id: user.userId, LoingByHand: true, signedInAs, ...phone }
  }
}
