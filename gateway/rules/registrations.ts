import type { Shop, User } from '../demo'
import { REGISTRATION, type Meeting, type Registration } from '../demo/community/meetings'
import { byId, refuse } from '../handlers'

export const findMeeting = (shop: Shop, id: string | number | undefined) =>
  byId(shop.community.meetings, id) ?? refuse('活动不存在')

/** It holds a seat, or money that is still to be paid back. */
export const isLive = ({ state }: Registration) => state !== REGISTRATION.refused && state !== REGISTRATION.cancelled

export const latestRegistration = (shop: Shop, user: User | undefined, meeting: Meeting) =>
  shop.community.registrations.filter(({ userId, meetingId }) => userId === user?.id && meetingId === meeting.id).pop()

export const participants = (shop: Shop, meeting: Meeting) =>
  meeting.guests + shop.community.registrations.filter((each) => each.meetingId === meeting.id && isLive(each)).length

/** The number under which a registration's fee is paid. */
export const feeNumber = ({ id }: Registration) => `HD${String(id).padStart(10, '0')}`
