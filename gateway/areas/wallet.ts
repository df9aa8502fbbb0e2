import type { Shop, Store, User } from '../records'
import { feeOn, WALLET_TERMS } from '../records/banking'
import { paragraphs, pic } from '../records/values'
import { byId, cents, money, nextId, ok, pageOf, refuse, signedIn, type Area, type Context } from '../handlers'
import { cardsOf, cardView, withdrawalsOf } from '../rules/banking'
import { dateTime, now, REVIEW_TIME } from '../rules/clock'
import { INVITATION_REWARD } from '../rules/distribution'
import { moveMoney, ownerOf, walletEntries } from '../rules/ledgers'
import { ownStore } from '../rules/merchants'
import { definePayable } from '../rules/payments'
import { keepPoster } from '../rules/posters'
import { spendCode } from '../rules/sms'

const { leastTopUp, leastWithdrawal, mostWithdrawal, feePercent } = WALLET_TERMS

const ledgerPage = (shop: Shop, user: User, page?: string, size?: string) =>
  pageOf(walletEntries(shop, user), page, size).map(({ type, at, amount }) => ({
    type,
    add_date: dateTime(at),
    money: money(Math.abs(amount)),
  }))

const isWithdrawing = (shop: Shop, user: User) => withdrawalsOf(shop, user).some(({ status }) => status === 'pending')

/** The user's own wallet, or that of the store which the request names. */
const holderOf = (shop_id: string | undefined, context: Context): User | Store =>
  shop_id === undefined ? signedIn(context) : ownStore(context, shop_id)

// The app makes up a top-up's number, so there is no record of one before it is paid.
definePayable((sNo, context, { total }) => {
  if (!/^CZ\d{19}$/.test(sNo)) return undefined
  const { shop } = context
  const user = signedIn(context)
  if (shop.walletLedger.some((entry) => entry.sNo === sNo)) refuse('订单已支付')
  if (!(cents(total) >= leastTopUp)) refuse('充值金额低于最低限额')
  return {
    sNo,
    userId: user.id,
    due: cents(total),
    settle: (_method, amount) => moveMoney(shop, user, amount, 'topUp', sNo),
  }
})

export const wallet = {
  'app/user/details': (_fields, context) => {
    const { shop } = context
    const user = signedIn(context)
    const status = isWithdrawing(shop, user) ? 1 : 0
    return ok({ user_money: money(user.balance), unit: '元', status, list: ledgerPage(shop, user) })
  },

  'app/user/wallet_detailed': ({ page, pagesize }, context) =>
    ok({ list: ledgerPage(context.shop, signedIn(context), page, pagesize) }),

  'app/recharge/index': (_fields, context) => {
    signedIn(context)
    return ok({ min_cz: money(leastTopUp), payment: context.shop.mall.payment })
  },

  'app/user/into_withdrawals': ({ shop_id }, context) => {
    const user = context.token ? signedIn(context) : refuse('请先登录', 115)
    const holder = holderOf(shop_id, context)
    return ok({
      bank_information: cardsOf(context.shop, holder).map(cardView),
      min_amount: money(leastWithdrawal),
      max_amount: money(mostWithdrawal),
      money: money(user.balance),
      total: holder === user ? undefined : money(holder.balance),
      mobile: user.mobile,
      service_charge: `${feePercent}%`,
    })
  },

  'app/user/withdrawals': ({ shop_id, bank_id, amoney, mobile, keyCode, id }, context) => {
    const { shop } = context
    const user = signedIn(context)
    const holder = holderOf(shop_id, context)
    const amount = cents(amoney)
    const { bank, number } = byId(cardsOf(shop, holder), bank_id) ?? refuse('银行卡不存在')
    const earlier = byId(withdrawalsOf(shop, holder), id)
    if (id && earlier?.status !== 'refused') refuse('该提现不能重新申请')
    if (holder === user && isWithdrawing(shop, user)) refuse('已有一笔提现申请中')
    if (!(amount >= leastWithdrawal && amount <= mostWithdrawal)) refuse('提现金额不在限额之内')
    if (amount > holder.balance) refuse('余额不足')
    if (mobile !== user.mobile) refuse('手机号与账号绑定的手机号不一致')
    spendCode(shop, mobile, 6, keyCode)

    moveMoney(shop, holder, -amount, 'withdrawal')
    const times = { appliedAt: now(shop), reviewedAt: now(shop) + REVIEW_TIME }
    const request = {
      amount,
      fee: feeOn(amount),
      bank,
      number,
      status: 'pending',
      reason: undefined,
      ...times,
    } as const
    if (earlier) Object.assign(earlier, request)
    else shop.withdrawals.push({ id: nextId(shop.withdrawals), ...ownerOf(holder), ...request })
    return ok()
  },

  'app/invitation/index': () => ({
    ...ok({
      bg_img: pic('invite-ground'),
      sucai1_img: pic('invite-packet'),
      sucai2_img: pic('invite-headline'),
      text1: '邀请人数不限，多邀多得',
      rule: paragraphs(
        '好友通过您的链接或二维码注册，即为您邀请的新用户。',
        '好友首单确认收货后，奖励发放到您的账户。',
      ),
    }),
    status: 1,
    price: INVITATION_REWARD / 100,
    share_store: Object.entries({ 微信: 'chat', 朋友圈: 'moments', QQ: 'chat', 面对面邀请: 'code' }).map(
      ([name, icon]) => ({
        name,
        img: pic(`invite-${icon}`),
      }),
    ),
  }),

  'app/invitation /invitation_picture ': async (_fields, context) => {
    const { shop, origin } = context
    const { name, userId } = signedIn(context)
    const url = await keepPoster(shop, {
      picture: pic('gift'),
      headline: '邀你一起逛',
      text: shop.mall.slogan,
      from: `${name} 邀请 · ${shop.mall.name}`,
      link: `${origin}/#/pages/tabBar/home?isfx=true&fatherId=${userId}`,
    })
    return { ...ok(), status: 1, url }
  },
} satisfies Area
