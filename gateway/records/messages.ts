/*
 * A message to one user, with its time and read state.
 */
import type { Instant } from './values'

export interface Message {
  id: number
  userId: number
  title: string
  /** HTML */
  content: string
  sentAt: Instant
  read: boolean
}
