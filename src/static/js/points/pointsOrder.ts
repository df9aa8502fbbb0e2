import type { ApiEnvelope } from '@/api'
import type { PointsSettlement } from '@/api/points'
import { post } from '@/common/req/request'
import { language } from '@/language'
import type { Query } from '@/platform/url'
import { orderFields, type Checkout, type CheckoutHost } from '@/static/js/pay/checkout'
import { createdBy, orderEndings, paymentOf } from '@/static/js/pay/endings'

/** Whatever the server allows: a cash part goes through a sheet. */
const PAYMENT = { app_wechat: 1, alipay: 1 }

export function pointsHost(checkout: Checkout<PointsSettlement>, { id = '' }: Query): CheckoutHost<PointsSettlement> {
  const product = checkout.cpId || undefined
  const exchange = () => ({ jifen_id: id, address_id: checkout.address_id, type: 'IN', product })
  return {
    ...orderEndings(checkout, 'IN'),
    reloadsAs: (order) => paymentOf(order, 'IN'),
    // For this type the general settlement answers in a form of its own.
    settle: () =>
      post('app/order/SettlementNew', exchange()) as Promise<ApiEnvelope> as Promise<ApiEnvelope<PointsSettlement>>,
    quote({ address, total, integral, user_money, password_status, enterless, products }) {
      return {
        address,
        total,
        points: integral,
        user_money,
        password_status,
        enterless,
        payment: PAYMENT,
        payTitle: products?.product_title,
      }
    },
    refusal: language.integral.integral_order.Tips[6],
    async create() {
      const { points } = checkout.quote
      const creation = createdBy(await post('app/integral/payment', { ...exchange(), ...orderFields(checkout) }))
      const integral = 'order' in creation ? creation.order.total_score : undefined
      // Fewer, or a server that does not tell them, need no second look.
      if (!(Number(integral) > Number(points))) return creation
      checkout.settled = { ...checkout.settled, integral }
      return { ...creation, change: `所需积分已变为${integral}，请确认后再兑换` }
    },
    walletFields: () => ({ product }),
  }
}
