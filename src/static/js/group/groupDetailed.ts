// What the goods page of a group buy does. Each function takes the page last.
import type { Numeric } from '@/api'
import type { GroupBuyProduct, GroupGoods, GroupSkuBean, OpenGroup } from '@/api/groups'
import { deadlineIn, earliest, type Deadline } from '@/common/countdown'
import { isLogin } from '@/common/gate'
import { guard } from '@/common/guard'
import { createLoader } from '@/common/loader'
import { postPublic } from '@/common/req/request'
import { sceneOf, shareLink, webLink, type ShareWay } from '@/common/share'
import { is } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { buy, buyingState, TolvaneShowSaveEWM, type GoodsDetailHost } from '@/static/js/goods/goodsDetailed'
import { preselected, stillOffered, stockOf, type Picks } from './choice'
import { groupKind } from './kind'
import { openHindrance, PRO_STATUS, timed, visitHindrance, type Timed } from './rules'

/** What the sheet's confirm leads to. */
export type SheetUse = 'choose' | 'alone' | 'open'

/** What the sheet shows at its confirm. */
export interface Chosen {
  /**
   * Undefined while the picks do not lead to one SKU; `_confirm` then asks for a choice.
   */
  sku?: GroupSkuBean
  numb: number
  price?: Numeric
}

export const groupGoodsState = () => ({
  ...buyingState(),
  loader: createLoader(),
  goods: {} as Partial<GroupGoods>,
  groupList: [] as Timed<OpenGroup>[],
  until: 0,
  // Does nothing by default, so `_axios` can hand over the nearest deadline even where no
  // countdown has been set up.
  setCountDown: (_deadline?: Deadline) => {},
  mask_display: false,
  use: 'choose' as SheetUse,
  picks: [] as Picks,
  num_peo: '',
  shareHref: '',
  ewmImg: '',
  saveEWM: false,
})

export interface GroupGoodsHost extends GoodsDetailHost, ReturnType<typeof groupGoodsState> {
  _mask_display(use: SheetUse): void
}

/**
 * Read from the page's query at each use, so requests and links made here stay with the source the
 * page was opened for.
 */
const kindOf = ({ $page }: GroupGoodsHost) => groupKind($page.query.a_type)

export function _axios(page: GroupGoodsHost) {
  const { pro_id, activity_no, platform_activities_id } = page.$page.query
  const ask = async () =>
    pro_id
      ? postPublic(`app/${kindOf(page).action}/getgoodsdetail`, { pro_id, activity_no, platform_activities_id }, 'm')
      : { message: '商品不存在' }
  // A page opened without `pro_id` sends no request; the loader gets a bare message in place of an
  // answer.
  return page.loader.run<GroupGoods>(ask, (data = {}) => {
    // The first load takes the preselected values. A reload keeps the buyer's picks and drops a
    // value that is gone: [12, 29] becomes [12, undefined] when 29 is no longer offered.
    page.picks = page.loader.loaded ? stillOffered(data, page.picks) : preselected(data)
    page.goods = data
    page.groupList = timed(data.groupList)
    // Ended goods close the sheet and get 0 as their deadline. `filter(Boolean)` drops that 0,
    // which would otherwise be the earliest moment of all, while the open groups still count.
    const ended = is(data.pro_status, PRO_STATUS.ended)
    if (ended) page.mask_display = false
    page.until = ended ? 0 : deadlineIn(data.leftTime)
    page.setCountDown(earliest([page.until, ...page.groupList.map(({ until }) => until)].filter(Boolean)))
  })
}

/** Takes a step behind the gate, unless something hinders it. */
function road(hindrance: typeof openHindrance, step: () => unknown, page: GroupGoodsHost) {
  return guard(page, () =>
    isLogin(
      page,
      page.$page.unlessLeft(() => {
        // Judged once the gate lets the buyer through, not at the tap, so goods reloaded in
        // between are the ones that count.
        const text = hindrance(page.goods)
        return text ? toast(text) : step()
      }),
    ),
  )
}

export const _buy = (page: GroupGoodsHost) => road(openHindrance, () => page._mask_display('open'), page)

export const _gocantuan = (sNo: string, page: GroupGoodsHost) =>
  road(visitHindrance, () => navigateTo('/pagesA/group/group_end', { sNo, ...kindOf(page).link }), page)

/**
 * Acts on the sheet's confirm according to `page.use`: 'alone' buys at once, 'open' leads to the
 * group checkout, and 'choose' just closes the sheet.
 */
export async function _confirm({ sku, numb, price }: Chosen, page: GroupGoodsHost) {
  const [noStock, noSize, noSku] = language.toasts.groupDetailed.confirm
  // No SKU and a SKU without stock get different messages.
  if (!sku || !stockOf(sku)) return toast(sku ? noStock : noSku, 1000)
  if (page.use === 'open' && !page.num_peo) return toast(noSize, 1000)
  // Closed after the checks, so a refused confirm leaves the sheet open for another choice.
  page.mask_display = false

  if (page.use === 'alone') {
    // `buy` is given the page and the SKU's id but no quantity, so the quantity has to be on the
    // page before the call.
    page.numb = numb
    await guard(page, () => buy(page, sku.cid))
  } else if (page.use === 'open') {
    // The query's `pro_id` travels on as `pid`, the name under which `groupHost` reads it back
    // from the `product` text. With 'kaituan' as `frompage` the checkout treats the purchase as
    // opening a group and sends no `ptcode`.
    const { pro_id: pid, activity_no, platform_activities_id } = page.$page.query
    const piece = { pid, cid: sku.cid, num: numb, groupnum: page.num_peo, price }
    const product: GroupBuyProduct = { ...piece, activity_no, platform_activities_id, frompage: 'kaituan' }
    await navigateTo('/pagesA/group/payfor', { product: JSON.stringify(product), returnR: 1, ...kindOf(page).link })
  }
}

export function shareHrefOf(page: GroupGoodsHost) {
  const { pro_id, activity_no } = page.$page.query
  const query = { pages: 'groupDetailed', isfx: true, pro_id, activity_no, fatherId: storage.get('user_id') }
  return webLink('pages/index/share', { ...query, ...kindOf(page).link })
}

export const showSaveEWM = (page: GroupGoodsHost) => TolvaneShowSaveEWM('app', page)

export function _invite(way: ShareWay, page: GroupGoodsHost) {
  if (way === '二维码分享') return showSaveEWM(page)
  const { shareHref, goods } = page
  const { shareContent } = language.showModal
  // Goods that have not loaded, or have no name or picture, still give a link: the general share
  // text becomes the title and the image is empty.
  const sharehrefTitle = goods.detail?.pro_name ?? shareContent
  const link = { shareHref, sharehrefTitle, shareContent, shareImg: goods.images?.[0] ?? '' }
  return shareLink(link, sceneOf(way))
}
