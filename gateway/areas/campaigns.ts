/*
 * Lets stores register SKUs for platform campaigns and follow them through review. An entry starts
 * as pending and is approved once the review time has passed; it can be withdrawn to a draft,
 * changed and submitted again, or deleted as a draft. Approved entries can have stock added.
 * Handlers first settle which store is acting, and campaign stock is checked against the SKU's
 * stock whenever it is set.
 */
import type { CampaignProduct, PlatformCampaign } from '@/api/storePromotions'
import type { Shop, Sku, Store } from '../records'
import { costOf, REVIEW, type Campaign, type CampaignEntry } from '../records/campaigns'
import {
  byId,
  listFrom,
  money,
  nextId,
  ok,
  pageOf,
  refuse,
  signedIn,
  type Area,
  type Context,
  type Wire,
} from '../handlers'
import { findSku } from '../rules/carts'
import { dateTime, now, REVIEW_TIME, timed } from '../rules/clock'
import { ownStore, storeOwnedBy } from '../rules/merchants'
import { goodsOf } from '../rules/stores'
import { brandView, categoryView, inCategory, matches, sizeOf } from '../rules/views'

/**
 * Some replies carry a second code and message inside their data; this is spread into those.
 */
const INNER_OK = { code: 200, message: '操作成功' }

/**
 * Keyed by campaign type and spread into the details, so a new type needs its own entry here.
 */
const RULES = {
  pt: { group_man: 3, group_time: 24, group_kai_num: 2, group_can_num: 5, group_can_again: 1 },
  ms: { free_freight: 1, buy_time1: '10:00-12:00、20:00-22:00', default_num: 2 },
}

timed((shop) => {
  for (const entry of shop.campaignEntries) {
    // With a submission at 1000 and a review time of 500, the entry is approved from 1500 on.
    // Entries without a submission time stay pending.
    const due = entry.review === REVIEW.pending && entry.submittedAt && entry.submittedAt + REVIEW_TIME <= now(shop)
    if (due) entry.review = REVIEW.approved
  }
})

const findCampaign = (shop: Shop, id: string | undefined) => byId(shop.campaigns, id) ?? refuse('活动不存在')

const entriesOf = (shop: Shop, store: Store, campaign: Campaign) =>
  shop.campaignEntries.filter(({ storeId, campaignId }) => storeId === store.id && campaignId === campaign.id)

/** These requests name no store, so the entry must be one of the user's own, in one of these states. */
function ownEntry(context: Context, id: string | undefined, ...states: number[]) {
  const store = storeOwnedBy(context.shop, signedIn(context))
  const entry = byId(context.shop.campaignEntries, id)
  // An unknown entry and one of another store get the same answer. A user without a store is
  // refused as well, since undefined matches no store id.
  if (!entry || entry.storeId !== store?.id) refuse('活动商品不存在')
  // The state may have moved on since the app drew its page, for instance by approval, so it is
  // checked again here.
  return states.includes(entry.review) ? entry : refuse('该商品的审核状态已变化')
}

/**
 * Accepts whole numbers from 1, as text or number; "0", "05" and "1.5" are refused. The full stock
 * of the SKU is still allowed.
 */
function stockWithin(sku: Sku, wanted: unknown) {
  if (!/^[1-9]\d*$/.test(String(wanted))) refuse('请填写正确的活动库存')
  return Number(wanted) <= sku.stock ? Number(wanted) : refuse('活动库存不能大于总库存')
}

/** The store's SKUs that are not registered yet. */
function candidatesOf(shop: Shop, store: Store, campaign: Campaign) {
  // Entries count in whatever state they are, so a draft or rejected SKU must be resubmitted or
  // deleted instead of being registered again.
  const registered = entriesOf(shop, store, campaign).map(({ skuId }) => skuId)
  return goodsOf(shop, store)
    .filter(({ presale }) => !presale)
    .flatMap((goods) => goods.skus.filter(({ id }) => !registered.includes(id)).map((sku) => ({ goods, sku })))
}

/**
 * The status is 1 before the period, 2 from its first moment and 3 from its end, which no longer
 * belongs to it.
 */
const campaignRow = (shop: Shop, { id, type, name, picture, period }: Campaign): PlatformCampaign => ({
  id,
  type,
  name,
  image: picture,
  starttime: dateTime(period.from),
  endtime: dateTime(period.to),
  status: now(shop) < period.from ? 1 : now(shop) < period.to ? 2 : 3,
})

function entryRow(shop: Shop, { id, skuId, price, stock, review, reason }: CampaignEntry): CampaignProduct {
  const { goods, sku } = findSku(shop, skuId)
  // The first number is the stock set aside for the campaign, the second what the SKU has in
  // total.
  const figures = { price: money(price), costprice: money(costOf(sku)), num: stock, num1: sku.stock }
  return {
    id,
    img: sku.picture,
    group_title: goods.title,
    names: sizeOf(sku),
    ...figures,
    audit_status: review,
    reason,
  }
}

/**
 * Builds the handler for one campaign type. Both requests share the steps, and a campaign of the
 * other type is refused.
 */
const register = (type: Campaign['type']) => (fields: Wire<'app/platform_activities/add_pt_pro'>, context: Context) => {
  const { shop } = context
  const store = ownStore(context, fields.mch_id)
  const campaign = findCampaign(shop, fields.platform_activities_id)
  if (campaign.type !== type) refuse('请选择正确的活动类型')
  if (now(shop) < campaign.registration.from || now(shop) >= campaign.registration.to) refuse('不在报名时间内')

  const candidates = candidatesOf(shop, store, campaign)
  const rows = listFrom<Record<string, unknown>>(fields.data)
  // The rows are all checked before the first entry is stored, so one bad row means that nothing
  // is registered.
  const entries = rows.map(({ id, pid, price, num }) => {
    // SKU and goods must belong together, and the SKU must be among this store's candidates, which
    // keeps out presale goods and those already registered.
    const { sku } =
      candidates.find(({ goods, sku }) => sku.id === Number(id) && goods.id === Number(pid)) ??
      refuse('商品不存在或已报名')
    if (!(Number(price) > 0)) refuse('请填写正确的活动价')
    // Rounding is needed because 19.99 * 100 comes out just below 1999 in floating point.
    return { skuId: sku.id, price: Math.round(Number(price) * 100), stock: stockWithin(sku, num) }
  })
  if (!entries.length) refuse('请选择商品')
  const submitted = { campaignId: campaign.id, storeId: store.id, review: REVIEW.pending, submittedAt: now(shop) }
  // The id is taken anew for each push, so that it accounts for the entry added just before.
  for (const entry of entries) shop.campaignEntries.push({ id: nextId(shop.campaignEntries), ...entry, ...submitted })
  return ok()
}

export const campaigns = {
  'app/platform_activities/index': ({ mch_id, page }, context) => {
    const { shop } = context
    const store = ownStore(context, mch_id)
    const joined = (campaign: Campaign) => Number(entriesOf(shop, store, campaign).length > 0)
    return ok(
      pageOf(shop.campaigns, page).map((campaign) => ({ ...campaignRow(shop, campaign), status1: joined(campaign) })),
    )
  },

  'app/platform_activities/activity_details': ({ id }, context) => {
    signedIn(context)
    const campaign = findCampaign(context.shop, id)
    const { from, to } = campaign.registration
    return ok([
      {
        ...campaignRow(context.shop, campaign),
        join_starttime: dateTime(from),
        join_endtime: dateTime(to),
        ...RULES[campaign.type],
      },
    ])
  },

  'app/platform_activities/listdetail': (fields, context) => {
    const { shop } = context
    const all = candidatesOf(shop, ownStore(context, fields.mch_id), findCampaign(shop, fields.platform_activities_id))
    const found = all
      .filter(({ goods }) => inCategory(shop, goods, fields.cid) && matches(goods, fields.product_title))
      .filter(({ goods }) => !fields.brand_id || goods.brandId === Number(fields.brand_id))
    // Categories and brands are drawn from all candidates, not from the filtered ones, so choosing
    // a filter does not remove the other choices. Those without a candidate are left out.
    const stocked = ({ id }: { id: number }) => all.some(({ goods }) => inCategory(shop, goods, String(id)))
    return ok({
      ...INNER_OK,
      pro: pageOf(found, fields.page).map(({ goods, sku }) => ({
        id: goods.id,
        attr_id: sku.id,
        name: goods.title,
        img: sku.picture,
        attr: sizeOf(sku),
        price: money(sku.price),
        num: sku.stock,
        costprice: money(costOf(sku)),
      })),
      attr: shop.categories.filter(stocked).map(({ id, name, children }) => ({
        cid: id,
        pname: name,
        res: children.filter(stocked).map(categoryView),
      })),
      brand_class_list: shop.brands.filter(({ id }) => all.some(({ goods }) => goods.brandId === id)).map(brandView),
    })
  },

  'app/platform_activities/add_pt_pro': register('pt'),
  'app/platform_activities/add_ms_pro': register('ms'),

  'app/platform_activities/pro_list': ({ mch_id, id, type }, context) => {
    const { shop } = context
    const entries = entriesOf(shop, ownStore(context, mch_id), findCampaign(shop, id))
    // Type "0" shows the approved entries, other values the rest: drafts, pending and rejected.
    const shown = entries.filter(({ review }) => (review === REVIEW.approved) === (type === '0'))
    return ok({ ...INNER_OK, pro: shown.map((entry) => entryRow(shop, entry)) })
  },

  'app/platform_activities/modify_pro': ({ id, type, num }, context) => {
    const { shop } = context
    // Type "0" withdraws a pending entry to a draft; other values resubmit a draft or a rejected
    // one.
    if (type === '0') {
      ownEntry(context, id, REVIEW.pending).review = REVIEW.draft
      return ok(undefined, '已撤销')
    }
    const entry = ownEntry(context, id, REVIEW.draft, REVIEW.rejected)
    // Without a new number the old stock is kept, but it is checked again, as the SKU may have
    // sold in the meantime.
    const stock = stockWithin(findSku(shop, entry.skuId).sku, num ?? entry.stock)
    // Resubmitting clears the old reason and starts the review time afresh; with the earlier time
    // the entry could be approved at once.
    Object.assign(entry, { stock, review: REVIEW.pending, reason: undefined, submittedAt: now(shop) })
    return ok(undefined, '已提交审核')
  },

  'app/platform_activities/del_pro': ({ id }, context) => {
    // A pending entry has to be withdrawn before it can be deleted. Once deleted, its SKU can be a
    // candidate again.
    const entry = ownEntry(context, id, REVIEW.draft)
    context.shop.campaignEntries = context.shop.campaignEntries.filter((other) => other !== entry)
    return ok(undefined, '删除成功')
  },

  'app/platform_activities/add_num': ({ id, num }, context) => {
    const entry = ownEntry(context, id, REVIEW.approved)
    const { sku } = findSku(context.shop, entry.skuId)
    // The inner call checks the added number and the outer one the total. With 30 registered, 20
    // more and 45 in stock, 20 passes but 50 is refused and the entry stays at 30.
    entry.stock = stockWithin(sku, entry.stock + stockWithin(sku, num))
    return ok(undefined, '追加成功')
  },
} satisfies Area
