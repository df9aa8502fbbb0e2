import type { NoFields, Numeric } from '.'

/** A time slot. */
export interface SeckillSession {
  id: Numeric
  name?: string
  title?: string
}

export type SeckillGoods = {
  /** The `sec_id` of a purchase. */
  secGoodsId: Numeric
  goodsId?: Numeric
  goodsName?: string
  pro_id?: Numeric
  imgUrl?: string
  secPrice?: Numeric
  goodsPrice?: Numeric
  /** Tags, joined by ",". */
  keyword?: string
  /** 2 on sale, 4 not started, 5 sold out; anything else has ended. */
  secStatus?: Numeric
  /** Milliseconds since 1970: the start of a sale that is to come, else its end. */
  remainingTime?: Numeric
  /** 1: a sale of the platform. */
  b_type?: Numeric
  activity_id?: Numeric
  platform_activities_id?: Numeric
}

declare module './goods' {
  interface ProductInfo {
    pro_id?: Numeric
    /** The regular price. */
    yprice?: Numeric
    secStatus?: Numeric
    /** The sale's quantity. */
    max_num?: Numeric
    /** The limit for one user, and what this one has bought. */
    buy_num?: Numeric
    purchased?: Numeric
    /** What this user may still take; -1: may not buy. */
    buyNum?: Numeric
    /** Seconds until the sale ends. */
    lefttime?: Numeric
    freight_name?: string
    freight?: Numeric
  }
}

declare module '.' {
  interface Operations {
    'plugin/sec/secondsLabelList': { fields: NoFields; data: { list: SeckillSession[] } }
    /** `needHera` asks for the goods that are to come. */
    'plugin/sec/index': { fields: { page: number; id: Numeric; needHera: boolean }; data: { list: SeckillGoods[] } }
    'plugin/sec/getSecondsRule': { fields: NoFields; data: { rule: string } }
    'plugin/sec/perBuy': { fields: { pro_id: Numeric; sec_id: Numeric }; data: unknown }
  }
}
