// What the auction's pages share, above all the one before the deposit and the bidding page.
import type { ApiEnvelope, Numeric } from '@/api'
import type { AuctionDetail, AuctionListItem, AuctionProgress, AuctionRecord } from '@/api/auctions'
import type { BidRecord } from '@/api/auctions'
import type { ProductStore } from '@/api/goods'
import { hasPassed, type Deadline } from '@/common/countdown'
import { quietly, unanswered } from '@/common/guard'
import { irrevocably, type Reload } from '@/common/irrevocably'
import { createLoader } from '@/common/loader'
import type { PagedList } from '@/common/pagedList'
import { post, postDirect, postPublic } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { blankShare, type ShareInfo } from '@/common/share'
import { is } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { SignInRequired } from '@/platform/interrupted'
import { navigateTo, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { CHECKOUT, DETAIL, handOver, type LinkRecord } from './rules'

const NO_SUCH_AUCTION = 109
const POLL = 'poll'
const POLL_EVERY = 5000
const MOST_PAGES = 5

export const auctionState = () => ({
  loader: createLoader(),
  /** The page keeps its own: a link may open another auction on top, which takes the store's. */
  bindding_id: '' as Numeric,
  isfx: undefined as LinkRecord['isfx'],
  from_mark: 1,
  order: undefined as AuctionRecord | undefined,
  have_jp: true,
  is_invalid: false,
  /** The server has refused a bid or a deposit. */
  refused: false,
  is_user: false,
  shop_list: {} as ProductStore,
  bid_num: 0 as Numeric,
  threeRecords: [] as BidRecord[],
  /** Where the countdown on screen stands at zero. */
  until: 0,
  /** Sets the moment of the page's end action. The page makes it on load. */
  countDown: (_deadline?: Deadline) => {},
  /** Counts polls and accepted bids: the answer to a poll that was asked before the last of them is out of date. */
  epoch: 0,
  bid_pup: false,
  bid_value: '',
  share: blankShare(),
  qd_flag: true,
})

export type AuctionState = ReturnType<typeof auctionState>
export type AuctionPage = AuctionState & { $page: Page }
/** `lot`: the own list's record of a lot that the user has won. Only that tells whether its order is paid. */
export type Detail = Partial<AuctionDetail> & { lot?: AuctionListItem }

/** The server puts an auction's members now inside `data`, now beside it. */
export const merged = <T extends object>(answer: ApiEnvelope<T>) =>
  ({ ...answer, data: { ...answer, ...answer.data } }) as ApiEnvelope<T>

/** The share sheet, the bidding page and the checkout read the auction from the store. */
export function claim({ bindding_id }: AuctionState) {
  if (bindding_id) store.SET_BINDDING_NUM(bindding_id)
}

export function commitLot(row: AuctionListItem, head_id: Numeric) {
  const { bindding_num, bind_promise, bind_status } = handOver(row, head_id)
  store.SET_BINDDING_NUM(bindding_num)
  store.SET_BIND_PPOMISE(bind_promise)
  store.SET_BIND_STATUS(bind_status)
}

/** The next page of a list of auctions, which tells its end by a toast. */
export async function loadMore(list: PagedList<AuctionListItem>) {
  await list.more()
  if (list.ended) toast(language.loadMore.contentText.contentnomore)
}

/** By its number, for which the list of all orders has no filter. */
export const openOrder = ({ trade_no }: Partial<AuctionListItem>) =>
  navigateTo('/pagesE/order/orderSearch', { sreach_value: trade_no })

/** A page of the user's own auctions. */
export const askOwnLots = async (page: number) => merged(await post('app/auction/index', { type: 'my', page }, 'm'))

/** A direct call: the auction can be shown without it, so a refusal needs no word. */
async function findOwnLot(id: Numeric) {
  for (let page = 1; page <= MOST_PAGES; page++) {
    const fields = { type: 'my', page, access_id: sessionToken() } as const
    const rows = merged(await postDirect('app/auction/index', fields, 'm')).data?.res ?? []
    const lot = rows.find((row) => String(row.id) === String(id))
    if (lot || !rows.length) return lot
  }
  return undefined
}

export function openCheckout(id: Numeric) {
  store.SET_BINDDING_NUM(id)
  return navigateTo(CHECKOUT)
}

export function loadAuction(
  page: AuctionPage,
  operation: 'detail' | 'end_detail',
  take: (record: AuctionRecord, detail: Detail) => void,
) {
  async function ask(): Promise<ApiEnvelope<Detail>> {
    const fields = { id: page.bindding_id, isfx: page.isfx }
    const answer = fields.id ? merged(await postPublic(`app/auction/${operation}`, fields, 'm')) : undefined
    if (!answer || answer.code === NO_SUCH_AUCTION) return { code: 200 }
    const record = answer.data?.res?.[0]
    if (answer.code === 200 && !record) return { code: 0 }
    const lot = is(record?.mark, 3, 4) ? await findOwnLot(fields.id).catch(unanswered) : undefined
    return { ...answer, data: { ...answer.data, lot } }
  }
  return page.loader.run(ask, (detail = {}) => {
    const record = detail.res?.[0]
    page.have_jp = !!record
    if (record) take(record, detail)
    else page.$page.stop(POLL)
  })
}

/** Who came by a link, or was refused, is told of a withdrawal. For others it is an auction like any other. */
export const isInvalid = ({ isfx, refused }: AuctionState, { is_show, recycle }: AuctionRecord) =>
  (!!isfx || refused) && (!is(is_show, 1) || is(recycle, 1))

export function takeBids(page: AuctionState, { bid_num, res_bid }: Partial<AuctionProgress>) {
  page.bid_num = bid_num ?? 0
  page.threeRecords = res_bid ?? []
}

export function showAuction(page: AuctionState, record: AuctionRecord, detail: Detail) {
  page.order = record
  page.shop_list = detail.shop_list ?? {}
  page.is_user = Number(detail.is_user) === 1
  takeBids(page, detail)
}

export const SIGNED_OUT = 203

export function signedOut(error: unknown): ApiEnvelope<never> {
  if (error instanceof SignInRequired) return { code: SIGNED_OUT }
  throw error
}

/**
 * Polls at once and then while the auction runs, also under another page; starting it again leaves one poll.
 * It ends with its sign-in, or the popup would return with every cycle; the next show starts it again.
 * The wait for the next cycle counts from the request or from its end.
 */
export function loop(page: AuctionPage, from: 'request' | 'answer', take: (data: Partial<AuctionProgress>) => void) {
  const { $page } = page
  async function cycle() {
    if (page.from_mark !== 1 || hasPassed(page.until) || !page.have_jp || $page.closed) return $page.stop(POLL)
    const asked = ++page.epoch
    if (from === 'answer') $page.stop(POLL)
    const fields = { id: page.bindding_id, isfx: page.isfx }
    const answer = await quietly(() => postPublic('app/auction/timeRequest', fields, 'm').catch(signedOut))
    if (answer?.code === SIGNED_OUT) return $page.stop(POLL)
    if (answer?.code === 200 && asked === page.epoch) take(merged(answer).data ?? {})
    if (from === 'answer') $page.every(POLL, POLL_EVERY, cycle)
  }
  if (from === 'request') $page.every(POLL, POLL_EVERY, cycle)
  void cycle()
}

/** Inside a guard. Resolves with nothing when no answer came. */
export async function postBid(page: AuctionPage, price: number, reload: Reload) {
  const bid = () => post('app/auction/bid', { price, id: page.bindding_id }, 'm')
  const answer = await irrevocably(page.$page, bid, reload)
  // Who leads now stands below the sheet, and whoever does not see it bids against himself.
  if (answer === undefined) page.bid_pup = false
  if (answer?.code === 200) {
    page.epoch++
    page.bid_pup = false
    store.SET_BIND_PPOMISE(1)
  } else if (answer) {
    // Somebody may have bid more, or the auction may be over.
    page.refused = true
    await quietly(reload)
    toast(`${language.toasts.bidding.bidFailed},${answer.message ?? ''}`, 1000)
  }
  return answer
}

export function getGoodsDetailParams({ order }: AuctionState, link: LinkRecord, referral = ''): ShareInfo {
  const bid_str = JSON.stringify(link)
  return {
    ...blankShare(),
    shareHref: `${storage.get('h5_url')}${DETAIL.slice(1)}?bid=${encodeURIComponent(bid_str)}${referral}`,
    shareHref2: `${DETAIL}?bid=${bid_str}${referral}`,
    shareImg: order?.imgurl ?? '',
    sharehrefTitle: order?.title ?? '',
    shareContent: language.showModal.shareContent,
  }
}
