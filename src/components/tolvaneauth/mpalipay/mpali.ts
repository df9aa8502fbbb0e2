/*
 * Both helpers return at once, without calling back or touching the host.
 */
import type { AuthHost, SilentCheck } from '../types'

export const TolvaneAliAuth = {
  tolvane_mp_alipay_check(..._call: Parameters<SilentCheck>) {},
  tolvane_mp_alipay_userInfo(_event: unknown, _host: AuthHost) {},
}
