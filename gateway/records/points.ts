import type { Cents } from './values'

export interface PointsOffer {
  id: number
  goodsId: number
  points: number
  cash: Cents
  stock: number
  /** Still listed, but no longer to be had. */
  ended?: boolean
}

export interface SignInTerms {
  points: number
  /** Above 1, a user may sign in several times a day, `pause` milliseconds apart. */
  timesADay: number
  pause: number
}

/** The name under which a sign-in stands in the points ledger, which is its only record. */
export const SIGN_IN = '每日签到'
