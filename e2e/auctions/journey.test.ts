import { callerOf } from '../../gateway/testing'
import { DAY, expect, MINUTE, test } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'
import { AUCTIONS, bid, BIDDING, CHECKOUT, chooseWay, confirm, LIST, MINE, pickAddress } from './auctions'

test('a lot is found, bid for, won and paid', async ({ app, server }) => {
  test.slow()
  const id = AUCTIONS.noBids
  server.verifyRealName()
  await app.open(LIST, { user: 'demo' })
  await app.card('陶瓷花瓶').click()
  await pickAddress(app)
  await chooseWay(app, '余额支付')
  await confirm(app).click()
  await typePassword(app, '000000')
  await expect(app.toast).toHaveText('您输入密码错误,请重新输入')
  await typePassword(app, '123456')
  await app.expectStack(LIST, BIDDING)
  expect(server.sent('app/auction/go_pay')[1]).toMatchObject({ id: `${id}`, type: 'wallet_pay', address_id: '2' })

  await app.button('出价').click()
  await bid(app, '')
  await expect(app.toast).toHaveText('请输入正确的金额')
  await bid(app, '64.99')
  await expect(app.toast).toHaveText('出价幅度过低')
  await bid(app, '65')
  await expect(app.top.getByText('丨1 条')).toBeVisible()

  await app.passTime(MINUTE)
  await app.button('出价').click()
  callerOf(server.shop, 'suwanqing')('app/auction/bid', { id, price: 120 })
  await expect(app.top.getByText('出价不得低于 125.00 元')).toBeVisible({ timeout: 15_000 })
  await bid(app, '125')
  await expect(app.top.getByText('丨3 条')).toBeVisible()

  await app.passTime(2 * DAY)
  await expect(app.top.getByText('恭喜 林** 成功获拍')).toBeVisible()

  await app.go(MINE)
  await app.card('陶瓷花瓶').click()
  await confirm(app).click()
  await app.expectTop(CHECKOUT)
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await expect(app.top.getByText('支付成功').first()).toBeVisible()
  await app.back()
  await expect(app.top.getByText('已完成')).toBeVisible()
  await expect(confirm(app)).toBeHidden()
  await app.back()
  await app.card('陶瓷花瓶').getByRole('button', { name: '我的订单' }).click()
  await expect(app.cards.first()).toContainText(/待发货.*陶瓷花瓶/)

  const orders = server.shop.orders.filter(({ marks }) => marks.auctionId === id)
  expect(orders).toMatchObject([{ type: 'JP', lines: [{ price: 12500 }], payments: [{ method: 'wallet_pay' }] }])
  const entries = server.shop.walletLedger.filter(({ sNo }) => sNo === `YJ${id}U1` || sNo === orders[0]?.sNo)
  expect(entries.map(({ amount }) => amount)).toEqual([-3000, -Number(orders[0]?.total), 3000])
})
