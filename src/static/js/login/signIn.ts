import type { Numeric } from '@/api'
import { confirmed } from '@/common/confirmed'
import { BIND_PHONE } from '@/common/gate'
import { quietly } from '@/common/guard'
import { post, postDirect } from '@/common/req/request'
import { beginSession, learnUserId, type Arrival } from '@/common/session'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { navigateBack, navigateTo, redirectTo, reLaunch, stack, switchTab, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { store } from '@/store'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The phone's push client id. */
    cid: string
    myPopup: Numeric
    login_key: Numeric
    signFlag: Numeric | boolean
  }
}

export const MY = '/pages/tabBar/my'
const LOGIN_PASSWORD = '/pagesB/setUp/loginPassword'
export const SIGN_IN_FAILED = '登录失败'

export interface LandingPage {
  $page: Page
  /** The caller wants to be returned to. */
  togoodsDetail: string
}

interface LoginPage extends LandingPage {
  fatherId: string
  account: string
  password: string
  phone: string
  phone_code: string
  old_phone: string
  /** A form of this page has signed the user in. */
  entered: boolean
}

/** Every way of signing in ends here. Not every one tells the server whose link has brought the user. */
export function enter(arrival: Arrival) {
  beginSession(arrival)
  const { token: access_id } = arrival
  const pid = storage.get('fatherId')
  if (pid) void quietly(() => postDirect('app/login/chang_pid', { access_id, pid }))
  if (!storage.get('user_id')) void quietly(() => askUserId(access_id))
}

/** Links that are shared name their sharer. */
async function askUserId(access_id: string) {
  const { data } = await postDirect('app/commcenter/index', { access_id })
  learnUserId(data?.user_id)
}

const commonFields = ({ fatherId }: LoginPage) => ({
  access_id: store.access_id,
  clientid: storage.get('cid'),
  pid: fatherId || undefined,
})

export const leave = ({ togoodsDetail }: Pick<LandingPage, 'togoodsDetail'>) =>
  togoodsDetail && stack.length > 1 ? navigateBack() : switchTab(MY)

/** Takes a signed-in user on: to bind a phone if there is none, else to where the sign-in began. */
export async function moveOn(page: LandingPage) {
  if (!page.$page.isTop) return
  if (!storage.get('user_phone')) await navigateTo(BIND_PHONE)
  else if (page.togoodsDetail && stack.length === 1) await leave(page)
  else await page.$page.conclude(1000, () => leave(page))
}

function welcome(page: LoginPage) {
  page.entered = true
  page.password = page.phone_code = ''
  storage.set('isHomeShow', 1)
  toast(language.login.loginSuc, 1000)
}

export async function signInByPassword(page: LoginPage) {
  const { password } = page
  // A keyboard's suggestion ends with a blank, and a phone number may be filled in with several.
  const account = page.account.replace(/\s/g, '')
  if (!account || !password) return toast(language.login.nopassword, 1000)

  const { code, data } = await post('app/login/login', { phone: account, password, ...commonFields(page) })
  // Whoever has left the page meanwhile stays the visitor that the other pages show.
  if (code !== 200 || page.$page.closed) return
  if (!data?.access_id) return toast(SIGN_IN_FAILED)

  enter({ token: data.access_id, user_id: data.user_id, mobile: data.user?.mobile })
  storage.set('myPopup', data.sellOrderNum)
  storage.set('login_key', 0)
  welcome(page)
  await moveOn(page)
}

function codeObjection({ phone, old_phone, phone_code }: LoginPage) {
  if (!old_phone) return language.login.yzmTips
  if (!phone_code) return language.login.yzmEmpty
  if (phone !== old_phone) return language.login.telTips
  if (phone_code.length !== 6) return language.login.yzmTips1
}

export async function signInByCode(page: LoginPage) {
  const objection = codeObjection(page)
  if (objection) return toast(objection, 1000)

  const { phone, phone_code: keyCode } = page
  const { code, data, message } = await post('app/register/login', { phone, keyCode, ...commonFields(page) })
  if (code !== 200 || page.$page.closed) return
  if (!data?.access_id) return toast(message || SIGN_IN_FAILED)

  enter({ token: data.access_id, user_id: data.user_id, mobile: phone })
  welcome(page)
  if (String(data.y_password) === '0' && page.$page.isTop && (await confirmed(language.showModal.nomima))) {
    const { togoodsDetail: landing_code } = page
    await page.$page.conclude(1000, () =>
      landing_code && stack.length > 1 ? redirectTo(LOGIN_PASSWORD, { landing_code }) : reLaunch(LOGIN_PASSWORD),
    )
  } else await moveOn(page)
}
