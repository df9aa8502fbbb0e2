/*
 * Serves auction lists, lot details, bidding and deposits. Amounts are kept in cents and sent as
 * formatted text, and the phase, marks and deadlines come from the auction rules. Bids are stored
 * newest first, which the leader, the latest bids and the user's own bids rely on. A user pays the
 * deposit through go_pay before bid accepts a price. Visitors may read lots and the public lists.
 */
import type { AuctionDetail, AuctionListItem } from '@/api/auctions'
import type { Instant, Shop, User } from '../records'
import { AUCTION_RULES, type Auction } from '../records/auctions'
import { figure, paragraphs } from '../records/values'
import { byId, cents, money, ok, pageOf, refuse, signedIn, type Area, type Context } from '../handlers'
import '../kinds/auction'
import { auctionOf, checkJoinable, depositNumber, hasJoined, hasWon, markOf } from '../rules/auctions'
import { orderOf, payBy, phaseOf, priceOf, tradeNumber, waitOf } from '../rules/auctions'
import { findSku } from '../rules/carts'
import { dateTime, now, secondsUntil } from '../rules/clock'
import { addressesOf } from '../rules/delivery'
import { checkPaymentPassword, payFromWallet, payingState } from '../rules/payments'
import { storeSummary } from '../rules/stores'
import { sizeOf, storeOf } from '../rules/views'

const WRONG_PASSWORD = 110
const LATEST_BIDS = 3
/**
 * The keys are the phases that phaseOf returns, the numbers what the app receives.
 */
const STATUS = { upcoming: 0, running: 1, sold: 2, failed: 3 }
const NEWS = { upcoming: '竞拍即将开始', running: '竞拍进行中', sold: '竞拍已结束', failed: '竞拍已结束' }

/**
 * Names are cut to their first character, so "Anna" is sent as "A**"; a bidder who is not found
 * becomes "**". Order and length follow the bids given.
 */
const bidRecords = (shop: Shop, bids: Auction['bids']) =>
  bids.map(({ userId, price, at }) => ({
    user_name: `${byId(shop.users, userId)?.name.charAt(0) ?? ''}**`,
    price: money(price),
    add_time: dateTime(at),
  }))

const latestBids = (shop: Shop, { bids }: Auction) => ({
  bid_num: bids.length,
  res_bid: bidRecords(shop, bids.slice(0, LATEST_BIDS)),
})

/**
 * The part that list rows and the detail page share. Titles come from the goods, but the picture
 * is that of the SKU on auction.
 */
function lot(shop: Shop, auction: Auction, user?: User) {
  const { goods, sku } = findSku(shop, auction.skuId)
  return {
    mark: markOf(shop, auction, user),
    title: goods.title,
    imgurl: sku.picture,
    price: money(auction.startPrice),
    add_price: money(auction.increment),
    pepole: auction.participants.length,
    starttime: dateTime(auction.startsAt),
    endtime: dateTime(auction.endsAt),
  }
}

function listItem(shop: Shop, auction: Auction, user?: User): AuctionListItem {
  const paid = hasJoined(auction, user?.id) ? 1 : 0
  const won = hasWon(shop, auction, user?.id)
  // Winning is not enough: the order must exist and be paid. Until then a winner gets 0 here along
  // with a trade number, if there is one.
  const is_buy = won && orderOf(shop, auction)?.paidAt ? 1 : 0
  const trade_no = won ? tradeNumber(shop, auction) : undefined
  return { id: auction.id, ...lot(shop, auction, user), is_promise: paid, is_pay: paid, is_buy, trade_no }
}

function detail({ id }: { id?: string }, context: Context) {
  const { shop } = context
  // A token that has expired is told so; a visitor may look.
  const user = context.token ? signedIn(context) : undefined
  const auction = auctionOf(shop, id)
  const { goods, sku } = findSku(shop, auction.skuId)
  const store = storeOf(shop, goods)
  // These three are taken out because the reply sends logo and name under other keys and leaves
  // is_open out; the remaining figures are spread as they are.
  const { logo, name, is_open, ...figures } = storeSummary(shop, store)
  const res_all = bidRecords(shop, auction.bids)
  const leader = res_all[0]?.user_name ?? ''
  // Times already past give 0 instead of a negative countdown.
  const secondsTo = (time: Instant) => Math.max(secondsUntil(shop, time), 0)
  // The wait is in milliseconds and rounded up, so 4200 is shown as 5 and the countdown does not
  // reach 0 while a bid would still be refused.
  const record = {
    ...lot(shop, auction, user),
    status: STATUS[phaseOf(shop, auction)],
    is_show: auction.withdrawn ? 0 : 1,
    recycle: auction.withdrawn ? 1 : 0,
    content: paragraphs(goods.subtitle) + figure(sku.picture),
    attr: sizeOf(sku),
    product_id: goods.id,
    current_price: money(priceOf(auction)),
    market_price: money(sku.price),
    promise: money(auction.deposit),
    start_second: secondsTo(auction.startsAt),
    end_second: secondsTo(auction.endsAt),
    wait_time: Math.ceil(waitOf(shop, auction, user) / 1000),
    user_name: leader,
  }
  // The user's own bids are picked by position, since the records carry masked names and no user
  // id; res_all must therefore stay aligned with auction.bids. For a visitor the id is undefined,
  // and the money is 0.
  return ok<AuctionDetail>({
    res: [record],
    is_user: user ? 1 : 0,
    is_promise: hasJoined(auction, user?.id) ? 1 : 0,
    shop_list: { shop_id: store.id, shop_logo: logo, shop_name: name, ...figures },
    money: money(user?.balance ?? 0),
    payment: { ...shop.mall.payment },
    password_status: user?.paymentPassword ? 1 : 0,
    ...latestBids(shop, auction),
    res_all,
    res_my: res_all.filter((_bid, at) => auction.bids[at]?.userId === user?.id),
    host_user: leader,
  })
}

/** What runs or is to come, by its end; then what has ended, the latest first. */
function inOrder(shop: Shop, wanted: (auction: Auction) => boolean) {
  // Filter makes a new array, so sorting leaves the shop's own list alone. With ends at 1, 2, 5
  // and 6 and the time at 3, the ended lots are the first two, and the result is 5, 6, 2, 1.
  const all = shop.auctions.filter(wanted).sort((a, b) => a.endsAt - b.endsAt)
  const ended = all.filter(({ endsAt }) => endsAt <= now(shop))
  return [...all.slice(ended.length), ...ended.reverse()]
}

export const auctions = {
  'app/auction/index': ({ type, page }, context) => {
    const { shop, user } = context
    const rows = (wanted: (auction: Auction) => boolean) =>
      pageOf(inOrder(shop, wanted), page).map((auction) => listItem(shop, auction, user))
    if (type === 'my') {
      const { id } = signedIn(context)
      return ok({ res: rows((auction) => hasJoined(auction, id)) })
    }
    // "ready" selects lots still to come; other types select those that have started. Ended lots
    // stay listed until their payment deadline, withdrawn ones are left out.
    const listed = (auction: Auction) =>
      !auction.withdrawn && now(shop) < payBy(auction) && (phaseOf(shop, auction) === 'upcoming') === (type === 'ready')
    // The trade number belongs to the winner's own list and is dropped from the public one.
    return ok({ list: rows(listed).map(({ trade_no, ...row }) => row) })
  },

  'app/auction/detail': detail,
  'app/auction/end_detail': detail,

  'app/auction/timeRequest': ({ id }, { shop }) => {
    const auction = auctionOf(shop, id)
    // The newest bid is the highest, because each must exceed the one before. With no bids this is
    // 0, not the starting price.
    const max_price = money(auction.bids[0]?.price ?? 0)
    return ok({ max_price, pepole: auction.participants.length, ...latestBids(shop, auction) })
  },

  'app/auction/startAution': ({ id }, { shop }) => ok(undefined, NEWS[phaseOf(shop, auctionOf(shop, id))]),

  'app/auction/record': ({ id }, { shop }) => ok({ res: bidRecords(shop, auctionOf(shop, id).bids) }),

  'app/auction/rule': () => ok({ my_rule: AUCTION_RULES }),

  'app/auction/bid': (fields, context) => {
    const { shop } = context
    const user = signedIn(context)
    const auction = auctionOf(shop, fields.id)
    const price = cents(fields.price)
    // With a current price of 70.00 and an increment of 5.00, the next bid must be at least 75.00.
    const lowest = priceOf(auction) + auction.increment
    // The order decides which refusal is seen: time first, then deposit, wait and price.
    // Withdrawing a lot stops bids even while it is running.
    if (phaseOf(shop, auction) !== 'running' || auction.withdrawn) refuse('不在竞拍时间内')
    if (!hasJoined(auction, user.id)) refuse('请先交纳保证金')
    if (waitOf(shop, auction, user)) refuse('出价过于频繁，请稍后再试')
    // Written as a negation so that NaN is refused too; price < lowest would let it through.
    if (!(price >= lowest)) refuse(`出价不得低于${money(lowest)}元`)
    // Added at the front, because index 0 is read as the leading bid.
    auction.bids.unshift({ userId: user.id, price, at: now(shop) })
    return ok()
  },

  'app/auction/go_pay': ({ id, type, password, address_id }, context) => {
    const { shop } = context
    const user = signedIn(context)
    const auction = auctionOf(shop, id)
    checkJoinable(shop, auction, user.id)
    const sNo = depositNumber(auction, user.id)
    const total = money(auction.deposit)
    // Other payment types take no money here: the reply hands the app the deposit number, title
    // and total beside the code, not under data.
    if (type !== 'wallet_pay') return { ...ok<never>(), sNo, title: '竞拍保证金', total }

    if (!byId(addressesOf(shop, user), address_id)) refuse('收货地址不存在')
    // The password must pass before the wallet is touched. The special code is supplied just while
    // payingState reports enterless.
    checkPaymentPassword(shop, user, password, payingState(shop, user).enterless ? WRONG_PASSWORD : undefined)
    payFromWallet({ sNo, payment_money: total }, context)
    return ok({ status: 2 })
  },
} satisfies Area
