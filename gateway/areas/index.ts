/*
 * Gathers the handlers of all areas into one table, and the replies that are fetched by path into
 * a second one. The tables differ in form: handlers answer named operations in an envelope, while
 * documents return their content as it is. To add an area, import it and list it in the joinAreas
 * call; an area that is imported but not listed answers nothing. The pay and home modules feed
 * both tables, so each exports two objects.
 */
import { joinAreas, type Context, type Handlers } from '../handlers'
import { account } from './account'
import { addresses } from './addresses'
import { afterSale } from './afterSale'
import { auctions } from './auctions'
import { bankCards } from './bankCards'
import { bargains } from './bargains'
import { campaigns } from './campaigns'
import { cart } from './cart'
import { catalogue } from './catalogue'
import { checkout } from './checkout'
import { collection } from './collection'
import { community } from './community'
import { demands } from './demands'
import { distribution } from './distribution'
import { enterprises } from './enterprises'
import { meetings } from './meetings'
import { logistics } from './logistics'
import { messages } from './messages'
import { orders } from './orders'
import { flashSales } from './flashSales'
import { goods } from './goods'
import { groups } from './groups'
import { coupons } from './coupons'
import { pay, paymentNotices } from './pay'
import { membership } from './membership'
import { points } from './points'
import { myStore } from './myStore'
import { presale } from './presale'
import { products } from './products'
import { regions } from './regions'
import { reviews } from './reviews'
import { search } from './search'
import { home, updateService } from './home'
import { shell } from './shell'
import { signIn } from './signIn'
import { storeCoupons } from './storeCoupons'
import { storeDeposit } from './storeDeposit'
import { storeDelivery } from './storeDelivery'
import { storeOrders } from './storeOrders'
import { storeFreight } from './storeFreight'
import { storeMoney } from './storeMoney'
import { stores } from './stores'
import { wallet } from './wallet'
import { webPages } from './webPages'

/** An operation of `src/api` that no area answers is a compile error here. */
export const handlers: Handlers = joinAreas({
  account,
  addresses,
  afterSale,
  auctions,
  bankCards,
  bargains,
  campaigns,
  cart,
  catalogue,
  checkout,
  coupons,
  collection,
  community,
  demands,
  distribution,
  enterprises,
  meetings,
  flashSales,
  goods,
  groups,
  logistics,
  messages,
  orders,
  pay,
  membership,
  points,
  myStore,
  presale,
  products,
  regions,
  reviews,
  search,
  home,
  shell,
  signIn,
  storeCoupons,
  storeDeposit,
  storeFreight,
  storeMoney,
  storeDelivery,
  storeOrders,
  stores,
  wallet,
})

/**
 * Query values may be missing, so a document has to cope with undefined. The home area imports
 * this type while this module imports the home area; as a type-only import it is erased, which
 * leaves no circular import at run time.
 */
export type Documents = Record<string, (query: Record<string, string | undefined>, context: Context) => unknown>

/** What is asked for by path and comes without an envelope. */
export const documents: Documents = {
  ...paymentNotices,
  ...updateService,
  ...webPages,
}
