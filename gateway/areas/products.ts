/*
 * Serves the merchant's side of the product catalogue: uploading and editing, choosing categories
 * and attributes, shelving, restocking, and copying goods from the platform. Handlers that touch a
 * store first pass through ownStore, directly or by way of ownProduct, so a caller reaches just
 * the store and goods that are theirs. Deletion is a status, and rangeOf hides such goods from the
 * rest of the code here. Handlers that write do their checks first and change the shop last, so a
 * refusal leaves the stock and the goods as they were.
 */
import type { AttrGroup } from '@/api/products'
import type { Goods, Shop, Store } from '../records'
import { ATTRIBUTES } from '../records/products'
import {
  byId,
  entriesIn,
  inYuan,
  listFrom,
  ok,
  pageOf,
  refuse,
  signedIn,
  type Area,
  type Context,
  type Wire,
} from '../handlers'
import { merchantOf, ownStore } from '../rules/merchants'
import { brandsOf, categoryTree, formOptions, newIn, nextSkuId } from '../rules/products'
import { ownTemplate, productForm, saveProduct, shelfState, warningLevel } from '../rules/products'
import { attributeGroups, brandView, categoryView, cheapestSku, inCategory, matches, stockOf } from '../rules/views'

const rangeOf = (shop: Shop, store: Store) =>
  shop.goods.filter(({ storeId, status }) => storeId === store.id && status !== 'deleted')

/**
 * A product that is deleted, belongs to another store or does not exist is refused with the same
 * message.
 */
function ownProduct(context: Context, { shop_id, p_id }: Wire<'app/mch/modify'>) {
  const store = ownStore(context, shop_id)
  return { store, goods: byId(rangeOf(context.shop, store), p_id) ?? refuse('商品不存在') }
}

const row = (goods: Goods) => ({
  id: goods.id,
  imgurl: goods.pictures[0],
  product_title: goods.title,
  price: inYuan(cheapestSku(goods).price),
  num: stockOf(goods),
})

/**
 * The filter in rangeOf returns a new array, so sorting it in place leaves the order of shop.goods
 * alone.
 */
function ownPage({ shop_id, page }: Wire<'app/mch/my_merchandise_load'>, context: Context) {
  const newestFirst = rangeOf(context.shop, ownStore(context, shop_id)).sort((one, other) => other.id - one.id)
  const list = pageOf(newestFirst, page).map((goods) => ({
    ...row(goods),
    stockWarn: warningLevel(goods),
    volume: goods.sold,
    status: shelfState(goods),
  }))
  return ok({ list })
}

/**
 * Since rangeOf leaves out deleted goods, deleting a copy makes its platform original available to
 * the store again.
 */
function pickable(shop: Shop, store: Store) {
  if (!merchantOf(shop, store).mayPickPlatformGoods) refuse('店铺未开通自选商品')
  const taken = rangeOf(shop, store).map(({ pickedFrom }) => pickedFrom)
  return shop.platformGoods.filter(({ id }) => !taken.includes(id))
}

/**
 * The filters run before the page is cut, so pages stay full. Of the two category fields,
 * product_class_id1 wins when it is filled in; an empty brand places no limit.
 */
function platformPage(fields: Wire<'app/mch/add_goods_page_load'>, context: Context) {
  const found = pickable(context.shop, ownStore(context, fields.shop_id))
    .filter((goods) => inCategory(context.shop, goods, fields.product_class_id1 || fields.product_class_id))
    .filter((goods) => !fields.brand_id || goods.brandId === Number(fields.brand_id))
    .filter((goods) => matches(goods, fields.proName))
  return pageOf(found, fields.page).map(row)
}

/**
 * Gives one column of the category picker, wrapped in an array. A parent without children gives an
 * empty array instead of an empty column, which callers test by length.
 */
function level(shop: Shop, parentId: number, current?: number) {
  const entries = categoryTree(shop)
    .filter((category) => category.parentId === parentId)
    .map(({ id, name }) => ({ cid: id, pname: name, status: id === current }))
  return entries.length ? [entries] : []
}

export const products = {
  'app/mch/upload_merchandise_page': ({ shop_id }, context) =>
    ok(formOptions(context.shop, ownStore(context, shop_id))),

  'app/mch/modify': (fields, context) => {
    const { store, goods } = ownProduct(context, fields)
    return ok(productForm(context.shop, store, goods))
  },

  'app/mch/see': ({ shop_id, p_id }, context) => {
    const store = ownStore(context, shop_id)
    // The product comes from the platform's goods, not the store's own; the store serves the
    // ownership check and the form.
    return ok(productForm(context.shop, store, byId(context.shop.platformGoods, p_id) ?? refuse('商品不存在')))
  },

  'app/mch/upload_merchandise': (fields, context) => {
    const store = ownStore(context, fields.shop_id)
    // Without a p_id this is a new product, and the right to upload is asked for just then.
    // Editing an existing one needs it off the shelf first.
    const earlier = fields.p_id ? ownProduct(context, fields).goods : undefined
    if (earlier?.status === 'onSale') refuse('请先下架商品')
    if (!earlier && !merchantOf(context.shop, store).mayUpload) refuse('店铺未开通上传商品')
    saveProduct(context, store, fields, earlier)
    return ok()
  },

  'app/mch/del': ({ shop_id }, context) => {
    ownStore(context, shop_id)
    return ok()
  },

  'app/mch/get_class': ({ shop_id, class_str }, context) => {
    ownStore(context, shop_id)
    const { shop } = context
    const current = byId(categoryTree(shop), class_str)
    const below = level(shop, current?.id ?? 0)
    // A category with children shows those children. A leaf shows its own siblings with itself
    // marked, so the picker never opens on an empty column for it. With no category found, the top
    // level under parent 0 is shown.
    const class_list = below.length ? below : level(shop, current?.parentId ?? 0, current?.id)
    return ok({ list: { class_list, brand_list: brandsOf(shop, class_str) } })
  },

  'app/mch/choice_class': ({ shop_id, cid }, context) => {
    ownStore(context, shop_id)
    const { id } = byId(categoryTree(context.shop), cid) ?? refuse('分类不存在')
    return ok({ list: { class_list: level(context.shop, id), brand_list: brandsOf(context.shop, id) } })
  },

  'app/mch/get_attribute_name': ({ attribute_str }, context) => {
    signedIn(context)
    const chosen = entriesIn(attribute_str)
    // The known names come first and the chosen ones are added if new, the set dropping repeats.
    // The ids sent are positions in this list, counted from 1, and so hold for this answer alone.
    const names = [...new Set([...ATTRIBUTES.keys(), ...chosen])]
    return ok({ attribute: names.map((text, at) => ({ id: at + 1, text, status: chosen.includes(text) })) })
  },

  'app/mch/get_attribute_value': ({ attribute_str, attr_arr }, context) => {
    signedIn(context)
    const groups = listFrom<Partial<AttrGroup>>(attr_arr)
    const lists = entriesIn(attribute_str).map((name) => {
      const chosen = groups.find((group) => group.attr_group_name === name)?.attr_list?.map((each) => each.attr_name)
      // Values that the merchant typed in are kept beside the known ones; an attribute name that
      // is not in ATTRIBUTES shows just the chosen values.
      const values = [...new Set([...(ATTRIBUTES.get(name) ?? []), ...(chosen ?? [])])]
      return [name, values.map((value) => ({ value, status: !!chosen?.includes(value) }))] as const
    })
    return ok({ list: Object.fromEntries(lists) })
  },

  'app/mch/my_merchandise': ownPage,
  'app/mch/my_merchandise_load': ownPage,

  'app/mch/my_merchandise_status': (fields, context) => {
    const { goods } = ownProduct(context, fields)
    if (fields.status === '2') {
      // Taking down a product that is not on sale changes nothing and still succeeds. A status
      // other than '2' asks for the shelf.
      if (goods.status === 'onSale') goods.status = 'offShelf'
      return ok(undefined, '下架成功')
    }
    if (goods.draft) refuse('请先提交审核')
    goods.status = 'onSale'
    return ok(undefined, '上架成功')
  },

  'app/mch/del_my_merchandise': (fields, context) => {
    const { goods } = ownProduct(context, fields)
    if (goods.status === 'onSale') refuse('请先下架商品')
    goods.status = 'deleted'
    return ok()
  },

  'app/mch/up_stock_page': (fields, context) => {
    const { goods } = ownProduct(context, fields)
    const names = attributeGroups(goods).map(({ attrName = '' }) => attrName)
    const attrList = goods.skus.map(({ id, stock, attributes }) => {
      // There is one cell per attribute, and the first also carries the stock fields. With two
      // attributes a row is [{value, stock, …}, {value}]; with one it is the bare first object,
      // not an array.
      const [first, ...others] = names.map((name) => ({ value: attributes[name] }))
      const head = { ...first, stock, stockWarn: warningLevel(goods), addStockNum: '', cid: id }
      return others.length ? [head, ...others] : head
    })
    return ok({ attr: names.map((name) => ({ attrName: [name] })), attrList })
  },

  'app/mch/up_stock': ({ shop_id, number = '', attributeInfo }, context) => {
    // The first entry alone names the product and the SKU that the amounts start from.
    const [info] = listFrom<{ id?: number; pid?: string }>(attributeInfo)
    const { skus } = ownProduct(context, { shop_id, p_id: info?.pid }).goods
    const amounts = number.split(',')
    // Amounts are matched to SKUs by position, so their number and the first SKU's id must still
    // agree with the product.
    if (amounts.length !== skus.length || Number(info?.id) !== skus[0].id) refuse('商品规格已变更，请重新打开')
    if (!amounts.every((amount) => /^(-?\d+)?$/.test(amount))) refuse('请填写正确的库存')
    // Amounts are added to the stock, and an empty one counts as 0. With 4 in stock, -4 leaves 0
    // and -5 is refused. The whole list is checked before the first SKU changes, so there is no
    // partial restocking.
    if (skus.some((sku, at) => sku.stock + Number(amounts[at]) < 0)) refuse('库存不足')
    skus.forEach((sku, at) => (sku.stock += Number(amounts[at])))
    return ok()
  },

  'app/mch/add_goods_page': ({ shop_id }, context) => {
    const { shop } = context
    const store = ownStore(context, shop_id)
    return ok({
      list: platformPage({ shop_id }, context),
      product_class_list: shop.categories.map(({ id, name, children }) => ({
        cid: id,
        pname: name,
        res: children.map(categoryView),
      })),
      brand_class_list: shop.brands.map(brandView),
      freight_status: shop.freightTemplates.some(({ storeId }) => storeId === store.id),
    })
  },

  'app/mch/goods_query': (fields, context) => ok({ list: platformPage(fields, context) }),
  'app/mch/add_goods_page_load': (fields, context) => ok({ list: platformPage(fields, context) }),

  'app/mch/add_goods': ({ shop_id, pro_id, freight_id }, context) => {
    const { shop } = context
    const store = ownStore(context, shop_id)
    const freightTemplateId = ownTemplate(shop, store, freight_id).id
    // Repeated ids are dropped, and the remaining ones are resolved before the first copy is made.
    // One unknown or already picked product therefore refuses the whole request.
    const models = [...new Set(entriesIn(pro_id))].map(
      (id) => byId(pickable(shop, store), id) ?? refuse('商品不存在或已添加'),
    )
    if (!models.length) refuse('请选择商品')
    for (const model of models) {
      // The deep clone lets the SKUs below be renumbered without touching the platform's original.
      // Fields from newIn override the model's, and pickedFrom is what pickable later reads to
      // leave this model out.
      const copy = { ...structuredClone(model), ...newIn(shop, store), freightTemplateId, pickedFrom: model.id }
      for (const sku of copy.skus) sku.id = nextSkuId(shop)
      shop.goods.push(copy)
    }
    return ok()
  },
} satisfies Area
