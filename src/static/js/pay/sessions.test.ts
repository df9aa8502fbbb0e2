// Random buyers against the stand-in gateway, whose answers are slow, lost and refused, and which learns of payments
// late. Its books are the judge. `SESSIONS=2000 npx vitest run sessions` walks through more of them.
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { Operation } from '@/api'
import vip from '@/pagesA/vip/vip.vue'
import orderPayment from '@/pagesE/order/order_payment.vue'
import orderDetailsr from '@/pagesE/pay/orderDetailsr.vue'
import { feedback } from '@/platform/feedback'
import { currentPage, navigateTo, pressBack } from '@/platform/pages'
import { enterBackground, enterForeground } from '@/platform/pages/background'
import { PhoneError } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { fakeServer, mountPages, recordingPhone } from '@/testing'
import { createShop, SAMPLES } from '../../../../gateway/demo'
import type { Order } from '../../../../gateway/records'
import { claims } from '../../../../gateway/rules/coupons'
import { pendingPayments, receiveNotice } from '../../../../gateway/rules/payments'
import { callerOf, productOf, userOf } from '../../../../gateway/testing'
import { sChange, type Checkout } from './checkout'
import { bindCouponChange, mchCouponChange } from './coupons'
import type { Payment } from './payment'

const SESSIONS = Number(process.env.SESSIONS) || 40
const STEPS = 30
const CHECKOUT = '/pagesE/pay/orderDetailsr'
const PAYMENT = '/pagesE/order/order_payment'
const MEMBERSHIP = '/pagesA/vip/vip'
const MINUTE = 60_000

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms).then(flushPromises)

beforeEach(
  () =>
    void vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
    }),
)
afterEach(() => void vi.useRealTimers())

/** The same numbers for the same seed. */
function diceOf(seed: number) {
  let state = seed * 7919
  const roll = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  return {
    chance: (share: number) => roll() < share,
    upTo: (most: number) => Math.floor(roll() * (most + 1)),
    pick: <T>(choices: readonly T[]): T => choices[Math.floor(roll() * choices.length)]!,
  }
}

async function startSession(seed: number) {
  const dice = diceOf(seed)
  const shop = createShop()
  const buyer = userOf(shop, 'demo')
  buyer.identity = { name: buyer.name, idNo: '11010519491231002X' }
  const before = new Set(shop.orders)
  const call = callerOf(shop, 'demo')
  const faults: string[] = []
  /** What has left the buyer's pocket. */
  const taken: string[] = []
  const weather = { bad: true }
  /** The amount on screen at the latest tap on the button. */
  let agreed = ''

  const ownOrders = () => shop.orders.filter((order) => !before.has(order))
  const orderOf = (pay: Payment | undefined) => ownOrders().find(({ sNo }) => sNo === pay?.order?.sNo)
  const hasPaid = ({ sNo }: Order) => taken.includes(sNo)

  /** Each try for a membership has a bill of its own, but only one of them may take money. */
  const thingOf = (sNo: string) => (ownOrders().some((order) => order.sNo === sNo) ? sNo : 'membership')

  function take(bill: string, cents: number, road: string) {
    const sNo = thingOf(bill)
    if ((cents / 100).toFixed(2) !== agreed) faults.push(`${road} takes ${cents / 100}, and ${agreed} was on screen`)
    if (taken.includes(sNo)) faults.push(`${road} pays ${sNo} once more`)
    taken.push(sNo)
  }

  const sent = fakeServer(async ({ operation, fields }) => {
    await new Promise((answered) => setTimeout(answered, weather.bad ? dice.upTo(1500) : 50))
    if (weather.bad && dice.chance(0.05)) throw new Error('lost on the way')
    if (weather.bad && dice.chance(0.03)) return { code: 109, message: '系统繁忙' }
    const answer = call(operation as Operation, fields)
    if (operation === 'app/pay/wallet_pay' && answer.code === 200) {
      const { sNo } = fields.order_list ? JSON.parse(String(fields.order_list)) : fields
      take(String(sNo), Math.round(Number(fields.payment_money) * 100), 'the wallet')
    }
    if (operation === 'app/recharge/grade_order' && fields.password && answer.code === 200)
      take('', Math.round(Number(fields.total) * 100), 'the wallet')
    if (weather.bad && dice.chance(0.08)) throw new Error('lost on the way back')
    return answer
  })

  const phone = recordingPhone()
  phone.payWithWechat.mockImplementation(async ({ prepayid }) => {
    const { sNo, amount } = pendingPayments(shop).find(({ id }) => id === prepayid)!
    await new Promise((done) => setTimeout(done, dice.upTo(4000)))
    const ending = weather.bad ? dice.pick(['paid', 'paid', 'silent', 'unpaid', 'cancelled'] as const) : 'paid'
    if (ending === 'paid' || ending === 'silent') {
      take(sNo, amount, 'the sheet')
      const notify = () => {
        try {
          receiveNotice(shop, prepayid)
        } catch {
          // The order was closed or repriced meanwhile; the provider pays back.
        }
      }
      setTimeout(notify, weather.bad ? dice.upTo(9000) : 0)
    }
    if (ending !== 'paid') throw new PhoneError(ending === 'cancelled' ? 'cancelled' : 'failed')
  })

  storage.set('user_phone', buyer.mobile)
  storage.set('access_id', 'demo')
  store.access_id = 'demo'
  await mountPages({
    '/pages/tabBar/home': { render: () => null },
    [CHECKOUT]: orderDetailsr,
    [PAYMENT]: orderPayment,
    [MEMBERSHIP]: vip,
  })

  const hostOf = () => currentPage()?.vm as unknown as { checkout?: Checkout; pay?: Payment } | undefined
  const payment = () => hostOf()?.checkout ?? hostOf()?.pay
  const frame = () => [...document.querySelectorAll('[data-route]:not([aria-hidden])')].pop()

  /** A word that contradicts the books. */
  function listen() {
    const words = [feedback.toast, ...feedback.modals.map(({ options }) => options.content ?? '')].join()
    const order = orderOf(payment())
    if (!order) return
    if (words.includes('支付失败') && hasPaid(order)) faults.push(`"${words}" after ${order.sNo} was paid`)
    if (words.includes('支付成功') && order.total && !hasPaid(order)) faults.push(`"${words}", but nothing was paid`)
  }

  function tap() {
    const button = [...(frame()?.querySelectorAll('button') ?? [])].find((each) =>
      /立即支付|重新加载/.test(each.textContent ?? ''),
    )
    if (!button || button.disabled || feedback.modals.length || feedback.loading?.mask || payment()?.keypad.pay_display)
      return
    if (payment()?.fastTap)
      agreed = /付款金额：￥([\d.]+)/.exec(frame()?.textContent?.replace(/\s/g, '') ?? '')?.[1] ?? ''
    button.click()
  }

  /** Declines to pay a second time. */
  function answer(confirm = dice.chance(0.5)) {
    const [modal] = feedback.modals
    modal?.finish({ confirm: confirm && !modal.options.content?.includes('重复支付'), content: '' })
  }

  /** Taps "确认" on the payment sheet of a grade. */
  function buyGrade() {
    const page = currentPage()?.vm as unknown as InstanceType<typeof vip>
    const busy = feedback.modals.length || feedback.loading?.mask
    if (currentPage()?.route !== MEMBERSHIP || busy || page.pay.keypad.pay_display || !page.cards[0]) return
    if (page.pay.fastTap) Object.assign(page, { level_id: page.cards[0].id, modalName: 'showPay' })
    if (page.pay.fastTap) agreed = Number(page.choice?.total).toFixed(2)
    void page.getOrder()
  }

  const type = () => payment()?.keypad.check_pay_password(buyer.paymentPassword)

  return { dice, shop, sent, faults, weather, payment, hostOf, ownOrders, listen, tap, buyGrade, taken, answer, type }
}

type Session = Awaited<ReturnType<typeof startSession>>

const change = (session: Session, act: (checkout: Checkout) => void) => {
  const { checkout } = session.hostOf() ?? {}
  if (checkout && !feedback.modals.length && !checkout.keypad.pay_display) act(checkout)
}

function lockPhone(minutes: number) {
  enterBackground()
  vi.setSystemTime(Date.now() + minutes * MINUTE)
  enterForeground()
}

const STEPS_OF_A_BUYER: ((session: Session) => unknown)[] = [
  ({ tap }) => tap(),
  ({ tap }) => tap(),
  ({ tap }) => tap(),
  ({ type }) => void type(),
  ({ type }) => void type(),
  ({ answer }) => answer(),
  ({ answer }) => answer(),
  ({ payment }) => payment()?.keypad.cancel(),
  ({ payment, dice }) => payment()?.fastTap && Object.assign(payment()!, { way: dice.pick(['wxPay', 'balance']) }),
  (session) => change(session, (checkout) => bindCouponChange(checkout, session.dice.upTo(2))),
  (session) => change(session, (checkout) => mchCouponChange(checkout, 0, session.dice.upTo(1))),
  (session) => change(session, (checkout) => sChange(checkout, !checkout.is_express)),
  (session) =>
    change(session, () => {
      store.SET_ADDRESS_ID(session.dice.pick([1, 2, 3]))
      currentPage()?.emit('onShow')
    }),
  ({ dice }) => lockPhone(dice.pick([1, 5, 40])),
  // The store asks another price.
  ({ shop, ownOrders, dice, payment }) => {
    const order = ownOrders().find(({ payments, closedAt }) => !payments.length && !closedAt)
    if (order && payment()?.state !== 'paying') order.total += dice.pick([-500, 700])
    else for (const { skus } of shop.goods) for (const sku of skus) sku.price += 100
  },
  // Right before the tap, another phone spends the coupons and deletes an address, or takes that back.
  ({ shop, dice, tap }) => {
    for (const claim of claims(shop)) claim.orderId = claim.orderId ? undefined : -1
    dice.pick(shop.addresses).userId *= -1
    tap()
  },
  () => pressBack(),
]

it.each(Array.from({ length: SESSIONS }, (_, seed) => seed + 1))('session %i', async (seed) => {
  const session = await startSession(seed)
  const { dice, sent, faults, weather, payment, ownOrders, listen, tap, answer, type } = session

  for (let step = 0; step < STEPS; step++) {
    if (!payment()) {
      // From a list: an order that the server still calls unpaid, else another purchase.
      const order = ownOrders().find(({ status }) => status === 0)
      if (order) await navigateTo(PAYMENT, { order_id: order.id, ordertype: 'GM', type: 'XQ' })
      else await navigateTo(CHECKOUT, { product: productOf(dice.pick([SAMPLES.pickup, SAMPLES.gift])) })
      await wait(3000)
    }
    await dice.pick(STEPS_OF_A_BUYER)(session)
    for (let pause = dice.upTo(6); pause >= 0; pause--) {
      await wait(500)
      listen()
    }
  }

  // In good weather every button works again, and what is still on screen can be paid or is told.
  weather.bad = false
  for (let turn = 0; turn < 4 && payment(); turn++) {
    for (let question = 0; question < 5; question++) {
      await wait(4000)
      answer(false)
      payment()?.keypad.cancel()
    }
    const asked = sent.length
    const pay = payment()
    tap()
    // No longer than a toast stands.
    await wait(1000)
    const reacts = sent.length > asked || pay?.keypad.pay_display || feedback.toast || feedback.modals.length
    if (pay && payment() === pay && !reacts) faults.push(`a dead button: ${pay.state}, ${pay.fastTap}`)
    void type()
    await wait(8000)
    listen()
  }
  expect([...new Set(faults)]).toEqual([])
})

it.each(Array.from({ length: Math.ceil(SESSIONS / 4) }, (_, seed) => seed + 1))('membership %i', async (seed) => {
  const session = await startSession(seed)
  const { dice, shop, faults, weather, payment, taken, buyGrade, answer, type } = session
  userOf(shop, 'demo').membership = undefined
  const steps = [buyGrade, buyGrade, () => void type(), () => void type(), answer, () => payment()?.keypad.cancel()]

  for (let step = 0; step < STEPS; step++) {
    if (currentPage()?.route !== MEMBERSHIP) await navigateTo(MEMBERSHIP)
    await wait(2000)
    const pay = payment()
    if (pay?.fastTap) pay.way = dice.pick(['wxPay', 'balance'])
    dice.pick([...steps, () => lockPhone(1), () => pressBack()])()
    await wait(dice.upTo(4000))
    if (feedback.toast.includes('支付成功') && !taken.length) faults.push('a success, but nothing was paid')
  }
  weather.bad = false
  await wait(10_000)
  if (taken.length && !userOf(shop, 'demo').membership) faults.push('paid, but no member')
  expect([...new Set(faults)]).toEqual([])
})
