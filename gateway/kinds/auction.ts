/*
 * Lets the winner of an auction order its goods at the price reached. The basket marks the order
 * with the auction's id, and closesAt reads that mark to find the payment deadline.
 */
import { refuse, signedIn } from '../handlers'
import { auctionOf, hasWon, orderOf, payBy, priceOf } from '../rules/auctions'
import { findSku } from '../rules/carts'
import { now } from '../rules/clock'
import { defineOrderKind } from '../rules/orderKinds'

defineOrderKind({
  type: 'JP',
  basket({ auction_id }, context) {
    const { shop } = context
    const user = signedIn(context)
    const auction = auctionOf(shop, auction_id)
    if (!hasWon(shop, auction, user.id)) refuse('您未拍得该商品')
    // The deadline itself is already too late.
    if (now(shop) >= payBy(auction)) refuse('未及时付款，商品已流拍')
    if (orderOf(shop, auction)) refuse('该竞拍已生成订单')
    // The price must follow the spread, to replace the SKU's own.
    const item = { ...findSku(shop, auction.skuId), quantity: 1, price: priceOf(auction) }
    return { items: [item], marks: { auctionId: auction.id } }
  },
  settlement: (_shop, { lines: [line] }) => ({ imgurl: line?.sku.picture, a_title: line?.goods.title }),
  closesAt: (shop, { marks }) => payBy(auctionOf(shop, marks.auctionId)),
})
