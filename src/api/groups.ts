import type { Numeric } from '.'
import type { ShippingAddress } from './addresses'
import type { PayingState } from './checkout'
import type { ProductComment, ProductStore } from './goods'
import type { OrderLine } from './orders'

/** A store's own group buys, and those of the platform's activities. Every operation exists under both. */
export type GroupAction = 'groupbuy' | 'pthd_groupbuy'

export interface GroupBuyItem {
  id: Numeric
  product_id: Numeric
  activity_no?: Numeric
  platform_activities_id?: Numeric
  /** 1 on sale, 2 sold out, 3 ended. */
  product_status?: Numeric
  imgurl?: string
  pro_name?: string
  sales_volume?: Numeric
  /** The group's size: `groupnum` on a running row, `min_man` on an upcoming one. */
  groupnum?: Numeric
  min_man?: Numeric
  min_price?: Numeric
  market_price?: Numeric
  /** Seconds, like every `leftTime`. */
  leftTime?: Numeric
}

export interface GroupAttrValue {
  id: Numeric
  attributeId: Numeric
  attributeValue?: string
  enable?: boolean
  select?: boolean
}

export interface GroupAttrRow {
  id: Numeric
  attrName?: string
  attr?: GroupAttrValue[]
}

export interface GroupSkuBean {
  cid: Numeric
  /** Before the group's percent. */
  price?: Numeric
  count?: Numeric
  imgurl?: string
  name?: string
  attributes?: { attributeId: Numeric; attributeValId: Numeric }[]
}

export interface OpenGroup {
  sNo: string
  headimgurl?: string
  user_name?: string
  groupman?: Numeric
  ptnumber?: Numeric
  leftTime?: Numeric
}

type Flag = Numeric | boolean

export interface GroupGoods {
  images: string[]
  detail: { pro_name?: string; market_price?: Numeric; freight_name?: string; buysum?: Numeric; content?: string }
  can_min_price: Numeric
  can_min_man: Numeric
  /** 1 running, 2 sold out, 3 ended, 4 not started. */
  pro_status: Numeric
  isshow: Flag
  leftTime: Numeric
  groupList: OpenGroup[]
  comments: (ProductComment & { time?: string; attribute?: string })[]
  shop_list: ProductStore
  rule: string
  attrList: GroupAttrRow[]
  skuBeanList: GroupSkuBean[]
  /** The percent that is paid, by the group's size. */
  group_level: Record<string, Numeric>
  islogin: Flag
  user_can_open: Flag
  user_can_open_num: Numeric
  again_open: Flag
  user_can_can: Flag
  user_can_can_num: Numeric
  again_can: Flag
}

export interface GroupInfo {
  activity_no?: Numeric
  platform_activities_id?: Numeric
  ptgoods_id?: Numeric
  p_name?: string
  img?: string
  p_num?: Numeric
  price?: Numeric
  /** The percent of a SKU's price that a member pays. */
  zekou?: Numeric
  groupman?: Numeric
  ptnumber?: Numeric
  sum?: Numeric
  leftTime?: Numeric
  /** 1 forming, 2 succeeded, 3 failed. */
  ptstatus?: Numeric
  /** The viewer is a member. */
  isSelf?: Flag
}

export interface GroupDetail {
  groupmsg: GroupInfo
  /** The leader first. */
  groupMember: { headimgurl?: string }[]
  groupList: OpenGroup[]
  attrList: GroupAttrRow[]
  skuBeanList: GroupSkuBean[]
  ptcode: string
  /** 1 not started, 3 ended; some servers wrap it in a record. */
  goodscode: Numeric | { g_status?: Numeric }
  group_again_by: Flag
  user_can_can: Flag
  isshow: Numeric
  pay_price: Numeric
  min_price: Numeric
  rule: string
}

/** What the checkout is handed, as JSON text. */
export interface GroupBuyProduct {
  pid?: Numeric
  cid?: Numeric
  num?: Numeric
  groupnum?: Numeric
  ptcode?: string
  /** Of one piece. */
  price?: Numeric
  activity_no?: Numeric
  platform_activities_id?: Numeric
  /** "cantuan" joins a group; anything else opens one. */
  frompage?: string
}

export interface GroupPricing extends Pick<PayingState, 'payment' | 'password_status'> {
  is_add: Numeric
  buymsg: ShippingAddress | []
  /** The most groups that one buyer may be in at a time; `have` is how many that is now. */
  groupres: { groupnum?: Numeric } | null
  mch_data: { id?: Numeric; name?: string }
  proattr: { pro_name?: string; image?: string; size?: string; have?: Numeric }
  grade_rate: Numeric
  /** The balance. */
  money: Numeric
  yunfei: Numeric
}

export interface GroupOrderSummary {
  id: Numeric
  sNo: string
  otype?: string
  status?: Numeric
  refund?: Flag
  shop_id?: Numeric
  shop_name?: string
  sum?: Numeric
  z_price?: Numeric
  list?: OrderLine[]
}

interface Calls {
  /** `navType` 1 running, 2 upcoming. */
  grouphome: { fields: { page: number; navType: number }; data: { list: GroupBuyItem[] } }
  /** `status` 1: the list has changed. */
  set_status: { fields: { id: Numeric }; data: unknown; beside: { status: Numeric } }
  getgoodsdetail: {
    fields: { pro_id: Numeric; activity_no?: Numeric; platform_activities_id?: Numeric }
    data: GroupGoods
  }
  group_success_detail: { fields: { oid: string }; data: GroupDetail }
  group_other_detail: Calls['group_success_detail']
  payfor: { fields: GroupBuyProduct & { address_id: Numeric; product: string; type: 'PT' }; data: GroupPricing }
  createOrder: {
    fields: Pick<GroupBuyProduct, 'num' | 'activity_no' | 'platform_activities_id' | 'frompage' | 'ptcode'> & {
      pro_id?: Numeric
      man_num?: Numeric
      sizeid?: Numeric
      address_id: Numeric
      type: 'PT'
      product: string
      pay_type: string
    }
    /** `code` 500 is a refusal. */
    data: { order?: string; order_id?: Numeric; code: Numeric; msg?: string }
  }
  grouporder: { fields: { order_type: string; page: number }; data: { order: GroupOrderSummary[] } }
  /** Code 202: it has been shipped. */
  removeGroupOrder: { fields: { order_id: Numeric }; data: unknown }
  del_order: { fields: { order_id: Numeric }; data: unknown }
}

export type GroupCall = keyof Calls

type GroupOperations = {
  [Name in GroupCall as `app/${GroupAction}/${Name}`]: Calls[Name] & { nameIn: Name extends 'del_order' ? 'both' : 'm' }
}

declare module '.' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- declaration merging
  interface Operations extends GroupOperations {}
}
