/*
 * Builds two sets of goods: products of store 1 that are not on sale, and a platform catalogue
 * that belongs to no store. The ids in OWN_PRODUCTS match the goods below them, so the two have to
 * change together.
 */
import type { Goods } from '../records/goods'
import { colours, goods, offer, sizes, times } from './goods'

/** Products of `merchant` that are not on the shelf. */
export const OWN_PRODUCTS = { oneAttribute: 81, twoAttributes: 82, memberLevel: 83, noAddress: 84, offShelf: 85 }

/**
 * Spread first into a product's extra fields, so that what follows can add to it or override it.
 * Product 85 does without it because it is off the shelf and not waiting, and so states its own
 * unit, freight template and listing time.
 */
const waiting: Partial<Goods> = { status: 'waiting', sold: 0, freightTemplateId: 1, recommended: false }

// prettier-ignore
export const createOwnProducts = (): Goods[] => [
  goods(81, 'gaiwan', '青岚白瓷盖碗 150ml', '薄胎透光，不夺茶香', [1, 61], '盖碗 茶具',
    [offer({ 套装: '单只' }, 86, 5), offer({ 套装: '配两杯' }, 128, 1), offer({ 套装: '配六杯' }, 228, 2)],
    { ...waiting, unit: '套' }),
  goods(82, 'thermos', '青岚茶水分离杯 出差随行', '一按即滤，久泡不苦', [1, 62], '水杯 泡茶',
    times(colours(138, { 松石绿: 'thermos', 晨雾白: 'thermos-white' }), '容量', { '350ml': 0, '500ml': 20 }),
    { ...waiting, unit: '只', tags: [1, 3], positions: [0], barcode: '6900000000821' }),
  goods(83, 'tin-rock', '会员专享 牛栏坑肉桂 100g', '一年只做四十斤', [1, 11], '乌龙茶 会员', sizes('等级', { 特级: 680 }, 40),
    { ...waiting, unit: '罐', levelId: 2 }),
  goods(84, 'teapot', '到店茶席体验 两人一小时', '茶艺师带您品饮三款岩茶', [1, 61], '茶席 体验', sizes('场次', { 午后: 168, 晚间: 198 }, 30),
    { ...waiting, verification: { address: '' } }),
  goods(85, 'tin-green', '雨前龙井 一级绿茶 250g', '本季已售完，明春再见', [1, 11], '绿茶 茶叶', sizes('净含量', { '250g': 158 }, 64),
    { status: 'offShelf', unit: '罐', freightTemplateId: 1, listedAt: '2024-03-01 10:00:00' }),
]

// picture, title, category, brand, price
const PLATFORM = [
  ['tin', '祁门红茶 特级 200g', 11, 1, 148],
  ['tin-jasmine', '茉莉银针 九窨 100g', 11, 1, 118],
  ['tea-cake', '勐海生普 春茶饼 357g', 11, 8, 216],
  ['coffee', '云南小粒咖啡豆 250g', 12, 5, 62],
  ['drip-coffee', '深烘挂耳咖啡 10包', 12, 5, 36],
  ['plum-wine', '桂花米酒 500ml', 13, 10, 42],
  ['nuts', '原味核桃仁 500g', 22, 2, 56],
  ['honey', '洋槐蜜 玻璃瓶装 500g', 22, 2, 48],
  ['notebook', '布面品茶笔记本 A5', 31, 9, 39],
  ['towel', '纯棉茶巾 两条装', 41, 7, 26],
  ['candle', '白茶香薰蜡烛 150g', 42, 3, 58],
  ['kettle', '恒温煮茶壶 1L', 53, 6, 199],
  ['gaiwan', '青花品茗套组 一碗四杯', 61, 4, 168],
  ['mug', '带盖滤茶马克杯 400ml', 62, 4, 66],
  ['fan', '素面竹骨折扇', 82, 9, 46],
] as const

/** They belong to no store, and are sold only as the copies that stores pick. */
export const createPlatformGoods = (): Goods[] =>
  PLATFORM.map(([picture, title, categoryId, brandId, price], at) => {
    // Each product comes in two sizes, the gift box costing 20 more: the first sells at 148 and
    // 168. The last argument climbs by 10 per row, from 100 to 240, so the products are not all
    // alike.
    const offers = sizes('规格', { 标准装: price, 礼盒装: price + 20 }, 100 + at * 10)
    // Ids run from 901 to 915 by place in the table, so a new row belongs at the end. A store id
    // of 0 marks goods without a store. These are goods ids: sku 901 in the order seeds belongs to
    // goods 9, not to goods 901.
    return goods(901 + at, picture, title, '平台严选，统一品控', [0, categoryId], '严选', offers, { brandId, sold: 0 })
  })
