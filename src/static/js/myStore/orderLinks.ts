// Ways on from an order, which the lists and the detail share. Those that post belong inside a guard.
import type { Answer, Numeric } from '@/api'
import { unanswered } from '@/common/guard'
import type { Reload } from '@/common/irrevocably'
import { post } from '@/common/req/request'
import { language } from '@/language'
import { toast, withLoading } from '@/platform/feedback'
import { navigateTo, redirectTo, type Page } from '@/platform/pages'
import { phone, PhoneError } from '@/platform/phone'
import { actForStore, postMerchant } from './ownStore'

export const ORDER = '/pagesA/myStore/order'
export const DELIVERY = '/pagesA/myStore/shipments'
export const TYPED_CODE = '/pagesA/myStore/QRdraw'

export const openDelivery = ({ sNo, id }: { sNo?: string; id?: Numeric }) =>
  navigateTo(DELIVERY, { id: sNo, orderId: id })

export async function openParcels(page: Page, sNo = '') {
  const answer = await post('app/order/logistics', { id: sNo, o_source: 1, type: '' }).catch(unanswered)
  if (!answer) return toast(language.MsIndex.LogFailLoadDBSystem, 2000)
  if (answer.code !== 200 || !page.isTop) return
  const parcels = answer.data?.list ?? []
  if (parcels.length > 1) await navigateTo('/pagesB/expressage/expressage', { sNo })
  else await navigateTo('/pagesE/expressage/expressage', { list: JSON.stringify(parcels[0] ?? {}), sNo })
}

interface Verifying {
  loading?: string
  reload?: Reload
  /** Before the result takes the page's place. */
  wait?: number
}

export async function verify(
  page: Page,
  ask: () => Promise<Answer<'app/mch/sweep_extraction_code'>>,
  { loading = language.toload.load, reload = () => Promise.resolve(true), wait = 0 }: Verifying = {},
) {
  const answer = await actForStore(page, () => withLoading(loading, ask), reload)
  if (answer?.code !== 200) return
  toast(answer.message)
  const { p_price, sNo, order_id } = answer.data ?? {}
  await page.conclude(wait, () => redirectTo('/pagesA/myStore/QRsuccess', { p_price, sNo, order_id }))
}

interface Scanning extends Verifying {
  order_id?: Numeric
  shop_id?: Numeric
  upToComma?: boolean
}

export async function scanAndVerify(page: Page, { order_id, shop_id, upToComma, ...verifying }: Scanning = {}) {
  const text = await phone.scanCode().catch((error: unknown) => {
    if (!(error instanceof PhoneError)) throw error
    if (error.reason !== 'cancelled') toast(error.message)
  })
  if (!text) return
  const extraction_code = upToComma ? text.replace(/,.*/s, '') : text
  await verify(
    page,
    () => postMerchant('app/mch/sweep_extraction_code', { order_id, extraction_code }, { shop_id }),
    verifying,
  )
}
