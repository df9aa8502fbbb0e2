/*
 * Looks up meetings and registrations, counts participants and moves both along with the shop's
 * clock. passOn gives a registration its state and the time of its review; the timed step takes
 * those that are due and approves them, or pays back the fee and cancels them.
 */
import type { Shop, User } from '../records'
import { REGISTRATION, type Meeting, type Registration } from '../records/community/meetings'
import { byId, refuse } from '../handlers'
import { instantOf, now, REVIEW_TIME, timed } from './clock'
import { isDue } from './community'
import { moveMoney } from './ledgers'

export const findMeeting = (shop: Shop, id: string | number | undefined) =>
  byId(shop.community.meetings, id) ?? refuse('活动不存在')

/** It holds a seat, or money that is still to be paid back. */
export const isLive = ({ state }: Registration) => state !== REGISTRATION.refused && state !== REGISTRATION.cancelled

/**
 * The last match in stored order wins, so a newer registration hides an earlier cancelled one.
 */
export const latestRegistration = (shop: Shop, user: User | undefined, meeting: Meeting) =>
  shop.community.registrations.filter(({ userId, meetingId }) => userId === user?.id && meetingId === meeting.id).pop()

/**
 * Guests count on top of live registrations; refused and cancelled ones free their seats.
 */
export const participants = (shop: Shop, meeting: Meeting) =>
  meeting.guests + shop.community.registrations.filter((each) => each.meetingId === meeting.id && isLive(each)).length

/** It waits for the operator from now on: for the review, or for its money. */
export const passOn = (shop: Shop, registration: Registration, state: Registration['state']) =>
  Object.assign(registration, { state, reviewAt: now(shop) + REVIEW_TIME })

/** The number under which a registration's fee is paid. */
export const feeNumber = ({ id }: Registration) => `HD${String(id).padStart(10, '0')}`

function payBack(shop: Shop, registration: Registration) {
  const user = byId(shop.users, registration.userId)
  if (user) moveMoney(shop, user, findMeeting(shop, registration.meetingId).fee, 'refund', feeNumber(registration))
  // Leaving toRefund keeps a later run from paying the fee back again.
  registration.state = REGISTRATION.cancelled
}

timed((shop) => {
  for (const meeting of shop.community.meetings) {
    if (meeting.state === 3 && instantOf(meeting.startsAt) <= now(shop)) meeting.state = 1
    // Comes after the start check, so a meeting whose start and end have both passed goes from 3
    // through 1 to 2 in one run.
    if (meeting.state === 1 && instantOf(meeting.endsAt) <= now(shop)) meeting.state = 2
  }
  for (const each of shop.community.registrations.filter((registration) => isDue(shop, registration))) {
    if (each.state === REGISTRATION.inAudit) each.state = REGISTRATION.approved
    if (each.state === REGISTRATION.toRefund) payBack(shop, each)
  }
})
