import type { NoFields, Numeric } from '.'

export interface WalletLedgerEntry {
  /** The kind, 0 to 30: see `ledgerLine`. */
  type?: Numeric
  add_date?: string
  /** Without a sign. */
  money?: Numeric
}

export interface BankCard {
  id: Numeric
  Bank_name?: string
  /** May be masked with "*". A text, always: no number holds its digits. */
  Bank_card_number?: string
  Cardholder?: string
  branch?: string
  /** Of a store's card. */
  is_default?: Numeric
}

/** A store's card as its own operation answers it. */
export interface StoreBankCard {
  cardholder?: string
  bank_name?: string
  bank_card_number?: string
  branch?: string
  is_default?: Numeric
}

export interface BankCardFields {
  Cardholder: string
  Bank_name: string
  branch: string
  Bank_card_number: string
}

export interface WithdrawalInfo {
  bank_information: BankCard[]
  min_amount: Numeric
  max_amount: Numeric
  /** The user's balance. */
  money: Numeric
  /** The store's balance. */
  total?: Numeric
  mobile: string
  /** Ready to show. */
  service_charge: string
}

export interface WithdrawalRequest {
  bank_id: Numeric
  amoney: string
  Bank_name: ''
  Bank_card_number: ''
  Cardholder: ''
  mobile: string
  keyCode: string
  /** A refused withdrawal that is made again. */
  id: string
  branch: ''
  shop_id?: Numeric
}

export interface InviteChannel {
  name?: string
  img?: string
}

export interface InviteCampaign {
  bg_img: string
  /** The red packet. */
  sucai1_img: string
  /** The headline. */
  sucai2_img: string
  text1: string
  /** HTML */
  rule: string
}

declare module '.' {
  interface Operations {
    'app/user/details': {
      fields: NoFields
      /** `status` 1: a withdrawal is pending. */
      data: { user_money: Numeric; unit: string; status: Numeric; list: WalletLedgerEntry[] }
    }
    'app/user/wallet_detailed': { fields: { page: number; pagesize: number }; data: { list: WalletLedgerEntry[] } }
    'app/recharge/index': {
      fields: NoFields
      data: { min_cz: Numeric; payment: { alipay?: Numeric; app_wechat?: Numeric } }
    }

    /** Code 115: not signed in. */
    'app/user/into_withdrawals': { fields: { id: string; shop_id?: Numeric }; data: WithdrawalInfo }
    'app/user/withdrawals': { fields: WithdrawalRequest; data: undefined }

    'app/user/bank_list': { fields: NoFields; data: BankCard[] }
    'app/user/add_bank': { fields: BankCardFields; data: undefined }
    'app/user/del_bank': { fields: { id: Numeric }; data: undefined }
    'app/user/Verification': { fields: { Bank_name: string; Bank_card_number: string }; data: { Bank_name: string } }
    'app/MchBank/bankList': { fields: NoFields; data: { list: BankCard[] } }
    'app/MchBank/bankPage': { fields: { id: Numeric }; data: { bank: StoreBankCard[] } }
    'app/MchBank/addBank': { fields: BankCardFields & { is_default: 0 | 1 }; data: undefined }
    'app/MchBank/editBank': { fields: BankCardFields & { is_default: 0 | 1; id: Numeric }; data: undefined }
    'app/MchBank/delBank': { fields: { id: Numeric }; data: undefined }

    'app/invitation/index': {
      fields: NoFields
      data: InviteCampaign
      /** `status` 1: the campaign is on. `price` is the reward for each new user. */
      beside: { status: Numeric; share_store: InviteChannel[]; price: Numeric }
      nameIn: 'm'
    }
    /** The server knows it by this name, blanks included. */
    'app/invitation /invitation_picture ': {
      fields: NoFields
      data: undefined
      beside: { status: Numeric; url: string }
      nameIn: 'm'
    }
  }
}
