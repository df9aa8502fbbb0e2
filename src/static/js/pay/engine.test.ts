import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { post } from '@/common/req/request'
import { beginSession } from '@/common/session'
import { feedback, NO_CONNECTION } from '@/platform/feedback'
import { currentPage, navigateBack, navigateTo, pressBack, stack } from '@/platform/pages'
import { PhoneError } from '@/platform/phone'
import { usePageTable } from '@/platform/pages/navigation'
import { storage } from '@/platform/storage'
import { withQuery, type QueryValues } from '@/platform/url'
import { routes } from '@/routes'
import { store } from '@/store'
import { deferred, fakeServer, mountPages, recordingPhone, type Sent } from '@/testing'
import {
  createCheckout,
  pricingFields,
  quoteOf,
  reprice,
  sChange,
  setRemark,
  show,
  type Checkout,
  type CheckoutHost,
  type HostOf,
} from './checkout'
import { bindCouponChange, couponOrderMixin } from './coupons'
import { leave, order_pay } from './engine'
import { auctionOrderMixin, plainOrder, seckillOrderMixin } from './kinds'
import type { PayChoiceKey } from './methods'
import { SECOND_PAYMENT, isDoubtful } from './doubts'
import type { OrderState } from './orderState'
import { resume } from './outcome'
import { createPayment, setTotal, show_pay_way, takeOrder, type Creation, type PayHost, type Payment } from './payment'
import { purchaseHost } from './purchase'
import { UNCONFIRMED_PAYMENT } from './sheet'
import { _pay_fail_pt, createdBy, depositSteps, orderEndings } from './endings'
import { takeUnpaidOrder, unpaidOrderHost } from './unpaidOrder'
import { groupHost } from '../group/payfor'
import { pointsHost } from '../points/pointsOrder'
import { presaleHost } from '../preSale/checkout'
import { seckillHost } from '../seckill/checkout'

const PAGE = '/pagesE/pay/orderDetailsr'
const RESULT = '/pagesE/pay/payResult'
const SETTLE = 'app/order/SettlementNew'
const CREATE = 'app/order/payment'
const WALLET = 'app/pay/wallet_pay'
const WECHAT = 'app/pay/wxv3'
const DETAILS = 'app/order/order_details'
const DEPOSIT = 'mch/promise/payment'

const product = '[{"pid":1},{"cid":2},{"num":1},{}]'
const flashProduct = '[{"pid":1},{"cid":2},{"num":1},{"sec_id":8}]'
const order = { sNo: 'GM1', order_id: 5, total: 30, order_real_no: 'R1' }
const buyer = { payment: { app_wechat: '1', wallet_pay: 1 }, user_money: 100, password_status: 1, enterless: true }
const settlement = {
  ...buyer,
  total: '30.00',
  coupon_id: '4,0',
  time_id: 6,
  address: { id: 3, name: '林' },
  shop_status: 1,
  shop_list: { id: 9 },
  coupon_list: [{ coupon_id: 7, discount_type: 'coupon' }],
  products: [{ list: [{ list: [{ product_title: '杯&壶' }] }] }],
}

const ok = (data?: unknown) => ({ code: 200, data })
const lost = () => Promise.reject(new Error())

let replies: Record<string, unknown>
let sent: Sent[]
let phone: ReturnType<typeof recordingPhone>

beforeEach(async () => {
  replies = {
    [SETTLE]: ok(settlement),
    [CREATE]: ok(order),
    [WECHAT]: ok({ prepayid: 'p' }),
    [DEPOSIT]: ok({ orderNo: 'B1', orderId: 2, total: 30 }),
    [DETAILS]: () => ok({ status: hasPaid() ? 1 : 0, z_price: 30 }),
  }
  sent = fakeServer(({ operation }) => {
    const reply = replies[operation] ?? ok()
    return typeof reply === 'function' ? reply() : reply
  })
  phone = recordingPhone()
  store.SET_ACCESS_ID('token')
  await mountPages()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => void vi.useRealTimers())

/** Whether a sheet has taken the money. */
const hasPaid = () =>
  [phone.payWithWechat, phone.payWithAlipay].some(({ mock }) =>
    mock.settledResults.some(({ type }) => type === 'fulfilled'),
  )

const fieldsOf = (operation: string) => sent.filter((call) => call.operation === operation).map(({ fields }) => fields)
const count = (...operations: string[]) => operations.map((operation) => fieldsOf(operation).length)
const top = () => withQuery(currentPage()!.route, currentPage()!.query)
const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms).then(flushPromises)

/** The line is lost before this page's code has come. Returns the way to have it back. */
function loseCode(lostRoute: string) {
  let isLost = true
  const loadPage = async (route: string) => (isLost && route === lostRoute ? lost() : { render: () => null })
  usePageTable({ routes, loadPage })
  vi.stubGlobal('fetch', lost)
  return () => void (isLost = false)
}

async function openCheckout<D extends object>(query: QueryValues = { product }, host?: HostOf<D>) {
  await navigateTo(PAGE, query)
  const checkout: Checkout = createCheckout(currentPage()!, host ?? (purchaseHost as unknown as HostOf<D>))
  await show(checkout)
  return checkout
}

const withSteps = (own: (checkout: Checkout) => Partial<CheckoutHost<object>>, query: QueryValues = { product }) =>
  openCheckout(query, (checkout) => ({
    settle: () => post('app/order/SettlementNew', pricingFields(checkout)),
    quote: quoteOf,
    ...own(checkout),
  }))

async function openPayment(hostOf: (pay: Payment) => PayHost) {
  await navigateTo(PAGE)
  const pay: Payment = createPayment(currentPage()!, {})
  pay.host = hostOf(pay)
  show_pay_way(pay, buyer)
  setTotal(pay, 30)
  return pay
}

const openDeposit = (verify = async (): Promise<OrderState> => (hasPaid() ? 'paid' : 'unpaid')) =>
  openPayment((pay) => depositSteps(pay, verify))

async function openFee(endings = { paySuccess: vi.fn(), payFail: vi.fn() }) {
  const pay = await openPayment(() => endings)
  takeOrder(pay, { sNo: 'A1', order_real_no: 'A1' }, 30, '活动参与支付')
  return pay
}

/** Ticks a way, taps twice, and types the password twice when the keypad opens. */
async function submit(pay: Payment, way: PayChoiceKey = pay.way, { type = true } = {}) {
  Object.assign(pay, { way, offered: [...new Set([...pay.offered, way])] })
  void order_pay(pay)
  void order_pay(pay)
  await wait()
  if (!type || !pay.keypad.pay_display) return
  void pay.keypad.check_pay_password('123456')
  void pay.keypad.check_pay_password('123456')
  await wait()
}

async function answerPrompt(confirm: boolean) {
  const [modal] = feedback.modals
  modal?.finish({ confirm, content: '' })
  await wait()
  return modal?.options.content
}

describe('under slow answers and repeated taps', () => {
  it.each([
    ['the sheet', openCheckout, 'wxPay', {}, [CREATE, WECHAT]],
    ['the wallet', openCheckout, 'balance', {}, [CREATE, WALLET]],
    ['nothing to pay', openCheckout, 'wxPay', { [CREATE]: ok({ ...order, total: 0 }) }, [CREATE, WALLET]],
    ['a deposit by sheet', openDeposit, 'wxPay', {}, [DEPOSIT, WECHAT]],
    ['a deposit from the wallet', openDeposit, 'balance', {}, [DEPOSIT]],
    ['a fee', openFee, 'wxPay', {}, [WECHAT]],
  ] as const)('%s sends each call once', async (_road, open, way, own, calls) => {
    const pay = await open()
    Object.assign(replies, own)
    for (const call of calls) {
      const reply = replies[call] ?? ok()
      replies[call] = () => new Promise((resolve) => setTimeout(resolve, 400, reply))
    }
    for (let tap = 0; tap < 20; tap++) {
      await submit(pay, way)
      await wait(200)
    }
    const moving = sent.map(({ operation }) => operation).filter((name) => /pay\/|payment$/.test(name))
    expect([moving, pay.state]).toEqual([calls, 'paid'])
    expect(phone.payWithWechat).toHaveBeenCalledTimes(calls.some((call) => call === WECHAT) ? 1 : 0)
  })

  it('keeps the back key waiting while the wallet pays, and ends on a covered page only when it is shown', async () => {
    const answer = deferred()
    replies[WALLET] = () => answer.promise
    const checkout = await openCheckout()
    await submit(checkout, 'balance')
    pressBack()
    answer.resolve(ok())
    await wait()
    await navigateTo('/pagesE/order/myOrder')
    await wait(5000)
    expect([top(), checkout.fastTap]).toEqual(['/pagesE/order/myOrder', false])
    await navigateBack()
    await wait()
    expect(top()).toBe(RESULT)
  })

  it('opens no sheet for a page that was left while its parameters were out', async () => {
    const answer = deferred()
    replies[WECHAT] = () => answer.promise
    await submit(await openCheckout())
    await navigateBack()
    answer.resolve(ok({ prepayid: 'p' }))
    await wait()
    expect([phone.payWithWechat.mock.calls, feedback.modals]).toEqual([[], []])
  })
})

describe('a refusal that keeps the page', () => {
  const refusal = { code: 109, message: '不行' }
  const lastTry = { ...refusal, data: { enterless: 0 } }
  it.each([
    ['pay parameters', 'wxPay', { [WECHAT]: refusal }, '不行'],
    ['lost pay parameters', 'wxPay', { [WECHAT]: lost }, NO_CONNECTION],
    ['the bank', 'icbc-ali', { 'app.pay.icbc': ok({ code: 1, data: { returnMsg: '银行拒绝' } }) }, '银行拒绝'],
    ['the wallet', 'balance', { [WALLET]: refusal }, '不行'],
    ["the day's last try", 'balance', { 'app/user/payment_password': lastTry }, '已达当日上限'],
  ] as const)('by %s is told, and the next try pays the same order', async (_case, way, own, text) => {
    const checkout = await openCheckout()
    Object.assign(replies, own)
    await submit(checkout, way)
    expect(feedback.toast).toContain(text)
    replies['app/pay/alipay'] = ok('info')
    await submit(checkout, 'alipay')
    expect([count(CREATE), fieldsOf('app/pay/alipay')[0]?.sNo, feedback.toast]).toEqual([[1], 'GM1', '支付成功！'])
  })

  it.each([
    [{ code: 432, message: '稍后' }, PAGE, '稍后'],
    [{ code: 109, msg: '没货' }, '/pages/tabBar/home', '没货'],
    [{ ...ok({}), status: 0, err: '没货' }, '/pages/tabBar/home', '没货'],
    [{ code: 0, status: 1, data: order }, RESULT, '支付成功！'],
  ])('creation answered with %j ends on %s', async (answer, route, told) => {
    replies[CREATE] = answer
    await submit(await openCheckout({ cart_id: 1 }))
    expect(feedback.toast).toBe(told)
    await wait(1500)
    expect(currentPage()?.route).toBe(route)
  })

  it('by the creation is told last, though the price is asked again and refused as well', async () => {
    const checkout = await openCheckout()
    replies[CREATE] = { code: 432, message: '优惠券不可用' }
    replies[SETTLE] = { code: 109, message: '系统繁忙' }
    await submit(checkout)
    expect([feedback.toast, checkout.loader.failure]).toEqual(['优惠券不可用', '系统繁忙'])
    await wait(1500)
    expect([currentPage()?.route, count(SETTLE)]).toEqual([PAGE, [2]])
  })

  const another = { id: 4, name: '周' }
  it.each([
    [true, { address: another, total: 35 }, '，收货地址已更换，订单金额已变为￥35.00，请核对后再提交'],
    [false, { address: another, shop_list: { id: 10 } }, '，自提门店已更换，请核对后再提交'],
    [true, { address: [] }, ''],
  ])('by the creation tells what the next try would take unseen (by courier: %s, now %j)', async (...row) => {
    const [courier, later, change] = row
    const checkout = await openCheckout()
    sChange(checkout, courier)
    await wait()
    replies[CREATE] = { code: 432, err: '优惠券不可用！' }
    replies[SETTLE] = ok({ ...settlement, ...later })
    await submit(checkout)
    expect(feedback.toast).toBe(`优惠券不可用${change || '！'}`)
    replies[CREATE] = ok({ ...order, total: checkout.total })
    await submit(checkout)
    expect(feedback.toast).toBe(change ? '支付成功！' : '请先设置收货地址')
  })

  it('is forestalled at pickup by a show that tells of another store, but of no address', async () => {
    const checkout = await openCheckout()
    sChange(checkout, false)
    replies[SETTLE] = ok({ ...settlement, address: another })
    await show(checkout)
    expect(feedback.toast).toBe('')
    replies[SETTLE] = ok({ ...settlement, shop_list: { id: 10 } })
    await show(checkout)
    expect(feedback.toast).toBe('自提门店已更换，请核对后再提交')
  })

  it('for want of money follows the balance, which another phone may spend or top up', async () => {
    const holds = (user_money: number) => (replies[DETAILS] = ok({ status: 0, z_price: 30, user_money }))
    const checkout = await openCheckout()
    replies[WALLET] = { code: 112, message: '余额不足' }
    holds(7)
    await submit(checkout, 'balance')
    holds(30)
    await submit(checkout)
    expect([feedback.toast, count(WALLET)]).toEqual(['金额不足以支付商品价格', [1]])
    replies[WALLET] = ok()
    await submit(checkout)
    expect(feedback.toast).toBe('支付成功！')
  })

  it('asks for a password before any order, and learns of one that was set after the order', async () => {
    replies[SETTLE] = ok({ ...settlement, password_status: 0, total: 0 })
    replies[CREATE] = ok({ ...order, total: 0 })
    const checkout = await openCheckout({ cart_id: 1 })
    await submit(checkout, 'balance')
    expect([await answerPrompt(false), count(CREATE)]).toEqual(['请先设置支付密码', [0]])
    await submit(checkout, 'wxPay')
    await answerPrompt(true)
    expect(top()).toBe('/pagesB/setUp/payment')
    await navigateBack()
    replies['app/user/set'] = ok({ password_status: 1 })
    await submit(checkout)
    expect(count(CREATE, WALLET)).toEqual([1, 1])
  })
})

describe('endings', () => {
  const cancel = () => phone.payWithWechat.mockRejectedValue(new PhoneError('cancelled'))
  it.each([
    ['GM', RESULT, '/pagesE/order/myOrder?status=1', '我的订单'],
    ['MS', `${RESULT}?is_ms=true`, '/pagesB/seckill/seckill_my?order_type=payment', '我的秒杀'],
    ['IN', `${RESULT}?is_jifen=true`, '/pagesB/integral/exchange?order_type=payment', '我的兑换'],
  ] as const)('of kind %s', async (kind, receipt, list, title) => {
    const open = () => withSteps((checkout) => orderEndings(checkout, kind))
    for (const [way, route] of [['balance', receipt] as const, ['wxPay', RESULT] as const]) {
      await submit(await open(), way)
      await wait(1000)
      expect([top(), storage.get('payRes')]).toEqual([route, JSON.stringify(order)])
    }
    cancel()
    replies[DETAILS] = ok({ status: 0 })
    const checkout = await open()
    await submit(checkout)
    await answerPrompt(false)
    leave(checkout)
    await wait()
    expect([top(), feedback.toast]).toEqual([RESULT, `订单未支付，可在“${title}”中支付`])
    await submit(await open())
    expect([await answerPrompt(true), top(), store.status]).toEqual(['支付失败,查看订单详情', list, 1])
  })

  it.each<[string, string, () => unknown, number]>([
    ['is in view', '/pagesE/order/myOrder', () => {}, 0],
    ['was left by who has gone on', RESULT, () => navigateTo('/pagesE/goods/goods'), 0],
    ["was another user's", RESULT, () => beginSession({ token: 'new' }), 0],
    ['has been paid', RESULT, () => {}, 1],
  ])('call no order unpaid that %s', async (_which, below, meanwhile, status) => {
    await navigateTo(below)
    const checkout = await openCheckout()
    await submit(checkout, 'balance', { type: false })
    const answer = deferred()
    replies[DETAILS] = () => answer.promise
    await navigateBack()
    leave(checkout)
    await meanwhile()
    answer.resolve(ok({ status }))
    await wait()
    expect(feedback.toast).toBe('')
  })

  it('wait for the result page whose code was lost with the line, and say meanwhile that the bill is paid', async () => {
    const checkout = await openCheckout()
    const find = loseCode(RESULT)
    await submit(checkout, 'balance')
    await wait(6000)
    expect([currentPage()?.route, feedback.toast, checkout.fastTap]).toEqual([PAGE, '支付成功！', false])
    find()
    await wait(3000)
    expect([top(), count(WALLET)]).toEqual([RESULT, [1]])
  })

  it("of a group: its own creation, total and prompt, and no payment after the keypad's cancel", async () => {
    const checkout = await withSteps((own) => ({
      create: async () => ({ order: { sNo: 'PT1', order_id: 4, total: 1 } }),
      walletCancel: () => _pay_fail_pt(own),
    }))
    await submit(checkout, 'balance', { type: false })
    void checkout.keypad.check_pay_password('123456')
    checkout.keypad.cancel()
    await wait()
    await answerPrompt(false)
    expect([currentPage()?.route, count(WALLET)]).toEqual([PAGE, [0]])
    await submit(checkout, 'wxPay')
    expect(fieldsOf(WECHAT)).toMatchObject([{ sNo: 'PT1', total: '30', orderId: '4', description: '杯&壶' }])
  })

  it('of a deposit: no result page under a sheet, and the wallet then pays by a call of its own', async () => {
    const sheet = deferred()
    phone.payWithWechat.mockReturnValue(sheet.promise.then(() => Promise.reject(new PhoneError('cancelled'))))
    const pay = await openPayment((own) => ({ ...depositSteps(own, async () => 'unpaid'), payFail() {} }))
    await submit(pay)
    await wait(5000)
    sheet.resolve(undefined)
    await wait(5000)
    expect(top()).toBe(PAGE)
    await submit(pay, 'balance')
    await wait(2000)
    expect(fieldsOf(DEPOSIT)).toMatchObject([
      { payType: 'app_wechat', pwd: '', money: '30' },
      { payType: 'wallet_pay', pwd: '123456' },
    ])
    expect(top()).toBe('/pagesC/bond/success?str=true')
  })

  it.each([
    ['/pagesE/order/order?order_id=5', {}, '/pagesE/order/order?order_id=5'],
    // It buys the goods of that order again, and the checkout between them was reloaded.
    ['/pagesE/order/order?order_id=4', {}, '/pagesE/order/order?order_id=5&showPay=true'],
    ['/pagesB/seckill/seckill_my', { type: 'MS' }, '/pagesE/order/order?order_id=5&showPay=true'],
    ['/pagesE/order/orderSearch', { type: 'MS' }, '/pagesB/seckill/seckill_my?order_type=payment'],
    ['/pagesE/order/orderSearch', { type: 'MS', ordertype: 'IN' }, '/pagesB/integral/exchange?order_type=payment'],
    ['/pagesA/group/groupOrder', { ordertype: 'PP' }, '/pagesA/group/groupOrder?status=1&a_type=1'],
    ['/pagesA/group/groupOrder', { ordertype: 'pt' }, '/pagesE/order/myOrder?status=1'],
  ])('of an earlier order, opened from %s with %j', async (from, query, route) => {
    cancel()
    await navigateTo(from)
    const pay = await openPayment((own) => unpaidOrderHost(own, { order_id: '5', ...query }))
    await submit(pay)
    expect(sent).toEqual([])
    takeOrder(pay, order, 30)
    await submit(pay)
    await answerPrompt(true)
    expect(top()).toBe(route)
    expect(new Set(stack.map(({ address }) => address)).size).toBe(stack.length)
  })

  it.each([
    ['PT', 'groupbuy'],
    ['PP', 'pthd_groupbuy'],
  ])('of an earlier %s order without a result follow what %s says', async (ordertype, action) => {
    phone.payWithWechat.mockRejectedValue(new PhoneError('failed'))
    replies[`app/${action}/order_details`] = ok({ status: 9 })
    const pay = await openPayment((own) => unpaidOrderHost(own, { order_id: '5', ordertype }))
    takeOrder(pay, order, 30)
    await submit(pay)
    expect(pay.state).toBe('paid')
  })
})

describe('a payment that the server learns of late', () => {
  const LIST = '/pagesE/order/myOrder?status=1'
  const DETAIL = '/pagesE/order/order?order_id=5'
  const endsAs = (reason: 'failed' | 'cancelled') => phone.payWithWechat.mockRejectedValueOnce(new PhoneError(reason))
  /** The bill's state, `after` seconds from now. */
  function learns(details: object, after = 0) {
    const before = replies[DETAILS]
    replies[DETAILS] = ok({ status: 0, z_price: 30 })
    setTimeout(() => (replies[DETAILS] = details), after * 1000)
    return () => (replies[DETAILS] = before)
  }
  const PAID = ok({ status: 1 })
  const CLOSED = ok({ status: 6 })

  it.each([
    ['in time', 'wxPay', PAID, 3, RESULT],
    ['too late', 'wxPay', PAID, 9, LIST],
    ['never', 'wxPay', lost, 0, LIST],
    ['as closed', 'wxPay', CLOSED, 2, DETAIL],
    ['in time', 'balance', PAID, 3, RESULT],
    ['too late', 'balance', PAID, 9, LIST],
    ['as closed', 'balance', CLOSED, 2, DETAIL],
  ] as const)('%s: without a result by %s', async (_when, way, details, after, route) => {
    replies[WALLET] = lost
    const checkout = await openCheckout()
    learns(details as object, after)
    endsAs('failed')
    await submit(checkout, way)
    expect(feedback.loading?.title).toBe('正在确认支付结果...')
    await wait(5000)
    if (route === LIST) expect(feedback.toast).toBe(UNCONFIRMED_PAYMENT)
    if (route === DETAIL) expect(await answerPrompt(true)).toContain('请联系客服处理')
    await wait(1500)
    expect([top(), isDoubtful('order:5')]).toEqual([route, route === LIST])
  })

  it.each([
    ['in time', PAID, 3, RESULT, false],
    ['never', lost, 0, RESULT, true],
    ['as closed', CLOSED, 2, DETAIL, false],
  ] as const)('%s: after a reported success', async (_when, details, after, route, doubtful) => {
    const checkout = await openCheckout()
    learns(details as object, after)
    await submit(checkout)
    await wait(5000)
    await answerPrompt(true)
    await wait(1000)
    expect([top(), isDoubtful('order:5')]).toEqual([route, doubtful])
  })

  it('is awaited, too, where the group was over first, which closes every other order to join it', async () => {
    const joining = { z_price: 30, pttype: 'cantuan', gstatus: { ptstatus: 3 } }
    replies['app/groupbuy/payfor'] = ok({ ...buyer, is_add: 1, buymsg: settlement.address })
    replies['app/groupbuy/createOrder'] = ok({ code: 200, order: 'PT1', order_id: 4 })
    replies['app/groupbuy/order_details'] = ok({ ...joining, status: 0 })
    const goods = '{"pid":1,"num":1,"price":30}'
    const open = () => openCheckout({ product: goods }, groupHost as unknown as HostOf<object>)
    replies[WECHAT] = { code: 109, message: '该团已结束' }
    const slower = await open()
    await submit(slower)
    expect(slower.state).toBe('closed')
    await wait(1500)

    replies[WECHAT] = ok({ prepayid: 'p' })
    await submit(await open())
    replies['app/groupbuy/order_details'] = ok({ ...joining, status: 9 })
    await wait(2000)
    expect(top()).toBe(RESULT)

    // Its money goes back where the seat was lost, so the sheet's word alone is no success.
    replies['app/groupbuy/order_details'] = ok({ ...joining, status: 0 })
    await submit(await open())
    await wait(5000)
    expect(feedback.toast).toBe(UNCONFIRMED_PAYMENT)
  })

  it('is asked about again where the line is lost, too, and no list of orders opens', async () => {
    const checkout = await openCheckout()
    loseCode('/pagesE/order/myOrder')
    learns(lost)
    endsAs('failed')
    await submit(checkout)
    await wait(9000)
    expect([currentPage()?.route, feedback.toast, checkout.fastTap]).toEqual([PAGE, UNCONFIRMED_PAYMENT, false])
    replies[DETAILS] = PAID
    await wait(3000)
    expect([top(), count(WECHAT)]).toEqual([RESULT, [1]])
  })

  it('is remembered: the next page asks once, warns, and pays again only if the buyer wants to', async () => {
    const checkout = await openCheckout()
    learns(lost as unknown as object)
    endsAs('failed')
    await submit(checkout)
    await wait(6500)
    replies[DETAILS] = ok({ status: 0, z_price: 30 })

    const pay = await openPayment((own) => unpaidOrderHost(own, { order_id: '5' }))
    takeOrder(pay, order, 30)
    const asked = count(DETAILS)[0]!
    await submit(pay)
    expect([await answerPrompt(false), count(DETAILS, WECHAT)]).toEqual([SECOND_PAYMENT, [asked + 1, 1]])

    // Cancelling the second sheet says nothing of the first.
    endsAs('cancelled')
    await submit(pay)
    await answerPrompt(true)
    await answerPrompt(false)
    expect([count(WECHAT), isDoubtful('order:5')]).toEqual([[2], true])

    replies[DETAILS] = PAID
    await submit(pay)
    await wait(1000)
    expect([top(), count(WECHAT), isDoubtful('order:5')]).toEqual([RESULT, [2], false])
  })

  /** Of a deposit of 30, which closes the order after an hour. */
  const presale = (z_price: number, sellType: 1 | 2, total = 70, order_failure = 1) => {
    const sellInfo = { sellType, deposit: 30, total, startTime: '2999-01-01 00:00:00' }
    return ok({ ...buyer, status: 0, z_price, sellInfo, add_time: '2998-12-31 00:00:00', order_failure })
  }
  /** As the order's own page does with its answer. */
  const openPresale = async (ordertype: string, details: { data?: unknown }) => {
    const query = { order_id: '5', ordertype }
    const pay = await openPayment((own) => unpaidOrderHost(own, query))
    await takeUnpaidOrder(pay, query, { id: 5, sNo: 'PS1', ...Object(details.data) })
    return pay
  }

  it.each([
    ['PS', 70],
    ['YS', 70],
    // Of the same amount as the deposit.
    ['NO', 30],
  ])('of a presale (%s) is that of the deposit once %i are due', async (ordertype, balance) => {
    learns(presale(balance, 1, balance, 99), 2)
    endsAs('failed')
    await submit(await openPresale(ordertype, presale(30, 1, balance)))
    await wait(5000)
    expect([currentPage()?.route, isDoubtful('order:5:deposit')]).toEqual([RESULT, false])

    // Without a payment in doubt, another amount is only another price.
    replies[WALLET] = { code: 109, message: '金额不符' }
    replies[DETAILS] = presale(balance + 1, 1, balance + 1, 99)
    const pay = await openPresale(ordertype, presale(balance, 1, balance, 99))
    await submit(pay, 'balance')
    expect([pay.state, pay.total]).toEqual(['idle', balance + 1])
  })

  it.each([
    ['whole presale', 2, presale(30, 2), presale(25, 2)],
    ["deposit whose order's total is given", 1, presale(100, 1), presale(100, 1)],
  ] as const)('of a %s is known where its order is paid later, also at another price', async (...row) => {
    const [, sellType, first, later] = row
    replies[SETTLE] = replies['app/order/Settlement'] = ok({ ...settlement, sellMap: { sellType } })
    const checkout = await openCheckout({ product }, presaleHost as unknown as HostOf<object>)
    learns(first)
    replies[WALLET] = { code: 109, message: '稍后' }
    await submit(checkout, 'balance')
    expect(checkout.total).toBe(30)
    endsAs('failed')
    await submit(checkout, 'wxPay')
    await wait(7000)
    replies[DETAILS] = later
    await submit(await openPresale('NO', later))
    expect([await answerPrompt(false), count(WECHAT)]).toEqual([SECOND_PAYMENT, [1]])
  })

  it('stays in doubt when its answer comes after a new sign-in of the same user', async () => {
    const answer = deferred()
    replies[WALLET] = () => answer.promise
    await submit(await openCheckout(), 'balance')
    beginSession({ token: 'new' })
    answer.resolve(ok())
    await wait()
    expect(isDoubtful('order:5')).toBe(true)
  })

  it('of a deposit is asked about before another, which may still follow', async () => {
    const verify = vi.fn(async (): Promise<OrderState> => 'unpaid')
    replies[DEPOSIT] = '<html>'
    const pay = await openDeposit(verify)
    await submit(pay, 'balance')
    await wait(5000)
    expect(feedback.toast).toBe(UNCONFIRMED_PAYMENT)
    await submit(pay, 'wxPay')
    expect([await answerPrompt(false), count(DEPOSIT, WECHAT)]).toEqual([SECOND_PAYMENT, [1, 0]])
    verify.mockResolvedValue('paid')
    await submit(pay)
    await wait(2000)
    expect([count(DEPOSIT, WECHAT), top()]).toEqual([[1, 0], '/pagesC/bond/success?str=true'])
  })
})

describe('a host of its own', () => {
  it('drops its bill with another choice, and sends the typed password unchecked until it is right', async () => {
    let choice = 'year'
    const create = vi.fn(async () => ({ order: { sNo: `V${create.mock.calls.length}` } }))
    const orderFromWallet = vi.fn(async (password: string): Promise<Creation> =>
      password === '123456' ? { order: { sNo: 'W' } } : { refusal: '密码错误', again: true },
    )
    const endings = { paySuccess: vi.fn(), payFail: vi.fn() }
    const pay = await openPayment(() => ({
      ...endings,
      choice: () => choice,
      create,
      orderFromWallet,
      unchecked: true,
    }))
    phone.payWithWechat.mockRejectedValue(new PhoneError('cancelled'))
    await submit(pay)
    await submit(pay)
    choice = 'month'
    await submit(pay)
    expect(fieldsOf(WECHAT).map(({ sNo }) => sNo)).toEqual(['V1', 'V1', 'V2'])

    await submit(pay, 'balance', { type: false })
    await pay.keypad.check_pay_password('000000')
    await wait()
    expect([feedback.toast, pay.keypad.pay_display]).toEqual(['密码错误', true])
    await pay.keypad.check_pay_password('123456')
    await wait(1000)
    expect([orderFromWallet.mock.calls.length, endings.paySuccess.mock.calls]).toEqual([2, [['wallet']]])
    expect(count('app/user/payment_password')).toEqual([0])
  })

  it('takes a part from the wallet and the rest through a sheet', async () => {
    const endings = { paySuccess: vi.fn(), payFail: vi.fn() }
    const wallet = vi.fn(async () => ({ code: 200 }))
    const pay = await openPayment(() => ({ ...endings, wallet, walletPart: () => 12.5 }))
    takeOrder(pay, order, 30)
    await submit(pay)
    await wait(1000)
    expect([wallet.mock.calls, fieldsOf(WECHAT)]).toMatchObject([[[12.5]], [{ total: '17.5' }]])
    expect(endings.paySuccess.mock.calls).toEqual([['sheet']])
  })
})

describe('the bank', () => {
  it("opens Alipay with the trade number of the bank's answer", async () => {
    replies['app.pay.icbc'] = ok({ code: 10100000, data: { paySign: '{"tradeNO":"T1"}' }, paymentSkip: 'skip' })
    await submit(await openCheckout(), 'icbc-ali')
    expect(fieldsOf('app.pay.icbc')).toMatchObject([{ type: 'app_icbc', paymode: '12', orderRealNo: 'R1' }])
    expect([phone.payWithAlipay.mock.calls, storage.get('paymentSkip')]).toEqual([[['T1']], 'skip'])
  })

  it('hands WeChat to the mini program, after which leaving sends nothing', async () => {
    store.access_id = 'token'
    const checkout = await openCheckout()
    await submit(checkout, 'icbc-wx')
    expect(feedback.toast).toBe('当前环境不支持微信操作!')
    phone.hasWechat.mockResolvedValue(true)
    await submit(checkout)
    leave(checkout)
    await wait()
    expect(phone.launchMiniProgram.mock.calls[0]?.[0].path).toBe(
      `/pages/tabBar/payForApp?sNo=GM1&pay_type=icbc-wx&orderRealNo=R1&description=${encodeURIComponent('杯&壶')}&total=30&access_id=token&user_id=`,
    )
    expect([top(), count('app/order/leave_Settlement')]).toEqual(['/pagesE/order/order?order_id=5', [0]])
  })
})

describe('what each kind sends', () => {
  const direct = { product, cart_id: '' }
  const points = (): Partial<CheckoutHost<object>> => ({
    create: async () => createdBy(await post('app/order/payment', { type: 'IN', jifen_id: 2 })),
    walletFields: () => ({ product }),
  })
  it.each<[string, () => Promise<Checkout>, object, object, string[]]>([
    [
      'cart lines',
      () => openCheckout({ cart_id: '1,2', returnR: 1, canshu: true }),
      { cart_id: '1,2', coupon_id: '4,0', remarks: '["快"]', address_id: '3', pay_type: '', shippingType: '1' },
      { remarks: '["快"]', order_list: JSON.stringify(order), payment_money: '30', m: 'wallet_pay' },
      ['app/order/leave_Settlement', 'app/cart/index'],
    ],
    [
      'virtual goods, bought again',
      () => openCheckout({ cart_id: 1, commodity_type: 1, buy_again: true }),
      { type: 'VI', buy_type: '1' },
      {},
      ['app/order/leave_Settlement', 'app/order/del_cart', 'app/cart/index'],
    ],
    [
      "a distributor's purchase",
      () => {
        storage.set('fatherId', 'u7')
        store.cart_id = '8'
        replies[SETTLE] = ok({ ...settlement, is_distribution: 1 })
        return openCheckout({ product, commodity_type: 1, returnR: 1 })
      },
      { ...direct, type: 'FX', fatherId: 'u7' },
      {},
      ['app/groupbuy/goGroupLeaveSettlement'],
    ],
    [
      'a presale',
      () => withSteps((own) => plainOrder(own, { type: 'PS' }), { product, returnR: 1, a_type: 1 }),
      { ...direct, type: 'PS' },
      {},
      ['app/pthd_groupbuy/goGroupLeaveSettlement'],
    ],
    [
      "a platform's flash sale",
      () => {
        store.seckilldata = { secGoodsId: 8, activity_id: 11, platform_activities_id: 12 }
        return withSteps((own) => seckillOrderMixin(own, 'PM'), { product: flashProduct })
      },
      { type: 'PM', remarks: '["快"]', sec_id: '8', activity_id: '11', platform_activities_id: '12', time_id: '6' },
      { activity_id: '11', time_id: '6', remarks: '快' },
      ['app/order/leave_Settlement'],
    ],
    [
      "a flash sale after another one's card",
      () => {
        store.seckilldata = { secGoodsId: 9, activity_id: 11 }
        return openCheckout({ product: flashProduct })
      },
      { type: 'MS', activity_id: '0' },
      {},
      ['app/order/leave_Settlement'],
    ],
    [
      'a bargain',
      () => openCheckout({ product, bargain: true, bargain_id: 4, order_no: 'K1' }),
      { ...direct, type: 'KJ', bargain_id: '4', bargain_order_no: 'K1', remarks: '快' },
      { order_no: 'K1', type_: 'KJ' },
      [],
    ],
    [
      'an auction, picked up',
      async () => {
        const checkout = await withSteps((own) => ({ ...auctionOrderMixin(own, 12), pickup: 'unpriced' }), {})
        sChange(checkout, false)
        return checkout
      },
      { type: 'JP', auction_id: '12', remarks: '快', shop_address_id: '9', shippingType: '1' },
      { shop_address_id: '9' },
      [],
    ],
    ['points goods', () => withSteps(points), { type: 'IN' }, { product }, ['app/order/leave_Settlement']],
  ])('%s', async (_kind, open, body, wallet, notices) => {
    const checkout = await open()
    setRemark(checkout, 0, '快')
    await submit(checkout, 'balance')
    expect([fieldsOf(CREATE), fieldsOf(WALLET)]).toMatchObject([[body], [wallet]])
    sent.length = 0
    leave(checkout)
    await wait()
    expect(sent.map(({ operation }) => operation)).toEqual(notices)
    if (notices.length) expect(sent[0]?.fields.order_list).toBe('{"total":30,"order_id":5,"sNo":"GM1"}')
  })

  it('on leaving without an order only that goods bought again go', async () => {
    for (const buy_again of [0, 1]) leave(await openCheckout({ cart_id: 1, buy_again }))
    await wait()
    expect(sent.map(({ operation }) => operation)).toEqual([SETTLE, SETTLE, 'app/order/del_cart'])
  })

  it('nothing once the buyer is signed out', async () => {
    const checkout = await openCheckout()
    await submit(checkout)
    store.SET_ACCESS_ID('')
    sent.length = 0
    leave(checkout)
    await wait()
    expect(sent).toEqual([])
  })
})

describe('the price', () => {
  it('is paid by no way that has no row to tick', async () => {
    replies[SETTLE] = ok({ ...settlement, payment: { app_wechat: '0', alipay: '1' } })
    await order_pay(await openCheckout())
    expect([feedback.toast, count(CREATE)]).toEqual(['请选择支付方式', [0]])
  })

  it("of a group is the page's, and the server's only once that was refused", async () => {
    replies['app/groupbuy/payfor'] = ok({ ...buyer, is_add: 1, buymsg: settlement.address })
    replies['app/groupbuy/createOrder'] = ok({ code: 200, order: 'PT1', order_id: 4 })
    replies['app/groupbuy/order_details'] = ok({ status: 0, z_price: 42 })
    replies[WECHAT] = { code: 109, message: '金额不符' }
    const goods = '{"pid":1,"num":1,"price":30}'
    const checkout = await openCheckout({ product: goods }, groupHost as unknown as HostOf<object>)
    await submit(checkout)
    expect(feedback.toast).toContain('￥42.00')
    await submit(checkout)
    expect(fieldsOf(WECHAT).map(({ total }) => total)).toEqual(['30', '42'])
  })

  it('must be on screen before an order is made', async () => {
    const checkout = await openCheckout()
    const answer = deferred()
    replies[SETTLE] = () => answer.promise
    bindCouponChange(checkout, 0)
    await submit(checkout)
    replies[SETTLE] = lost
    await reprice(checkout)
    answer.resolve(ok(settlement))
    await submit(checkout)
    expect([count(CREATE), fieldsOf(SETTLE)[1]?.coupon_id]).toEqual([[0], '0,7,coupon'])

    replies[SETTLE] = ok({ ...settlement, address: [] })
    await reprice(checkout)
    await submit(checkout)
    expect([count(CREATE), feedback.toast, checkout.shop_status]).toEqual([[0], '请先设置收货地址', false])
  })

  it('waits for the coupon that the list applies', async () => {
    const checkout = await openCheckout({ product: flashProduct })
    const answer = deferred()
    replies['app/Coupon/getvou'] = () => answer.promise
    const list = couponOrderMixin(checkout)
    await list.coupon()
    list.coupon_use({ id: 2, coupon_status: true })
    list.coupon_use({ id: 3, coupon_status: false })
    void list.closeCoupon()
    await submit(checkout)
    answer.resolve({ code: 200, coupon_name: '减5' })
    await wait()
    expect([count(CREATE), fieldsOf(SETTLE)[1]?.coupon_id, list.coupon_name]).toEqual([[0], '2', '减5'])
  })

  it.each([
    { code: 109, message: '下架' },
    { ...ok(settlement), status: 0, message: '下架' },
    ok({ code: 500, msg: '下架' }),
  ])('refused with %j leaves the page', async (answer) => {
    replies[SETTLE] = answer
    await openCheckout()
    expect(feedback.toast).toBe('下架')
    await wait(1500)
    expect(top()).toBe('/pages/tabBar/home')
  })

  it('that is absent is no price of nothing', async () => {
    replies[SETTLE] = ok({ ...settlement, total: undefined })
    const checkout = await openCheckout()
    expect([checkout.loader.loaded, checkout.loader.failure]).toEqual([false, expect.stringMatching(/./)])
  })

  it("keeps the buyer's address whatever another checkout does, and shows the record that it was made for", async () => {
    const checkout = await openCheckout()
    store.SET_ADDRESS_ID(4)
    replies[SETTLE] = ok({ ...settlement, address: { id: 4, name: '别人' } })
    await show(checkout)
    await openCheckout()
    await navigateBack()
    await show(checkout)
    expect(fieldsOf(SETTLE).map(({ address_id }) => address_id)).toEqual([undefined, '4', undefined, '4'])
    expect(checkout).toMatchObject({ address: { name: '别人' }, address_id: 4 })
  })

  it('decides which coupons go into the order, while every settlement is asked for those that the buyer wants', async () => {
    const checkout = await openCheckout()
    bindCouponChange(checkout, 0)
    await wait()
    replies[SETTLE] = ok({ ...settlement, coupon_id: '0,0' })
    sChange(checkout, false)
    await wait()
    await submit(checkout)
    expect(fieldsOf(SETTLE).map(({ coupon_id }) => coupon_id)).toEqual(['0', '0,7,coupon', '0,7,coupon'])
    expect(fieldsOf(CREATE)).toMatchObject([{ coupon_id: '0,0' }])
  })

  it('is fixed by the order, with the address, the delivery, the remarks and the coupons', async () => {
    replies[WECHAT] = { code: 109 }
    const checkout = await openCheckout()
    await submit(checkout)
    const { total, coupon_id, address, address_id, is_express, remarks, picks, offered } = checkout
    store.SET_ADDRESS_ID(4)
    // The order has taken the last piece.
    replies[SETTLE] = { code: 109, message: '库存不足' }
    replies[DETAILS] = ok({ status: 0, z_price: 30, user_money: 7, payment: { alipay: 1 } })
    await show(checkout)
    expect(feedback.toast).toBe('请求出错')
    sChange(checkout, false)
    setRemark(checkout, 0, '快')
    bindCouponChange(checkout, 0)
    expect(feedback.toast).toBe('订单已生成，优惠/满减不可变更')
    await wait(1500)
    const kept = { total, coupon_id, address, address_id, is_express, remarks, picks, offered, password_status: true }
    expect(checkout).toMatchObject({ ...kept, user_money: 7 })
    expect(currentPage()?.route).toBe(PAGE)
  })

  // The wallet holds just 100.
  it.each([30, 100])(
    "is the order's: said when it is another (%i on a later show), and paid by the next tap",
    async (later) => {
      const answer = deferred()
      replies[CREATE] = () => answer.promise
      const checkout = await openCheckout()
      await submit(checkout, 'balance')
      replies[SETTLE] = ok({ ...settlement, total: later })
      await show(checkout)
      answer.resolve(ok({ ...order, total: 100 }))
      await wait()
      expect([checkout.total, checkout.keypad.pay_display, feedback.toast]).toEqual([
        100,
        false,
        '订单金额已变为￥100.00，请确认后再支付',
      ])
      await submit(checkout, 'balance', { type: false })
      expect(checkout.keypad.pay_display).toBe(true)

      // The store changes it again while the buyer is away.
      replies[DETAILS] = ok({ status: 0, z_price: 120 })
      await resume(checkout)
      await wait()
      expect([checkout.total, checkout.keypad.pay_display, checkout.fastTap]).toEqual([120, false, true])
      await submit(checkout)
      expect([feedback.toast, count(WALLET)]).toEqual(['金额不足以支付商品价格', [0]])
    },
  )

  it.each([
    [30, '所需积分已变为2100，请确认后再兑换'],
    [35, '订单金额已变为￥35.00，所需积分已变为2100，请确认后再兑换'],
  ])('of an exchange is in points too (and ￥%i), also where a later show has learned them first', async (...row) => {
    const [total, told] = row
    const answer = deferred()
    replies[SETTLE] = ok({ ...settlement, integral: 2000 })
    replies['app/integral/payment'] = () => answer.promise
    const checkout = await openCheckout({ product }, pointsHost as unknown as HostOf<object>)
    await submit(checkout)
    replies[SETTLE] = ok({ ...settlement, integral: 2100, total })
    await show(checkout)
    answer.resolve(ok({ ...order, total, total_score: 2100 }))
    await wait()
    expect([feedback.toast, count(WECHAT)]).toEqual([told, [0]])
    await submit(checkout)
    expect(fieldsOf(WECHAT)).toMatchObject([{ total: String(total) }])
  })

  it('is asked again after a creation without an answer, before another is sent', async () => {
    const checkout = await openCheckout()
    replies[CREATE] = replies[SETTLE] = lost
    await submit(checkout)
    expect(feedback.toast).toBe('订单可能已生成，请先查看订单列表')
    await submit(checkout)
    expect(count(CREATE, SETTLE)).toEqual([1, 2])
  })

  const refusal = { code: 109, message: '每人限购2件' }
  const deposit = (balance: number) => ok({ ...settlement, sellMap: { sellType: 1, balance } })
  it.each([
    ['a flash sale is refused', flashProduct, seckillHost, refusal, '/pagesB/seckill/seckill_my?order_type=payment'],
    ['points goods are refused', product, pointsHost, refusal, '/pagesB/integral/exchange?order_type=payment'],
    ['a group is refused', '{"pid":1,"num":1,"price":30}', groupHost, refusal, '/pagesA/group/groupOrder?status=1'],
    ['a coupon is gone', product, purchaseHost, ok({ ...settlement, total: 35 }), '/pagesE/order/myOrder?status=1'],
    ["a presale's coupon is gone", product, presaleHost, deposit(80), '/pagesC/preSale/myPreSale'],
  ])('leads to the unpaid orders when %s after a creation without an answer', async (...row) => {
    const [, goods, host, later, list] = row
    replies['app/groupbuy/payfor'] = ok({ ...buyer, is_add: 1, buymsg: settlement.address })
    replies['app/order/Settlement'] = deposit(70)
    const checkout = await openCheckout({ product: goods }, host as unknown as HostOf<object>)
    replies[CREATE] = replies['app/integral/payment'] = replies['app/groupbuy/createOrder'] = lost
    replies[SETTLE] = replies['app/order/Settlement'] = replies['app/groupbuy/payfor'] = later
    await submit(checkout)
    expect(feedback.toast).toBe('订单可能已生成，请先查看订单列表')
    await wait(1500)
    expect(top()).toBe(list)
  })
})
