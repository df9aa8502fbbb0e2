import type { ApiEnvelope } from '@/api'
import { gateOf, isLogin, LOGIN_AND_RETURN, type GateHost } from '@/common/gate'
import { quietly, tellRefusal } from '@/common/guard'
import { sessionToken } from '@/common/session'
import { currentPage, mayLeave, navigateBack, type Page } from '@/platform/pages'

/** Runs `step` for a signed-in user. Unlike `isLogin`, it asks for no phone. */
export async function asMember(page: GateHost, step?: () => unknown) {
  await page.$nextTick()
  await gateOf(page)?.handleAfterAuth(page, LOGIN_AND_RETURN, step)
}

/** For a form that is for members with a phone: everyone else is asked to sign in, or to bind one. */
export const admit = (page: GateHost) => quietly(() => isLogin(page))

/** For a form that is for members, when its visitor closes the gate. */
export const turnAway = async (page: Page) => (await mayLeave(page)) && navigateBack()

/** A direct call carries its token itself. */
export const token = () => ({ access_id: sessionToken() })

/** Whether a call succeeded. If not, says why or offers to sign in, which a direct call leaves to its caller. */
export function succeeded({ code, message, signedOut }: ApiEnvelope, duration = 2000): boolean {
  if (code !== 200) tellRefusal(message, duration)
  const page = currentPage()?.vm
  if (signedOut && page) void admit(page)
  return code === 200
}

/** For a page that loads once: tells at a show whether the sign-in has changed since the last. */
export function watchSession(): () => boolean {
  let known = sessionToken()
  return () => {
    const before = known
    known = sessionToken()
    return known !== before
  }
}
