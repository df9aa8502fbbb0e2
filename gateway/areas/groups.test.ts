/*
 * Runs whole purchases through the shop's handlers and checks the outcome, with a group left to
 * expire in one test and a bargain in the other, each on its own shop so that clock and balances
 * don't carry over.
 */
import { expect, test } from 'vitest'
import { createShop } from '../demo'
import { DAY, now, setClock } from '../rules/clock'
import { callerOf, userOf } from '../testing'

test('a group is priced by the shop, and paid back when its time is up', () => {
  const shop = createShop()
  const call = callerOf(shop, 'demo')
  const demo = userOf(shop, 'demo')
  const piece = { pro_id: 4, sizeid: 401, num: 1, man_num: 2, activity_no: 'PT1004' }
  const { order: sNo } = call('app/groupbuy/createOrder', piece).data
  const before = demo.balance
  // The amount must match the shop's own price, 80% of 59.90, which is 47.92.
  expect(call('app/pay/wallet_pay', { sNo, payment_money: 0.01 }).code).not.toBe(200)
  expect(call('app/pay/wallet_pay', { sNo, payment_money: 47.92 }).code).toBe(200)

  setClock(shop, now(shop) + DAY)
  const { groupmsg, ptcode, min_price } = call('app/groupbuy/group_other_detail', { oid: sNo }).data
  expect([min_price, groupmsg.price]).toEqual(['47.92', '59.90'])
  expect([groupmsg.ptstatus, demo.balance]).toEqual([3, before])
  const join = callerOf(shop, 'suwanqing')('app/groupbuy/createOrder', { ...piece, frompage: 'cantuan', ptcode })
  expect(join.data).toEqual({ code: 500, msg: '该团已结束' })
})

test('a bargain starts once, and a friend cuts once', () => {
  const shop = createShop()
  const start = () => callerOf(shop, 'demo')('app/bargain/createbargain', { bargain_id: 9 }).data
  const { order_no } = start()
  expect(start()).toMatchObject({ order_no, bargain_money: '0.00' })
  // Array entries run left to right, so the code comes from a first cut and the message from a
  // second one.
  const help = () => callerOf(shop, 'member')('app/bargain/helpbargain', { order_no })
  expect([help().code, help().message]).toEqual([200, '您已帮好友砍过价了'])
})
