import type { Sparse } from '@/api'
import type { DepositOffer } from '@/api/myStore'
import { isSet } from '@/common/values'
import type { OrderState } from '@/static/js/pay/orderState'
import { setTotal, show_pay_way, type Payment } from '@/static/js/pay/payment'
import { askOwnStore } from './ownStore'

/** After a payment without a result, only the store itself can tell. */
export async function depositState(): Promise<OrderState> {
  const { code, data } = await askOwnStore()
  if (code !== 200 || !data?.mch_data) return 'unknown'
  return isSet(data.mch_data.isPromisePay) ? 'paid' : 'unpaid'
}

/** The balance is chosen at first, where it is offered; a later load keeps the merchant's choice. */
export function takeOffer(pay: Payment, offer: Sparse<DepositOffer> = {}) {
  const first = !pay.offered.length
  const { app_wechat, alipay, wallet_pay } = offer.payment ?? {}
  setTotal(pay, offer.promisePrice)
  show_pay_way(pay, {
    payment: { app_wechat, alipay, wallet_pay },
    user_money: offer.userMoney,
    password_status: offer.isSetPayment,
  })
  if (first) pay.way = (['balance', 'wxPay', 'alipay'] as const).find((way) => pay.offered.includes(way)) ?? pay.way
}
