/*
 * Follows paid orders through the merchant's pages, from shipping or pickup to refund. Buyer steps
 * that are not under test are made directly on the server's shop, while the merchant's steps go
 * through the app. Both work on the same data, so a test can compare the screen, the requests sent
 * and the shop's own records. Amounts are kept in hundredths and shown with two decimals.
 */
import { OWN_DELIVERY_GOODS } from '../../gateway/demo/storeMoney'
import { afterSaleOf, applyForAfterSale, sendBack } from '../../gateway/rules/afterSales'
import { dayOf } from '../../gateway/rules/clock'
import { callerOf } from '../../gateway/testing'
import { settle } from '../everywhere/checks'
import { expect, MINUTE, productOf, test } from '../harness'
import { PAGES, pick, tick } from '../myStore/steps'

const LIST = `${PAGES}/myOrder`
const WAYBILL = 'app.logistics.order.delivery.submit'

test('two goods are shipped in two ways, and a part of one is refunded', async ({ app, server }) => {
  test.slow()
  const { shop } = server
  const buyer = callerOf(shop, 'demo')
  // The variant's id is derived from the product's: product 2 gives 201. The two cart ids are then
  // joined into a single order.
  const inCart = [2, OWN_DELIVERY_GOODS].map(
    (pro_id) =>
      buyer('app/product/add_cart', { pro_id, attribute_id: pro_id * 100 + 1, num: 1, type: 'addcart' }).data.cart_id,
  )
  const order = server.payOrder(server.placeOrder({ cart_id: inCart.join() }), 'wallet_pay')
  // The lines are picked by shipping method, so their order within the order does not matter.
  const [express, own] = [0, 1].map((method) => order.lines.find(({ shippingMethod }) => shippingMethod === method)!)
  // Read after the payment, so that the refund is the only change left to measure.
  const wallet = server.user().balance
  // Without exact, a button whose longer name contains the wanted one would match too.
  const onCard = (name: string) => app.card(order.sNo).getByRole('button', { name, exact: true })

  await app.open(`${LIST}?status=dfh`, { user: 'merchant' })
  await onCard('发货').tap()
  await tick(app, express!.title).tap()
  await tick(app, own!.title).tap()
  // The second tick is refused, so only the express line goes into the form that follows.
  await expect(app.toast).toHaveText('不同配送方式的商品请分别发货')
  await app.button('发货').tap()
  await app.button(/请选择快递公司/).tap()
  await pick(app)
  await app.button(/请选择服务类型/).tap()
  await pick(app)
  for (const measure of ['重量', '长度', '宽度', '高度']) await app.field(`请输入${measure}`).fill('2')
  // Going back from a form with entries asks first; the answer chosen here stays on it, and the
  // entries are submitted below.
  await app.back()
  await app.answer('继续填写')
  await app.radio('是').last().tap()
  await app.button(/请选择上门时间/).tap()
  // Picks the year after the current one: if the day a minute from now begins with 2030, the
  // choice is 2031年.
  await pick(app, `${Number(dayOf(Date.now() + MINUTE).slice(0, 4)) + 1}年`)
  await app.doubleTap(app.button('确认').first())
  await app.expectTop(LIST, { status: 'dfh' })
  // The array must match in length, so the double tap may have sent one waybill only. Ten digits
  // mean a time in seconds, not milliseconds.
  expect(server.sent(WAYBILL)).toMatchObject([
    { serviceType: '0', customRemark: '无', expectTime: expect.stringMatching(/^\d{10}$/) },
  ])

  // The order is still in this list because its other line has not been shipped. It leaves only
  // after the second shipment.
  await onCard('发货').tap()
  await tick(app, '全选').tap()
  await app.button('发货').tap()
  await app.field('请输入配送员姓名').fill('阿青')
  await app.field('请输入配送员手机').fill('13800138099')
  await app.button('确认').tap()
  await app.expectTop(LIST, { status: 'dfh' })
  await settle(app, server)
  await expect(app.card(order.sNo)).toBeHidden()
  expect(buyer('app.logistics.order.list', { sNo: order.sNo }).data).toMatchObject({
    logisticsList: [{ deliveryName: '远行快递' }],
    shipperList: [{ shipperName: '阿青' }],
  })

  expect(buyer('app/order/ok_Order', { order_id: order.id }).code).toBe(200)
  // The request is entered behind the app's back, so the tab is tapped to see it. The same holds
  // after sendBack() below.
  applyForAfterSale(shop, order, [express!], { kind: 1, reason: '买多了' })
  await app.tab('退货').tap()
  await onCard('审核').tap()
  await app.button('通过').tap()
  await expect(app.card(order.sNo)).toContainText('审核通过')
  sendBack(shop, afterSaleOf(shop, express!)!, { company: '远行快递', number: 'YX1', name: '林', tel: '13800138000' })
  await app.tab('退货').tap()
  await onCard('审核').tap()
  await app.button('通过').tap()
  // More than can be refunded: the field falls back to the cap. The cap is stored in hundredths,
  // so 1250 would read 12.50.
  await app.field('请输入退款金额').fill('9999')
  await expect(app.field('请输入退款金额')).toHaveValue((afterSaleOf(shop, express!)!.amount / 100).toFixed(2))
  await app.field('请输入退款金额').fill('30')
  await app.answer('确认')
  await expect(app.card(order.sNo)).toContainText('已退款')
  // The 30 typed above are 3000 hundredths.
  expect(server.user().balance).toBe(wallet + 3000)

  await app.go(`${PAGES}/records`)
  await expect(app.card(order.sNo)).toContainText(`+${(order.total / 100).toFixed(2)}`)
  await app.tab('支出').tap()
  await expect(app.card(order.sNo)).toContainText('-30.00')
})

test('a pickup code is good once', async ({ app, server }) => {
  const order = server.payOrder(server.placeOrder({ product: productOf(52), shop_address_id: '1' }))
  await app.open(LIST, { user: 'merchant' })
  await app.card(order.sNo).getByRole('button', { name: '自提扫码' }).tap()
  // The scanned text is the code, a comma and the order number; the request must carry the code
  // alone.
  await app.dialog.getByRole('textbox').fill(`${order.pickup?.code},${order.sNo}`)
  await app.answer('确定')
  await expect(app.top).toContainText('商品自提成功~')
  expect(server.sent('app/mch/sweep_extraction_code')).toMatchObject([{ extraction_code: order.pickup?.code }])

  // The same code is now typed on the other page, which must know that it has been used.
  await app.go(`${PAGES}/QRdraw`)
  await app.field('请输入提取验证码').fill(order.pickup?.code ?? '')
  await app.button('验证').tap()
  await expect(app.toast).toHaveText('该订单已提货')
})

test("a pickup whose answer is lost is not taken for the customer's second", async ({ app, server }) => {
  const order = server.payOrder(server.placeOrder({ product: productOf(52), shop_address_id: '1' }))
  // The shop carries out the pickup but the app never hears of it, until end() restores the
  // answers.
  const end = server.loseAnswer('app/mch/verification_extraction_code')
  await app.open(`${PAGES}/QRdraw`, { user: 'merchant' })
  await app.field('请输入提取验证码').fill(order.pickup?.code ?? '')
  await app.button('验证').tap()
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  end()
  // The code is used up by now, yet the page may not simply call the order collected as in the
  // test above: it remembers the lost answer and says that the first try may have worked.
  await app.button('验证').tap()
  await expect(app.dialog).toContainText('订单可能已核销成功')
})
