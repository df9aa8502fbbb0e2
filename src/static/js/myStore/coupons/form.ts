/*
 * Holds a coupon while it is edited and converts it at both ends. `couponForm` turns a server
 * record into strings for the inputs, `couponProblem` names the first thing still missing, and
 * `couponFields` builds the request. The coupon's kind decides which worth counts, and its scope
 * decides whether goods or categories are sent. After a save without an answer, `isSameCoupon` can
 * match those request fields against the store's coupons.
 */
import type { Numeric } from '@/api'
import type { CouponFields, CouponKind, CouponTerms, CouponToEdit } from '@/api/storePromotions'
import type { MerchantCoupon, ScopeGoods } from '@/api/storePromotions'
import { amountOf, toCents } from '@/common/money'
import { listOf } from '@/common/values'
import { TolvaneCommon } from '@/common/tolvaneCommon'
import { language } from '@/language'

export const ALL_GOODS = 1
export const CHOSEN_GOODS = 2
export const CHOSEN_CATEGORIES = 3

/** Ids and names, each joined by ",". */
interface Chosen {
  ids: string
  names: string
}

export interface CouponForm extends CouponTerms<string> {
  /** The kind itself, since the server's list of kinds may change under it. */
  kind?: CouponKind
  scope: number
  goods: Chosen
  categories: Chosen
}

/**
 * Only null and undefined become empty; a 0 stays "0" and so still counts as filled in.
 */
const text = (value: Numeric | null | undefined) => String(value ?? '')

export const nothingChosen = () => ({ goods: { ids: '', names: '' }, categories: { ids: '', names: '' } })

/** Without a record, the empty form. */
export const couponForm = (record: Partial<CouponToEdit> = {}): CouponForm => ({
  kind: listOf(record.coupon_type).find(({ value }) => text(value) === text(record.activity_type)),
  name: text(record.name),
  circulation: text(record.circulation),
  money: text(record.money),
  discount: text(record.discount),
  z_money: text(record.z_money),
  start_time: text(record.start_time),
  end_time: text(record.end_time),
  limitCount: text(record.limitCount),
  Instructions: TolvaneCommon.isempty(record.Instructions) ? '' : text(record.Instructions),
  scope: Number(record.type) || ALL_GOODS,
  goods: { ids: text(record.product_id), names: text(record.product_name) },
  categories: { ids: text(record.product_class_name), names: text(record.product_class_name1) },
})

/**
 * Goods without a title add an id but no name, so the two lists can differ in length and must not
 * be paired by position.
 */
export const chosenGoods = (goods: ScopeGoods[]): Chosen => ({
  ids: goods.map(({ id }) => id).join(),
  names: goods.flatMap(({ product_title }) => product_title || []).join(),
})

/**
 * Without a kind the number is NaN, so neither worth is asked for.
 */
export const asksFaceValue = ({ kind }: CouponForm) => Number(kind?.value) === 2
export const asksDiscount = ({ kind }: CouponForm) => Number(kind?.value) === 3

export function couponProblem(form: CouponForm): string | undefined {
  // The order must match `couponTips`, since the position of the first true picks the message. If
  // only the end time is missing, that is position 9. A check added in the middle shifts all later
  // messages.
  const missing = [
    !form.kind,
    !form.name,
    !form.circulation,
    asksFaceValue(form) && !amountOf(form.money),
    asksDiscount(form) && !amountOf(form.discount),
    !amountOf(form.z_money),
    form.scope === CHOSEN_GOODS && !form.goods.ids,
    form.scope === CHOSEN_CATEGORIES && !form.categories.ids,
    !form.start_time,
    !form.end_time,
    !form.limitCount,
  ]
  // With nothing missing the index is -1, which reads as undefined.
  return language.storeCoupon.couponTips[missing.indexOf(true)]
}

export function couponFields(form: CouponForm): CouponFields {
  // Takes the form's own keys out of `terms`, so that they are not sent. The entries after the
  // spread override the raw amounts and instructions.
  const { kind, scope, goods, categories, ...terms } = form
  return {
    ...terms,
    activity_type: kind?.value ?? '',
    money: asksFaceValue(form) ? amountOf(form.money) : '',
    discount: asksDiscount(form) ? amountOf(form.discount) : '',
    z_money: amountOf(form.z_money),
    type: scope,
    // The server takes the goods by their titles, though it takes the categories by their ids.
    menu_list: scope === CHOSEN_GOODS ? goods.names : '',
    class_list: scope === CHOSEN_CATEGORIES ? categories.ids : '',
    Instructions: TolvaneCommon.isempty(form.Instructions) ? '' : form.Instructions,
  }
}

const dayOf = (time = '') => time.slice(0, 10)

/**
 * Compared in cents, so "5" and "5.00" agree. An empty figure in the request is skipped.
 */
const FIGURES = ['money', 'discount', 'z_money', 'circulation'] as const

/** By its terms, since an answer that got lost has brought no id. A figure that was sent empty may be stored as any. */
export const isSameCoupon = (coupon: MerchantCoupon, fields: CouponFields) =>
  coupon.name === fields.name.trim() &&
  dayOf(coupon.start_time) === dayOf(fields.start_time) &&
  dayOf(coupon.end_time) === dayOf(fields.end_time) &&
  FIGURES.every((figure) => !fields[figure] || toCents(coupon[figure]) === toCents(fields[figure]))
