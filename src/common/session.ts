import { ref } from 'vue'
import type { Numeric } from '@/api'
import type { PendingAccount } from '@/api/signIn'
import { SignInRequired } from '@/platform/interrupted'
import { closeBelow, currentPage, HOME, reLaunch, stack, type Page } from '@/platform/pages'
import { renew } from '@/platform/pages/background'
import { isTopLevel } from '@/platform/pages/navigation'
import { OF_TAB, onOtherTabs, storage } from '@/platform/storage'
import { store } from '@/store'
import { BIND_PHONE } from './gate'
import { LAUNCH_KEYS } from './globalData'

export interface UserInfo {
  openid?: string
  openId?: string
  session_key?: string
  user?: { user_id?: string; mobile?: string }
}

/** As far as a sign-in has said who it is. */
export interface Owner {
  user_id?: string
  mobile?: string
  /** The user has signed out: new pages, cart and referrer are a visitor's since. */
  left?: boolean
}

declare module '@/platform/storage' {
  interface StorageKeys {
    access_id: string
    tolvaneAccessId: string
    online: boolean
    user_phone: string
    userinfo: UserInfo
    user_id: string
    /** The latest user, also after the session: whoever signs in next is compared with this. */
    signedInAs: Owner
    /** The same, as this tab has last known them. */
    knownAs: Owner
    LoingByHand: boolean
    needRegister: Numeric
    /** A WeChat or Apple sign-in that still waits for a phone. */
    userinfoRegist: PendingAccount & { module: 'app'; action: 'login'; app: 'wxLogin' | 'appleLogin' }
    /** The referrer's user id. */
    fatherId: string
    /** That referrer is the latest user's, and goes when another one comes. */
    fatherIdOfUser: boolean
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

/** Goes up with every sign-in and sign-out. */
const changes = ref(0)

export const userChanges = () => changes.value

let elsewhere = false

/** Then what a sign-in has to tell is told in that tab. */
export const signedInElsewhere = () => elsewhere

/** Call it with a request; the function that it returns tells whether the answer is still for the same user. */
export function followUser() {
  const asking = changes.value
  return () => asking === changes.value
}

/** Takes over the token that an answer carries. An answer without one signs nobody out. */
export function adoptToken(token: string | null | undefined) {
  if (token) store.access_id = token
}

export function confirmToken(token: string) {
  store.access_id = token
  storage.set('tolvaneAccessId', token)
  storage.set('online', true)
}

export interface Arrival {
  token: string
  user_id?: string
  mobile?: string
  /** Only a WeChat or Apple sign-in has one. */
  userinfo?: UserInfo
}

/** Another user than the last one finds neither data nor pages of that one. */
export function beginSession({ token, user_id, mobile, userinfo }: Arrival) {
  elsewhere = false
  const last = latestUser()
  const isBack = isSame(last, { user_id, mobile })
  if (last && !isBack) forgetUser(last)
  const id = user_id || (isBack ? last?.user_id : undefined)
  // The server gives the user what any tab has put into the visitor's cart.
  store.knownLines()
  changes.value++
  store.SET_ACCESS_ID(token)
  storage.set('access_id', token)
  storage.set('user_id', id)
  storage.set('userinfo', userinfo)
  storage.set('LoingByHand', true)
  keepOwner({ user_id: id, mobile: mobile || (isBack ? last?.mobile : undefined) })
  storage.remove('userinfoRegist')
  // A visitor's referrer has brought this user, and nobody who signs in later.
  if (storage.get('fatherId')) storage.set('fatherIdOfUser', true)
  keepPhone(mobile)
  if (userinfo) confirmToken(token)
}

/** Who cannot be told to be the same is another. */
function isSame(last: Owner | undefined, next: Owner) {
  if (last?.user_id && next.user_id) return String(last.user_id) === String(next.user_id)
  return !!last?.mobile && String(last.mobile) === String(next.mobile)
}

/** The page on which the latest user signed out; all below it are older. */
const lastOwnPage = ref(0)

/** For a reload, after which the pages are numbered from 1. */
export const countOwnPages = () => (isUserHere() ? stack : stack.filter(({ id }) => id <= lastOwnPage.value)).length
export const recallOwnPages = (count: number) => void (lastOwnPage.value = count)

const isOfSignIn = (route: string) => route.startsWith('/pagesE/login/') || route === BIND_PHONE

const isPageOf =
  ({ left }: Owner) =>
  ({ route, id }: Page) =>
    !isOfSignIn(route) && (!left || id <= lastOwnPage.value)

function forgetUser(last: Owner) {
  closeBelow(isPageOf(last))
  if (!last.left) store.emptyCart()
  if (storage.get('fatherIdOfUser')) storage.remove('fatherId')
  // Each closed page has removed its inviter. A visitor's page that is still open needs its own.
  storage.clear({ keep: [...LAUNCH_KEYS, 'fatherId', 'tui_id', 'nCart'] })
  forgetHandOver()
}

const forgetHandOver = () =>
  store.$patch({ address_id: '', address_id_def: '', shop_id: '', goodsDetail: '', detaiFlag: false })

const latestUser = () => storage.get('signedInAs') || undefined

const known = ref<Owner>()

/** The latest user as this document knows them. */
export const knownUser = () => known.value

function know(owner: Owner | undefined) {
  known.value = owner
  storage.set('knownAs', owner)
}

/** Whether another user has come since. A phone drops hidden tabs, which then hear of nothing. */
export function isReplaced(owner: Owner | undefined) {
  const latest = latestUser()
  // A cancelled account is the same as none, not even itself.
  return !!owner && !!latest && isSame(latest, latest) && !isSame(owner, latest)
}

function keepOwner(owner: Owner) {
  storage.set('signedInAs', owner)
  know(owner)
}

const isUserHere = () => {
  const last = latestUser()
  return !!last && !last.left
}

const updateOwner = (change: Owner) => keepOwner({ ...latestUser(), ...change })

/** The token in this tab's memory would undo what another one has done, and end a fresh sign-in with its own expiry. */
export function followOtherTabs() {
  if (isReplaced(storage.get('knownAs') || undefined)) storage.remove(...OF_TAB)
  know(latestUser())
  const follow = async () => {
    elsewhere = true
    const last = known.value
    const now = latestUser() ?? last
    know(now)
    changes.value++
    store.$patch({ access_id: '', user_phone: storage.get('user_phone'), nCart: storage.get('nCart') || [] })
    if (now?.left && !last?.left) lastOwnPage.value = currentPage()?.id ?? 0
    if (last && storage.get('access_id') && !isSame(last, now ?? {})) {
      const isTheirs = isPageOf(last)
      closeBelow(isTheirs)
      // As for `forgetUser`, a visitor's page that is still open needs its inviter.
      storage.remove(...OF_TAB.filter((key) => key !== 'tui_id' && key !== 'knownAs'))
      forgetHandOver()
      if (stack.slice(-1).some(isTheirs)) return reLaunch(HOME)
    }
    void renew()
  }
  onOtherTabs('access_id', follow, () => {
    // A tab that wakes asks with its old token before it hears: that one's refusal must not end the new sign-in.
    store.SET_ACCESS_ID('')
    // A hidden tab follows late, and an answer that comes first would sign its user in again.
    if (!storage.get('access_id')) changes.value++
  })
}

export function keepReferrer(id: string) {
  storage.set('fatherId', id)
  storage.set('fatherIdOfUser', isUserHere() || undefined)
}

/** The referrer of whoever signs in next. */
export const visitorsReferrer = () => (storage.get('fatherIdOfUser') ? '' : storage.get('fatherId'))

/** For a sign-in by phone, whose answer does not say the id. */
export function learnUserId(user_id: string | undefined) {
  if (!user_id || storage.get('user_id')) return
  storage.set('user_id', user_id)
  updateOwner({ user_id })
}

export function forgetOwnStore() {
  storage.remove('shop_id', 'mch_id', '_up1', '_up2')
  store.shop_id = ''
}

export function keepPhone(mobile: string | undefined) {
  store.SET_USER_PHONE(mobile ?? '')
  storage.set('user_phone', mobile || undefined)
  if (mobile) updateOwner({ mobile })
}

export function dropToken() {
  changes.value++
  store.access_id = ''
  storage.remove('access_id', 'tolvaneAccessId')
  if (!isUserHere()) return
  store.emptyCart()
  lastOwnPage.value = currentPage()?.id ?? 0
  updateOwner({ left: true })
}

/** After the account was cancelled: nobody comes back as its user, not even with the same phone. */
export function dropAccount() {
  dropToken()
  keepOwner({ left: true })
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

/** The sign-out that only the phone knows of. Nothing that the user had open can be reached by the back key. */
export function leaveAccount() {
  dropToken()
  // Most tabs show the same to everyone. The cart would keep its goods until there is a connection.
  closeBelow(({ route }) => !isTopLevel(route) || route === '/pages/tabBar/shoppingCart')
}

/**
 * The full sign-out. The server is told first: without its answer the session stays whole. One that has expired is over
 * for the server too.
 */
export async function signOut(tellServer: () => Promise<unknown>) {
  await tellServer().catch((error) => {
    if (!(error instanceof SignInRequired)) throw error
  })
  leaveAccount()
  storage.remove('history', 'user_phone', 'hotStatu', 'userinfo', 'online', 'LoingByHand')
  store.user_phone = ''
  storage.set('isHomeShow', 1)
}
