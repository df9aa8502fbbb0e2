import { shallowReactive } from 'vue'
import type { ApiEnvelope, Numeric } from '@/api'
import type { OrderPayInfo, PayingState } from '@/api/checkout'
import { toCents } from '@/common/money'
import { assign } from '@/common/values'
import type { Page } from '@/platform/pages'
import { withQuery } from '@/platform/url'
import type { PresalePart } from '../preSale/terms'
import { createKeypad, type Keypad } from './keypad'
import { offeredWays, type PayChoiceKey } from './methods'
import type { Standing } from './orderState'
import type { PayParams, Provider } from './sheet'

/** What is being paid. A fee has a number and no order. */
export type Bill = Pick<OrderPayInfo, 'sNo'> & Partial<OrderPayInfo>

export type Road = 'sheet' | 'wallet'

export type Creation =
  | {
      order: Bill
      /** Replaces the amount to pay. */
      total?: Numeric
      /** Nothing is left to pay. */
      paid?: boolean
      /** What else the order costs now: it is told, and the next tap pays. */
      change?: string
    }
  | Refusal

export interface Refusal {
  refusal: string | undefined
  /** What the next try will take that the buyer has not seen. It is told too. */
  change?: string
  /** The page goes back. */
  leave?: boolean
  /** The password was wrong: the keypad opens again. */
  again?: boolean
}

/** A page's own steps. Their order, the guard and what is safe after a lost answer are the engine's. */
export interface PayHost {
  /** A fee, whose number is no order's: its pay parameters leave `sNo` empty. */
  isActivity?: boolean
  /** False stops a submission before anything is sent; it tells the user why. */
  ready?(): boolean | Promise<boolean>

  /** Absent where the page is given its order (`takeOrder`). Nothing: no answer came, and the user was told. */
  create?(): Promise<Creation | undefined>
  /** Names what `create` makes the bill for, where the buyer can choose again: another choice drops the bill. */
  choice?(): string
  /** In place of the engine's own requests for what a sheet needs. */
  sheetParams?(order: Bill, provider: Provider): Promise<PayParams>
  /** In place of a toast, where the server refuses them. */
  paramsRefused?(reason: string | undefined): unknown
  /** Pays the order from the wallet, once the password was accepted. */
  wallet?(amount: number): Promise<ApiEnvelope>
  /** What the wallet takes, where it can pay a part and leave the rest to the chosen sheet. */
  walletPart?(): number
  /** In place of `create` and `wallet` on the wallet's road: one call that orders and pays. */
  orderFromWallet?(password: string): Promise<Creation>
  /** Only `orderFromWallet` checks the password. */
  unchecked?: boolean

  /**
   * Names what is bought, as the server holds it before the payment (`doubts.ts`): under this name a payment without
   * an outcome is remembered. Absent for what may be bought any number of times.
   */
  key?(): string | undefined
  /** Asks the server about the bill. Without it, what the sheet says counts at once. */
  verify?(): Promise<Standing>
  /** The page's own total is what is due; the server's counts only once it has refused a payment. */
  ownTotal?: boolean
  /** The order stays unpaid after the wallet's part: only what is due changes. */
  inParts?(): boolean

  /** The ending, after the success was told. */
  paySuccess(road: Road): unknown
  /** After a sheet that paid nothing. */
  payFail(): unknown
  /** After a cancelled keypad. */
  walletCancel?(): unknown
  /** After the user was told that the outcome is not known. Without it the page stays, and warns before it pays again. */
  unconfirmed?(): unknown
  /** After the user was told that the bill is closed; `payFail` where absent. */
  closed?(): unknown
  /** Where the buyer has chosen to have the order, for the page's own query: a reload would take the default. */
  delivery?(): Partial<Record<'address_id' | 'shop_address_id', Numeric>>
  /** The page that pays the order once it exists: a reload would have this one make, and pay, another. */
  reloadsAs?(order: Bill): string
  /** The list in which an order left unpaid is found, if its buyer is to be told. A reload opens it while one is made. */
  list?: string
  /** When the page closes with an order, paid or not. */
  leaveNotice?(order: Bill): Promise<unknown>
  /** When the page closes, also without an order. */
  dropBasket?(): Promise<unknown>

  /** `success` after a sheet. */
  texts?: { waiting?: string; shortfall?: string; success?: string }
  /** How a wallet payment is told, and for how long before `paySuccess`. */
  walletSuccess?: { text: string; ms: number }
}

export interface Payment {
  readonly page: Page
  host: PayHost
  fastTap: boolean
  /** "paying": money may be on its way. After "paid" and "closed" this bill takes nothing more. */
  state: 'idle' | 'paying' | 'paid' | 'closed'
  /** Of the latest payment. */
  road: Road
  order?: Bill
  /** Whether `order` is on its way. */
  ordering: boolean
  /** What `order` was made for, if its host tells choices apart. */
  choice?: string
  /** Of a presale, what the buyer pays now. */
  part?: PresalePart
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
    ordering: false,
    part: undefined,
    total: 0,
    payTitle: '',
    offered: [],
    way: 'wxPay',
    user_money: 0,
    password_status: false,
    keypad: createKeypad(),
    payForApp: false,
  }
  const pay = shallowReactive({ ...start, ...own })
  page.reloadsAs = () =>
    (pay.order ? pay.host.reloadsAs?.(pay.order) : pay.ordering ? pay.host.list : undefined) ?? ownAddress(pay)
  return pay
}

function ownAddress({ page, host }: Payment) {
  const { address_id, shop_address_id, ...query } = page.query
  return withQuery(page.route, { ...query, ...host.delivery?.() })
}

/** Takes what an answer says of the buyer, and opens the ways that it allows. The choice stays as it is. */
export function show_pay_way(pay: Payment, { payment, user_money, password_status, enterless }: Partial<PayingState>) {
  pay.offered = offeredWays(payment, pay.offered)
  pay.user_money = toCents(user_money ?? pay.user_money) / 100
  pay.password_status = !!Number(password_status ?? pay.password_status)
  pay.keypad.allow(enterless)
}

export function chooseWay(pay: Payment, way: PayChoiceKey) {
  if (pay.fastTap) pay.way = way
}

export function setTotal(pay: Payment, total: Numeric | undefined) {
  pay.total = toCents(total) / 100
}

/** For a page that stays open after a payment: its next one is another bill's. */
export const startAnew = (pay: Payment) => assign(pay, { order: undefined, state: 'idle' })

/** For a page that pays what exists already. */
export function takeOrder(pay: Payment, order: Bill, total: Numeric | undefined, payTitle = '') {
  assign(pay, { order, payTitle, state: 'idle' })
  setTotal(pay, total)
}
