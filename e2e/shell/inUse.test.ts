/*
 * Checks how the app behaves in the hand: progress on buttons, toasts, the way to sign in, focus,
 * sizes, and a mouse in place of a finger. Many tests hold an answer on the server to look at the
 * time in between, or measure boxes before and after to prove that nothing moved. Where a delay
 * matters, the page's clock is installed before the page opens and then stopped, so timers advance
 * by exact steps.
 */
import type { Locator } from '@playwright/test'
import { off } from '../../gateway/demo/coupons'
import { expect, productOf, test, type App } from '../harness'
import { keypad, submitOrder } from '../harness/paying'
import { fillPasswordForm, signIn } from '../harness/signIn'

const HOME = '/pages/tabBar/home'
const GOODS = '/pagesE/goods/goodsDetailed?pro_id=2'
const LIST = '/pagesB/home/proList'
const LOGIN = '/pagesE/login/login'
const CART = '/pages/tabBar/shoppingCart'

/**
 * Finds whatever element carries the attribute, so a count of 0 means that nothing on the whole
 * page shows progress.
 */
const busy = (app: App) => app.page.locator('[aria-busy]')
const box = async (locator: Locator) => (await locator.boundingBox())!

test.describe('work shows on its button', () => {
  test('after a moment and until the end, with its name and width, also by Enter', async ({ app, page, server }) => {
    await page.clock.install()
    await app.open(LOGIN)
    await fillPasswordForm(app, 'demo', 'wrong123')
    const { width } = await box(app.button('登录'))
    const release = server.hold('app/login/login')
    // `pauseAt` can only go forward, so the target is the page's own time plus a minute. From
    // there timers move just by `runFor`.
    await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000)
    await app.field('请输入密码').press('Enter')
    // After 250 ms the button must still look idle, so that quick answers cause no flicker. The
    // mark appears once the clock runs on.
    await page.clock.runFor(250)
    await expect(busy(app)).toHaveCount(0)
    await page.clock.resume()
    await expect(app.button('登录')).toHaveAttribute('aria-busy', 'true')
    // The width was measured before the wait; a sign of progress that widened or narrowed the
    // button would fail here.
    expect(await box(app.button('登录'))).toMatchObject({ width })
    release()
    await expect(busy(app)).toHaveCount(0)
  })

  test('on the foot whose sheet was confirmed', async ({ app, server }) => {
    await app.open(GOODS, { user: 'demo' })
    // The answer is not released in this test, so the progress lasts. It must appear on the page's
    // own button, since the sheet with the confirming one was just a step on the way.
    server.hold('app/product/add_cart')
    await app.button('加入购物车').tap()
    await app.top.locator('.attribute button').first().tap()
    await app.button('确认').tap()
    await expect(busy(app)).toHaveText(['加入购物车'])
  })

  test('not while the user is waited for, and not on a row', async ({ app, page, server }) => {
    await page.clock.install()
    await app.open('/pages/tabBar/my', { user: 'demo' })
    await app.button('退出登录').tap()
    await expect(app.dialog).toBeVisible()
    // A second is well beyond the delay after which progress shows, yet the open question waits
    // for the user, not for work.
    await page.clock.runFor(1000)
    await expect(busy(app)).toHaveCount(0)

    await app.open('/pages/tabBar/my')
    await app.button(/^访客/).waitFor()
    // The second half holds a real request, but what was tapped is a row, which must not show
    // progress either.
    server.hold('app/login/token')
    await app.button(/^访客/).tap()
    await page.clock.runFor(1000)
    await expect(busy(app)).toHaveCount(0)
  })
})

test('a toast stands clear of a dialog and does not repeat a failed state', async ({ app, page, server }) => {
  await page.clock.install()
  await app.open('/pages/tabBar/my')
  await app.button('我的资料').waitFor()
  // Stopping the clock keeps the toast from timing out while its place is measured.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000)
  await app.button('我的资料').tap()
  await expect(app.gate).toBeVisible()
  const toast = await box(app.toastOnScreen)
  // The lower edge of the toast has to lie above the upper edge of the dialog.
  expect(toast.y + toast.height).toBeLessThan((await box(app.gate)).y)
  await expect(page.getByRole('status')).toHaveCSS('opacity', '1')

  await page.clock.resume()
  server.answer('app/index/new_arrival', { code: 500, message: '系统繁忙' })
  await app.open(LIST)
  await expect(app.top.getByText('系统繁忙')).toBeVisible()
  // The page itself already states 系统繁忙, so the toast with the same words must stay invisible.
  await expect(page.getByRole('status')).toHaveCSS('opacity', '0')
})

test('a toast leaves a menu that hangs from the top and its bar free', async ({ app }) => {
  await app.open('/pagesA/myStore/activities_add?id=1&type=pt&platform_activities_id=1', { user: 'merchant' })
  await app.top.getByRole('checkbox').nth(1).waitFor()
  await app.button('分类').tap()
  const menu = app.top.locator('.van-popup--top')
  await expect(menu).toBeVisible()
  await app.button('子类').tap()
  await expect(app.toastOnScreen).toHaveText('请先选择分类')
  // Measured from the bar's button downwards: more than 300 px leaves room for the menu that hangs
  // below it.
  expect((await box(app.toastOnScreen)).y).toBeGreaterThan((await box(app.button('子类'))).y + 300)
})

for (const [kind, route, operation] of [
  ['loads on every show', '/pagesE/collection/collection', 'app/addFavorites/collection'],
  ['loads once', '/pagesA/search/searchResult?searchtxt=茶', 'app/search/search'],
] as const) {
  test(`a page that ${kind} leads a visitor to sign in, and loads once on the return`, async ({ app, server }) => {
    // Code 203 makes the page offer a sign-in in place of its content, until `mend` brings the
    // usual answers back.
    const mend = server.answer(operation, { code: 203 })
    await app.open(route)
    // The event is sent straight to the button, without the checks that a real tap makes first.
    await app.top.locator('.van-empty').getByRole('button', { name: '立即登录' }).dispatchEvent('click')
    await app.expectTop(LOGIN)
    await app.back()
    // Returning without having signed in must show the same offer again, not an empty page.
    await expect(app.top.locator('.van-empty')).toContainText('立即登录')

    await app.top.locator('.van-empty').getByRole('button').dispatchEvent('click')
    await app.expectTop(LOGIN)
    mend()
    // Counted just before signing in, so the earlier attempts do not matter. Exactly one more load
    // may follow, also on the page that loads at every show.
    const before = server.sent(operation).length
    await signIn(app)
    await expect(app.cards.first()).toBeVisible()
    expect(server.sent(operation)).toHaveLength(before + 1)
  })
}

test('a dialog has a name, holds the focus and gives it back', async ({ app, page }) => {
  await app.open('/pages/tabBar/my', { user: 'demo' })
  await app.button('退出登录').press('Enter')
  const dialog = page.getByRole('dialog', { name: '温馨提示' })
  await expect(dialog).toBeFocused()
  // With two buttons, the third Tab has to wrap from 确认 to 取消, and Shift+Tab has to wrap the other
  // way.
  for (const [key, name] of [
    ['Tab', '取消'],
    ['Tab', '确认'],
    ['Tab', '取消'],
    ['Shift+Tab', '确认'],
  ] as const) {
    await page.keyboard.press(key)
    await expect(dialog.getByRole('button', { name })).toBeFocused()
  }
  // The way back closes the dialog first and leaves the page, to whose button the focus returns.
  await app.back()
  await expect(app.button('退出登录')).toBeFocused()
})

test('a page that opens takes the focus, and the way back returns it to the button that was tapped', async ({
  app,
}) => {
  await app.open('/pages/tabBar/my', { user: 'demo' })
  await app.button('收货地址').tap()
  await app.expectTop('/pagesE/address/receivingAddress')
  await expect(app.top).toBeFocused()
  await app.back()
  await expect(app.button('收货地址')).toBeFocused()
})

test('the search field and the quantity take a finger over 44 px', async ({ app }) => {
  for (const route of ['/pagesA/search/search', CART]) {
    await app.open(route, { user: 'demo' })
    const input = app.top.locator('input').first()
    const { width, height } = await box(input)
    expect(Math.min(width, height)).toBeGreaterThanOrEqual(44)
    // Taps one pixel below the upper edge, so the whole height has to react and not just the line
    // of text.
    await input.tap({ position: { x: 20, y: 1 } })
    await expect(input).toBeFocused()
  }
})

test('large text on a small phone cuts no year and no amount', async ({ app, page, server }) => {
  // A text is cut when its content is wider than the box that shows it, which compares
  // `scrollWidth` with `clientWidth`.
  const isCut = (text: RegExp) =>
    app.top
      .getByText(text)
      .first()
      .evaluate(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth)
  await page.setViewportSize({ width: 320, height: 640 })
  // Four digits make the coupon's amount long enough to put the narrow screen to the test. It must
  // be set before the coupon page loads.
  server.shop.coupons.find(({ id }) => id === 31)!.benefit = off(1040)
  await app.open('/pagesD/demand/form', { user: 'demo' })
  await page.addStyleTag({ content: 'body { text-size-adjust: 130% !important }' })
  await app.button(/请选择开始时间/).tap()
  expect(await isCut(/^20\d\d年$/)).toBe(false)
  await app.go('/pagesA/shop/coupon')
  expect(await isCut(/^￥1040$/)).toBe(false)
})

test('a page that the browser enlarges twice keeps its amount clear of the button', async ({ app, page }) => {
  // Enlarging a page twice halves the width and height it can lay out, so a small viewport stands
  // for it here.
  await page.setViewportSize({ width: 195, height: 422 })
  await app.open(CART, { user: 'demo' })
  const amount = await box(app.top.locator('footer .price'))
  expect(amount.y + amount.height).toBeLessThan((await box(app.button(/^结算/))).y)
})

test('the personal centre shows no figure and no entry before it knows them', async ({ app, server }) => {
  const release = server.hold('app/user/index')
  await app.open('/pages/tabBar/my', { user: 'demo' })
  // Measured while the answer is held. The same box afterwards shows that the entries appear
  // without pushing the page about.
  const before = await box(app.top.locator('.entries'))
  await expect(app.button(/积分|收货地址/)).toHaveCount(0)
  release()
  await expect(app.button('收货地址')).toBeVisible()
  expect(await box(app.top.locator('.entries'))).toEqual(before)
})

test.describe('with a mouse', () => {
  test.use({ isMobile: false, hasTouch: false })

  async function press({ page }: App, locator: Locator) {
    // The button of the mouse stays down on return, so the caller can look at the pressed state
    // and has to release it.
    await locator.hover()
    await page.mouse.down()
  }
  async function dragLeft(app: App, locator: Locator) {
    await press(app, locator)
    const { x, y, width, height } = await box(locator)
    // Goes 60 px left in five steps, because a single jump would give a drag handler little to
    // follow.
    await app.page.mouse.move(x + width / 2 - 60, y + height / 2, { steps: 5 })
    await app.page.mouse.up()
  }

  test('a press darkens a card and fades an icon, and only the one that is meant', async ({ app }) => {
    await app.open(LIST)
    const card = app.cards.first()
    const icon = card.getByRole('button', { name: '加入购物车' })
    await press(app, card.getByRole('button').first())
    await expect(card).toHaveCSS('box-shadow', /inset/)
    // The mouse leaves the card before it is released, so no click happens and the page stays for
    // the second press.
    await app.page.mouse.move(0, 0)
    await app.page.mouse.up()
    await press(app, icon)
    await expect(icon).toHaveCSS('opacity', '0.6')
    await expect(card).not.toHaveCSS('box-shadow', /inset/)
  })

  test('a drag moves a banner or a strip and opens nothing', async ({ app }) => {
    await app.open()
    await dragLeft(app, app.top.locator('.van-swipe').first())
    const strip = app.top.getByLabel('分类导航').locator('.strip')
    await dragLeft(app, strip)
    // Of the 60 px dragged, more than 50 must have become scrolling.
    expect(await strip.evaluate(({ scrollLeft }) => scrollLeft)).toBeGreaterThan(50)

    await app.button('新品上市').click()
    // One list above the home tab proves both things: the drags opened nothing, and an ordinary
    // click still works after them.
    await app.expectStack(HOME, LIST)
  })

  test('beside the column the wheel turns the page, and typed digits reach the keypad', async ({
    app,
    page,
    server,
  }) => {
    server.verifyRealName()
    await page.setViewportSize({ width: 1280, height: 500 })
    await app.open(`/pagesE/pay/orderDetailsr?product=${productOf(2)}`, { user: 'demo' })
    await expect(app.button('立即支付')).toBeEnabled()
    const scrolled = () => app.top.locator('> .scroller').evaluate(({ scrollTop }) => scrollTop)
    // A point near the left edge of a 1280 px window, beside the column and not over it.
    await page.mouse.move(40, 20)
    await page.mouse.wheel(0, 60)
    await expect.poll(scrolled).toBe(60)

    await submitOrder(app, '余额支付')
    await expect(keypad(app)).toBeVisible()
    const before = await scrolled()
    // With the keypad open the wheel must leave the page behind it alone, which the unchanged
    // `before` confirms.
    await page.mouse.wheel(0, -60)
    await page.keyboard.down('1')
    // `down` enters the first 1, and pressing it again while held is a mere repeat that must not
    // count. Control+2 is a shortcut and adds nothing, and the 9 is erased by Backspace. With 2,
    // 3, 4 and 5 that makes five digits, and the 6 below completes the password and sends it.
    for (const key of ['1', 'Control+2', '9', 'Backspace', '2', '3', '4', '5']) await page.keyboard.press(key)
    await expect(keypad(app).getByRole('img')).toHaveAccessibleName('已输入5位')
    expect(await scrolled()).toBe(before)
    await page.keyboard.press('6')
    await app.expectTop('/pagesE/pay/payResult')
  })
})
