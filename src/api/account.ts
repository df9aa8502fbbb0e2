import type { NoFields, Numeric } from '.'

/** How the operator presents itself, or with `nextcustomerId` an enterprise. */
export interface AboutUs {
  /** HTML */
  aboutus: string
  aboutusImg: string
  customerModel: {
    merchant_logo?: string
    /** 1: verified. */
    isWx?: Numeric
    name?: string
    company?: string
    /** Tags, separated by ",". */
    serviceType?: string
    workMobile?: string
    email?: string
    contact_address?: string
    /** Of an enterprise: it is among the user's favourites. */
    collected?: boolean
  }
  address: { sheng?: string; shi?: string; xian?: string; address_xq?: string; email?: string; tel?: string }
}

export interface Profile {
  user_name?: string
  headimgurl?: string
  mobile?: string
  coupon_num?: Numeric
  score?: Numeric
  /** 1 male, 2 female; empty or 0 when not given. */
  sex?: Numeric
  /** "-0001-11-30" when not given. */
  birthday?: string
}

export interface UserIndex {
  user?: Profile
  /** Unread messages. */
  xxnum?: Numeric
  /** Orders to pay, to ship, to receive and to review, and open after-sale requests. */
  dfk_num?: Numeric
  dfh_num?: Numeric
  dsh_num?: Numeric
  dpj_num?: Numeric
  th?: Numeric
  /** 1: another account with the same phone waits to be merged into this one. */
  synchronize_type?: Numeric
}

/** 1 for each plug-in that the store has switched on: `MS` flash sales, `FX` distribution, `JF` points, `QB` wallet. */
export type PluginSwitches = Partial<Record<'coupon' | 'sign' | 'MS' | 'FX' | 'JF' | 'QB' | 'mch', Numeric>>

export interface Staff {
  /** The card's background picture. */
  templateUrl?: string
  name?: string
  headUrl?: string
  mobilex?: string
  mobiley?: string
  email?: string
}

export interface BusinessCard extends Omit<Staff, 'headUrl'> {
  headIcon?: string
  personnelPosts?: { postName: string }[]
}

export interface Identity {
  isSuccess: boolean
  name: string
  idNo: string
}

interface NewPassword {
  fields: { phone: string; password: string; keyCode: string }
  data: unknown
}

declare module '.' {
  interface Operations {
    /** A visitor gets the switches alone. */
    'app/user/index': { fields: { mobile?: string }; data: { data?: UserIndex; plugin: PluginSwitches } }
    'app/user/synchronizeAccount': { fields: { mobile: string; keyCode?: string }; data: unknown }
    'wx.staff.mobile': { fields: { mobile: string }; data: { adminStaff?: Staff; adminPosts?: { postName: string }[] } }
    /** Takes one field at a time, or a picture as an upload. */
    'app/user/set_user': { fields: { Nickname?: string; sex?: 1 | 2; birthday?: string }; data: unknown }
    'app.certification.getIdenAuthentication': { fields: NoFields; data: Identity }
    'app.certification.idenAuthentication': { fields: { name: string; idNo: string }; data: unknown }
    /** 1 where one is set: `password_status` for the payment password, `mima_status` for the login password. */
    'app/user/set': { fields: NoFields; data: { password_status: Numeric; mima_status: Numeric } }
    'app/login/quit': { fields: NoFields; data: unknown }
    'app/user/set_password': NewPassword
    'app/user/updatepassword': NewPassword
    'app/user/set_payment_password': NewPassword
    'app/user/modify_payment_password': {
      fields: { phoneNum: string; x_password: string; keyCode: string }
      data: unknown
    }
    'app/user/update_phone': { fields: { y_phone: string; x_phone: string; keyCode: string }; data: unknown }
    'app.user.unActivited': { fields: NoFields; data: unknown }
    'app/user/about_us': { fields: { nextcustomerId?: Numeric }; data: AboutUs }
  }
}
