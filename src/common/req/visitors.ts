import type { ApiEnvelope, Operation } from '@/api'
import { signInBy, type SignInBy } from '@/api/visitors'
import { navigateTo, type Page } from '@/platform/pages'
import { isLogin, LOGIN_AND_RETURN } from '../gate'
import { isAwaited, quietly } from '../guard'
import { is } from '../values'

/** The pages that have led to the login page by themselves: who comes back without signing in stays there. */
const ledAway = new WeakSet<Page>()

/** For a page's call that starts now: opens the way to sign in after a visitor's refusal, and marks that answer. */
export function visitorsHost(
  page: Page | undefined,
  operation: string,
  by: SignInBy | undefined = signInBy[operation as Operation],
) {
  const awaited = isAwaited()

  return <T>(refusal: ApiEnvelope<T>): ApiEnvelope<T> => {
    if (!by || !is(refusal.code, 404, 115)) return refusal
    const host = page?.vm
    if (by === 'popup' && host) void quietly(() => isLogin(host))
    if (by === 'loginPage' && page && (awaited || !ledAway.has(page))) {
      ledAway.add(page)
      void page.after(1500, () => navigateTo(LOGIN_AND_RETURN))
    }
    return { ...refusal, signedOut: true }
  }
}
