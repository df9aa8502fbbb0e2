/*
 * Mounts the share sheet on a goods page with a fake server and a recording phone, then taps its
 * buttons by their labels. A poster goes through the server, which answers with a picture address,
 * and a card goes straight to the phone. The tests compare the request or call that results, and
 * the toast and open state left behind.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h, reactive } from 'vue'
import { blankShare, type ShareInfo } from '@/common/share'
import { feedback } from '@/platform/feedback'
import { PhoneError } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { fakeServer, mountPages, recordingPhone } from '@/testing'
import Share from './share.vue'

const HREF = 'https://mall.test/#/pages/index/share?productId=7'
const POSTER = 'https://pictures.test/7.png'

async function mountSheet(info: Partial<ShareInfo> = {}, type = '') {
  storage.set('h5_url', 'https://mall.test/#/')
  const sent = fakeServer(() => ({ code: 200, data: { imgUrl: POSTER } }))
  // Reactive, so that a test can change the record after the sheet has been mounted with it.
  const share = reactive({ ...blankShare(), shareHref: HREF, sharehrefTitle: '茶庄', ...info })
  const app = await mountPages({
    '/pagesE/goods/goodsDetailed': { render: () => h(Share, { share, type, pro_id: 7, fx_id: 4 }) },
  })
  const sheet = app.getComponent(Share).vm

  async function tap(label: string) {
    await app
      .findAll('button')
      .find((button) => button.text() === label)!
      .trigger('click')
    await flushPromises()
  }
  // Opens the sheet first, because the ways to share are only there to be tapped once it is shown.
  async function choose(way: string) {
    sheet.showShareMask()
    await flushPromises()
    await tap(way)
  }
  return { sheet, share, sent, tap, choose }
}

/**
 * `path` is `HREF` without the `h5_url` that `mountSheet` stores. Numbers arrive as text, so the
 * product 7 is expected as '7'.
 */
const GOODS = { m: 'share', proId: '7', href: HREF, path: 'pages/index/share?productId=7' }

// `type` matters only for a distributor: the first row passes FX and gets the plain goods fields.
// A store sends its own two fields and none of the goods, whatever the type.
test.each<[Partial<ShareInfo>, string, object]>([
  [{}, 'FX', GOODS],
  [{ isDistribution: true }, 'FX', { ...GOODS, type: 'fx', fx_id: '4' }],
  [{ isDistribution: true }, 'JF', { ...GOODS, share_type: '2' }],
  [{ isDistribution: true }, 'JP', { ...GOODS, type: 'JP', bindding_id: '55' }],
  [{ is_shop: true, shop_id: 3 }, 'JP', { m: 'share_shop', shop_id: '3' }],
])('the poster of %j with type %s', async (info, type, fields) => {
  // Set for all rows, though only the JP poster of goods carries it, as `bindding_id`.
  store.SET_BINDDING_NUM(55)
  const { sheet, sent, choose } = await mountSheet(info, type)
  await choose('二维码分享')
  expect(sent.map((request) => request.fields)).toEqual([
    { module: 'app', action: 'getcode', access_id: '', language: '', ...fields },
  ])
  expect(sheet).toMatchObject({ shareDiv: false, saveEWM: true, ewmImg: POSTER })
})

test('a store goes as a web link, with the values of the record as it was handed over', async () => {
  const phone = recordingPhone()
  const { share, choose } = await mountSheet({ is_shop: true })
  // Changed after mounting but before the sheet opens; title and summary must still say 茶庄.
  share.sharehrefTitle = '改了'
  await choose('微信')
  const summary = '我在茶庄发现了一件不错的商品，快来看看吧。'
  expect(phone.shareToWechat).toHaveBeenCalledWith({
    scene: 'session',
    href: HREF,
    title: '茶庄',
    summary,
    imageUrl: '',
  })
})

// An error with a message of its own is shown in its words; one without gets the general text.
test.each([
  [new PhoneError('unavailable', '未安装微信'), '未安装微信'],
  [new PhoneError('failed'), '分享失败!'],
])('a card that fails with %s says so in words', async (error, text) => {
  recordingPhone().shareToWechat.mockRejectedValue(error)
  await (await mountSheet()).choose('微信')
  expect(feedback.toast).toBe(text)
})

test('a poster that could not be saved stays for another try', async () => {
  const phone = recordingPhone()
  const { sheet, tap, choose } = await mountSheet()
  await choose('二维码分享')

  // Rejects a single call, so the second tap on the same open poster can succeed and close it.
  phone.saveImage.mockRejectedValueOnce(new PhoneError('denied', '请在系统设置中开启'))
  await tap('保存图片')
  expect([feedback.toast, sheet.saveEWM]).toEqual(['请在系统设置中开启', true])
  await tap('保存图片')
  expect([feedback.toast, sheet.saveEWM]).toEqual(['保存图片成功', false])
  expect(phone.saveImage).toHaveBeenLastCalledWith(POSTER)
})
