// Paying, whatever is paid for. A sheet pays in two steps: its parameters announce a payment, the notice completes it.
import type { PayingState } from '@/api/checkout'
import type { WechatOrder } from '@/platform/phone'
import type { PayMethod, SheetMethod } from '../records/orders'
import type { Cents, Shop, User } from '../records'
import { byId, cents, money, perShop, Refusal, refuse, signedIn, type Context } from '../handlers'
import { dayOf, now } from './clock'
import type { WalletKind } from '../records/ledgers'
import { moveMoney } from './ledgers'

export type WireFields = Partial<Record<string, string>>

export interface PayTerms {
  /** The wallet may pay less than is due, and leave the rest to a sheet. */
  inParts?: boolean
  /** Its pay parameters are asked for without a token. */
  withoutToken?: boolean
  /** `app/pay/` answers with the bare order information. */
  withoutEnvelope?: boolean
  /** The entry of a payment from the wallet; a purchase when absent. */
  walletKind?: WalletKind
}

/** Something that waits for money: an order, a top-up, a fee, a deposit. */
export interface Payable extends PayTerms {
  sNo: string
  userId: number
  /** What must be paid now. */
  due: Cents
  /** Called once the money is in. It must not refuse. */
  settle(method: PayMethod, amount: Cents): void
}

/**
 * Gives what `sNo` names, nothing for a number that is not its own, and refuses what is paid or closed.
 * It is asked again when the notice comes, so it must change nothing.
 */
type PayableFinder = (sNo: string, context: Context, fields: WireFields) => Payable | undefined

const finders: PayableFinder[] = []

/** Lets every way of paying (`app/pay/…`, the bank, the wallet) pay one more sort of thing. */
export const definePayable = (finder: PayableFinder) => void finders.push(finder)

function numberIn({ sNo, order_list = '', orderRealNo }: WireFields): string {
  try {
    return sNo || String(JSON.parse(order_list).sNo)
  } catch {
    return orderRealNo ?? ''
  }
}

function payableOf(fields: WireFields, context: Context): Payable {
  for (const find of finders) {
    const payable = find(numberIn(fields), context, fields)
    if (!payable) continue
    const user = payable.withoutToken && !context.token ? undefined : signedIn(context)
    return !user || user.id === payable.userId ? payable : refuse('订单不存在')
  }
  signedIn(context)
  return refuse('订单不存在')
}

const WRONG_AMOUNT = '应付金额已变化，请返回后重新提交'
const ORDER_KEPT = 112

export function payFromWallet(fields: WireFields, context: Context) {
  const user = signedIn(context)
  const { sNo, due, inParts, walletKind = 'purchase', settle } = payableOf(fields, context)
  const amount = cents(fields.payment_money)
  if (amount !== due && !(inParts && amount > 0 && amount < due)) refuse(WRONG_AMOUNT)
  if (!user.paymentPassword) refuse('请先设置支付密码', ORDER_KEPT)
  if (amount > user.balance) refuse('余额不足', ORDER_KEPT)
  moveMoney(context.shop, user, -amount, walletKind, sNo)
  settle('wallet_pay', amount)
}

export interface PendingPayment {
  /** What the sheet shows, and what its notice names. */
  id: string
  sNo: string
  userId: number
  method: SheetMethod
  amount: Cents
  paid: boolean
  /** What it settles, as that stands now. */
  payable(): Payable
}

export const pendingPayments = perShop((): PendingPayment[] => [])

/** Announces the payment of `fields.total` through a sheet. */
export function announcePayment(method: SheetMethod, fields: WireFields, context: Context): PendingPayment {
  const payable = () => payableOf(fields, context)
  const { sNo, userId, due } = payable()
  if (!due || cents(fields.total) !== due) refuse(WRONG_AMOUNT)
  const pending = pendingPayments(context.shop)
  const id = `￥${money(due)} ${sNo}-${pending.length + 1}`
  const payment = { id, sNo, userId, method, amount: due, paid: false, payable }
  pending.push(payment)
  return payment
}

export const wechatOrder = (shop: Shop, { id }: PendingPayment): WechatOrder => ({
  appid: shop.mall.appId,
  partnerid: 'demo-partner',
  prepayid: id,
  package: 'Sign=WXPay',
  noncestr: 'demo-nonce',
  timestamp: Math.floor(now(shop) / 1000),
  sign: 'demo-sign',
})

/** What the payment was made for, unless that was paid, closed or given another price meanwhile. */
function stillDue({ payable, amount }: PendingPayment): Payable | undefined {
  try {
    const found = payable()
    return found.due === amount ? found : undefined
  } catch (error) {
    if (error instanceof Refusal) return undefined
    throw error
  }
}

/** The provider's word that a payment was made. It may come more than once. Money that nothing waits for is kept safe. */
export function receiveNotice(shop: Shop, id: string | undefined) {
  const payment = pendingPayments(shop).find((each) => each.id === id) ?? refuse('支付单不存在')
  if (payment.paid) return
  payment.paid = true
  const { userId, amount, method, sNo } = payment
  const payer = byId(shop.users, userId)
  const payable = stillDue(payment)
  if (payable) payable.settle(method, amount)
  else if (payer) moveMoney(shop, payer, amount, 'refund', sNo)
}

export const PASSWORD_TRIES = 5

const wrongPasswords = perShop((): { userId: number; day: string }[] => [])

const hasTriesLeft = (shop: Shop, user: User) =>
  wrongPasswords(shop).filter(({ userId, day }) => userId === user.id && day === dayOf(now(shop))).length <
  PASSWORD_TRIES

/** Refuses, with `code`, all but the right payment password, and that too after the day's last try. */
export function checkPaymentPassword(shop: Shop, user: User, password: string | undefined, code?: number) {
  if (!hasTriesLeft(shop, user)) refuse('已被锁定,请明天再试', code, { enterless: false })
  if (!user.paymentPassword) refuse('请先设置支付密码', code, { enterless: true })
  if (password === user.paymentPassword) return
  wrongPasswords(shop).push({ userId: user.id, day: dayOf(now(shop)) })
  refuse('支付密码错误', code, { enterless: hasTriesLeft(shop, user) })
}

export const payingState = (shop: Shop, user: User) =>
  ({
    payment: { ...shop.mall.payment },
    user_money: money(user.balance),
    password_status: user.paymentPassword ? 1 : 0,
    enterless: hasTriesLeft(shop, user),
  }) satisfies PayingState
