import { shallowReactive } from 'vue'
import type { UsableCoupon } from '@/api/checkout'
import { guard } from '@/common/guard'
import { post } from '@/common/req/request'
import { assign, isSet } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { reprice, sNoTips, type Checkout } from './checkout'
import { couponChoice, type CouponPicks } from './couponChoice'

export const NO_COUPON = language.pay.orderDetailsr.Tips[0]

function pick(checkout: Checkout, change: Partial<CouponPicks>) {
  if (sNoTips(checkout, 2)) return
  checkout.picks = { ...checkout.picks, ...change }
  checkout.wish = couponChoice(checkout.quote, checkout.picks, checkout.ownHost.emptyDiscountType)
  void reprice(checkout)
}

export function mchCouponChange(checkout: Checkout, group: number, position: number) {
  pick(checkout, { mchCouponIndex: checkout.picks.mchCouponIndex.map((was, at) => (at === group ? position : was)) })
}

export function bindCouponChange(checkout: Checkout, couponIndex: number) {
  pick(checkout, { couponIndex })
}

/** A coupon that the server has applied by itself can be declined, also where it sends no row for that. */
const withNone = (coupons: UsableCoupon[]) =>
  !coupons.length || coupons.some(({ id }) => !Number(id))
    ? coupons
    : [...coupons, { id: 0, name: NO_COUPON, coupon_status: true }]

/** The single list of coupons, for the checkouts that have no pickers. The choice counts when the list closes. */
export function couponOrderMixin(checkout: Checkout) {
  const basket = { cart_id: checkout.ownHost.cart_id ?? '', product: checkout.cpId }
  const list = shallowReactive({
    fastTap: true,
    use_coupon: false,
    coupon_list: [] as UsableCoupon[],
    coupon_id: checkout.coupon_id,
    coupon_name: '',

    coupon: (): Promise<void> =>
      guard(list, async () => {
        if (sNoTips(checkout, 2)) return
        const answer = await post('app/Coupon/my_coupon', basket)
        if (checkout.order || !checkout.fastTap) return
        assign(list, {
          coupon_list: withNone(answer.list ?? []),
          coupon_id: checkout.coupon_id,
          use_coupon: true,
        })
      }),

    coupon_use({ id, coupon_status }: UsableCoupon) {
      if (isSet(coupon_status)) list.coupon_id = id
      else toast(language.pay.orderDetailsr.cannotCoupon)
    },

    async closeCoupon() {
      if (!list.use_coupon) return
      list.use_coupon = false
      if (sNoTips(checkout, 2)) return
      const { coupon_id } = list
      if (String(coupon_id) !== String(checkout.coupon_id)) list.coupon_name = ''
      checkout.wish = coupon_id
      await reprice(checkout, async () => {
        const answer = await post('app/Coupon/getvou', { ...basket, address_id: checkout.address_id, coupon_id })
        if (coupon_id === list.coupon_id) list.coupon_name = answer.coupon_name ?? list.coupon_name
      })
    },
  })
  return list
}
