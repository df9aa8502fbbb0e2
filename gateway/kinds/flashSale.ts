/*
 * Registers the kinds MS and PM with one shared definition. The basket takes item and sale from
 * the flash purchase and marks the order with the offer's id and the sale's end; settlement finds
 * its time slot by that id, and the deadline uses that end.
 */
import { refuse } from '../handlers'
import { MINUTE } from '../rules/clock'
import { flashPurchase, secIdIn } from '../rules/flashSales'
import { defineOrderKind } from '../rules/orderKinds'

for (const type of ['MS', 'PM'])
  defineOrderKind({
    type,
    // The coupon requests name no type.
    recognises: ({ product }) => !!secIdIn(product),
    basket(fields, context) {
      const { sale, item } = flashPurchase(context, fields.product, fields.type || fields.product_type)
      if (fields.sec_id && Number(fields.sec_id) !== sale.offer.id) refuse('商品信息有误，请返回重新选择')
      // The sale's price takes no other discount.
      return { items: [item], memberRate: 1, marks: { flashOfferId: sale.offer.id, flashEndsAt: sale.endsAt } }
    },
    coupons: 'list',
    settlement: (shop, { basket }) => ({
      time_id: shop.flashSales.find(({ offers }) => offers.some(({ id }) => id === basket.marks?.flashOfferId))?.id,
    }),
    // Whichever comes first: `orderFailure` minutes after creation or the sale's end. Without a
    // marked end only the minutes count.
    closesAt: ({ mall }, { createdAt, marks }) =>
      Math.min(createdAt + mall.orderFailure * MINUTE, marks.flashEndsAt ?? Infinity),
  })
