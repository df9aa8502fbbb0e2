import type { Cents, DateTime, Instant, PicturePath } from '../values'

/** An activity of the community, unlike the mall's marketing activities. */
export interface Meeting {
  id: number
  name: string
  poster: PicturePath
  /** 1 registration, 2 vote, 3 evaluation */
  type: 1 | 2 | 3
  /** 1 in progress, 2 ended, 3 upcoming */
  state: 1 | 2 | 3
  startsAt: DateTime
  endsAt: DateTime
  fee: Cents
  address: string
  /** 0: no limit. */
  seats: number
  /** Participants who have no account in the demo. */
  guests: number
  /** HTML */
  description: string
}

export const REGISTRATION = { toPay: 0, inAudit: 1, approved: 2, toRefund: 3, cancelled: 4, refused: -1 } as const

export interface Registration {
  id: number
  meetingId: number
  userId: number
  name: string
  mobile: string
  company: string
  pictures: string[]
  state: (typeof REGISTRATION)[keyof typeof REGISTRATION]
  reason?: string
  /** When the operator decides, or pays back. The demo's own wait for ever. */
  reviewAt?: Instant
}

export interface Questionnaire {
  id: number
  meetingId: number
  name: string
  open: boolean
  /** HTML */
  material: string
  questions: { id: number; text: string; options: string }[]
  /** By user id: the chosen option of each question. */
  answers: Record<number, string[]>
}
