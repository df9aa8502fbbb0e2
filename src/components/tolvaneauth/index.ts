// The sign-in helpers of the mini programs. Each needs its platform's login code, which an app cannot get,
// so here they keep their names and do nothing.
import type { AuthHost, SilentCheck } from './types'

export { TolvaneAliAuth } from './mpalipay/mpali'
export { TolvaneWeixinAuth } from './mpweixin/mpweixin'

export const TolvaneBDAuth = {
  tolvane_mp_baidu_check(..._call: Parameters<SilentCheck>) {},
  tolvane_mp_baidu_userInfo(_host: AuthHost) {},
}

export const TolvaneTTAuth = {
  tolvane_mp_tt_check(..._call: Parameters<SilentCheck>) {},
  tolvane_mp_tt_userInfo(_host: AuthHost) {},
}
