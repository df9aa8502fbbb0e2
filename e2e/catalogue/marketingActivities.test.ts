/*
 * Walks through the marketing activities page: its tabs, its swipes, its heading and its two ways
 * of having nothing to show. The goods list and the heading are checked separately because a swipe
 * changes the first and leaves the second.
 */
import { expect, test } from '../harness'

const PAGE = '/pagesD/marketingActivities/index'

test('opens on the first activity; the title follows a tap but no swipe', async ({ app, server }) => {
  // Without goods, the activity opened by the 佳节送礼 tab must show the empty text.
  server.shop.activities[3]!.goodsIds = []
  const title = app.top.getByRole('heading', { level: 1 })
  const first = app.cards.first()
  await app.open(`${PAGE}?id=2`)
  await expect(title).toHaveText('企业团购')

  await app.drag([330, 400], [40, 400])
  await expect(first).toContainText('护眼台灯')
  // The goods of the next activity are already on show here, so the swipe is over and an unchanged
  // title is no matter of timing.
  await expect(title).toHaveText('企业团购')

  await app.tab('佳节送礼').tap()
  await expect(title).toHaveText('佳节送礼')
  await expect(app.top.getByText('暂无相关产品')).toBeVisible()

  await app.tab('数码周').tap()
  await first.tap()
  await app.expectTop('/pagesE/goods/goodsDetailed', { toback: 'true', pro_id: '10' })
})

test('a failed load can be tried again, and no activities leave the title alone', async ({ app, server }) => {
  // The activities are emptied while the call is cut, so the retry shows that a failed load and an
  // empty one have different texts.
  const reconnect = server.cut('app/index/marketing')
  server.shop.activities = []
  await app.open(PAGE)
  await expect(app.button('重新加载')).toBeVisible()
  reconnect()
  await app.button('重新加载').tap()
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await expect(app.top.getByRole('heading', { level: 1 })).toHaveText('营销活动')
})
