import { expect, it, onTestFinished } from 'vitest'
import { feedback } from '../feedback'
import { fetchTransport, useTransport } from '../http'
import { browserPhone } from './browser'

it.each([
  ['支付成功', { confirm: true, content: '' }, 'paid', ['P1']],
  ['取消支付', { confirm: false, content: '' }, 'cancelled', []],
  ['已付款，无结果', { confirm: true, content: '已付款，无结果' }, 'failed', ['P1']],
  ['未付款，无结果', { confirm: true, content: '未付款，无结果' }, 'failed', []],
])('the payment dialog on %s, although its notice is lost', async (_, answer, outcome, notified) => {
  const notices: unknown[] = []
  // `push` notes the payment before the request fails; the new length merely serves as the reason.
  useTransport(({ url }) => Promise.reject(notices.push(new URL(url).searchParams.get('payment'))))
  onTestFinished(() => useTransport(fetchTransport))

  const payment = browserPhone.payWithAlipay('P1').then(
    () => 'paid',
    ({ reason }) => reason,
  )
  // The dialog is already open, since the call above runs up to it without a pause.
  feedback.modals[0]!.finish(answer)
  expect([await payment, notices]).toEqual([outcome, notified])
})
