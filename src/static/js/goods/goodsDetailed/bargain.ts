import type { Numeric } from '@/api'
import { gateOf, LOGIN_AND_RETURN, type GateHost } from '@/common/gate'
import { guard } from '@/common/guard'
import { post } from '@/common/req/request'
import { redirectTo } from '@/platform/pages'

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

  /** Fixed by the first load, so that a reload cannot wind the clock back. */
  bargainEnd: 0,
  day: 0,
  hour: '00',
  mniuate: '00',
  second: '00',
})

export type BargainHost = GateHost & ReturnType<typeof bargainState> & { fastTap: boolean; pro_id: Numeric }

const twoDigits = (count: number) => String(Math.floor(count)).padStart(2, '0')

export function TolvaneSetTimeData(page: BargainHost) {
  page.bargainEnd ||= Date.now() + (Number(page.leftTime) || 0) * 1000
  const tick = () => {
    const left = Math.max(Math.round((page.bargainEnd - Date.now()) / 1000), 0)
    page.day = Math.floor(left / 86400)
    page.hour = twoDigits((left % 86400) / 3600)
    page.mniuate = twoDigits((left % 3600) / 60)
    page.second = twoDigits(left % 60)
    if (!left) page.$page.stop('bargain')
  }
  page.$page.every('bargain', 1000, tick)
  tick()
}

/** From the bargain list's codes to the bargain page's, where 0 starts a new bargain. */
const BARGAIN_PAGE_CODES: Record<string, number> = { 0: 1, 1: 2, 2: 3, 3: -1 }

export function TolvaneToBr(page: BargainHost) {
  return guard(page, async () => {
    const { code, data } = await post('app/login/token')
    if (code !== 200 || Number(data?.login_status) === 0) return gateOf(page)?.handleAfterAuth(page, LOGIN_AND_RETURN)
    if (!page.$page.isTop) return
    const { pro_id: proId, attr_id, order_no, bargain_id } = page
    const brStatus = BARGAIN_PAGE_CODES[String(page.brStatus)] ?? 0
    await redirectTo('/pagesA/bargain/bargainIng', { proId, attr_id, order_no, brStatus, bargain_id })
  })
}
