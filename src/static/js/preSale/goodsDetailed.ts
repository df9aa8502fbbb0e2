// The presale's goods page, where it differs from the ordinary one.
import type { SellGoodInfo } from '@/api/presale'
import { createCountDown, CROWD, type Deadline } from '@/common/countdown'
import { widen } from '@/common/html'
import { postPublic } from '@/common/req/request'
import { assign } from '@/common/values'
import { withQuery } from '@/platform/url'
import { beginPurchase, directBuyProduct, goodsDetailState, registerPurchase } from '../goods/goodsDetailed'
import { takeProduct, type GoodsDetailHost, type LoadingHost } from '../goods/goodsDetailed'
import { nextTurn, windowsOf, type Windows } from './terms'

export { Tolvane_collection, Tolvane_confirm } from '../goods/goodsDetailed'

export const presaleState = () => ({
  ...goodsDetailState(),
  sellGoodInfo: {} as SellGoodInfo,
  Start_pre: false,
  ent_pre: false,
  setCountDown: (_deadline?: Deadline) => {},
})

export interface PresaleDetailHost extends LoadingHost, Windows {
  sellGoodInfo: SellGoodInfo
  setCountDown(deadline?: Deadline): void
}

const showWindows = (page: PresaleDetailHost) => assign(page, windowsOf(page.sellGoodInfo, page))

/** Those who wait for a window see it open, whether or not the load that follows gets through. */
export function awaitWindows(page: PresaleDetailHost) {
  const load = createCountDown(page.$page, () => Tolvane_axios(page), { loader: page.loader, spread: CROWD })
  const turn = createCountDown(page.$page, () => {
    showWindows(page)
    turn(nextTurn(page.sellGoodInfo))
  })
  page.setCountDown = (moment) => {
    turn(moment)
    load(moment)
  }
}

export async function Tolvane_axios(page: PresaleDetailHost) {
  const answer = await page.loader.run(
    () => postPublic('app/product/index', { pro_id: page.pro_id }),
    (detail = {}) => {
      page.sellGoodInfo = detail.sellGoodInfo ?? {}
      showWindows(page)
      page.setCountDown(nextTurn(page.sellGoodInfo))
      const shown = { imgurl: detail.pro?.img_arr?.[0], price: detail.qj_price }
      takeProduct(page, { ...detail, mediaCoverImg: undefined }, shown)
      page.pro.content = widen(detail.pro?.content, { tables: true })
    },
  )
  if (answer?.data) page.login_status = answer.data.login_status ?? 0
}

/** No limit is checked, and whatever the query says, the purchase is no flash sale. */
export const Tolvane_buy_handle = (page: GoodsDetailHost) =>
  beginPurchase(page, (cid) => {
    const product = directBuyProduct({ pro_id: page.pro_id, numb: page.numb, option: {} }, cid)
    const query = { product, isDistribution: false, canshu: true, returnR: 0, commodity_type: page.commodity_type }
    page.haveSkuBean = ''
    return registerPurchase(page, product, withQuery('/pagesC/preSale/orderDetailsr', query))
  })
