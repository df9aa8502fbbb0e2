/*
 * Fits a group purchase into the shared checkout. The product comes as text in the page's query
 * and is parsed once; `settle` fetches its pricing, `quote` turns that into what the checkout
 * shows, `create` places the order and `wallet` pays it. The query's `a_type` decides the source,
 * the order type and the links, while the product's `frompage` tells joining a group from opening
 * one. The remaining members are the endings for paid, failed, cancelled and unconfirmed payments.
 */
import type { GroupBuyProduct, GroupPricing } from '@/api/groups'
import { enveloped } from '@/common/irrevocably'
import { formatCents, toCents } from '@/common/money'
import { post } from '@/common/req/request'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { redirectTo } from '@/platform/pages'
import { parseRecord, type Query } from '@/platform/url'
import type { Checkout, CheckoutHost } from '@/static/js/pay/checkout'
import { payTypeOf } from '@/static/js/pay/methods'
import { showReceipt } from '@/static/js/pay/receipt'
import { _pay_fail_pt, orderMemory, paymentOf, toDetail, toUnpaid, UNPAID_LISTS } from '@/static/js/pay/endings'
import { groupKind } from './kind'

const texts = language.groupPayfor
/**
 * Rates are kept to four decimals as whole numbers, so 0.58 becomes 5800 and the multiplication
 * runs on integers.
 */
const RATE_UNIT = 10_000

/**
 * Falls back to an empty product, which `settle` turns into a message because `pid` is missing.
 */
export const productOf = (text: string | undefined): GroupBuyProduct => parseRecord<GroupBuyProduct>(text) ?? {}

/** The member's price is cut to the cent, the total is rounded. The freight gets no discount. */
export function amountsOf({ price, num }: GroupBuyProduct, { grade_rate, yunfei }: Partial<GroupPricing>) {
  // A missing, zero or unreadable rate means no discount.
  const rate = Number(grade_rate) || 1
  const goods = toCents(price) * (Number(num) || 0)
  // In cents with a possible fraction. One piece at 0.99 with rate 0.5 gives 49.5: `huiyuan` is
  // 0.49, `membership_price` 0.50 and the goods' part of `total` 0.50, so `huiyuan` and `total`
  // can differ by a cent.
  const exact = (goods * Math.round(rate * RATE_UNIT)) / RATE_UNIT
  return {
    rate,
    products_total: formatCents(goods),
    huiyuan: formatCents(Math.floor(exact)),
    membership_price: formatCents(goods - Math.floor(exact)),
    total: formatCents(Math.round(exact) + toCents(yunfei)),
  }
}

export function groupHost(checkout: Checkout<GroupPricing>, query: Query): CheckoutHost<GroupPricing> {
  const { action, link, ordertype } = groupKind(query.a_type)
  const product = productOf(query.product)
  const { pid: pro_id, cid: sizeid, num, groupnum: man_num, activity_no, frompage } = product
  const joins = frompage === 'cantuan'
  // Stays undefined for a group being opened; `create` then sends an empty text.
  const ptcode = joins ? product.ptcode : undefined

  return {
    async settle() {
      if (!pro_id) return { message: '商品信息有误，请返回重新选择' }
      const { address_id, cpId } = checkout
      return post(`app/${action}/payfor`, { address_id, product: cpId, type: 'PT', ...product }, 'm')
    },
    quote: (data) => ({
      address: Number(data.is_add) === 1 ? data.buymsg : [],
      payment: data.payment,
      password_status: data.password_status,
      user_money: data.money,
      payTitle: data.proattr?.pro_name,
      total: amountsOf(product, data).total,
    }),
    ready() {
      const { proattr, groupres } = checkout.settled
      // With 3 members of 3 the group is full. A missing size becomes NaN, and every comparison
      // with NaN is false, so a purchase without a group size passes. Once an order exists the
      // check is skipped, since payment of that order must still be possible.
      const full = !checkout.order && Number(proattr?.have) >= Number(groupres?.groupnum ?? NaN)
      if (full) toast(texts.goupTips1 + groupres?.groupnum + texts.goupTips2, 1000)
      return !full
    },
    async create() {
      const platform_activities_id = product.platform_activities_id ?? ''
      const fields = {
        pro_id,
        num,
        man_num,
        activity_no,
        platform_activities_id,
        frompage,
        sizeid,
        address_id: checkout.address_id,
        type: 'PT',
        product: JSON.stringify({ ...product, platform_activities_id }),
        ptcode: ptcode ?? '',
        pay_type: payTypeOf(checkout.way),
      } as const
      // Success has two layers. The envelope must say 200, and the data inside must carry an order
      // and no code 500 of its own; otherwise the server's message becomes the refusal.
      const { code, message, msg, data } = enveloped(await post(`app/${action}/createOrder`, fields, 'm'))
      if (code !== 200) return { refusal: data?.msg || message || msg }
      if (!data?.order || Number(data.code) === 500) return { refusal: data?.msg }
      return { order: { order_id: data.order_id, sNo: data.order, total: checkout.total } }
    },
    wallet() {
      // The amount is the checkout's own total, and a rate the pricing did not give is sent as 1.
      // The path is the same for both sources.
      const { order, settled, total: payment_money } = checkout
      const own = { orde_id: order?.order_id, sNo: order?.sNo, pro_id, man_num, grade_rate: settled.grade_rate ?? 1 }
      return post('app/pay/wallet_pay', { type: 'wallet_pay', ...own, payment_money, activity_no, ptcode }, 'both')
    },
    ...orderMemory(checkout, ordertype),
    ownTotal: true,
    reloadsAs: (order) => paymentOf(order, ordertype),
    list: UNPAID_LISTS[ordertype],
    unconfirmed: () => toUnpaid(UNPAID_LISTS[ordertype]),
    closed: () => toDetail(checkout, { group: 1, ...link }),
    // A payment made in the sheet shows the receipt in place. Any other road leads to the group's
    // page, with a query that differs between joining and opening.
    paySuccess(road) {
      if (road === 'sheet') return showReceipt(JSON.stringify(checkout.order))
      const origin = joins ? { returnR: 2, otype: 'cantuan', cc: 2 } : { returnR: 1, cc: 4 }
      return redirectTo('/pagesA/group/group_end', { sNo: checkout.order?.sNo, activity_no, ...origin, ...link })
    },
    payFail: () => _pay_fail_pt(checkout),
    walletCancel: () => _pay_fail_pt(checkout),
    walletSuccess: { text: texts.payOk, ms: 1000 },
    texts: { waiting: language.showLoading.axiospaying },
  }
}
