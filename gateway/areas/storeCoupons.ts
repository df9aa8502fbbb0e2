/*
 * Lets a store issue, edit, list and delete its coupons, choose the goods or categories they
 * cover, and see who has claimed them. Requests are resolved to a store through ownStore, and
 * those about one coupon go through ownCoupon. Adding and modifying share termsFrom, which checks
 * the form and builds the stored terms; termsView turns them back into form fields. Claims keep
 * the coupon object they were made with, so a coupon is replaced or dropped, not changed in place.
 */
import type { MerchantCoupon, ScopeCategory } from '@/api/storePromotions'
import type { Coupon, CouponBenefit, Shop, Store } from '../records'
import { byId, cents, money, nextId, ok, pageOf, refuse, type Area, type Context, type Wire } from '../handlers'
import { dateTime, DAY, instantOf, now, startOfDay } from '../rules/clock'
import { claims, couponOffer, hasExpired, isFiledUnder } from '../rules/coupons'
import { ownStore } from '../rules/merchants'
import { categoryTree, pathTo } from '../rules/products'
import { goodsOf } from '../rules/stores'
import { goodsCard, matches } from '../rules/views'

const KINDS = [
  { name: '满减券', value: 2 },
  { name: '折扣券', value: 3 },
]

/**
 * Accepts whole numbers from 1 up without leading zeros: '20' gives 20, while '', '0', '05' and
 * '1.5' give NaN, which callers can refuse with a plain truth test.
 */
const count = (text = '') => (/^[1-9]\d*$/.test(text) ? Number(text) : NaN)

/**
 * Compares ids and not objects, since a modified coupon is a new object while older claims still
 * hold the earlier one.
 */
const claimsOf = (shop: Shop, coupon: Coupon) => claims(shop).filter((claim) => claim.coupon.id === coupon.id)

function ownCoupon(context: Context, { mch_id, id }: { mch_id?: string; id?: string }) {
  const store = ownStore(context, mch_id)
  const coupon = byId(context.shop.coupons, id)
  return coupon?.storeId === store.id ? coupon : refuse('优惠券不存在')
}

/** Those in which the store has goods, as a flat list. */
function categoriesOf(shop: Shop, store: Store): ScopeCategory[] {
  const all = categoryTree(shop).map(({ id, name, parentId }) => ({
    id,
    name,
    level: pathTo(shop, id).length - 1,
    pId: parentId,
  }))
  return all.filter(({ id }) => goodsOf(shop, store).some((goods) => isFiledUnder(shop, goods, id)))
}

function benefitFrom(fields: Wire<'app/coupon/add'>): CouponBenefit {
  const amount = cents(fields.money)
  // The discount is on a scale of ten and is stored as the percentage taken off: '8.5' becomes
  // 850, then a rate of 85, then percentOff 15. NaN fails the comparisons below and is refused.
  const rate = cents(fields.discount) / 10
  if (fields.activity_type === '2') return amount > 0 ? { kind: 'amountOff', amount } : refuse('请填写正确的面值')
  if (fields.activity_type !== '3') refuse('请选择正确的优惠券类型')
  return rate > 0 && rate < 100 ? { kind: 'percentOff', percent: 100 - rate } : refuse('折扣值须在0到10之间')
}

function scopeFrom(
  shop: Shop,
  store: Store,
  { type, menu_list, class_list = '' }: Wire<'app/coupon/add'>,
): Coupon['scope'] {
  if (type === '2') {
    // The form sends titles, not ids. The commas around both sides make a title match as a whole,
    // so 'tea' is not found in 'green tea,cup'.
    const named = shop.goods.filter(
      ({ storeId, title }) => storeId === store.id && `,${menu_list},`.includes(`,${title},`),
    )
    return named.length ? { goodsIds: named.map(({ id }) => id) } : refuse('请选择本店的商品')
  }
  if (type !== '3') return undefined
  // An empty list splits into one empty string, which count turns into NaN, so choosing no
  // category is refused.
  const categoryIds = class_list.split(',').map(count)
  return categoryIds.every(Boolean) ? { categoryIds } : refuse('请选择分类')
}

function termsFrom(shop: Shop, store: Store, fields: Wire<'app/coupon/add'>, claimed = 0) {
  const issued = count(fields.circulation)
  const limitPerUser = count(fields.limitCount)
  const threshold = cents(fields.z_money)
  const period = { from: instantOf(fields.start_time), to: instantOf(fields.end_time) }
  // A threshold of 0 is allowed, so it is tested for NaN and not for being falsy as the two counts
  // are.
  if (!issued || !limitPerUser || Number.isNaN(threshold)) refuse('请检查发行数量、门槛与领取限制')
  // With 30 claimed, an issue of 30 is accepted and leaves 0 remaining, 100 leaves 70, and 29 is
  // refused.
  if (issued < claimed) refuse('发行数量不能少于已领取的数量')
  if (!(period.from < period.to)) refuse('过期时间须晚于开始时间')
  const terms = {
    issued,
    remaining: issued - claimed,
    limitPerUser,
    threshold,
    period,
    instructions: fields.Instructions,
  }
  return { ...terms, benefit: benefitFrom(fields), scope: scopeFrom(shop, store, fields) }
}

function termsView(shop: Shop, coupon: Coupon) {
  const { name, activity_type, money: amount, discount } = couponOffer(shop, coupon, undefined)
  const today = startOfDay(now(shop))
  // A coupon without a fixed period is shown as if its validDays began today, so 7 days end at the
  // start of the day a week from now.
  const { from, to } = coupon.period ?? { from: today, to: today + coupon.validDays * DAY }
  return {
    name,
    activity_type,
    money: amount,
    discount: Number(discount),
    z_money: money(coupon.threshold),
    start_time: dateTime(from),
    end_time: dateTime(to),
    circulation: coupon.issued ?? coupon.remaining + claimsOf(shop, coupon).length,
  }
}

const couponRow = (shop: Shop, coupon: Coupon): MerchantCoupon => ({
  ...termsView(shop, coupon),
  id: coupon.id,
  activity_type: coupon.benefit.kind === 'percentOff' ? '折扣卷' : '满减卷',
  status: hasExpired(shop, coupon) ? 3 : 1,
  num: coupon.remaining,
})

export const storeCoupons = {
  'app/coupon/add_page': ({ mch_id }, context) => {
    ownStore(context, mch_id)
    return ok({ limit_type: 1, coupon_type_list: KINDS })
  },

  'app/coupon/add': (fields, context) => {
    const { shop } = context
    const store = ownStore(context, fields.mch_id)
    const name = fields.name?.trim() || refuse('请输入优惠券名称')
    // Only coupons still in the list count, so the name of a deleted one can be used again.
    if (shop.coupons.some((other) => other.storeId === store.id && other.name === name)) refuse('优惠券名称已存在')
    // A deleted coupon lives on in its claims.
    const id = nextId([...shop.coupons, ...claims(shop).map(({ coupon }) => coupon)])
    // termsFrom runs before push, so a refused form leaves the list as it was. validDays is 0
    // because these coupons have a fixed period.
    shop.coupons.push({ id, name, storeId: store.id, validDays: 0, ...termsFrom(shop, store, fields) })
    return ok(undefined, '发行成功')
  },

  'app/coupon/modify': (fields, context) => {
    const { shop } = context
    const coupon = ownCoupon(context, fields)
    // Claims made so far are the lower limit for the new issue and are taken off what remains. The
    // terms carry no name, so the coupon keeps the one it has.
    const terms = termsFrom(shop, ownStore(context, fields.mch_id), fields, claimsOf(shop, coupon).length)
    // The earlier terms live on in the claims.
    shop.coupons[shop.coupons.indexOf(coupon)] = { ...coupon, ...terms }
    return ok(undefined, '修改成功')
  },

  'app/coupon/modify_page': (fields, context) => {
    const { shop } = context
    const coupon = ownCoupon(context, fields)
    const { goodsIds, categoryIds } = coupon.scope ?? {}
    const goods = shop.goods.filter(({ id }) => goodsIds?.includes(id))
    // Scope ids are numbers, hence the conversion. A category in which the store no longer has
    // goods drops out of the form.
    const categories = categoriesOf(shop, ownStore(context, fields.mch_id)).filter(({ id }) =>
      categoryIds?.includes(Number(id)),
    )
    return ok({
      ...termsView(shop, coupon),
      Instructions: coupon.instructions ?? '',
      limitCount: coupon.limitPerUser,
      limit_type: 1,
      coupon_type: KINDS,
      type: goodsIds ? 2 : categoryIds ? 3 : 1,
      product_id: goods.map(({ id }) => id).join(),
      product_name: goods.map(({ title }) => title).join(),
      product_class_name: categories.map(({ id }) => id).join(),
      product_class_name1: categories.map(({ name }) => name).join(),
    })
  },

  'app/coupon/mch_index': ({ mch_id, page }, context) => {
    const { shop } = context
    const store = ownStore(context, mch_id)
    const newestFirst = shop.coupons.filter(({ storeId }) => storeId === store.id).reverse()
    return ok({ list: pageOf(newestFirst, page).map((coupon) => couponRow(shop, coupon)) })
  },

  'app/coupon/del': (fields, context) => {
    const coupon = ownCoupon(context, fields)
    context.shop.coupons = context.shop.coupons.filter((other) => other !== coupon)
    return ok(undefined, '删除成功')
  },

  'app/coupon/see_coupon': (fields, context) => {
    const all = claimsOf(context.shop, ownCoupon(context, fields)).sort((a, b) => b.claimedAt - a.claimedAt)
    // The claims are sorted newest first, so the first one found for a user is the latest. If A
    // claimed at 10 and 30 and B at 20, the rows are A at 30 with receive 2, then B at 20 with
    // receive 1.
    const latest = all.filter((claim) => all.find(({ user }) => user === claim.user) === claim)
    const list = pageOf(latest, fields.page).map(({ user, claimedAt }) => ({
      headimgurl: user.avatar,
      user_name: user.name,
      add_time: dateTime(claimedAt),
      receive: all.filter((claim) => claim.user === user).length,
    }))
    return ok({ list })
  },

  'app/coupon/fenlei': ({ mch_id }, context) => ok(categoriesOf(context.shop, ownStore(context, mch_id))),

  'app/coupon/product': ({ mch_id, name, page }, context) => {
    const { shop } = context
    const found = goodsOf(shop, ownStore(context, mch_id)).filter((goods) => matches(goods, name))
    const cards = pageOf(found, page).map((goods) => goodsCard(shop, goods))
    return ok(cards.map(({ id, product_title, imgurl, price, num }) => ({ id, product_title, imgurl, price, num })))
  },
} satisfies Area
