import type { Fields } from '@/api'
import type { PurchaseLimitRow } from '@/api/shell'
import { assign } from '@/common/values'
import type { Page } from '@/platform/pages'
import { post } from './req/request'

const OVER_LIMIT = 50942

/** What a page spreads into its data, and hands to `numLimit`. */
export const limitState = () => ({ limitList: [] as PurchaseLimitRow[], showNumLimitDialog: false })

export type LimitState = ReturnType<typeof limitState>

/** Whether the purchase may go on. One that is over a limit opens the page's dialog. */
export async function withinLimits(page: LimitState & { $page: Page }, purchase: Fields<'app.order.checkGoodsLimit'>) {
  const { code, data } = await post('app.order.checkGoodsLimit', purchase)
  if (code === OVER_LIMIT && page.$page.isTop) assign(page, { limitList: data ?? [], showNumLimitDialog: true })
  return code === 200
}
