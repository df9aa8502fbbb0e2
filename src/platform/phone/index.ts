import { abandonable } from '../abandon'
import { browserPhone } from './browser'
import type { Phone } from './types'

export { isOpenable } from './address'
export * from './types'

export const phone: Phone = { ...browserPhone }

export function usePhone(implementation: Phone) {
  Object.assign(phone, implementation)
  // An open sheet counts as a call that is out, so that another call's expiry cannot free the payment's flag.
  phone.payWithWechat = (order) => abandonable(implementation.payWithWechat(order))
  phone.payWithAlipay = (orderInfo) => abandonable(implementation.payWithAlipay(orderInfo))
}

usePhone(browserPhone)
