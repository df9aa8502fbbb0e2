/*
 * Answers the requests of the distribution centre: joining, commission balances, withdrawals, the
 * team, rankings, share posters and the goods that pay commission. Balances and earnings are
 * worked out by the distribution rules when asked for, while applications, payouts and share codes
 * are records pushed onto shop.distribution. Applications and payouts are filed with a review time
 * and take effect later. Amounts are in cents inside and leave either as text from money or as
 * numbers divided by 100, depending on the field.
 */
import { randomUUID } from 'node:crypto'
import type { Goods, Shop, User } from '../records'
import type { CommissionPayout } from '../records/distribution'
import {
  byId,
  cents,
  money,
  nextId,
  ok,
  pageOf,
  refuse,
  signedIn,
  signedInOr404,
  sum,
  type Area,
  type Context,
} from '../handlers'
import '../kinds/distribution'
import { DAY, dateTime, now, REVIEW_TIME, startOfDay, utcTime } from '../rules/clock'
import { balancesOf, bindReferrer, downlineOf, earningsOf, levelOf, PAYOUT } from '../rules/distribution'
import { payoutsOf, periodStart, referrerOf, total, type Earning } from '../rules/distribution'
import { keepPoster } from '../rules/posters'
import { spendCode } from '../rules/sms'
import { goodsCard, inCategory, matches, onSale } from '../rules/views'

const CODE_LIFETIME = 30 * DAY
const RANKING_LENGTH = 10

/**
 * The default user is worked out only when none is passed, so a caller can apply its own sign-in
 * check first, as app/getcode/index does.
 */
function distributor(context: Context, user = signedIn(context)): User {
  return levelOf(context.shop, user.id) ? user : refuse('您还不是分销员')
}

const userOf = (shop: Shop, id: number) => byId(shop.users, id) ?? refuse('用户不存在')

/** A customer who is no distributor is counted with the lowest level. */
const gradeOf = (shop: Shop, userId: number) => levelOf(shop, userId) ?? shop.distribution.levels[0]

/**
 * The period is judged by when the order was created, not by when its commission settled. An order
 * made exactly at the start counts.
 */
const earningsSince = (shop: Shop, userId: number, start: number) =>
  earningsOf(shop, userId).filter(({ order }) => order.createdAt >= start)

const payoutView = ({ status, amount, fee, at, reason }: CommissionPayout) => ({
  status,
  money: amount / 100,
  s_charge: fee / 100,
  add_date: utcTime(at),
  refuse: reason ?? '',
})

/**
 * The same flag as in comm_list, but as text instead of a number.
 */
const stateOf = ({ settled }: Earning) => (settled ? '1' : '0')

/**
 * Lists goods on sale with a commission above nothing, least sold first. The filters build new
 * arrays, so the sort does not reorder the shop's goods.
 */
function offers(shop: Shop, fields: { cid?: string; shop_id?: string; product_title?: string }) {
  return onSale(shop)
    .filter((goods) => goods.commission && inCategory(shop, goods, fields.cid) && matches(goods, fields.product_title))
    .filter(({ storeId }) => !fields.shop_id || storeId === Number(fields.shop_id))
    .sort((a, b) => a.sold - b.sold)
}

/**
 * fx_price is a number in yuan here, so a commission of 1250 cents gives 12.5.
 * app/commproduct/getstart replaces it with text.
 */
const offerView = (shop: Shop, goods: Goods) => ({
  ...goodsCard(shop, goods),
  p_id: goods.id,
  fx_price: (goods.commission ?? 0) / 100,
})

export const distribution = {
  'app/commcenter/index': (_fields, context) => {
    const { shop } = context
    const { id, userId, name, avatar, mobile } = signedInOr404(context)
    const level = levelOf(shop, id)
    const { earned, unsettled, pending, paid, available } = balancesOf(shop, id)
    // Answers any signed-in user, not only distributors: without a level the flag is 0 and the
    // level name empty. tixian_id is the id of a payout still pending, or 0 if there is none.
    return ok({
      is_distribution: level ? 1 : 0,
      tixian_id: payoutsOf(shop, id).find(({ status }) => status === PAYOUT.pending)?.id ?? 0,
      user_id: userId,
      user_name: name,
      headimgurl: avatar,
      levelname: level?.name ?? '',
      mobile,
      comm1: money(unsettled),
      comm2: money(earned),
      comm3: money(available),
      toBeMyMoney: money(pending),
      myMoney: money(paid),
      orderNum: earningsOf(shop, id).length,
      peopleNum: downlineOf(shop, id).length,
      content: shop.distribution.terms.rules,
    })
  },

  'app.commcenter.getAgreementIndexFX': (_fields, { shop }) =>
    ok([
      { type: 3, content: shop.distribution.terms.agreement },
      { type: 4, content: shop.distribution.terms.notes },
    ]),

  'plugin.distribution.applyBuilderLevel': ({ name = '', mobile, userId }, context) => {
    const { shop } = context
    const { applications } = shop.distribution
    const user = signedIn(context)
    if (levelOf(shop, user.id)) refuse('您已经是分销员')
    // Any application of this user still in the list blocks another one.
    if (applications.some((each) => each.userId === user.id)) refuse('您的申请正在审核中，请勿重复提交')
    if (!name.trim()) refuse('请填写姓名')
    if (!mobile || mobile !== user.mobile) refuse('手机号与账号绑定的手机号不一致')
    // The referrer is sent as a bare number, so 1001 is looked up as user1001, and must already
    // have a level. This comes before the application is pushed, so an unknown referrer leaves
    // nothing filed.
    if (userId) {
      const referrer = shop.users.find((other) => other.userId === `user${userId}` && levelOf(shop, other.id))
      bindReferrer(shop, user, referrer ?? refuse('推荐号不存在'))
    }
    applications.push({ userId: user.id, name, reviewAt: now(shop) + REVIEW_TIME })
    return ok()
  },

  'app/commcenter/into_withdrawals': (_fields, context) => {
    const { id, mobile } = distributor(context)
    // These are the same terms that app/commcenter/withdrawals checks an amount against.
    const { least, mostPerDay, feeRate } = context.shop.distribution.terms
    return ok({
      money: money(balancesOf(context.shop, id).available),
      min_amount: money(least),
      max_amount: money(mostPerDay),
      cash_charge: feeRate,
      mobile,
      bank_information: [],
    })
  },

  'app/commcenter/withdrawals': ({ amoney = '', mobile, code }, context) => {
    const { shop } = context
    const { payouts, terms } = shop.distribution
    const user = distributor(context)
    // One reading of the clock serves the daily limit, the filing time and the review time, so
    // they cannot fall on different days.
    const at = now(shop)
    const amount = cents(amoney)
    // Payouts filed today count whether pending or paid; a refused one frees its share of the
    // daily limit again.
    const today = payoutsOf(shop, user.id).filter((each) => each.at >= startOfDay(at) && each.status !== PAYOUT.refused)
    // Must come first: comparisons with NaN are false, so text that is no amount would pass each
    // limit below.
    if (Number.isNaN(amount)) refuse('请输入正确的提现金额')
    if (amount < terms.least) refuse('提现金额不能小于最低限额')
    // The limit covers the whole day. With a limit of 50000 cents and 45000 already filed, another
    // 6000 makes 51000 and is refused.
    if (amount + total(today) > terms.mostPerDay) refuse('超过每日最高提现金额')
    if (amount > balancesOf(shop, user.id).available) refuse('可提现佣金不足')
    if (mobile !== user.mobile) refuse('手机号与账号绑定的手机号不一致')
    // Comes last so that a refusal for the amount or the phone does not use up the code.
    spendCode(shop, mobile, 6, code)

    const id = nextId(payouts)
    // The fee is rounded to whole cents and stored beside the full amount, not taken off it: 10000
    // at a rate of 0.05 keeps amount 10000 with fee 500.
    const fee = Math.round(amount * terms.feeRate)
    payouts.push({ id, userId: user.id, amount, fee, status: PAYOUT.pending, at, reviewAt: at + REVIEW_TIME })
    return ok({ withdraw_id: id })
  },

  'app/commcenter/cash_detail': ({ id }, context) => {
    // Searches only the caller's own payouts, so another user's id gives an empty list, just like
    // an unknown one.
    const payout = byId(payoutsOf(context.shop, signedIn(context).id), id)
    return ok({ page: { list: payout ? [payoutView(payout)] : [] } })
  },

  'app/commcenter/cash_list': ({ pageNo, pageSize }, context) =>
    ok({ page: { list: pageOf(payoutsOf(context.shop, signedIn(context).id), pageNo, pageSize).map(payoutView) } }),

  'app/commcenter/comm_list': ({ page }, context) => {
    const earnings = earningsOf(context.shop, signedIn(context).id)
    const list = pageOf(earnings, page).map(({ order, amount, settled }) => ({
      money: money(amount),
      status: settled ? 1 : 0,
      from_user: userOf(context.shop, order.userId).name,
      z_price: money(order.total),
      sNo: order.sNo,
      add_date: dateTime(order.createdAt),
    }))
    // An empty page is answered with code 103 instead of an empty list, also when the page lies
    // past the end. The total covers all earnings, not just this page.
    return list.length ? ok({ list, total: money(total(earnings)) }) : refuse('', 103)
  },

  'app/commcenter/orderAndPersion': ({ type }, context) => {
    const { shop } = context
    const { id } = signedIn(context)
    const start = periodStart(shop, Number(type))
    const earnings = earningsSince(shop, id, start)
    // The range ends just before the next midnight. Earnings are split by whether they have
    // settled, while orderNum counts both sorts.
    return ok({
      startTime: dateTime(start),
      endTime: dateTime(startOfDay(now(shop)) + DAY - 1),
      estimateAmt: total(earnings.filter(({ settled }) => !settled)) / 100,
      estimateAmt2: total(earnings.filter(({ settled }) => settled)) / 100,
      peopleNum: downlineOf(shop, id).filter(({ at }) => at >= start).length,
      orderNum: earnings.length,
    })
  },

  'app/commcenter/promote_order': ({ pageNo, pageSize }, context) => {
    const list = pageOf(earningsOf(context.shop, signedIn(context).id), pageNo, pageSize).map((earning) => ({
      user_name: userOf(context.shop, earning.order.userId).name,
      sNo: earning.order.sNo,
      add_time: dateTime(earning.order.createdAt),
      z_price: money(earning.order.total),
      totalMoney: earning.amount / 100,
      status: stateOf(earning),
    }))
    return ok({ page: { list } })
  },

  'app/commcenter/promote_orderDetail': ({ orderNo }, context) => {
    const earnings = earningsOf(context.shop, signedIn(context).id)
    // Searches the caller's earnings and not the shop's orders, so an order that brought the
    // caller nothing is refused as unknown.
    const earning = earnings.find(({ order }) => order.sNo === orderNo) ?? refuse('订单不存在')
    const { order, parts, amount } = earning
    // The status and z_price belong to the whole order and repeat on each line; p_price and num
    // are the line's own.
    return ok({
      allTotalMoney: amount / 100,
      orderDetail: order.lines.map(({ picture, title, price, quantity }) => ({
        status: stateOf(earning),
        img: picture,
        p_name: title,
        p_price: price / 100,
        num: quantity,
        sNo: order.sNo,
        z_price: order.total / 100,
      })),
      distributionRecords: Object.fromEntries(parts.map((part) => [part.kind, part.amount / 100])),
    })
  },

  'plugin.distribution.getGradeList': (_fields, context) => {
    const { shop } = context
    // Keeps the level objects themselves, because the count below compares them by identity. A
    // member without a level falls under the first one, and levels nobody holds are still listed
    // with 0.
    const grades = downlineOf(shop, signedIn(context).id).map(({ userId }) => gradeOf(shop, userId))
    const list = shop.distribution.levels.map((level) => ({
      id: level.id,
      gradeName: level.name,
      persionNum: grades.filter((grade) => grade === level).length,
    }))
    return ok({ list })
  },

  'app/commcenter/mygroupNew': ({ gradeId, pageNo, pageSize }, context) => {
    const { shop } = context
    const { id } = signedIn(context)
    const earnings = earningsOf(shop, id)
    const members = downlineOf(shop, id).filter(({ userId }) => gradeOf(shop, userId)?.id === Number(gradeId))
    const list = pageOf(members, pageNo, pageSize).map(({ userId, at }) => {
      // Only orders that earned the caller a commission count here, so a member's other orders do
      // not show in the size or the sums.
      const bought = earnings.filter(({ order }) => order.userId === userId)
      return {
        user_name: userOf(shop, userId).name,
        add_date: utcTime(at),
        orderMoney: sum(bought, ({ order }) => order.goodsTotal) / 100,
        orderSize: bought.length,
        giveMoney: total(bought) / 100,
      }
    })
    return ok({ page: { list } })
  },

  'app/commcenter/mygroup': ({ page, pageSize, uid }, context) => {
    const { shop } = context
    const { id } = signedIn(context)
    // A member can be unfolded only by their direct referrer, which limits the view to two steps
    // below the caller.
    const unfolded = shop.users.find((user) => user.userId === uid && referrerOf(shop, user.id) === id)
    // An unfolded member's downline comes whole and in its own order, while the caller's own is
    // reversed and paged. The reversal works in place, so it needs an array that nobody else
    // holds.
    const members = uid
      ? downlineOf(shop, (unfolded ?? refuse('该成员不在您的团队中')).id)
      : pageOf(downlineOf(shop, id).reverse(), page, pageSize)
    const list = members.map(({ userId }) => {
      const user = userOf(shop, userId)
      return {
        user_id: user.userId,
        user_name: user.name,
        headimgurl: user.avatar,
        levelname: gradeOf(shop, userId)?.name,
        soncount: downlineOf(shop, userId).length,
      }
    })
    return ok({ list })
  },

  'app/commcenter/getRanking': ({ type }, context) => {
    const { shop } = context
    const viewer = signedIn(context)
    const start = periodStart(shop, Number(type))
    // Distributors who earned nothing in the period are dropped, so the ranking can be shorter
    // than its full length or empty.
    const places = shop.distribution.distributors
      .map(({ userId }) => ({ user: userOf(shop, userId), amount: total(earningsSince(shop, userId, start)) }))
      .filter(({ amount }) => amount)
      .sort((a, b) => b.amount - a.amount)
    // The place is looked up in the full list before it is cut, so a viewer in twelfth place gets
    // 12 although only ten are shown. The match is by identity and needs the same user object from
    // both lookups.
    const own = places.findIndex(({ user }) => user === viewer)
    return ok({
      orderNo: own < 0 ? '未上榜' : own + 1,
      commission: money(places[own]?.amount ?? 0),
      ranking: places
        .slice(0, RANKING_LENGTH)
        .map(({ user, amount }) => ({ user_name: user.name, headimgurl: user.avatar, commission: money(amount) })),
    })
  },

  'app/getcode/index': async ({ path = '' }, context) => {
    const { shop, origin } = context
    const { name } = distributor(context, signedInOr404(context))
    // A path of "pages/a?x=1" gives the route "pages/a" and the parameter "x=1".
    const [route, parameter = ''] = path.split('?')
    // The link carries only this short key as its scene. The parameter stays in the shop until
    // app/getcode/getCodeParameter exchanges the key for it.
    const key = randomUUID().slice(0, 8)
    shop.distribution.codes.push({ key, parameter, until: now(shop) + CODE_LIFETIME })
    const poster = await keepPoster(shop, {
      picture: '/pic/demo/gift.svg',
      headline: '邀你一起赚',
      text: '分享会员企业好物，好友下单即得奖赏',
      from: `${name} 推荐 · ${shop.mall.name}`,
      link: `${origin}/#/${route}?scene=${key}`,
    })
    return ok({ url: poster })
  },

  'app/getcode/getCodeParameter': ({ key }, { shop }) => {
    // An expired key and an unknown one both give an empty parameter instead of a refusal.
    const code = shop.distribution.codes.find((each) => each.key === key && each.until > now(shop))
    return ok({ parameter: code?.parameter ?? '' })
  },

  'app/commproduct/listdetail': (fields, { shop }) =>
    ok({ pro: pageOf(offers(shop, fields), fields.start).map((goods) => offerView(shop, goods)) }),

  'app/commproduct/getstart': (fields, { shop }) => {
    const { levels } = shop.distribution
    const chosen = levels.filter(({ id }) => !fields.distributor_id || id === Number(fields.distributor_id))
    const packages = offers(shop, fields).flatMap((goods) => {
      // A product in several chosen levels appears once, under the first of them. One that is in
      // none becomes an empty array, which flatMap drops.
      const level = chosen.find((each) => each.packages.includes(goods.id))
      return level ? { ...offerView(shop, goods), fx_price: money(goods.commission ?? 0), levelname: level.name } : []
    })
    // Paging follows the filtering, and the levels are listed in full even when one was chosen.
    return ok({ pro: pageOf(packages, fields.page), level: levels.map(({ id, name }) => ({ id, levelname: name })) })
  },
} satisfies Area
