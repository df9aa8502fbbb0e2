/*
 * Types the work of a merchant on products: filling in and saving a product form, looking up
 * categories, brands and attributes, changing shelf state and stock, and picking goods into the
 * store. It holds declarations only, so nothing here converts or checks a value at run time. All
 * operations but the two attribute lookups go through `Merchant`, which sends the name in `m` and
 * adds `shop_id` to the fields. Editing is asymmetric: `ProductEditData` arrives as lists and
 * objects, while `ProductSubmission` goes back largely as JSON or joined text, so a form must
 * convert between them.
 */
import type { NoFields, Numeric } from '.'
import type { Merchant } from './myStore'
import type { FilterBrand, FilterCategory } from './storePromotions'

/** A display tag, an activity or a display position. */
export interface Mark {
  name: string
  value?: Numeric
  status?: boolean
}

export interface Named {
  id: Numeric
  name: string
}

export type TemplateName = Named & { is_default?: Numeric }

export interface CategoryEntry {
  cid: Numeric
  pname: string
  status?: boolean
}

export interface AttrGroup {
  attr_group_name: string
  attr_list: { attr_name: string }[]
}

export interface SkuFigures {
  /** cost price */
  cbj: Numeric
  /** list price */
  yj: Numeric
  /** selling price */
  sj: Numeric
  /** stock */
  kucun: Numeric
}

export interface SkuTableRow extends SkuFigures {
  img: string
  attr_list: { attr_id: Numeric; attr_name: string; attr_group_name: string }[]
}

/**
 * `Object.values` turns either shape of `freight_list` into a list; calling array methods on it
 * directly fails for the record.
 */
export interface ProductUploadOptions {
  /** A list, or a record by position. */
  freight_list: TemplateName[] | Record<string, TemplateName>
  distributors?: Named[]
  show_adr: Mark[]
  unit: string[]
  s_type: Mark[]
  plugin_list: { active?: Mark[] }
}

export interface ProductFacts {
  product_title: string
  subtitle: string
  keyword: string
  weight: Numeric
  scan: string
  volume: Numeric
  is_hexiao: Numeric
  hxaddress: string
}

export interface ProductEditData extends ProductUploadOptions {
  status: Numeric
  /**
   * May be a single entry, so wrap it in a list before iterating.
   */
  product_class_list1: CategoryEntry[] | CategoryEntry
  /**
   * The empty string takes the place of the object, as in `freight_list1`; test for it before
   * reading an id.
   */
  brand_class_list1: FilterBrand | ''
  list: Partial<ProductFacts> & { brand_list?: FilterBrand[] }
  brand_list: FilterBrand[]
  imgurls: string[]
  cover_map: string
  attr: AttrGroup[]
  attrList: SkuTableRow[]
  freight_list1: Named | ''
  distributors1?: Named
  content: string
  type_status: Numeric
  /**
   * Any figure may be absent, yet `ProductSubmission` sends them as one string, so an undefined
   * value must not be joined into it.
   */
  initial: Partial<SkuFigures & { unit: string; stockWarn: Numeric; volume: Numeric }>
}

export interface ProductSubmission extends ProductFacts {
  p_id?: Numeric
  /** "yes" submits for review, "no" only saves. */
  type: 'yes' | 'no'
  cid: Numeric
  brand_id: Numeric
  freight_id: Numeric
  distributor_id: Numeric
  cover_map: string
  /** "cbj=10,yj=20,sj=15,kucun=100,unit=盒,stockWarn=5" */
  initial: string
  content: string
  /** These three are JSON text. */
  imgurls: string
  attr: string
  attrList: string
  /** These three are joined by ",". */
  s_type: string
  active: string
  show_adr: string
}

export interface CategoryLevel {
  /** Only the first of `class_list` counts; without one there is no deeper level. */
  list: { class_list?: CategoryEntry[][]; brand_list?: FilterBrand[] }
}

export interface AttrName {
  id: Numeric
  text: string
  status: boolean
}

export interface AttrValue {
  /**
   * Optional, so an id alone can't serve as the key of a value.
   */
  id?: Numeric
  value: string
  status: boolean
  /** Added by hand. */
  isAdd?: boolean
}

export interface PickableProduct {
  id: Numeric
  imgurl?: string
  product_title?: string
  price?: Numeric
  num?: Numeric
}

export interface MerchantProduct extends PickableProduct {
  stockWarn?: Numeric
  volume?: Numeric
  /** 1 awaiting shelving, 2 on the shelf, 3 taken off */
  status?: Numeric
}

/**
 * All fields are optional because the cells of one row differ: in `[{ value: 'red', stock: 5 }, {
 * value: 'XL' }]` the stock of the whole row is 5, and the second cell has none.
 */
export interface StockCell {
  value?: string
  stock?: Numeric
  stockWarn?: Numeric
  addStockNum?: Numeric
  cid?: Numeric
}

/** With several attributes a list, whose first cell carries the figures. */
export type StockRow = StockCell | StockCell[]

/**
 * No field is optional: a criterion that is not in use still has to be sent with some value.
 */
export interface PickFilter {
  product_class_id: Numeric
  product_class_id1: Numeric
  brand_id: Numeric
  proName: string
}

/**
 * Written out instead of using `Merchant`, whose fields would demand a `shop_id`.
 */
interface Lookup<Data> {
  nameIn: 'm'
  fields: { attribute_str: string; attr_arr?: string }
  data: Data
}

type OfProduct = { p_id: Numeric }

/**
 * Merges these entries into the shared `Operations` interface; repeating a name there with a
 * different type is a compile error.
 */
declare module '.' {
  interface Operations {
    'app/mch/upload_merchandise_page': Merchant<NoFields, ProductUploadOptions>
    'app/mch/modify': Merchant<OfProduct, ProductEditData>
    'app/mch/see': Merchant<OfProduct, ProductEditData>
    'app/mch/upload_merchandise': Merchant<ProductSubmission>
    'app/mch/del': Merchant
    'app/mch/get_class': Merchant<{ class_str: Numeric; brand_str: Numeric }, CategoryLevel>
    'app/mch/choice_class': Merchant<{ cid: Numeric; brand_str: Numeric }, CategoryLevel>
    'app/mch/get_attribute_name': Lookup<{ attribute: AttrName[] }>
    'app/mch/get_attribute_value': Lookup<{ list: Record<string, AttrValue[]> }>

    'app/mch/my_merchandise': Merchant<{ type: 1 }, { list: MerchantProduct[] }>
    'app/mch/my_merchandise_load': Merchant<{ type: 1; page: number }, { list: MerchantProduct[] }>
    /** `status` is the state that the product leaves. */
    'app/mch/my_merchandise_status': Merchant<OfProduct & { status: Numeric }>
    'app/mch/del_my_merchandise': Merchant<OfProduct>
    'app/mch/up_stock_page': Merchant<OfProduct, { attr: { attrName?: string[] }[]; attrList: StockRow[] }>
    'app/mch/up_stock': Merchant<{ number: string; attributeInfo: string }>

    'app/mch/add_goods_page': Merchant<
      NoFields,
      {
        /**
         * Comes without a filter; `goods_query` and `add_goods_page_load` take the whole
         * `PickFilter`.
         */
        list: PickableProduct[]
        product_class_list: FilterCategory[]
        brand_class_list: FilterBrand[]
        freight_status: boolean
      }
    >
    'app/mch/goods_query': Merchant<PickFilter, { list: PickableProduct[] }>
    'app/mch/add_goods_page_load': Merchant<PickFilter & { page: number }, { list: PickableProduct[] }>
    'app/mch/add_goods': Merchant<{ pro_id: string; freight_id: Numeric }>
  }
}
