import { DAY, dayOf } from '../../rules/clock'
import type { DateTime, Instant } from '../values'
import { createApplications, createDemands, createDemandTypes } from './demands'
import { createCustomerTypes, createEnterprises } from './enterprises'
import { createMeetings, createQuestionnaires, createRegistrations } from './meetings'
import { createSalons, createStaff } from './people'

/** A time of day, so many days from today. */
export type InDays = (days: number, clock: string) => DateTime

export type Community = ReturnType<typeof createCommunity>

/** Its dates lie around `time`, so that the demo never grows stale. */
export function createCommunity(time: Instant) {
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
