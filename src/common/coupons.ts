import type { Numeric } from '@/api'
import type { CouponOffer } from '@/api/coupons'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { resolveRoute } from '@/platform/pages'
import { isLogin, type GateHost } from './gate'
import { guard } from './guard'
import { post } from './req/request'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** For the checkout of an exchange coupon: its product, and its member level. */
    order_list: string
    level: Numeric
  }
}

export type ClaimState = 'open' | 'claimed' | 'gone' | 'used'

const STATES = new Map<string | undefined, ClaimState>([
  ['立即领取', 'open'],
  ['可用商品', 'claimed'],
  ['已抢光', 'gone'],
])

export const claimState = ({ point }: CouponOffer) => STATES.get(point)

export const typedClaimState = ({ point_type }: CouponOffer): ClaimState | undefined =>
  (['open', 'claimed', 'gone', 'used'] as const)[Number(point_type) - 1]

/** Where a coupon leads. What is no route of the app counts as none. */
export const couponRoute = ({ url }: Pick<CouponOffer, 'url'>) => (url && resolveRoute(url) ? url : undefined)

/** What a coupon is worth: "￥" before an amount, "折" after a rate. */
export interface CouponValue {
  before?: string
  figure: Numeric
  after?: string
}

const { free_shipping, fracture } = language.goods.goodsDet

export const amountOff = ({ money }: Pick<CouponOffer, 'money'>): CouponValue => ({
  before: '￥',
  figure: Number(money) || 0,
})
export const rateOff = ({ discount }: Pick<CouponOffer, 'discount'>): CouponValue => ({
  figure: Number(discount) || 0,
  after: fracture,
})

/** How an offer is drawn. Without a label it has no button. */
export interface Ticket {
  value?: CouponValue
  state?: ClaimState
  label?: string
}

const [open, gone, claimed, used] = language.shop.coupon.points
const CLAIM_LABELS = { open, gone, claimed, used }

/** For an offer of `app/coupon/index`, which tells its kind and its state by numbers. */
export function centreTicket(offer: CouponOffer, state = typedClaimState(offer)): Ticket {
  const value = [{ figure: '免邮' }, amountOff(offer), rateOff(offer)][Number(offer.activity_type) - 1]
  return { value, state, label: state && CLAIM_LABELS[state] }
}

/** For an offer on a store front, which tells its state by a text. */
export function storeTicket(offer: CouponOffer): Ticket {
  const state = claimState(offer)
  const value = [amountOff(offer), rateOff(offer)][Number(offer.activity_type) - 2]
  const label = state === 'open' ? language.store.receive : state === 'claimed' ? language.store.toUse : offer.point
  return { value, state: state ?? 'claimed', label }
}

export function couponValue(offer: CouponOffer): CouponValue | undefined {
  if (Number(offer.activity_type) === 1) return { figure: free_shipping }
  if (Number(offer.money) > 0) return amountOff(offer)
  return Number(offer.discount) > 0 ? rateOff(offer) : undefined
}

/** "满100可用" reads "满 ￥100 可用". */
export const couponCondition = ({ limit }: CouponOffer) => (limit ?? '').replace('满', '满 ￥').replace('可用', ' 可用')

export type ClaimHost = GateHost & { fastTap: boolean }

/**
 * The page stays busy until `reload` has brought the new state, so the stale button cannot claim again. A refused one is
 * stale too.
 */
async function claim(page: ClaimHost, id: Numeric, reload: () => unknown) {
  const { code } = await post('app/coupon/receive', { id })
  if (code === 200) toast(language.toasts.goodsDetailed.lqOk)
  await page.$page.conclude(1500, reload)
}

/** For a coupon of the platform: neither a token's check nor a phone number is needed first. */
export const claimCoupon = (...claimed: Parameters<typeof claim>) => guard(claimed[0], () => claim(...claimed))

/** For a coupon of a store or of some goods. */
export const claimBehindGate = (...claimed: Parameters<typeof claim>) =>
  guard(claimed[0], () => isLogin(claimed[0], () => claim(...claimed)))
