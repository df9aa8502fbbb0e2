// What the merchant's order detail shows and offers.
import type { Numeric } from '@/api'
import type { MerchantOrderDetail as Order } from '@/api/storeOrders'
import { amountOf, isRate, tenthsOf } from '@/common/money'
import { is, isSet } from '@/common/values'
import { language } from '@/language'
import type { AmountRow } from '../order/detail'
import { offered } from './orderRules'

const texts = language.mystore_order

/**
 * The same status reads differently for pickup: at 2 the order still waits for the buyer to
 * collect it, so it shows waitSend, and at 1 it shows nothing.
 */
export function bannerOf({ status, self_lifting }: Order) {
  const { obligation, waitSend, waitReceiving, done, orderClosed } = language.storeMyOrder
  const pickup = is(self_lifting, 1)
  if (is(status, 0)) return obligation
  if (is(status, pickup ? 2 : 1)) return waitSend
  if (is(status, 2)) return waitReceiving
  if (is(status, 5)) return done
  return is(status, 7) ? orderClosed : ''
}

/** Each is the key of its label. */
export type DetailButton = 'edit' | 'View_Logistics' | 'deliver' | 'QR' | 'QRs'

export function buttonsOf({ status, self_lifting, order_status, sale_type, is_send }: Order): DetailButton[] {
  if (is(self_lifting, 1)) return is(status, 2) ? ['QR', 'QRs'] : []
  // An unpaid order gets past this line only when order_status is set; statuses other than 0, 1
  // and 2 offer nothing.
  if (!is(status, 1, 2) && !(is(status, 0) && isSet(order_status))) return []
  return offered<DetailButton>({
    edit: !is(status, 2) && !is(sale_type, 2),
    View_Logistics: is(status, 2) || is(is_send, 1),
    deliver: is(status, 1) && !is(sale_type, 2),
  })
}

/**
 * A missing or non-numeric value becomes NaN, which is not above 0, so the row shows no points.
 */
export const pointsOf = ({ allow }: { allow?: Numeric }) => (Number(allow) > 0 ? allow : undefined)

const tenths = (rate?: Numeric) => `${tenthsOf(rate)}${texts.fracture}`

function discountRows(order: Order): (AmountRow | false)[] {
  // Labels are taken by position, so the order of this list in the language file matters.
  const [store, discount, member, coupon, distribution, grade, reduction] = texts.amount
  const { coupon_price, discount_type, grade_rate, coupon_money, comm_discount, reduce_money } = order
  // Orders without a type or of type GM carry amounts under other fields than the rest. Conditions
  // that fail leave false in the array, which amountRows removes.
  if (!order.otype || order.otype === 'GM')
    return [
      Number(coupon_price) > 0 && { label: store, money: coupon_price },
      !!discount_type && { label: discount_type + discount, money: order.preferential_amount ?? 0 },
      isRate(grade_rate) && { label: member, money: order.grade_rate_amount ?? 0 },
    ]
  return [
    !!Number(coupon_money) && { label: coupon, money: coupon_money, text: order.coupon_name },
    isRate(comm_discount) && { label: distribution, text: tenths(comm_discount) },
    isRate(grade_rate) && { label: grade, text: tenths(grade_rate) },
    !!Number(reduce_money) && { label: reduction, money: reduce_money },
  ]
}

/** While an amount is being typed, its field stands for the last row. */
export function amountRows(order: Order, typed?: string): AmountRow[] {
  const points = pointsOf(order)
  // '8.5' replaces the stored price, while '' and '.' fall back to z_price, so a half-typed amount
  // never shows as NaN.
  const money = typed && Number.isFinite(Number(typed)) ? typed : (order.z_price ?? 0)
  // Even an empty typed string drops the Paid_in row; only undefined keeps it. The closing flatMap
  // turns each false into an empty array, which adds no row.
  return [
    { label: texts.Total, money: order.spz_price ?? 0, points },
    ...discountRows(order),
    { label: texts.freight, money: order.z_freight ?? 0 },
    { label: texts.Order_notes, text: order.remarks },
    { label: texts.Order_total, money, points },
    typed === undefined && { label: texts.Paid_in, money, points },
  ].flatMap((row) => row || [])
}

/**
 * Missing region parts join as empty strings, so an order without any gives '--' and not ''.
 */
export const draftOf = ({ address = '', mobile = '', name = '', z_price, sheng, shi, xian, status }: Order) => ({
  address,
  mobile,
  name,
  /** What has been paid is no longer to be changed. */
  z_price: is(status, 0) ? String(z_price ?? '') : '',
  area: [sheng, shi, xian].join('-'),
})

export type Draft = ReturnType<typeof draftOf>

/**
 * The price stands after the spread because the draft of a paid order holds an empty one: the
 * order's own z_price must overwrite it.
 */
export const orderDetailOf = (order: Order, draft: Draft) =>
  JSON.stringify({
    ...draft,
    z_price: is(order.status, 0) ? amountOf(draft.z_price) : order.z_price,
    remarks: order.remarks ?? '',
  })
