/*
 * Answers the app's requests about a person's own account: profile, passwords, phone, identity,
 * signing out and closing the account. Each handler is filed under its route and gets the
 * request's fields and a context with the shop, the token and any upload. It reads or changes the
 * shop's records directly and answers through `ok`. `refuse` ends a request on the spot, and the
 * code after it counts on that, so every check stands before the first change.
 */
import { instantOf, now } from '../rules/clock'
import { unusedClaims } from '../rules/coupons'
import type { Shop, User } from '../records'
import { ok, refuse, signedIn, type Area, type Context, type Wire } from '../handlers'
import { aboutEnterprise } from '../rules/community'
import { keepUpload } from '../pictures'
import { fullAddress } from '../rules/delivery'
import { isOver } from '../rules/orders'
import { closeSessions, sessions } from '../rules/sessions'
import { spendCode } from '../rules/sms'
import { linkedAccounts } from './signIn'
import { orderCounts } from '../rules/orderViews'
import { unreadCount } from './messages'

const PLUGINS = { coupon: 1, sign: 1, MS: 1, FX: 1, JF: 1, QB: 1, mch: 1 }

/**
 * The keys are also the names of the fields on the user that `setPassword` writes. `purpose` must
 * be the one the text message code was sent for, so a code for one password doesn't serve for the
 * other.
 */
const PASSWORDS = {
  password: { purpose: 4, form: /^[a-z\d]{6,16}$/i },
  paymentPassword: { purpose: 5, form: /^\d{6}$/ },
} as const

/**
 * Serves the routes for setting and for changing either password. The code is spent last, so a
 * wrong phone or a malformed password doesn't use it up.
 */
function setPassword(kind: keyof typeof PASSWORDS, fields: Wire<'app/user/set_password'>, context: Context) {
  const { phone, password = '', keyCode } = fields
  const user = signedIn(context)
  // The first half matters for an account without a phone: a request with an equally blank phone
  // would otherwise pass the comparison.
  if (!user.mobile || phone !== user.mobile) refuse('手机号与账号绑定的手机号不一致')
  if (!PASSWORDS[kind].form.test(password)) refuse('密码格式不正确')
  spendCode(context.shop, phone, PASSWORDS[kind].purpose, keyCode)
  user[kind] = password
  return ok()
}

/**
 * The user's own number counts as taken too, so a caller that allows it must compare first, as
 * `synchronizeAccount` does. The phone is written only after the code has been accepted.
 */
function takePhone(shop: Shop, user: User, mobile = '', keyCode?: string) {
  if (mobile && shop.users.some((other) => other.mobile === mobile)) refuse('该手机号已被绑定')
  spendCode(shop, mobile, 3, keyCode)
  user.mobile = mobile
}

export const account = {
  'app/user/index': (_fields, context) => {
    // A visitor without a token still learns which plugins are on, and is not refused.
    if (!context.token) return ok({ plugin: PLUGINS })
    const user = signedIn(context)
    return ok({
      plugin: PLUGINS,
      data: {
        user: {
          user_name: user.name,
          headimgurl: user.avatar,
          mobile: user.mobile,
          coupon_num: unusedClaims(context.shop, user).length,
          score: user.score,
          sex: user.sex || '',
          birthday: user.birthday || '-0001-11-30',
        },
        xxnum: unreadCount(context),
        ...orderCounts(context.shop, user),
        synchronize_type: 0,
      },
    })
  },

  'app/user/synchronizeAccount': ({ mobile, keyCode }, context) => {
    const user = signedIn(context)
    // Confirming the number already on the account needs no code.
    if (mobile !== user.mobile) takePhone(context.shop, user, mobile, keyCode)
    return ok(undefined, '同步成功')
  },

  'wx.staff.mobile': ({ mobile }, { shop }) => {
    // The test of `mobile` itself keeps a request without a number from matching an account that
    // has none, such as a closed one.
    const holder = shop.users.find((user) => mobile && user.mobile === mobile)
    if (!holder?.card) return ok({})
    const { template, landline, email, posts } = holder.card
    return ok({
      adminStaff: {
        templateUrl: template,
        name: holder.name,
        headUrl: holder.avatar,
        mobilex: holder.mobile,
        mobiley: landline,
        email,
      },
      adminPosts: posts.map((postName) => ({ postName })),
    })
  },

  'app/user/set_user': async ({ Nickname, sex, birthday = '' }, context) => {
    const user = signedIn(context)
    // An upload is taken as the new avatar, and any other fields sent with it are ignored.
    if (context.file) return ok((user.avatar = await keepUpload(context)))

    // One request changes one thing, and a nickname goes before the rest. Spreading counts an
    // emoji such as 😀 as one character where `length` gives 2. Without a nickname or a valid sex,
    // the request must carry a birthday, which can be set once and not ahead of the shop's clock.
    if (Nickname) user.name = [...Nickname].length <= 6 ? Nickname : refuse('昵称过长')
    else if (sex === '1' || sex === '2') user.sex = sex === '1' ? 1 : 2
    else if (!/^\d{4}-\d\d-\d\d$/.test(birthday)) refuse('参数错误')
    else if (user.birthday) refuse('生日只可以设置一次')
    else if (instantOf(birthday) > now(context.shop)) refuse('出生日期不能晚于今天')
    else user.birthday = birthday
    return ok(undefined, '修改成功')
  },

  'app.certification.getIdenAuthentication': (_fields, context) => {
    const { identity } = signedIn(context)
    // Spreading a missing identity adds nothing, so the blanks before it remain.
    return ok({ isSuccess: !!identity, name: '', idNo: '', ...identity })
  },

  'app.certification.idenAuthentication': ({ name, idNo = '' }, context) => {
    const user = signedIn(context)
    if (user.identity) refuse('您已完成实名认证')
    if (!name || !/^\d{17}[\dx]$/i.test(idNo)) refuse('姓名与身份证号不匹配')
    // Compared and stored in capitals, so that a number ending in x and the same one ending in X
    // count as one.
    if (context.shop.users.some(({ identity }) => identity?.idNo === idNo.toUpperCase())) refuse('该身份证号已被认证')
    user.identity = { name, idNo: idNo.toUpperCase() }
    return ok()
  },

  'app/user/set': (_fields, context) => {
    const user = signedIn(context)
    // Tells only whether each password is set, not what it is.
    return ok({ password_status: user.paymentPassword ? 1 : 0, mima_status: user.password ? 1 : 0 })
  },

  'app/login/quit': (_fields, { shop, token }) => {
    // Ends this session alone; closing the account ends them all.
    sessions(shop).delete(token)
    return ok()
  },

  'app/user/set_password': (fields, context) => setPassword('password', fields, context),
  'app/user/updatepassword': (fields, context) => setPassword('password', fields, context),
  'app/user/set_payment_password': (fields, context) => setPassword('paymentPassword', fields, context),
  'app/user/modify_payment_password': ({ phoneNum, x_password, keyCode }, context) =>
    setPassword('paymentPassword', { phone: phoneNum, password: x_password, keyCode }, context),

  'app/user/update_phone': ({ y_phone = '', x_phone, keyCode }, context) => {
    const user = signedIn(context)
    if (y_phone !== user.mobile) refuse('原手机号不正确')
    takePhone(context.shop, user, x_phone, keyCode)
    return ok()
  },

  'app.user.unActivited': (_fields, context) => {
    const { shop } = context
    const user = signedIn(context)
    // Both refusals come before anything is erased, so a refused request leaves the account whole.
    if (shop.stores.some(({ ownerId }) => ownerId === user.id)) refuse('账号下还有经营中的店铺，请先注销店铺')
    if (shop.orders.some((order) => order.userId === user.id && !isOver(order))) refuse('账号下还有未完成的订单')
    closeSessions(shop, user)
    // A Map may lose the current entry while it is being walked, so no copy is needed.
    for (const [openid, id] of linkedAccounts(shop)) if (id === user.id) linkedAccounts(shop).delete(openid)
    // Reviews still name the record, so it stays, with nothing left to sign in by.
    const erased = { account: user.userId, password: '', mobile: '', name: '已注销用户', identity: undefined }
    // `Object.assign` would accept a misspelt field, so `satisfies` checks the names. With phone
    // and identity cleared, another account may take the same number or ID.
    Object.assign(user, erased satisfies Partial<User>)
    return ok()
  },

  'app/user/about_us': ({ nextcustomerId }, { shop, user }) => {
    // Uses the context's `user` rather than `signedIn`, so this page asks nobody to sign in.
    if (nextcustomerId) return ok(aboutEnterprise(shop, nextcustomerId, user))
    const { mall } = shop
    const { province, city, district } = mall.address
    return ok({
      aboutus: mall.about,
      aboutusImg: mall.aboutPicture,
      customerModel: {
        merchant_logo: mall.logo,
        isWx: 1,
        name: mall.name,
        company: mall.company,
        serviceType: mall.services.join(','),
        workMobile: mall.phone,
        email: mall.email,
      },
      address: {
        sheng: province,
        shi: city,
        xian: district,
        address_xq: fullAddress(mall.address),
        email: mall.email,
      },
    })
  },
} satisfies Area
