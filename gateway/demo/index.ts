import { createAdvertisements, type Advertisement } from './advertisements'
import { createGoods } from './catalogue'
import { createBrands, createCategories, type Brand, type Category } from './categories'
import { createCoupons, type Coupon } from './coupons'
import type { Goods } from './goods'
import { createMall, type Mall } from './mall'
import { createBanners, createFooter, createGuidePictures, createNavIcons, createServiceZones } from './navigation'
import type { Banner, FooterEntry, NavIcon, ServiceZone } from './navigation'
import { createNews, createNewsChannels, type NewsArticle, type NewsChannel } from './news'
import { createActivities, createFlashSales, createPointsOffers } from './promotions'
import type { Activity, FlashSale, PointsOffer } from './promotions'
import { createReviews, type Review } from './reviews'
import { createStores, type Store } from './stores'
import { createUsers, type User } from './users'
import type { PicturePath } from './values'

export { SAMPLES } from './catalogue'
export type { CouponBenefit } from './coupons'
export type { Sku } from './goods'
export type { Address, Cents, DateTime } from './values'
export type { Advertisement, Banner, Brand, Category, Coupon, FooterEntry, Goods, Mall, NavIcon }
export type { NewsArticle, NewsChannel, PicturePath, Review, ServiceZone, Store, User }

/** The server's own records. They refer to each other by numeric `id`; handlers map them to the wire shapes. */
export interface Shop {
  mall: Mall
  users: User[]
  stores: Store[]
  brands: Brand[]
  categories: Category[]
  goods: Goods[]
  reviews: Review[]
  coupons: Coupon[]
  activities: Activity[]
  flashSales: FlashSale[]
  pointsOffers: PointsOffer[]
  banners: Banner[]
  navIcons: NavIcon[]
  serviceZones: ServiceZone[]
  newsChannels: NewsChannel[]
  news: NewsArticle[]
  advertisements: Advertisement[]
  footer: FooterEntry[]
  guidePictures: PicturePath[]
}

/** The same shop on every call, sharing nothing with an earlier one. */
export const createShop = (): Shop => ({
  mall: createMall(),
  users: createUsers(),
  stores: createStores(),
  brands: createBrands(),
  categories: createCategories(),
  goods: createGoods(),
  reviews: createReviews(),
  coupons: createCoupons(),
  activities: createActivities(),
  flashSales: createFlashSales(),
  pointsOffers: createPointsOffers(),
  banners: createBanners(),
  navIcons: createNavIcons(),
  serviceZones: createServiceZones(),
  newsChannels: createNewsChannels(),
  news: createNews(),
  advertisements: createAdvertisements(),
  footer: createFooter(),
  guidePictures: createGuidePictures(),
})
