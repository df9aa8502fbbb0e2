/*
 * Browser tests of a merchant's order pages while the data behind them shifts: pages that overlap,
 * answers that get lost, and buyers or colleagues who act in between. The merchant works through
 * `app`, while the rule functions change `server.shop` directly and so play everybody else without
 * the open page hearing of it. Stubs and lost answers are set up before the tap whose request they
 * are to meet. The checks then compare the screen, the shop's records and the list of requests
 * sent, where the last one shows whether an action went out twice.
 */
import { OWN_DELIVERY_GOODS } from '../../gateway/demo/storeMoney'
import { applyForAfterSale, approveAfterSale, sendBack, shipReplacement } from '../../gateway/rules/afterSales'
import { subjectOf, withdrawAfterSale } from '../../gateway/rules/afterSales'
import { DAY, now } from '../../gateway/rules/clock'
import { receiveOrder, shipOrder } from '../../gateway/rules/fulfilment'
import { closeOrder } from '../../gateway/rules/orders'
import { settle } from '../everywhere/checks'
import { expect, MINUTE, test, type App, type Server } from '../harness'
import { PAGES, tick } from '../myStore/steps'

const LIST = `${PAGES}/myOrder`
const EXAMINE = 'app/mch/examine'
const merchant = { user: 'merchant' }

/**
 * Picks the newest matching request from the shop's sample data; `pop` works on the filtered copy
 * and leaves the shop's own list alone. A request of that kind and progress has to exist, as the
 * `!` only silences the compiler. The query names the order and the order line, which is how the
 * audit pages find the request.
 */
function request({ shop }: Server, kind: number, progress: number) {
  const record = shop.afterSales.filter((each) => each.kind === kind && each.progress === progress).pop()!
  const { order, line } = subjectOf(shop, record)
  return { record, sNo: order.sNo, query: `type=audit&sNo=${order.sNo}&order_details_id=${line.id}` }
}

/**
 * Waiting for the single card matters: the tests then look for buttons such as 拒绝 on the whole
 * page, and these are unambiguous only once the other orders are gone.
 */
async function search(app: App, sNo: string) {
  await app.field('请输入订单号').fill(sNo)
  await app.button('搜索').tap()
  await expect(app.cards).toHaveCount(1)
}

/**
 * Confirms the picker without turning it, so the company is whichever one it opens with. The
 * picker has its own 确认 button, so it must be gone before a caller taps the page's button of the
 * same name.
 */
async function nameParcel(app: App) {
  await app.field('请填写快递单号').fill('YX100')
  await app.button(/请选择快递公司/).tap()
  await app.top.locator('.van-picker').getByRole('button', { name: '确认' }).click()
  await app.top.locator('.van-picker').waitFor({ state: 'hidden' })
}

test('an order that slid onto the next page shows once, and so does a day that goes on there', async ({
  app,
  server,
}) => {
  const day = (...numbers: string[]) => ({ time: '2024-3-5', res: numbers.map((sNo) => ({ sNo, list: [] })) })
  // Five entries make four cards, because A3 ends the first page and begins the second, as happens
  // when a new order pushes the list down between two loads. Both pages also carry the same day,
  // whose heading may stand there once only.
  const pages = [[day('A1', 'A2', 'A3')], [day('A3', 'A4')]]
  // Page numbers start at 1, and a page past the second gets an empty list.
  server.intercept('app/mch/my_order', ({ fields }) => ({
    code: 200,
    data: { list: pages[Number(fields.page) - 1] ?? [] },
  }))
  await app.open(LIST, merchant)
  await expect(app.card('A1')).toBeVisible()
  await app.scrollToEnd()
  await expect(app.card('A4')).toBeVisible()
  await expect(app.cards).toHaveCount(4)
  await expect(app.top.getByText('2024-3-5')).toHaveCount(1)
})

test('a day of the ledger that goes on over the next page shows once, and a look at an order keeps the place', async ({
  app,
  server,
}) => {
  const entry = (at: number) => ({ type_name: `第${at}笔`, remake: 'GM1', status: 1, price: '1.00', account_money: at })
  const page = (from: number) => ({
    code: 200,
    data: { list: [{ time: '2024-3-5', res: Array.from({ length: 20 }, (_, at) => entry(from + at)) }] },
  })
  // The first answer holds entries 1 to 20 and each later load holds 20 to 39, so number 20
  // arrives twice and number 39 is the last.
  server.answer('app/mch/account_details', page(1))
  server.intercept('app/mch/account_details_load', () => page(20))
  await app.open(`${PAGES}/records`, merchant)
  await app.card('第20笔').scrollIntoViewIfNeeded()
  await expect(app.card('第20笔')).toHaveCount(1)
  await app.card('第39笔').tap()
  await app.expectTop(`${PAGES}/order`)
  await app.back()
  await settle(app, server)
  // Entry 39 came with the second load, so it is in view only if the return kept both the loaded
  // pages and the scroll position.
  await expect(app.card('第39笔')).toBeInViewport()
  await expect(app.top.getByText('2024-3-5')).toHaveCount(1)
})

test('a refusal goes out once, and only what was searched for holds on the return', async ({ app, server }) => {
  const { record, sNo } = request(server, 1, 3)
  await app.open(LIST, merchant)
  await search(app, sNo)
  await app.button(/^拒绝$/).tap()
  await app.field('请输入拒绝理由').fill('已拆封')
  // The second tap must not send anything: `toMatchObject` compares array lengths too, so the
  // single expected entry below fails if the refusal goes out twice. The 发货 button shows that the
  // first one has been dealt with, which is why the record can be read without polling.
  await app.doubleTap(app.dialog.getByRole('button', { name: '确认' }))
  await expect(app.button(/^发货$/)).toBeVisible()
  expect([record.progress, server.sent(EXAMINE)]).toMatchObject([5, [{ r_type: '5', text: '已拆封' }]])

  // Neither round taps 搜索. The emptied field must leave the full list on the return, and the
  // number typed again must not narrow it, so both rounds expect more than one card.
  for (const text of ['', sNo]) {
    await app.field('请输入订单号').fill(text)
    await app.go(`${PAGES}/QRcode`)
    await app.back()
    await settle(app, server)
    expect(await app.cards.count()).toBeGreaterThan(1)
  }
  await app.scrollToEnd()
  await app.tab('退货').tap()
  await settle(app, server)
  // The list was scrolled to its end before the tab changed. A first card that is wholly visible
  // proves that the new tab starts at its top.
  await expect(app.cards.first()).toBeInViewport({ ratio: 1 })
})

test('a refused request leaves all other orders usable, and what is typed for them', async ({ app, server }) => {
  const { shop } = server
  // Two orders are taken through payment, shipping, receipt, request, approval and return parcel,
  // in that order, since each step builds on the state left by the one before. Both then offer 拒绝
  // at the same time. The cards are locators, which look for their element only when used, so they
  // can be made before the page is open.
  const orders = [0, 1].map(() => {
    const order = server.payOrder(server.placeOrder(2))
    shipOrder(shop, order)
    receiveOrder(shop, order)
    const [record] = applyForAfterSale(shop, order, order.lines, { kind: 1, reason: '买多了' })
    approveAfterSale(shop, record!)
    sendBack(shop, record!, { company: '远行快递', number: 'YX1', name: '林', tel: '13800138000' })
    return app.card(order.sNo)
  })
  await app.open(LIST, merchant)
  const refuse = (card = orders[0]!) => card.getByRole('button', { name: '拒绝' }).tap()
  await refuse()
  await app.field('请输入拒绝理由').fill('已拆封')
  await app.answer('确认')
  await expect(app.toast).toHaveText('拒绝成功')
  await refuse(orders[1])
  await app.field('请输入拒绝理由').fill('缺少配件')
  // The first card losing its button shows that the list has caught up with the first refusal
  // while the second dialog is open. Only after that does the check of the typed reason prove that
  // the update left it alone.
  await expect(orders[0]!.getByRole('button', { name: '拒绝' })).toBeHidden()
  await expect(app.field('请输入拒绝理由')).toHaveValue('缺少配件')
})

// Both variants end with a replacement that the shop has on record but the form has not been told
// of. In one the form's own request got through and its answer was lost, in the other a colleague
// was faster.
for (const colleague of [false, true])
  test(`a replacement that ${colleague ? 'a colleague has sent' : 'got no answer'} closes the list's form`, async ({
    app,
    server,
  }) => {
    const { record, sNo } = request(server, 3, 3)
    if (!colleague) server.loseAnswer(EXAMINE)
    await app.open(LIST, merchant)
    await search(app, sNo)
    await app.button('回寄').tap()
    await nameParcel(app)
    // Comes after the form is filled in and before it is submitted, so that the form is sent from
    // a state that no longer holds.
    if (colleague) shipReplacement(server.shop, record, { company: '远行快递', number: 'YX99' })
    await app.button('提交').tap()
    await expect(app.button('提交')).toBeHidden()
    await settle(app, server)
    await expect(app.button('回寄')).toBeHidden()
  })

test('a replacement whose answer is lost leaves the delivery page', async ({ app, server }) => {
  server.loseAnswer(EXAMINE)
  await app.open(LIST, merchant)
  // Opened on top of the list, so that there is a page to fall back to once the replacement is
  // done.
  await app.go(`${PAGES}/returnDetail?${request(server, 3, 3).query}`)
  await app.button('通过').tap()
  await app.dialog.getByRole('button', { name: '去回寄' }).click()
  await nameParcel(app)
  await app.button('确认').tap()
  await app.expectStack(LIST)
  // One entry means that the lost answer did not lead to a second try. The company id is that of
  // the picker's first choice, which `nameParcel` confirms unturned.
  expect(server.sent(EXAMINE)).toMatchObject([{ r_type: '11', express_id: '1', courier_num: 'YX100' }])
})

for (const page of ['returnDetail', 'storeRefund']) {
  test(`${page} offers no second refund after a lost answer`, async ({ app, server }) => {
    server.loseAnswer(EXAMINE)
    await app.open(`${PAGES}/${page}?${request(server, 2, 0).query}`, merchant)
    await app.button('通过').tap()
    // The amount is filled in by the page, so the test waits for it before confirming; an earlier
    // tap could meet an empty field.
    await expect(app.field('请输入退款金额')).not.toHaveValue('')
    await app.answer('确认')
    await expect(app.button('通过')).toBeHidden()
    expect(server.sent(EXAMINE)).toMatchObject([{ r_type: '9' }])
  })

  test(`${page} lets go of a request that was withdrawn, but not for a lost answer`, async ({ app, server }) => {
    const { record, query } = request(server, 2, 0)
    await app.open(`${PAGES}/${page}?${query}`, merchant)
    await app.button('拒绝').tap()
    await app.field('请输入拒绝理由').fill('已拆封')
    // The connection is cut only for the first try, and the withdrawal follows after it is back.
    // That keeps the two failures apart: without a network the page must go on offering 拒绝, while
    // a request that no longer exists must take the button away.
    const reconnect = server.cut()
    await app.answer('确认')
    await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
    await settle(app, server)
    reconnect()
    withdrawAfterSale(server.shop, record)
    await app.button('拒绝').tap()
    await app.answer('确认')
    await expect(app.top).toContainText('售后申请不存在')
    await expect(app.button('拒绝')).toBeHidden()
  })
}

for (const page of ['returnDetail', 'storeRefund'])
  test(`${page} offers a buyer who has asked anew for more the new amount`, async ({ app, server }) => {
    const { shop } = server
    const order = server.payOrder(server.placeOrder(2))
    const { lines } = order
    // Amounts are in cents, so 3000 shows as 30.00 and 8000 as 80.00. Both requests are for the
    // same order line, and the address of the open page therefore fits the second one as well.
    const apply = (amount: number) => applyForAfterSale(shop, order, lines, { kind: 2, reason: '少了一罐', amount })
    const [request] = apply(3000)
    await app.open(`${PAGES}/${page}?type=audit&sNo=${order.sNo}&order_details_id=${lines[0]!.id}`, merchant)
    await app.button('通过').tap()
    await expect(app.field('请输入退款金额')).toHaveValue('30.00')
    await app.answer('取消')
    withdrawAfterSale(shop, request!)
    apply(8000)
    // The page has not been reopened, so this tap itself has to fetch the new request. An amount
    // kept from the first dialog would show 30.00 and refund too little.
    await app.button('通过').tap()
    await expect(app.field('请输入退款金额')).toHaveValue('80.00')
    await app.answer('确认')
    await expect.poll(() => lines[0]!.refunded).toBe(8000)
  })

test('a refusal shows what somebody else has done meanwhile', async ({ app, server }) => {
  const { shop } = server
  const order = server.placeOrder(OWN_DELIVERY_GOODS)
  await app.open(LIST, merchant)
  await expect(app.card(order.sNo)).toContainText('待付款')
  // Paid behind the page's back: the card still offers 关闭订单, which is no longer possible. After
  // the refusal the same card must offer 发货 without a reload by hand.
  server.payOrder(order)
  await app.card(order.sNo).getByRole('button', { name: '关闭订单' }).tap()
  await app.answer('确认')
  await app
    .card(order.sNo)
    .getByRole('button', { name: /^发货$/ })
    .tap()
  await tick(app, '全选').tap()
  await app.button('发货').tap()
  await app.field('请输入配送员姓名').fill('阿青')
  // The goods leave while the courier's name is being typed, so the confirmation finds nothing
  // left to ship and the page has to say so.
  shipOrder(shop, order)
  await app.button('确认').tap()
  await expect(app.top).toContainText('没有待发货的商品')

  const { record, query } = request(server, 1, 0)
  await app.go(`${PAGES}/returnDetail?${query}`)
  await expect(app.button('通过')).toBeVisible()
  // The same for a request: the page still shows 通过 although a colleague has approved it, and the
  // tap must end in the new state, not in a second approval.
  approveAfterSale(shop, record)
  await app.button('通过').tap()
  await expect(app.top).toContainText('退款中')
  await expect(app.button('通过')).toBeHidden()
})

test("an edit keeps a colleague's, and asks again where both touched the same", async ({ app, server }) => {
  const order = server.placeOrder(21)
  const address = app.top.getByLabel('详细地址')
  await app.open(`${PAGES}/order?editor=1&order_id=${order.sNo}`, merchant)
  // An empty amount is stopped on the page, which the empty list of sent edits confirms.
  await app.top.getByLabel('应收款').fill('')
  await app.button('完成').tap()
  await expect(app.toast).toHaveText('请填写正确的订单金额')
  expect(server.sent('app/mch/up_order')).toEqual([])
  // A trailing point still counts as 200 yuan, or 20000 cents. The street changes meanwhile, and
  // as the merchant has not touched it, the save must leave 新址8号 in place.
  await app.top.getByLabel('应收款').fill('200.')
  order.consignee!.street = '新址8号'
  await app.button('完成').tap()
  // This button is back only once the save is through, so the order can be compared at once.
  await app.button('编辑订单').tap()
  expect(order).toMatchObject({ total: 20000, consignee: { street: '新址8号' } })

  // Now both sides change the street. The first save is held back and the colleague's 新址7号 stays;
  // the second tap, made after the notice, counts as consent and writes 新址9号.
  await address.fill('新址9号')
  order.consignee!.street = '新址7号'
  await app.button('完成').tap()
  await expect(app.toast).toHaveText('订单有变动，请核对后重新提交')
  expect(order.consignee?.street).toBe('新址7号')
  await app.button('完成').tap()
  await expect.poll(() => order.consignee?.street).toBe('新址9号')

  await app.button('编辑订单').tap()
  await address.fill('新址10号')
  closeOrder(server.shop, order, 'buyer')
  await app.button('完成').tap()
  await expect(app.toast).toHaveText('订单当前不能修改')
  await expect(app.button('完成')).toBeHidden()
})

test('an edit outlasts the background, and the order is closed from the list', async ({ app, server }) => {
  const order = server.placeOrder(21)
  await app.open(LIST, merchant)
  await app.card(order.sNo).getByRole('button', { name: '编辑订单' }).tap()
  await app.top.getByLabel('详细地址').fill('新址9号')
  // The remark serves as a marker: its appearance proves that the page has loaded the order anew
  // after the absence, so the street still on screen is a draft that survived the reload.
  order.parts[0]!.remarks = '请放门口'
  await app.leaveFor(5 * MINUTE)
  await expect(app.top).toContainText('请放门口')
  await expect(app.top.getByLabel('详细地址')).toHaveValue('新址9号')

  await app.back()
  await app.answer('离开')
  await app.card(order.sNo).getByRole('button', { name: '编辑订单' }).tap()
  // Tapping into the field without typing must not count as an edit. The reload therefore takes
  // over 新址7号, and going back needs no 离开 this time.
  await app.top.getByLabel('详细地址').tap()
  order.consignee!.street = '新址7号'
  await app.leaveFor(5 * MINUTE)
  await expect(app.top.getByLabel('详细地址')).toHaveValue('新址7号')
  await app.back()
  await app.card(order.sNo).getByRole('button', { name: '关闭订单' }).tap()
  await app.answer('确认')
  await expect(app.card(order.sNo)).toContainText('订单关闭')
})

test('a request whose buyer sent no pictures can be audited', async ({ app, server }) => {
  const item = { p_name: '白茶', re_type: 2, r_type: 0 }
  // The pictures come as an empty string where a list might be expected, and the page must still
  // draw the goods and the buttons.
  server.answer('app/mch/return_page', { code: 200, data: { list: [item], imgs: '' } })
  await app.open(`${PAGES}/storeRefund`, merchant)
  await expect(app.top).toContainText('白茶')
  await expect(app.button('通过')).toBeVisible()
})

test('no more is refunded than may be by the time of the tap', async ({ app, server }) => {
  const CAP = 'app/mch/return_amount'
  server.answer('app/mch/return_page', { code: 200, data: { list: [{ p_name: '白茶', re_type: 2, r_type: 0 }] } })
  server.answer(CAP, { code: 200, data: { price: '80.00' } })
  await app.open(`${PAGES}/storeRefund`, merchant)
  await app.button('通过').tap()
  await expect(app.field('请输入退款金额')).toHaveValue('80.00')
  await app.field('请输入退款金额').fill('70')
  await app.answer('取消')
  // The limit drops from 80 to 30 after 70 was typed and cancelled. Confirming must put 30.00 into
  // the field and send nothing, which the empty list of requests at the end of the test covers as
  // well.
  server.answer(CAP, { code: 200, data: { price: '30.00' } })
  await app.button('通过').tap()
  await expect(app.top).toContainText('￥30.00')
  await app.answer('确认')
  await expect(app.field('请输入退款金额')).toHaveValue('30.00')

  await app.answer('取消')
  server.answer(CAP, { code: 200, data: { price: '0.00' } })
  await app.button('通过').tap()
  await expect(app.top).toContainText('￥0.00')
  // A lone point is no amount, so it gets the same notice as an empty field would.
  await app.field('请输入退款金额').fill('.')
  await app.answer('确认')
  await expect(app.toast).toHaveText('请输入退款金额')
  expect(server.sent(EXAMINE)).toEqual([])
})

test('a template has no form without its record, and "0" is express', async ({ app, server }) => {
  const SHOW = 'app/mch/freight_modify_show'
  // Without the stored template there is nothing to edit, so saving must not be possible: a blank
  // form could overwrite the real one. `end` lifts this answer before the next is set.
  const end = server.answer(SHOW, { code: 109, message: '系统繁忙' })
  await app.open(`${PAGES}/freight_add?type=edit&id=4`, merchant)
  await expect(app.top).toContainText('系统繁忙')
  await expect(app.button('保存')).toBeHidden()

  end()
  const rules = { list: [{ freight: '6.00', name: '上海市' }], sel_city_arr: ['10'] }
  // The method is the string "0", which is truthy in JavaScript while the number 0 is not. It has
  // to survive loading and saving unchanged.
  server.answer(SHOW, { code: 200, data: { name: '礼盒', shipping_method: '0', is_default: '1', ...rules } })
  await app.open(`${PAGES}/freight_add?type=edit&id=4`, merchant)
  await app.button('保存').tap()
  await expect
    .poll(() => server.sent('app/mch/freight_modify'))
    .toMatchObject([{ name: '礼盒', shipping_method: '0', is_default: '1' }])
})

test("a template's deleted rule stays deleted, and a colleague's change stays too", async ({ app, server }) => {
  const template = server.shop.freightTemplates.find(({ name }) => name === '节日礼盒')!
  const kept = { freight: 600, provinces: ['上海市'] }
  template.rules = [kept, { freight: 900, provinces: ['西藏自治区'] }]
  await app.open(`${PAGES}/freight_add?type=edit&id=${template.id}`, merchant)
  await app.button('9.00元运费').tap()
  await app.button('删除规则').last().tap()
  // A detour to the rule page and back, made before anything is saved. The return must not bring
  // the stored rules back over the deletion.
  await app.button(/添加规则/).tap()
  await app.field('请输入运费').waitFor()
  await app.back()
  await expect(app.button('6.00元运费')).toBeVisible()
  await settle(app, server)
  await expect(app.button('9.00元运费')).toBeHidden()
  // Renamed after the form was loaded. The merchant changed only the rules, so the save must not
  // write the old name back.
  template.name = '礼盒'
  await app.button('保存').tap()
  await expect(app.toast).toHaveText('修改成功')
  expect(template).toMatchObject({ name: '礼盒', rules: [kept] })
})

test('a withdrawal that was applied for again shows its new state', async ({ app, server }) => {
  await app.open(`${PAGES}/tixianDetail?id=3`, merchant)
  await app.button('重新申请').tap()
  await app.expectTop('/pagesB/myWallet/putForward', { type: 'store', id: '3', back_type: '1' })
  const withdrawal = server.shop.withdrawals.find(({ id }) => id === 3)!
  // Nothing is entered on the wallet page; the record is set to pending directly. The detail page
  // can know of that only by loading again on the return.
  Object.assign(withdrawal, { status: 'pending', reviewedAt: now(server.shop) + DAY })
  await app.back()
  await expect(app.top).toContainText('审核中')
  await expect(app.button('重新申请')).toBeHidden()
})
