import type { Numeric } from '@/api'
import type { PendingAccount } from '@/api/signIn'
import { storage } from '@/platform/storage'
import { store } from '@/store'

export interface UserInfo {
  openid?: string
  openId?: string
  session_key?: string
  user?: { user_id?: string; mobile?: string }
}

declare module '@/platform/storage' {
  interface StorageKeys {
    access_id: string
    tolvaneAccessId: string
    online: boolean
    user_phone: string
    userinfo: UserInfo
    user_id: string
    LoingByHand: boolean
    needRegister: Numeric
    /** A WeChat or Apple sign-in that still waits for a phone. */
    userinfoRegist: PendingAccount & { module: 'app'; action: 'login'; app: 'wxLogin' | 'appleLogin' }
    /** The referrer's user id. */
    fatherId: string
    /** The search history, which ends with the session. */
    history: string[]
    hotStatu: Numeric | boolean
    isHomeShow: 1
    /** The signed-in user's own store. */
    shop_id: Numeric
    /** The same, for the deposit. */
    mch_id: Numeric
    /** That store may pick platform goods. */
    _up1: boolean
    /** That store may upload its own goods. */
    _up2: boolean
  }
}

export const sessionToken = () => store.access_id || storage.get('access_id') || storage.get('tolvaneAccessId')

/** Takes over the token that an answer carries. An answer without one signs nobody out. */
export function adoptToken(token: string | null | undefined) {
  if (token) store.access_id = token
}

export function confirmToken(token: string) {
  store.access_id = token
  storage.set('tolvaneAccessId', token)
  storage.set('online', true)
}

interface Arrival {
  token: string
  user_id?: string
  mobile?: string
  /** Only a WeChat or Apple sign-in has one. */
  userinfo?: UserInfo
}

/** Every way of signing in ends here. What the answer lacks is removed, so that nothing of the last user stays. */
export function beginSession({ token, user_id, mobile, userinfo }: Arrival) {
  if (!user_id || user_id !== storage.get('user_id')) forgetAddresses()
  if (storage.get('user_id') && user_id !== storage.get('user_id')) storage.remove('history')
  store.SET_ACCESS_ID(token)
  storage.set('access_id', token)
  storage.set('user_id', user_id || undefined)
  storage.set('userinfo', userinfo)
  storage.set('LoingByHand', true)
  storage.remove('userinfoRegist')
  forgetOwnStore()
  keepPhone(mobile)
  if (userinfo) confirmToken(token)
}

function forgetAddresses() {
  store.$patch({ address_id: '', address_id_def: '' })
  storage.remove('chooseAddress', 'tvn_address_id_def', 'address_default')
}

export function forgetOwnStore() {
  storage.remove('shop_id', 'mch_id', '_up1', '_up2')
  store.shop_id = ''
}

export function keepPhone(mobile: string | undefined) {
  store.SET_USER_PHONE(mobile ?? '')
  storage.set('user_phone', mobile || undefined)
}

export function dropToken() {
  store.access_id = ''
  storage.remove('access_id', 'tolvaneAccessId')
}

/** After code 203. The store's copy of the token stays until the token check has judged it. */
export function expireSession() {
  storage.remove('user_phone', 'userinfo', 'tolvaneAccessId', 'access_id')
}

/** After the token check has refused the token. */
export function endSession() {
  store.access_id = ''
  storage.set('tolvaneAccessId', '')
  storage.set('online', false)
  storage.remove('history', 'user_phone', 'hotStatu', 'access_id')
  store.emptyCart()
}

/** The silent account that a mini program makes for someone who never registered. */
export const isUnregistered = () => Number(storage.get('needRegister')) === 2 && !storage.get('LoingByHand')

export const boundPhone = () => storage.get('user_phone') || store.user_phone

/** The full sign-out. The server is told first: without its answer the session stays whole. */
export async function signOut(tellServer: () => Promise<unknown>) {
  await tellServer()
  storage.remove('history', 'user_phone', 'hotStatu', 'userinfo', 'tolvaneAccessId', 'online', 'LoingByHand')
  store.emptyCart()
  store.$patch({ shouquan: false, user_phone: '' })
  dropToken()
  storage.set('isHomeShow', 1)
}
