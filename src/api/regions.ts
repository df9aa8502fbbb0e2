import type { Numeric } from '.'

export interface AreaEntry {
  G_CName?: string
  GroupID: Numeric
}

declare module '.' {
  interface Operations {
    'app/index/get_location': {
      fields: { GroupID: Numeric }
      /** `list`: every city, by initial letter. `xian`: the districts of the city that was sent. */
      data: { list: Record<string, AreaEntry[]>; xian: AreaEntry[] }
    }
    'app/index/get_Longitude_and_latitude': {
      fields: { GroupID: Numeric }
      data: { longitude: Numeric; latitude: Numeric }
    }
  }
}
