import type { Numeric } from '.'

/** One SKU of a product: the four fixed keys, and one more for each attribute, with this SKU's value. */
export interface SkuRow {
  SkuID: Numeric
  Price: Numeric
  Pic: string
  Stock: Numeric
  [attribute: string]: Numeric
}

export interface AttributeGroup {
  attrName: string
  /** The texts of its values. */
  all: string[]
}

export interface ProductInfo {
  name?: string
  price?: Numeric
  vip_price?: Numeric
  vip_yprice?: Numeric
  /** The stock. */
  num?: Numeric
  photo_x?: string
  img_arr?: string[]
  /** 2 on sale, 3 off the shelf. */
  status?: Numeric
  /** 1: deleted. */
  recycle?: Numeric
  is_distribution?: Numeric
  /** 1: this user may buy it. */
  canbuy?: Numeric
  /** Whom the share links name as referrer. */
  user_id?: string
  /** HTML */
  content?: string
  /** The end of a flash sale. */
  remainingTime?: Numeric
  /** 2: cross-border goods. */
  proType?: Numeric
  /** Set when the price includes the tax. */
  selfTax?: Numeric | boolean
  /** In percent. */
  crossTaxRate?: Numeric
}

export interface ProductStore {
  shop_id?: Numeric
  shop_name?: string
  shop_logo?: string
  /** 2: closed. */
  is_open?: Numeric
  /** The enterprise behind the store. */
  originCusId?: Numeric
  quantity_on_sale?: Numeric
  quantity_sold?: Numeric
  collection_num?: Numeric
}

export interface ProductComment {
  /** Not 0: the name and the picture are not to be shown. */
  anonymous?: Numeric
  user_name?: string
  headimgurl?: string
  add_time?: string
  content?: string
}

export interface ProductDetail {
  pro: ProductInfo
  shop_list: ProductStore
  attribute_list: SkuRow[]
  attrList: AttributeGroup[]
  /** The product's price as a text. */
  qj_price: Numeric
  /** Set when the product is a favourite of the user. */
  type: Numeric | boolean
  collection_id: Numeric
  comments: ProductComment[]
  commentsTotal: Numeric
  commodity_type: Numeric
  /** The activity code: 1 ordinary, 5 anyone may buy, 6 cannot go into the cart. */
  active: Numeric
  is_grade: Numeric
  /** Set when there are coupons to claim. */
  coupon_status: Numeric | boolean
  coupon_str: string[]
  login_status: Numeric
  access_id: string
  /** The video. */
  mediaPath?: string
  mediaCoverImg?: string
  /** Of a bargain: its price, how many people have completed it, and the price before. */
  cs_price?: Numeric
  cs_num?: Numeric
  cs_yprice?: Numeric
}

export interface ProductRequest {
  pro_id: Numeric
  /** Bargain, store flash sale, platform flash sale, distribution, points. */
  type?: 'KJ' | 'MS' | 'PM' | 'FX' | 'IN'
  /** The id of the flash-sale, distribution or points goods. */
  id?: Numeric
  attr_id?: Numeric
  bargain_id?: Numeric
  navType?: Numeric
  integralNum?: Numeric
}

/** The JSON text of `[{ pid }, { cid }, { num }]`, followed by `{ sec_id }` or `{}` except for points goods. */
export type DirectBuyProduct = string

export interface PosterRequest {
  proId: Numeric
  href?: string
  /** `href` without the web base. */
  path?: string
  /** 2: points goods. */
  share_type?: 2
  /** An auction, with `bindding_id`, or distribution goods, with `fx_id`, or a store's or the platform's group. */
  type?: 'JP' | 'fx' | 'pt_end' | 'pp_end'
  sNo?: string
  activity_no?: Numeric
  friend?: true
  /** Of a bargain. */
  order_no?: string
  store_type?: 0
  bindding_id?: Numeric
  fx_id?: Numeric
}

interface Poster {
  /** A whole address or a path: read it with `posterAddress`. */
  imgUrl: string
}

declare module '.' {
  interface Operations {
    'app/product/index': { fields: ProductRequest; data: ProductDetail }
    'app/product/immediately_cart': { fields: { product: DirectBuyProduct }; data: unknown }
    /** `type` 2: points goods. */
    'app/addFavorites/index': { fields: { pro_id: Numeric; type?: 2 }; data: { collection_id: Numeric } }
    'app/getcode/share': { fields: PosterRequest; data: Poster; nameIn: 'm' }
    'app/getcode/share_shop': { fields: { shop_id: Numeric }; data: Poster; nameIn: 'm' }
  }
}
