export interface CustomerType {
  id: number
  name: string
}

/** What the directory knows of a store beyond the store's own record, under the store's id. */
export interface Enterprise {
  id: number
  typeId: number
  recommended?: boolean
  memberOf?: ('商会' | '协会')[]
  /** It has not put itself on the map. */
  unplaced?: boolean
}
