import type { Fields } from '@/api'
import { getDirect, postDirect } from '@/common/req/request'
import { toast } from '@/platform/feedback'
import { TransportError } from '@/platform/http'
import { Interrupted } from '@/platform/interrupted'
import type { Page } from '@/platform/pages'
import { phone, PhoneError, type WechatOrder } from '@/platform/phone'
import { parseRecord } from '@/platform/url'
import type { PayChoiceKey } from './methods'

export type Provider = 'wxpay' | 'alipay'

/** After "cancelled" and "failed" nothing was paid. After "unknown" only the server knows. */
export type SheetOutcome = 'paid' | 'cancelled' | 'failed' | 'unknown'

export type PayParams = { orderInfo: unknown } | { refusal: string | undefined }

export const UNCONFIRMED_PAYMENT = '支付结果确认中，请稍后查看'

/** The server's name for a provider. */
export const PAY_TYPES = { wxpay: 'app_wechat', alipay: 'alipay' } as const

/** Whose sheet a way of paying opens. */
export const providerOf = (way: PayChoiceKey | undefined): Provider =>
  way === 'alipay' || way === 'icbc-ali' ? 'alipay' : 'wxpay'

/** Opens a payment sheet. Over another page than the one that asked it opens none, and the action ends without a word. */
export async function openSheet(page: Page, provider: Provider, orderInfo: unknown): Promise<SheetOutcome> {
  if (!page.isTop) throw new Interrupted()
  const order = provider === 'wxpay' && typeof orderInfo === 'string' ? parseRecord(orderInfo) : orderInfo
  if (!order) return 'failed'
  try {
    await (provider === 'wxpay' ? phone.payWithWechat(order as WechatOrder) : phone.payWithAlipay(String(order)))
    return 'paid'
  } catch (error) {
    if (!(error instanceof PhoneError) || error.reason === 'failed') return 'unknown'
    if (error.reason === 'cancelled') return 'cancelled'
    toast(error.message)
    return 'failed'
  }
}

/**
 * Asks what a sheet needs, for a payment without a checkout. A direct call: exactly these fields, and no toast.
 * To some callers the server answers with the bare order information; for the others (`enveloped`) such a body is no answer.
 */
export async function askPayParams(
  fields: Fields<'app/pay/'> & { access_id?: string },
  method: 'GET' | 'POST' = 'GET',
  { enveloped = false } = {},
): Promise<PayParams> {
  const answer = await (method === 'GET' ? getDirect : postDirect)('app/pay/', fields)
  if (answer.code == null && enveloped) throw new TransportError('request:fail no envelope')
  if (answer.code == null) return { orderInfo: answer }
  return answer.code === 200 ? { orderInfo: answer.data } : { refusal: answer.message || answer.msg }
}
