import type { Numeric } from '@/api'
import { toCents } from '@/common/money'
import { postDirect } from '@/common/req/request'
import { liesBelow } from '@/components/navigation/backRouting'
import { language } from '@/language'
import { payMixin } from '@/mixins/pay'
import { toast } from '@/platform/feedback'
import { navigateBack, navigateTo } from '@/platform/pages'
import { token } from './access'
import type { OrderState, Standing } from '@/static/js/pay/orderState'
import { show_pay_way, takeOrder, type Payment } from '@/static/js/pay/payment'

const PAYMENT_FLAGS = { app_wechat: 1, alipay: 1 }

const MY_ACTIVITIES = '/pagesE/my/myActive'

export const toMyActivities = () => (liesBelow(MY_ACTIVITIES) ? navigateBack() : navigateTo(MY_ACTIVITIES))

/** Gives a page `this.pay` for a registration's fee. However it ends, My activities shows what the server holds. */
export const feeMixin = payMixin(({ page }, { id = '' }) => ({
  isActivity: true,
  key: () => `activity:${id}`,
  verify: () => feeStanding(id),
  paySuccess() {
    toast(language.tolvapay.paySuccess, 1000)
    return page.conclude(1000, toMyActivities)
  },
  payFail: toMyActivities,
  unconfirmed: toMyActivities,
}))

const STATES: Partial<Record<string, OrderState>> = {
  0: 'unpaid',
  1: 'paid',
  2: 'paid',
  3: 'paid',
  4: 'closed',
  '-1': 'closed',
}

async function feeStanding(activityId: Numeric): Promise<Standing> {
  const answer = await postDirect('app.regist.activity.myActivityRegist', { activityId, ...token() })
  const { isChecked, price } = answer.data?.activityPersionModel || {}
  return { state: STATES[String(isChecked)] ?? 'unknown', z_price: price }
}

/** Hands a fee to the engine. False when there is nothing to pay; My activities has been opened then. */
export async function takeFee(pay: Payment, orderRealNo: string | undefined, total: Numeric | undefined) {
  if (toCents(total) <= 0 || !orderRealNo) {
    await pay.page.conclude(0, toMyActivities)
    return false
  }
  takeOrder(pay, { sNo: orderRealNo, order_real_no: orderRealNo }, total, '活动参与支付')
  show_pay_way(pay, { payment: PAYMENT_FLAGS })
  return true
}
