// The app without a finger, or without eyes on it.
import { expect, test } from '../harness'

// Works the controls with the keyboard alone: Space ticks, an arrow moves to the next tab and
// selects it, and Enter opens a menu and picks from it. The menu's button then bears the name of
// the choice.
test("keys press the kit's ticks and tabs", async ({ app }) => {
  await app.open('/pages/tabBar/shoppingCart', { user: 'demo' })
  const all = app.top.getByRole('checkbox', { name: '全选' })
  await all.press('Space')
  await expect(all).toBeChecked()
  await app.go('/pages/tabBar/allGoods')
  await app.tab('全部').press('ArrowRight')
  await expect(app.tab('茶酒饮品')).toHaveAttribute('aria-selected', 'true')
  await app.go('/pagesA/search/search')
  await app.button('商品').press('Enter')
  await app.top.getByRole('menuitem', { name: '商户' }).press('Enter')
  await expect(app.button('商户')).toBeVisible()
})

test('a button that vanishes passes the focus on', async ({ app }) => {
  await app.open('/pagesE/order/myOrder', { user: 'demo' })
  // `all` gives locators by position, so `first` finds the card in first place again after it has
  // been redrawn, now with 删除订单 where 取消订单 was.
  const [first] = await app.cards.all()
  await first!.getByRole('button', { name: '取消订单' }).press('Enter')
  await expect(app.dialog).toHaveAccessibleDescription('是否取消订单?')
  await app.dialog.getByRole('button', { name: '确认' }).press('Enter')
  await expect(first!.getByRole('button', { name: '删除订单' })).toBeFocused()
})

test('the focus shows to who moves it by Tab, not to who types and goes back', async ({ app, page }) => {
  await app.open('', { user: 'demo' })
  const search = app.button('请输入商品名称或者商户名')
  await search.tap()
  await app.top.getByRole('searchbox').tap()
  await page.keyboard.type('a')
  await app.back()
  await expect(search).toBeFocused()
  // Focus returns to the button after typing and going back, but without a ring. The Tab press
  // that follows is what makes the ring appear on the next control.
  await expect(search).toHaveCSS('outline-style', 'none')
  await page.keyboard.press('Tab')
  await expect(app.button('客服')).toHaveCSS('outline-style', 'solid')
})

test('a wheel tells what is chosen, and Escape closes one sheet of two', async ({ app, page }) => {
  await app.open('/pagesA/afterSale/afterSale', { user: 'demo' })
  await app.button('寄回商品').first().tap()
  const sheets = app.top.getByRole('dialog')
  // Waits until the sheet has its content before a second one is opened over it.
  await expect(sheets.getByRole('definition').first()).not.toBeEmpty()
  await app.button(/请选择快递名称/).tap()
  await expect(sheets).toHaveCount(2)
  await expect(sheets.getByRole('button', { pressed: true })).toHaveText('远行快递')
  // With two sheets open, Escape may take just the upper one; the count falls from two to one.
  await page.keyboard.press('Escape')
  await expect(sheets).toHaveCount(1)
})
