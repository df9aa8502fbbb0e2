/*
 * Exercises the personal centre in a browser against a simulated shop server, for visitors,
 * members, staff and expired sign-ins. The tests open the page through `app`, optionally with a
 * user and preset client storage, and steer the replies through `server`. They then compare the
 * screen, the page stack, the stored keys and the recorded requests. Order matters: a reply is
 * held, replaced or cut before the navigation or tap that triggers its request, and the function
 * returned by holding or cutting lets traffic through again.
 */
import type { PluginSwitches, UserIndex } from '@/api/account'
import { expect, test } from '../harness'
import { signIn } from '../harness/signIn'

const MY = '/pages/tabBar/my'
const LOGIN = '/pagesE/login/login'
const INDEX = 'app/user/index'

/**
 * The spread comes after `user`, so the fields in `data` sit beside the default member, while
 * `plugin` goes one level higher. `summary({ xxnum: '100' })` therefore yields `data.data` with
 * both `user` and `xxnum`.
 */
const summary = (data: UserIndex, plugin: PluginSwitches = {}) => ({
  code: 200,
  data: { plugin, data: { user: { user_name: '林知行', mobile: '13800138000' }, ...data } },
})

test('a visitor meets the gate at private entries, and is none any more after signing in', async ({ app, server }) => {
  await app.open(MY)
  await expect(app.button(/访客/)).toContainText('登录/注册')
  await app.button('我的收藏').tap()
  await expect(app.gate).toBeVisible()
  await app.back()

  await app.button('关于我们').tap()
  await expect(app.top.getByText('同禾商会服务有限公司')).toBeVisible()
  await app.back()
  await app.button('登录').tap()
  await app.expectTop(LOGIN, { landing_code: '1' })

  // The summary is held before the sign-in starts, so the page comes back while its reply is still
  // pending. The visitor label must already be gone at that moment; the name may wait for
  // `answer()`.
  const answer = server.hold(INDEX)
  await signIn(app)
  await app.expectTop(MY)
  await expect(app.top.getByText('访客')).toBeHidden()
  answer()
  await expect(app.top.getByText('林知行')).toBeVisible()
})

test('a member is never greeted as a visitor, and each entry opens its page once', async ({ app, server }) => {
  const answer = server.hold(INDEX)
  // The stored phone differs from the account's on purpose: once the held summary is released,
  // 13900000000 must have been overwritten by 13800138000.
  await app.open(MY, { user: 'demo', storage: { user_phone: '13900000000' } })
  await expect(app.top.getByText('我的订单')).toBeVisible()
  await expect(app.top.getByText('访客')).toBeHidden()
  answer()
  await expect(app.button(/积分/)).toContainText('2860')
  expect(await app.stored()).toMatchObject({ user_phone: '13800138000' })

  for (const [name, route, query] of [
    [/待收货/, '/pagesE/order/myOrder', { status: '3' }],
    [/积分/, '/pagesE/my/myScore', { signPlugin: '1' }],
    ['收货地址', '/pagesE/address/receivingAddress', { state_manage: '2' }],
    [/退款\/售后/, '/pagesA/afterSale/afterSale', {}],
  ] as const) {
    // A double tap followed by a check of the full stack catches a page that was pushed twice,
    // which looking at the top page alone would miss. Going back restores the starting point for
    // the next entry.
    await app.doubleTap(app.button(name))
    await app.expectTop(route, query)
    await app.expectStack(MY, route)
    await app.back()
  }
})

test('badges cap messages only, and plug-ins that are off show nothing', async ({ app, server }) => {
  // Counts arrive as strings as well as numbers. The message count '100' becomes 99+, 150 stays as
  // it is, and '0' yields no badge, which leaves exactly three.
  server.answer(INDEX, summary({ xxnum: '100', dfk_num: 150, dfh_num: '0', th: 2 }, { coupon: 0, MS: 0, FX: '1' }))
  await app.open(MY, { user: 'demo' })
  await expect(app.top.locator('.van-badge')).toHaveText(['99+', '150', '2'])
  // The pattern would match four entries, so a list with a single text also proves that the other
  // three are absent.
  await expect(app.button(/优惠券|我的秒杀|我的兑换|分销中心/)).toHaveText(['分销中心'])
  await app.button(/积分/).tap()
  await app.expectTop('/pagesE/my/myScore', { signPlugin: '0' })
})

// The first answer has a good code but no data; the second has full data, but its later `code` key
// replaces the 200 from `summary`. Neither half is enough on its own to show a member.
for (const answer of [{ code: 200 }, { ...summary({}), code: 109 }]) {
  test(`an answer with code ${answer.code} and no usable summary shows a visitor`, async ({ app, server }) => {
    server.answer(INDEX, answer)
    await app.open(MY, { user: 'demo' })
    await expect(app.button(/访客/)).toBeVisible()
    await expect(app.button('登录')).toBeVisible()
  })
}

test('without a connection the first load can be repeated, and a later one changes nothing', async ({
  app,
  server,
}) => {
  // Cut without naming an operation, so the first load fails as a whole; further down only the
  // summary request is cut, after the page already has its data.
  const reconnect = server.cut()
  await app.open(MY, { user: 'demo' })
  await expect(app.button('重新加载')).toBeVisible()
  reconnect()
  await app.button('重新加载').tap()
  await expect(app.top.getByText('林知行')).toBeVisible()
  await expect(app.button('购物车')).toBeVisible()

  await app.button('关于我们').tap()
  await app.expectTop('/pagesE/my/aboutMe')
  server.cut(INDEX)
  // The listener is registered before going back, since the failure could otherwise happen
  // unobserved. Awaiting it afterwards makes sure that the name is checked after the refresh has
  // failed, not while it is still under way.
  const lost = app.page.waitForEvent('requestfailed')
  await app.back()
  await lost
  await expect(app.top.getByText('林知行')).toBeVisible()
})

test('a member without a phone is led to bind one', async ({ app, server }) => {
  await app.open(MY, { user: 'nophone' })
  await expect(app.button('关联手机号')).toBeVisible()
  await app.button('我的资料').tap()
  await app.expectTop('/pagesB/setUp/bindPhone')
  // The staff lookup is made by mobile number, as the next test shows, so without a number it must
  // not be sent at all.
  expect(server.sent('wx.staff.mobile')).toEqual([])
})

test('staff see their business card until they sign out', async ({ app, server }) => {
  await app.open(MY, { user: 'guchangchuan' })
  const card = app.top.getByRole('article', { name: '名片' })
  await expect(card).toContainText(/顾长川.*秘书长.*理事.*同禾商会.*13800138006/)
  expect(server.sent('wx.staff.mobile')).toEqual([{ api: 'wx.staff.mobile', mobile: '13800138006' }])

  await app.button('退出登录').tap()
  await expect(app.dialog).toContainText('确定退出登录吗？')
  // This tap lands in the corner, outside the dialog. Dismissing it that way must count as a
  // refusal, so the token is still stored afterwards.
  await app.page.touchscreen.tap(20, 20)
  await expect(app.dialog).toBeHidden()
  expect(await app.stored()).toHaveProperty('access_id')

  await app.button('退出登录').tap()
  await app.answer('确认')
  await app.expectTop(LOGIN, { landing_code: '1' })
  await app.back()
  await expect(app.button(/访客/)).toBeVisible()
  await expect(card).toBeHidden()
  // Index 1 is the second summary request, sent after the return from the login page, and it has
  // to carry an empty token. Polling allows for the request going out later than the screen
  // changes.
  await expect.poll(() => server.sent(INDEX)[1]).toMatchObject({ access_id: '' })
  // Signing out here happens on the client alone, unlike on the settings page, which does call
  // this operation.
  expect(server.sent('app/login/quit')).toEqual([])
})

test('an expired sign-in opens the gate and leaves the entries working', async ({ app, server }) => {
  await app.open(MY, { user: 'demo' })
  await expect(app.top.getByText('林知行')).toBeVisible()
  server.expireSessions()
  await app.button('我的资料').tap()
  await app.gate.getByRole('button', { name: '关闭' }).tap()
  // The second tap has to meet the page in its visitor state, so the label is awaited first. The
  // gate must then open again, which shows that closing it did not leave the entry dead.
  await app.top.getByText('访客').waitFor()
  await app.button('我的资料').tap()
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await app.expectTop(LOGIN)

  await app.signIn('demo')
  await app.back()
  await app.button('我的资料').tap()
  await app.expectTop('/pagesE/my/myInfo')
})

test('whoever comes back after a long time finds all entries behind the popup', async ({ app }) => {
  await app.open(MY, { storage: { access_id: 'expired' } })
  await app.gate.waitFor()
  await expect(app.top.getByText('分销中心')).toBeVisible()
})

test('a freshly bound number is synchronised, and forgotten ten seconds later', async ({ app, server, page }) => {
  // The fake clock has to be in place before the page loads, so that the page's ten-second timer
  // is created on it and `fastForward` can fire it without a real wait.
  await page.clock.install()
  server.answer(INDEX, summary({ synchronize_type: 1 }))
  await app.open(MY, { user: 'demo', storage: { phoneNumbers: '13800138000' } })
  await expect(app.dialog).toContainText('已同步13800138000的 账号信息')
  expect(server.sent(INDEX)[0]).toMatchObject({ mobile: '13800138000' })
  await page.clock.fastForward(10_000)
  expect(await app.stored()).not.toHaveProperty('phoneNumbers')
})

test('leaving forgets the mark of a shared link, unless a shared group is on its way', async ({ app }) => {
  for (const pages of ['', 'groupDetailed']) {
    await app.open(MY, { storage: { isfx: true, pages } })
    await app.button('购物车').tap()
    await app.expectStack('/pages/tabBar/shoppingCart')
    // `in` asks whether the key exists, so a mark that was merely set to false would still count
    // as kept. With 'groupDetailed' the expected result is true.
    expect('isfx' in (await app.stored())).toBe(!!pages)
  }
})

test('about us: four tags at most, a clean introduction at full width, and no row without an e-mail', async ({
  app,
  server,
}) => {
  // The picture brings a fixed width of 9px and an inline handler that would write to the console
  // if it ran. A rendered width above 340 shows that the page's own sizing wins.
  const aboutus = `<IMG src="${server.shop.mall.logo}" style="width:9px" onload="console.error('ran')">`
  const data = { aboutus, customerModel: { serviceType: '甲,乙,丙,丁,戊' } }
  // Anybody may read it, also whose sign-in has expired.
  server.intercept('app/user/about_us', ({ fields }) => (fields.access_id ? { code: 203 } : { code: 200, data }))
  // Opened as a signed-in user on purpose: the rule above answers 203 to a request with a token,
  // so the data arrives only if the page leaves the token out.
  await app.open('/pagesE/my/aboutMe', { user: 'demo' })
  await expect(app.top.locator('.van-tag')).toHaveText(['甲', '乙', '丙', '丁'])
  await expect(app.top.getByText(/联系(电话|邮箱|地址)/)).toHaveText(['联系电话', '联系地址'])
  expect((await app.top.locator('.rich-text img').boundingBox())!.width).toBeGreaterThan(340)
})
