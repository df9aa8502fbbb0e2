/*
 * Types a store's money matters: freight templates, the ledger, withdrawals and the collecting of
 * payments. A template is read as `FreightTemplateRecord` but written as `TemplateFields`, so an
 * editor has to convert between the two. Ledger calls answer entries bundled in a `Group`, while
 * collection records come as plain nested lists.
 */
import type { Numeric } from '.'
import type { Merchant } from './myStore'

export interface FreightTemplate {
  id: Numeric
  name?: string
  is_default?: Numeric
  /** 1: goods use it, so it can only be viewed. */
  is_use?: Numeric
}

type StoredRules = { freight?: Numeric; name?: string }[]

/**
 * The rules may sit in `list` or in `freight`; both are optional, so a reader must cope with
 * either one missing.
 */
export interface FreightTemplateRecord {
  name: string
  list?: StoredRules
  freight?: StoredRules
  /** The province ids of each rule, joined by ",". */
  sel_city_arr: string[]
  is_default: Numeric
  shipping_method: Numeric
}

export interface TemplateFields {
  name: string
  /** The rules as JSON text. */
  hidden_freight: string
  /**
   * Narrower than the `Numeric` of the stored record: a loaded value must become the number 0 or 1
   * before it is sent back.
   */
  is_default: 0 | 1
  shipping_method: 0 | 1
}

export interface Province {
  GroupID: Numeric
  G_CName?: string
}

export interface MerchantWithdrawal {
  id?: Numeric
  type_name?: string
  addtime?: string
  money?: Numeric
  /** 0 under review, 1 completed, 2 refused */
  status?: Numeric
  s_charge?: Numeric
  Bank_name?: string
  Bank_card_number?: string
  add_date?: string
  refuse?: string
  examine_date?: string
}

/**
 * `status` 2 is an expense here but a refusal in `MerchantWithdrawal`. `app/mch/Detail` answers
 * both shapes merged, so its status cannot be read without knowing the `type` that was asked for.
 */
export interface MerchantLedgerEntry {
  type_name?: string
  /** The order number, if it has one. */
  remake?: string
  /** 1 income, 2 expense */
  status?: Numeric
  price?: Numeric
  account_money?: Numeric
  addtime?: string
  time?: string
}

export interface Group<Entry> {
  time?: string
  res?: Entry[]
}

export interface CollectionRecord {
  sourceNickname?: string
  time?: string
  money?: Numeric
  status?: Numeric
  text?: string
}

/**
 * Shared by both account operations, so their answers can be handled alike. `page` and `pege` are
 * separate members and both must be sent.
 */
type Records = Merchant<
  { page: number; pege: number; type: number; tabIndex: 0 },
  { list: Group<MerchantLedgerEntry>[] }
>

declare module '.' {
  interface Operations {
    'app/mch/freight_list': Merchant<{ page: number; pagesize: string }, { list: FreightTemplate[] }>
    'app/mch/set_default': Merchant<{ id: Numeric }>
    'app/mch/freight_modify_show': Merchant<{ id: Numeric }, FreightTemplateRecord>
    'app/mch/freight_add': Merchant<TemplateFields>
    'app/mch/freight_modify': Merchant<TemplateFields & { id: Numeric }>
    'app/mch/freight_del': Merchant<{ id: Numeric }>
    'app/mch/get_sheng': Merchant<{ data: string; sel_city: string }, Province[]>

    /** `type` 2 withdrawals, 1 after-sales. */
    'app/mch/Detail': Merchant<
      { type: number; tabIndex: number; page: number },
      { list: Group<MerchantWithdrawal & MerchantLedgerEntry>[] }
    >
    /** Pages count from 0. */
    'app/mch/account_details': Records
    'app/mch/account_details_load': Records
    'app/mch/Withdrawal_details': Merchant<{ id: Numeric }, { list: MerchantWithdrawal }>
    'app/mch/del_Withdrawal_details': Merchant<{ id: Numeric }>

    /** `code_url` lies under the image root. */
    'app/mch/cashier': Merchant<{ type: string; money: string; remark: string }, { code_url: string; id: Numeric }>
    'app/mch/refresh': Merchant<{ id: Numeric }>
    'app/mch/collection_record': Merchant<{ page: number; pagesize: number }, { list: CollectionRecord[][] }>
  }
}
