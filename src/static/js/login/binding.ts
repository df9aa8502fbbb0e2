import { fileOnce } from '@/common/irrevocably'
import { post } from '@/common/req/request'
import { keepPhone, sessionToken } from '@/common/session'
import { toast } from '@/platform/feedback'
import type { Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { hasPhone } from '@/static/js/setUp/phone'
import { enter, SIGN_IN_FAILED } from './signIn'

/** "lapsed": the server has given the pending account up, and only a new sign-in helps. */
type Outcome = 'bound' | 'refused' | 'lapsed'

interface BindingPage {
  $page: Page
  newphone: string
  codeone: string
  /** The code that was accepted for a new account. The server takes it once. */
  accepted: string
}

const pendingAccount = () => storage.get('userinfoRegist') || undefined

/** An account that came by neither provider is bound by WeChat's operation as well. */
const provider = () => (pendingAccount()?.app === 'appleLogin' ? 'apple' : 'wx')

export async function bindExistingAccount(page: BindingPage): Promise<Outcome> {
  const { newphone: phone, codeone: keyCode } = page
  const bind = () => post(`app/login/${provider()}BindPhone`, { phone, keyCode })
  const answer = await fileOnce(page.$page, bind, () => hasPhone(phone))
  // Whoever left the page meanwhile is signed out, and gets no phone.
  if (answer?.code !== 200 || !sessionToken()) return 'refused'

  toast(answer.message || '绑定成功')
  keepPhone(phone)
  const userinfo = storage.get('userinfo') || undefined
  if (userinfo?.user) storage.set('userinfo', { ...userinfo, user: { ...userinfo.user, mobile: phone } })
  storage.remove('userinfoRegist')
  return 'bound'
}

export async function bindNewAccount(page: BindingPage): Promise<Outcome> {
  const { newphone: phone, codeone: keyCode } = page
  const via = provider()
  const pending = pendingAccount()
  if (page.accepted !== phone + keyCode) {
    const bound = await post(`app/login/${via}BindPhoneNew`, { phone, keyCode })
    if (bound.code !== 200) return 'refused'
    page.accepted = phone + keyCode
  }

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
