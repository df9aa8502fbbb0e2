import type { NoFields, Numeric } from '.'
import type { GoodsCard } from './catalogue'
import type { PointsGoods } from './points'

/** Something on the home tab that leads to a route, or to customer service. */
export interface HomeLink {
  url?: string
  openType?: string
}

export interface BannerEntry extends HomeLink {
  image?: string
}

export interface HomeNavEntry extends HomeLink {
  name?: string
  appimg?: string
  /** The target needs a signed-in user. */
  isPlugin?: Numeric | boolean
}

export interface ServiceZone extends HomeLink {
  name?: string
  shortName?: string
  image?: string
}

export interface HomeSeckillSlot {
  id: Numeric
  /** Epoch milliseconds, like the two below. */
  beginTime?: number
  remainingTime?: number
  remainingStopTime?: number
  /** 2 running, 4 not started. */
  secStatus?: Numeric
  list?: { imgUrl?: string; goodsName?: string; goodsPrice?: Numeric; secPrice?: Numeric }[]
}

export interface DistributionGoods {
  id: Numeric
  p_id: Numeric
  imgurl?: string
  product_title?: string
  /** The highest commission. */
  fx_price?: Numeric
  price?: Numeric
}

export interface MarketingSlot {
  /** 2: not begun yet. */
  type?: Numeric
  /** A time of day, such as "20:00:00". */
  starttime?: string
  endtime?: string
}

export interface MarketingEntry {
  activity_type?: Numeric
  plug_type?: Numeric
  logo?: string
  list?: { current_time?: MarketingSlot[] }
}

export interface MarketingActivity {
  id: Numeric
  name?: string
  list?: GoodsCard[]
}

/** The body of the update service, which comes without an envelope. */
export interface UpdateRecord {
  /** 1: a newer version exists. */
  status?: Numeric
  version?: string
  /** HTML */
  note?: string
  android_url?: string
  ios_url?: string
}

export interface Coordinates {
  longitude: Numeric
  latitude: Numeric
}

interface Section<T> {
  fields: Coordinates
  data: T
}

declare module '.' {
  interface Operations {
    'app.index.index_INFO': Section<{ banner: BannerEntry[]; nav_list: HomeNavEntry[] }>
    'app.index.index_SV': Section<{ serveZoneList: ServiceZone[] }>
    'app.index.index_MS': Section<{ Seckill_list: HomeSeckillSlot[] }>
    'app.index.index_IN': Section<{ Integral_list: PointsGoods[] }>
    'app.index.index_MK': Section<{ Marketing_list: MarketingEntry[] }>
    'app.index.index_DS': Section<{ distribution_list: { list?: DistributionGoods[] } }>
    'app.index.index_SL': Section<{ salonCount: Numeric; shCount: Numeric; xhCount: Numeric }>
    'app.search.listdetail': {
      fields: { cid: Numeric; page: number; pageSize: number; showAdr: 4 }
      data: { pro: GoodsCard[] }
    }
    'app/index/marketing': { fields: NoFields; data: { Marketing_list: MarketingActivity[] } }
  }
}
