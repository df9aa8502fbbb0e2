import { flushPromises } from '@vue/test-utils'
import { describe, expect, it, vi } from 'vitest'
import { app_pay } from '@/components/tolvapay'
import orderPayment from '@/pagesE/order/order_payment.vue'
import { feedback } from '@/platform/feedback'
import { TransportError } from '@/platform/http'
import { Interrupted } from '@/platform/interrupted'
import { currentPage, navigateTo } from '@/platform/pages'
import { PhoneError } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { deferred, fakeServer, mountPages, openRoutes, recordingPhone, settles } from '@/testing'
import { order_pay } from './engine'
import { createKeypad } from './keypad'
import { _check_order_status } from './orderState'
import type { Payment } from './payment'
import { askPayParams, openSheet, UNCONFIRMED_PAYMENT } from './sheet'

const lost = () => Promise.reject(new Error())

async function openPage() {
  await mountPages()
  return { page: currentPage()!, phone: recordingPhone() }
}

describe('a sheet', () => {
  it.each([
    ['cancelled', 'cancelled'],
    ['unavailable', 'failed'],
    ['failed', 'unknown'],
  ] as const)('that ends as %s is %s', async (reason, outcome) => {
    const { page, phone } = await openPage()
    phone.payWithAlipay.mockRejectedValue(new PhoneError(reason))
    expect(await openSheet(page, 'alipay', 'info')).toBe(outcome)
  })

  it("takes WeChat's order as JSON text too, and opens neither without one nor over another page", async () => {
    const { page, phone } = await openPage()
    expect(await openSheet(page, 'wxpay', '{"prepayid":"p"}')).toBe('paid')
    expect(await openSheet(page, 'wxpay', '<html>')).toBe('failed')
    await navigateTo('/pagesE/order/myOrder')
    await expect(openSheet(page, 'wxpay', { prepayid: 'q' })).rejects.toBeInstanceOf(Interrupted)
    expect(phone.payWithWechat.mock.calls).toEqual([[{ prepayid: 'p' }]])
  })

  it.each([
    [{ code: '200', data: 'info' }, { orderInfo: 'info' }],
    [{ code: 109, message: '金额不符' }, { refusal: '金额不符' }],
    [{ prepayid: 'p' }, { orderInfo: { prepayid: 'p' } }],
    ['app_id=1&sign=2', { orderInfo: 'app_id=1&sign=2' }],
  ])('gets its parameters from %j', async (body, params) => {
    const sent = fakeServer(() => body)
    expect(await askPayParams({ type: 'alipay', total: 5 })).toEqual(params)
    expect(sent[0]).toMatchObject({ method: 'GET', fields: { module: 'app', action: 'pay', total: '5' } })
  })
})

it.each([
  [() => ({ code: 200, data: { status: '0' } }), 'unpaid'],
  [() => ({ code: 200, data: { status: 7 } }), 'closed'],
  [() => ({ code: 200, data: { status: 9 } }), 'paid'],
  [() => ({ code: 200, data: {} }), 'unknown'],
  [() => ({ code: 500, data: { status: 1 } }), 'unknown'],
  [lost, 'unknown'],
])("reads an order's state (%#)", async (reply, state) => {
  fakeServer(reply)
  expect(await _check_order_status(3)).toMatchObject({ state })
})

describe('the keypad', () => {
  it('stays open after a wrong password, and closes with the last try of the day', async () => {
    let enterless = true
    const sent = fakeServer(() => ({ code: 109, data: { enterless } }))
    const keypad = createKeypad()
    const asked = keypad.ask()
    await keypad.check_pay_password('111111')
    expect([keypad.pay_display, feedback.toast]).toEqual([true, '您输入密码错误,请重新输入'])
    enterless = false
    await keypad.check_pay_password('222222')
    expect([await asked, keypad.pay_display]).toEqual(['stopped', false])
    expect(feedback.toast).toContain('已达当日上限')

    void keypad.ask()
    await keypad.check_pay_password('333333')
    expect([feedback.toast, sent.length]).toEqual(['密码错误次数达到上限上限，请明日再来', 2])
  })

  it('is locked by nothing but a given "enterless", and ends when the password was forgotten', async () => {
    fakeServer(() => ({ code: 109 }))
    const keypad = createKeypad()
    const asked = keypad.ask()
    await keypad.check_pay_password('111111')
    keypad.allow(null)
    expect([keypad.pay_display, keypad.enterless]).toEqual([true, true])
    keypad.stop()
    expect(await asked).toBe('stopped')
  })

  it('checks one entry at a time, and lets a cancelled check unlock nothing', async () => {
    const answer = deferred()
    const sent = fakeServer(() => answer.promise)
    const keypad = createKeypad()
    const first = keypad.ask()
    void keypad.check_pay_password('123456')
    void keypad.check_pay_password('123456')
    await flushPromises()
    keypad.cancel()
    const second = keypad.ask()
    answer.resolve({ code: 200 })
    expect([await first, await settles(second), sent.length]).toEqual(['cancelled', false, 1])
    await keypad.check_pay_password('123456')
    expect(await second).toEqual({ password: '123456' })
  })

  it('closes and rejects when a check gets no answer', async () => {
    fakeServer(lost)
    const keypad = createKeypad()
    const asked = keypad.ask()
    void keypad.check_pay_password('123456')
    await expect(asked).rejects.toBeInstanceOf(TransportError)
    expect(keypad.pay_display).toBe(false)
  })
})

it('tells a new price instead of changing it under an open keypad', async () => {
  const priced = (z_price: number) => {
    const buyer = { payment: { wallet_pay: 1 }, user_money: 100, password_status: 1 }
    return { code: 200, data: { id: 5, sNo: 'GM1', status: 0, z_price, ...buyer } }
  }
  let answer: unknown = priced(30)
  fakeServer(() => answer)
  await mountPages({ '/pagesE/order/order_payment': orderPayment })
  const { pay } = currentPage()!.vm as unknown as { pay: Payment }
  pay.way = 'balance'
  void order_pay(pay)
  await flushPromises()

  const late = deferred()
  answer = late.promise
  currentPage()!.emit('onResume')
  await flushPromises()
  answer = priced(70)
  currentPage()!.emit('onShow', true)
  await flushPromises()
  expect([pay.total, pay.keypad.pay_display]).toEqual([30, true])
  late.resolve(answer)
  await flushPromises()
  expect([pay.total, pay.keypad.pay_display]).toEqual([70, false])
  expect(feedback.toast).toBe('订单金额已变为￥70.00，请确认后再支付')
})

it('ends a membership payment by its outcome', async () => {
  const { page, phone } = await openPage()
  const host = { $page: page, pay_name: 'DJ', _payFail: vi.fn() }
  storage.set('tui_id', '7')
  phone.payWithAlipay.mockRejectedValueOnce(new PhoneError('failed')).mockRejectedValueOnce(new PhoneError('cancelled'))
  await app_pay(host, 'alipay', { data: 'info' })
  expect([feedback.toast, host._payFail.mock.calls.length]).toEqual([UNCONFIRMED_PAYMENT, 0])
  await app_pay(host, 'alipay', { data: 'info' })
  expect([storage.get('tui_id'), host._payFail.mock.calls.length]).toEqual(['7', 1])
  await app_pay(host, 'alipay', { data: 'info' })
  expect([storage.get('tui_id'), storage.get('payRes'), openRoutes()]).toEqual(['', '', ['/pagesA/vipClub/vipClub']])
})
