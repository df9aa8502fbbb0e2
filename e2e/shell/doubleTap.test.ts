/*
 * Checks that the second touch of a double tap does no harm on whatever the first one brought
 * under the finger, and that quick taps on a stepper all count. `tapQuickly` sends real touches to
 * fixed coordinates, and the tests then wait for late effects before they look. The whole set runs
 * with and without reduced motion, because a sheet or page may arrive at once or by an animation.
 */
import type { Locator } from '@playwright/test'
import { demoOrder } from '../../gateway/demo/orderHistory'
import { expect, test, type App } from '../harness'
import { pickFiles } from '../harness/pictures'

const HOME = '/pages/tabBar/home'
const LIST = '/pagesB/home/proList'
const GOODS = '/pagesE/goods/goodsDetailed'

/**
 * Milliseconds between the touches of one double tap.
 */
const DOUBLE_TAP = 120
/**
 * Waited before checking, so that an unwanted effect has time to show.
 */
const LONGEST = 500
/**
 * The pause after which another tap counts as a step of its own.
 */
const STEP = 350

/** Real touches at one place, whatever has come there since the first. */
async function tapQuickly({ page }: App, control: Locator, taps = 2) {
  await control.scrollIntoViewIfNeeded()
  // Measured once, before the first touch. Measuring again would follow a control that moved,
  // while a finger stays where it was.
  const { x, y, width, height } = (await control.boundingBox())!
  for (let tap = 0; tap < taps; tap++) {
    if (tap) await page.waitForTimeout(DOUBLE_TAP)
    // Each touch lands one pixel further right, as `tap` is added to the middle of the control.
    await page.touchscreen.tap(x + width / 2 + tap, y + height / 2)
  }
}

for (const reducedMotion of ['reduce', 'no-preference'] as const) {
  test.describe(`the second half of a double tap, motion: ${reducedMotion}`, () => {
    test.use({ contextOptions: { reducedMotion } })

    test('touches neither a button nor the overlay of the sheet that the first half opened', async ({ app, page }) => {
      await app.open(`${GOODS}?pro_id=2`, { user: 'demo' })
      await tapQuickly(app, app.button('加入购物车'))
      await page.waitForTimeout(LONGEST)
      await expect(app.skuSheet).toBeVisible()
      // A toast here would mean that the second touch had pressed something on the new sheet.
      await expect(app.toast).toHaveCount(0)

      await app.go(LIST)
      await tapQuickly(app, app.cards.first().getByRole('button', { name: '加入购物车' }))
      await page.waitForTimeout(LONGEST)
      await expect(app.skuSheet).toBeVisible()
    })

    test('of "返回" closes no second page, and a step taken on purpose does', async ({ app, page }) => {
      await app.open(HOME)
      // Four lists lie above the home tab. The double tap closes one and leaves three, and the two
      // single taps that follow bring it to two and then one.
      for (let page = 0; page < 4; page++) await app.go(`${LIST}?page=${page}`)
      await tapQuickly(app, app.button('返回'))
      await page.waitForTimeout(LONGEST)
      await app.expectStack(HOME, LIST, LIST, LIST)
      await tapQuickly(app, app.button('返回'), 1)
      await app.expectStack(HOME, LIST, LIST)
      await page.waitForTimeout(STEP)
      await tapQuickly(app, app.button('返回'), 1)
      await app.expectStack(HOME, LIST)
    })

    test('removes nothing else from a list that has moved up', async ({ app, page, server }) => {
      const [line] = demoOrder(server.shop, 'received').lines
      await app.open(`/pagesE/evaluate/evaluating?order_details_id=${line?.id}`, { user: 'demo' })
      await pickFiles(app, app.button('上传图片').first(), 3)
      // Once the first picture is gone, the next moves under the finger with its own delete
      // button. Two of three must remain.
      await tapQuickly(app, app.button('删除图片1'))
      await page.waitForTimeout(LONGEST)
      await expect(app.top.getByRole('button', { name: /删除图片/ })).toHaveCount(2)
    })

    test('counts on a stepper', async ({ app, page }) => {
      await app.open(`${GOODS}?pro_id=2`, { user: 'demo' })
      await app.button('加入购物车').tap()
      await page.waitForTimeout(LONGEST)
      await tapQuickly(app, app.skuSheet.getByRole('button', { name: '增加' }), 4)
      // Starting from 1, four quick taps make 5, so the guard against double taps must not swallow
      // any here.
      await expect(app.skuSheet.getByRole('textbox', { name: '数量' })).toHaveValue('5')
    })
  })
}
