import type { NoFields, Numeric } from '.'

/** 1 sign-in, 2 registration, 3 phone, 4 login password, 5 payment password, 6 withdrawal. Recovery names none. */
export type SmsPurpose = 1 | 2 | 3 | 4 | 5 | 6

export interface SignedInUser {
  access_id?: string
  user_id?: string
  mobile?: string
}

/** What WeChat or Apple tell about a person. */
interface Profile {
  newRegist: boolean
  session_key: string
  headimgurl: string
  nickName: string
  sex: Numeric
  unionid: string
}

export interface ProviderAnswer extends Profile {
  openid: string
  /** The account has a phone. */
  is_binding: boolean
  /** Absent for a new account. */
  user?: SignedInUser
}

/** The proof of a WeChat or Apple sign-in and, for a new account, what the server answered to it. */
export interface PendingAccount extends Partial<Profile> {
  code?: string
  identityToken?: string
  openId?: string
}

interface PhoneProof {
  fields: { phone: string; keyCode: string }
  data: unknown
}

interface Completion {
  fields: PendingAccount & { phone: string }
  data: { access_id: string; openid: string; user: SignedInUser }
}

declare module '.' {
  interface Operations {
    /** Refuses with 220 when asked too often and with 219 when the store cannot send. */
    'app/user/secret_key': { fields: { phone: string; message_type?: 0; message_type1?: SmsPurpose }; data: unknown }

    'app/login/login': {
      /** `phone` is an account name or a phone number. */
      fields: { phone: string; password: string; clientid: string; pid?: string }
      data: { access_id: string; user_id: string; sellOrderNum: Numeric; user: { mobile?: string } }
    }
    'app/register/login': {
      fields: { phone: string; keyCode: string; clientid: string; pid?: string }
      /** `y_password` 0: the account has no password yet. */
      data: { access_id: string; y_password: Numeric; user_id?: string }
    }
    'app/login/user_register': {
      /** `userId` is the account name. */
      fields: { phone: string; password: string; keyCode: string; userId: string; store_type: 2; pid?: string }
      data: { access_id: string; user_id?: string }
    }

    'app/login/forget_zhanghao': { fields: { zhanghao: string }; data: { mobile: string } }
    'app/login/forget_code': PhoneProof
    'app/login/forgotpassword': { fields: { phone: string; password: string; keyCode: string }; data: unknown }

    'app/login/wxLogin': { fields: { code: string }; data: ProviderAnswer }
    'app/login/appleLogin': { fields: { identityToken: string }; data: ProviderAnswer }
    'app/login/wxBindPhone': PhoneProof
    'app/login/appleBindPhone': PhoneProof
    'app/login/wxBindPhoneNew': PhoneProof
    'app/login/appleBindPhoneNew': PhoneProof
    /** Both refuse with -1 when the pending account cannot be completed any more. */
    'app/login/wxLoginNext': Completion
    'app/login/appleLoginNext': Completion

    'app.user.unActivited_agreement': { fields: NoFields; data: { content: string } }
  }
}
