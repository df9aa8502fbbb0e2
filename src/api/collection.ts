import type { Numeric } from '.'
import type { EnterpriseCard } from './enterprises'

export interface FavouriteGoods {
  /** The id of the favourite record. */
  id: Numeric
  p_id: Numeric
  imgurl?: string
  product_title?: string
  vip_yprice?: Numeric
  /** The former price. */
  yprice?: Numeric
  /** 1: the goods have been deleted. */
  recycle?: Numeric
  isPreGood?: boolean | Numeric
}

declare module '.' {
  interface Operations {
    'app/addFavorites/collection': {
      fields: { type: 1 }
      /** `isGrade` hides the prices. */
      data: { list: FavouriteGoods[]; isGrade: boolean | Numeric }
    }
    'app.collection.collectionPage': {
      fields: { type: 'TVN_SZFL_003'; pageNum: number; pageSize: number }
      data: { list: EnterpriseCard[] }
    }
    'app/addFavorites/removeFavorites': {
      /** `collection`: ids of favourite records, not of goods. `type` 2: points goods. */
      fields: { collection: Numeric[]; type?: 2 }
      data: undefined
    }
  }
}
