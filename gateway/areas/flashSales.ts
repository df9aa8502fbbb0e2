/*
 * Lists the flash sale sessions and their goods, and tells whether a product can still be
 * reserved. A sale's status comes from the flash sale rules.
 */
import { byId, ok, pageOf, refuse, signedIn, type Area } from '../handlers'
import '../kinds/flashSale'
import { dateTime } from '../rules/clock'
import { saleCard, saleOf, salesIn, SEC_STATUS } from '../rules/flashSales'

export const flashSales = {
  'plugin/sec/secondsLabelList': (_fields, { shop }) =>
    ok({
      list: shop.flashSales.map(({ id, startsAt }) => ({
        id,
        name: `${dateTime(startsAt).slice(11, 16)}场`,
        title: '限时秒杀',
      })),
    }),

  'plugin/sec/index': ({ id, page, needHera }, { shop }) => {
    const sales = salesIn(shop, byId(shop.flashSales, id) ?? refuse('秒杀时段不存在'))
    // With needHera "true" only sales yet to come are listed; otherwise all the others are.
    const listed = sales.filter(({ status }) => (status === SEC_STATUS.toCome) === (needHera === 'true'))
    return ok({ list: pageOf(listed, page).map(saleCard) })
  },

  'plugin/sec/getSecondsRule': () => ok({ rule: '秒杀商品数量有限，每人限购，下单后请尽快付款。' }),

  'plugin/sec/perBuy': ({ pro_id, sec_id }, context) => {
    // Called only to turn away visitors who are not signed in.
    signedIn(context)
    const { status } = saleOf(context.shop, sec_id, byId(context.shop.goods, pro_id))
    return status === SEC_STATUS.toCome ? ok() : refuse('该商品不在预约时间内')
  },
} satisfies Area
