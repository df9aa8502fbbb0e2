import type { Order, OrderLine, Review, Shop } from '../records'
import { byId } from '../handlers'
import { afterSaleOf, isOpen } from './afterSales'
import { isKept } from './orders'

export const reviewOf = (shop: Shop, line: OrderLine) => shop.reviews.find(({ lineId }) => lineId === line.id)

/** 1 while a line awaits its review, 2 while one may be added, else 0. */
export function reviewState(shop: Shop, order: Order, line: OrderLine) {
  if (!order.receivedAt || !isKept(line) || isOpen(afterSaleOf(shop, line))) return 0
  const review = reviewOf(shop, line)
  return !review ? 1 : review.addOn ? 0 : 2
}

/** How others see who wrote it. */
export function authorView(shop: Shop, { userId, anonymous }: Review) {
  const author = anonymous ? undefined : byId(shop.users, userId)
  return { user_name: author ? `${author.name.charAt(0)}**` : '匿名', headimgurl: author?.avatar }
}
