/*
 * Plays a soft keyboard on the cart page by making the viewport lower, and checks what becomes of
 * the tab bar and the app's height. The first test shrinks the window, the second overrides the
 * visual viewport alone, and the last shrinks the window with no field focused. Together they
 * require that a loss of height counts as a keyboard only while a field has focus.
 */
import type { Locator } from '@playwright/test'
import { expect, test } from '../harness'

const SIZE = { width: 390, height: 844 }
const WITH_KEYBOARD = { width: 390, height: 480 }

/** Whether a finger at its middle would touch it. */
const isUncovered = (field: Locator) =>
  field.evaluate((element) => {
    const { left, top, width, height } = element.getBoundingClientRect()
    // Outside the viewport this gives null, so a field scrolled out of sight counts as covered
    // too.
    return document.elementFromPoint(left + width / 2, top + height / 2) === element
  })

test('a field that is typed in stands clear of the foot, and the tab bar gives way to the keyboard', async ({
  app,
  page,
}) => {
  await app.open('/pages/tabBar/shoppingCart', { user: 'demo' })
  const tabs = app.top.getByRole('navigation', { name: '主导航' })
  const quantity = app.top.getByLabel('数量').nth(3)
  await quantity.tap()
  await page.setViewportSize(WITH_KEYBOARD)
  await expect(tabs).toBeHidden()
  await expect.poll(() => isUncovered(quantity)).toBe(true)

  await page.setViewportSize(SIZE)
  await expect(tabs).toBeVisible()
})

test('the keyboard leaves no empty place behind where the browser does not tell of its end', async ({ app, page }) => {
  await app.open('/pages/tabBar/shoppingCart', { user: 'demo' })
  const cover = () =>
    page.evaluate((height) => {
      // Configurable, because the second call defines the property anew.
      Object.defineProperty(visualViewport, 'height', { value: height, configurable: true })
      visualViewport?.dispatchEvent(new Event('resize'))
    }, WITH_KEYBOARD.height)
  const quantity = app.top.getByLabel('数量').first()
  await quantity.waitFor()
  // Left over from another app's.
  await cover()
  await expect(app.top).toHaveCSS('height', `${SIZE.height}px`)
  await quantity.tap()
  await cover()
  await expect(app.top).toHaveCSS('height', `${WITH_KEYBOARD.height}px`)
  // The overridden height stays at 480 and no resize follows, so the lost focus alone must bring
  // back 844.
  await page.evaluate(() => (document.activeElement as HTMLElement).blur())
  await expect(app.top).toHaveCSS('height', `${SIZE.height}px`)
})

test('a low window without a keyboard keeps its tab bar', async ({ app, page }) => {
  await app.open('/pages/tabBar/shoppingCart', { user: 'demo' })
  await app.button('编辑').waitFor()
  await page.setViewportSize(WITH_KEYBOARD)
  // The bar is visible at first, so without this pause the check would pass before it could hide.
  await page.waitForTimeout(300)
  await expect(app.top.getByRole('navigation', { name: '主导航' })).toBeVisible()
})
