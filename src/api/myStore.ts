import type { NoFields, Numeric } from '.'

/** An operation of the merchant's back office: its name travels in `m`, and it names the merchant's own store. */
export interface Merchant<Fields = NoFields, Data = undefined> {
  nameIn: 'm'
  fields: Fields & { shop_id: Numeric }
  data: Data
}

type Flag = boolean | Numeric

export interface StoreFigures {
  order_num: Numeric
  /** Orders to ship. */
  order_num1: Numeric
  /** Orders in after-sale. */
  order_num2: Numeric
  visitor_num: Numeric
  income: Numeric
  account_money: Numeric
}

export interface MerchantStore {
  /** 0 no store, 1 in review, 2 open */
  status: Numeric
  /** The platform lets stores take its goods into their range. */
  zx: Flag
  coupon_status: Flag
  mch_data: Partial<StoreFigures> & {
    shop_id?: Numeric
    /** 1: the store verifies pickup codes. */
    mch_status?: Numeric
    /** 1 may upload its own goods, 2 may pick the platform's. */
    commodity_setup?: Numeric[]
    /** The platform requires a deposit. */
    isPromiseSwitch?: Flag
    isPromisePay?: Flag
  }
}

export interface StoreApplication {
  name: string
  shop_information: string
  shop_range: string
  realname: string
  ID_number: string
  tel: string
  /** Province, city and district, joined by "-". */
  city_all: string
  address: string
  /** 0 an individual, 1 a business */
  shop_nature: 0 | 1
}

export interface RegionNames {
  sheng?: string
  shi?: string
  xian?: string
}

export interface StoreSettings extends RegionNames, Partial<Omit<StoreApplication, 'city_all' | 'shop_nature'>> {
  logo?: string
  cashable_money?: Numeric
  /** 1 open, 2 closed */
  is_open?: Numeric
}

/** One of these at a time, but for the region, which goes with the address. The logo is the file "file". */
export type SettingsChange = Partial<
  Pick<StoreApplication, 'name' | 'shop_information' | 'shop_range' | 'tel' | 'city_all' | 'address'> & {
    is_open: 1 | 2
  }
>

export interface PickupStore extends RegionNames {
  id: Numeric
  name?: string
  mobile?: string
  /** "09:00~18:00" */
  business_hours?: string
  address?: string
  is_default?: Numeric
}

export type PickupStoreToEdit = Omit<PickupStore, 'id' | 'business_hours'> & { business_hours?: string[] }

export interface PickupStoreForm {
  name: string
  mobile: string
  business_hours: string
  city_all: string
  address: string
  is_default: 0 | 1
}

export interface VisitRecord {
  headimgurl?: string
  /** The visitor's account name. */
  zhanghao?: string
  event?: string
  add_time?: string
}

/** `res` holds a list of records for each visitor. */
export type VisitorBucket = { time?: string; res?: VisitRecord[][] } | []

export interface VisitorLog {
  num: Numeric
  /** Today, yesterday, the day before, earlier. */
  list: Partial<Record<'list1' | 'list2' | 'list3' | 'list4', VisitorBucket>> | []
}

export interface StoreDeposit {
  promisePrice: Numeric
  /** HTML */
  promiseText: string
}

export interface DepositOffer extends StoreDeposit {
  userMoney: Numeric
  payment: Partial<Record<'app_wechat' | 'alipay' | 'baidu_pay' | 'wallet_pay', Numeric>>
  /** 0: the user has no payment password. */
  isSetPayment: Numeric
}

declare module '.' {
  interface Operations {
    'app/mch/ownIndex': { nameIn: 'm'; fields: NoFields; data: MerchantStore }

    'app/mch/agreement': { nameIn: 'm'; fields: NoFields; data: { name: string; agreement: string } }
    'app/mch/verify_store_name': { nameIn: 'm'; fields: { name: string }; data: undefined }
    /** With a licence picture it is an upload, and its name travels in `m` too. */
    'app/mch/apply': { fields: StoreApplication; data: undefined }

    'app/mch/into_set_shop': Merchant<NoFields, { list: StoreSettings[] }>
    'app/mch/set_shop': Merchant<SettingsChange>
    'app/mch/cancellation_shop': Merchant

    /** Buyers may ask this of any store. */
    'app/mch/see_my_store': Merchant<NoFields, { list: PickupStore[] }>
    'app/mch/edit_store_page': Merchant<{ id: Numeric }, { list: PickupStoreToEdit | PickupStoreToEdit[] }>
    'app/mch/add_store': Merchant<PickupStoreForm>
    'app/mch/edit_store': Merchant<PickupStoreForm & { id: Numeric }>
    'app/mch/del_store': Merchant<{ id: Numeric }>

    'app/mch/my_wallet': Merchant<NoFields, { account_money: Numeric; /** HTML */ illustrate: string }>
    /** Pages count from 0. */
    'app/mch/shop_customer': Merchant<{ page: number }, VisitorLog>

    'mch/promise/index': { fields: NoFields; data: DepositOffer }
    'mch/promise/promiseManage': { fields: { mch_id: Numeric }; data: StoreDeposit & { payDate: string } }
    'mch/promise/returnPromisePrice': { fields: { mch_id: Numeric }; data: undefined }
  }
}
