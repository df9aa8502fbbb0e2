/** The sign-in gate or the personal centre. */
export interface AuthHost {
  title?: string
  showWin?: boolean
  loginTip?: string
  newRegist?: boolean
  access_id?: string
  access_id1?: boolean
  login_status?: number
  fastTap?: boolean
  changeLoginStatus?(): unknown
}

export type Done = (argument?: unknown) => unknown

/** A sign-in without a prompt. */
export type SilentCheck = (popup: AuthHost | undefined, host: AuthHost, done?: Done, argument?: unknown) => void

export interface WechatProfile {
  nickName: string
  avatarUrl: string
  gender: number
}

/** Without `encryptedData` the user has refused. */
export interface PhoneGrant {
  detail: { encryptedData?: string; iv?: string }
}
