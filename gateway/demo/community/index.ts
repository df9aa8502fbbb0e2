/*
 * Assembles the community records from the builders beside it. Demands, applications and meetings
 * receive `inDays`, which turns a day offset into a date, while the other builders need no date at
 * all.
 */
import type { Community } from '../../records/community'
import type { DateTime, Instant } from '../../records/values'
import { DAY, dayOf } from '../../rules/clock'
import { createApplications, createDemands, createDemandTypes } from './demands'
import { createCustomerTypes, createEnterprises } from './enterprises'
import { createMeetings, createQuestionnaires, createRegistrations } from './meetings'
import { createSalons, createStaff } from './people'

/** A time of day, so many days from today. */
export type InDays = (days: number, clock: string) => DateTime

/** Its dates lie around `time`, so that the demo never grows stale. */
export function createCommunity(time: Instant): Community {
  // Negative days lie in the past: `inDays(-2, '09:00:00')` is nine o'clock on the day two days
  // before `time`. All three builders share this one function, so their dates agree.
  const inDays: InDays = (days, clock) => `${dayOf(time + days * DAY)} ${clock}`
  return {
    customerTypes: createCustomerTypes(),
    enterprises: createEnterprises(),
    staff: createStaff(),
    salons: createSalons(),
    demandTypes: createDemandTypes(),
    demands: createDemands(inDays),
    applications: createApplications(inDays),
    meetings: createMeetings(inDays),
    registrations: createRegistrations(),
    questionnaires: createQuestionnaires(),
  }
}
