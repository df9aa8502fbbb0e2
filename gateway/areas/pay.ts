/*
 * Starts payments for the supported methods and takes the notices that report them paid. The sheet
 * operations announce a payment and answer with its id or a WeChat order built from it; the notice
 * handler later passes the payment's id to the rules. Paying from the wallet needs no notice and
 * is finished within its own request.
 */
import type { Documents } from '.'
import { ok, refuse, signedIn, type Area, type Reply } from '../handlers'
import { announcePayment, checkPaymentPassword, payFromWallet, receiveNotice, wechatOrder } from '../rules/payments'

const BANK_ACCEPTED = 10100000

export const pay = {
  'app/pay/wxv3': (fields, context) => ok(wechatOrder(context.shop, announcePayment('app_wechat', fields, context))),

  'app/pay/alipay': (fields, context) => ok(announcePayment('alipay', fields, context).id),

  'app/pay/': (fields, context) => {
    const { type } = fields
    if (type !== 'app_wechat' && type !== 'alipay') refuse('支付方式不存在')
    const payment = announcePayment(type, fields, context)
    // Alipay gets the bare payment id, WeChat an order made from the payment. The payable then
    // decides whether that goes out bare or inside the usual envelope.
    const information = type === 'alipay' ? payment.id : wechatOrder(context.shop, payment)
    // The table of operations has no type for a body that is no envelope.
    return payment.payable().withoutEnvelope ? (information as unknown as Reply<never>) : ok(information)
  },

  'app.pay.icbc': (fields, context) => {
    // '01' means WeChat; any other value, or none, is taken as Alipay.
    const { id } = announcePayment(fields.paymode === '01' ? 'app_wechat' : 'alipay', fields, context)
    return ok({ code: BANK_ACCEPTED, data: { paySign: JSON.stringify({ tradeNO: id }) } })
  },

  'app/user/payment_password': ({ password }, context) => {
    checkPaymentPassword(context.shop, signedIn(context), password)
    return ok({ enterless: true })
  },

  'app/pay/wallet_pay': (fields, context) => {
    payFromWallet(fields, context)
    return ok(undefined, '支付成功')
  },
} satisfies Area

/** The browser's stand-in for the payment sheets reports here, as a provider would. */
export const paymentNotices: Documents = {
  '/gw/pay/notice': ({ payment }, { shop }) => {
    receiveNotice(shop, payment)
    return ok()
  },
}
