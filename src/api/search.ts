import type { Numeric } from '.'
import type { GoodsCard } from './catalogue'
import type { StoreSummary } from './stores'

/** Empty: the server's own order. */
export type SortKey = '' | 'volume' | 'price' | 'comment_num'
export type SortDirection = 'asc' | 'desc'

export interface BrandOption {
  brand_id: Numeric
  brand_name?: string
}

/** An empty member does not filter. */
export interface SearchFilter {
  brand_id: Numeric
  min_price: string
  max_price: string
}

export interface SearchStoreRow extends StoreSummary {
  id: Numeric
  follow?: Numeric
}

/** Goods or a store, as the request's `type` says. */
export type SearchRow = GoodsCard & SearchStoreRow

declare module '.' {
  interface Operations {
    'app/search/search': {
      fields: {
        /** The page. */
        num: number
        /** 0 all goods, 1 hot-selling goods, 2 stores. */
        type: number
        keyword: string
        sort_criteria: SortKey
        sort?: SortDirection
        query_criteria: SearchFilter
      }
      data: { list: SearchRow[]; brand_class_list: BrandOption[] }
    }
  }
}
