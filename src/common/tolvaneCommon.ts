import type { LoginStatus } from '@/api/shell'
import {
  apiUrl,
  storeAddresses,
  TVN_API_URL,
  TVN_ENDURL,
  TVN_H5_DEFURL,
  TVN_ROOT_URL,
  TVN_ROOT_VERSION_URL,
} from '@/common/addresses'
import { LOGIN } from '@/common/gate'
import { storeFound } from '@/common/globalData'
import { quietly } from '@/common/guard'
import { asEnvelope, nameFields } from '@/common/req/operation'
import { postPublic } from '@/common/req/request'
import { confirmToken, endSession } from '@/common/session'
import { assign } from '@/common/values'
import { send, TransportError } from '@/platform/http'
import { SignInRequired } from '@/platform/interrupted'
import { storage } from '@/platform/storage'
import { store } from '@/store'

/** What the token check updates: as a rule the sign-in gate. */
export interface TokenCheckTarget {
  access_id: string
  showWin?: boolean
  forwardUrl?: string
  /** When present, takes the popup's place for "not signed in". */
  _back1?: unknown
  /** When present, takes the popup's place for a refused token. */
  timeout?: unknown
}

const heldToken = () => storage.get('access_id') || store.access_id || ''

async function askLoginStatus(fields: { access_id: string; language?: string }) {
  await storeFound()
  const answer = asEnvelope<LoginStatus>(await send(apiUrl(), { ...nameFields('app/login/token'), ...fields }))
  // A proxy's error page says nothing about the token.
  if (answer.code == null) throw new TransportError('request:fail no envelope')
  return answer
}

async function checkToken<T extends TokenCheckTarget>(target: T, forwardUrl = ''): Promise<T | { visitor: true }> {
  const token = heldToken()
  const { code, data } = await askLoginStatus({ language: storage.get('language'), access_id: token })
  // The verdict on an earlier token must neither end the sign-in that came since nor bring that token back.
  if (token !== heldToken() && (code === 200 || heldToken())) return checkToken(target, forwardUrl)
  if (code === 200) {
    if (Number(data?.login_status) !== 1) return { visitor: true }
    confirmToken(token)
    target.access_id = token
    return target
  }

  if (code !== 404) {
    endSession()
    target.access_id = ''
  }
  const ownWay = code === 404 ? '_back1' : 'timeout'
  const handler = target[ownWay]
  if (typeof handler === 'function') handler.call(target)
  else if (!(ownWay in target)) assign(target, { showWin: true, forwardUrl: forwardUrl || `${LOGIN}?toHome=true` })
  throw new SignInRequired()
}

export const TolvaneCommon = {
  isempty: (value: unknown) =>
    !value || value === 'null' || value === 'undefined' || (Array.isArray(value) && !value.length),

  TVN_STORE_ID: null,
  TVN_ROOT_VERSION_URL,
  TVN_ROOT_URL,
  TVN_API_URL,
  TVN_H5_DEFURL,
  TVN_ENDURL,
  /** Account kinds: registered, and the silent account of a mini program. */
  TVN_NRL_TYPE: { RL: 1, NRL: 2 },
  IS_SHARE_WECHAT_MINI_PROGRAM: true,

  /** Resolves with the target for a signed-in user and marks a visitor; rejects with `SignInRequired` for everyone else. */
  tolvaCheckTimeout: checkToken,

  async getTVNApiUrl() {
    storeAddresses()
    return ''
  },

  async getMPAliAuthCode(): Promise<string | undefined> {
    return undefined
  },

  async getUrlFirst(callback?: unknown) {
    storeAddresses()
    if (typeof callback === 'function') await Promise.resolve().then(() => callback())
    return ''
  },

  ttIOSCantVisualpay: () => true,
  closeMPAuthWin(_page?: object) {},

  bindPID(isfx: string | boolean | undefined, pid: string | undefined) {
    if (isfx && pid) void quietly(() => postPublic('app/login/chang_pid', { pid }))
  },
}
