import type { Numeric } from '.'
import type { GoodsCard } from './catalogue'
import type { SkuRow } from './goods'
import type { PurchaseLimitRow } from './shell'

export interface CartRow {
  /** The line's id. */
  id: Numeric
  /** The product's id. */
  pid: Numeric
  pro_name?: string
  imgurl?: string
  price?: Numeric
  /** The quantity; a text while it is being typed. */
  num: Numeric
  /** The stock of the line's SKU. */
  stock: Numeric
  /** The id of the line's SKU. */
  attribute_id: Numeric
  /** Empty for a product without attributes. */
  attrList?: unknown[]
  /** The product's attribute values; the selected ones are the line's. */
  skuBeanList?: { name: string; selected: boolean }[]
  mch_id?: Numeric
}

export interface CartStoreGroup {
  mch_id: Numeric
  name?: string
  logo?: string
  list?: CartRow[]
}

interface CartExtras {
  /** One page of recommended goods. */
  list: GoodsCard[]
  mch_list: { id: Numeric; name: string }[]
  /** 0: a visitor. */
  login_status: Numeric
  grade: Numeric
}

/** Line ids, as a list or joined by ",". */
type LineIds = Numeric[] | string

declare module '.' {
  interface Operations {
    'app/product/add_cart': {
      fields: { pro_id: Numeric; attribute_id: Numeric; num: number; type: 'addcart'; cart_id?: LineIds }
      data: { cart_id: Numeric; access_id: string }
    }
    'app/cart/index': { fields: { cart_id: LineIds; page: number }; data: CartExtras & { data: CartRow[] } }
    'app/cart/indexNew': {
      fields: { cart_id: LineIds; page: number; pro_type: number }
      /** `data` can be bought, `data0` no longer. */
      data: CartExtras & { data: CartStoreGroup[]; data0: CartStoreGroup[]; isGrade: boolean }
    }
    'app/cart/up_cart': { fields: { goods: { num: Numeric; cart_id: number }[] }; data: unknown }
    'app/cart/delcart': { fields: { cart_id: LineIds }; data: unknown }
    'app/cart/dj_attribute': {
      /** Both are the line's id. */
      fields: { pro_id: Numeric; cart_id: Numeric }
      data: { attrList?: unknown[]; attribute_list?: SkuRow[] }[]
    }
    'app/cart/modify_attribute': { fields: { cart_id: Numeric; attribute_id: Numeric }; data: unknown }
    'app.order.checkGoodsLimit': {
      /** Either `product`, the text of a direct purchase, or the other two. */
      fields: { product?: string; productType?: 'GM'; cart_id?: LineIds }
      /** Comes with code 50942, which says that a limit is passed. */
      data: PurchaseLimitRow[]
    }
  }
}
