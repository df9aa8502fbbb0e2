import { defineComponent, markRaw } from 'vue'
import { createCheckout, show, type Checkout, type HostOf } from '@/static/js/pay/checkout'
import { leave } from '@/static/js/pay/engine'
import { resume } from '@/static/js/pay/outcome'

/** Gives a confirmation page `this.checkout`, for `CheckoutView`. It is priced on every show. */
export function orderMixin<D extends object>(hostOf: HostOf<D>) {
  return defineComponent({
    data() {
      // It is reactive by itself.
      return { checkout: markRaw(createCheckout(this.$page, hostOf)) }
    },
    onShow(this: { checkout: Checkout }, resumed?: boolean) {
      // `onResume` has just asked about an order.
      if (!resumed || !this.checkout.order) void show(this.checkout)
    },
    onResume(this: { checkout: Checkout }) {
      void resume(this.checkout)
    },
    onUnload(this: { checkout: Checkout }) {
      leave(this.checkout)
    },
  })
}
