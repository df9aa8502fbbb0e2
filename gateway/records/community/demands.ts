import type { DemandStatus } from '@/api/demands'
import type { DateTime, Instant, PicturePath } from '../values'

export interface DemandType {
  id: number
  name: string
}

/** One from the short form has no type, region, period or industries. */
export interface Demand {
  id: number
  userId: number
  title: string
  typeId?: number
  region?: [province: string, city: string, district: string]
  period?: [start: DateTime, end: DateTime]
  info: string
  cover?: PicturePath
  company: string
  industries?: string[]
  contact: string
  phone: string
  status: DemandStatus
  shown: boolean
  /** User ids. */
  dockedBy: number[]
  createdAt: DateTime
  /** When the operator decides. The demo's own wait for ever. */
  reviewAt?: Instant
}

/** For a membership, a registration or a salon. Demands are applications too, but records of their own. */
export interface Application {
  id: number
  userId: number
  kind: 'member' | 'regist' | 'salon'
  state: 'pending' | 'approved' | 'refused'
  company: string
  contact: string
  phone: string
  info?: string
  salonId?: number
  reason?: string
  createdAt: DateTime
  reviewAt?: Instant
}
