import type { NoFields, Numeric } from '.'

/** The operator's presentation of itself. */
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
  }
  address: { sheng?: string; shi?: string; xian?: string; address_xq?: string; email?: string }
}

declare module '.' {
  interface Operations {
    'app/user/about_us': { fields: NoFields; data: AboutUs }
  }
}
