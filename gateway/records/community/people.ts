/*
 * Describes staff members and salons; a salon holds only the ids of its stores.
 */
import type { PicturePath } from '../values'

export interface StaffMember {
  id: number
  name: string
  portrait: PicturePath
  posts: string[]
  /** HTML */
  profile: string
}

export interface Salon {
  id: number
  name: string
  icon: PicturePath
  banner: PicturePath
  summary: string
  /** HTML */
  introduction: string
  storeIds: number[]
}
