/*
 * Answers the cart requests: adding goods, showing the cart, changing a line's quantity or SKU,
 * deleting lines and testing purchase limits. Handlers find lines through the caller's context and
 * pass wanted quantities through one shared stock check. Refusals come before the writes, so a
 * refused request leaves the cart as it was. The two listing requests share one reading step that
 * splits lines into valid and invalid, then differ in whether rows stay flat or are grouped by
 * store.
 */
import type { CartRow, CartStoreGroup } from '@/api/cart'
import type { PurchaseLimitRow } from '@/api/shell'
import { cartOf, carts, findSku, lineOf, removeLines, type CartLine } from '../rules/carts'
import type { Shop } from '../records'
import { byId, idsOf, listFrom, money, ok, pageOf, refuse, signedIn, type Area, type Context } from '../handlers'
import { overLimit, plainBasket } from '../rules/purchase'
import { attributeGroups, goodsCard, onSale, skuRows, stockOf, storeOf } from '../rules/views'

const OVER_LIMIT = 50942

/**
 * The selectable values are flattened over all attributes, with those of the line's own SKU
 * marked. Two colours and two sizes give four entries, two of them selected.
 */
function cartRow(shop: Shop, { id, skuId, num }: CartLine): CartRow {
  const { goods, sku } = findSku(shop, skuId)
  const attrList = attributeGroups(goods)
  return {
    id,
    pid: goods.id,
    pro_name: goods.title,
    imgurl: sku.picture,
    price: money(sku.price),
    num,
    stock: sku.stock,
    attribute_id: sku.id,
    attrList,
    skuBeanList: attrList.flatMap(({ attrName, all }) =>
      all.map((name) => ({ name, selected: sku.attributes[attrName] === name })),
    ),
    mch_id: goods.storeId,
  }
}

/**
 * Groups follow the first appearance of their store in the lines, because a Set keeps insertion
 * order. Lines of stores 5, 2, 5 give group 5 with two rows, then group 2. Rows whose store no
 * longer resolves drop out with their group.
 */
function byStore(shop: Shop, lines: CartLine[]): CartStoreGroup[] {
  const rows = lines.map((line) => cartRow(shop, line))
  return [...new Set(rows.map((row) => row.mch_id))].flatMap((storeId) => {
    const store = byId(shop.stores, storeId)
    const list = rows.filter((row) => row.mch_id === storeId)
    return store ? { mch_id: store.id, name: store.name, logo: store.logo, list } : []
  })
}

/** A line stays valid while any SKU of its goods is left to change to. */
function isValid(shop: Shop, line: CartLine) {
  const { goods } = findSku(shop, line.skuId)
  return goods.status === 'onSale' && stockOf(goods) > 0
}

function readCart(context: Context, known: string | undefined, page: string | undefined) {
  const { shop, user } = context
  const lines = cartOf(context, known)
  const valid = lines.filter((line) => isValid(shop, line))
  const invalid = lines.filter((line) => !valid.includes(line))
  const recommended = onSale(shop).filter((goods) => goods.recommended)
  const extras = {
    list: pageOf(recommended, page).map((goods) => goodsCard(shop, goods)),
    mch_list: byStore(shop, valid).map(({ mch_id, name = '' }) => ({ id: mch_id, name })),
    login_status: user ? 1 : 0,
    grade: 0,
  }
  return { valid, invalid, extras }
}

/**
 * The stock is an inclusive upper bound, so a stock of 0 refuses any quantity. "2" passes as 2,
 * while 1.5, 0 and a missing value are refused before stock is compared.
 */
function quantityWithin(stock: number, wanted: unknown) {
  const quantity = Number(wanted)
  if (!Number.isInteger(quantity) || quantity < 1) refuse('请填写正确的商品数量')
  return quantity > stock ? refuse('库存不足') : quantity
}

export const cart = {
  'app/product/add_cart': ({ pro_id, attribute_id, num, cart_id }, context) => {
    const { shop, user, token } = context
    const { goods, sku } = findSku(shop, attribute_id)
    if (goods.id !== Number(pro_id)) refuse('商品规格不存在')
    if (goods.status !== 'onSale') refuse('商品已下架')
    if (!storeOf(shop, goods).open) refuse('店铺已打烊')

    let line = cartOf(context, cart_id).find(({ skuId }) => skuId === sku.id)
    // What the cart already holds counts against stock: with 5 in stock and 3 in the line, at most
    // 2 more are accepted.
    const quantity = quantityWithin(sku.stock - (line?.num ?? 0), num)
    // The line is created after the quantity check, so a refused add leaves no empty line behind.
    // It starts at 0 and is the same object that the list holds, which lets the addition below
    // serve new and existing lines alike.
    if (!line) carts(shop).lines.unshift((line = { id: ++carts(shop).lastId, userId: user?.id, skuId: sku.id, num: 0 }))
    line.num += quantity
    return ok({ cart_id: line.id, access_id: user ? token : '' })
  },

  'app/cart/index': ({ cart_id, page }, context) => {
    const { valid, extras } = readCart(context, cart_id, page)
    return ok({ ...extras, data: valid.map((line) => cartRow(context.shop, line)) })
  },

  'app/cart/indexNew': ({ cart_id, page }, context) => {
    const { valid, invalid, extras } = readCart(context, cart_id, page)
    return ok({ ...extras, data: byStore(context.shop, valid), data0: byStore(context.shop, invalid), isGrade: false })
  },

  'app/cart/up_cart': ({ goods }, context) => {
    // All changes are checked before the loop below writes any, so one bad quantity leaves the
    // whole batch unapplied.
    const changes = listFrom<{ num?: unknown; cart_id?: number }>(goods ?? refuse('参数错误')).map(
      ({ cart_id, num }) => {
        const line = lineOf(context, cart_id)
        // An invalid line counts as stock 0, which leaves its present quantity less one as the
        // bound. A valid line of 5 with 3 in stock gets max(3, 4), so 4 is accepted and 5 is
        // refused.
        const stock = isValid(context.shop, line) ? findSku(context.shop, line.skuId).sku.stock : 0
        // A line above its stock may still be stepped down.
        return { line, num: quantityWithin(Math.max(stock, line.num - 1), num) }
      },
    )
    for (const { line, num } of changes) line.num = num
    return ok()
  },

  'app/cart/delcart': ({ cart_id }, context) => {
    const lines = idsOf(cart_id).map((id) => lineOf(context, id))
    if (!lines.length) refuse('参数错误')
    removeLines(context.shop, lines)
    return ok(undefined, '删除成功')
  },

  'app/cart/dj_attribute': ({ cart_id }, context) => {
    const { goods } = findSku(context.shop, lineOf(context, cart_id).skuId)
    return ok([{ attrList: attributeGroups(goods), attribute_list: skuRows(goods) }])
  },

  'app/cart/modify_attribute': ({ cart_id, attribute_id }, context) => {
    const line = lineOf(context, cart_id)
    // The new SKU is looked up among the SKUs of the line's present goods, so a line can't be
    // switched to other goods this way.
    const sku = byId(findSku(context.shop, line.skuId).goods.skus, attribute_id) ?? refuse('商品规格不存在')
    // Called for its refusal alone; the line keeps its quantity, which must fit the new SKU's
    // stock before the switch.
    quantityWithin(sku.stock, line.num)
    line.skuId = sku.id
    return ok()
  },

  'app.order.checkGoodsLimit': ({ product, cart_id }, context) => {
    const rows = overLimit(context.shop, signedIn(context), plainBasket({ product, cart_id }, context).items)
    return rows.length ? refuse('商品已达购买上限', OVER_LIMIT, rows) : ok<PurchaseLimitRow[]>()
  },
} satisfies Area
