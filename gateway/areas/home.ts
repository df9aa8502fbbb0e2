/*
 * Supplies the home tab section by section, plus the category listing, the marketing page and the
 * update check. The handlers read the shop's records, shape them for the client and change
 * nothing. Goods go through shared card and filter rules, so withdrawn ones are filtered out by
 * onSale before a card is drawn. No sign-in is asked for here.
 */
import type { UpdateRecord } from '@/api/home'
import type { Documents } from '.'
import { byId, money, ok, pageOf, refuse, type Area } from '../handlers'
import { DAY } from '../rules/clock'
import { saleCard, salesIn, SEC_STATUS } from '../rules/flashSales'
import { bannerViews, goodsCard, inCategory, onSale, pointsGoods } from '../rules/views'

export const home = {
  'app.index.index_INFO': (_fields, { shop }) =>
    ok({
      banner: bannerViews(shop),
      nav_list: shop.navIcons.map(({ name, image, route, membersOnly }) => ({
        name,
        url: route,
        appimg: image,
        isPlugin: membersOnly ? 1 : 0,
      })),
    }),

  'app.index.index_SV': (_fields, { shop }) =>
    ok({
      serveZoneList: shop.serviceZones.map(({ name, subtitle, image, route }) => ({
        name,
        shortName: subtitle,
        image,
        url: route,
      })),
    }),

  // The home tab draws a card for every slot, all under one heading: one slot is enough there.
  'app.index.index_MS': (_fields, { shop }) =>
    ok({
      Seckill_list: shop.flashSales.slice(0, 1).map((slot) => ({
        id: slot.id,
        beginTime: slot.startsAt,
        secStatus: SEC_STATUS.running,
        remainingTime: slot.startsAt,
        remainingStopTime: slot.startsAt + DAY,
        list: salesIn(shop, slot)
          .filter(({ status }) => status === SEC_STATUS.running)
          .map(saleCard),
      })),
    }),

  'app.index.index_IN': (_fields, { shop }) => ok({ Integral_list: pointsGoods(shop).slice(0, 5) }),

  'app.index.index_MK': (_fields, { shop }) =>
    ok({ Marketing_list: shop.activities.map(({ picture }) => ({ activity_type: 0, plug_type: 0, logo: picture })) }),

  'app.index.index_DS': (_fields, { shop }) => {
    // A commission of 0 counts as none, so such goods are left out along with those that have no
    // commission set.
    const distributed = onSale(shop).filter((goods) => goods.commission)
    const list = distributed.map((goods) => ({
      ...goodsCard(shop, goods),
      p_id: goods.id,
      fx_price: money(goods.commission ?? 0),
    }))
    return ok({ distribution_list: { list } })
  },

  'app.index.index_SL': () => ok({ salonCount: 0, shCount: 0, xhCount: 0 }),

  'app.search.listdetail': ({ cid, page, pageSize }, { shop }) => {
    // Without a category the request is refused instead of listing all goods.
    if (!cid) refuse('请选择分类')
    // Filtering comes before paging. The other way round, a page would come up short whenever some
    // of its goods were off sale or in another category.
    const found = onSale(shop).filter((goods) => inCategory(shop, goods, cid))
    return ok({ pro: pageOf(found, page, pageSize).map((goods) => goodsCard(shop, goods)) })
  },

  'app/index/marketing': (_fields, { shop }) =>
    ok({
      Marketing_list: shop.activities.map(({ id, name, goodsIds }) => ({
        id,
        name,
        list: goodsIds.flatMap((goodsId) => byId(onSale(shop), goodsId) ?? []).map((goods) => goodsCard(shop, goods)),
      })),
    }),
} satisfies Area

/**
 * Echoes the caller's version with status 0. It returns a bare record without the ok envelope, as
 * Documents are sent.
 */
export const updateService: Documents = {
  '/gw/widgetinfo/update.php': ({ version }): UpdateRecord => ({ status: 0, version }),
}
