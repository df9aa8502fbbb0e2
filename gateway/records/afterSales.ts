import type { Cents, Instant, PicturePath } from './values'

export const KIND = { returnAndRefund: 1, refundOnly: 2, exchange: 3 } as const

export const PROGRESS = {
  applied: 0,
  approved: 1,
  returnRefused: 2,
  sentBack: 3,
  refundedAfterReturn: 4,
  goodsRefused: 5,
  refundRefused: 8,
  refunded: 9,
  exchangeRefused: 10,
  replaced: 11,
  complete: 12,
} as const

export type Kind = (typeof KIND)[keyof typeof KIND]

export type Progress = (typeof PROGRESS)[keyof typeof PROGRESS]

export interface Parcel {
  company: string
  number: string
  at: Instant
}

/** The request about one order line. An application for several lines makes one for each. */
export interface AfterSale {
  id: number
  /** The id of the first request of its application. */
  applicationId: number
  orderId: number
  lineId: number
  kind: Kind
  progress: Progress
  reason: string
  pictures: PicturePath[]
  /** What the buyer asks for. What was paid out is the line's `refunded`. */
  amount: Cents
  appliedAt: Instant
  /** When the store last decided. */
  reviewedAt?: Instant
  refusal?: string
  sentBack?: Parcel & { name: string; tel: string }
  replacement?: Parcel
}

export const COURIERS = ['远行快递', '同城快运', '云雁速递', '长风物流'].map((name, at) => ({ id: at + 1, name }))
