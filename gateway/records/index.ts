/*
 * Joins the record types into `Shop`, the object that holds the server's records, and passes on
 * types for other modules to import from one place. The rules take a `Shop` as an argument, look
 * records up in its lists by `id` and mostly change them in place, so a change shows wherever the
 * same record is read. What is imported and exported here is types alone, and nothing of it
 * remains at run time. Constants such as `STATUS` and `PROGRESS` therefore come from the files
 * that declare them.
 */
import type { Advertisement } from './advertisements'
import type { AfterSale } from './afterSales'
import type { Auction } from './auctions'
import type { BankCard, Withdrawal } from './banking'
import type { Campaign, CampaignEntry } from './campaigns'
import type { Brand, Category } from './categories'
import type { Community } from './community'
import type { Coupon } from './coupons'
import type { FreightTemplate, PickupStore, UserAddress } from './delivery'
import type { Distribution } from './distribution'
import type { FlashSale } from './flashSales'
import type { Goods } from './goods'
import type { Grade } from './grades'
import type { PointsEntry, WalletEntry } from './ledgers'
import type { Mall } from './mall'
import type { Merchant, StoreApplication, Visit } from './merchants'
import type { Message } from './messages'
import type { Banner, FooterEntry, NavIcon, ServiceZone } from './navigation'
import type { NewsArticle, NewsChannel } from './news'
import type { Order } from './orders'
import type { PointsOffer, SignInTerms } from './points'
import type { Activity, Reduction } from './promotions'
import type { Review } from './reviews'
import type { Store } from './stores'
import type { User } from './users'
import type { PicturePath } from './values'

/** The server's own records. They refer to each other by numeric `id`; handlers map them to the wire shapes. */
export interface Shop {
  mall: Mall
  users: User[]
  stores: Store[]
  merchants: Merchant[]
  storeApplications: StoreApplication[]
  visits: Visit[]
  campaigns: Campaign[]
  campaignEntries: CampaignEntry[]
  brands: Brand[]
  categories: Category[]
  goods: Goods[]
  platformGoods: Goods[]
  reviews: Review[]
  coupons: Coupon[]
  reductions: Reduction[]
  addresses: UserAddress[]
  pickupStores: PickupStore[]
  freightTemplates: FreightTemplate[]
  /**
   * An order may hold lines of several stores, so what belongs to a store is found through `lines`
   * and `parts` by their `storeId`.
   */
  orders: Order[]
  /**
   * The last record of a line counts as its current request, so new ones go at the end.
   * Withdrawing a request puts a new array here, and a reference kept to the old one goes stale.
   */
  afterSales: AfterSale[]
  auctions: Auction[]
  messages: Message[]
  /**
   * Users' and stores' entries share this list; `userId` or `storeId` tells whose an entry is.
   */
  walletLedger: WalletEntry[]
  pointsLedger: PointsEntry[]
  activities: Activity[]
  flashSales: FlashSale[]
  pointsOffers: PointsOffer[]
  signIn: SignInTerms
  grades: Grade[]
  bankCards: BankCard[]
  withdrawals: Withdrawal[]
  banners: Banner[]
  navIcons: NavIcon[]
  serviceZones: ServiceZone[]
  newsChannels: NewsChannel[]
  news: NewsArticle[]
  community: Community
  distribution: Distribution
  advertisements: Advertisement[]
  footer: FooterEntry[]
  guidePictures: PicturePath[]
}

export type { CouponBenefit, Coupon } from './coupons'
export type { Consignee, FreightTemplate, PickupStore, UserAddress } from './delivery'
export type { Merchant, Visit } from './merchants'
export type { Sku, Goods } from './goods'
export type { Discount, Order, OrderLine, OrderMarks, OrderPart } from './orders'
export type { Address, Cents, DateTime, Instant, PicturePath } from './values'
export type { Advertisement } from './advertisements'
export type { Banner, FooterEntry, NavIcon, ServiceZone } from './navigation'
export type { Brand, Category } from './categories'
export type { Mall } from './mall'
export type { NewsArticle, NewsChannel } from './news'
export type { Review } from './reviews'
export type { Store } from './stores'
export type { User } from './users'
