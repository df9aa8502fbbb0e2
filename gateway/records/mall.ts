import type { Address, Cents, PicturePath } from './values'

export interface Mall {
  id: number
  appId: string
  name: string
  company: string
  logo: PicturePath
  poster: PicturePath
  slogan: string
  skin: 'skinForRed' | 'skinForGreen' | 'skinForBlue'
  /** 1 on days of mourning, when the app is shown without colour. */
  grey: 0 | 1
  address: Address
  phone: string
  email: string
  services: string[]
  /** HTML */
  about: string
  aboutPicture: PicturePath
  hotSearches: string[]
  /** 1 for each pay method that is on. */
  payment: Record<string, 0 | 1>
  /** The minutes after which an unpaid order closes. */
  orderFailure: number
  /** Above this sum of cross-border goods the buyer is warned. */
  crossBorderLimit: Cents
  storeDeposit: Cents
}
