import type { NoFields, Numeric } from '.'

/** A goods row of the catalogue's lists. Each list fills its own share of the members. */
export interface GoodsCard {
  id: Numeric
  cover_map?: string
  imgurl?: string
  product_title?: string
  name?: string
  subtitle?: string
  vip_yprice?: Numeric
  vip_price?: Numeric
  price?: Numeric
  /** 3: off the shelf. */
  status?: Numeric
  /** The stock. */
  num?: Numeric
  /** 1: the store is open. */
  is_open?: Numeric
  /** The merchant's name. */
  originCus?: string
  merchant_logo?: string
}

export interface GoodsCategory {
  cate_id: Numeric
  cate_name?: string
  children?: GoodsCategory[]
  cimgurl?: string
  ishaveChild?: boolean
}

/** What the keyword list and the enterprise list receive as JSON in their query `obj`. */
export interface SearchQuery {
  keyword: string
  /** The keyword, as the enterprise list reads it. */
  searchKey?: string
  title: string
}

declare module '.' {
  interface Operations {
    'app/search/index': { fields: NoFields; data: GoodsCategory[] }
    'app/search/listdetail': {
      fields: { cid: Numeric; keyword?: string; page: number; query_criteria: ''; shop_id?: Numeric }
      data: { pro: GoodsCard[] }
    }
    'app/index/new_arrival': { fields: { page: number }; data: { list: GoodsCard[] } }
    'app/index/recommend': { fields: { page: number }; data: { list: GoodsCard[] } }
    'app/addFavorites/similar': {
      fields: { pro_id: Numeric; page: number; keyword?: string }
      /** The first `product` holds the keywords of the goods asked about, joined with ",". */
      data: { list: GoodsCard[]; product: { keyword?: string }[]; total: Numeric }
    }
    'app/subtraction/index': {
      nameIn: 'm'
      fields: { id: Numeric; page: number; pagesize: number }
      data: { starttime: string; endtime: string; list: GoodsCard[] }
    }
  }
}
