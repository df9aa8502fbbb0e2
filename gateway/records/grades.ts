import type { Cents, PicturePath } from './values'

export interface Grade {
  /** Also its level. */
  id: number
  name: string
  /** The share of a price that its members pay. */
  rate: number
  /** For a month, a season and a year; 0 where that is not sold. */
  prices: [Cents, Cents, Cents]
  picture: PicturePath
  icon: PicturePath
  textColour: string
}
