import type { NoFields, Numeric } from '.'

export interface BargainRecord {
  goods_id?: Numeric
  attr_id?: Numeric
  bargain_id?: Numeric
  /** The number of the user's bargain; empty without one. */
  order_no?: string
  /** 0 not started by the user, 1 running, 2 at the floor, 3 paid; -1 failed, which the hot list calls -2. */
  status?: Numeric
  isbegin?: Numeric
  /** Seconds to the activity's end, or to its start; negative once it has ended. */
  leftTime?: Numeric
  /** Seconds left to pay. */
  canbuy?: Numeric
  hasorder?: Numeric
  gopay?: Numeric
  sNo_id?: Numeric
  img?: string
  title?: string
  price?: Numeric
  min_price?: Numeric
  /** Cut and still to cut, in the hot list. */
  priceDown?: Numeric
  priceleft?: Numeric
  /** Cut, still to cut, and the sum of both. */
  success_money?: Numeric
  original_price?: Numeric
  free_money?: Numeric
  stock_num?: Numeric
  /** The viewer's own bargain on the same goods. */
  selfstatus?: Numeric | null
  selforder_no?: string
  selfhasorder?: Numeric
}

export interface Cutter {
  user_name?: string
  headimgurl?: string
  bargain_money?: Numeric
}

export interface BargainProgress {
  list: BargainRecord
  /** What this visit has cut. */
  bargain_money: Numeric
  /** The owner first. */
  help_list: Cutter[]
  loseEfficacy: Numeric | boolean
  islogin: Numeric
  order_no: string
  isMyShareLink: Numeric
  /** 500: the visit is refused, and `message` may say why. */
  status: Numeric
  message: string
}

interface BargainList {
  fields: { page: number }
  nameIn: 'm'
  data: { img: string; list: BargainRecord[] }
}

interface Progress {
  fields: Pick<BargainRecord, 'goods_id' | 'attr_id' | 'order_no' | 'bargain_id'> & { isHelp?: 1 }
  nameIn: 'm'
  data: BargainProgress
  /** With code 404, for a visitor. */
  beside: Partial<Omit<BargainProgress, 'message'>>
}

declare module '.' {
  interface Operations {
    'app/bargain/bargainhome': BargainList
    'app/bargain/mybargain': BargainList
    'app/bargain/createbargain': Progress
    'app/bargain/getgoodsdetail': Progress
    'app/bargain/helpbargain': {
      fields: Pick<BargainRecord, 'goods_id' | 'attr_id' | 'order_no'>
      nameIn: 'm'
      data: { randprice: Numeric; headimgurl: string; user_name: string }
    }
    'app/bargain/getRule': { fields: NoFields; nameIn: 'm'; data: { rule: string } }
  }
}
