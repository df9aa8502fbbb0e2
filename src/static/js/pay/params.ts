import type { ApiEnvelope } from '@/api'
import type { BankAnswer } from '@/api/checkout'
import { globalData } from '@/common/globalData'
import { post } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { toast } from '@/platform/feedback'
import { redirectTo } from '@/platform/pages'
import { phone, PhoneError } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { parseRecord, withQuery } from '@/platform/url'
import { beginDoubt } from './doubts'
import type { Bill, Payment } from './payment'
import type { PayParams } from './sheet'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** From the latest pay parameters, for the next settlement. */
    paymentSkip: string
  }
}

const BANK_ACCEPTED = 10100000

const factsOf = (pay: Payment, order: Bill) => ({
  sNo: pay.host.isActivity ? '' : order.sNo,
  orderRealNo: order.order_real_no,
  description: pay.payTitle,
  total: pay.total,
})

function getPaymentData(pay: Payment, order: Bill): Promise<ApiEnvelope> {
  const facts = factsOf(pay, order)
  if (pay.way === 'icbc-ali') return post('app.pay.icbc', { ...facts, type: 'app_icbc', paymode: '12' })
  if (pay.way === 'alipay') {
    const order_list = JSON.stringify(order)
    return post('app/pay/alipay', { ...facts, type: 'alipay', title: pay.payTitle, order_list }, 'm')
  }
  const { openid } = storage.get('userinfo') || {}
  const type = 'app_wechat'
  return post('app/pay/wxv3', { ...facts, type, payType: type, orderId: order.order_id, code: '', openid })
}

/** What the sheet of the chosen way needs. */
export async function sheetParams(pay: Payment, order: Bill): Promise<PayParams> {
  const { code, message, data } = await getPaymentData(pay, order)
  storage.set('paymentSkip', Object(data).paymentSkip)
  if (code !== 200) return { refusal: message }
  if (pay.way !== 'icbc-ali' || !data || typeof data !== 'object') return { orderInfo: data }

  const bank: Partial<BankAnswer> = data
  if (Number(bank.code) !== BANK_ACCEPTED) return { refusal: bank.data?.returnMsg }
  return { orderInfo: parseRecord<{ tradeNO: string }>(bank.data?.paySign)?.tradeNO }
}

/** WeChat through the bank is paid in the tenant's mini program, and the app learns nothing back. */
export async function handToMiniProgram(pay: Payment, order: Bill) {
  const { sNo, ...facts } = factsOf(pay, order)
  const user = { access_id: sessionToken(), user_id: storage.get('user_id') }
  const path = withQuery('/pages/tabBar/payForApp', { sNo, pay_type: 'icbc-wx', ...facts, ...user })
  try {
    if (!(await phone.hasWechat())) return toast('当前环境不支持微信操作!')
    await phone.launchMiniProgram({ id: globalData.ORIGINID, path, type: 0 })
  } catch (error) {
    if (error instanceof PhoneError) return
    throw error
  }
  pay.payForApp = true
  beginDoubt(pay.host.key?.())
  const { order_id } = order
  await pay.page.conclude(0, () =>
    order_id ? redirectTo('/pagesE/order/order', { order_id }) : redirectTo('/pagesE/my/myActive'),
  )
}
