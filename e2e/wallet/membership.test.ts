/*
 * Browser tests of buying, renewing and upgrading a membership, between the centre that shows the
 * current grade and the purchase page that sells one. A purchase sends an order with the price on
 * screen and is then paid by wallet or through a payment sheet. The tests change prices,
 * memberships and payment results while this is under way, and check that the page neither charges
 * twice nor takes an unclear result for a success. The recorded orders serve as proof, as refused
 * ones are listed there too.
 */
import { DAY, expect, MINUTE, test, type App } from '../harness'
import { keypad, typePassword } from '../harness/paying'

const PURCHASE = '/pagesA/vip/vip'
const CENTRE = '/pagesA/vipClub/vipClub'
const ORDER = 'app/recharge/grade_order'

/**
 * The data parameter is JSON in URL encoding. Its `tui_id` has to turn up again in the order made
 * from this link.
 */
const LINK = `${PURCHASE}?data=${encodeURIComponent('{"isfx":1,"tui_id":"user1012"}')}`

/**
 * Matches the whole name, so that a region whose name merely contains the grade is not picked up.
 */
const card = (app: App, grade: string) => app.top.getByRole('region', { name: grade, exact: true })

/** Whichever card the swiper has turned to meanwhile. */
const choose = (app: App, grade: string) => card(app, grade).getByRole('button').dispatchEvent('click')

test("a member's link sells the grade on screen from the wallet, once", async ({ app, server }) => {
  const { balance } = server.user()
  await app.open(LINK, { user: 'demo', storage: { edit_flag: 3 } })
  // A second tab follows a link with a different id, and an `edit_flag` of 3 was left in storage.
  // The order from the first tab must still carry its own user1012 and the flag 1 of a new
  // purchase.
  await app.openTab(LINK.replace('user1012', 'user1004'))
  await choose(app, '黑钻会员')
  await expect(app.top.getByRole('radio')).toHaveText([/季卡黑钻会员.*268/, /年卡黑钻会员.*888/])
  await expect(app.radio('季卡')).toBeChecked()
  await expect(app.top.locator('.van-swipe__indicators')).toBeHidden()
  await app.button('立即开通').tap()
  await app.button('确认').tap()
  await typePassword(app, '111111')
  await expect(app.toast).toHaveText('支付密码错误')

  // Keeps the order unanswered while another grade is tapped. The swiper must stay locked until
  // then, or the page could show one grade while another is being paid for.
  const release = server.hold(ORDER)
  await typePassword(app, '123456')
  await expect(keypad(app)).toBeHidden()
  await choose(app, '白银会员')
  await expect(app.top.locator('.van-swipe__indicators')).toBeHidden()
  release()
  await app.expectStack(PURCHASE, CENTRE)
  await expect(app.top).toContainText(/黑钻会员有效期至\d{4}-\d\d-\d\d\s*立即续费.*8\.0折/s)
  // Sent twice with the same content: once with the wrong password and once with the right one.
  // The balance falls by 268 yuan, or 26,800 cents, a single time.
  const order = { id: '4', method: '2', total: '268', flag: '1', type: 'wallet_pay', tui_id: 'user1012' }
  expect(server.sent(ORDER)).toMatchObject([order, order])
  expect(server.user().balance).toBe(balance - 26_800)
  expect(await app.stored()).not.toHaveProperty('tui_id')

  const { length } = server.sent('app/recharge/grade')
  await app.back()
  await expect.poll(() => server.sent('app/recharge/grade')).toHaveLength(length + 1)
  // Tap and check are repeated together, as a tap made before the page knows of the new membership
  // would not bring up this notice.
  await expect(async () => {
    await choose(app, '白银会员')
    await expect(app.toast).toHaveText('您已经是会员了', { timeout: 500 })
  }).toPass()
})

test('a member renews and upgrades through a sheet, and is told each refusal', async ({ app, server }) => {
  const member = server.user('member')
  const { until } = member.membership!
  await app.open(CENTRE, { user: 'member' })
  await app.button('立即续费').tap()
  await expect(app.top.locator('.van-swipe-item')).toHaveText([/黄金会员/])
  await app.button('续费').tap()
  await app.radio('年卡').tap()
  await app.button('立即续费').tap()
  await app.radio('支付宝支付').tap()

  // The first refusal hits the creation of the order, the second the payment after it. The two
  // answers carry their text under different names, `msg` and `message`, and either has to reach
  // the screen.
  for (const [operation, refusal] of [
    [ORDER, { code: 109, msg: '暂停续费' }],
    ['app/pay/', { code: 500, message: '支付未开通' }],
  ] as const) {
    const restore = server.answer(operation, refusal)
    await app.button('确认').tap()
    await expect(app.toast).toHaveText('msg' in refusal ? refusal.msg : refusal.message)
    await expect(app.dialog).toBeHidden()
    restore()
  }
  // The payment is still unanswered when the member goes back. The count of 2 includes the refused
  // payment before it. Its late answer must not open a payment dialog that nobody is waiting for.
  const release = server.hold('app/pay/')
  await app.button('确认').tap()
  await expect.poll(() => server.sent('app/pay/').length).toBe(2)
  await app.back()
  await app.receiveLate(release, /m=pay|action=pay/)
  await expect(app.dialog).toBeHidden()

  await app.button('续费').tap()
  await app.button('立即续费').tap()
  await app.doubleTap(app.button('确认'))
  await app.answerPayment()
  await app.expectStack(CENTRE, CENTRE)
  // Four rounds of confirming made only two order requests: the one refused and the one created
  // next, which the later payments go on using.
  expect(server.sent(ORDER)).toMatchObject(
    Array(2).fill({ id: '2', method: '3', total: '238', flag: '2', type: 'alipay' }),
  )
  // The year is added to the old end date, so no remaining days are lost, and the double tap must
  // not add a second one.
  expect(member.membership).toEqual({ gradeId: 2, until: until + 365 * DAY })
  expect(await app.stored()).not.toHaveProperty('edit_flag')

  server.shop.mall.payment.wallet_pay = 0
  await app.button('升级').tap()
  // The order of these outcomes matters. Only the second leaves open whether money has moved, so
  // just the third round meets the question that 继续支付 answers. All three rounds share one upgrade
  // order, as the check after the loop shows.
  for (const [outcome, told] of [
    ['cancelled', '支付失败！'],
    ['unpaidWithoutResult', '支付结果确认中，请稍后查看'],
    ['paidWithoutResult', '支付成功！'],
  ] as const) {
    await expect(app.top.locator('.van-swipe__indicators')).toBeVisible()
    await choose(app, '铂金会员')
    await expect(app.top.getByRole('radio')).toHaveText([/^铂金会员会员特权\s*190元$/])
    await app.button('立即升级').tap()
    await expect(app.radio('微信支付')).toBeChecked()
    await app.button('确认').tap()
    if (outcome === 'paidWithoutResult') await app.answer('继续支付')
    await app.answerPayment(outcome)
    await expect(app.toast).toHaveText(told)
  }
  await app.expectTop(CENTRE)
  const upgrades = server.sent(ORDER).filter(({ flag }) => flag === '3')
  expect(upgrades).toMatchObject([{ id: '3', method: '1', total: '190' }])
})

test('the wallet needs a password, and an order without an answer is known by the membership', async ({
  app,
  server,
}) => {
  async function payFromWallet() {
    await choose(app, '白银会员')
    await app.button('立即开通').tap()
    await app.button('确认').tap()
  }
  // The parameter decodes to text that is not valid JSON, and the page must still open. This user
  // has no payment password yet, so the purchase leads to the settings before an order is sent.
  await app.open(`${PURCHASE}?data=%7Bbroken`, { user: 'suwanqing' })
  await payFromWallet()
  await app.button('去设置').tap()
  await app.expectTop('/pagesB/setUp/payment')
  expect(server.sent(ORDER)).toEqual([])

  await app.open(CENTRE, { user: 'demo' })
  await app.button('开通会员').tap()
  // The order is paid but its answer is lost. The page finds out from the membership itself, and
  // one order in the list shows that it did not try again.
  server.loseAnswer(ORDER)
  await payFromWallet()
  await typePassword(app, '123456')
  await app.expectTop(CENTRE)
  await expect(app.top).toContainText('白银会员有效期至')
  expect(server.sent(ORDER)).toHaveLength(1)
})

test('a payment that arrives after its page has closed is told before another one goes out', async ({
  app,
  server,
}) => {
  async function payThroughSheet(button: string) {
    await app.button(button).tap()
    await app.radio('微信支付').tap()
    await app.button('确认').tap()
  }
  // Two things keep the payment unknown: the notice of it is held back until `arrive`, and the
  // centre's data fails until `becomeMember` lifts the error. The notice comes in after the
  // purchase page has been opened again, so that page still believes there is no membership and
  // must find out before it orders.
  const arrive = server.postponeNotices()
  const becomeMember = server.errorPage('app/recharge/grade_center')
  await app.open(PURCHASE, { user: 'demo' })
  await choose(app, '白银会员')
  await payThroughSheet('立即开通')
  await app.answerPayment('paidWithoutResult')
  await expect(app.toast).toHaveText('支付结果确认中，请稍后查看')
  becomeMember()
  await app.go(CENTRE)
  await expect(app.top).toContainText('支付结果确认中，请稍后查看')
  await app.button('开通会员').tap()
  await arrive()

  await choose(app, '白银会员')
  await payThroughSheet('立即开通')
  await expect(app.toast).toContainText('上次购买的会员已生效')
  expect(server.sent(ORDER)).toHaveLength(1)
})

test('a membership that runs out during its renewal does not pass for the renewed one', async ({ app, server }) => {
  const member = server.user('member')
  await app.open(CENTRE, { user: 'member' })
  await app.button('立即续费').tap()
  await app.button('续费').tap()
  await app.button('立即续费').tap()
  await app.radio('微信支付').tap()
  await app.button('确认').tap()
  await app.dialog.waitFor()
  // The old membership ends while the payment dialog is open, and the payment itself never
  // happens. The membership differs from before, but that change must not be read as a successful
  // renewal.
  member.membership = undefined
  await app.answerPayment('unpaidWithoutResult')
  await expect(app.toast).toHaveText('支付结果确认中，请稍后查看')

  await expect(app.button('确认')).toBeHidden()
  await app.back()
  await app.button('开通会员').tap()
  await choose(app, '白银会员')
  await app.button('立即开通').tap()
  await app.radio('微信支付').tap()
  await app.button('确认').tap()
  // The earlier payment is still unresolved, so even the purchase of a different grade has to be
  // confirmed once more.
  await expect(app.dialog).toContainText('上一笔支付的结果还在确认中')
  await app.answer('继续支付')
  await app.answerPayment()
  await app.expectTop(CENTRE)
  await expect(app.top).toContainText('白银会员有效期至')
})

test('a price that has changed meanwhile is shown before it is paid', async ({ app, server }) => {
  const setHidden = (value: boolean) =>
    app.page.evaluate((value) => {
      // Replaces the browser's own value to imitate sending the page to the background.
      // `configurable` is needed because the property is defined a second time on the return,
      // which would otherwise throw.
      Object.defineProperty(document, 'hidden', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, value)
  const [grade] = server.shop.grades
  await app.open(PURCHASE, { user: 'demo' })
  await choose(app, '白银会员')
  // Changed after the page was loaded, so the order goes out with the old 12 yuan and is turned
  // down. The page must then show 50 and wait for a new decision.
  grade!.prices[0] = 5000
  await app.button('立即开通').tap()
  await app.radio('微信支付').tap()
  await app.button('确认').tap()
  await expect(app.toast).toContainText('应付金额已变化')
  await expect(app.radio('月卡')).toContainText('50')

  await app.button('立即开通').tap()
  await app.radio('余额支付').tap()
  await setHidden(true)
  // This change falls into five minutes in the background, and the return alone must bring the new
  // price. The next one, to 80, comes while the keypad is open, so the order for 99 is turned down
  // and the keypad has to close.
  grade!.prices[0] = 9900
  await app.passTime(5 * MINUTE)
  await setHidden(false)
  await expect(app.radio('月卡')).toContainText('99')
  await app.button('立即开通').tap()
  await app.button('确认').tap()
  grade!.prices[0] = 8000
  await typePassword(app, '123456')
  await expect(app.toast).toContainText('应付金额已变化')
  await expect(keypad(app)).toBeHidden()

  await choose(app, '白银会员')
  await app.button('立即开通').tap()
  await app.button('确认').tap()
  await typePassword(app, '123456')
  await app.expectTop(CENTRE)
  // The prices the buyer confirmed, in order: 12 and 99 were out of date and refused, 80 was
  // accepted. The 50 is absent because it was shown but not confirmed.
  expect(server.sent(ORDER)).toMatchObject([{ total: '12' }, { total: '99' }, { total: '80' }])
})

test('a member shares a link and saves a poster', async ({ app }) => {
  await app.open(CENTRE, { user: 'member' })
  await app.button('会员分享').tap()
  await app.button('微信').tap()
  // The shared text has the path without its leading slash, which `slice` removes.
  await expect(app.dialog).toContainText(`${LINK.slice(1)}&isfx=true&fatherId=user1012`)
  await app.answer('确定')
  await app.button('二维码分享').tap()
  await expect(app.top.getByRole('img', { name: '会员分享' })).toBeVisible()
  await app.button('保存').tap()
  await expect(app.toast).toHaveText('保存成功')

  await app.go('/pagesE/my/gradeUse')
  await expect(app.top.getByText('会员费一经支付')).toBeVisible()
})
