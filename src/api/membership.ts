import type { NoFields, Numeric } from '.'

/** How a grade's card looks. */
interface GradeLook {
  font_color?: string
  /** The background. */
  imgurl?: string
  /** The icon. */
  imgurl_s?: string
}

export interface MemberGrade extends GradeLook {
  id: Numeric
  name?: string
  level?: Numeric
  /** In tenths of the price. */
  rate?: Numeric
  /** For a month, or for the upgrade. */
  money?: Numeric
  /** For a season. */
  money_j?: Numeric
  /** For a year. */
  money_n?: Numeric
  /** Set when only the upgrade is offered. */
  money_up?: Numeric | boolean
}

export interface GradeOffers {
  data: MemberGrade[]
  is_password: Numeric
  is_wallet: Numeric
  /** HTML */
  rule: string
  /** 1: a member already. */
  is_open: Numeric
  payment: { app_wechat?: Numeric; alipay?: Numeric }
  grade_id: Numeric
}

/** 1 open, 2 renew, 3 upgrade. */
export type PurchaseMode = 1 | 2 | 3

export interface GradeOrderRequest {
  id: Numeric
  type: 'wallet_pay' | 'app_wechat' | 'alipay'
  /** 1 month, 2 season, 3 year. */
  method: 1 | 2 | 3
  total: Numeric
  password?: string
  flag: PurchaseMode
  /** The referrer. */
  tui_id?: string
}

export interface GradeOrder {
  sNo: string
  title: string
  total: Numeric
  order_list: unknown
  pay_type: string
}

export interface Member extends GradeLook {
  user_id?: string
  user_name?: string
  headimgurl?: string
  grade?: string
  grade_end?: string
  rate?: Numeric
  date_color?: string
}

export interface MemberGoods {
  id: Numeric
  imgurl?: string
  product_title?: string
  price?: Numeric
  /** Without the member's discount. */
  yprice?: Numeric
}

export interface MemberCentre {
  data: Member[]
  /** HTML */
  rule: string
  product: MemberGoods[]
  share: Numeric
  up: Numeric
}

// The first three answer a visitor with 404.
declare module '.' {
  interface Operations {
    'app/recharge/grade': { fields: { store_type: 2 }; data: GradeOffers }
    'app/recharge/upgrade': { fields: { store_type: 2 }; data: GradeOffers }
    'app/recharge/grade_center': { fields: NoFields; data: MemberCentre }
    /** Code 109 gives its reason in `msg`. */
    'app/recharge/grade_order': { fields: GradeOrderRequest; data: GradeOrder | undefined }
    'app/recharge/share': { fields: { store_type: 2 }; data: { imgUrl: string } }
    'app/recharge/instructions': { fields: NoFields; data: undefined; beside: { Instructions: string } }
  }
}
