// What every page that sells one product does. Each function takes its page first and names what it needs of it;
// one that posts takes the page's `fastTap` itself, so its caller must not.
import { buyingState } from './buying'
import { favouriteState } from './favourite'
import { productState } from './loading'

export * from './bargain'
export * from './buying'
export * from './coupons'
export * from './favourite'
export * from './links'
export * from './loading'
export * from './sharing'

/** What such a page spreads into its data. */
export const goodsDetailState = () => ({ ...productState(), ...buyingState(), ...favouriteState() })
