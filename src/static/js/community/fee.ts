import type { Numeric } from '@/api'
import type { ActivityRecord } from '@/api/meetings'
import { formatMoney, toCents } from '@/common/money'
import { post, postDirect } from '@/common/req/request'
import { is } from '@/common/values'
import { liesBelow } from '@/common/backRouting'
import { toast } from '@/platform/feedback'
import { navigateBack, navigateTo } from '@/platform/pages'
import type { Query } from '@/platform/url'
import { succeeded, token } from './access'
import type { OrderState, Standing } from '@/static/js/pay/orderState'
import { show_pay_way, takeOrder, type Payment, type PayHost } from '@/static/js/pay/payment'

const PAYMENT_FLAGS = { app_wechat: 1, alipay: 1 }

const MY_ACTIVITIES = '/pagesE/my/myActive'

export const toMyActivities = () => (liesBelow(MY_ACTIVITIES) ? navigateBack() : navigateTo(MY_ACTIVITIES))

/** Pays a registration's fee. However it ends, My activities shows what the server holds. */
export const feeHost = (pay: Payment, { id = '' }: Query): PayHost => ({
  isActivity: true,
  ready: () => isStillDue(pay, id),
  key: () => `activity:${id}`,
  verify: () => feeStanding(id),
  paySuccess: toMyActivities,
  payFail: toMyActivities,
  unconfirmed: toMyActivities,
})

/** For a page that doesn't show the registration, and would seem to have ended with it. */
export const tellUnpaid = (reason = '') => toast(`${reason} 报名未支付，可在“我的活动”中支付`.trim(), 3000)

const PRICE_CHANGED = '参加费用已变化，请重新确认'

/** Where the server does not say, it decides by the payment itself. */
const HINDRANCES: Partial<Record<OrderState, string>> = { paid: '该报名已支付', closed: '该报名已取消' }

const STATES: Partial<Record<string, OrderState>> = {
  0: 'unpaid',
  1: 'paid',
  2: 'paid',
  3: 'paid',
  4: 'closed',
  '-1': 'closed',
}

export const askRegistration = (activityId: Numeric) =>
  postDirect('app.regist.activity.myActivityRegist', { activityId, ...token() })

/** Nothing when the server does not say. */
export async function ownRegistration(activityId: Numeric) {
  const { code, data } = await askRegistration(activityId)
  return code === 200 ? data?.activityPersionModel || {} : undefined
}

/** Whether a registration awaits its fee or its review, or has passed. */
export async function isRegistered(activityId: Numeric) {
  const own = await ownRegistration(activityId)
  return own && is(own.isChecked, 0, 1, 2)
}

async function feeStanding(activityId: Numeric): Promise<Standing> {
  const { isChecked, price } = (await ownRegistration(activityId)) ?? {}
  return { state: STATES[String(isChecked)] ?? 'unknown', z_price: price }
}

/** A dialog may stand open while the registration is cancelled or its price changes. */
async function isStillDue(pay: Payment, activityId: Numeric) {
  const { state, z_price } = await feeStanding(activityId)
  const changed = state === 'unpaid' && z_price != null && toCents(z_price) !== toCents(pay.total)
  const hindrance = changed ? PRICE_CHANGED : HINDRANCES[state]
  if (hindrance) toast(hindrance)
  return !hindrance
}

/**
 * Hands a fee to the engine, and tells where it is another than the activity's page shows. False when there is nothing
 * to pay; My activities has been opened then.
 */
export async function takeFee(
  pay: Payment,
  orderRealNo: string | undefined,
  total: Numeric | undefined,
  activity: Partial<ActivityRecord>,
) {
  if (toCents(total) <= 0 || !orderRealNo) {
    await pay.page.conclude(0, toMyActivities)
    return false
  }
  takeOrder(pay, { sNo: orderRealNo, order_real_no: orderRealNo }, total, '活动参与支付')
  show_pay_way(pay, { payment: PAYMENT_FLAGS })
  if (toCents(total) !== toCents(activity.price)) {
    toast(PRICE_CHANGED)
    activity.price = formatMoney(total)
  }
  return true
}

/** `takeFee` for a registration whose fee has no number yet. */
export async function prepareFee(pay: Payment, registId: Numeric, activity: Partial<ActivityRecord>) {
  const answer = await post('app.regist.activity.preparePay', { registId })
  if (!succeeded(answer)) return false
  const { orderRealNo, total } = answer.data ?? {}
  return takeFee(pay, orderRealNo, total, activity)
}
