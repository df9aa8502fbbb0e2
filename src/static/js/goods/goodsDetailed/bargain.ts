import type { Numeric } from '@/api'
import { gateOf, LOGIN_AND_RETURN, type GateHost } from '@/common/gate'
import { guard } from '@/common/guard'
import { post } from '@/common/req/request'
import { redirectTo } from '@/platform/pages'
import { bargainPageCode } from '@/static/js/bargain/links'

type QueryValue = string | undefined

export const bargainState = () => ({
  // From the query; `Offer` explains the codes.
  bargain: undefined as QueryValue,
  bargain_id: undefined as QueryValue,
  attr_id: undefined as QueryValue,
  order_no: undefined as QueryValue,
  brStatus: undefined as QueryValue,
  leftTime: undefined as QueryValue,
  isbegin: undefined as QueryValue,
  /** When `leftTime` runs out. */
  until: 0,
})

export type BargainHost = GateHost & ReturnType<typeof bargainState> & { fastTap: boolean; pro_id: Numeric }

export function TolvaneToBr(page: BargainHost) {
  return guard(page, async () => {
    const { code, data } = await post('app/login/token')
    if (code !== 200 || Number(data?.login_status) === 0) return gateOf(page)?.handleAfterAuth(page, LOGIN_AND_RETURN)
    if (!page.$page.isTop) return
    const { pro_id: proId, attr_id, order_no, bargain_id } = page
    const brStatus = bargainPageCode(page.brStatus)
    await redirectTo('/pagesA/bargain/bargainIng', { proId, attr_id, order_no, brStatus, bargain_id })
  })
}
