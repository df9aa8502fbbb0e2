/*
 * Runs the merchant's upload and shelving handlers against a fresh demo shop and looks at the
 * result from both sides, the merchant's and a buyer's. FORM is a complete valid submission, which
 * the tests spread and override field by field. Amounts go in as yuan and are held a hundredfold,
 * so sj=15 becomes a price of 1500 and cbj=5 a cost of 500.
 */
import { expect, it } from 'vitest'
import type { ProductSubmission } from '@/api/products'
import { createShop } from '../demo'
import { costOf } from '../records/campaigns'
import { OWN_PRODUCTS } from '../demo/products'
import { findSku } from '../rules/carts'
import { callerOf } from '../testing'

const INITIAL = 'cbj=5,yj=20,sj=15,kucun=7,unit=盒,stockWarn=2'
const FORM = {
  shop_id: 1,
  product_title: '新茶',
  cid: 1101,
  freight_id: 1,
  cover_map: 'c',
  imgurls: '["a"]',
  initial: INITIAL,
}

const rows = (...values: string[]) =>
  JSON.stringify(
    values.map((attr_name) => ({
      cbj: 1,
      yj: 3,
      sj: 2,
      kucun: 4,
      attr_list: [{ attr_group_name: '套装', attr_name }],
    })),
  )

// Type 'no' saves a draft, which cannot be put on the shelf; sending the form again with p_id and
// type 'yes' lifts that.
it('keeps a new product from buyers, and from the shelf until it is submitted', () => {
  const shop = createShop()
  const merchant = callerOf(shop, 'merchant')
  const buyer = callerOf(shop, 'demo')
  merchant('app/mch/upload_merchandise', { ...FORM, type: 'no' })
  const goods = shop.goods[shop.goods.length - 1]!
  const shelve = () => merchant('app/mch/my_merchandise_status', { shop_id: 1, p_id: goods.id, status: 1 }).message
  const newest = () => JSON.stringify(buyer('app/index/new_arrival').data)

  expect(goods.skus).toMatchObject([{ price: 1500, stock: 7, picture: 'a' }])
  expect(costOf(goods.skus[0])).toBe(500)
  expect(newest()).not.toContain('新茶')
  expect(buyer('app/product/index', { pro_id: goods.id }).message).toBe('商品不存在')
  expect(shelve()).toBe('请先提交审核')
  merchant('app/mch/upload_merchandise', { ...FORM, p_id: goods.id, type: 'yes' })
  expect(shelve()).toBe('上架成功')
  expect(newest()).toContain('新茶')
})

it('keeps the id of a combination that stays, and one that goes can still be named', () => {
  const shop = createShop()
  callerOf(shop, 'merchant')('app/mch/upload_merchandise', {
    ...FORM,
    p_id: OWN_PRODUCTS.oneAttribute,
    attrList: rows('礼盒', '配两杯'),
  })
  // The new combination gets a fresh id while the kept one stays 8102. The dropped 8101 is still
  // found, with a stock of 0.
  const { goods, sku } = findSku(shop, 8101)
  expect([goods.skus.map(({ id }) => id), sku.stock]).toEqual([[1_000_001, 8102], 0])
})

it('offers the third-level category that was chosen for a product as the scope of a coupon', () => {
  const shop = createShop()
  const merchant = callerOf(shop, 'merchant')
  const scopes = () => merchant('app/coupon/fenlei', { mch_id: 1 }).data.map(({ id }) => id)
  // With the keywords emptied, the check below shows that the category is not offered beforehand,
  // so its later presence comes from the new product.
  for (const goods of shop.goods) goods.keywords = []
  expect(scopes()).not.toContain(FORM.cid)
  merchant('app/mch/upload_merchandise', { ...FORM, type: 'yes' })
  merchant('app/mch/my_merchandise_status', { shop_id: 1, p_id: shop.goods[shop.goods.length - 1]!.id, status: 1 })
  expect(scopes()).toContain(FORM.cid)
})

it.each<[Partial<ProductSubmission>, string]>([
  [{ initial: INITIAL.replace('sj=15', 'sj=') }, '请填写正确的价格'],
  [{ initial: INITIAL.replace('kucun=7', 'kucun=-1') }, '请填写正确的库存'],
  [{ p_id: 1 }, '商品不存在'],
  [{ freight_id: 99 }, '请选择运费模板'],
  [{ attrList: '{' }, '参数错误'],
  [{ attrList: rows('礼盒', '礼盒') }, '商品规格重复'],
])('refuses %j and changes nothing', (change, message) => {
  const shop = createShop()
  const before = JSON.stringify(shop.goods)
  expect(callerOf(shop, 'merchant')('app/mch/upload_merchandise', { ...FORM, ...change }).message).toBe(message)
  // Comparing the whole serialized list shows that a refusal comes before anything is written.
  expect(JSON.stringify(shop.goods)).toBe(before)
})
