import type { NoFields, Numeric } from '.'

export interface CouponKind {
  name: string
  /** 2 an amount off, 3 a discount */
  value: Numeric
}

export interface MerchantCoupon {
  id: Numeric
  name?: string
  /** "满减卷" or "折扣卷", spelt so. */
  activity_type?: string
  money?: Numeric
  discount?: Numeric
  /** The threshold. */
  z_money?: Numeric
  start_time?: string
  end_time?: string
  /** 3 expired */
  status?: Numeric
  circulation?: Numeric
  /** How many remain. */
  num?: Numeric
}

/** What the form sends and the edit load brings back. */
export interface CouponTerms<Figure = Numeric> {
  name: string
  circulation: Figure
  money: Figure
  discount: Figure
  z_money: Figure
  start_time: string
  end_time: string
  limitCount: Figure
  Instructions: string
}

export interface CouponFields extends CouponTerms {
  activity_type: Numeric
  /** 1 all goods, 2 chosen goods, 3 chosen categories */
  type: Numeric
  /** The chosen goods' titles. */
  menu_list: string
  /** The chosen categories' ids. */
  class_list: string
}

export interface CouponToEdit extends CouponTerms, Pick<CouponFields, 'activity_type' | 'type'> {
  /** 1: the merchant sets the limit per person. */
  limit_type: Numeric
  coupon_type: CouponKind[]
  product_id: Numeric
  product_name: string
  /** The categories' ids. */
  product_class_name: Numeric
  /** Their names. */
  product_class_name1: string
}

export interface CouponClaim {
  headimgurl?: string
  user_name?: string
  add_time?: string
  receive?: Numeric
}

export interface ScopeCategory {
  id: Numeric
  name?: string
  /** 0 at the top. */
  level: Numeric
  pId?: Numeric
}

export interface ScopeGoods {
  id: Numeric
  product_title?: string
  imgurl?: string
  price?: Numeric
  num?: Numeric
}

export interface PlatformCampaign {
  id: Numeric
  /** "pt" group buy, "ms" flash sale */
  type?: string
  name?: string
  image?: string
  starttime?: string
  endtime?: string
  /** 1 not started, 2 running, 3 ended */
  status?: Numeric
  /** 1: the store has joined with goods. In the list only; all that follows, in the detail only. */
  status1?: Numeric
  join_starttime?: string
  join_endtime?: string
  group_man?: Numeric
  group_time?: Numeric
  group_kai_num?: Numeric
  group_can_num?: Numeric
  group_can_again?: Numeric
  free_freight?: Numeric
  buy_time1?: string
  default_num?: Numeric
}

/** A SKU that may be registered. */
export interface CampaignCandidate {
  /** The product's. */
  id: Numeric
  attr_id: Numeric
  name?: string
  img?: string
  attr?: string
  price?: Numeric
  num?: Numeric
  costprice?: Numeric
}

export interface FilterCategory {
  cid: Numeric
  pname?: string
  res?: FilterCategory[]
}

export interface FilterBrand {
  brand_id: Numeric
  brand_name?: string
}

export interface ProductFilterQuery {
  cid: Numeric
  brand_id: Numeric
  product_title: string
}

/** A registered SKU. */
export interface CampaignProduct {
  /** The registration's. */
  id: Numeric
  img?: string
  group_title?: string
  /** The SKU's attributes. */
  names?: string
  price?: Numeric
  /** The campaign's stock. */
  num?: Numeric
  /** The total stock. */
  num1?: Numeric
  costprice?: Numeric
  /** 0 not submitted, 1 in review, 2 approved, else rejected */
  audit_status?: Numeric
  reason?: string
}

/** Two lists of the campaigns carry their verdict inside `data`. */
export interface InnerCode {
  code: Numeric
  message: string
}

interface OfStore<Fields, Data = undefined> {
  fields: Fields & { mch_id: Numeric }
  data: Data
}

interface Campaigns<Fields, Data = undefined> {
  nameIn: 'm'
  fields: Fields
  data: Data
}

type Registration = Campaigns<{
  activityType: string
  mch_id: Numeric
  id: Numeric
  platform_activities_id: Numeric
  /** JSON text of a list of `{ id, price, num, pid }`. */
  data: string
  audit_status: 1
}>

declare module '.' {
  interface Operations {
    'app/coupon/add_page': OfStore<NoFields, { limit_type: Numeric; coupon_type_list: CouponKind[] }>
    'app/coupon/add': OfStore<CouponFields>
    'app/coupon/modify': OfStore<CouponFields & { id: Numeric }>
    'app/coupon/modify_page': OfStore<{ id: Numeric }, CouponToEdit>
    'app/coupon/mch_index': OfStore<{ page: number }, { list: MerchantCoupon[] }>
    'app/coupon/del': OfStore<{ id: Numeric }>
    'app/coupon/see_coupon': OfStore<{ id: Numeric; page: 1 }, { list: CouponClaim[] }>
    'app/coupon/fenlei': OfStore<NoFields, ScopeCategory[]>
    'app/coupon/product': OfStore<{ name: string; page: 1 }, ScopeGoods[]>

    'app/platform_activities/index': Campaigns<{ page: number; mch_id: Numeric }, PlatformCampaign[]>
    'app/platform_activities/activity_details': Campaigns<{ activityType?: string; id: Numeric }, PlatformCampaign[]>
    'app/platform_activities/listdetail': Campaigns<
      ProductFilterQuery & { activityType: string; platform_activities_id: Numeric; mch_id: Numeric; page: number },
      InnerCode & { pro: CampaignCandidate[]; attr: FilterCategory[]; brand_class_list: FilterBrand[] }
    >
    'app/platform_activities/add_pt_pro': Registration & { beside: { status?: string } }
    'app/platform_activities/add_ms_pro': Registration & { beside: { status?: string } }
    'app/platform_activities/pro_list': Campaigns<
      { id: Numeric; /** 0 approved goods, 1 the others */ type: number; activityType: string; mch_id: Numeric },
      InnerCode & { pro: CampaignProduct[] }
    >
    'app/platform_activities/modify_pro': Campaigns<{
      id: Numeric
      activityType: string
      /** 1 submits for review, 0 withdraws. */
      type: 0 | 1
      platform_activities_id?: ''
      num?: Numeric
      price?: Numeric
    }>
    'app/platform_activities/del_pro': Campaigns<{ activityType: string; id: Numeric }>
    'app/platform_activities/add_num': Campaigns<{ id: Numeric; activityType: string; num: number }>
  }
}
