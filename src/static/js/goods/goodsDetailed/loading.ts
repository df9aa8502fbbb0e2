import type { Numeric, Sparse } from '@/api'
import type { ProductComment, ProductDetail, ProductInfo, ProductRequest, ProductStore, SkuRow } from '@/api/goods'
import type { GateHost } from '@/common/gate'
import { widen } from '@/common/html'
import { createLoader } from '@/common/loader'
import { postPublic } from '@/common/req/request'
import { adoptToken, learnUserId } from '@/common/session'
import { assign, is } from '@/common/values'
import { skuSheetOf, type SkuProduct } from '@/static/js/goods/skuSheet'
import { HOME, redirectTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { isDistributed } from '../offer'
import { pageShare } from './links'

/** Which product a page shows, and as what. */
export interface ProductKind {
  /** On the points page the id of the points goods; the product's is `goodsId` there. */
  pro_id: Numeric

  bargain?: string
  attr_id?: Numeric
  bargain_id?: Numeric

  seckill?: boolean
  /** 1: a flash sale of the platform. */
  b_type?: Numeric
  navType?: Numeric
  /** The id of the flash-sale goods. */
  id?: Numeric

  isDistribution?: string | false
  fx_id?: Numeric

  /** The price in points. */
  integral?: Numeric
  goodsId?: Numeric
}

export const productState = () => ({
  loader: createLoader(),
  pro: {} as ProductInfo,
  shop_list: {} as ProductStore,
  attribute_list: [] as SkuRow[],
  swiperPicList: [] as string[],
  mediaPath: '',
  comments: [] as ProductComment[],
  commentsTotal: 0,
  /** Empty when there is nothing to claim. */
  coupon_str: [] as string[],
  active: '' as Numeric,
  commodity_type: '' as Numeric,
  login_status: 0 as Numeric,
  cs_price: '' as Numeric,
  cs_num: 0 as Numeric,
  cs_yprice: '' as Numeric,
  ...pageShare({ pro_id: '', pro: {} }),
})

export interface LoadingHost extends GateHost, ProductKind, ReturnType<typeof productState> {
  collection: boolean
  collection_id: Numeric
  /** Of the flash-sale page, which formats the product itself. */
  _remain_time?(pro: ProductInfo): void
}

export const productIdOf = (page: ProductKind) => (page.integral ? (page.goodsId ?? '') : page.pro_id)

export function productRequest(page: ProductKind): ProductRequest {
  const pro_id = productIdOf(page)
  if (page.bargain) return { pro_id, type: 'KJ', attr_id: page.attr_id, bargain_id: page.bargain_id }
  if (page.seckill) return { pro_id, type: Number(page.b_type) === 1 ? 'PM' : 'MS', navType: page.navType, id: page.id }
  if (page.isDistribution) return { pro_id, type: 'FX', id: page.fx_id }
  if (page.integral) return { pro_id, type: 'IN', id: page.pro_id, integralNum: page.integral }
  return { pro_id }
}

async function askForProduct(page: LoadingHost) {
  const request = productRequest(page)
  const answer = await postPublic('app/product/index', request)
  if (answer.code === 200 || request.type !== 'FX') return answer
  const plain = await postPublic('app/product/index', { pro_id: page.pro_id })
  // Only their own record tells that the goods have left the distribution: a busy server refuses too.
  if (!is(plain.data?.pro?.is_distribution, 0)) return answer
  page.isDistribution = false
  return plain
}

export async function Tolvane_axios(page: LoadingHost) {
  const answer = await page.loader.run(
    () => askForProduct(page),
    (detail) => takeProduct(page, detail ?? {}),
  )
  // Only the server's own word says that the product is gone. Anything else can be tried again, and a busy server that
  // refuses a later load must not take the goods from under a buyer.
  if (!answer?.code || answer.code === 200 || page.loader.loaded) return
  page.loader.failure = ''
  await page.$page.after(300, () => redirectTo(HOME))
}

export const starOf = ({ type, collection_id }: Sparse<ProductDetail>) => ({
  collection: Number(type) > 0,
  collection_id: collection_id ?? '',
})

/** `shown` is what the chooser has in place of the main picture and the price. */
export function takeProduct(page: LoadingHost, detail: Sparse<ProductDetail>, shown?: SkuProduct) {
  const pictures = [detail.mediaCoverImg, ...(detail.pro?.img_arr ?? [])].filter(
    (picture): picture is string => !!picture,
  )
  const sent = { ...detail.pro, img_arr: pictures }
  const pro = page.seckill ? sent : formatted(sent)
  page.pro = pro
  page.swiperPicList = pictures
  page.mediaPath = detail.mediaPath ?? ''
  page.shop_list = detail.shop_list ?? {}
  page.attribute_list = detail.attribute_list ?? []
  page.comments = detail.comments || []
  page.commentsTotal = Number(detail.commentsTotal) || 0
  page.coupon_str = (Number(detail.coupon_status) === 1 && detail.coupon_str) || []
  assign(page, starOf(detail))
  page.active = detail.active ?? ''
  page.commodity_type = detail.commodity_type ?? ''
  page.login_status = detail.login_status ?? 0
  page.cs_price = detail.cs_price ?? ''
  page.cs_num = detail.cs_num ?? 0
  page.cs_yprice = detail.cs_yprice ?? ''
  assign(page, pageShare(page))

  adoptToken(detail.access_id)
  if (detail.access_id) storage.set('access_id', detail.access_id)
  if (is(detail.login_status, 1)) learnUserId(pro.user_id)

  const price = isDistributed(pro) ? pro.vip_yprice : pro.price
  const product = { imgurl: pro.photo_x, num: pro.num, price, skuBeanList: page.attribute_list, ...shown }
  const sheet = skuSheetOf(page)
  // What the buyer has confirmed, and was refused, stays chosen where it is in stock.
  sheet?.initData(product, sheet.haveSkuBean && sheet.haveSkuBean.cid)

  if (page.seckill) page._remain_time?.(pro)
}

/** What is no amount stays as it is: an absent price must not read as free. */
function twoDecimals(amount: Numeric | undefined) {
  const figure = parseFloat(String(amount))
  return Number.isNaN(figure) ? amount : figure.toFixed(2)
}

function formatted(pro: ProductInfo): ProductInfo {
  const content = widen(pro.content)
  return { ...pro, content, vip_price: twoDecimals(pro.vip_price), vip_yprice: twoDecimals(pro.vip_yprice) }
}
