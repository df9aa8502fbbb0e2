/*
 * Gathers the community's records into one object of flat lists. They refer to one another by id,
 * as a registration does by `meetingId`, so removing a record can leave such ids behind.
 */
import type { Application, Demand, DemandType } from './demands'
import type { CustomerType, Enterprise } from './enterprises'
import type { Meeting, Questionnaire, Registration } from './meetings'
import type { Salon, StaffMember } from './people'

export interface Community {
  customerTypes: CustomerType[]
  enterprises: Enterprise[]
  staff: StaffMember[]
  salons: Salon[]
  demandTypes: DemandType[]
  demands: Demand[]
  applications: Application[]
  meetings: Meeting[]
  registrations: Registration[]
  questionnaires: Questionnaire[]
}
