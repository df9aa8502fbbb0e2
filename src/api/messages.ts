import type { NoFields, Numeric } from '.'

export interface SystemMessage {
  id: Numeric
  /** 1 unread, 2 read */
  type?: Numeric
  time?: string
  title?: string
  /** HTML */
  content?: string | null
}

export interface MessagePage {
  message: SystemMessage[]
  /** The counts come with the first page only. */
  total?: Numeric
  noread?: Numeric
}

declare module '.' {
  interface Operations {
    'app/message/index': { fields: NoFields; data: MessagePage }
    'app/message/more': { fields: { page: number }; data: MessagePage }
    'app/message/all': { fields: NoFields; data: unknown }
    /** Each id is followed by a comma. */
    'app/message/del': { fields: { id: string }; data: unknown }
    'app/message/oneindex': { fields: { id: Numeric; type: 2 }; data: { message: SystemMessage[] } }
  }
}
