import type { Numeric } from '@/api'
import type { ProductInfo } from '@/api/goods'
import { blankShare, webLink, type ShareInfo } from '@/common/share'
import { withQuery } from '@/platform/url'
import type { ProductKind } from './loading'

type Sharer = ProductKind & { pro: ProductInfo }

/** Lands on the goods page, whichever page shares it, and names the sharer as referrer. */
function goodsLinks({ pro_id: productId, pro }: Sharer, distribution?: { fx_id?: Numeric }) {
  const mode = distribution && { isDistribution: true }
  const referral = { fatherId: pro.user_id, ...distribution }
  const landing = { pages: 'goodsDetailed', productId, isfx: true, ...mode, ...referral }
  return {
    shareHref: webLink('pages/index/share', landing),
    shareHref2: withQuery('/pagesE/goods/goodsDetailed', { productId, ...mode, isfx: true, ...referral }),
  }
}

const shareTexts = ({ name = '' }: ProductInfo) => ({ sharehrefTitle: name, shareContent: name })

/** The record for the share sheet. */
export function goodsShare(page: Sharer, shareImg = ''): ShareInfo {
  const isDistribution = !!page.isDistribution
  const links = goodsLinks(page, isDistribution ? { fx_id: page.fx_id } : undefined)
  return { ...blankShare(), ...links, ...shareTexts(page.pro), shareImg, isDistribution }
}

/** The fields of a page that shares by `TolvaneInvite`. */
export function pageShare(page: Sharer) {
  const { pro_id, pro, id, goodsId, integral } = page
  const flashSale = 'pagesB/seckill/seckill_detail'
  const referral = { isfx: true, fatherId: pro.user_id }
  const links = goodsLinks(page)
  if (page.seckill) links.shareHref2 = withQuery(flashSale, { pro_id, navType: 1, id, ...referral })
  if (integral)
    links.shareHref2 = withQuery('pagesB/integral/integral_detail', { pro_id, goodsId, integral, ...referral })
  return {
    ...links,
    ...shareTexts(pro),
    shareHref3: webLink(flashSale, { is_share: true, pro_id, navType: 1, id }),
    shareImg: pro.photo_x ?? '',
  }
}
