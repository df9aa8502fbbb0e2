/*
 * Runs the points shop and the daily sign-in. Sign-ins have no record of their own: streak,
 * remaining turns and waiting time are worked out from the points ledger, where each sign-in is an
 * entry named SIGN_IN. Signing in therefore means adding such an entry and working out the state
 * again.
 */
import type { Shop, User } from '../records'
import { SIGN_IN } from '../records/points'
import { paragraphs, pic } from '../records/values'
import { inYuan, ok, pageOf, refuse, signedIn, type Area, type Context, type Wire } from '../handlers'
import { pointsKind, pointsOfferOf } from '../kinds/points'
import { dateTime, DAY, dayOf, now } from '../rules/clock'
import { movePoints, pointsEntries } from '../rules/ledgers'
import { payInfo, placeOrder } from '../rules/orders'
import { cheapestSku, findGoods, pointsGoods } from '../rules/views'

const RULES = paragraphs(
  '每日签到、购物和参加活动都可以获得积分。',
  '积分可在积分商城兑换商品，每单限兑一件；部分商品需另付现金或运费。',
  '取消未发货的兑换订单，积分原路退回。积分不能转让，也不能提现。',
)

/**
 * With a `type` the answer is one list, '1' for points gained and otherwise for points spent.
 * Without it come the score and all three lists, each cut to the same page.
 */
function ledgerPage({ type, pageNo, pageSize }: Wire<'app/sign/integral'>, context: Context) {
  const user = signedIn(context)
  const entries = pointsEntries(context.shop, user).map(({ name, points, at }) => ({
    name,
    sign_time: dateTime(at),
    sign_score: Math.abs(points),
    status: points > 0 ? 1 : 0,
  }))
  // `undefined` falls through to the entry's own status and so keeps every entry, while 1 and 0
  // keep their own kind. It has to be `??`, because `||` would treat 0 as no filter.
  const [whole, sign, consumption] = [undefined, 1, 0].map((only) =>
    pageOf(
      entries.filter(({ status }) => (only ?? status) === status),
      pageNo,
      pageSize,
    ),
  )
  return ok(type ? { list: type === '1' ? sign : consumption } : { score: user.score, whole, sign, consumption })
}

function signIns(shop: Shop, user: User) {
  const { timesADay, pause } = shop.signIn
  // Picks the times of sign-in entries; the others yield an empty array, which `flatMap` drops.
  const times = pointsEntries(shop, user).flatMap(({ name, at }) => (name === SIGN_IN ? at : []))
  const days = new Set(times.map(dayOf))
  const today = times.filter((at) => dayOf(at) === dayOf(now(shop)))

  // A streak stands until a whole day has passed without a sign-in.
  const last = now(shop) - (today.length ? 0 : DAY)
  let streak = 0
  // Counts back day by day from `last` until a day is missing. With sign-ins yesterday and the day
  // before but none today, `last` is yesterday and the streak is 2; signing in today makes it 3.
  while (days.has(dayOf(last - streak * DAY))) streak++

  // The pause runs from the first of today's times, so this needs the ledger to list the latest
  // entry first. With a pause of 600000 ms and a sign-in 200000 ms ago, 400000 remain. Without a
  // sign-in today, -Infinity brings the result to 0.
  const wait = Math.max((today[0] ?? -Infinity) + pause - now(shop), 0)
  return { days: [...days], streak, left: timesADay - today.length, wait }
}

export const points = {
  'app/integral/index': ({ pageNo, pageSize }, context) => {
    const offers = pointsGoods(context.shop)
    const list = pageOf(offers, pageNo, pageSize)
    return ok({ list, total: offers.length, bg_img: pic('banner-points'), score: signedIn(context).score })
  },

  'app/integral/rule': () => ok({ content: RULES }),
  'app/sign/Instructions': () => ok({ text: RULES }),

  'app/integral/goodsdetail': ({ id }, { shop }) => {
    const { goodsId, points, cash, ended } = pointsOfferOf(shop, id)
    const goods = findGoods(shop, goodsId)
    // `cash` is held in hundredths, so 990 goes out as 9.9. Goods that aren't on sale get status
    // 3, and deleted ones are flagged in `is_delete` besides.
    return ok({
      goods: {
        goods_id: goodsId,
        product_title: goods.title,
        integral: points,
        money: cash / 100,
        price: inYuan(cheapestSku(goods).price),
        proType: goods.crossBorder ? 2 : 1,
        content: goods.description,
        status: goods.status === 'onSale' ? 2 : 3,
        is_delete: goods.status === 'deleted' ? 1 : 0,
      },
      isopen: ended ? 0 : 1,
    })
  },

  'app/integral/payment': (fields, context) => ok(payInfo(context.shop, placeOrder(fields, context, pointsKind))),

  'app/sign/integral': ledgerPage,
  'app/sign/load_integral': ledgerPage,

  'app/sign/sign': ({ year, month }, context) => {
    const { shop } = context
    const user = signedIn(context)
    const { points, timesADay } = shop.signIn
    const { days, streak, left, wait } = signIns(shop, user)
    // Leading zeros are stripped from month and day, so '-05-03' becomes '-5-3' and matches a
    // month sent as 5. The closing dash in the prefix keeps month 1 from also matching 10, 11 and
    // 12.
    return ok({
      score: user.score,
      sign_status: left > 0 && !wait ? 1 : 0,
      num: streak,
      sign_time: days.map((day) => day.replace(/-0/g, '-')).filter((day) => day.startsWith(`${year}-${month}-`)),
      imgurl: user.avatar,
      details: paragraphs(`每天可签到${timesADay}次，每次获得${points}积分。`, '中断一天，连续签到天数重新计算。'),
      is_many_time: timesADay > 1 ? 1 : 0,
      score_num: timesADay,
    })
  },

  'app/sign/index': (_fields, { shop, user = refuse('请先登录', 404) }) => {
    const before = signIns(shop, user)
    if (before.left < 1) refuse('今日签到已完成')
    if (before.wait) refuse('还没到下次签到的时间')
    movePoints(shop, user, shop.signIn.points, SIGN_IN)
    // Worked out again because the new entry changes all three values: the streak now includes
    // today, one turn fewer is left and the pause starts over.
    const { streak, left, wait } = signIns(shop, user)
    // Milliseconds are rounded up to whole seconds, so 1500 gives 2 and a countdown doesn't end
    // before the pause does. With no turns left today it is 0.
    const distance_next_time = left ? Math.ceil(wait / 1000) : 0
    return ok({ sign_score: shop.signIn.points, num: streak, surplus_sign_num: left, distance_next_time })
  },
} satisfies Area
