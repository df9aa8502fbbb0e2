// What the cart page asks of the server. The page runs each action inside its guard. A refused or lost change loads the
// cart again too: another phone may have been faster, or the change may have arrived.
import type { Numeric } from '@/api'
import type { CartRow, CartStoreGroup } from '@/api/cart'
import type { GoodsCard } from '@/api/catalogue'
import { cartSeen } from '@/common/cart'
import { isLogin, type GateHost } from '@/common/gate'
import { tellLostConnection } from '@/common/guard'
import type { PagedList } from '@/common/pagedList'
import { withinLimits, type LimitState } from '@/common/purchaseLimit'
import { renewRows, taken } from '@/common/renew'
import { post } from '@/common/req/request'
import { holds } from '@/common/selection'
import { listOf } from '@/common/values'
import { skuSheetOf, type SkuConfirmation } from '@/static/js/goods/skuSheet'
import { language } from '@/language'
import { showModal, toast, withLoading } from '@/platform/feedback'
import { navigateTo } from '@/platform/pages'
import { store } from '@/store'
import { countOf, exceedsStock, filledGroups, linesOf, settledQuantity, stockOf } from './lines'
import type { QuantitySaver } from './quantitySaver'

export interface CartPage extends GateHost, LimitState {
  goods: CartStoreGroup[]
  noStockList: CartStoreGroup[]
  list: PagedList<GoodsCard>
  load: boolean
  access_id1: boolean
  manage: boolean
  selectArray: CartRow[]
  saver: QuantitySaver
  shopping_id: Numeric
  changeAttrNum: number
}

const COMMODITY_TYPE = 0

const texts = language.shoppingCart

export const recount = (page: CartPage) => store.SET_CART_NUM(countOf(linesOf(page.goods)))

const renewGroups = (shown: CartRow[], groups: CartStoreGroup[]) =>
  groups.map((group) => ({ ...group, list: renewRows(shown, listOf(group.list)) }))

/** Every page of recommendations brings the whole cart with it. */
function startLoading(page: CartPage) {
  return page.list.start({
    async ask(tj_page) {
      await page.saver.idle()
      for (const line of linesOf(page.goods)) if (page.saver.answered(line)) taken(line, 'num')
      const fields = { cart_id: store.knownLines(), page: tj_page, pro_type: COMMODITY_TYPE }
      const answer = await post('app/cart/indexNew', fields)
      return { ...answer, data: answer.data || {} }
    },
    rows({ data, data0, list, login_status }) {
      page.goods = renewGroups(linesOf(page.goods), filledGroups(data))
      page.noStockList = filledGroups(data0)
      const lines = linesOf(page.goods)
      page.selectArray = page.selectArray.filter((line) => holds(lines, line))
      page.access_id1 = String(login_status) !== '0'
      page.load = true
      cartSeen()
      recount(page)
      return list
    },
    refused({ signedOut }) {
      // A server that is busy has neither lost the cart nor signed anybody out.
      if (!signedOut) return
      page.goods = []
      page.selectArray = []
      page.access_id1 = false
      page.load = true
    },
  })
}

export const loadCart = (page: CartPage) => (page.load ? page.list.refresh() : startLoading(page))

async function deleteLines(lines: CartRow[]) {
  const cart_id = lines.map(({ id }) => Number(id))
  const answer = await withLoading('', () => post('app/cart/delcart', { cart_id }))
  if (answer.code === 200) store.SET_NCART(store.knownLines().filter((id) => !cart_id.includes(Number(id))))
  return answer
}

const confirmed = async (content: string) => (await showModal({ content })).confirm

export async function deleteSelection(page: CartPage) {
  const lines = page.selectArray
  if (!lines.length) return toast(texts.chooseDelPro, 1000)
  while (page.$page.isTop && (await confirmed(texts.delDisc))) {
    try {
      await deleteLines(lines)
      page.manage = true
      page.selectArray = []
      return loadCart(page)
    } catch (error) {
      tellLostConnection(error)
    }
  }
}

export async function clearInvalid(page: CartPage) {
  if (!(await confirmed('确认删除失效商品吗？'))) return
  const answer = await deleteLines(linesOf(page.noStockList)).catch(tellLostConnection)
  if (answer?.code === 200) toast(answer.message)
  await loadCart(page)
}

export async function openSkuChange(page: CartPage, line: CartRow) {
  const { id, imgurl, price, stock, attribute_id } = line
  const { code, data } = await post('app/cart/dj_attribute', { pro_id: id, cart_id: id })
  if (code !== 200) return loadCart(page)
  if (!data?.[0]) return
  page.shopping_id = id
  page.changeAttrNum = Number(settledQuantity(line))
  const sheet = skuSheetOf(page, 'attrModal1')
  sheet?.initData({ imgurl, price, num: stock, skuBeanList: data[0].attribute_list }, stockOf(line) ? attribute_id : '')
  sheet?._mask_display()
}

export async function changeSku(page: CartPage, { haveSkuBean }: SkuConfirmation) {
  if (!haveSkuBean) return toast(texts.chooseAttrTips, 1000)
  if (page.changeAttrNum > haveSkuBean.skus.Stock) return toast(texts.kucunTips)
  await page.saver.idle()
  const change = { cart_id: page.shopping_id, attribute_id: haveSkuBean.cid }
  await post('app/cart/modify_attribute', change).catch(tellLostConnection)
  await loadCart(page)
}

export async function checkout(page: CartPage) {
  if (!page.selectArray.length) return toast(texts.choosePayPro, 1000)
  await isLogin(page, async () => {
    // Read only now: the screen stayed usable during the token check.
    const lines = page.selectArray
    if (!lines.length || !page.manage) return
    // A tap on a button does not take the focus out of a field on every phone.
    for (const line of lines) line.num = settledQuantity(line)
    if (lines.some(exceedsStock)) return toast('商品库存不足')

    const goods = lines.map(({ num, id }) => ({ num, cart_id: Number(id) }))
    const ids = goods.map(({ cart_id }) => cart_id)
    const update = await withLoading('', async () => {
      await page.saver.idle()
      return (await withinLimits(page, { productType: 'GM', cart_id: ids }))
        ? post('app/cart/up_cart', { goods })
        : undefined
    })
    // A line that is gone would stop every further try too.
    if (!update) return loadCart(page)
    for (const line of lines) taken(line, 'num')
    if (!page.$page.isTop) return
    if (update.code === 200) return handOver(ids)
    if (update.code === 404) return toast(texts.payFail, 1000)
    toast(texts.kucunTips, 1000)
    await page.$page.after(1000, () => loadCart(page))
  })
}

function handOver(ids: number[]) {
  store.SET_CART_ID(ids)
  store.SET_ADDRESS_ID('')
  const query = { cart_id: ids.join(','), canshu: true, returnR: 1, commodity_type: COMMODITY_TYPE }
  return navigateTo('/pagesE/pay/orderDetailsr', query)
}
