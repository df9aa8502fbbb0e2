/*
 * Tests the distribution handlers and rules by calling them as named demo accounts, each test on
 * its own fresh shop. Reviews are made to pass by moving the shop's clock forward, not by waiting.
 */
import { expect, it } from 'vitest'
import { createShop } from '../demo'
import { seedOrder, type OrderSeed } from '../demo/seedOrder'
import { DAY, instantOf, MINUTE, now, setClock } from '../rules/clock'
import { balancesOf, earningsOf } from '../rules/distribution'
import { receiveOrder } from '../rules/fulfilment'
import { lineTotal } from '../rules/orders'
import { sendCode } from '../rules/sms'
import { callerOf, contextOf, userOf } from '../testing'

it('starts with every amount above zero, a full ranking for the year and a free place today', () => {
  // The time is fixed because the rankings depend on the period around it: 2 places are taken for
  // type 1 and all 10 for type 4.
  const time = instantOf('2025-06-18 10:00:00')
  const shop = createShop(time)
  setClock(shop, time)
  const ranked = (type: number) => callerOf(shop, 'demo')('app/commcenter/getRanking', { type }).data.ranking.length
  expect(Math.min(...Object.values(balancesOf(shop, 1)))).toBeGreaterThan(0)
  expect([ranked(1), ranked(4)]).toEqual([2, 10])
})

it('files a withdrawal once, within its limits, and pays it later', () => {
  const shop = createShop()
  let code = ''
  // Reads code at the moment of the call, so sendCode below must have filled it before a
  // withdrawal can succeed.
  const withdraw = (amoney: string, account = 'demo') =>
    callerOf(shop, account)('app/commcenter/withdrawals', { amoney, code, mobile: userOf(shop, account).mobile })
  const before = balancesOf(shop, 1)
  sendCode({ ...contextOf(shop), log: (line) => (code = line.slice(-6)) }, userOf(shop, 'demo').mobile, 6)

  // These three fail on the amount, before the code is spent, so the same code still works for the
  // 100 below.
  expect(['abc', '9.99', '500.01'].map((amount) => withdraw(amount).code)).toEqual([109, 109, 109])
  // The code went to another account's phone, yet the message is about the balance, because the
  // balance is checked before the phone and the code.
  expect(withdraw('10', 'newagent').message).toBe('可提现佣金不足')
  expect([withdraw('100').code, withdraw('100').code]).toEqual([200, 109])
  setClock(shop, now(shop) + 11 * MINUTE)
  // Balances are in cents, so the 100 withdrawn appears as 10_000.
  expect(balancesOf(shop, 1)).toMatchObject({ available: before.available - 10_000, paid: before.paid + 10_000 })
})

it('takes one application with a known referrer, and approves it later', () => {
  const shop = createShop()
  const call = callerOf(shop, 'xuxiaoman')
  const { mobile } = userOf(shop, 'xuxiaoman')
  const apply = (userId: string) => call('plugin.distribution.applyBuilderLevel', { name: '许', mobile, userId }).code
  // The unknown referrer must leave no application behind, or the second call would be refused as
  // a repeat like the third.
  expect(['9999', '1001', '1001'].map(apply)).toEqual([109, 200, 109])
  expect(call('app/commcenter/index').data.is_distribution).toBe(0)
  setClock(shop, now(shop) + 11 * MINUTE)
  expect(call('app/commcenter/index').data.is_distribution).toBe(1)
})

it('takes back the refunded share of a commission', () => {
  const shop = createShop()
  const { order, amount } = earningsOf(shop, 1)[0]!
  const [line] = order.lines
  // Refunds a quarter of the line on the live order, so a commission of 1000 should be worked out
  // anew as 750. This holds when the line carries the whole commission.
  line!.refunded = lineTotal(line!) / 4
  expect(earningsOf(shop, 1)[0]?.amount).toBe(Math.round((amount * 3) / 4))
})

it('a link binds who signs in by password, and the first order received pays the invitation', () => {
  const shop = createShop()
  const [referrer, newcomer] = ['demo', 'nophone'].map((account) => userOf(shop, account))
  const login = { phone: 'nophone', password: 'demo1234', clientid: '', pid: referrer!.userId }
  expect(callerOf(shop)('app/login/login', login).code).toBe(200)
  // Copies the number before any order is received, since the user object itself changes.
  const { balance } = referrer!
  const order: OrderSeed = { userId: newcomer!.id, stage: 'shipped', age: DAY, items: [401] }
  receiveOrder(shop, seedOrder(shop, order))
  receiveOrder(shop, seedOrder(shop, order))
  // Two orders were received but the reward is 2000 once, not 4000.
  expect(referrer!.balance).toBe(balance + 2000)
})
