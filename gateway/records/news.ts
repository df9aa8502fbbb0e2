import type { DateTime, PicturePath } from './values'

export interface NewsChannel {
  id: number
  /** 0 at the top level. */
  parentId: number
  name: string
  banners: PicturePath[]
}

export interface NewsArticle {
  id: number
  channelId: number
  title: string
  /** One or three. */
  pictures: PicturePath[]
  summary: string
  /** HTML */
  content: string
  views: number
  recommended: boolean
  publishedAt: DateTime
}
