import { expect } from '@playwright/test'
import type { Operation } from '@/api'
import { CUT, type Gateway, type Interceptor, type RecordedRequest } from '../../gateway'
import { sessions } from '../../gateway/rules/sessions'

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
