/*
 * Signs one user out, or lets the session expire on the server, and checks what the next user
 * finds. The tests compare three things: the stack of pages, the values the browser has stored,
 * and the requests the server received, with access_id telling one session from another. What
 * could carry over is put in place while demo is still signed in: a held answer, pages further
 * down, a second tab or a stored address.
 */
import { expect, test } from '../harness'
import { signIn } from '../harness/signIn'

const GOODS = '/pagesE/goods/goodsDetailed'
const LOGIN = '/pagesE/login/login'
const MY = '/pages/tabBar/my'
const SETTINGS = '/pagesB/setUp/setUp'
const STORE = '/pagesA/store/store'

test('an answer that comes after the sign-out brings nobody back, and the next user pays with his own', async ({
  app,
  server,
}) => {
  await app.open(MY, { user: 'demo' })
  await app.button('退出登录').waitFor()
  const release = server.hold('app/product/index')
  await app.go(`${GOODS}?pro_id=1`)
  // Without this wait the sign-out could come before the request, and no answer to demo would be
  // left to arrive late.
  await expect.poll(() => server.sent('app/product/index')).toHaveLength(1)
  await app.back()
  await app.button('退出登录').tap()
  await app.answer('确认')
  await signIn(app, 'merchant')
  await app.expectStack(MY)
  const { access_id } = await app.stored()

  await app.receiveLate(release, /product/)
  await app.go(`${GOODS}?pro_id=1`)
  await app.button('立即购买').waitFor()
  expect(server.sent('app/product/index').pop()).toMatchObject({ access_id })
  expect(await app.stored()).toMatchObject({ access_id, user_id: server.user('merchant').userId })
})

// The store page was demo's, so demo gets it back above the personal page, while merchant finds
// the personal page alone.
for (const [who, stack, closesFirst = ''] of [
  ['demo', [MY, STORE]],
  ['merchant', [MY]],
  ['merchant', [MY], ', also after closing the popup'],
] as const) {
  test(`after an expiry ${who} lands on ${stack[stack.length - 1]}${closesFirst}`, async ({ app, server }) => {
    await app.open(MY, { user: 'demo' })
    await app.button('退出登录').waitFor()
    await app.go(`${STORE}?shop_id=2`)
    await app.button('收藏店铺').waitFor()
    server.expireSessions()
    await app.button('收藏店铺').tap()
    // The suffix of the title is also the switch: the third case closes the gate, and a second tap
    // has to bring it up again.
    if (closesFirst) {
      await app.gate.getByRole('button', { name: '关闭' }).tap()
      await app.button('收藏店铺').tap()
    }
    await app.gate.getByRole('button', { name: '立即登录' }).tap()
    await signIn(app, who)
    await app.expectStack(...stack)
  })
}

// The first entry is the page of the sign-out, the rest the stack expected after it, bottom first.
// The visited myInfo and shopping cart appear in neither stack.
for (const [at, ...stack] of [
  [SETTINGS, MY, LOGIN],
  [MY, MY, MY, LOGIN],
] as const) {
  test(`a sign-out on ${at} leaves nothing of the user below, also without a connection`, async ({ app, server }) => {
    await app.open(MY, { user: 'demo' })
    await app.top.getByText('林知行').waitFor()
    await app.go('/pagesE/my/myInfo')
    await app.go('/pages/tabBar/shoppingCart')
    await app.go(at)
    await app.button('退出登录').tap()
    if (at === MY) await app.answer('确认')
    await app.expectStack(...stack)
    // Cut just before going back, so the page below has to show the visitor without asking the
    // server.
    server.cut()
    await app.back()
    await app.top.getByText('访客').waitFor()
  })
}

test('a link that was opened after the expiry still binds to its sharer', async ({ app, server }) => {
  await app.open(MY, { user: 'demo' })
  await app.button('退出登录').waitFor()
  server.expireSessions()
  await app.go(`${GOODS}?productId=1&isfx=true&fatherId=user1004`)
  // The sharer's id has to outlast a dismissed gate: fatherId from the link is sent as pid after
  // the later sign-in.
  await app.gate.getByRole('button', { name: '关闭' }).tap()
  await app.button('立即购买').tap()
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app)
  await app.expectTop(GOODS)
  const { access_id } = await app.stored()
  expect(server.sent('app/login/chang_pid').pop()).toMatchObject({ access_id, pid: 'user1004' })
})

for (const [who, at] of [
  ['demo', GOODS],
  ['merchant', '/pages/tabBar/home'],
] as const) {
  test(`after a sign-out in another tab nothing goes on as its user, and ${who} then finds ${at}`, async ({
    app,
    server,
  }) => {
    // Changes one field of the usual login answer: sellOrderNum becomes 2, the number in the title
    // of the dialog expected at the end.
    server.intercept('app/login/login', async (_request, usual) => {
      const { data, ...answer } = Object(await usual())
      return { ...answer, data: { ...data, sellOrderNum: 2 } }
    })
    await app.open(MY, { user: 'demo' })
    const tab = await app.openTab(`${GOODS}?pro_id=1`)
    await tab.button('立即购买').waitFor()
    await app.button('退出登录').tap()
    await app.answer('确认')
    await app.expectTop(LOGIN)
    await tab.button('收藏').tap()
    await tab.gate.waitFor()
    expect(await tab.stored()).not.toHaveProperty('tolvaneAccessId')

    // The sign-in happens in the first tab; the second has to follow without being touched.
    await signIn(app, who)
    await tab.expectStack(at)
    await expect(tab.gate).toBeHidden()
    expect((await tab.stored()).access_id).toBe((await app.stored()).access_id)
    // Of unpaid orders the user reads where they have signed in.
    await app.go('/pages/tabBar/home')
    await expect(app.top.getByRole('dialog', { name: '你有2笔待付款订单' })).toBeVisible()
  })
}

for (const [visit, place] of [
  ['a tab that the browser had dropped', 'another tab'],
  ['an earlier visit', 'the same tab'],
] as const) {
  test(`${visit} gives nothing that one user left there to the next, who signs in in ${place}`, async ({
    app,
    page,
    server,
  }) => {
    await app.open(MY, { user: 'demo', storage: { chooseAddress: 7 } })
    await app.button('退出登录').waitFor()
    await app.go('/pagesB/myWallet/bankCardDetail?bankName=钱塘银行&cardNum=2618')
    const isHere = place === 'the same tab'
    const tab = isHere ? app : await app.openTab(MY)
    await page.goto(server.origin + (isHere ? `/?again#${MY}` : server.shop.mall.logo))
    await tab.button('退出登录').tap()
    await tab.answer('确认')
    await signIn(tab, 'merchant')
    await tab.expectTop(MY)
    const loaded = page.waitForEvent('load')
    // Leaves the current document by stepping back past its own entries: step 2 gives go(-3), and
    // a document without a step, such as the logo, gives go(-1). The wait for the load starts
    // beforehand, or a quick load could be missed.
    await page.evaluate(() => history.go(-(history.state?.step ?? 0) - 1))
    await loaded
    await app.expectStack('/pages/tabBar/home')
    expect(await app.stored()).not.toHaveProperty('chooseAddress')
  })
}
