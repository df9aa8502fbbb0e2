// Ways on from an order, which the lists and the detail share. Those that post belong inside a guard.
import type { Answer, Numeric } from '@/api'
import { unanswered } from '@/common/guard'
import type { Reload } from '@/common/irrevocably'
import { post } from '@/common/req/request'
import { tellAndOpen } from '@/common/tellAndOpen'
import { listOf } from '@/common/values'
import { language } from '@/language'
import { showModal, toast, withLoading } from '@/platform/feedback'
import { navigateTo, redirectTo, type Page } from '@/platform/pages'
import { phone, PhoneError } from '@/platform/phone'
import { actForStore, postMerchant } from './ownStore'

export const ORDER = '/pagesA/myStore/order'
export const DELIVERY = '/pagesA/myStore/shipments'
export const TYPED_CODE = '/pagesA/myStore/QRdraw'

/**
 * The names shift on the way: the page's id is the order number sNo, and its orderId is the
 * order's id.
 */
export const openDelivery = ({ sNo, id }: { sNo?: string; id?: Numeric }) =>
  navigateTo(DELIVERY, { id: sNo, orderId: id })

export async function openParcels(page: Page, sNo = '') {
  const answer = await post('app/order/logistics', { id: sNo, o_source: 1, type: '' }).catch(unanswered)
  if (!answer) return toast(language.MsIndex.LogFailLoadDBSystem, 2000)
  // If the user has left while the request ran, opening a page now would pull him away from where
  // he is.
  if (answer.code !== 200 || !page.isTop) return
  const parcels = listOf(answer.data?.list)
  // Several parcels go to a page that gets only the order number. A single one travels whole in
  // the query, and an empty list sends '{}' there.
  if (parcels.length > 1) await navigateTo('/pagesB/expressage/expressage', { sNo })
  else await navigateTo('/pagesE/expressage/expressage', { list: JSON.stringify(parcels[0] ?? {}), sNo })
}

interface Verifying {
  loading?: string
  reload?: Reload
  /** Before the result takes the page's place. */
  wait?: number
}

/** Verifications without an answer. When such a code is refused, the first try may have been what used it. */
const unsettled = new Set<string>()

const USED_BEFORE = '上次核销时网络异常，订单可能已核销成功，请在订单列表中核对'

export async function verify(
  page: Page,
  code: string,
  ask: () => Promise<Answer<'app/mch/sweep_extraction_code'>>,
  { loading = language.toload.load, reload = () => Promise.resolve(true), wait = 0 }: Verifying = {},
) {
  const answer = await actForStore(page, () => withLoading(loading, ask), reload)
  // Undefined stands for a lost answer. The set belongs to the module, so a code stays remembered
  // when the page is closed and opened again. A later refusal of the same code then brings the
  // hint that it may already have been used.
  if (answer === undefined) unsettled.add(code)
  else if (answer && answer.code !== 200 && unsettled.has(code))
    await showModal({ content: USED_BEFORE, showCancel: false }, page)
  // From here on only a success continues; lost and refused answers leave the page in place.
  if (answer?.code !== 200) return
  const { p_price, sNo, order_id } = answer.data ?? {}
  const open = () => redirectTo('/pagesA/myStore/QRsuccess', { p_price, sNo, order_id })
  await tellAndOpen(page, answer.message, wait, open, 1500)
}

interface Scanning extends Verifying {
  order_id?: Numeric
  shop_id?: Numeric
  upToComma?: boolean
}

export async function scanAndVerify(page: Page, { order_id, shop_id, upToComma, ...verifying }: Scanning = {}) {
  // Cancelling is no error and stays silent, other scanner failures are shown, and anything that
  // is not a PhoneError is thrown on. The first two leave text undefined, which ends the scan
  // below.
  const text = await phone.scanCode().catch((error: unknown) => {
    if (!(error instanceof PhoneError)) throw error
    if (error.reason !== 'cancelled') toast(error.message)
  })
  if (!text) return
  // The s flag lets the cut run across line breaks: 'AB12,3,9' becomes 'AB12'.
  const code = text.replace(/,.*/s, '')
  // The shortened code is what verify remembers in either case; upToComma decides only whether the
  // server gets it or the full text.
  const extraction_code = upToComma ? code : text
  await verify(
    page,
    code,
    () => postMerchant('app/mch/sweep_extraction_code', { order_id, extraction_code }, { shop_id }),
    verifying,
  )
}
