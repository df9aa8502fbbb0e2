import type { Cents, PicturePath } from './values'

/** A theme under which goods are shown together. */
export interface Activity {
  id: number
  name: string
  picture: PicturePath
  goodsIds: number[]
}

/** A full reduction: from a sum of these stores' goods, an amount off and a gift. It runs for the whole year. */
export interface Reduction {
  id: number
  name: string
  storeIds: number[]
  threshold: Cents
  amount: Cents
  giftSkuId: number
}
