/*
 * The four helpers return at once without calling `_done` or changing a host, so no caller may
 * wait for that callback.
 */
import type { AuthHost, Done, SilentCheck, WechatProfile } from '../types'

export const TolvaneWeixinAuth = {
  tolvane_mp_weixin_auth(_profile: WechatProfile, _host: AuthHost, _done?: Done) {},
  tolvane_mp_weixin_load(_host: AuthHost, _done?: Done, _argument?: unknown, _popup?: AuthHost) {},
  tolvane_mp_weixin_checksession(..._call: Parameters<SilentCheck>) {},
  tolvane_mp_weixin_checkauth(_host: AuthHost, _done?: Done, _argument?: unknown) {},
}
