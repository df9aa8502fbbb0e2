import type { DateTime, PicturePath } from './values'

export interface Review {
  id: number
  goodsId: number
  skuId: number
  userId: number
  /** The order line that it is about. */
  lineId?: number
  stars: number
  content: string
  pictures: PicturePath[]
  createdAt: DateTime
  /** The store's answer. */
  reply?: string
  anonymous?: boolean
  addOn?: Pick<Review, 'content' | 'pictures' | 'createdAt'>
}
