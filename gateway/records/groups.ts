import type { Instant } from './index'

export interface GroupItem {
  /** Counted apart for stores and for the platform. */
  id: number
  type: 'PT' | 'PP'
  activityNo: string
  goodsId: number
  /** The percent that is paid, by the group's size. */
  levels: Record<number, number>
  startsAt: Instant
  endsAt: Instant
  withdrawn?: boolean
  soldBefore: number
}

export interface Group {
  id: number
  activityNo: string
  size: number
  /** Of the paid orders, the leader's first. */
  orderIds: number[]
  endsAt: Instant
  status: (typeof GROUP)[keyof typeof GROUP]
}

export const GROUP = { forming: 1, succeeded: 2, failed: 3 } as const
