/*
 * Plays auctions through the public handlers with two callers on one demo shop, shifting the
 * shop's clock to reach later phases. The first test follows deposits and bids to the end of a
 * lot, the second follows the winner's order. Steps build on one another, so their order matters.
 */
import { expect, test } from 'vitest'
import { createShop } from '../demo'
import { AUCTIONS } from '../demo/auctions'
import { asOf, DAY, now } from '../rules/clock'
import { callerOf, userOf } from '../testing'

const wallet = { type: 'wallet_pay', password: '123456', address_id: 1 } as const

test('a deposit is taken once, bids keep the rules, and the loser gets the deposit back', () => {
  const shop = createShop()
  const demo = callerOf(shop, 'demo')
  const rival = callerOf(shop, 'suwanqing')
  const id = AUCTIONS.noBids
  const user = userOf(shop, 'demo')
  const before = user.balance

  asOf(shop, now(shop), () => {
    // 65 is an acceptable price, as the later bid shows, so the missing deposit alone causes this
    // refusal.
    expect(demo('app/auction/bid', { id, price: 65 }).message).toBe('请先交纳保证金')
    expect(demo('app/auction/go_pay', { id, ...wallet, password: '000000' }).code).toBe(110)
    expect(demo('app/auction/go_pay', { id, ...wallet }).data.status).toBe(2)
    expect(demo('app/auction/go_pay', { id, ...wallet }).message).toBe('您已交纳保证金')
    // The balance is in cents: one deposit of 30.00 has gone, and neither the wrong password nor
    // the second attempt took anything.
    expect(user.balance).toBe(before - 3000)

    // One cent under the lowest bid, to pin the limit itself; 65 then passes.
    expect(demo('app/auction/bid', { id, price: 64.99 }).message).toBe('出价不得低于65.00元')
    expect(demo('app/auction/bid', { id, price: 65 }).code).toBe(200)
    // The rival's bid at the same price succeeds below, so what stops this one is the wait between
    // a bidder's own bids.
    expect(demo('app/auction/bid', { id, price: 70 }).message).toMatch('频繁')
    expect(demo('app/auction/detail', { id }).data.res[0]?.wait_time).toBe(5)
    expect(rival('app/auction/bid', { id, price: 70 }).code).toBe(200)
    expect(demo('app/auction/bid', { id: AUCTIONS.upcomingJoined, price: 999 }).message).toBe('不在竞拍时间内')
  })
  asOf(shop, now(shop) + 2.5 * DAY, () => {
    expect(demo('app/auction/bid', { id, price: 99 }).message).toBe('不在竞拍时间内')
    // Both callers read the same lot: 2 marks the outbid user and 3 the winner.
    expect([demo, rival].map((call) => call('app/auction/end_detail', { id }).data.res[0]?.mark)).toEqual([2, 3])
    // The deposit number ties both movements together, the payment first and its return after the
    // end.
    expect(shop.walletLedger.filter(({ sNo }) => sNo === `YJ${id}U1`).map(({ amount }) => amount)).toEqual([
      -3000, 3000,
    ])
  })
})

test('only the winner orders, once, and an order that stays unpaid forfeits the lot', () => {
  const shop = createShop()
  const demo = callerOf(shop, 'demo')
  const order = { type: 'JP', auction_id: AUCTIONS.won, address_id: 1 }
  const row = () => demo('app/auction/index', { type: 'my', page: 1 }).data.res?.find(({ id }) => id === AUCTIONS.won)

  expect(callerOf(shop, 'suwanqing')('app/order/payment', order).message).toBe('您未拍得该商品')
  expect(row()).toMatchObject({ mark: 3, trade_no: undefined })
  // A day later the row has a trade number although no order was placed, while the mark stays at
  // 3.
  expect(asOf(shop, now(shop) + DAY, row)).toMatchObject({ mark: 3, trade_no: expect.any(String) })
  const { sNo } = demo('app/order/payment', order).data
  expect(demo('app/order/payment', order).message).toBe('该竞拍已生成订单')
  expect(row()).toMatchObject({ mark: 4, is_buy: 0, trade_no: sNo })
  // The unpaid order moves the mark from 4 back to 3, yet its number remains on the row.
  expect(asOf(shop, now(shop) + DAY, row)).toMatchObject({ mark: 3, trade_no: sNo })
})
