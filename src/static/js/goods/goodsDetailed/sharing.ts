import type { Answer, Numeric } from '@/api'
import type { ProductInfo } from '@/api/goods'
import { LOGIN_AND_RETURN, type GateHost } from '@/common/gate'
import { guard } from '@/common/guard'
import { post } from '@/common/req/request'
import { posterAddress, sceneOf, shareLink, type ShareLink, type ShareWay } from '@/common/share'
import { navigateTo } from '@/platform/pages'

export interface InviteHost extends ShareLink {
  access_id: string
  pro?: ProductInfo
  showSaveEWM(kind: string): unknown
}

/** A page with a `PosterPanel` of its own. */
export interface PosterHost extends GateHost {
  fastTap: boolean
  ewmImg: string
  saveEWM: boolean
}

export async function TolvaneInvite(way: ShareWay, page: InviteHost) {
  if (!page.access_id) return void (await navigateTo(LOGIN_AND_RETURN))
  if (way === '二维码分享') return void (await page.showSaveEWM('app'))
  const { is_shop, shareHref, sharehrefTitle, shareContent } = page
  const shareImg = page.shareImg || page.pro?.img_arr?.[0] || ''
  await shareLink({ is_shop, shareHref, sharehrefTitle, shareContent, shareImg }, sceneOf(way))
}

export function TolvaneShowSaveEWM(
  _kind: string,
  page: PosterHost & { pro_id: Numeric; shareHref: string; is_jifen?: boolean },
) {
  const share_type = page.is_jifen ? 2 : undefined
  return openPoster(page, () =>
    post('app/getcode/share', { proId: page.pro_id, href: page.shareHref, share_type }, 'm'),
  )
}

export function TolvaneShopEWM(_kind: string, page: PosterHost & { shop_id: Numeric }) {
  return openPoster(page, () => post('app/getcode/share_shop', { shop_id: page.shop_id }, 'm'))
}

function openPoster(page: PosterHost, ask: () => Promise<Answer<'app/getcode/share'>>) {
  return guard(page, async () => {
    const { code, data } = await ask()
    if (code !== 200) return
    page.ewmImg = posterAddress(data?.imgUrl)
    page.saveEWM = true
  })
}
