/*
 * Runs bargains in which friends cut the price of an offer down to its floor. An offer describes
 * the deal, and a bargain is one user's attempt at it, with its list of cuts. Record turns both
 * into a row, progress adds the helpers and the viewer's own state, and hindrance decides whether
 * a viewer may still cut. Handlers that change something require a signed-in user.
 */
import type { BargainRecord } from '@/api/bargains'
import type { Shop, User } from '../records'
import { bargainNo, type Bargain, type BargainOffer } from '../records/bargains'
import { pic } from '../records/values'
import { byId, money, ok, pageOf, refuse, signedInOr404, type Area, type Context } from '../handlers'
import { bargaining, BARGAIN, bargainOf, bargainStatus, cut, cutOf, offerOf, orderOfBargain } from '../kinds/bargains'
import { ownBargain, payBy } from '../kinds/bargains'
import { findSku } from '../rules/carts'
import { now, secondsUntil } from '../rules/clock'

const RULE = [
  '<view>1. 发起砍价后邀请好友帮砍，每位好友可砍一刀。</view>',
  '<view>2. 活动结束前砍至最低价即可购买，请在24小时内付款。</view>',
].join('')

/**
 * Also works without a bargain, when the user has not begun one: the order number is then empty
 * and the status comes from bargainStatus.
 */
function record(shop: Shop, offer: BargainOffer, bargain: Bargain | undefined) {
  const { goods, sku } = findSku(shop, offer.skuId)
  const order = orderOfBargain(shop, bargain)
  const begun = offer.startsAt <= now(shop)
  // With a price of 100.00 and a floor of 60.00 there are 40.00 to cut. After cuts of 15.00, done
  // is 15.00 and left is 25.00, measured to the floor and not to zero.
  const way = offer.price - offer.floor
  const done = money(cutOf(bargain))
  const left = money(way - cutOf(bargain))
  // The countdown runs to the start of an offer still to come and to the end of one that has
  // begun. The time for buying counts once the floor has been reached.
  return {
    goods_id: goods.id,
    attr_id: sku.id,
    bargain_id: offer.id,
    img: sku.picture,
    title: goods.title,
    order_no: bargain?.no ?? '',
    status: bargainStatus(shop, bargain),
    stock_num: sku.stock,
    isbegin: begun ? 1 : 0,
    leftTime: secondsUntil(shop, begun ? offer.endsAt : offer.startsAt),
    canbuy: bargain?.flooredAt ? secondsUntil(shop, payBy(bargain)) : 0,
    hasorder: order ? 1 : 0,
    gopay: order && !order.paidAt ? 1 : 0,
    sNo_id: order?.id,
    price: money(offer.price),
    min_price: money(offer.floor),
    free_money: money(way),
    priceDown: done,
    priceleft: left,
    success_money: done,
    original_price: left,
  } satisfies BargainRecord
}

/**
 * An empty text means the user may cut. A user who has already cut is told so first, even if the
 * bargain has since ended.
 */
function hindrance(shop: Shop, bargain: Bargain, user: User) {
  if (bargain.cuts.some(({ userId }) => userId === user.id)) return '您已帮好友砍过价了'
  if (offerOf(shop, bargain.offerId).withdrawn) return '该砍价已失效'
  return bargainStatus(shop, bargain) === BARGAIN.running ? '' : '该砍价已结束'
}

function progress({ shop, user }: Context, bargain: Bargain, cutNow = 0) {
  const offer = offerOf(shop, bargain.offerId)
  // The viewer may be looking at a friend's bargain, so their own one on the same offer is read as
  // well and sent in the self fields.
  const own = record(shop, offer, ownBargain(shop, user, offer))
  const mine = bargain.userId === user?.id
  // Neither the owner nor a visitor gets a message, which leaves the status at 200 for them.
  const message = user && !mine ? hindrance(shop, bargain, user) : ''
  const self = { selfstatus: own.status, selforder_no: own.order_no, selfhasorder: own.hasorder }
  return {
    list: { ...record(shop, offer, bargain), ...self, sNo_id: own.sNo_id },
    help_list: bargain.cuts.map(({ userId, amount }) => {
      // A helper who is not found still appears with the amount, without name or picture, so the
      // list matches the cuts.
      const { name, avatar } = byId(shop.users, userId) ?? {}
      return { user_name: name, headimgurl: avatar, bargain_money: money(amount) }
    }),
    bargain_money: money(cutNow),
    loseEfficacy: !!offer.withdrawn,
    order_no: bargain.no,
    islogin: user ? 1 : 0,
    isMyShareLink: mine ? 1 : 0,
    status: message ? 500 : 200,
    message,
  }
}

const listed = (rows: BargainRecord[], page?: string) => ok({ img: pic('banner-office'), list: pageOf(rows, page) })

export const bargains = {
  'app/bargain/bargainhome': ({ page }, { shop, user }) => {
    const offers = bargaining(shop).offers.filter(({ withdrawn }) => !withdrawn)
    const rows = offers.map((offer) => record(shop, offer, ownBargain(shop, user, offer)))
    // Failed bargains get the status -2 on this page alone; the user's own list keeps the usual
    // value.
    return listed(
      rows.map((row) => (row.status === BARGAIN.failed ? { ...row, status: -2 } : row)),
      page,
    )
  },

  'app/bargain/mybargain': ({ page }, context) => {
    const { shop } = context
    const user = signedInOr404(context)
    const own = bargaining(shop).bargains.filter(({ userId }) => userId === user.id)
    return listed(
      own.map((bargain) => record(shop, offerOf(shop, bargain.offerId), bargain)),
      page,
    )
  },

  'app/bargain/createbargain': ({ bargain_id }, context) => {
    const { shop } = context
    const user = signedInOr404(context)
    const offer = offerOf(shop, bargain_id)
    const known = ownBargain(shop, user, offer)
    // An existing bargain is returned before the checks, so repeating the request creates no
    // second one and makes no cut, even after the offer has ended.
    if (known) return ok(progress(context, known))
    // The start belongs to the period, the end does not.
    if (offer.withdrawn || offer.startsAt > now(shop) || offer.endsAt <= now(shop)) refuse('活动未开始或已结束')
    if (!findSku(shop, offer.skuId).sku.stock) refuse('库存不足')
    const all = bargaining(shop).bargains
    const bargain: Bargain = { no: bargainNo(all.length + 1), offerId: offer.id, userId: user.id, cuts: [] }
    all.push(bargain)
    // The argument is evaluated before progress runs, so the page already reflects the owner's own
    // first cut. The bargain must be in the list by then, because progress looks it up there.
    return ok(progress(context, bargain, cut(shop, bargain, user)))
  },

  'app/bargain/getgoodsdetail': ({ order_no }, context) => {
    const data = progress(context, bargainOf(context.shop, order_no))
    // A visitor gets the same data, but at the top level beside the code 404. Code and message
    // come last so that they replace those from progress.
    return context.user ? ok(data) : { ...data, code: 404, message: '请先登录' }
  },

  'app/bargain/helpbargain': ({ order_no }, context) => {
    const { shop } = context
    const user = signedInOr404(context)
    const bargain = bargainOf(shop, order_no)
    const message = hindrance(shop, bargain, user)
    if (message) refuse(message)
    // Cents divided into a number, so 1234 is sent as 12.34, unlike the formatted texts elsewhere.
    return ok({ randprice: cut(shop, bargain, user) / 100, headimgurl: user.avatar, user_name: user.name })
  },

  'app/bargain/getRule': () => ok({ rule: RULE }),
} satisfies Area
