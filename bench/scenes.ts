// What is timed. Each scene gets a phone of its own.
import { expect } from '@playwright/test'
import type { App } from '../e2e/harness/app'
import { keypad, submitOrder } from '../e2e/harness/paying'
import type { Server } from '../e2e/harness/server'
import { addProbe, launch, rest, timeGrowth, timeInput, timeTap } from './measure'

export interface Phone {
  app: App
  server: Server
  /** The build that the server serves. */
  folder: string
}

declare global {
  interface Window {
    answerLookup(): void
  }
}

const ORDERS = 'app/order/indexByBusinessNew'

export async function visitHome({ app, folder }: Phone) {
  const start = await launch(app, folder)
  const tabMs = await timeTap(app.page, app.page.getByRole('tab').nth(1), '.van-tab:nth-child(2).van-tab--active')
  return { ...start, tabMs }
}

/** The lookup answers only once the page stands, as it does on any real network. */
export async function launchFirst({ app, server, folder }: Phone) {
  const answerLookup = server.hold('wx.index.store')
  // The page tells: looking for it from here would run the test runner's scripts in the time that is measured.
  await app.page.exposeFunction('answerLookup', answerLookup)
  await app.page.addInitScript(() => {
    const watcher = new MutationObserver(() => {
      if (!document.querySelector('[data-route]')) return
      watcher.disconnect()
      window.answerLookup()
    })
    watcher.observe(document, { childList: true, subtree: true })
  })
  return (await launch(app, folder, { firstLaunch: true })).contentMs
}

/** From the home tab's first goods to the first digit of the payment password. */
export async function buy({ app, server, folder }: Phone) {
  const { page, top } = app
  server.verifyRealName()
  await launch(app, folder, { user: 'demo' })
  // The goods under the category tabs load when they come near.
  await top.getByRole('tab').first().scrollIntoViewIfNeeded()
  await rest(page)
  const goodsMs = await timeTap(page, top.getByRole('article').first(), '[data-route$=goodsDetailed]')

  await app.button('立即购买').tap()
  const chooser = top.getByRole('dialog', { name: '选择规格' })
  await chooser.waitFor()
  for (const values of await chooser.getByRole('group').all()) await values.locator('button:not(.off)').first().tap()
  const confirm = chooser.getByRole('button', { name: '确认' })
  const confirmationMs = await timeTap(page, confirm, '[data-route$=orderDetailsr]')

  await submitOrder(app, '余额支付')
  const digitMs = await timeTap(page, keypad(app).getByRole('button', { name: '1', exact: true }), '.keypad .filled')
  return { goodsMs, confirmationMs, digitMs }
}

export async function typeIntoSkus({ app }: Phone) {
  const values = Array.from({ length: 200 }, (_, at) => ({ attr_group_name: '号', attr_name: `第${at}号` }))
  const storage = {
    upload_attr_group: [{ attr_group_name: '号', attr_list: values }],
    upload_attr_arr: values.map((value) => ({ cbj: 1, yj: 3, sj: 2, kucun: 9, img: '', attr_list: [value] })),
  }
  await addProbe(app.page)
  await app.open('/pagesA/myStore/setAttr?pageStatus=1', { user: 'merchant', storage })
  await app.top.getByLabel('第3号 售价', { exact: true }).tap()
  return timeInput(app.page, 'keydown', () => app.page.keyboard.press('5'), 'input:focus')
}

/** Every page repeats the demo's first ten orders under new ids; the third is so long that it fills the list. */
export async function pageThroughOrders({ app, server }: Phone) {
  let firstTen: object[] = []
  let id = 0
  server.intercept(ORDERS, async ({ fields }, usual) => {
    if (fields.page === '1') firstTen = ((await usual()) as { data: { order: object[] } }).data.order
    const order = Array.from({ length: fields.page === '3' ? 980 : 10 }, (_, at) => ({
      ...firstTen[at % 10],
      id: ++id,
    }))
    return { code: 200, data: { order } }
  })
  await addProbe(app.page)
  await app.open('/pagesE/order/myOrder', { user: 'demo' })
  await app.top.getByRole('article').first().waitFor()

  async function timePage(number: number) {
    const release = server.hold(ORDERS)
    const askedAtTheEnd = () => app.scrollToEnd().then(() => server.sent(ORDERS).length)
    await expect.poll(askedAtTheEnd, { timeout: 60_000 }).toBe(number)
    return timeGrowth(app.top.locator('> .scroller'), release)
  }
  const secondMs = await timePage(2)
  await timePage(3)
  return { secondMs, lateMs: await timePage(4) }
}
