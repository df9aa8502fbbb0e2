// The kinds of page that the browser tests of the goods page do not reach, and what it leaves in the store.
import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { LOGIN } from '@/common/gate'
import { feedback } from '@/platform/feedback'
import { PhoneError } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { splitQuery } from '@/platform/url'
import { store } from '@/store'
import { fakeServer, mountPages, openRoutes, recordingPhone } from '@/testing'
import * as detail from '.'
import type { ProductKind } from '.'

const POINTS = { pro_id: '70', goodsId: '7', integral: '800' }
const FLASH_SALE = { pro_id: '7', seckill: true, pages: 'pagesB', id: '31', navType: 1 }

const Host = defineComponent({
  data: () => ({ ...detail.goodsDetailState(), ...detail.bargainState(), pro_id: '7', ewmImg: '', saveEWM: false }),
  render: () => h('div'),
})

async function mountHost() {
  const app = await mountPages({ '/pagesE/goods/goodsDetailed': Host })
  return app.getComponent(Host).vm
}

test.each<[ProductKind, object]>([
  [
    { pro_id: 7, bargain: 'true', isDistribution: 'true', attr_id: 3, bargain_id: 9 },
    { pro_id: 7, type: 'KJ', attr_id: 3, bargain_id: 9 },
  ],
  [
    { ...FLASH_SALE, b_type: 0 },
    { pro_id: '7', type: 'MS', navType: 1, id: '31' },
  ],
  [
    { ...FLASH_SALE, b_type: '1' },
    { pro_id: '7', type: 'PM', navType: 1, id: '31' },
  ],
  [POINTS, { pro_id: '7', type: 'IN', id: '70', integralNum: '800' }],
])('asks for the product of %j', (page, request) => {
  expect(detail.productRequest(page)).toEqual(request)
})

const SECKILL = '[{"pid":"7"},{"cid":701},{"num":2},{"sec_id":"31"}]'
const DIRECT = { isDistribution: 'false', canshu: 'true', returnR: '0' }

test.each([
  [
    { pro_id: 7, option: {}, commodity_type: 1, isDistribution: 'true' },
    '/pagesE/pay/orderDetailsr',
    { ...DIRECT, product: '[{"pid":7},{"cid":701},{"num":2},{}]', isDistribution: 'true', commodity_type: '1' },
  ],
  [{ ...FLASH_SALE, option: { id: '31' } }, '/pagesB/seckill/seckillDetailsr', { ...DIRECT, product: SECKILL }],
  [
    { ...FLASH_SALE, option: { id: '31' }, b_type: '1' },
    '/pagesB/seckill/seckillDetailsr',
    { ...DIRECT, product: SECKILL, b_type: '1' },
  ],
  [
    { ...POINTS, option: { id: '31' } },
    '/pagesB/integral/integral_order',
    { product: '[{"pid":"7"},{"cid":701},{"num":2}]', id: '70' },
  ],
])('hands a purchase on %j to %s', (kind, path, query) => {
  const page = { ...kind, numb: 2 }
  expect(splitQuery(detail.confirmationOf(page, detail.directBuyProduct(page, 701)))).toEqual({ path, query })
})

test('share links name the referrer and lead back to their kind of page', () => {
  storage.set('h5_url', 'https://mall.test/#/')
  const pro = { user_id: 'u1' }
  expect(detail.goodsShare({ pro_id: 7, pro, isDistribution: 'true', fx_id: 4 })).toMatchObject({
    shareHref:
      'https://mall.test/#/pages/index/share?pages=goodsDetailed&productId=7&isfx=true&isDistribution=true&fatherId=u1&fx_id=4',
    shareHref2: '/pagesE/goods/goodsDetailed?productId=7&isDistribution=true&isfx=true&fatherId=u1&fx_id=4',
  })
  expect(detail.pageShare({ ...FLASH_SALE, pro })).toMatchObject({
    shareHref: 'https://mall.test/#/pages/index/share?pages=goodsDetailed&productId=7&isfx=true&fatherId=u1',
    shareHref2: 'pagesB/seckill/seckill_detail?pro_id=7&navType=1&id=31&isfx=true&fatherId=u1',
    shareHref3: 'https://mall.test/#/pagesB/seckill/seckill_detail?is_share=true&pro_id=7&navType=1&id=31',
  })
  expect(detail.pageShare({ ...POINTS, pro }).shareHref2).toBe(
    'pagesB/integral/integral_detail?pro_id=70&goodsId=7&integral=800&isfx=true&fatherId=u1',
  )
})

test('a load formats the product, except for the flash-sale page, and keeps a token it is not given', async () => {
  const pro = { vip_yprice: 69, img_arr: ['a.png'], content: '<IMG src="a"><Video src="b">' }
  fakeServer(() => ({ code: 200, data: { pro, mediaCoverImg: 'cover.png', coupon_status: 0, coupon_str: ['满9减1'] } }))
  storage.set('access_id', 'mine')
  const page = await mountHost()

  await detail.Tolvane_axios(page)
  expect(page.pro).toMatchObject({
    vip_yprice: '69.00',
    vip_price: undefined,
    content: expect.stringMatching(/^<IMG style="width:100%.*<Video width="100%"/),
  })
  expect([page.swiperPicList, page.coupon_str]).toEqual([['cover.png', 'a.png'], []])
  expect(storage.get('access_id')).toBe('mine')

  const _remain_time = vi.fn()
  await detail.Tolvane_axios(Object.assign(page, { seckill: true, _remain_time }))
  expect(_remain_time).toHaveBeenCalledWith({ ...pro, img_arr: ['cover.png', 'a.png'] })
})

test('a new cart line is remembered', async () => {
  const page = await mountHost()
  fakeServer(() => ({ code: 200, data: { cart_id: 12 } }))
  const host = Object.assign(page, {
    _axios() {},
    _buy() {},
    _shopping: (): Promise<void> => detail.Tolvane_shopping(host),
  })
  await host._shopping()
  Object.assign(host, { num: 5, haveSkuBean: { cid: 701 } })

  await detail.Tolvane_confirm(host)
  expect(store.nCart).toEqual([12])
})

test('an invitation goes the chosen way, and only with a token', async () => {
  await mountPages()
  const phone = recordingPhone()
  const link = { shareHref: 'https://mall.test', sharehrefTitle: '茶庄', shareContent: '好茶', shareImg: '' }
  const page = { ...link, access_id: 'mine', is_shop: true, pro: { img_arr: ['a.png'] }, showSaveEWM: vi.fn() }

  await detail.TolvaneInvite('微信', page)
  expect(feedback.toast).toBe('分享成功!')
  phone.shareToWechat.mockRejectedValueOnce(new PhoneError('failed'))
  await detail.TolvaneInvite('朋友圈', page)
  expect(feedback.toast).toBe('分享失败!')
  await detail.TolvaneInvite('二维码分享', page)
  await detail.TolvaneInvite('微信', { ...page, access_id: '' })

  expect(phone.shareToWechat.mock.calls.flat()).toMatchObject([
    { scene: 'session', summary: '我在茶庄发现了一件不错的商品，快来看看吧。', imageUrl: 'a.png' },
    { scene: 'timeline', summary: '好茶' },
  ])
  expect(page.showSaveEWM).toHaveBeenCalledOnce()
  expect(openRoutes()).toContain(LOGIN)
})

test("a page's own poster opens on success only, under the root when it comes as a path", async () => {
  const answers = [{ code: 109 }, { code: 200, data: { imgUrl: '/posters/7.png' } }]
  const sent = fakeServer(() => answers.shift())
  const page = Object.assign(await mountHost(), { is_jifen: true })

  await detail.TolvaneShowSaveEWM('app', page)
  expect(page.saveEWM).toBe(false)
  await detail.TolvaneShowSaveEWM('app', page)
  expect([page.saveEWM, page.ewmImg]).toEqual([true, `${location.origin}/posters/7.png`])
  expect(sent[1]?.fields).toMatchObject({ m: 'share', proId: '7', share_type: '2' })
})
