/*
 * Tests the merchant's single pages: refunds and exchanges, order editing, freight templates, the
 * collection code and withdrawals. Many cases turn on an input that must be refused without losing
 * what was typed, or on an answer that is late or lost. The tests act through the app and then
 * compare the requests or the shop's objects, which change in place, so an order fetched at the
 * start shows the edits made later.
 */
import { applyForAfterSale, refundAfterSale } from '../../gateway/rules/afterSales'
import { expect, MINUTE, test } from '../harness'
import { PAGES, tick } from '../myStore/steps'

test("the refund dialog takes no amount before its cap is known or another item's, and an exchange's replacement goes out", async ({
  app,
  server,
}) => {
  await app.open(`${PAGES}/myOrder`, { user: 'merchant' })
  // Takes the last after-sale case of the kind with progress 3, or with skip = 1 the one before
  // it, and searches for its order number. The demo data must hold enough such cases. filter()
  // returns a new array, so reverse() leaves the shop's own list in order.
  const search = async (kind: number, skip = 0) => {
    const { orderId } = server.shop.afterSales.filter((each) => each.kind === kind && each.progress === 3).reverse()[
      skip
    ]!
    await app.field('请输入订单号').fill(server.shop.orders.find(({ id }) => id === orderId)!.sNo)
    await app.button('搜索').tap()
  }
  const amount = app.field('请输入退款金额')
  await search(1)
  await app.button(/^退款$/).tap()
  await expect(app.dialog).toContainText(/应退 ￥\d/)
  // Typed and then cancelled, so that the next item's dialog could wrongly show 20.
  await amount.fill('20')
  await app.answer('取消')

  await search(1, 1)
  // Only the lookup of the cap fails. Until it is known the field stays empty and locked, and so
  // does the confirm button.
  const reconnect = server.cut('app/mch/return_amount')
  await app.button(/^退款$/).tap()
  await expect(amount).toBeDisabled()
  await expect(amount).toHaveValue('')
  await expect(app.dialog.getByRole('button', { name: '确认' })).toBeDisabled()
  reconnect()
  await app.answer('重新加载')
  // One entry is no number, the other is zero. Both get the hint, and the dialog stays open for
  // the next try.
  for (const none of ['.', '0.00']) {
    await amount.fill(none)
    await app.answer('确认')
    await expect(app.toast).toHaveText('请输入退款金额')
  }
  await app.answer('取消')

  await search(3)
  await app.button('回寄').tap()
  await app.field('请填写快递单号').fill('YX100')
  await app.button(/请选择快递公司/).tap()
  // The search is limited to the picker, so that no other confirm button can match.
  await app.top.locator('.van-picker').getByRole('button', { name: '确认' }).click()
  await app.doubleTap(app.button('提交'))
  await expect(app.toast).toHaveText('发货成功')
  expect(server.sent('app/mch/examine')).toMatchObject([{ r_type: '11', express_id: '1', courier_num: 'YX100' }])
})

test('what is to be packed shows: gifts, and no refunded line', async ({ app, server }) => {
  const order = server.payOrder(server.placeOrder(21))
  // A copy of the first line under another title, so that the gift can be told from the refunded
  // line on the card.
  order.gift = { ...order.lines[0]!, title: '帆布袋' }
  refundAfterSale(server.shop, applyForAfterSale(server.shop, order, order.lines, { kind: 2, reason: '买多了' })[0]!)
  await app.open(`${PAGES}/myOrder`, { user: 'merchant' })
  await expect(app.card(order.sNo)).toContainText(/已退款.*【赠品】\s*帆布袋/)
})

test('a refused edit stays as typed, and a saved one is the order', async ({ app, server }) => {
  const order = server.placeOrder(21)
  await app.open(`${PAGES}/order?editor=1&order_id=${order.sNo}`, { user: 'merchant' })
  await app.top.getByLabel('详细地址').fill('新址9号')
  // Empties the amount after the address was typed. The address is not typed again, so its
  // presence in the saved order shows that the refusal kept it.
  await app.top.getByLabel('应收款').fill('')
  await app.button('完成').tap()
  await expect(app.toast).toHaveText('请填写正确的订单金额')
  await app.top.getByLabel('应收款').fill('200')
  await app.button('完成').tap()
  await expect(app.top).toContainText('西湖区新址9号')
  // 200 on the form is 20000 in the order.
  expect(order).toMatchObject({ total: 20000, consignee: { street: '新址9号' } })
})

test("a flash sale's refund is audited", async ({ app }) => {
  await app.open(`${PAGES}/MsIndex`, { user: 'merchant' })
  await app.button('审核').first().tap()
  await app.button('通过').tap()
  // Waits until the page has filled in the amount, which is then confirmed unchanged.
  await expect(app.field('请输入退款金额')).not.toHaveValue('')
  await app.answer('确认')
  await expect(app.toast).toHaveText('退款成功')
  await app.expectTop(`${PAGES}/MsIndex`)
})

test('a template is added once though the answer is lost, and one saved untouched stays as it was', async ({
  app,
  server,
}) => {
  const templates = server.shop.freightTemplates.length
  server.loseAnswer('app/mch/freight_add')
  await app.open(`${PAGES}/freight`, { user: 'merchant' })
  await app.button('添加模板').tap()
  await app.field('请输入模板名称').fill('华东')
  await app.button(/添加规则/).tap()
  await app.button(/请选择省份/).tap()
  await tick(app, '上海市').tap()
  // Three saves follow one another: this one confirms the provinces, the next the rule, and the
  // one after 继续填写 the template itself.
  await app.button('保存').tap()
  await expect(app.button(/选择省份/)).toContainText('上海市')
  await app.field('请输入运费').fill('.')
  await app.field('请输入运费').press('Enter')
  await expect(app.toast).toHaveText('请输入运费')
  // The sign is dropped and the rest rounded to two decimals: -7.499 becomes 7.50, stored as 750.
  await app.field('请输入运费').fill('-7.499')
  await app.button('保存').tap()
  await expect(app.top).toContainText('7.50元运费')
  await app.back()
  await app.answer('继续填写')
  // The shop stores the template although its answer is lost. Its card must appear all the same,
  // and the count at the end rules out a second copy.
  await app.button('保存').tap()
  await app.card('华东').getByRole('button', { name: '编辑' }).tap()
  await expect(app.top).toContainText('7.50元运费')
  // Nothing was changed, so the freight must go back as 750; a wrong conversion between the form
  // and the shop would show here.
  await app.button('保存').tap()
  await expect(app.toast).toHaveText('修改成功')
  expect(server.shop.freightTemplates).toHaveLength(templates + 1)
  // pop() removes the template from the shop, so the length has to be checked first.
  expect(server.shop.freightTemplates.pop()).toMatchObject({
    name: '华东',
    method: 0,
    rules: [{ freight: 750, provinces: ['上海市'] }],
  })
})

test('a collection code runs out, and never stands under another amount', async ({ app, server }) => {
  const code = app.top.getByRole('img', { name: '收款码' })
  async function setAmount(amount: string) {
    await app.button(/设置金额/).tap()
    await app.field('输入收款金额').fill(amount)
    await app.button('确认').tap()
    await expect(app.top).toContainText(`￥${amount}`)
  }
  await app.open(`${PAGES}/cashier`, { user: 'merchant' })
  await app.button(/设置金额/).tap()
  await app.field('输入收款金额').fill('.')
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('输入收款金额')
  // Closes the dialog that the refused entry has left open, as setAmount() opens it anew.
  await app.back()
  await setAmount('12')
  // An image that failed to load has a natural width of 0, so this tells a real code from a broken
  // one.
  await expect(code).not.toHaveJSProperty('naturalWidth', 0)
  await app.passTime(MINUTE)
  await app.button(/请刷新/).tap()
  // The refresh asks again for the same amount, so two equal requests are expected.
  await expect.poll(() => server.sent('app/mch/cashier')).toMatchObject([{ money: '12' }, { money: '12' }])
  // This answer is never released. The code for 12 is then the only one the page has, and it must
  // not be seen beside 34.
  server.hold('app/mch/cashier')
  await setAmount('34')
  await expect(code).toBeHidden()
})

test('a refused withdrawal is deleted', async ({ app }) => {
  await app.open(`${PAGES}/myFinance`, { user: 'merchant' })
  await app.tab('审核失败').tap()
  await app.top.getByText('已退回账户').tap()
  await expect(app.top).toContainText('开户支行与卡号不符')
  await app.button('删除').tap()
  // The deleted record was the only refused one, so the tab is left empty.
  await expect(app.top).toContainText('暂时还没有记录哦~')
})
