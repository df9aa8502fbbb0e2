import type { PaymentFlags } from '@/api/checkout'

export type PayChoiceKey = 'balance' | 'wxPay' | 'alipay' | 'icbc-wx' | 'icbc-ali'

/** In the order of the rows. No flag opens the two ways through the bank. */
const FLAGS = [
  ['balance', 'wallet_pay'],
  ['wxPay', 'app_wechat'],
  ['alipay', 'alipay'],
] as const

/** The ways that the server's flags allow, with those that were open before: a row never closes again. */
export const offeredWays = (payment: PaymentFlags | undefined, before: PayChoiceKey[] = []): PayChoiceKey[] =>
  FLAGS.filter(([way, flag]) => before.includes(way) || parseInt(String(payment?.[flag]))).map(([way]) => way)

/** How an order names the way that it is going to be paid. */
export const payTypeOf = (way: PayChoiceKey) => (way === 'wxPay' ? 'app_wechat' : way === 'alipay' ? 'alipay' : '')
