/*
 * Drives the product page through a real browser against a gateway whose answers the tests can
 * shape. The usual path is to open a URL, as the demo account or as a visitor, pick a variant in
 * the sheet by way of `choose`, and then compare what the page shows with what the gateway
 * received. Calls such as `hold`, `cut` and `answer` on the server change its behaviour and give
 * back a function that ends the change. They have to come before the step whose request they
 * should catch. Goods changed in `server.shop` reach the page with its next load.
 */
import { readFile } from 'node:fs/promises'
import { expect, SAMPLES, test, type App } from '../harness'

const GOODS = '/pagesE/goods/goodsDetailed'
const CHECKOUT = '/pagesE/pay/orderDetailsr'
const DETAIL = 'app/product/index'
const ADD = 'app/product/add_cart'
const LIMIT = 'app.order.checkGoodsLimit'
const BUY = 'app/product/immediately_cart'
const DEMO = { user: 'demo' }
/**
 * The tests append `brStatus` themselves. One of them swaps the product by replacing the text
 * `pro_id=1&attr_id=102`, so these two must stay side by side in this order; otherwise the
 * replacement would silently do nothing.
 */
const BARGAIN = `${GOODS}?bargain=true&isbegin=1&pro_id=1&attr_id=102&order_no=KJ7&bargain_id=9&leftTime=600`

/**
 * Opens the sheet with a button of the page, taps the named options or quantity steps in order,
 * and confirms. Whatever was picked before stays picked, so a later call names just what changes:
 * after 晨雾白, a call with 500ml completes the pair. It waits for the sheet to close but not for any
 * request, which lets a test act while the answer is still held.
 */
async function choose(app: App, button: string, ...taps: string[]) {
  await app.button(button).tap()
  for (const name of taps) await app.skuSheet.getByRole('button', { name, exact: true }).tap()
  await app.skuSheet.getByRole('button', { name: '确认' }).tap()
  await expect(app.skuSheet).toBeHidden()
}

test('shows the product that a shared link names, and leads to service, reviews and store', async ({ app, server }) => {
  // Held before the page opens; otherwise the details could arrive before the progress bar is
  // looked for.
  const release = server.hold(DETAIL)
  await app.open(`${GOODS}?pro_id=4&productId=1&fatherId=user1004`)
  await expect(app.top.getByRole('progressbar')).toBeVisible()
  release()

  await expect(app.top.getByRole('heading', { name: /商务保温杯/ })).toBeVisible()
  await expect(app.top.getByText(/^￥168.00\s*起$/)).toBeVisible()
  await expect(app.cards).toHaveText([/给客户定制了六十只/])
  // `open` clears the storage first, so this value can only have come with the link.
  expect((await app.stored()).fatherId).toBe('user1004')
  await app.drag([320, 200], [60, 200])
  await expect(app.top.getByText('2/5')).toBeVisible()

  await app.button('客服').tap()
  await expect(app.dialog).toContainText('/pages/tabBar/home?isKF=1')
  await app.back()

  await app.button('用户评价（4）').tap()
  // The link carries both `pro_id=4` and `productId=1`. The reviews open for 1, so `productId`
  // takes precedence.
  await app.expectTop('/pagesE/evaluate/evaluate', { pid: '1' })
  await app.back()
  await app.button('进店逛逛').tap()
  await app.expectTop('/pagesD/enterprise/enterprise-detail', { id: '4' })
})

test('a lost load can be repeated, an empty one stands, and a refused one leads home', async ({ app, server }) => {
  const reconnect = server.cut(DETAIL)
  await app.open(`${GOODS}?pro_id=4`)
  await expect(app.button('重新加载')).toBeVisible()
  reconnect()
  const answerAsUsual = server.answer(DETAIL, { code: 200, data: {} })
  await app.button('重新加载').tap()
  await expect(app.top.getByText('暂无商品信息')).toBeVisible()
  // A product with a name and nothing else, neither price nor stock. The page has to treat it as
  // withdrawn and must not print the gaps as `undefined` or `NaN`.
  const endBareAnswer = server.answer(DETAIL, { code: 200, data: { pro: { name: '只有名字' } } })
  await app.button('重新加载').tap()
  await app.button('立即购买').tap()
  await expect(app.toast).toHaveText('该商品下架！')
  await expect(app.top).not.toContainText(/undefined|NaN/)
  // The bare answer lies over the empty one, so they are ended in reverse order. Both must be gone
  // before product 999 is opened, because the refusal has to come from the gateway itself.
  endBareAnswer()

  answerAsUsual()
  await app.open(`${GOODS}?pro_id=999`)
  await expect(app.toast).toHaveText('商品不存在')
  await app.expectStack('/pages/tabBar/home')
})

test("plays the video, and runs nothing of the merchant's description", async ({ app, server, page }) => {
  const goods = server.shop.goods.find(({ id }) => id === SAMPLES.video)!
  // Set before opening, since the page reads the description when it loads. The plain paragraph
  // must survive while the script and the `onerror` attribute disappear from the document.
  goods.description = `<p>手工壶</p><img src="x" onerror="document.title='ran'"><script>document.title='ran'</script>`
  await app.open(`${GOODS}?pro_id=${goods.id}`)
  await expect(app.top.getByText('手工壶', { exact: true })).toBeVisible()
  await expect(app.top.locator('[onerror], script')).toHaveCount(0)

  await app.button('播放视频').tap()
  // A player that is merely present would not do: `paused` is false only once playback has been
  // started. Going back then closes the player and leaves the product page open.
  await expect(page.locator('video')).toHaveJSProperty('paused', false)
  await app.back()
  await expect(page.locator('video')).toHaveCount(0)
  await app.expectStack(GOODS)
})

test('a visitor fills the cart; a refused choice can be changed, and a lost one goes out again', async ({
  app,
  server,
}) => {
  await app.open(`${GOODS}?pro_id=${SAMPLES.manySkus}`)
  // The size is still missing, so nothing is sent. The colour stays chosen for the next attempt.
  await choose(app, '加入购物车', '晨雾白')
  await expect(app.toast).toHaveText('请选择完整的商品规格！')

  const accept = server.answer(ADD, { code: 109, message: '请稍后再试' })
  // Raises the quantity from 1 to 2. The refusal keeps it there, which is why 减少 in the next
  // attempt leads to 1.
  await choose(app, '加入购物车', '500ml', '增加')
  await expect(app.toast).toHaveText('请稍后再试')
  accept()
  const reconnect = server.cut(ADD)
  await choose(app, '加入购物车', '减少')
  await expect(app.toast).toHaveText(/网络/)
  reconnect()
  // After a lost request the same button sends the kept choice again without opening the sheet,
  // and two quick taps must still make one request.
  await app.doubleTap(app.button('加入购物车'))
  await expect(app.toast).toHaveText('添加成功，在购物车等您哦~')
  const line = { pro_id: '1', attribute_id: '105', type: 'addcart' }
  // The array has to match in length too: one refused, one lost and one accepted request. The
  // incomplete choice and the second of the two quick taps have left no entry.
  expect(server.sent(ADD)).toMatchObject([
    { ...line, num: '2' },
    { ...line, num: '1' },
    { ...line, num: '1' },
  ])

  await app.button(/^1\s*购物车$/).tap()
  await app.expectStack('/pages/tabBar/shoppingCart')
})

test('buys once, and starts afresh on the way back', async ({ app, server }) => {
  await app.open(`${GOODS}?pro_id=${SAMPLES.manySkus}`, DEMO)
  // Keeps the first purchase waiting at the limit check, so that the second tap falls in the
  // middle of it.
  const release = server.hold(LIMIT)
  await choose(app, '立即购买', '曜石黑', '750ml')
  await app.button('立即购买').tap()
  release()

  // Compared as exact text, so the order of the parts and the types count: `pid` is a string,
  // while `cid` and `num` are numbers. Variant 108 is 曜石黑 with 750ml.
  const product = '[{"pid":"1"},{"cid":108},{"num":1},{}]'
  await app.expectStack(GOODS, CHECKOUT)
  expect(app.query()).toEqual({ product, isDistribution: 'false', canshu: 'true', returnR: '0', commodity_type: '0' })
  expect([...server.sent(LIMIT), ...server.sent(BUY)]).toMatchObject([{ product }, { product }])

  // Renamed while the checkout covers the page. The new heading after going back proves that the
  // product was loaded again, and with that load the earlier choice is dropped.
  server.shop.goods[0]!.title = '改了名的保温杯'
  await app.back()
  await expect(app.top.getByRole('heading', { name: '改了名的保温杯' })).toBeVisible()
  await app.button('立即购买').tap()
  await expect(app.skuSheet).toBeVisible()
  const chosen = app.skuSheet.getByRole('button', { pressed: true })
  await expect(chosen).toHaveCount(0)

  // Once lost, the choice is shown again before anything is done with it.
  const reconnect = server.cut(BUY)
  // The sheet is already open here, so `choose`, which starts by tapping a button of the page,
  // cannot be used.
  for (const name of ['曜石黑', '750ml', '确认']) await app.skuSheet.getByRole('button', { name, exact: true }).tap()
  await expect(app.toast).toHaveText(/网络/)
  reconnect()
  await app.button('加入购物车').tap()
  await expect(chosen).toHaveText(['曜石黑', '750ml'])
})

test('a purchase stops at the limit, and at stock that has gone meanwhile', async ({ app, server }) => {
  await app.open(`${GOODS}?pro_id=${SAMPLES.purchaseLimit}`, DEMO)
  // Two steps up from 1 make the 3 that the dialog names. The limit check ends the attempt before
  // any purchase request goes out.
  await choose(app, '立即购买', '2021年', '增加', '增加')
  const dialog = app.top.getByRole('dialog').filter({ hasText: '已达购买上限' })
  await expect(dialog).toContainText('本次买3件')
  expect(server.sent(BUY)).toEqual([])
  await dialog.getByRole('button').tap()

  // Changed behind the page's back, which still believes in the old stock. Going down from 3 to 2
  // gets past the limit dialog, so the answer is now about stock.
  server.shop.goods.find(({ id }) => id === SAMPLES.purchaseLimit)!.skus[0].stock = 0
  await choose(app, '立即购买', '减少')
  await expect(app.toast).toHaveText('库存不足')
  await expect(app.top.getByText('商品已经卖完啦~')).toBeVisible()
  await expect(app.button('立即购买')).toBeDisabled()
  await app.expectStack(GOODS)
})

test('a refused purchase shows what is left, and keeps choice and quantity where there is stock', async ({
  app,
  server,
}) => {
  const sku = server.shop.goods[0]!.skus.find(({ id }) => id === 105)!
  const chosen = app.skuSheet.getByRole('button', { pressed: true })
  await app.open(`${GOODS}?pro_id=${SAMPLES.manySkus}`, DEMO)
  // Waits until the page has loaded with the old stock. If the stock fell to 2 earlier, the page
  // would know it and the refusal might not come about.
  await expect(app.button('加入购物车')).toBeEnabled()
  sku.stock = 2
  // Asks for 3 where 2 are left. After the refusal the sheet shows the quantity lowered to 2, with
  // the choice intact.
  await choose(app, '加入购物车', '晨雾白', '500ml', '增加', '增加')
  await expect(app.toast).toHaveText('库存不足')
  await app.button('立即购买').tap()
  await expect(app.skuSheet.getByRole('textbox')).toHaveValue('2')
  await expect(chosen).toHaveText(['晨雾白', '500ml'])

  sku.stock = 0
  // Counted before confirming, so that the refusal can be shown to cause exactly one more load.
  const loads = server.sent(DETAIL).length
  await app.skuSheet.getByRole('button', { name: '确认' }).tap()
  await expect(app.toast).toHaveText('库存不足')
  await expect.poll(() => server.sent(DETAIL).length).toBe(loads + 1)
  await app.button('立即购买').tap()
  await expect(app.skuSheet).toContainText('库存722')
  // Variant 105 has nothing left, so the choice goes as well, and the sheet names a stock with
  // nothing selected.
  await expect(chosen).toHaveCount(0)
})

test('no checkout opens over a page that the buyer has gone on to', async ({ app, server, page }) => {
  await app.open(`${GOODS}?pro_id=${SAMPLES.oneSku}`, DEMO)
  const release = server.hold(BUY)
  await choose(app, '立即购买', '500g')
  await app.go('/pagesE/goods/goods')
  // Listening starts before the release, or the response could pass unnoticed. `finished` then
  // waits for its whole body.
  const answered = page.waitForResponse((response) => !!response.request().postData()?.includes('immediately_cart'))
  release()
  await (await answered).finished()

  // One more step forward makes a late checkout visible: it would stand in the stack among these
  // three pages.
  await app.cards.first().tap()
  await app.expectStack(GOODS, '/pagesE/goods/goods', GOODS)
})

test('a grade that is too low may buy only in activity 5', async ({ app, server }) => {
  // `canbuy` is 0 both times and only `active` differs: 1 ends in the toast, 5 opens the sheet.
  for (const active of [1, 5]) {
    server.answer(DETAIL, { code: 200, data: { active, pro: { status: '2', canbuy: 0 } } })
    await app.open(`${GOODS}?pro_id=4`, DEMO)
    await app.button('立即购买').tap()
    if (active === 5) await expect(app.skuSheet).toBeVisible()
    else await expect(app.toast).toHaveText(/分销等级不满足购买要求/)
  }
})

test('a visitor meets the gate, and a lost token check leaves no button dead', async ({ app, server }) => {
  await app.open(`${GOODS}?pro_id=4`)
  for (const name of ['立即购买', '收藏', '分享']) {
    const reconnect = server.cut('app/login/token')
    await app.button(name).tap()
    await expect(app.toast).toHaveText(/网络开小差/)
    reconnect()
    // The button may still be busy with the failed check, so the click is repeated until the gate
    // shows. It is skipped while the gate is open already, and `dispatchEvent` reaches the button
    // even if something covers it.
    await expect(async () => {
      if (await app.gate.isHidden()) await app.button(name).dispatchEvent('click')
      await expect(app.gate).toBeVisible({ timeout: 1000 })
    }).toPass()
    await app.gate.getByRole('button', { name: '关闭' }).tap()
    await expect(app.gate).toBeHidden()
  }
})

test('the star marks once, however fast the server is, unmarks, and catches up with the server', async ({
  app,
  server,
  page,
}) => {
  await page.clock.install()
  await app.open(`${GOODS}?pro_id=4`, DEMO)
  await expect(app.button('收藏')).toBeVisible()
  // Stops the page's time once the page has loaded. Marking, unmarking and the cart button then
  // follow without a timer running in between, so a lock that is lifted by a delay would block
  // them.
  await page.clock.pauseAt(Date.now() + 600_000)
  await app.button('收藏').tap()
  await expect(app.toast).toHaveText('收藏成功！')
  await app.button('已收藏').tap()
  // The other buttons are free at once.
  await app.button('加入购物车').tap()
  // The sheet is looked for after time runs again, since its opening may need timers or frames.
  await page.clock.resume()
  await expect(app.skuSheet).toBeVisible()
  expect(server.sent('app/login/token')).toHaveLength(1)

  await page.reload()
  const recover = server.loseAnswer('app/addFavorites/removeFavorites')
  await app.button('已收藏').tap()
  await expect(app.toast).toHaveText(/网络/)
  recover()
  // The star may still be busy or out of date after the lost answer, so the tap is retried. The
  // retries must not add requests: exactly two removals, both for collection 7, are expected.
  await expect(async () => {
    await app.button('已收藏').tap({ timeout: 1000 })
    await expect(app.button('收藏')).toBeVisible({ timeout: 1000 })
  }).toPass()
  expect(server.sent('app/addFavorites/removeFavorites')).toMatchObject([{ collection: '7' }, { collection: '7' }])
})

test('claims a coupon from its row', async ({ app }) => {
  await app.open(`${GOODS}?pro_id=1`, DEMO)
  await app.button(/^领券.*满199减30/).tap()
  const ticket = app.card('云桥店铺券')
  await ticket.getByRole('button', { name: '立即领取' }).tap()
  await expect(ticket.getByRole('button', { name: '已领取' })).toBeDisabled()
})

test('shares a card that names the sharer', async ({ app, server }) => {
  await app.open(`${GOODS}?pro_id=1`, DEMO)
  await app.button('分享').tap()
  await app.button('微信').tap()
  await expect(app.dialog).toContainText(`小程序 ${GOODS}?productId=1&isfx=true&fatherId=user1001`)
  // For someone signed in, sharing sends no token check, while a visitor's tap on the same button
  // does.
  expect(server.sent('app/login/token')).toEqual([])
})

test('distribution goods give their poster at once, as one file', async ({ app, server, page }) => {
  await app.open(`${GOODS}?isDistribution=true&pro_id=${SAMPLES.distribution}&fx_id=60`, DEMO)
  // Two taps must still ask for one poster, as the single entry for `app/getcode/share` confirms
  // below.
  await app.doubleTap(app.button('分享赚'))
  await expect(app.top.getByRole('img', { name: '分享海报' })).toHaveJSProperty('naturalWidth', 600)
  // `fx_id` from the URL travels as `id` with type `FX` here, but under its own name with type
  // `fx` in the poster request.
  expect(server.sent(DETAIL)).toMatchObject([{ pro_id: '6', type: 'FX', id: '60' }])
  const path =
    'pages/index/share?pages=goodsDetailed&productId=6&isfx=true&isDistribution=true&fatherId=user1001&fx_id=60'
  expect(server.sent('app/getcode/share')).toMatchObject([{ proId: '6', type: 'fx', fx_id: '60', path }])

  const download = page.waitForEvent('download')
  await app.button('保存图片').tap()
  // The saved poster is SVG text that carries a picture inside itself as a data URL, so it does
  // not depend on a second file.
  expect(await readFile(await (await download).path(), 'utf8')).toContain('href="data:image/svg+xml;base64,')
  await expect(app.button('保存图片')).toBeHidden()
})

test('goods that leave the distribution are sold on as any others, but not because the server is busy', async ({
  app,
  server,
}) => {
  const goods = server.shop.goods.find(({ id }) => id === SAMPLES.distribution)!
  await app.open(`${GOODS}?isDistribution=true&pro_id=${goods.id}&fx_id=60`, DEMO)
  await expect(app.button('分享赚')).toBeVisible()
  // Fails just the loads that carry a `type`, as the distribution load does; a plain load gets its
  // usual answer. The page must not take the plain product for a sign that the distribution has
  // ended.
  const recover = server.intercept(DETAIL, ({ fields }, usual) =>
    fields.type ? { code: 500, message: '忙' } : usual(),
  )
  await app.go('/pagesB/integral/guide')
  await app.back()
  // One load on opening and two more on coming back.
  await expect.poll(() => server.sent(DETAIL).length).toBe(3)
  await expect(app.button('分享赚')).toBeVisible()
  recover()

  // From here on the gateway refuses the product as distribution goods. The first purchase fails
  // and turns the page into an ordinary one, and the same choice then reaches the checkout with
  // `isDistribution` false.
  delete goods.commission
  await choose(app, '立即购买', '单瓶')
  await expect(app.toast).toHaveText('分销商品不存在')
  await app.expectStack(GOODS)
  await expect(app.button('加入购物车')).toBeVisible()
  await choose(app, '立即购买', '单瓶')
  await app.expectTop(CHECKOUT, { isDistribution: 'false' })
  await expect(app.button('立即支付')).toBeVisible()

  // A list or a poster may be older still.
  await app.open(`${GOODS}?isDistribution=true&pro_id=${goods.id}&fx_id=60`)
  await expect(app.button('加入购物车')).toBeVisible()
})

test('hands a bargain over in the codes of the bargain page', async ({ app }) => {
  // The two pages number the states differently: 4 on arrival is handed on as 0, and 0 is handed
  // on as 1.
  for (const [brStatus, button, code] of [
    ['4', '立即砍价', '0'],
    ['0', '继续砍价', '1'],
  ] as const) {
    await app.open(`${BARGAIN}&brStatus=${brStatus}`, DEMO)
    await expect(app.top.getByText(/^￥94.00\s*起\s*￥188.00$/)).toBeVisible()
    await expect(app.cards).toHaveCount(4)
    await app.button(button).tap()
    await app.expectStack('/pagesA/bargain/bargainIng')
    // An exact match: `pro_id` is renamed to `proId`, and `bargain`, `isbegin` and `leftTime` stay
    // behind.
    expect(app.query()).toEqual({ proId: '1', attr_id: '102', order_no: 'KJ7', brStatus: code, bargain_id: '9' })
  }
})

test('no bargain starts without stock, for a visitor, or with a token that the server refuses', async ({
  app,
  server,
}) => {
  await app.open(`${BARGAIN.replace('pro_id=1&attr_id=102', 'pro_id=25&attr_id=2501')}&brStatus=4`, DEMO)
  await app.button('立即砍价').tap()
  await expect(app.toast).toHaveText('库存不足，无法参与砍价！')

  for (const user of [undefined, 'demo']) {
    await app.open(`${BARGAIN}&brStatus=4`, { user })
    // Has to follow `open`, which creates the session. The demo user's page then still holds a
    // token, but one that the gateway no longer accepts.
    server.expireSessions()
    await app.button('立即砍价').tap()
    await expect(app.gate).toBeVisible()
    await app.expectStack(GOODS)
  }
})
