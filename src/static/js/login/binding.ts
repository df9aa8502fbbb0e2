import { post } from '@/common/req/request'
import { keepPhone, sessionToken } from '@/common/session'
import { toast } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { enter, SIGN_IN_FAILED } from './signIn'

/** "lapsed": the server has given the pending account up, and only a new sign-in helps. */
type Outcome = 'bound' | 'refused' | 'lapsed'

const pendingAccount = () => storage.get('userinfoRegist') || undefined

/** An account that came by neither provider is bound by WeChat's operation as well. */
const provider = () => (pendingAccount()?.app === 'appleLogin' ? 'apple' : 'wx')

export async function bindExistingAccount(phone: string, keyCode: string): Promise<Outcome> {
  const { code, message } = await post(`app/login/${provider()}BindPhone`, { phone, keyCode })
  // Whoever left the page meanwhile is signed out, and gets no phone.
  if (code !== 200 || !sessionToken()) return 'refused'

  toast(message)
  keepPhone(phone)
  const userinfo = storage.get('userinfo') || undefined
  if (userinfo?.user) storage.set('userinfo', { ...userinfo, user: { ...userinfo.user, mobile: phone } })
  storage.remove('userinfoRegist')
  return 'bound'
}

export async function bindNewAccount(phone: string, keyCode: string): Promise<Outcome> {
  const via = provider()
  const pending = pendingAccount()
  const bound = await post(`app/login/${via}BindPhoneNew`, { phone, keyCode })
  if (bound.code !== 200) return 'refused'

  const fields = { ...pending, app: `${via}LoginNext`, phone }
  const { code, data } = await post(`app/login/${via}LoginNext`, fields)
  if (code !== 200) return code === -1 ? 'lapsed' : 'refused'
  const { access_id: token, openid, user } = data ?? {}
  if (!token) {
    toast(SIGN_IN_FAILED)
    return 'refused'
  }
  enter({ token, user_id: user?.user_id, mobile: user?.mobile || phone, userinfo: { openid, user } })
  return 'bound'
}
