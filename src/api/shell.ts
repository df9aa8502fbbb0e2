/*
 * Declares the requests and answers of calls that concern the app as a whole, such as store
 * identity, login status, version check, footer, advertisements and agreements. The interfaces
 * describe answers, and the `declare module` block ties each operation's name to its `fields` and
 * `data`. All of it is types and vanishes on compiling, so nothing here checks what the server
 * really sends.
 */
import type { NoFields, Numeric } from '.'

export interface StoreInfo {
  id: Numeric
  name: string
  company: string
  posterUrl: string
  merchant_logo: string
  posterContent: string
  /**
   * Comes as a `Numeric` or as a boolean, so a strict comparison with 1 alone misses `true`.
   */
  grey: Numeric | boolean
  /** The skin id. */
  wxFileName: string
}

export interface LoginStatus {
  login_status: Numeric
}

/**
 * The version operation may answer null instead of this, so test for null before reading a member.
 */
export interface NewVersionInfo {
  versionNum: Numeric
  appName: string
  info: string
  versionName: string
  downloadAddress: string
  forceUpdate: Numeric | boolean
  packageName: string
}

export interface FooterItem {
  url: string
  name: string
  image_choose: string
  image_unchoose: string
}

export interface AdItem {
  id: Numeric
  adImage: string
  /** 1 opens the advertisement's own page, 2 the route in `bannerModel`. */
  pageType: Numeric
  /**
   * Optional whatever `pageType` says: the type does not tie the two together, so check it even
   * when `pageType` is 2.
   */
  bannerModel?: { url: string }
}

export interface GuideImage {
  image: string
}

export interface PurchaseLimitRow {
  limitMsg: string
  coverMap: string
  productTitle: string
  buyNum: Numeric
  remainNum: Numeric
}

declare module '.' {
  interface Operations {
    'wx.index.store': { fields: { appId: string }; data: StoreInfo }
    'app/url/geturl': { fields: { get: string; mch_id?: Numeric }; data: { kefu_url?: string; message?: string } }
    'app/index/get_membership_status': { fields: NoFields; data: { membership_status: Numeric } }
    'app/login/token': { fields: NoFields; data: LoginStatus }
    'app/login/chang_pid': { fields: { pid: string }; data: unknown }
    'app/mch/uploadImgs': { fields: { shop_id?: Numeric }; data: string; nameIn: 'm' }
    'app.version.getNewVerion': {
      fields: { store_id: Numeric; platform: 1 | 2; versionNum: number }
      data: NewVersionInfo | null
    }
    'app/index/footer': { fields: NoFields; data: { footList: FooterItem[] } }
    'app.advertising.list': { fields: { queryStoreId: ''; position: string }; data: { list: AdItem[] } }
    'app.advertising.close': { fields: NoFields; data: unknown }
    'app/index/guided_graph': { fields: { guideType: 2 }; data: GuideImage[] }
    'app/plugins/getPluginInfo': { fields: { pluginCode: string }; data: { pluginInfo: { jump_address?: string } } }
    'app/login/register_agreement': { fields: NoFields; data: { content: string } }
    'app/login/privacy_agreement': { fields: NoFields; data: { content: string } }
  }
}
