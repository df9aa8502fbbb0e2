import { shallowReactive } from 'vue'
import type { ApiEnvelope, Numeric } from '@/api'
import type { OrderPayInfo, PayingState } from '@/api/checkout'
import { toCents } from '@/common/money'
import type { Page } from '@/platform/pages'
import { createKeypad, type Keypad } from './keypad'
import { offeredWays, type PayChoiceKey } from './methods'
import type { OrderState } from './orderState'

/** What is being paid. A fee has a number and no order. */
export type Bill = Pick<OrderPayInfo, 'sNo'> & Partial<OrderPayInfo>

export type Road = 'sheet' | 'wallet'

export type Creation =
  | { order: Bill; /** Replaces the amount to pay. */ total?: Numeric }
  | { refusal: string | undefined; /** The page goes back. */ leave?: boolean }

/** A page's own steps. Their order, the guard and what is safe after a lost answer are the engine's. */
export interface PayHost {
  /** A fee, whose number is no order's: its pay parameters leave `sNo` empty. */
  isActivity?: boolean
  /** False stops a submission before anything is sent; it tells the user why. */
  ready?(): boolean
  /** Absent where the page is given its order (`takeOrder`). Nothing: no answer came, and the user was told. */
  create?(): Promise<Creation | undefined>
  /** Pays the order from the wallet, once the password was accepted. */
  wallet?(): Promise<ApiEnvelope>
  /** In place of `create` and `wallet` on the wallet's road: one call that orders and pays. */
  orderFromWallet?(password: string): Promise<Creation>
  /** Asked when a payment's outcome is unknown. Without it, such a payment ends in `payFail`. */
  verify?(): Promise<OrderState>

  /** The ending, after the success was told. */
  paySuccess(road: Road): unknown
  /** After a sheet that paid nothing. */
  payFail(): unknown
  /** After a cancelled keypad. */
  walletCancel?(): unknown
  /** After the user was told that not even `verify` knows. A page that stays asks again before it pays again. */
  unconfirmed?(): unknown
  /** When the page closes with an order, paid or not. */
  leaveNotice?(order: Bill): Promise<unknown>

  texts?: { waiting?: string; shortfall?: string }
  /** How a wallet payment is told, and for how long before `paySuccess`. */
  walletSuccess?: { text: string; ms: number }
}

export interface Payment {
  readonly page: Page
  host: PayHost
  fastTap: boolean
  /** "paying": money may be on its way. "unknown": it may have gone. After "paid" this order takes nothing more. */
  state: 'idle' | 'paying' | 'unknown' | 'paid'
  /** Of the latest payment. */
  road: Road
  order?: Bill
  total: number
  /** The description that the payment sheet shows. */
  payTitle: string
  offered: PayChoiceKey[]
  way: PayChoiceKey
  user_money: number
  password_status: boolean
  readonly keypad: Keypad
  /** The payment was handed to the mini program. */
  payForApp: boolean
}

/** `own` is what a checkout keeps besides. The caller gives the result its `host`. */
export function createPayment<Own extends object>(page: Page, own: Own): Payment & Own {
  const start: Payment = {
    page,
    host: { paySuccess() {}, payFail() {} },
    fastTap: true,
    state: 'idle',
    road: 'sheet',
    order: undefined,
    total: 0,
    payTitle: '',
    offered: [],
    way: 'wxPay',
    user_money: 0,
    password_status: false,
    keypad: createKeypad(),
    payForApp: false,
  }
  return shallowReactive({ ...start, ...own })
}

/** Takes what an answer says of the buyer, and opens the ways that it allows. The choice stays as it is. */
export function show_pay_way(pay: Payment, { payment, user_money, password_status, enterless }: Partial<PayingState>) {
  pay.offered = offeredWays(payment, pay.offered)
  pay.user_money = toCents(user_money) / 100
  pay.password_status = !!Number(password_status)
  pay.keypad.allow(enterless)
}

export function chooseWay(pay: Payment, way: PayChoiceKey) {
  if (pay.fastTap) pay.way = way
}

export function setTotal(pay: Payment, total: Numeric | undefined) {
  pay.total = toCents(total) / 100
}

/** For a page that pays what exists already. Only another number can be paid after a success. */
export function takeOrder(pay: Payment, order: Bill, total: Numeric | undefined, payTitle = '') {
  if (order.sNo !== pay.order?.sNo) pay.state = 'idle'
  Object.assign(pay, { order, payTitle })
  setTotal(pay, total)
}
