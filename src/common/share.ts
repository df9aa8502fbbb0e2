import type { Numeric } from '@/api'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { phone, type WechatShare } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { isWebAddress, withQuery, type QueryValues } from '@/platform/url'
import { TVN_ROOT_URL } from './addresses'

/** What a page hands to the share sheet. */
export interface ShareInfo {
  /** A store is shared, not goods. */
  is_shop: boolean
  shop_id: Numeric
  sharehrefTitle: string
  shareImg: string
  shareContent: string
  /** The web link. */
  shareHref: string
  /** The route that a mini-program card opens. */
  shareHref2: string
  isDistribution: boolean
}

export const blankShare = (): ShareInfo => ({
  is_shop: false,
  shop_id: 1,
  sharehrefTitle: '',
  shareImg: '',
  shareContent: '',
  shareHref: '',
  shareHref2: '',
  isDistribution: false,
})

export type ShareWay = '微信' | '朋友圈' | '二维码分享'

export const sceneOf = (way: ShareWay) => (way === '微信' ? 'session' : 'timeline')

/** A page of the store's web app, on which shared links land. */
export const webLink = (path: string, query: QueryValues) => storage.get('h5_url') + withQuery(path, query)

/** Names the signed-in user as the referrer of whoever opens a link. */
export const referral = () => ({ isfx: true, fatherId: storage.get('user_id') })

export type ShareLink = Pick<ShareInfo, 'shareHref' | 'sharehrefTitle' | 'shareContent' | 'shareImg'> & {
  is_shop?: boolean
}

/** Sends a web link to WeChat and says how that went. */
export async function shareLink(link: ShareLink, scene: WechatShare['scene'] = 'session') {
  const { shareHref: href, sharehrefTitle: title, shareImg: imageUrl } = link
  const summary =
    link.is_shop && scene === 'session' ? `我在${title}发现了一件不错的商品，快来看看吧。` : link.shareContent
  const { shareOk, shareFail } = language.toasts.goodsDetailed
  await phone.shareToWechat({ scene, href, title, summary, imageUrl }).then(
    () => toast(shareOk),
    () => toast(shareFail),
  )
}

/** The server names a poster by its whole address or by a path under `root`. */
export function posterAddress(imgUrl: string | undefined, root = TVN_ROOT_URL): string {
  if (!imgUrl) return ''
  const joined = `${root.replace(/\/$/, '')}/${imgUrl.replace(/^\//, '')}`
  return isWebAddress(imgUrl) ? imgUrl : joined
}
