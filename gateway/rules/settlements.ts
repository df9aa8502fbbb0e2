// How a quote looks on the wire.
import type { SettlementCoupon, SettlementLine, SettlementResult } from '@/api/checkout'
import type { Shop } from '../records'
import { inYuan, money, sum } from '../handlers'
import { fullAddress, shippingAddress } from './delivery'
import { payingState } from './payments'
import { appliedChoice, chosenOffers, net, type Quote, type QuoteLine, type QuotePart } from './pricing'
import { sizeOf } from './views'

/**
 * The quoted price fills both price and secPrice, while attrPrice is the SKU's own, so they differ
 * where the quote changed the price. Goods without crossBorder get proType 1 and selfTax 0.
 */
export const settlementLine = ({ goods, sku, price, quantity, tax }: QuoteLine) =>
  ({
    pid: goods.id,
    img: sku.picture,
    product_title: goods.title,
    size: sizeOf(sku),
    price: inYuan(price),
    secPrice: inYuan(price),
    attrPrice: inYuan(sku.price),
    yprice: inYuan(sku.listPrice),
    num: quantity,
    proType: goods.crossBorder ? 2 : 1,
    selfTax: goods.crossBorder?.taxIncluded ? 1 : 0,
    taxation: money(tax),
  }) satisfies SettlementLine

/** A picker can only choose, so its last entry is the choice of none. */
function picker({ offers, chosen }: Pick<QuotePart, 'offers' | 'chosen'>, none: string): Required<SettlementCoupon>[] {
  // The chosen offer is found by identity, so it must be the very object in offers; an equal copy
  // would leave no row marked.
  const rows = offers.map((offer) => ({
    coupon_id: offer.id,
    coupon_name: offer.name,
    coupon_status: offer === chosen,
    discount_type: offer.type,
  }))
  // Without offers the entry for none is left out too, and the list is empty.
  return rows.length ? [...rows, { coupon_id: 0, coupon_name: none, coupon_status: false, discount_type: 'none' }] : []
}

/** `entries` gives the `list` of a store group, in which the two settlements differ. */
export function settlement<Entry>(shop: Shop, quote: Quote, entries: (part: QuotePart) => Entry[]) {
  const { kind, user, address, pickupStore, parts, lines, chosen, goodsTotal, freight, tax, total } = quote
  // Covers the chosen coupons, whose amounts add up to coupon_money. A subtraction is reported
  // apart from them, in the reduce fields.
  const coupons = chosenOffers(quote).filter(({ type }) => type === 'coupon')
  const reduction = chosen?.type === 'subtraction' ? chosen : undefined
  const gift = reduction?.gift
  const { crossBorderLimit } = shop.mall
  // Only cross-border lines count, at their net amount, and reaching the limit is still allowed.
  // With a limit of 500000 cents, a sum of 500000 passes, while 500001 sets isInitTax to '1' and
  // the prompt names 5000.
  const overLimit = sum(lines, (line) => (line.goods.crossBorder ? net(line) : 0)) > crossBorderLimit

  // total_discount is worked back from the total, so it covers reductions of whatever kind: goods
  // 10000, freight 800, tax 0 and a total of 9800 cents give 1000.
  const usual: SettlementResult<Entry> = {
    ...payingState(shop, user),
    address: address ? shippingAddress(address) : [],
    shop_status: pickupStore ? 1 : 0,
    shop_list: pickupStore
      ? { id: pickupStore.id, name: pickupStore.name, address: fullAddress(pickupStore), mobile: pickupStore.mobile }
      : [],
    products: parts.map((part) => ({
      shop_id: part.store.id,
      shop_name: part.store.name,
      list: entries(part),
      coupon_list: picker(part, '不使用优惠券').map(({ discount_type, ...row }) => row),
      freight_price: inYuan(part.freight),
      shop_subtotal: inYuan(sum(part.lines, (line) => line.price * line.quantity) + part.freight),
    })),
    products_total: inYuan(goodsTotal),
    freight: inYuan(freight),
    totalTaxation: money(tax),
    total: inYuan(total),
    total_discount: inYuan(goodsTotal + freight + tax - total),
    coupon_id: appliedChoice(quote),
    coupon_list: picker(quote, '不使用优惠'),
    coupon_status: [...parts, quote].some(({ offers }) => offers.length > 0),
    coupon_money: inYuan(sum(coupons, ({ amount }) => amount)),
    is_subtraction: reduction ? 1 : 0,
    reduce_name: reduction?.name ?? '',
    reduce_money: inYuan(reduction?.amount ?? 0),
    gift_list: gift
      ? {
          id: gift.sku.id,
          pid: gift.goods.id,
          mch_id: gift.goods.storeId,
          img: gift.sku.picture,
          product_title: gift.goods.title,
          size: sizeOf(gift.sku),
          price: 0,
        }
      : [],
    admin_mch_id: reduction?.lines[0]?.goods.storeId ?? 0,
    is_distribution: 0,
    discount: quote.distributorRate,
    grade_rate: quote.memberRate,
    grade_rate_amount: inYuan(quote.memberDiscount),
    isInitTax: overLimit ? '1' : '0',
    cbAmountLimitPrompt: overLimit
      ? `跨境商品单次交易限值为${crossBorderLimit / 100}元，本订单已超过限值，将按一般贸易全额征税。`
      : '',
  }
  // The fields of the order's kind are spread last, so they replace usual ones of the same name. A
  // kind without a settlement method adds nothing, as spreading undefined has no effect.
  return { ...usual, ...kind.settlement?.(shop, quote) }
}
