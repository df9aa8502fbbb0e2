import { now } from '../../gateway/rules/clock'
import { DAY, expect, SAMPLES, test } from '../harness'
import { submitOrder } from '../harness/paying'

test("the payment dialog tells the gateway, and the browser's clock moves with the gateway's", async ({
  app,
  server,
}) => {
  server.verifyRealName()
  await app.passTime(3 * DAY)
  const order = server.placeOrder(SAMPLES.oneSku)
  await app.open(`/pagesE/order/order_payment?order_id=${order.id}`, { user: 'demo' })
  expect(Math.abs((await app.page.evaluate(() => new Date().getTime())) - now(server.shop))).toBeLessThan(DAY)
  expect(order.createdAt).toBeGreaterThan(Date.now() + 2 * DAY)

  await submitOrder(app, '微信支付')
  await app.answerPayment('paidWithoutResult')
  await app.expectTop('/pagesE/pay/payResult')
  expect(order).toMatchObject({ status: 1, payments: [{ method: 'app_wechat', amount: order.total }] })
})
