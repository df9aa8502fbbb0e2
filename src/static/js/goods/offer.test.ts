import { expect, test } from 'vitest'
import type { ProductInfo } from '@/api/goods'
import { footerOf, offerView, type Offer } from './offer'

const offer = (pro: ProductInfo = {}, rest: Partial<Offer> = {}): Offer => ({
  pro: { status: '2', recycle: '0', num: 5, is_distribution: '0', canbuy: 1, price: 70, vip_yprice: '69.00', ...pro },
  shop_list: { is_open: '1' },
  active: '1',
  ...rest,
})

const buttons = (state: Offer) =>
  footerOf(state).buttons.map(({ label, action = 'inert', grey }) => `${label} ${action}${grey ? ' grey' : ''}`)

const CLOSED = { shop_list: { is_open: 2 } }
const BOTH_GREY = ['加入购物车 inert grey', '立即购买 inert grey']

test.each<[string, ProductInfo, Partial<Offer>, hint: string, cart: boolean, string[]]>([
  ['on sale', {}, {}, '', true, ['加入购物车 cart', '立即购买 buy']],
  ['activity 6', {}, { active: '6' }, '', false, ['立即购买 buy']],
  ['distributed', { is_distribution: 1 }, {}, '', true, ['分享赚 earn', '立即购买 buy']],
  ['distributed, activity 6', { is_distribution: '1' }, { active: 6 }, '', false, ['分享赚 earn', '立即购买 buy']],
  [
    'distribution mode',
    { is_distribution: '1' },
    { isDistribution: 'false' },
    '',
    false,
    ['分享赚 earn', '立即购买 buy'],
  ],
  ['closed, in stock', {}, CLOSED, '本店已打烊', true, BOTH_GREY],
  ['closed and deleted', { recycle: '1' }, CLOSED, '本店已打烊', true, BOTH_GREY],
  ['deleted and off the shelf', { recycle: '1', status: '3' }, {}, '商品已经删除啦~', true, BOTH_GREY],
  ['off the shelf and sold out', { status: 3, num: 0 }, {}, '商品已经下架啦~', true, BOTH_GREY],
  ['sold out', { num: '0' }, {}, '商品已经卖完啦~', true, BOTH_GREY],
  ['distributed, sold out', { is_distribution: '1', num: 0 }, {}, '商品已经卖完啦~', true, ['立即购买 inert grey']],
  [
    'distributed, off the shelf',
    { is_distribution: '1', status: '3' },
    {},
    '商品已经下架啦~',
    true,
    ['立即购买 inert'],
  ],
  ['activity 6, closed', {}, { ...CLOSED, active: 6 }, '本店已打烊', false, ['立即购买 inert']],
])('footer: %s', (_name, pro, rest, hint, cart, expected) => {
  const state = offer(pro, rest)
  expect(footerOf(state)).toMatchObject({ hint, icons: ['service', 'favourite', ...(cart ? ['cart'] : [])] })
  expect(buttons(state)).toEqual(expected)
})

test.each<[brStatus: string, leftTime: string, isbegin: string, button: string | undefined, ended: boolean]>([
  ['4', '0', '1', '立即砍价 inert grey', true],
  ['-1', '60', '1', '立即砍价 inert grey', true],
  ['4', '60', '1', '立即砍价 bargain', false],
  ['0', '60', '1', '继续砍价 bargain', false],
  ['4', '60', '0', '未开始 inert', false],
  ['3', '60', '0', '未开始 inert', false],
  ['1', '60', '1', '立即砍价 inert grey', false],
  ['2', '60', '1', '立即砍价 inert grey', false],
  ['3', '60', '1', '立即砍价 inert grey', false],
  ['9', '60', '1', undefined, false],
])('bargain footer: status %s, %s s left, begun %s', (brStatus, leftTime, isbegin, button, ended) => {
  const state = offer({ num: 0 }, { bargain: 'true', brStatus, leftTime, isbegin })
  expect(buttons(state)).toEqual(['更多砍价商品 bargains', ...(button ? [button] : [])])
  expect(offerView(state)).toMatchObject({
    ended,
    mayShare: false,
    takesCoupons: false,
    footer: { hint: '', icons: [] },
  })
})

test.each<[ProductInfo, Partial<Offer>, object]>([
  [{ canbuy: 0 }, {}, { price: '69.00', mayShare: true, takesCoupons: true, tax: '' }],
  [{}, { active: 6 }, { price: 70, takesCoupons: false }],
  [{}, { isDistribution: 'true' }, { price: 70, mayShare: true, takesCoupons: false }],
  [{ is_distribution: '1', canbuy: 0 }, { isDistribution: 'true' }, { price: '69.00', mayShare: false }],
  [{ proType: '2', selfTax: 1 }, {}, { tax: '税费信息：该商品已含税' }],
  [
    { proType: 2, selfTax: '0', crossTaxRate: 9.1 },
    {},
    { tax: '税费信息：该商品价格不含税，参考税率：9.1% 属于跨境商品' },
  ],
])('price, tax, sharing and coupons of %j as %j', (pro, rest, expected) => {
  expect(offerView(offer(pro, rest))).toMatchObject(expected)
})
