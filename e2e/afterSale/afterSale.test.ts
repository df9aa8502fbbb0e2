/*
 * Applies for refunds and returns, follows the applications in their list and sends goods back.
 * The app is driven through its pages while the tests hold the shop's records as well: they read
 * orders from them, change them behind an open page, and compare the outcome with what was shown
 * and sent. Amounts in the records are hundredths of those on the page, so 9 typed is 900
 * recorded. Refused, held, lost or cut answers are arranged before the tap they are meant for.
 */
import { demoOrder } from '../../gateway/demo/orderHistory'
import { seedOrder } from '../../gateway/demo/seedOrder'
import { KIND } from '../../gateway/records/afterSales'
import { applyForAfterSale } from '../../gateway/rules/afterSales'
import { shipOrder } from '../../gateway/rules/fulfilment'
import { expect, HOUR, test, type Server } from '../harness'
import { addPictures, pickFiles, shownPictures } from '../harness/pictures'
import { fillReturnForm } from './returnForm'

const ORDER = '/pagesE/order/order'
const BATCH = '/pagesE/order/batchOrder'
const KINDS = '/pagesA/returnGoods/returnGoods'
const FORM = '/pagesA/returnGoods/refund'
const LIST = '/pagesA/afterSale/afterSale'
const DETAIL = '/pagesA/afterSale/afterDetail'
const APPLY = 'app/order/ReturnData'
const ROWS = 'app/order/ReturnDataList'
const DEMO = { user: 'demo' }

/**
 * Lists the picture number of each application request in the order received, refused ones
 * included, so repeated and skipped uploads both show.
 */
const numbers = (server: Server) => server.sent(APPLY).map(({ upload_num }) => upload_num)

test('a batch needs a picture, and its uploads go out once and in order', async ({ app, server }) => {
  const order = demoOrder(server.shop, 'parcels')
  const first = order.lines[0]!
  const third = order.lines[2]!
  // Third before first, because the ids are expected in the order of the ticks and not in that of
  // the order's lines.
  const ids = `${third.id},${first.id}`
  await app.open(`${ORDER}?order_id=${order.id}`, DEMO)
  await app.button('批量售后').tap()
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('请选择需要售后的商品！')
  const tick = (name: string) => app.top.getByRole('checkbox', { name })
  await tick('全选').tap()
  await expect(app.top.getByRole('checkbox', { checked: true })).toHaveCount(5)
  // The second tap on 全选 clears the selection, which leaves just the two lines ticked after it.
  for (const name of ['全选', third.title, first.title]) await tick(name).tap()
  await app.button('确认').tap()
  await app.expectTop(KINDS, { order_details_id: ids, order_anking: '2', isbatch: 'true' })
  await app.button(/^退货退款/).tap()
  // The page of kinds has dropped out of the stack, so going back from the form leads to the
  // batch.
  await app.expectStack(ORDER, BATCH, FORM)

  // Holds characters that a wrong encoding would spoil: encodeURI turns % into %25 but leaves &
  // alone, and the recorded reason must still equal this text.
  const reason = '破损 [50%] & 少件'
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('请填写申请原因！')
  await app.top.getByRole('textbox', { name: '退款说明' }).fill(reason)
  await app.back()
  await app.answer('继续填写')
  // That the complaint is now about pictures shows that the reason survived the cancelled way
  // back.
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('请上传图片！')
  await pickFiles(app, /上传3张/, 3)
  await expect(shownPictures(app)).toHaveCount(3)
  await expect(app.button(/上传3张/)).toBeHidden()
  await app.top.getByLabel('退款金额').fill('9')

  // Refuses the second picture, number 1, until allow() is called; the other numbers get the usual
  // answer.
  const allow = server.intercept(APPLY, ({ fields }, usual) =>
    fields.upload_num === '1' ? { code: 109, message: '图片过大' } : usual(),
  )
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('图片过大')
  allow()
  const release = server.hold(APPLY, ({ upload_num }) => upload_num === '2')
  await app.doubleTap(app.button('提交'))
  // The first try sends 0 and 1 and stops at the refusal; the second starts again with 0, 1 and 2,
  // where the hold catches it. A second round from the double tap would add more digits.
  await expect.poll(() => numbers(server).join('')).toBe('01012')
  await app.button('提交').tap()
  await expect(app.top.getByLabel('退款金额')).toBeDisabled()
  release()

  await expect(app.top).toContainText(`退款类型：退货退款退款金额：￥9退款说明：${reason}`)
  await expect(shownPictures(app)).toHaveCount(3)
  expect(numbers(server)).toHaveLength(5)
  // Index 4 is the last of the five requests, the one that was held.
  expect(server.sent(APPLY)[4]).toMatchObject({ order_details_id: ids, explain: encodeURI(reason), upload_z_num: '3' })
  const made = server.shop.afterSales.filter(({ orderId }) => orderId === order.id)
  // One application for two lines makes two records, whose amounts add up to the 9 that was typed.
  expect([made.length, made[0]!.reason, made[0]!.amount + made[1]!.amount]).toEqual([2, reason, 900])

  await app.back()
  await app.expectStack(ORDER, BATCH)
  // The line applied for can no longer be ticked, and the old selection must not linger: the next
  // 确认 asks for one again.
  await expect(tick(third.title)).toHaveCount(0)
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('请选择需要售后的商品！')
})

test('an answer without an amount is no refund of nothing', async ({ app, server }) => {
  // The answer reports success but names no amount; the form has to offer a reload rather than a
  // refund of 0.
  server.answer('app/order/return_methodNew', { code: 200, data: { list: [] } })
  await app.open(`${FORM}?refund_type=1&order_details_id=1`, DEMO)
  await expect(app.button('重新加载')).toBeVisible()
})

test('a line of one store goes without pictures, for a checked amount, and once', async ({ app, server }) => {
  const order = demoOrder(server.shop, 'shipped')
  await app.open(`${ORDER}?order_id=${order.id}`, DEMO)
  await app.button('申请退款').tap()
  await app.button(/^仅退款/).tap()
  await app.expectTop(FORM, { rType: 'true', isbatch: 'false' })
  const amount = app.top.getByLabel('退款金额')
  const most = await amount.inputValue()
  // An emptied amount goes back to the maximum once the next field is filled.
  await amount.fill('')
  await app.top.getByRole('textbox', { name: '退款说明' }).fill('还没收到')
  await expect(amount).toHaveValue(most)

  await amount.fill('99999')
  // The application reaches the shop but its answer is lost, and with the list cut as well the app
  // cannot find out whether it was made.
  const troubles = [server.loseAnswer(APPLY), server.cut(ROWS)]
  // A bare click event does not move the focus out of the amount, so submitting has to bring 99999
  // down to the maximum by itself.
  await app.button('提交').dispatchEvent('click')
  await expect(app.toast).toHaveText('网络繁忙！')
  for (const end of troubles) end()
  await amount.fill('9')
  // With the connection back, the app finds the earlier application and sends no second one; the 9
  // typed since is reported as not submitted.
  await app.doubleTap(app.button('提交'))
  await expect(app.toast).toHaveText('上次提交已成功，本次修改未提交')
  await app.expectStack(ORDER, LIST)
  await expect(app.cards).toHaveCount(1)
  expect(server.sent(APPLY)).toMatchObject([{ type: '2', refund_amount: most, refund_apply_money: most }])

  await app.back()
  await expect(app.top.getByRole('heading', { name: '审核中' })).toBeVisible()
  await app.button('查看售后').tap()
  await expect(app.top).toContainText(`申请原因：还没收到退款金额：￥${most}`)
})

test('once the store has shipped meanwhile, the next tap asks for what is left to refund', async ({ app, server }) => {
  const order = demoOrder(server.shop, 'toShip')
  // Freight of 10.00 is part of the 196.00 offered before shipping. Once the order has shipped,
  // 186.00 is left.
  order.parts[0]!.freight = 1000
  await app.open(`${FORM}?refund_type=2&order_details_id=${order.lines[0]!.id}&rType=true`, DEMO)
  const amount = app.top.getByLabel('退款金额')
  const reason = app.top.getByRole('textbox', { name: '退款说明' })
  await expect(amount).toHaveValue('196.00')
  await reason.fill('不要了')
  shipOrder(server.shop, order)
  // This tap corrects the amount and keeps the reason, but submits nothing; the buyer has to agree
  // to 186.00 with another tap.
  await app.button('提交').tap()
  await expect(amount).toHaveValue('186.00')
  await expect(app.toast).toHaveText('请填写正确的退款金额')
  await expect(reason).toHaveValue('不要了')
  await app.button('提交').tap()
  await expect(app.top).toContainText('退款金额：￥186.00退款说明：不要了')
})

test('leads on to what another phone has applied for meanwhile', async ({ app, server }) => {
  const order = demoOrder(server.shop, 'shipped')
  await app.open(`${FORM}?refund_type=2&order_details_id=${order.lines[0]!.id}&rType=true`, DEMO)
  await app.top.getByRole('textbox', { name: '退款说明' }).fill('还没收到')
  // Applies directly in the shop after the form has loaded, so the open form knows nothing of it
  // until the submit.
  applyForAfterSale(server.shop, order, order.lines, { kind: KIND.refundOnly, reason: '不要了' })
  await app.button('提交').tap()
  await app.expectStack(LIST)
  await expect(app.toast).toHaveText('该商品已在售后中，请勿重复申请')
  await expect(app.cards).toHaveCount(1)
})

test('cross-border goods are applied for as a whole', async ({ app, server }) => {
  const order = seedOrder(server.shop, { userId: 1, stage: 'paid', age: HOUR, items: [5001, 5101] })
  await app.open(LIST, DEMO)
  await app.go(`${BATCH}?orde_id=${order.id}`)
  await app.top.getByRole('checkbox').first().tap()
  await expect(app.toast).toHaveText('跨境商品不可单独申请')
  // Two goods but three ticked boxes: the tap on the first box has left no good out.
  await expect(app.top.getByRole('checkbox', { checked: true })).toHaveCount(3)

  await app.button('返回').tap()
  await app.button('申请退款').tap()
  await expect(app.top).toContainText(`(含税费${(order.tax / 100).toFixed(2)})`)
  await app.top.getByRole('textbox', { name: '退款说明' }).fill('不要了')
  await addPictures(app, 1, 1, /上传3张/)
  await app.button('提交').tap()
  await expect(app.top).toContainText('退款申请提交成功')
  await app.button('返回').tap()
  await app.expectStack(LIST, ORDER)

  await app.go(LIST)
  await app.cards.first().getByRole('button', { name: '查看详情' }).tap()
  await app.expectTop(DETAIL, { proType: '2' })
  await expect(app.top.locator('tbody tr')).toHaveCount(2)
  await expect(app.top).toContainText(`退款金额：￥${(order.total / 100).toFixed(2)}`)
  // The detail page has shown both goods and the whole total without a request to this address.
  expect(server.sent('app/order/Returndetail')).toEqual([])
})

test('the list searches, withdraws and confirms a replacement', async ({ app, server }) => {
  await app.open(LIST, DEMO)
  const search = app.top.getByRole('searchbox')
  await search.fill('GM')
  await app.button('搜索').tap()
  await app.scrollToEnd()
  // Works out from the records how many cards the search must find, so the count follows the demo
  // data. Scrolling to the end comes first, as the matches fill more than one page.
  const ordinary = server.shop.orders.filter(({ type, userId }) => type === 'GM' && userId === 1).map(({ id }) => id)
  await expect(app.cards).toHaveCount(server.shop.afterSales.filter(({ orderId }) => ordinary.includes(orderId)).length)
  expect(server.sent(ROWS).pop()).toMatchObject({ page: '2', keyword: 'GM', limit: '0' })
  await expect(search).toHaveValue('GM')
  await search.fill('')
  // Clearing the field is enough to load the first page without a keyword; tapping 搜索 with nothing
  // typed just brings the toast.
  await expect.poll(() => server.sent(ROWS).pop()).toMatchObject({ page: '1', keyword: '' })
  await app.button('搜索').tap()
  await expect(app.toast).toHaveText('请输入搜索关键词')

  await expect(app.card('挂耳咖啡')).toBeVisible()
  await app.doubleTap(app.button('撤销审核').first())
  await expect(app.toast).toHaveText('撤销成功')
  await expect(app.card('挂耳咖啡')).toBeHidden()
  await app.doubleTap(app.button('确认收货'))
  await expect(app.toast).toHaveText('收货成功')
  await expect(app.button('确认收货')).toBeHidden()
  expect(server.sent('app/order/Cancellation_of_application')).toHaveLength(1)
  expect(server.sent('app/return/confirm_receipt')).toMatchObject([{ r_type: '11' }])

  await app.button('联系客服').first().tap()
  await app.expectTop('/pagesE/message/service')
  // Emptied while the service page is on top, so the list has to be read afresh on the way back to
  // show that it is empty.
  server.shop.afterSales = []
  await app.back()
  await expect(app.top).toContainText('您还没有相关的订单哦')
})

test('the return form never shows the address of another application', async ({ app, server }) => {
  await app.open(LIST, DEMO)
  const sheet = app.top.getByRole('dialog', { name: '填写物流信息' })
  const address = sheet.getByRole('definition').first()
  await app.button('寄回商品').first().tap()
  await expect(address).toContainText('武夷山')
  await app.button('关闭').tap()

  const reconnect = server.cut('app/order/see_send')
  await app.button('寄回商品').last().tap()
  await expect(app.button('重新加载')).toBeVisible()
  // The first application's address must be gone while the second's cannot be loaded, or the goods
  // might be sent to the wrong place.
  await expect(address).toBeEmpty()
  reconnect()
  await app.button('重新加载').tap()
  await expect(address).toContainText('深圳')

  await app.button('提交').tap()
  await expect(app.toast).toHaveText('请选择快递名称')
  // One digit too many, so the form has to refuse the number before anything is sent.
  await fillReturnForm(app, '138001380001')
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('请填写正确的电话号码')
  await sheet.getByLabel('联系电话').fill('13800138000')
  await app.button('关闭').tap()
  await app.button('寄回商品').first().tap()
  // The waybill belongs to one parcel and is blank for the other application, while the phone
  // number is kept for the buyer.
  await expect(sheet.getByLabel('快递单号')).toHaveValue('')
  await expect(sheet.getByLabel('联系电话')).toHaveValue('13800138000')
  await fillReturnForm(app)
  // The return is recorded though its answer is lost: the sheet closes, one 寄回商品 is left and the
  // double tap has sent one request. The blanks typed into the waybill and the contact are gone
  // from it.
  server.loseAnswer('app/order/back_send')
  await app.doubleTap(app.button('提交'))
  await expect(sheet).toBeHidden()
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await expect(app.button('寄回商品')).toHaveCount(1)
  expect(server.sent('app/order/back_send')).toMatchObject([
    { kdname: '远行快递', kdcode: 'YX2048', lxr: '林知行', lxdh: '13800138000' },
  ])
})
