import { defineComponent } from 'vue'
import { createCheckout, show, type Checkout, type HostOf } from '@/static/js/pay/checkout'
import { leave } from '@/static/js/pay/engine'

/** Gives a confirmation page `this.checkout`, for `CheckoutView`. It is priced on every show. */
export function orderMixin<D extends object>(hostOf: HostOf<D>) {
  return defineComponent({
    data(): { checkout: Checkout<D> } {
      return { checkout: createCheckout(this.$page, hostOf) }
    },
    onShow() {
      void show(this.checkout)
    },
    onUnload() {
      leave(this.checkout)
    },
  })
}
