import type { ApiEnvelope } from '@/api'
import type { OrderLine } from '@/api/orders'
import type { Deadline } from '@/common/countdown'
import { quietly } from '@/common/guard'
import type { Loader } from '@/common/loader'
import { post, postDirect } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { later } from '@/common/util'
import { is, isSet } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { navigateTo, redirectTo, type Page } from '@/platform/pages'
import type { Query } from '@/platform/url'
import { isOrderDoubtful } from '../pay/doubts'
import { closingTime, groupOverText, type ShownOrder } from './detail'
import { PRESALE_DETAIL } from './links'

export interface OrderPage {
  $page: Page
  loader: Loader
  order: ShownOrder
  setCountDown(deadline?: Deadline): void
}

function ask({ order_id = '', group, a_type, status }: Query) {
  const fields = { access_id: sessionToken(), order_id }
  if (!isSet(group)) return postDirect('app/order/order_detailsNew', fields)
  const action = is(status, 1, 2, 5, 7) ? 'order' : is(a_type, 1) ? 'pthd_groupbuy' : 'groupbuy'
  return postDirect(`app/${action}/order_details`, fields, 'm')
}

/** A detail comes by a direct call, which neither tells a refusal nor knows an expired sign-in. */
export function toldIfRefused({ $page, loader }: Pick<OrderPage, '$page' | 'loader'>, answer: ApiEnvelope | undefined) {
  if (!answer || answer.code === 200) return answer
  toast(answer.message)
  // Loaded for a step of the buyer's, it was deleted on another phone, and must not stay with its buttons.
  if ($page.actionsOut) loader.loaded = false
  return answer
}

export async function _axios(page: OrderPage) {
  const answer = await page.loader.run(
    () => ask(page.$page.query),
    (order = {}) => {
      page.order = order
      // Only that page knows its two payments.
      if (order.otype === 'PS') void page.$page.after(0, () => redirectTo(PRESALE_DETAIL, page.$page.query))
      page.setCountDown(closingTime(order))
      void quietly(() => tellGroupOver(page.$page, order))
    },
  )
  return toldIfRefused(page, answer)
}

/** An order that waits to join a failed group can never be paid, so it is cancelled, unless its buyer may have paid. */
async function tellGroupOver(page: Page, order: ShownOrder) {
  const text = groupOverText(order)
  if (!text) return
  await later(700)
  if (page.isTop) toast(text, 2000)
  const { order_id = '' } = page.query
  if (is(order.gstatus?.ptstatus, 3) && !isOrderDoubtful(order_id)) await post('app/order/removeOrder', { order_id })
}

/** Leads to the choice of an after-sale. `rType` lets the buyer apply without pictures. */
export function _after({ id, r_status, comments_type }: OrderLine, groups: number) {
  if (!is(r_status, 0, 1, 2, 5, 12) && !is(comments_type, 1, 2)) return
  const pictures = (groups <= 1 || is(r_status, 1)) && { rType: true }
  const query = { ...pictures, order_details_id: id, order_anking: 1, r_status }
  void navigateTo('/pagesA/returnGoods/returnGoods', query)
}

export function _goods({ otype, p_sNo }: ShownOrder, { p_id, recycle, pluginId }: OrderLine) {
  if (otype === 'MS' || otype === 'IN') return
  if (is(recycle, 1)) return toast(language.order.order.goodHasDel)
  if (otype === 'integral') return void navigateTo('/pagesB/integral/integral_detail', { pro_id: p_sNo ?? 0 })
  const distribution = otype === 'FX' && { isDistribution: true, toback: true, fx_id: pluginId }
  void navigateTo('/pagesE/goods/goodsDetailed', { pro_id: p_id, ...distribution })
}
