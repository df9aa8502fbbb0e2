import { defineComponent, markRaw } from 'vue'
import type { Query } from '@/platform/url'
import { leave } from '@/static/js/pay/engine'
import { resume } from '@/static/js/pay/outcome'
import { createPayment, type PayHost, type Payment } from '@/static/js/pay/payment'

/**
 * Gives a page that confirms no basket `this.pay`, for `PaymentView` or `order_pay`.
 * A host that needs the page's own state is set as `this.pay.host` in its `onLoad`.
 */
export function payMixin(hostOf?: (pay: Payment, query: Query) => PayHost) {
  return defineComponent({
    data() {
      const pay: Payment = createPayment(this.$page, {})
      if (hostOf) pay.host = hostOf(pay, this.$page.query)
      return { pay: markRaw(pay) }
    },
    onResume() {
      void resume(this.pay)
    },
    onUnload() {
      leave(this.pay)
    },
  })
}
