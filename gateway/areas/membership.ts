/*
 * Sells membership grades: it lists offers, takes orders for opening, renewing or upgrading, and
 * shows the member page and invitation poster. An order's terms come from termsOf, which checks
 * the user's present grade and computes price and days. Wallet orders are paid and granted within
 * the same call; others wait in gradeOrders until the payment registered through definePayable
 * settles them. Both ways end in grant, which writes the user's membership.
 */
import type { MemberGrade } from '@/api/membership'
import type { Cents, Shop, User } from '../records'
import type { Grade } from '../records/grades'
import { paragraphs, pic } from '../records/values'
import {
  byId,
  cents,
  money,
  ok,
  perShop,
  Refusal,
  refuse,
  signedIn,
  type Area,
  type Context,
  type Wire,
} from '../handlers'
import { dateTime, DAY, now } from '../rules/clock'
import { moveMoney } from '../rules/ledgers'
import { gradeOf } from '../rules/membership'
import { checkPaymentPassword, definePayable } from '../rules/payments'
import { keepPoster } from '../rules/posters'
import { cheapestSku, onSale, stockOf } from '../rules/views'

/**
 * Matched by position with a grade's prices: method 1 is 30 days at prices[0], method 3 is 365
 * days at prices[2].
 */
const PERIOD_DAYS = [30, 90, 365]

const TERMS = paragraphs(
  '会员在有效期内购买普通商品，按所在等级的折扣结算。',
  '续费从当前有效期的最后一天起算；升级补足两个等级的年费差价，有效期不变。',
  '会员费一经支付，不予退还。',
)

interface GradeOrder {
  sNo: string
  user: User
  grade: Grade
  /** That it adds to the membership; none for an upgrade. */
  days: number
  total: Cents
  /**
   * The request is kept so that its terms can be worked out again at payment time.
   */
  fields: GradeRequest
  paid: boolean
}

type GradeRequest = Wire<'app/recharge/grade_order'>

const gradeOrders = perShop((): GradeOrder[] => [])

/**
 * A request without a token gets code 404; one with a token is left to signedIn.
 */
const buyer = (context: Context) => (context.token ? signedIn(context) : refuse('请先登录', 404))

const ownGrade = (shop: Shop, user: User) => gradeOf(shop, user) ?? refuse('您还不是会员')

/**
 * Upgrades cost the difference between the 365-day prices, whichever period was bought: from 19900
 * to 29900 cents is 10000.
 */
const upgradePrice = (from: Grade, to: Grade) => to.prices[2] - from.prices[2]

/**
 * The rate is sent in tenths with one decimal: 0.88 becomes 88 / 10 = 8.8.
 */
const lookOf = ({ rate, textColour, picture, icon }: Grade) => ({
  rate: Math.round(rate * 100) / 10,
  font_color: textColour,
  imgurl: picture,
  imgurl_s: icon,
})

function offerOf(grade: Grade): MemberGrade {
  // Prices are stored in cents and sent as plain numbers, so 1990 becomes 19.9. The local money
  // hides the imported function within this body.
  const [money, money_j, money_n] = grade.prices.map((price) => price / 100)
  return { id: grade.id, level: grade.id, name: grade.name, ...lookOf(grade), money, money_j, money_n }
}

function offers(shop: Shop, user: User, data: MemberGrade[]) {
  const { payment } = shop.mall
  const own = gradeOf(shop, user)
  const is_password = user.paymentPassword ? 1 : 0
  return ok({
    data,
    is_password,
    is_wallet: payment.wallet_pay ?? 0,
    payment,
    rule: TERMS,
    is_open: own ? 1 : 0,
    grade_id: own?.id ?? 0,
  })
}

/**
 * Flag 3 is an upgrade, 2 a renewal, and anything else a first purchase. Each has its own
 * condition on the present grade, so the result holds just as long as that grade doesn't change.
 */
function termsOf(shop: Shop, user: User, { id, method, flag }: GradeRequest) {
  const grade = byId(shop.grades, id) ?? refuse('会员等级不存在')
  if (flag === '3') {
    const own = ownGrade(shop, user)
    return grade.id > own.id ? { grade, days: 0, total: upgradePrice(own, grade) } : refuse('只能升级到更高的等级')
  }
  // Grades are compared as objects, so gradeOf has to return the very object held in shop.grades.
  if (flag === '2' && ownGrade(shop, user) !== grade) refuse('只能续费当前的等级')
  if (flag !== '2' && gradeOf(shop, user)) refuse('您已经是会员了')
  const period = Number(method) - 1
  // A price that is zero or absent means the card isn't sold. An unknown method finds no price
  // either and is refused, so the fallback of 0 days never reaches an order.
  return { grade, days: PERIOD_DAYS[period] ?? 0, total: grade.prices[period] || refuse('该等级没有这种会员卡') }
}

function grant(shop: Shop, order: GradeOrder) {
  const { user, grade, days } = order
  order.paid = true
  // Days are added to whichever is later, the present end or now: with 10 days left, 30 more give
  // 40, while a lapsed membership starts from now. An upgrade adds 0 days and keeps its end.
  user.membership = { gradeId: grade.id, until: Math.max(user.membership?.until ?? 0, now(shop)) + days * DAY }
}

function orderGrade(fields: GradeRequest, context: Context) {
  const { shop } = context
  const user = signedIn(context)
  const terms = termsOf(shop, user, fields)
  // The client sends the total it displayed. It is compared in cents, and nothing is recorded if
  // the price has moved.
  if (cents(fields.total) !== terms.total) refuse('应付金额已变化，请返回后重新提交')
  // The count of earlier orders at the end keeps two numbers apart when they are made in the same
  // millisecond.
  const order = { sNo: `DJ${now(shop)}${gradeOrders(shop).length}`, user, ...terms, fields, paid: false }
  const { sNo, grade, total } = order
  gradeOrders(shop).push(order)
  if (fields.type !== 'wallet_pay')
    return ok({ sNo, title: grade.name, total: money(total), order_list: { sNo, id: grade.id }, pay_type: 'DJ' })

  // Password first, then the money, then the grade: a failure in either of the first two leaves
  // the order unpaid and the membership untouched.
  checkPaymentPassword(shop, user, fields.password)
  moveMoney(shop, user, -total, 'purchase', sNo)
  grant(shop, order)
  return ok(undefined, '支付成功')
}

definePayable((sNo, { shop }) => {
  const order = gradeOrders(shop).find((each) => each.sNo === sNo)
  // Comes before the terms are checked again, since a paid first purchase would fail there with a
  // misleading message.
  if (order?.paid) refuse('订单已支付')
  // Another membership may have been bought since, which this one must not replace.
  if (order && termsOf(shop, order.user, order.fields).total !== order.total) refuse('会员等级已变化，请重新下单')
  return order && { sNo, userId: order.user.id, due: order.total, settle: () => grant(shop, order) }
})

export const membership = {
  'app/recharge/grade': (_fields, context) => offers(context.shop, buyer(context), context.shop.grades.map(offerOf)),

  'app/recharge/upgrade': (_fields, context) => {
    const { shop } = context
    const user = buyer(context)
    const own = ownGrade(shop, user)
    // An upgrade has one price, placed in money; the other two periods are zeroed.
    const upgrade = (grade: Grade) => ({
      ...offerOf(grade),
      money: upgradePrice(own, grade) / 100,
      money_j: 0,
      money_n: 0,
      money_up: 1,
    })
    return offers(shop, user, shop.grades.filter(({ id }) => id > own.id).map(upgrade))
  },

  'app/recharge/grade_order': (fields, context) => {
    try {
      return orderGrade(fields, context)
    } catch (error) {
      // Just code 109 is reshaped, with its text moved to msg. Other refusals and errors pass
      // through unchanged.
      if (!(error instanceof Refusal) || error.reply.code !== 109) throw error
      return { code: 109, message: '', msg: error.message }
    }
  },

  'app/recharge/grade_center': (_fields, context) => {
    const { shop } = context
    const user = buyer(context)
    const grade = gradeOf(shop, user)
    // A visitor without a grade gets the same fields, empty, in place of a refusal.
    if (!grade) return ok({ data: [], rule: TERMS, product: [], share: 0, up: 0 })
    const member = {
      ...lookOf(grade),
      user_id: user.userId,
      user_name: user.name,
      headimgurl: user.avatar,
      grade: grade.name,
      grade_end: dateTime(user.membership?.until ?? 0),
      date_color: grade.textColour,
    }
    const product = onSale(shop)
      .filter((goods) => goods.recommended && stockOf(goods))
      .slice(0, 8)
      .map((goods) => {
        const { price } = cheapestSku(goods)
        // The member price is rounded to whole cents: 1999 at a rate of 0.88 is 1759.12, shown as
        // 17.59.
        const prices = { price: money(Math.round(price * grade.rate)), yprice: money(price) }
        return { id: goods.id, imgurl: goods.pictures[0], product_title: goods.title, ...prices }
      })
    return ok({
      data: [member],
      rule: TERMS,
      product,
      share: 1,
      up: shop.grades.some(({ id }) => id > grade.id) ? 1 : 0,
    })
  },

  'app/recharge/share': async (_fields, context) => {
    const { shop, origin } = context
    const { name, userId } = signedIn(context)
    // The JSON contains quotes and braces, so it is encoded before it goes into the poster's link.
    const data = encodeURIComponent(JSON.stringify({ isfx: 1, tui_id: userId }))
    const imgUrl = await keepPoster(shop, {
      picture: pic('gift'),
      headline: '会员推荐',
      text: '快来加入会员吧，享受更多优惠',
      from: `${name} 邀请 · ${shop.mall.name}`,
      link: `${origin}/#/pagesA/vip/vip?data=${data}&isfx=true&fatherId=${userId}`,
    })
    return ok({ imgUrl })
  },

  'app/recharge/instructions': () => ({ ...ok(), Instructions: TERMS }),
} satisfies Area
