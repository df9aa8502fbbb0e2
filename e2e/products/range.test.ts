/*
 * Checks the pages around the merchant's range: the product list, the stock table and the picking
 * of platform goods. The tests act through the page and then look at the requests the server
 * received or the stock in its shop. Double taps and lost answers recur, because an action
 * repeated by mistake would change stock or status twice.
 */
import { OWN_PRODUCTS } from '../../gateway/demo/products'
import { settle } from '../everywhere/checks'
import { expect, test } from '../harness'
import { pick, tick } from '../myStore/steps'
import { fill, input, LIST, PICKING, row, STOCK, tableRows, tap } from './steps'

test('the list pages, takes off the shelf and deletes', async ({ app, server }) => {
  await app.open(LIST, { user: 'merchant' })
  await expect(app.card('白瓷盖碗').locator('.low')).toHaveText('8')
  await app.scrollToEnd()
  const tea = app.card('正山小种')
  await expect(tea.locator('.card-actions button')).toHaveText(['库存管理', '下架商品'])
  await app.doubleTap(tea.getByRole('button', { name: '下架商品' }))
  await expect(app.toast).toHaveText('下架成功')
  // The other rows answer meanwhile.
  const other = app.cards.filter({ hasNotText: '正山小种' }).getByRole('button', { name: '下架商品' }).last()
  await other.tap()
  // Exactly two requests are accepted, one for each product, so the double tap on the first button
  // must have sent only one.
  await expect
    .poll(() => server.sent('app/mch/my_merchandise_status'))
    .toMatchObject([{ p_id: '2', status: '2', shop_id: '1' }, { status: '2' }])
  await expect.poll(() => server.sent('app/mch/my_merchandise').length).toBeGreaterThan(1)

  // Retried as a whole, since the list may still be changing under the click. The short inner
  // limit lets a click without effect be repeated soon.
  await expect(async () => {
    await app.card('雨前龙井').getByRole('button', { name: '删除商品' }).click()
    await expect(app.dialog).toContainText('是否删除此商品', { timeout: 1000 })
  }).toPass()
  // Set before the deletion is confirmed, so that the next look at the list finds it empty and
  // offers 去添加.
  server.answer('app/mch/my_merchandise', { code: 200, data: { list: [] } })
  await app.answer('确认')
  await expect(app.toast).toHaveText('删除成功')
  await tap(app, '去添加')
  await app.expectTop(PICKING)
})

test('each amount reaches its SKU once, also when the answer is lost', async ({ app, server }) => {
  const stocks = (id: number) => server.shop.goods.find((goods) => goods.id === id)!.skus.map(({ stock }) => stock)
  await app.open(LIST, { user: 'merchant' })
  await app.go(`${STOCK}?p_id=${OWN_PRODUCTS.oneAttribute}`)
  await fill(app, { '单只 添加库存': '-5' })
  await expect(app.toast).toHaveText('已超过最大可减少的库存数量')
  await expect(input(app, '单只 添加库存')).toHaveValue('0')
  // Typed behind the 0 that the refusal left, so the field has to read `0-4` as -4.
  await input(app, '单只 添加库存').press('End')
  await input(app, '单只 添加库存').pressSequentially('-4')
  await fill(app, { '配两杯 添加库存': '-', '配六杯 添加库存': '1,0' })
  await app.back()
  await app.answer('确认')
  await app.expectStack(LIST)
  // Taking 4 from 5 leaves 1, a lone minus sign changes nothing, and `1,0` counts as 10 and turns
  // 2 into 12.
  expect(stocks(OWN_PRODUCTS.oneAttribute)).toEqual([1, 1, 12])

  await app.go(`${STOCK}?p_id=${OWN_PRODUCTS.twoAttributes}`)
  await fill(app, { '松石绿 500ml 添加库存': '4' })
  const mend = server.loseAnswer('app/mch/up_stock')
  await app.doubleTap(app.button('保存'))
  await expect(app.toast).toHaveText('结果未确认，请稍后查看')
  // The amount was booked although its answer was lost: 80 + 4 = 84. Saving again must not add the
  // 4 once more, which would make 88.
  await expect(tableRows(app).nth(1)).toContainText('84')
  mend()
  await tap(app, '保存')
  await app.expectStack(LIST)
  expect(stocks(OWN_PRODUCTS.twoAttributes)).toEqual([80, 84, 80, 80])
})

test('platform goods are filtered, and the selection outlives the filters', async ({ app, server }) => {
  await app.open(PICKING, { user: 'merchant2' })
  const cards = app.cards
  await tick(app, '云南小粒').click()
  await tap(app, '品牌')
  await expect(app.toast).toHaveText('请先选择分类')
  await tap(app, '分类', '茶酒饮品', '子类', '茶叶', '品牌', '青岚')
  await expect(cards).toHaveCount(2)
  // Selects the two cards shown. The third product in the count was ticked before the filters hid
  // it.
  await tick(app, '全选').click()
  await expect(app.top).toContainText('已选3款商品')

  await tap(app, '添加')
  await expect(app.dialog).toContainText('请先设置运费')
  await app.answer('确认')
  await app.expectTop('/pagesA/myStore/freight')
  server.shop.freightTemplates.push({ id: 91, storeId: 5, name: '包邮', method: 0, isDefault: true, rules: [] })
  await app.back()
  // The first load and the three filters make four queries. Coming back from the freight page must
  // add none, so the name filter below brings the count to five.
  await expect.poll(() => server.sent('app/mch/goods_query').length).toBe(4)
  await expect(cards).toHaveCount(2)

  await tap(app, '更多')
  await app.field('输入商品的名称').fill('没有这个')
  await tap(app, '确认')
  await expect.poll(() => server.sent('app/mch/goods_query').length).toBe(5)
  await settle(app, server)
  await expect(cards).toHaveCount(0)
  await expect(app.top).not.toContainText('暂时还没有可选择商品')
  await tap(app, '添加')
  // Although no card is shown, all three ids are passed on, the one ticked first in front.
  await app.expectTop('/pagesA/myStore/choose_freight', { shop_id: '5', pro_id: '904,901,902' })

  server.loseAnswer('app/mch/add_goods')
  await row(app, '运费模板').click()
  await pick(app)
  await tap(app, '确认')
  await expect(app.toast).toHaveText('结果未确认，请稍后查看')
  await app.expectStack(PICKING, LIST)
  await expect(app.card('云南小粒')).toContainText('待上架')
  await app.back()
  await expect(app.top).toContainText('已选0款商品')
})
