import type { Numeric, SeriesFields } from '.'

export interface ProductReview {
  id: Numeric
  /** Null when the review has no user. */
  user_name?: string | null
  headimgurl?: string | null
  anonymous?: Numeric
  /** The stars. */
  CommentType?: Numeric
  add_time?: string | null
  attribute_str?: string
  content?: string
  images?: { url?: string }[] | null
  replyAdmin?: string | null
  /** The add-on review. The text "undefined" stands for none. */
  review?: string | null
  review_time?: string | null
  review_images?: { url?: string }[] | null
}

export type ReviewCounts = Record<`comments_${'total' | 'hao' | 'zhong' | 'cha' | 'image'}`, Numeric>

/** An order line that awaits a review. */
export interface ReviewLine {
  id: Numeric
  commodityId?: Numeric
  /** The SKU. */
  sid?: Numeric
  size?: string
  commodityIcon?: string
  product_title?: string
}

export interface ReviewSubmission {
  comment: string
  /** The stars; 0 in an add-on review. */
  start: number
  anonymous: 0 | 1
  /** The line that opened the page. `goodsId` and `attributeId` name the one that is reviewed. */
  order_details_id: string
  goodsId: Numeric
  attributeId: Numeric
  /** "all" lines of the order, or "one". */
  num?: string
}

interface ReviewQuery {
  pid: Numeric
  /** 0 all, 1 good, 2 medium, 3 bad, 4 with pictures */
  type: number
  page: number
  bargain?: true
}

declare module '.' {
  interface Operations {
    'app/product/getcomment': { fields: ReviewQuery; data: ReviewCounts & { data: ProductReview[] } }
    /** Its `page` is the number of pages that are already shown. */
    'app/product/load_getcomment': { fields: ReviewQuery; data: ProductReview[] }
    'app/product/comment': {
      fields: { order_details_id: string; num: string; /** For an add-on review. */ type?: 1 }
      data: { commentList: ReviewLine[] }
    }
    'app/product/add_comment': { fields: ReviewSubmission; data: { cid: Numeric } }
    'app/product/img_comment': { fields: { cid: Numeric } & SeriesFields; data: unknown }
    'app/product/t_comment': { fields: ReviewSubmission & SeriesFields & { type?: '1' }; data: unknown }
  }
}
