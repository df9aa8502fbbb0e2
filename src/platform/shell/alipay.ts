import { registerPlugin } from '@capacitor/core'
import { attempt, endIn, failure, inOtherApp } from './plugin'

/** The native side needs Alipay's own kit and is the tenant's to add: see the README. */
interface AlipayPlugin {
  /** Resolves with the kit's result, whatever it says. */
  pay(options: { orderInfo: string }): Promise<{ resultStatus: string | number }>
}

const Alipay = registerPlugin<AlipayPlugin>('Alipay')

const PAID = '9000'
const CANCELLED = '6001'

export async function payWithAlipay(orderInfo: string) {
  const result = await attempt(() => inOtherApp(() => Alipay.pay({ orderInfo }), endIn('failed')))
  const status = String(result?.resultStatus)
  if (status !== PAID) throw failure(status === CANCELLED ? 'cancelled' : 'failed', status)
}
