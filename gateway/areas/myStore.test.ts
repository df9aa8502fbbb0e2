/*
 * Runs store, coupon and checkout operations against a fresh demo shop in each test, through
 * callers bound to one account. Some tests also reach into the shop's records, to prepare a state
 * or to check what an operation left behind. The ids and coupon names used here must match the
 * demo data.
 */
import { expect, it } from 'vitest'
import { createShop } from '../demo'
import { MINUTE, now, setClock } from '../rules/clock'
import { callerOf, productOf, userOf } from '../testing'

it("refuses another's store, and another's records under the own store", () => {
  // The first two calls name store 1, which this caller doesn't own, and fail on the store. The
  // others fail one step later, on a record that isn't found under the caller's own store.
  const call = callerOf(createShop(), 'merchant2')
  const answers = [
    call('app/mch/my_wallet', { shop_id: 1 }),
    call('mch/promise/returnPromisePrice', { mch_id: 1 }),
    call('app/mch/del_store', { shop_id: 5, id: 2 }),
    call('app/coupon/del', { mch_id: 5, id: 60 }),
    call('app/platform_activities/del_pro', { id: 2 }),
  ]
  expect(answers.map(({ message }) => message)).toEqual([
    '无权操作该店铺',
    '无权操作该店铺',
    '门店不存在',
    '优惠券不存在',
    '活动商品不存在',
  ])
})

it('holds the name of an application, and opens its store some minutes later', async () => {
  const shop = createShop()
  const call = callerOf(shop, 'demo')
  // The application is refused unless `ID_number` has 18 characters and `tel` is 11 digits, so
  // keep those lengths when changing the values.
  const stated = {
    shop_information: '书',
    shop_range: '书',
    realname: '林知行',
    ID_number: '11010519491231002X',
    tel: '13800138000',
  }
  await call('app/mch/apply', { ...stated, name: '知行书屋', city_all: '浙江省-杭州市-西湖区', address: '路' })
  expect(call('app/mch/ownIndex').data.status).toBe(1)
  // The store doesn't exist yet at this point. The name is taken because pending applications are
  // searched as well as stores.
  expect(callerOf(shop, 'member')('app/mch/verify_store_name', { name: '知行书屋' }).message).toBe('店铺名称已存在')

  // Six minutes have to cover REVIEW_TIME, or the status would still be 1. The new store starts
  // without a deposit, hence `isPromisePay` false.
  setClock(shop, now(shop) + 6 * MINUTE)
  const { status, mch_data } = call('app/mch/ownIndex').data
  expect([status, mch_data.isPromisePay]).toEqual([2, false])
  expect(call('app/mch/into_set_shop', { shop_id: mch_data.shop_id }).data.list).toMatchObject([
    { name: '知行书屋', xian: '西湖区' },
  ])
})

it('pays out the balance and the deposit of a store that closes', () => {
  const shop = createShop()
  const owner = userOf(shop, 'merchant')
  const store = shop.stores[0]!
  // Added up before closing, because closing empties the store's balance and removes its deposit.
  const money = owner.balance + store.balance + store.deposit!.amount
  const close = () => callerOf(shop, 'merchant')('app/mch/cancellation_shop', { shop_id: 1 })
  // Keeps just the pickup orders, to show that they hold up a closure too.
  shop.orders = shop.orders.filter(({ pickup }) => pickup)
  expect(close().message).toMatch('未完成的订单')
  shop.orders = []
  expect(close().code).toBe(200)
  expect([owner.balance, store.balance, store.deposit]).toEqual([money, 0, undefined])
})

it.each([
  [22, ['岩茶普洱专享券']],
  [24, ['花茶白茶八八折']],
  [2, []],
])('a checkout of goods %i is offered only the coupons whose scope holds it', (goodsId, offered) => {
  const call = callerOf(createShop(), 'demo')
  // Coupon 62 can't be claimed, so at most two coupon names can turn up in the settlement.
  expect([60, 61, 62].map((id) => call('app/coupon/receive', { id }).code)).toEqual([200, 200, 109])
  const settlement = JSON.stringify(call('app/order/SettlementNew', { product: productOf(goodsId, 2) }).data)
  expect(['岩茶普洱专享券', '花茶白茶八八折'].filter((name) => settlement.includes(name))).toEqual(offered)
})

it('an edited coupon keeps its old terms for who has claimed it', () => {
  const shop = createShop()
  const buyer = callerOf(shop, 'demo')
  buyer('app/coupon/receive', { id: 60 })
  const call = callerOf(shop, 'merchant')
  const { data } = call('app/coupon/modify_page', { mch_id: 1, id: 60 })
  // Sends the edit page's own data back with a lower `money` and a `limitCount` of 1. The claimed
  // coupon must still show the amount from before the edit, and a second claim must fail.
  const change = { ...data, mch_id: 1, id: 60, money: '1', limitCount: 1, menu_list: data.product_name }
  expect(call('app/coupon/modify', change as never).message).toBe('修改成功')
  const amount = () =>
    buyer('app/coupon/mycoupon', { type: 0 }).data.list?.find(({ name }) => name === data.name)?.money
  expect(amount()).toBe(data.money)
  expect(buyer('app/coupon/receive', { id: 60 }).code).toBe(109)
})
