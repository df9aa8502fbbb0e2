/*
 * Works out what an order's card says: pieces, prices, after-sale badge and tax. Prices are
 * returned as a Cost, which may hold money, points, both or nothing, and the caller has to cope
 * with an empty one.
 */
import type { OrderLine, OrderRow } from '@/api/orders'
import type { PresaleTotals } from '@/api/presale'
import { formatCents, toCents } from '@/common/money'
import { is, isSet } from '@/common/values'
import { takesDeposit } from '../preSale/terms'
import { costsPoints, giftOf, withPoints, type Cost } from './codes'

export const hasStore = (order: OrderRow) => !is(order.shop_id, 0)

export const piecesOf = (order: OrderRow) => (Number(order.sum) || 0) + (Number(giftOf(order)?.num) || 0)

/**
 * Points are tested first, so they win for every order type. A line without a positive price then
 * gets an empty Cost, even where `spz_price` is known.
 */
export function lineCost({ otype, spz_price, jp }: OrderRow, { p_price, integral }: OrderLine): Cost {
  if (Number(integral) > 0) return withPoints(p_price, integral)
  if (!(Number(p_price) > 0) || otype === 'integral') return {}
  if (otype === 'KJ') return { money: spz_price || 0 }
  return { money: (otype === 'JP' && jp?.jp_price) || p_price }
}

export function totalCost(order: OrderRow & PresaleTotals): Cost {
  const { otype, status, z_price, pt_price, allow } = order
  // Adding in cents keeps sums such as 0.1 + 0.2 exact.
  if (otype === 'PS' && is(status, 0) && takesDeposit(order))
    return { money: formatCents(toCents(order.deposit) + toCents(order.balance) + toCents(order.z_freight)) }
  if (costsPoints(otype)) return withPoints(z_price, allow)
  return { money: otype === 'pt' && is(status, 0) ? pt_price : z_price }
}

export function afterSaleBadge({ r_status, re_type }: OrderLine): string {
  // For example, `r_status` 4 with `re_type` 2 gives 退款中, and 6 with 3 gives 退换成功.
  if (!is(r_status, 4, 6) || is(re_type, 0)) return ''
  return (is(re_type, 1, 2) ? '退款' : '退换') + (is(r_status, 4) ? '中' : '成功')
}

export type TaxedLine = Pick<OrderLine, 'selfTax' | 'taxation' | 'crossTaxRate'>

/** The search tells the tax with its rate, also where the price includes it. */
export function taxOf({ selfTax, taxation, crossTaxRate }: TaxedLine, withRate = false): string {
  if (withRate) return `￥${taxation ?? 0}\u00a0(${crossTaxRate ?? 0}%)`
  return isSet(selfTax) ? '价格已含税' : `￥${taxation ?? 0}`
}
