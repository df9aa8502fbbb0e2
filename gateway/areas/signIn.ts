/*
 * Signs users in by password, by SMS code or through a WeChat or Apple account, and handles
 * registration, phone binding and password recovery. Successful sign-ins end in openSession, whose
 * result is the access_id. A newcomer from a provider takes three calls in order: signInWith hands
 * out a session key, provePhone records the verified phone, and completeAccount uses up both to
 * link the account. The maps and sets that carry this between calls are kept per shop.
 */
import { randomUUID } from 'node:crypto'
import type { ProviderAnswer } from '@/api/signIn'
import type { Shop, User } from '../records'
import { createUser } from '../records/users'
import { pic } from '../records/values'
import { byId, ok, perShop, refuse, signedIn, type Area, type Context, type Wire } from '../handlers'
import { bindReferrer } from '../rules/distribution'
import { closeSessions, openSession } from '../rules/sessions'
import { checkCode, RECOVERY, sendCode, spendCode } from '../rules/sms'
import { agreement } from './shell'

/**
 * Account names and passwords share this rule: 6 to 15 letters or digits.
 */
const NAME_OR_PASSWORD = /^[a-z\d]{6,15}$/i

/** Never given twice, so that a newcomer inherits nothing from a closed account. */
const ids = perShop(() => ({ next: 101 }))

/** User ids by the open id of their WeChat or Apple account. */
export const linkedAccounts = perShop(() => new Map<string, number>())

/** Open ids of those who have yet to finish signing up, by session key. */
const newcomers = perShop(() => new Map<string, string>())

/**
 * Phones verified by provePhone and not yet used by completeAccount.
 */
const provenPhones = perShop(() => new Set<string>())

/**
 * The test for a non-empty mobile keeps an empty phone from matching an account that has none.
 */
const byPhone = (shop: Shop, phone = '') => shop.users.find(({ mobile }) => mobile && mobile === phone)

/**
 * An account name takes precedence over a phone number with the same text.
 */
const byAccount = (shop: Shop, text = '') => shop.users.find(({ account }) => account === text) ?? byPhone(shop, text)

const byPublicId = (shop: Shop, id?: string) => shop.users.find(({ userId }) => userId === id)

function addUser(shop: Shop, mobile: string, given: Partial<User>, pid?: string) {
  const blank = { mobile, password: '', avatar: pic('avatar-2') }
  // The default name ends in the phone's last four digits, so a number ending in 1234 gives
  // 用户1234. Fields in given override the blanks.
  const user = createUser(ids(shop).next++, mobile, `用户${mobile.slice(-4)}`, 0, { ...blank, ...given })
  // The referrer is looked up before the new user joins the list, so nobody can be found as their
  // own referrer.
  bindReferrer(shop, user, byPublicId(shop, pid))
  shop.users.push(user)
  return user
}

/**
 * Opens a new session on each call, so it belongs after the checks.
 */
const enter = (shop: Shop, user: User) => ({
  access_id: openSession(shop, user),
  user_id: user.userId,
  mobile: user.mobile,
})

/** Any proof is taken as genuine: the same one names the same person. */
function signInWith(provider: string, proof: string | undefined, { shop }: Context) {
  if (!proof) refuse('授权失败')
  const openid = `${provider}-${proof}`
  const user = byId(shop.users, linkedAccounts(shop).get(openid))
  const session_key = randomUUID()
  // Just newcomers have their session key remembered; a known user is signed in by this same
  // answer. A linked id whose user is gone counts as a newcomer.
  if (!user) newcomers(shop).set(session_key, openid)
  return ok<ProviderAnswer>({
    newRegist: !user,
    session_key,
    headimgurl: pic('avatar-2'),
    nickName: `${provider}用户`,
    openid,
    sex: 0,
    unionid: `union-${proof}`,
    is_binding: Boolean(user?.mobile),
    user: user && enter(shop, user),
  })
}

function bindPhone({ phone = '', keyCode }: Wire<'app/login/wxBindPhone'>, context: Context) {
  const user = signedIn(context)
  // The phone may be free or already the caller's own. The check stands before spendCode, so a
  // refusal here does not use up the code.
  if ((byPhone(context.shop, phone) ?? user) !== user) refuse('该手机号已绑定其他账号')
  spendCode(context.shop, phone, 3, keyCode)
  user.mobile = phone
  return ok(undefined, '绑定成功')
}

function provePhone({ phone = '', keyCode }: Wire<'app/login/wxBindPhoneNew'>, { shop }: Context) {
  spendCode(shop, phone, 3, keyCode)
  provenPhones(shop).add(phone)
  return ok()
}

/** A phone that has an account already joins it to the WeChat or Apple one. */
function completeAccount({ phone = '', session_key = '', nickName }: Wire<'app/login/wxLoginNext'>, { shop }: Context) {
  const openid = newcomers(shop).get(session_key) ?? refuse('授权已失效，请重新登录', -1)
  // Deleting tells whether the phone was there, so one step both checks the proof and uses it up.
  // If it was missing, the session key is still valid and the user can verify and try again.
  if (!provenPhones(shop).delete(phone)) refuse('请先验证手机号')
  // The nickname matters just for an account created here; an existing one keeps its name.
  const user = byPhone(shop, phone) ?? addUser(shop, phone, nickName ? { name: nickName } : {})
  newcomers(shop).delete(session_key)
  linkedAccounts(shop).set(openid, user.id)
  const { access_id, ...rest } = enter(shop, user)
  return ok({ access_id, openid, user: rest })
}

export const signIn = {
  'app/user/secret_key': ({ phone = '', message_type1 }, context) => {
    // The types must match those spent below: 1 for signing in by code, 2 for registering with a
    // password, 3 for binding a phone. Without one, the code is for recovery.
    sendCode(context, phone, Number(message_type1 ?? RECOVERY))
    return ok(undefined, '发送成功')
  },

  'app/login/login': ({ phone, password, pid }, { shop }) => {
    const user = byAccount(shop, phone)
    // Accounts created by phone have an empty password, so an empty entry is refused before the
    // comparison. An unknown account gets the same message as a wrong password.
    if (!password || user?.password !== password) refuse('账号或密码错误')
    bindReferrer(shop, user, byPublicId(shop, pid))
    const { mobile, ...session } = enter(shop, user)
    return ok({ ...session, sellOrderNum: 0, user: { mobile } })
  },

  'app/register/login': ({ phone = '', keyCode, pid }, { shop }) => {
    spendCode(shop, phone, 1, keyCode)
    // A phone without an account is registered on the spot, and the referrer counts just in that
    // case. y_password then tells whether a password has been set.
    const user = byPhone(shop, phone) ?? addUser(shop, phone, {}, pid)
    return ok({ access_id: openSession(shop, user), y_password: user.password ? 1 : 0 })
  },

  'app/login/user_register': ({ phone = '', password = '', keyCode, userId: account = '', pid }, { shop }) => {
    if (!NAME_OR_PASSWORD.test(account) || !NAME_OR_PASSWORD.test(password)) refuse('账号或密码格式错误')
    // This also refuses a name equal to another user's phone number, since sign-in accepts either
    // in the same field.
    if (byAccount(shop, account)) refuse('该账号已存在')
    if (byPhone(shop, phone)) refuse('该手机号已注册')
    // Spent last, so a form refused for its name, password or phone can be sent again with the
    // same code.
    spendCode(shop, phone, 2, keyCode)
    return ok({ access_id: openSession(shop, addUser(shop, phone, { account, name: account, password }, pid)) })
  },

  'app/login/forget_zhanghao': ({ zhanghao }, { shop }) => {
    const { mobile } = byAccount(shop, zhanghao) ?? refuse('账号不存在')
    return mobile ? ok({ mobile }) : refuse('该账号未绑定手机号')
  },

  'app/login/forget_code': ({ phone, keyCode }, { shop }) => {
    // Checks without spending, since the reset below spends a RECOVERY code itself.
    checkCode(shop, phone, RECOVERY, keyCode)
    return ok()
  },

  'app/login/forgotpassword': ({ phone, password = '', keyCode }, { shop }) => {
    const user = byPhone(shop, phone) ?? refuse('账号不存在')
    if (!NAME_OR_PASSWORD.test(password)) refuse('密码格式错误')
    spendCode(shop, phone, RECOVERY, keyCode)
    user.password = password
    // Sessions opened under the old password end here, so the user has to sign in again.
    closeSessions(shop, user)
    return ok(undefined, '密码已重置，请重新登录')
  },

  'app/login/wxLogin': ({ code }, context) => signInWith('微信', code, context),
  'app/login/appleLogin': ({ identityToken }, context) => signInWith('Apple', identityToken, context),
  'app/login/wxBindPhone': bindPhone,
  'app/login/appleBindPhone': bindPhone,
  'app/login/wxBindPhoneNew': provePhone,
  'app/login/appleBindPhoneNew': provePhone,
  'app/login/wxLoginNext': completeAccount,
  'app/login/appleLoginNext': completeAccount,

  'app.user.unActivited_agreement': () =>
    agreement(
      '账号注销须知',
      '一、注销后账号无法恢复，订单、积分与优惠券将一并清除。',
      '二、注销前请确认余额已提现，且没有未完成的订单或售后。',
      '三、注销后，绑定的手机号可用于注册新的账号。',
    ),
} satisfies Area
