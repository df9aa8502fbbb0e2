/** Why a service did not deliver. A payment that ends in "failed" may still have been made: only the server knows. */
export type PhoneFailure = 'cancelled' | 'denied' | 'unavailable' | 'failed'

export class PhoneError extends Error {
  constructor(
    readonly reason: PhoneFailure,
    message: string = reason,
    readonly code: string | number = reason,
  ) {
    super(message)
  }
}

/** What to say of a failed service. Only a denial's own message names the way out, such as the phone's settings. */
export const problemOf = (error: unknown, otherwise: string) =>
  error instanceof PhoneError && error.reason === 'denied' ? error.message : otherwise

export const wasCancelled = (error: unknown) => error instanceof PhoneError && error.reason === 'cancelled'

export type Permission = 'CAMERA' | 'WRITE_EXTERNAL_STORAGE' | 'CALL_PHONE'

/** 1 granted, 0 denied this time, -1 denied for good. */
export type PermissionAnswer = 1 | 0 | -1

export type ImageSource = 'camera' | 'album'

/** What the chooser gave. `pickImages` makes the copy that is shown and sent. */
export interface ChosenImage {
  path: string
  /** May be transparent or move, and a copy would not: it goes out as it is. */
  uncopied?: boolean
  /** A small JPEG of it, for a web view that cannot read the picture itself. */
  thumbnail?: string
}

export interface WechatOrder {
  appid: string
  partnerid: string
  prepayid: string
  package: string
  noncestr: string
  timestamp: string | number
  sign: string
}

export interface WechatShare {
  scene: 'session' | 'timeline'
  title: string
  href: string
  summary?: string
  imageUrl?: string
  /** Sends a mini-program card, with `href` as its web fallback. */
  miniProgram?: { id: string; path: string }
}

export interface Place {
  latitude: number
  longitude: number
}

/** The phone's services. Each rejects with a `PhoneError` and shows no message of its own. */
export interface Phone {
  payWithWechat(order: WechatOrder): Promise<void>
  payWithAlipay(orderInfo: string): Promise<void>

  hasWechat(): Promise<boolean>
  signInWithWechat(): Promise<{ code: string }>
  signInWithApple(): Promise<{ identityToken: string }>
  shareToWechat(share: WechatShare): Promise<void>
  /** `type` 0 is the released version, 1 the test version, 2 the trial. */
  launchMiniProgram(program: { id: string; path: string; type: 0 | 1 | 2 }): Promise<void>

  /** Their paths are ones that an `<img>` can show and the request client can upload. */
  chooseImages(options: { count: number; sources: ImageSource[] }): Promise<ChosenImage[]>
  /** Downloads the picture and puts it into the album. */
  saveImage(address: string): Promise<void>
  /** Gives the path of a copy on the phone, which lasts while the app runs. */
  downloadImage(address: string): Promise<string>
  /** Opens the system's share sheet with such a copy. A browser saves it. */
  shareImage(path: string): Promise<void>
  scanCode(): Promise<string>

  /** In GCJ-02 coordinates, like every place of the server. */
  getLocation(): Promise<Place>
  openMap(place: Place & { name: string }): Promise<void>

  copy(text: string): Promise<void>
  call(number: string): Promise<void>
  addContact(contact: { name: string; phone: string; company?: string; email?: string }): Promise<void>

  requestPermission(name: Permission): Promise<PermissionAnswer>
  openAppSettings(): Promise<void>
  /** Hands a web address or an App Store link to the system; refuses everything else. */
  openAddress(address: string): Promise<void>
}
