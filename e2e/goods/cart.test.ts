/*
 * These tests drive the cart tab against a server whose shop they change directly, then compare
 * the screen with the requests that the server recorded. A change made before the cart opens is
 * part of its first load; one made afterwards leaves the phone with outdated data until it loads
 * again. Faults are armed before the tap that sends the request, and the function that arming
 * returns is kept where the fault must end within the test. The helpers find a line by its text,
 * so they keep working when lines are added, removed or reordered.
 */
import type { Operation } from '@/api'
import { carts } from '../../gateway/rules/carts'
import { expect, SAMPLES, test, type App, type Server } from '../harness'

const CART = '/pages/tabBar/shoppingCart'
const CHECKOUT = '/pagesE/pay/orderDetailsr'
const LOAD = 'app/cart/indexNew'
const UPDATE = 'app/cart/up_cart'
const DELETE = 'app/cart/delcart'
const LIMIT = 'app.order.checkGoodsLimit'

const line = (app: App, name: string) => app.top.getByRole('listitem').filter({ hasText: name })
const mark = (app: App, name: string) => line(app, name).getByRole('checkbox')
const submit = (app: App) => app.button(/^结算/)
/**
 * Each entry is the raw JSON text that was posted, so comparisons also cover key order and whether
 * a number was sent as text.
 */
const updates = (server: Server) => server.sent(UPDATE).map(({ goods }) => goods)

// Two lines have less stock than they ask for.
test.beforeEach(({ server }) => {
  // This runs before the page opens, so the shortages are already in the first load. The second
  // line asks for 6, and a later test shows that its stock is 4.
  const { lines } = carts(server.shop)
  Object.assign(lines[1]!, { num: 6 })
  Object.assign(lines[3]!, { skuId: 1301 })
})

async function openCart(app: App, ...selected: string[]) {
  await app.open(CART, { user: 'demo' })
  // The first load must be on screen before a test changes the shop, or the change could slip into
  // that load.
  await expect(line(app, '保温杯')).toBeVisible()
  for (const name of selected) await mark(app, name).tap()
}

async function choose(app: App, ...buttons: string[]) {
  // The names are tapped in the order given, so a confirming button has to come last.
  for (const name of buttons) await app.skuSheet.getByRole('button', { name }).tap()
}

test('a double tap on checkout checks the limits once and hands over the selection', async ({ app, server }) => {
  await openCart(app, '正山小种', '保温杯')
  await expect(app.top.locator('footer')).toHaveText(/合计：￥504\.00\s*结算\(3\)/)
  await app.doubleTap(submit(app))
  await app.expectStack(CART, CHECKOUT)
  expect(app.query()).toEqual({ cart_id: '3,1', canshu: 'true', returnR: '1', commodity_type: '0' })
  expect(server.sent(LIMIT)).toMatchObject([{ productType: 'GM', cart_id: '3,1' }])
  expect(updates(server)).toEqual(['[{"num":1,"cart_id":3},{"num":2,"cart_id":1}]'])

  await app.back()
  await expect(submit(app)).toHaveText('结算(3)')
})

test('a late load changes nothing that the buyer is at, and takes the rest over', async ({ app, server }) => {
  await openCart(app, '马克杯')
  const quantity = (name: string) => line(app, name).getByRole('textbox')
  await app.go('/pagesB/integral/guide')
  // Coming back makes the cart load again. The hold is set while another page is on top, so it
  // catches that load and leaves time to edit before the answer.
  const release = server.hold(LOAD)
  await app.back()
  await quantity('马克杯').fill('')
  await line(app, '保温杯').getByRole('button', { name: '增加' }).tap()
  await mark(app, '保温杯').tap()
  // The stock changes while the load is held. Seeing 8 afterwards proves that the late answer was
  // taken in, although the quantity stays at the buyer's 3.
  server.shop.goods[0]!.skus[1]!.stock = 8
  await app.receiveLate(release, /indexNew/)
  await expect(line(app, '保温杯')).toContainText('库存：8')
  await expect(quantity('保温杯')).toHaveValue('3')
  server.answer(UPDATE, { code: 109, message: '库存不足' })
  await quantity('马克杯').pressSequentially('4')
  // The 3 of one line and the 4 just typed make 7, so the late load has undone neither edit.
  await expect(submit(app)).toHaveText('结算(7)')

  // Both posts must have arrived before the server's quantity is set to 5, or a late one could
  // overwrite it.
  await expect.poll(() => updates(server)).toHaveLength(2)
  carts(server.shop).lines[0]!.num = 5
  await app.go('/pagesB/integral/guide')
  await app.back()
  await expect(submit(app)).toHaveText('结算(6)')
})

test('checkout stops at an empty selection, missing stock and a purchase limit', async ({ app, server }) => {
  // A SKU id is the product id times 100 plus the number of the SKU, so product 13 has 1301 as its
  // first. The 3 asked for here exceed the limit of 2 that the dialog names.
  carts(server.shop).lines.push({ id: 50, userId: 1, skuId: SAMPLES.purchaseLimit * 100 + 1, num: 3 })
  await openCart(app)
  await submit(app).tap()
  await expect(app.toast).toHaveText('请选择您需要购买的商品！')
  await mark(app, '中秋员工').tap()
  await expect(app.toast).toHaveText('该商品库存不足')

  // Selecting everything also marks lines short of stock, which a tap on the single line refuses.
  // Checkout therefore has to test the stock again, and does so before it asks for the limits.
  await app.top.getByText('全选').tap()
  await expect(mark(app, '中秋员工')).toBeChecked()
  await submit(app).tap()
  await expect(app.toast).toHaveText('商品库存不足')
  expect(server.sent(LIMIT)).toEqual([])
  await mark(app, '中秋员工').tap()
  await expect(mark(app, '中秋员工')).not.toBeChecked()

  // One line is unmarked at this point, so the first tap selects everything and the second clears
  // it. The next mark then stands alone.
  for (let tap = 0; tap < 2; tap++) await app.top.getByText('全选').tap()
  await mark(app, '赤霞珠').tap()
  await submit(app).tap()
  await expect(app.top.getByRole('dialog')).toContainText('本次买3件当前可购买2件')
  await app.top.getByRole('dialog').getByRole('button', { name: '返回' }).tap()
  await expect(mark(app, '赤霞珠')).toBeChecked()
  expect(updates(server)).toEqual([])
})

test('a checkout that fails opens nothing; lost stock reloads the cart', async ({ app, server }) => {
  await openCart(app, '保温杯')
  const reconnect = server.cut(UPDATE)
  await line(app, '保温杯').getByRole('button', { name: '增加' }).tap()
  await submit(app).tap()
  await expect(app.toast).toHaveText(/网络/)
  reconnect()
  // The connection works again, but the server now refuses the post. The message differs from that
  // of a lost connection, and checkout still opens nothing.
  const recover = server.answer(UPDATE, { code: 404 })
  await submit(app).tap()
  await expect(app.toast).toHaveText('支付发生异常!')
  recover()

  // The line asks for 3 after the tap above. With 2 left, this checkout is spent on reloading the
  // cart, which lowers the quantity to 2, and the next one goes through.
  server.shop.goods[0]!.skus[1]!.stock = 2
  await submit(app).tap()
  await expect(line(app, '保温杯')).toContainText('库存：2')
  await expect(submit(app)).toHaveText('结算(2)')
  await submit(app).tap()
  await app.expectStack(CART, CHECKOUT)
})

test('a line that another phone has deleted stops one checkout, not every one', async ({ app, server }) => {
  await openCart(app, '正山小种', '保温杯')
  // The line goes from the server only, so the phone still offers it. The first checkout brings
  // the reload, and the mark on the other line has to survive it.
  carts(server.shop).lines.splice(0, 1)
  await submit(app).tap()
  await expect(line(app, '保温杯')).toHaveCount(0)
  await expect(mark(app, '正山小种')).toBeChecked()
  await submit(app).tap()
  await app.expectStack(CART, CHECKOUT)
})

test('a refused quantity gives way to what is left', async ({ app, server }) => {
  await openCart(app)
  // The phone loaded a higher stock and lets the tap through, so it is the server that refuses the
  // 3.
  server.shop.goods[0]!.skus[1]!.stock = 2
  await line(app, '保温杯').getByRole('button', { name: '增加' }).tap()
  await expect(app.toast).toHaveText('库存不足')
  await expect(line(app, '保温杯')).toContainText('库存：2')
  await expect(line(app, '保温杯').getByRole('textbox')).toHaveValue('2')
})

test('a typed quantity above the stock never leaves the phone', async ({ app, server }) => {
  await openCart(app, '马克杯')
  const field = line(app, '马克杯').getByRole('textbox')
  await field.fill('7')
  await expect(app.toast).toHaveText('数量已达到上限哦！')
  // This 7 is typed after what the field already holds, and the result is again brought down to
  // the stock of 4.
  await field.pressSequentially('7')
  await expect(field).toHaveValue('4')
  await field.fill('3')
  await expect(submit(app)).toHaveText('结算(3)')
  await field.fill('')
  await field.blur()
  await expect(field).toHaveValue('1')
  // Neither the 7 nor the corrected 4 is posted. The typed 3 goes out as text, while the 1 that
  // replaces an emptied field on blur goes out as a number.
  await expect.poll(() => updates(server)).toEqual(['[{"num":"3","cart_id":2}]', '[{"num":1,"cart_id":2}]'])
})

test('a slow quantity post cannot overtake later ones or the checkout', async ({ app, server }) => {
  await openCart(app, '保温杯')
  // Three taps raise the quantity from 2 to 5, and the post with 3 is the one held. If later posts
  // did not wait for it, it would arrive last and leave 3 on the server.
  const release = server.hold(UPDATE, ({ goods }) => !!goods?.includes('"num":3'))
  for (let tap = 0; tap < 3; tap++) await line(app, '保温杯').getByRole('button', { name: '增加' }).tap()
  await submit(app).tap()
  await expect(app.loading).toBeVisible()
  // Checkout shows that it is loading but has not asked for the limits, because a quantity is
  // still on its way.
  expect(server.sent(LIMIT)).toEqual([])
  release()
  await app.expectTop(CHECKOUT)
  expect(carts(server.shop).lines[0]).toMatchObject({ id: 1, num: 5 })
})

test("changes a line's SKU, even if the answer is lost, but not to one with too little stock", async ({
  app,
  server,
}) => {
  // Five are more than the 750ml SKU has, so the chooser refuses it on the phone and no request is
  // sent.
  carts(server.shop).lines[0]!.num = 5
  await openCart(app)
  await app.button(/松石绿，500ml/).tap()
  await expect(app.skuSheet.getByRole('button', { pressed: true })).toHaveText(['松石绿', '500ml'])
  await choose(app, '750ml', '确认')
  await expect(app.toast).toHaveText('库存不足')
  expect(server.sent('app/cart/modify_attribute')).toEqual([])

  await app.button(/标准装/).tap()
  // The server carries out the change but its answer never arrives, so the line can show the new
  // SKU and price only if the cart finds out for itself.
  server.loseAnswer('app/cart/modify_attribute')
  await choose(app, '尊享装', '确认')
  await expect(line(app, '中秋员工')).toContainText(/尊享装.*￥328\.00/)
})

test('a long choice is shown to its end, and a tap on the name above it opens the goods', async ({ app, server }) => {
  const size = '升级款深灰色【加绒加厚】不带帽 2XL（建议140-155斤）'
  for (const sku of server.shop.goods[0]!.skus) sku.attributes.容量 = size.repeat(3)
  // Text that is cut off sideways has a `scrollWidth` greater than its `clientWidth`; a difference
  // below 1 allows for rounding.
  const expectWhole = async () =>
    expect(await app.top.getByText(size).evaluate((text) => text.scrollWidth - text.clientWidth)).toBeLessThan(1)

  await openCart(app, '保温杯')
  await expectWhole()
  await line(app, '保温杯').getByRole('button', { name: '保温杯' }).tap()
  await app.expectTop('/pagesE/goods/goodsDetailed')
  await app.back()
  await submit(app).tap()
  await app.expectTop(CHECKOUT)
  await expectWhole()
})

test('deletes once, asks again after a lost connection, and clears invalid lines', async ({ app, server }) => {
  const confirm = app.dialog.getByRole('button', { name: '确认' })
  await openCart(app, '保温杯')
  await app.button('编辑').tap()
  await app.button('删除商品').tap()
  await expect(app.toast).toHaveText('请选择您需要删除的商品！')
  await mark(app, '中秋员工').tap()
  await mark(app, '马克杯').tap()

  const reconnect = server.cut(DELETE)
  await app.button('删除商品').tap()
  await confirm.tap()
  await expect(app.toast).toHaveText(/网络/)
  reconnect()
  // Counting from here leaves out the attempt that was cut off, whether or not the server recorded
  // it. The dialog is still open, so the double tap goes to its button directly.
  const before = server.sent(DELETE).length
  await app.doubleTap(confirm)
  await expect(app.top.getByRole('listitem')).toHaveText([/保温杯/, /正山小种/, /月饼.*商品已下架/, /白茶.*商品已售罄/])
  await expect(app.button('编辑')).toBeVisible()
  expect(server.sent(DELETE).slice(before)).toMatchObject([{ cart_id: '4,2' }])

  server.loseAnswer(DELETE)
  await app.button('清空失效商品').tap()
  await confirm.tap()
  await expect(app.top.getByRole('listitem')).toHaveCount(2)

  // The phone still shows two lines that the server no longer has; a tap on one SKU is enough to
  // reveal the empty cart.
  carts(server.shop).lines.length = 0
  await app.button(/松石绿/).tap()
  await expect(app.top.getByText('购物车是空的')).toBeVisible()
})

test('an expired sign-in leads to the gate and is not taken for a lost connection', async ({ app, server }) => {
  // The sessions end at the moment the request arrives, so the page is already open and signed in
  // when it meets code 203. Each round therefore has to open the cart and sign in anew.
  const expireAt = (operation: Operation) =>
    server.intercept(operation, () => {
      server.expireSessions()
      return { code: 203 }
    })
  async function expectGateAlone() {
    await expect(app.gate).toBeVisible()
    expect((await app.toast.allInnerTexts()).join()).not.toContain('网络')
    await expect(app.dialog).toBeHidden()
  }

  expireAt(UPDATE)
  await openCart(app)
  await line(app, '保温杯').getByRole('button', { name: '增加' }).tap()
  await expectGateAlone()

  expireAt(DELETE)
  await openCart(app)
  await app.button('编辑').tap()
  await mark(app, '保温杯').tap()
  await app.button('删除商品').tap()
  await app.answer('确认')
  await expectGateAlone()

  expireAt(LOAD)
  // `openCart` would wait for a line that this load never delivers, so the page is opened
  // directly.
  await app.open(CART, { user: 'demo' })
  await expect(app.top.locator('.van-empty').getByRole('button')).toHaveText('立即登录')
  await expectGateAlone()
})

test("a visitor's line comes by quick add and survives a refused delete", async ({ app, server }) => {
  await app.open(CART)
  await app.gate.getByRole('button', { name: '关闭' }).tap()
  await app.card('百花蜜').getByRole('button', { name: '加入购物车' }).tap()
  await choose(app, '500g', '增加', '确认')
  await expect(line(app, '百花蜜').getByRole('textbox')).toHaveValue('2')

  server.answer(DELETE, { code: 109, message: '请稍后再试' })
  await app.button('编辑').tap()
  await mark(app, '百花蜜').tap()
  await app.button('删除商品').tap()
  await app.answer('确认')
  await expect(app.toast).toHaveText('请稍后再试')
  // The line is loaded once after it was added and once more after the refused delete, which makes
  // two loads that name its id.
  await expect.poll(() => server.sent(LOAD).filter(({ cart_id }) => cart_id === '7')).toHaveLength(2)

  await app.button('登录').tap()
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await app.expectTop('/pagesE/login/login', { landing_code: '1' })
})

test('goods below the cart stay in place when one is added, also where the browser anchors nothing', async ({
  app,
  page,
}) => {
  // The page is told that the browser supports no CSS feature, and the style below really switches
  // scroll anchoring off. Both are needed: one steers what the page detects, the other what the
  // browser does.
  await page.addInitScript(() => (CSS.supports = () => false))
  await openCart(app)
  await page.addStyleTag({ content: '* { overflow-anchor: none }' })
  const tile = app.card('大红袍')
  await tile.getByRole('button', { name: '加入购物车' }).tap()
  // The box is measured relative to the viewport. It stays equal after a line is added above only
  // if the scroll position moves by the same height.
  const before = await tile.boundingBox()
  await app.skuSheet.locator('.attribute button').first().tap()
  await choose(app, '确认')
  await expect(line(app, '大红袍')).toHaveCount(1)
  expect(await tile.boundingBox()).toEqual(before)
})

test('recommendations page in until an empty page; a sold-out one opens no chooser', async ({ app, server }) => {
  await openCart(app, '保温杯')
  // One scroll brings at most the next page, so scrolling is repeated until the end text appears,
  // with half a second for each try.
  await expect(async () => {
    await app.scrollToEnd()
    await expect(app.top.getByText('没有更多数据了')).toBeVisible({ timeout: 500 })
  }).toPass()
  expect(server.sent(LOAD).map(({ page }) => page)).toEqual(['1', '2', '3'])
  await expect(submit(app)).toHaveText('结算(2)')

  const soldOut = app.card('已售罄')
  await soldOut.getByRole('button', { name: '加入购物车' }).tap()
  await expect(app.toast).toHaveText('商品已售罄')
  await soldOut.tap()
  await app.expectTop('/pagesE/goods/goodsDetailed', { toback: 'true', pro_id: String(SAMPLES.soldOut) })
})

test('a short cart asks for no further page by itself', async ({ app, page, server }) => {
  // In a window this tall the end of a short cart is in view from the start, so loading that
  // depends on visibility alone would ask for page 2.
  await page.setViewportSize({ width: 390, height: 4000 })
  await openCart(app, '保温杯')
  await submit(app).tap()
  await app.expectStack(CART, CHECKOUT)
  expect(server.sent(LOAD).map(({ page }) => page)).toEqual(['1'])
})

test('a lost, a refused and a bare answer each leave a way on, and keep what was loaded', async ({ app, server }) => {
  const reconnect = server.cut(LOAD)
  await app.open(`${CART}?title=采购车`, { user: 'demo' })
  await expect(app.top.getByRole('heading', { name: '采购车' })).toBeVisible()
  await expect(app.button('重新加载')).toBeVisible()
  reconnect()

  const refuse = () => server.answer(LOAD, { code: 500, message: '系统繁忙' })
  const recover = refuse()
  await app.button('重新加载').tap()
  await expect(app.top.getByText('系统繁忙')).toBeVisible()
  recover()
  await app.button('重新加载').tap()
  await mark(app, '保温杯').tap()

  await app.go('/pagesB/integral/guide')
  // The refusal is set while the cart is covered and meets the reload on return. A toast reports
  // it, and the loaded lines and their selection stay.
  refuse()
  await app.back()
  await expect(app.toast).toHaveText('系统繁忙')
  await expect(submit(app)).toHaveText('结算(2)')

  await app.go('/pagesB/integral/guide')
  // A successful code without `data` counts as an empty cart, so the button that leads to the home
  // tab appears.
  server.answer(LOAD, { code: 200 })
  await app.back()
  await app.button('去逛逛').tap()
  await app.expectStack('/pages/tabBar/home')
})

test('an empty text for `data` is an empty cart', async ({ app, server }) => {
  // Nothing was loaded before, so the page has no earlier lines to fall back on.
  server.answer(LOAD, { code: 200, data: '' })
  await app.open(CART, { user: 'demo' })
  await expect(app.top.getByText('购物车是空的')).toBeVisible()
})
