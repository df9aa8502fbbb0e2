import type { Numeric } from '.'

declare module '.' {
  interface Operations {
    'app/addFavorites/removeFavorites': {
      /** `collection`: ids of favourite records, not of goods. `type` 2: points goods. */
      fields: { collection: Numeric[]; type?: 2 }
      data: undefined
    }
  }
}
