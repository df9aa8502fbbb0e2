import type { NoFields, Numeric } from '.'
import type { BannerEntry } from './home'

export interface EnterpriseGoods {
  id: Numeric
  cover_map?: string
  product_title?: string
  vip_yprice?: Numeric
}

/** A member enterprise. Its `id` is the `originCusId` of its goods and orders. */
export interface EnterpriseCard {
  id: Numeric
  name?: string
  company?: string
  address?: string
  merchant_logo?: string
  logo?: string
  posterContent?: string
  appBg?: string
  /** The enterprise's own mini program; empty when it has none. */
  appId?: string
  lat?: Numeric
  lng?: Numeric
  /** Labels, joined with ",". Favourites and salon members carry them as `serviceType`. */
  service_type?: string
  serviceType?: string
  collected?: boolean
  productMap?: EnterpriseGoods[]
}

export interface EnterpriseFilter {
  /** The name of a customer type; empty for all. */
  definiteType?: string
  serviceType?: string
  company?: string
  recommend?: true
  /** How many goods each row brings. */
  productNum?: number
}

export interface CustomerType {
  id: Numeric
  type_name?: string
}

export interface Notice {
  id: Numeric
  title?: string
  type?: Numeric
}

export interface HotGoods {
  productId?: Numeric
  id?: Numeric
  coverMap?: string
  productTitle?: string
  salePrice?: Numeric
}

export interface CategoryGoods {
  id: Numeric
  coverMap?: string
  productTitle?: string
  product_title?: string
  name?: string
  salePrice?: Numeric
}

/** `pStoreId` is the platform's store; `storeId` and `originCusId` name the enterprise. */
declare module '.' {
  interface Operations {
    'saas.shop.getListForApp': {
      fields: EnterpriseFilter & { type: 1; pageNo: number; pageSize?: number }
      data: { dataList: EnterpriseCard[]; total: Numeric }
    }
    'customer.type.list': { fields: { recycle: 0; typeName: '' }; data: { list: CustomerType[] } }
    'app/index/indexOne': { fields: NoFields; data: { banner: BannerEntry[] } }
    'app.customer.noticeInfo': { fields: { pStoreId: Numeric }; data: Notice[] }
    'app.customer.hotShopSaleList': { fields: { pStoreId: Numeric; storeId: Numeric }; data: HotGoods[] }
    'app.customer.productClassTree': { fields: { originCusId: Numeric }; data: { cid: Numeric; pname?: string }[] }
    'app.customer.selectGoodsByClass': {
      fields: { storeId: Numeric; cid: Numeric; pStoreId: Numeric }
      data: CategoryGoods[]
    }
  }
}
