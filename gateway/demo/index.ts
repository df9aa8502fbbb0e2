import { asOf } from '../rules/clock'
import type { PointsEntry, WalletEntry } from '../rules/ledgers'
import { createAdvertisements, type Advertisement } from './advertisements'
import { seedAfterSales, type AfterSale } from './afterSales'
import { seedAuctions, type Auction } from './auctions'
import { createBankCards, seedWallets, type BankCard, type Withdrawal } from './banking'
import { seedCampaigns, type Campaign, type CampaignEntry } from './campaigns'
import { createGoods } from './catalogue'
import { createBrands, createCategories, type Brand, type Category } from './categories'
import { createCommunity, type Community } from './community'
import { createCoupons, seedClaims, type Coupon } from './coupons'
import { createAddresses, createFreightTemplates, createPickupStores } from './delivery'
import type { FreightTemplate, PickupStore, UserAddress } from './delivery'
import { createFlashSales, seedFlashOrders, type FlashSale } from './flashSales'
import { createDistribution, seedDistribution, type Distribution } from './distribution'
import type { Goods } from './goods'
import { createGrades, seedMembers, type Grade } from './grades'
import { seedBargains } from './bargains'
import { seedGroups } from './groups'
import { createMall, type Mall } from './mall'
import { createMerchants, seedMerchants, type Merchant, type StoreApplication, type Visit } from './merchants'
import { createBanners, createFooter, createGuidePictures, createNavIcons, createServiceZones } from './navigation'
import type { Banner, FooterEntry, NavIcon, ServiceZone } from './navigation'
import { createNews, createNewsChannels, type NewsArticle, type NewsChannel } from './news'
import { seedMessages, type Message } from './messages'
import { seedOrderHistory } from './orderHistory'
import type { Order } from './orders'
import { seedOwnedCoupons } from './ownedCoupons'
import { createPointsOffers, createSignInTerms, seedPoints, type PointsOffer, type SignInTerms } from './points'
import { createOwnProducts, createPlatformGoods } from './products'
import { seedPresales } from './presales'
import { createActivities, createReductions } from './promotions'
import type { Activity, Reduction } from './promotions'
import { createReviews, seedOwnReview, type Review } from './reviews'
import { seedStoreMoney } from './storeMoney'
import { seedStoreOrders } from './storeOrders'
import { createStores, type Store } from './stores'
import { createUsers, type User } from './users'
import type { PicturePath } from './values'

export { SAMPLES } from './catalogue'
export type { CouponBenefit } from './coupons'
export type { Consignee, FreightTemplate, PickupStore, UserAddress } from './delivery'
export type { Merchant, Visit } from './merchants'
export type { Sku } from './goods'
export type { Discount, Order, OrderLine, OrderMarks, OrderPart } from './orders'
export type { Address, Cents, DateTime, Instant } from './values'
export type { Advertisement, Banner, Brand, Category, Coupon, FooterEntry, Goods, Mall, NavIcon }
export type { NewsArticle, NewsChannel, PicturePath, Review, ServiceZone, Store, User }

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
  orders: Order[]
  afterSales: AfterSale[]
  auctions: Auction[]
  messages: Message[]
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

const createRecords = (time: number): Shop => ({
  mall: createMall(),
  users: createUsers(),
  stores: createStores(),
  merchants: createMerchants(),
  storeApplications: [],
  visits: [],
  campaigns: [],
  campaignEntries: [],
  brands: createBrands(),
  categories: createCategories(),
  goods: [...createGoods(), ...createOwnProducts()],
  platformGoods: createPlatformGoods(),
  reviews: createReviews(),
  coupons: createCoupons(),
  reductions: createReductions(),
  addresses: createAddresses(),
  pickupStores: createPickupStores(),
  freightTemplates: createFreightTemplates(),
  orders: [],
  afterSales: [],
  auctions: [],
  messages: [],
  walletLedger: [],
  pointsLedger: [],
  activities: createActivities(),
  flashSales: createFlashSales(time),
  pointsOffers: createPointsOffers(),
  signIn: createSignInTerms(),
  grades: createGrades(),
  bankCards: createBankCards(),
  withdrawals: [],
  banners: createBanners(),
  navIcons: createNavIcons(),
  serviceZones: createServiceZones(),
  newsChannels: createNewsChannels(),
  news: createNews(),
  community: createCommunity(time),
  distribution: createDistribution(),
  advertisements: createAdvertisements(),
  footer: createFooter(),
  guidePictures: createGuidePictures(),
})

/** Each adds what needs other records or the time, such as orders. `now(shop)` stands still meanwhile. */
// prettier-ignore
const SEEDS: ((shop: Shop) => void)[] = [
  seedClaims,
  seedOrderHistory,
  seedAuctions,
  seedMessages,
  seedMembers,
  seedWallets,
  seedPoints,
  seedOwnedCoupons,
  seedMerchants,
  seedCampaigns,
  seedStoreMoney,
  seedDistribution,
  seedAfterSales,
  seedOwnReview,
  seedFlashOrders,
  seedPresales,
  seedGroups,
  seedBargains,
  seedStoreOrders,
]

/** The same shop for the same time, sharing nothing with an earlier one. */
export function createShop(time = Date.now()): Shop {
  const shop = createRecords(time)
  asOf(shop, time, () => SEEDS.forEach((seed) => seed(shop)))
  return shop
}
