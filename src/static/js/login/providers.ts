/*
 * Signs the user in through WeChat or Apple. The phone supplies a proof, which the server
 * exchanges for an account. A new account is only kept in storage as pending until a phone is
 * bound; a known one gets its session at once, and goes on to the binding page if it has no phone
 * yet.
 */
import { BIND_PHONE } from '@/common/gate'
import { post } from '@/common/req/request'
import { toast, withLoading } from '@/platform/feedback'
import { redirectTo } from '@/platform/pages'
import { phone, wasCancelled } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { systemInfo } from '@/platform/system'
import appleIcon from '@/static/img/ic_apple.svg'
import wechatIcon from '@/static/img/ic_wechat.svg'
import { enter, leave, SIGN_IN_FAILED, type LandingPage } from './signIn'

const WECHAT = { type: 1, icon: wechatIcon, name: '微信', provider: 'weixin' } as const
const APPLE = { type: 2, icon: appleIcon, name: 'Apple', provider: 'apple' } as const

export type SignInMethod = typeof WECHAT | typeof APPLE

export async function offeredMethods(): Promise<SignInMethod[]> {
  const { osName } = systemInfo()
  // Android offers WeChat without checking for it. On iOS a failed check counts as not installed,
  // which leaves Apple alone.
  if (osName === 'android') return [WECHAT]
  return osName === 'ios' && (await phone.hasWechat().catch(() => false)) ? [WECHAT, APPLE] : [APPLE]
}

/** The phone's proof of who the user is; nothing when it gave none, which the user has then been told. */
async function authorise({ provider }: SignInMethod) {
  try {
    const proof = await (provider === 'weixin' ? phone.signInWithWechat() : phone.signInWithApple())
    // A proof whose fields are all empty counts as a failed sign-in.
    if (Object.values(proof).some(Boolean)) return proof
    toast(SIGN_IN_FAILED)
  } catch (error) {
    toast(wasCancelled(error) ? '取消登录' : (error instanceof Error && error.message) || SIGN_IN_FAILED)
  }
}

export async function signInWith(method: SignInMethod, page: LandingPage) {
  const proof = await authorise(method)
  if (!proof) return

  // Only WeChat's proof is expected to carry a `code`, so its presence selects the endpoint.
  const { code, data } = await withLoading('登录中，请稍后', () =>
    'code' in proof ? post('app/login/wxLogin', proof) : post('app/login/appleLogin', proof),
  )
  // If the user has left the page meanwhile, nothing is stored and no session begins.
  if (code !== 200 || !page.$page.isTop) return

  const request = { module: 'app', action: 'login', app: 'code' in proof ? 'wxLogin' : 'appleLogin', ...proof } as const
  const { newRegist, session_key, headimgurl, nickName, openid, sex, unionid, is_binding, user } = data ?? {}
  if (newRegist) {
    const profile = { session_key, headimgurl, newRegist, nickName, openId: openid, sex, unionid }
    // No session exists yet: `bindNewAccount` sends these fields back together with the phone to
    // obtain the token.
    storage.set('userinfoRegist', { ...request, ...profile })
    return redirectTo(BIND_PHONE, { newRegist })
  }
  if (!user?.access_id) return toast(SIGN_IN_FAILED)

  const mobile = is_binding ? user.mobile : undefined
  // The session must exist before the binding page opens, because `bindExistingAccount` refuses
  // without a token.
  enter({ token: user.access_id, user_id: user.user_id, mobile, userinfo: { session_key, openid, user } })
  if (is_binding) return leave(page)
  // The stored `app` later tells the binding which provider's endpoint to use.
  storage.set('userinfoRegist', request)
  return redirectTo(BIND_PHONE)
}
