import type { ComponentPublicInstance } from 'vue'
import { TransportError } from '@/platform/http'
import { SignInRequired } from '@/platform/interrupted'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'

export const LOGIN = '/pagesE/login/login'
export const LOGIN_AND_RETURN = `${LOGIN}?landing_code=1`
export const BIND_PHONE = '/pagesB/setUp/bindPhone'

export interface Gate {
  /** Runs `step` for a signed-in user and settles when it has; shows everyone else the sign-in popup. */
  handleAfterAuth<A>(page: object, forwardUrl?: string, step?: (argument: A) => unknown, argument?: A): Promise<void>
  /** Shows the sign-in popup without asking the server. */
  invite(forwardUrl: string): void
}

export type GateHost = Pick<ComponentPublicInstance, '$refs' | '$page' | '$nextTick'>

/** The gate that a component embeds as `tvnAuthorizeComp`, else the gate of its page. */
export function gateOf(host: GateHost | undefined): Gate | undefined {
  return (host?.$refs.tvnAuthorizeComp ?? host?.$page?.vm?.$refs.tvnAuthorizeComp) as Gate | undefined
}

/** Runs `callback` for a signed-in user who has a phone; one without is sent to bind one. */
export async function isLogin(host: GateHost, callback?: () => unknown) {
  await host.$nextTick()
  await gateOf(host)?.handleAfterAuth(host, LOGIN_AND_RETURN, () =>
    storage.get('user_phone') ? callback?.() : host.$page.isTop && navigateTo(BIND_PHONE),
  )
}

/** For a loader whose call must pass the gate first. When the gate stops it, it fails as the call itself would. */
export async function behindGate<T>(host: GateHost, ask: () => Promise<T>): Promise<T> {
  let answer: Promise<T> | undefined
  await isLogin(host, () => (answer = ask()))
  if (answer) return answer
  throw storage.get('access_id') && storage.get('user_phone')
    ? new TransportError('no token check')
    : new SignInRequired()
}

/** For a paged list that passes the gate with its first page only. */
export const firstPageGated =
  <T>(host: GateHost, ask: (page: number) => Promise<T>) =>
  (page: number) =>
    page === 1 ? behindGate(host, () => ask(page)) : ask(page)
