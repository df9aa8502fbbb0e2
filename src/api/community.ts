/*
 * Types the requests and answers for favourites, news channels and articles, staff and salons, and
 * merges them into `Operations`, so that `Fields` and `Data` resolve them from the operation's
 * name. Nothing here exists at run time; a change only alters what callers may send and read.
 */
import type { NoFields, Numeric } from '.'
import type { EnterpriseCard } from './enterprises'

export interface NewsChannel {
  id: Numeric
  name?: string
  /** Picture addresses, joined by commas. */
  banner?: string
}

export interface NewsArticle {
  id: Numeric
  title?: string
  /** Picture addresses, joined by commas. */
  titleImg?: string
  shortTxt?: string
  originTime?: string
  channelName?: string
  viewCount?: Numeric
}

export interface NewsDetail extends NewsArticle {
  origin?: string
  publishTime?: string
  /** HTML */
  txt?: string
  collected?: boolean
}

export interface StaffMember {
  id: Numeric
  name?: string
  headUrl?: string
  postList?: { id: Numeric; postName?: string }[]
  /** HTML */
  content?: string
}

export interface SalonRecord {
  id: Numeric
  name?: string
  titleImg?: string
  description?: string
  /** Members. */
  total?: Numeric
  bannerImg?: string
  /** HTML */
  txt?: string
  collected?: boolean
}

/**
 * Expands to the four texts `TVN_SZFL_001` to `TVN_SZFL_004`, so another suffix fails to compile.
 * `app.collection.collectionPage` accepts just the third.
 */
export type FavouriteType = `TVN_SZFL_00${1 | 2 | 3 | 4}`

/**
 * Shared by `clickCollection` and `cancleCollection`, so both take the same pair of `indexId` and
 * `type`, and neither success carries data.
 */
interface FavouriteChange {
  fields: { indexId: Numeric; type: FavouriteType }
  data: undefined
}

declare module '.' {
  interface Operations {
    'app.collection.clickCollection': FavouriteChange
    'app.collection.cancleCollection': FavouriteChange

    'admin.channel.list': {
      fields: { parentId: Numeric; pageNo: 1; pageSize: 100; status: 1 }
      data: { list: NewsChannel[] }
    }
    'admin.content.list': {
      /**
       * `recommend` is either `true` or absent: an unfiltered call leaves it out, since `false`
       * does not compile.
       */
      fields: { channelId: Numeric; pageNo: number; pageSize: number; status: 1; recommend?: true }
      data: { list: NewsArticle[] }
    }
    'app.content.detail': { fields: { id: Numeric }; data: NewsDetail }
    'app.advertising.txt': { fields: { id: Numeric }; data: { txt: string } }

    'wx.staff.list': {
      fields: { cardType: 2; pageNo: number; pageSize: number; staffId?: Numeric }
      data: { list: StaffMember[] }
    }

    'admin.salon.list': { fields: NoFields; data: { list: SalonRecord[] } }
    'admin.salon.editSalon': { fields: { id: Numeric }; data: SalonRecord }
    'admin.salonCustomer.salonList': {
      fields: { salonId: Numeric; pageNo: 1; pageSize: 10 }
      data: { list: EnterpriseCard[] }
    }
    'admin.salonCustomerAuditor.addWxSalonCustomer': {
      fields: { salonId: Numeric; company: string; name: string; phone: string }
      data: undefined
    }
  }
}
