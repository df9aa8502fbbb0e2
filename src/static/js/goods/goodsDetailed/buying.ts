import type { Numeric } from '@/api'
import type { DirectBuyProduct } from '@/api/goods'
import { addToCart } from '@/common/cart'
import { gateOf, LOGIN_AND_RETURN, type GateHost } from '@/common/gate'
import { guard } from '@/common/guard'
import { limitState, withinLimits } from '@/common/purchaseLimit'
import { post } from '@/common/req/request'
import { skuSheetOf, type HaveSkuBean } from '@/static/js/goods/skuSheet'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { navigateTo } from '@/platform/pages'
import { withQuery, type Query } from '@/platform/url'
import { productIdOf, type ProductKind } from './loading'

const TO_CART = 2
const TO_BUY = 3

const texts = language.toasts.goodsDetailed

export const buyingState = () => ({
  fastTap: true,
  /** The page's query. */
  option: {} as Query,
  /** What the chooser's next confirm leads to. */
  type: '' as '' | typeof TO_CART | typeof TO_BUY,
  // From the chooser's confirm: the SKU, the quantity, its stock and its picture.
  haveSkuBean: '' as HaveSkuBean,
  numb: 1,
  num: 0,
  imgurl: '',
  ...limitState(),
})

export interface Purchase extends ProductKind {
  option: Query
  numb: number
  /** "pagesB" on the flash-sale page. */
  pages?: string
  commodity_type?: Numeric
}

export interface GoodsDetailHost extends GateHost, Purchase, ReturnType<typeof buyingState> {
  _axios(): unknown
  _buy(): unknown
  _shopping?(): unknown
}

export async function Tolvane_confirm(page: GoodsDetailHost) {
  if (page.num === 0) {
    page.haveSkuBean = ''
    return toast(texts.kucun, 1000)
  }
  if (!page.haveSkuBean) return toast(texts.choose, 1000)
  if (!page.type) return
  if (page.type === TO_CART) await page._shopping?.()
  if (page.type === TO_BUY) await page._buy()
}

export function Tolvane_shopping(page: GoodsDetailHost) {
  page.type = TO_CART
  return guard(page, async () => {
    const { haveSkuBean, pro_id, numb } = page
    if (!haveSkuBean) return skuSheetOf(page)?._mask_display()

    const line = { pro_id, attribute_id: haveSkuBean.cid, num: numb, type: 'addcart' } as const
    const { code } = await addToCart(line, () => post('app/product/add_cart', line))
    // After a refusal too: another choice or quantity may be needed.
    page.haveSkuBean = ''
    if (code !== 200) return void page._axios()
    skuSheetOf(page)?._mask_f()
    toast(texts.addOk, 1000)
  })
}

export const Tolvane_buy_handle = (page: GoodsDetailHost) => beginPurchase(page, (cid) => buy(page, cid))

/** Behind the gate it opens the chooser, or goes on with the SKU that was chosen there. */
export function beginPurchase(page: GoodsDetailHost, withSku: (cid: Numeric) => Promise<unknown>) {
  return guard(page, () => {
    page.type = TO_BUY
    return gateOf(page)?.handleAfterAuth(page, LOGIN_AND_RETURN, () =>
      page.haveSkuBean ? withSku(page.haveSkuBean.cid) : skuSheetOf(page)?._mask_display(),
    )
  })
}

/** For a signed-in user, inside the page's guard. */
export async function buy(page: GoodsDetailHost, cid: Numeric) {
  const product = directBuyProduct(page, cid)

  const allowed = await withinLimits(page, { product })
  page.haveSkuBean = ''
  if (allowed) await registerPurchase(page, product, confirmationOf(page, product))
  else if (!page.showNumLimitDialog) void page._axios()
}

export async function registerPurchase(page: GoodsDetailHost, product: DirectBuyProduct, confirmation: string) {
  const { code } = await post('app/product/immediately_cart', { product })
  if (code !== 200) return page.$page.after(1500, () => void page._axios())
  skuSheetOf(page)?._mask_f()
  // Who has left meanwhile must not find a checkout over another page.
  if (page.$page.isTop) await navigateTo(confirmation)
}

export function directBuyProduct(page: Purchase, cid: Numeric): DirectBuyProduct {
  const line = [{ pid: productIdOf(page) }, { cid }, { num: page.numb }]
  return JSON.stringify(page.integral ? line : [...line, { sec_id: page.option.id }])
}

/** The confirmation page of the goods' kind, with its query. */
export function confirmationOf(page: Purchase, product: DirectBuyProduct) {
  if (page.integral) return withQuery('/pagesB/integral/integral_order', { product, id: page.pro_id })
  const query = { product, isDistribution: page.isDistribution ?? false, canshu: true, returnR: 0 }
  if (page.pages === 'pagesB')
    return withQuery('/pagesB/seckill/seckillDetailsr', Number(page.b_type) === 1 ? { ...query, b_type: 1 } : query)
  return withQuery('/pagesE/pay/orderDetailsr', { ...query, commodity_type: page.commodity_type })
}
