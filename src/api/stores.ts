import type { Numeric } from '.'
import type { GoodsCard } from './catalogue'

export interface StoreSummary {
  logo?: string
  name?: string
  /** 1 open, 2 closed. */
  is_open?: Numeric
  quantity_on_sale?: Numeric
  quantity_sold?: Numeric
}

export interface RecommendedStore extends StoreSummary {
  shop_id: Numeric
  collection_num?: Numeric
}

/** 1 recommended goods, 2 ordinary goods, 3 categories, 4 presale goods. */
export type StoreTab = 1 | 2 | 3 | 4

export interface StoreCategoryRow {
  cid: Numeric
  pname?: string
}

export type StoreRow = GoodsCard | StoreCategoryRow

export interface StoreBanner {
  image?: string
  url?: string
  /** "navigate" or "switchTab" */
  type?: string
}

export interface StoreHomepage extends Omit<StoreSummary, 'logo' | 'name'> {
  /** The first page of the tab that was asked for. */
  list: StoreRow[]
  shop_name: string
  shop_logo: string
  collection_num: Numeric
  /** 0: this user does not follow the store. */
  collection_status: Numeric
  banner: StoreBanner[]
  /** The pickup stores. The members below describe one of them. */
  shop_list: unknown[]
  /** In metres. */
  distance: Numeric
  sheng: string
  shi: string
  xian: string
  address: string
}

/** Both are empty until the buyer has chosen a region. */
type Position = { longitude: Numeric; latitude: Numeric }

declare module '.' {
  interface Operations {
    'app/index/recommend_stores': { fields: Position & { page: number }; data: { list: RecommendedStore[] } }
    'app/mch/store_homepage': {
      nameIn: 'm'
      fields: Position & { shop_id: Numeric; shop_list_id: Numeric; type: StoreTab }
      data: StoreHomepage
    }
    'app/mch/store_homepage_load': {
      nameIn: 'm'
      fields: { pagesize: number; page: number; shop_id: Numeric; type: StoreTab }
      data: { list: StoreRow[] }
    }
    /** Follows the store, or ends following it. */
    'app/mch/collection_shop': { nameIn: 'm'; fields: { shop_id: Numeric }; data: undefined }
  }
}
