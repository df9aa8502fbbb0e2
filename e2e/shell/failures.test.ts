/*
 * Breaks the start or the data of the app and checks that it recovers: by itself after a lost
 * style sheet, or through 重新加载 once the fault is lifted. Faults are set before the page opens, and
 * the function returned by the server helper ends them.
 */
import { expect, test } from '../harness'

const LIST = '/pagesE/goods/goods'

test('a first start without a connection finds its store once the connection is back', async ({ app, server }) => {
  const reconnect = server.errorPage()
  await app.open('', { firstLaunch: true })
  await app.button('重新加载').waitFor()
  reconnect()
  await app.button('重新加载').click()
  await expect(app.top.getByText('限时秒杀').first()).toBeVisible()
  // A start without a connection has no store yet, so no request may go out with the text null in
  // place of its id.
  expect(server.requests().filter(({ url }) => url.includes('/gw?store_id=null'))).toEqual([])
})

test('a launch that lost a file begins again', async ({ app, page }) => {
  // Aborts the style sheet once, so the second attempt gets it. A body margin of 0px proves that
  // it arrived, as browsers set a margin of their own.
  await page.route(/assets\/index-.*css/, (route) => route.abort(), { times: 1 })
  await app.open(LIST)
  await expect(app.cards.first()).toBeVisible()
  await expect(page.locator('body')).toHaveCSS('margin', '0px')
})

test('the not-found page as a start address means the home tab', async ({ app }) => {
  await app.open('/pagesD/404/404')
  await app.expectStack('/pages/tabBar/home')
})

for (const [what, row] of [
  ['cannot be read', 'row'],
  ['cannot be drawn', { id: 1, name: { toString: 1, valueOf: 1 }, price: { toString: 1, valueOf: 1 } }],
] as const) {
  test(`a row that ${what} gives the failed state with a way on, and is reported`, async ({ app, server }) => {
    const mend = server.answer('app/search/listdetail', { code: 200, data: { pro: [row] } })
    await app.open()
    await app.go(`${LIST}?cid=1&name=茶`)
    await expect(app.top.getByText('页面出了点问题')).toBeVisible()
    await expect(app.button('返回')).toBeVisible()
    // `splice(0)` empties the list while reading it, so the expected error does not remain among
    // the collected ones.
    expect(app.errors.splice(0).join()).toContain('TypeError')
    mend()
    await app.button('重新加载').click()
    await expect(app.top.getByText('￥').first()).toBeVisible()
  })
}
