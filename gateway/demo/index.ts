/*
 * Puts the whole demo shop together in two steps. `createRecords` builds the records that stand by
 * themselves and leaves the lists that grow from activity empty. The functions in `SEEDS` then
 * change that shop in place, one after another, while `asOf` holds its clock at the given time.
 * Their order counts: `seedDistribution` and `seedGroups` use orders from the history, so
 * `seedOrderHistory` comes before them.
 */
import type { Shop } from '../records'
import { asOf } from '../rules/clock'
import { createAdvertisements } from './advertisements'
import { seedAfterSales } from './afterSales'
import { seedAuctions } from './auctions'
import { createBankCards, seedWallets } from './banking'
import { seedBargains } from './bargains'
import { seedCampaigns } from './campaigns'
import { seedCart } from './cart'
import { createGoods } from './catalogue'
import { createBrands, createCategories } from './categories'
import { createCommunity } from './community'
import { createCoupons, seedClaims } from './coupons'
import { createAddresses, createFreightTemplates, createPickupStores } from './delivery'
import { createDistribution, seedDistribution } from './distribution'
import { seedFavourites } from './favourites'
import { createFlashSales, seedFlashOrders } from './flashSales'
import { createGrades, seedMembers } from './grades'
import { seedGroups } from './groups'
import { createMall } from './mall'
import { createMerchants, seedMerchants } from './merchants'
import { seedMessages } from './messages'
import { createBanners, createFooter, createGuidePictures, createNavIcons, createServiceZones } from './navigation'
import { createNews, createNewsChannels } from './news'
import { seedOrderHistory } from './orderHistory'
import { seedOwnedCoupons } from './ownedCoupons'
import { createPointsOffers, createSignInTerms, seedPoints } from './points'
import { seedPresales } from './presales'
import { createOwnProducts, createPlatformGoods } from './products'
import { createActivities, createReductions } from './promotions'
import { createReviews, seedOwnReview } from './reviews'
import { seedStoreMoney } from './storeMoney'
import { seedStoreOrders } from './storeOrders'
import { createStores } from './stores'
import { createUsers } from './users'

export { SAMPLES } from './catalogue'

/**
 * Calls the builders anew each time, so that seeds can change the records without touching another
 * shop. Flash sales and the community get `time` as an argument because no shop exists yet whose
 * clock they could read. The two goods lists become one, so their ids must not overlap.
 */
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
  seedFavourites,
  seedCart,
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
  // The same `time` goes to the builders and to `asOf`, so slots and meetings agree with the
  // orders seeded later. The default is read once per call; a caller who wants two equal shops has
  // to pass the time, as the test does.
  const shop = createRecords(time)
  // Seeds return nothing and work only by changing `shop`. With the clock held, an age such as
  // `now(shop) - 2 * DAY` is exact and does not depend on how long the seeding takes.
  asOf(shop, time, () => SEEDS.forEach((seed) => seed(shop)))
  return shop
}
