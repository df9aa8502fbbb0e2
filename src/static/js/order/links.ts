import type { OrderLine, OrderRow } from '@/api/orders'
import { is } from '@/common/values'
import { navigateTo } from '@/platform/pages'

export const PRESALE_DETAIL = '/pagesC/preSale/order'

export const openOrder = ({ id, otype, status }: OrderRow) =>
  navigateTo(otype === 'PS' ? PRESALE_DETAIL : '/pagesE/order/order', {
    order_id: id,
    ...(is(status, 0) && { showPay: true }),
  })

/** The first review of a line that awaits one, else the added review. */
export const comment = ({ id, comments_type }: Partial<OrderLine>) =>
  navigateTo('/pagesE/evaluate/evaluating', {
    order_details_id: id,
    ...(!is(comments_type, 1) && { add: true }),
    num: 'all',
  })
