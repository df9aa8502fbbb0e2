/*
 * Follows orders from settlement to payment, closing and refund, mostly through the request
 * handlers a client would call. `start` gives a test a fresh shop, a signed-in demo user and
 * helpers that place, pay and wait, so no shop state passes between tests. Amounts in requests and
 * replies are in yuan, while those on orders, balances and ledgers are in cents. Time moves only
 * through the shop's clock, which also triggers automatic closing. Two order kinds defined here
 * exercise the hooks and payment terms that ordinary orders leave at their defaults.
 */
import { describe, expect, it } from 'vitest'
import type { PurchaseFields } from '@/api/checkout'
import { createShop, SAMPLES } from '../demo'
import { seedOrder } from '../demo/seedOrder'
import { byId, sum } from '../handlers'
import { callerOf, productOf, userOf } from '../testing'
import { refundable } from './afterSales'
import { carts, findSku } from './carts'
import { dateTime, DAY, instantOf, MINUTE, now, setClock, startOfDay } from './clock'
import { claims, usableClaims } from './coupons'
import { pointsEntries, walletEntries } from './ledgers'
import { defineOrderKind } from './orderKinds'
import { closeOrder, paidOf } from './orders'
import { PASSWORD_TRIES, receiveNotice } from './payments'
import { plainBasket } from './purchase'
import { totalOf } from './storeOrders'

/** Cart lines of two stores: 2 × 188 of store 4, and 128 of store 1. */
const CART = '1,3'
/**
 * Costs 59.9, or 5990 cents, the figure that the payment tests below rely on.
 */
const HONEY = productOf(SAMPLES.oneSku)

function start() {
  const shop = createShop()
  const user = userOf(shop, 'demo')
  // The demo's own orders would give stock and points back when time passes.
  shop.orders = []
  // Exactly these four claims replace whatever the demo has, so the preselected coupon and the
  // expected totals do not depend on other demo data. `splice` empties and refills the shop's own
  // array in place.
  const coupons = shop.coupons.filter(({ id }) => [1, 3, 5, 6].includes(id))
  claims(shop).splice(0, Infinity, ...coupons.map((coupon) => ({ user, coupon, claimedAt: now(shop) })))
  const call = callerOf(shop, 'demo')
  // Fails the test with the handler's message when no order comes back, so later lines can use the
  // result unchecked.
  const place = (fields: PurchaseFields = { product: HONEY }) => {
    const { data, message } = call('app/order/payment', fields)
    return byId(shop.orders, data?.order_id) ?? expect.fail(message)
  }
  const fromWallet = (sNo: string, payment_money: number) => call('app/pay/wallet_pay', { sNo, payment_money })
  const sheet = (sNo: string, total: number) => call('app/pay/alipay', { sNo, total })
  const wait = (ms: number) => setClock(shop, now(shop) + ms)
  return { shop, user, call, place, fromWallet, sheet, wait }
}

describe('both settlements and the order agree on', () => {
  const heavy = productOf(SAMPLES.freightByProvince)
  // The columns are name, request, total in yuan, further settlement members and grade. The cart
  // costs 2 × 188 + 128 = 504. Coupon 6 takes a tenth off store 1's 128, which is 12.8, and with
  // 30 from the platform makes 42.8. For the member, 504 first loses 50.4; the coupon then takes a
  // tenth of 115.2, so 453.6 − 11.52 = 442.08.
  it.each<[string, PurchaseFields, number, object?, number?]>([
    ['plain goods', { product: HONEY }, 59.9, { coupon_list: [], coupon_id: '0,0' }],
    ['the preselected coupon', { cart_id: CART, coupon_id: 0 }, 474, { coupon_id: '0,0,1,coupon' }],
    ['no coupon', { cart_id: CART, coupon_id: '0,0,0,none' }, 504, { total_discount: 0 }],
    ['a store and a platform coupon', { cart_id: CART, coupon_id: '0,6,1,coupon' }, 461.2, { coupon_money: 42.8 }],
    ['a member', { cart_id: CART, coupon_id: '0,6,0' }, 442.08, { grade_rate_amount: 50.4 }, 2],
    ['freight to the default address', { product: heavy, coupon_id: '0,0' }, 166, { freight: 8 }],
    ['freight to another province', { product: heavy, coupon_id: '0,0', address_id: 3 }, 183, { freight: 25 }],
    ['free shipping', { product: heavy, address_id: 3 }, 158, { freight: 25, total_discount: 25 }],
    ['pickup', { product: productOf(SAMPLES.pickup), shop_address_id: 2 }, 78, { shop_list: { id: 2 }, freight: 0 }],
    ['tax after the coupon', { product: productOf(SAMPLES.crossBorder) }, 216.02, { totalTaxation: '18.02' }],
    ['included tax', { product: productOf(SAMPLES.overTaxLimit), coupon_id: '0,0' }, 5680, { isInitTax: '1' }],
    ['a gift', { product: productOf(SAMPLES.gift) }, 830, { gift_list: { pid: 45 }, admin_mch_id: 5 }],
  ])('%s', (_, fields, total, figures = {}, gradeId = 0) => {
    const { shop, user, call, place } = start()
    // Rows without a grade use id 0, for which no discount is expected. `Infinity` keeps the
    // membership from running out.
    user.membership = { gradeId, until: Infinity }
    expect(call('app/order/SettlementNew', fields).data).toMatchObject({ total, ...figures })
    expect(call('app/order/Settlement', fields).data).toMatchObject({ total, ...figures })
    const order = place(fields)
    // Rounding is needed because a yuan figure times 100 need not be whole in floating point: 0.29
    // * 100 is slightly below 29.
    expect(order.total).toBe(Math.round(total * 100))
    // The shares of the lines, and below those of the stores, must add up to the total to the
    // cent. A discount or freight that is split with a rounding error would show here.
    expect(sum(order.lines, (line) => refundable(order, line))).toBe(order.total)
    expect(sum(order.parts, ({ storeId }) => totalOf(order, byId(shop.stores, storeId)!))).toBe(order.total)
  })
})

it('takes stock, coupons and cart lines, and gives the first two back when the time is up', () => {
  const { shop, user, place, wait } = start()
  // The stock of the two SKUs in the cart, then the number of coupons the user can still use.
  const held = () => [findSku(shop, 102).sku.stock, findSku(shop, 201).sku.stock, usableClaims(shop, user).length]
  const before = held()
  const order = place({ cart_id: CART, coupon_id: '0,6,1,coupon' })
  // Two pieces, one piece, and both the store's and the platform's coupon.
  expect(held()).toEqual([before[0]! - 2, before[1]! - 1, before[2]! - 2])
  expect(carts(shop).lines.filter(({ id }) => id === 1 || id === 3)).toEqual([])

  wait(29 * MINUTE)
  expect(order.status).toBe(0)
  // The clock jumps far past the limit in one step, but the closing must still be dated 30 minutes
  // after creation.
  wait(DAY)
  expect(order).toMatchObject({ status: 7, closedBy: 'time', closedAt: order.createdAt + 30 * MINUTE })
  expect(held()).toEqual(before)
})

it.each<[string, object, number]>([
  ['more than the stock', { product: productOf(8, 5) }, 109],
  ['a coupon below its threshold', { product: HONEY, coupon_id: '0,1,coupon' }, 432],
  ["another user's address", { product: HONEY, address_id: 4 }, 432],
  ['pickup without a store', { product: productOf(SAMPLES.pickup), shippingType: 2 }, 432],
  ['an unknown kind', { product: HONEY, type: 'XX' }, 109],
])('creates no order for %s', (_, fields, code) => {
  const { shop, call } = start()
  // Comparing the whole shop before and after shows that a refused request leaves nothing half
  // done, such as stock taken before a coupon was turned down.
  const before = JSON.stringify(shop)
  expect(call('app/order/payment', fields)).toMatchObject({ code, status: 0 })
  expect(JSON.stringify(shop)).toBe(before)
})

it('asks for an address except for virtual goods', () => {
  const call = callerOf(createShop(), 'nophone')
  expect(call('app/order/payment', { product: HONEY }).code).toBe(432)
  expect(call('app/order/payment', { product: productOf(SAMPLES.virtual), type: 'VI' }).code).toBe(200)
})

it('counts earlier orders against a purchase limit, unless they are closed', () => {
  const { shop, call, place } = start()
  // The limit is 2 pieces: after an order of 1, one remains, so 2 more are refused both by the
  // check and by the creation itself. Closing the first order frees its piece.
  const [one, two] = [1, 2].map((num) => ({ product: productOf(SAMPLES.purchaseLimit, num) }))
  const order = place(one)
  expect(call('app.order.checkGoodsLimit', two)).toMatchObject({ code: 50942, data: [{ remainNum: 1 }] })
  expect(call('app/order/payment', two).code).toBe(109)
  closeOrder(shop, order, 'buyer')
  expect(call('app.order.checkGoodsLimit', two).code).toBe(200)
})

describe('a payment', () => {
  it('from the wallet counts once, and comes back when the order is closed', () => {
    const { shop, user, place, fromWallet, sheet } = start()
    const balance = user.balance
    const order = place()
    expect([fromWallet(order.sNo, 59.9).code, fromWallet(order.sNo, 59.9).code]).toEqual([200, 109])
    expect(sheet(order.sNo, 59.9).message).toBe('订单已支付')
    expect(order.status).toBe(1)
    closeOrder(shop, order, 'store')
    // Newest first, so the refund precedes the payment. `balanceAfter` is worked out backwards
    // from the present balance: the refund leaves the starting balance, the payment 5990 less.
    expect(walletEntries(shop, user).slice(0, 2)).toMatchObject([
      { type: 23, amount: 5990, balanceAfter: balance },
      { type: 4, amount: -5990, balanceAfter: balance - 5990, sNo: order.sNo },
    ])
  })

  // A notice may arrive more than once, and a buyer may pay two sheets for one order. The first
  // notice pays the order; the second sheet's money goes to the wallet, once, although its notice
  // also comes twice.
  it('through a sheet counts with its first notice, and only one of two sheets does', () => {
    const { shop, user, place, sheet } = start()
    const balance = user.balance
    const order = place()
    const first = sheet(order.sNo, 59.9).data
    const second = sheet(order.sNo, 59.9).data
    expect(order.status).toBe(0)
    receiveNotice(shop, first)
    receiveNotice(shop, first)
    receiveNotice(shop, second)
    receiveNotice(shop, second)
    expect(user.balance).toBe(balance + 5990)
    expect(order).toMatchObject({ status: 1, payments: [{ method: 'alipay', amount: 5990 }] })
  })

  it("is refused for a wrong amount, another's order, a short balance and a closed order", () => {
    const { shop, user, place, fromWallet, sheet, wait } = start()
    const order = place()
    const { sNo } = order
    expect([fromWallet(sNo, 59).code, sheet(sNo, 60).code]).toEqual([109, 109])
    // Someone else's order gets the answer for one that does not exist, while a call without a
    // user gets 203.
    expect(callerOf(shop, 'merchant')('app/pay/alipay', { sNo, total: 59.9 }).message).toBe('订单不存在')
    expect(callerOf(shop)('app/pay/alipay', { sNo, total: 59.9 }).code).toBe(203)
    // One cent less than the price.
    user.balance = 5989
    expect(fromWallet(sNo, 59.9).code).toBe(112)
    // The sheet is opened in time but its notice comes after the order has closed at 30 minutes.
    // The order must take no payment, and the 5990 cents go to the wallet.
    const late = sheet(sNo, 59.9).data
    wait(31 * MINUTE)
    receiveNotice(shop, late)
    expect([order.payments, user.balance]).toEqual([[], 5989 + 5990])
  })

  it("pays a store's deposit once", () => {
    const { shop } = start()
    const store = shop.stores[0]!
    const owner = userOf(shop, 'merchant')
    const call = callerOf(shop, 'merchant')
    store.deposit = undefined
    // Enough for three deposits, so a second charge would show in the balance and not be refused
    // for lack of money.
    owner.balance = 3 * shop.mall.storeDeposit
    const pay = (pwd: string) =>
      call('mch/promise/payment', { mch_id: 1, money: 1000, pwd, payType: 'wallet_pay' }).code
    // The wrong password must not use up the payment: the right one still succeeds, and only the
    // repeat is refused.
    expect([pay('000000'), pay('123456'), pay('123456')]).toEqual([999, 200, 109])
    expect(owner.balance).toBe(2 * shop.mall.storeDeposit)
  })
})

describe('a kind of its own', () => {
  const DEPOSIT = 1000
  // Kinds live in a map shared by the whole module, and a type defined twice throws. Defining them
  // in the `describe` body runs this once, before the tests.
  defineOrderKind({
    type: 'T1',
    basket: (fields, context) => ({
      items: plainBasket(fields, context).items.map((item) => ({ ...item, price: 3000, points: 100 })),
    }),
    // Each piece costs 3000 cents, so one piece asks for 1000 first and, once that is paid, for
    // the remaining 2000.
    due: (_shop, order) => (paidOf(order) ? order.total - paidOf(order) : DEPOSIT),
    closesAt: (_shop, order) => order.createdAt + DAY,
    forfeit: () => DEPOSIT,
    paid: (_shop, order) => (order.status = 9),
  })
  defineOrderKind({ type: 'T2', basket: plainBasket, inParts: true, withoutToken: true, withoutEnvelope: true })

  it('is paid in two steps under one number', () => {
    const { call, place, fromWallet, wait } = start()
    const order = place({ type: 'T1', product: HONEY })
    // Paying all 30 at once is refused, because only the 10 that are due now may be paid.
    expect([fromWallet(order.sNo, 30).code, fromWallet(order.sNo, 10).code]).toEqual([109, 200])
    // Longer than the usual 30 minutes, but within the day that `closesAt` allows.
    wait(60 * MINUTE)
    expect(call('app/order/order_details', { order_id: order.id }).data).toMatchObject({ status: 0, z_price: 20 })
    fromWallet(order.sNo, 20)
    expect(order.status).toBe(9)
  })

  it('gets its points back on closing, but not what it forfeits', () => {
    const { shop, user, place, fromWallet, wait } = start()
    const { score, balance } = user
    fromWallet(place({ type: 'T1', product: HONEY }).sNo, 10)
    wait(2 * DAY)
    // The 1000 paid equal what is forfeited, so no money comes back, whereas the 100 points do.
    expect(user).toMatchObject({ score, balance: balance - DEPOSIT })
    expect(pointsEntries(shop, user).slice(0, 2)).toMatchObject([{ points: 100 }, { points: -100 }])
  })

  it('takes a part from the wallet and the rest through a sheet', () => {
    const { shop, call, place, fromWallet } = start()
    const order = place({ type: 'T2', product: HONEY })
    fromWallet(order.sNo, 50)
    const shown = (operation: 'app/order/order_details' | 'app/order/order_detailsNew') =>
      call(operation, { order_id: order.id }).data.z_price
    // After 50 from the wallet, one operation still shows the full price and the other only the
    // 9.9 that are left.
    expect([shown('app/order/order_detailsNew'), shown('app/order/order_details')]).toEqual([59.9, 9.9])
    const order_list = JSON.stringify({ sNo: order.sNo })
    // The caller has no user, and the reply is used directly as the notice, without a `data`
    // member around it.
    receiveNotice(shop, String(callerOf(shop)('app/pay/', { order_list, type: 'alipay', total: 9.9 })))
    expect(order).toMatchObject({ status: 1, payments: [{ amount: 5000 }, { amount: 990 }] })
  })
})

it('locks the payment password until the next day', () => {
  const { shop, call, wait } = start()
  // Starting at midnight puts all the wrong tries on one day and makes the later wait of a day end
  // on the next.
  setClock(shop, startOfDay(now(shop)) + DAY)
  const enter = (password: string) => call('app/user/payment_password', { password })
  const left = Array.from({ length: PASSWORD_TRIES }, () => enter('000000').data.enterless)
  expect(left).toEqual([true, true, true, true, false])
  // Even the right password is refused while the lock lasts.
  expect(enter('123456').message).toBe('已被锁定,请明天再试')
  wait(DAY)
  expect(enter('123456').code).toBe(200)
})

it('seeds an order of the past without taking anything', () => {
  const { shop, user } = start()
  const before = JSON.stringify([shop.goods, user])
  const order = seedOrder(shop, { userId: 1, items: [401, { skuId: 201, quantity: 2 }], age: DAY, stage: 'received' })
  // 5990 for SKU 401 plus 2 × 12800 for SKU 201 makes 31590.
  expect(order).toMatchObject({ status: 5, total: 31590, payments: [{ amount: 31590 }] })
  const times = [order.createdAt, order.paidAt!, order.shippedAt!, order.receivedAt!, now(shop)]
  // `sort` without a comparator compares the numbers as text, which gives the order of time only
  // as long as they have equally many digits.
  expect(times).toEqual([...times].sort())
  expect(JSON.stringify([shop.goods, user])).toBe(before)
})

it('writes and reads times at +08:00', () => {
  // Months count from 0, so this is 31 January, 16:30 UTC. Eight hours later it is already 1
  // February, which tests the change of both day and month.
  const time = Date.UTC(2025, 0, 31, 16, 30)
  expect(dateTime(time)).toBe('2025-02-01 00:30:00')
  expect([instantOf(dateTime(time)), instantOf('2025-02-01')]).toEqual([time, startOfDay(time)])
})
