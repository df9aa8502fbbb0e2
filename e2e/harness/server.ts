import { expect } from '@playwright/test'
import type { Operation } from '@/api'
import { CUT, type Gateway, type Interceptor, type RecordedRequest } from '../../gateway'
import type { Order } from '../../gateway/records'
import type { PurchaseRequest } from '../../gateway/rules/orderKinds'
import { buyerOf, dueOf, payOrder, placeOrder } from '../../gateway/rules/orders'
import { moveMoney } from '../../gateway/rules/ledgers'
import type { PayMethod } from '../../gateway/records/orders'
import { sessions } from '../../gateway/rules/sessions'
import { contextOf, productOf, userOf } from '../../gateway/testing'

/** An operation, the path of a document, or "*" for every request. */
type Target = Operation | `/${string}` | '*'

/** A test's hold on its gateway. Each way of interfering returns the function that ends it. */
export class Server {
  /** The gateway's own log lines. */
  readonly log: string[] = []

  constructor(
    private readonly gateway: Gateway,
    readonly origin: string,
  ) {}

  /** The live records: change them to stage a case. */
  get shop() {
    return this.gateway.shop
  }

  user(account = 'demo') {
    return userOf(this.shop, account)
  }

  /** Creates an unpaid order as a checkout would: of one piece of these goods, or of what the fields name. */
  placeOrder(purchase: number | PurchaseRequest, account = 'demo') {
    const fields = typeof purchase === 'number' ? { product: productOf(purchase) } : purchase
    return placeOrder(fields, contextOf(this.shop, account))
  }

  /** Pays what is due now. */
  payOrder(order: Order, method: PayMethod = 'app_wechat') {
    const { shop } = this
    if (method === 'wallet_pay') moveMoney(shop, buyerOf(shop, order), -dueOf(shop, order), 'purchase', order.sNo)
    payOrder(shop, order, method)
    return order
  }

  /** Lets an account pass the submit bar's real-name check. */
  verifyRealName(account = 'demo') {
    const user = this.user(account)
    user.identity = { name: user.name, idNo: '11010519491231002X' }
  }

  requests(target: Target = '*'): RecordedRequest[] {
    return this.gateway.requests.filter(({ operation }) => target === '*' || operation === target)
  }

  /** The fields of each request so far, oldest first. */
  sent(target: Target) {
    return this.requests(target).map(({ fields }) => fields)
  }

  intercept(target: Target, interceptor: Interceptor) {
    let active = true
    this.gateway.interceptors.push((request, usual) =>
      active && (target === '*' || request.operation === target) ? interceptor(request, usual) : usual(),
    )
    return () => void (active = false)
  }

  answer(target: Target, body: object | string) {
    return this.intercept(target, () => body)
  }

  cut(target: Target = '*') {
    return this.intercept(target, () => CUT)
  }

  /** The server carries the request out, and its answer is lost on the way back. */
  loseAnswer(target: Target) {
    return this.intercept(target, (_request, usual) => usual().then(() => CUT))
  }

  /** Answers the notices of sheets at once, and learns of their payments when the returned function is called. */
  postponeNotices() {
    const notices: (() => Promise<unknown>)[] = []
    const end = this.intercept('/gw/pay/notice', (_request, usual) => (notices.push(usual), { code: 200 }))
    return async () => {
      end()
      for (const receive of notices) await receive()
    }
  }

  /** A proxy answers in the server's place. */
  errorPage(target: Target = '*') {
    return this.intercept(target, () => new Response('<h1>502 Bad Gateway</h1>', { status: 502 }))
  }

  delay(target: Target, ms: number) {
    return this.intercept(target, (_request, usual) => new Promise((wake) => setTimeout(wake, ms)).then(usual))
  }

  /** Keeps the answers back until the returned function is called: a delay that cannot be too short. */
  hold(target: Target, when: (fields: Record<string, string>) => boolean = () => true) {
    let release = () => {}
    const released = new Promise<void>((resolve) => (release = resolve))
    this.intercept(target, ({ fields }, usual) => (when(fields) ? released.then(usual) : usual()))
    return release
  }

  /** Waits for an SMS to this phone and gives the latest one's code. */
  async smsCode(phone: string) {
    const latest = () => this.log.filter((line) => line.startsWith(`SMS code for ${phone}:`)).pop()
    await expect.poll(latest, `an SMS to ${phone}`).toBeDefined()
    return latest()!.slice(-6)
  }

  /** Every token is unknown from now on. */
  expireSessions() {
    sessions(this.shop).clear()
  }
}
