// Opens every screen against the demo shop, with every operation refused, with empty answers, and without a connection.
// With PICTURES=<folder> it also keeps a picture of each; GREEN=1 and SMALL=1 vary them.
import type { Route } from '@/routes'
import { expect, test, type App, type Server } from '../harness'
import { expectAccessible, expectContent, expectFilled, settle } from './checks'
import { SCREENS, type Screen } from './screens'

const { PICTURES, GREEN, SMALL } = process.env

/** Without these two the app would not get as far as the screen's own operations. */
const THE_SHELLS_OWN = ['wx.index.store', 'app/login/token']

const answerAll = (server: Server, answer: object) =>
  server.intercept('*', ({ operation }, usual) => (THE_SHELLS_OWN.includes(operation) ? usual() : answer))

const TROUBLES = {
  refused: (server: Server) => answerAll(server, { code: 109, message: '系统繁忙' }),
  empty: (server: Server) => answerAll(server, { code: 200, data: {} }),
  offline: (server: Server) => server.cut(),
}

/** `trouble` begins with the step that opens the screen. */
async function open(app: App, server: Server, route: string, screen: Screen, trouble?: () => unknown) {
  const { query = '', user = 'demo', storage, via } = screen
  const options = { user, storage, ads: route.includes('/advertising/') }
  if (via) {
    await app.open(via.from, options)
    const control = await via.control(app)
    await control.waitFor()
    await settle(app, server)
    trouble?.()
    await control.tap()
  } else {
    trouble?.()
    await app.open(`${route}?${typeof query === 'string' ? query : query(server.shop)}`, options)
  }
  await settle(app, server)
}

async function expectSound(app: App, screen: Screen, picture: string) {
  if (PICTURES) await app.page.screenshot({ path: `${PICTURES}/${picture}.png` })
  await expectContent(app)
  const waysOut = app
    .button(screen.wayBack ?? /^(返回|首页|回到首页|关闭|\d+秒后进入)$/)
    .or(app.top.getByRole('navigation', { name: '主导航' }))
  const lastStop = '[data-route="/pages/tabBar/home"], [data-route="/pagesD/404/404"]'
  const wayBack = waysOut.or(app.top.and(app.page.locator(lastStop)))
  await expect(wayBack.filter({ visible: true }).first(), 'a way back').toBeVisible()
  expect(app.errors).toEqual([])
  await expectAccessible(app)
}

if (SMALL) test.use({ viewport: { width: 360, height: 640 } })

for (const [area, screens] of Object.entries(SCREENS)) {
  for (const [route, screen] of Object.entries<Screen>(screens)) {
    test(`${area}: ${route}`, async ({ app, server }) => {
      const name = area + route.replaceAll('/', '-')
      if (GREEN) server.shop.mall.skin = 'skinForGreen'
      screen.stage?.(server)

      await open(app, server, route, screen)
      await app.expectTop(screen.leadsTo ?? (route as Route))
      await expectSound(app, screen, `filled/${name}`)
      if (!screen.bare) await expectFilled(app)

      for (const [trouble, begin] of Object.entries(TROUBLES)) {
        await test.step(trouble, async () => {
          let end = () => {}
          await open(app, server, route, screen, () => (end = begin(server)))
          await expectSound(app, screen, `${trouble}/${name}`)
          end()
        })
      }
    })
  }
}
