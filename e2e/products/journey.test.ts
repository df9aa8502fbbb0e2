/*
 * Follows one product from an empty form to a paid order and then has the merchant pick platform
 * goods, all in a single test with one server. Each stage uses what the one before left in the
 * shop: the saved title finds the card, the typed variant is bought, and the purchase shows in the
 * stock table. The signed-in user changes between merchant and buyer on the way.
 */
import { settle } from '../everywhere/checks'
import { expect, test, USER_AGENTS } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'
import { addPictures, pickFiles } from '../harness/pictures'
import { pick, tick } from '../myStore/steps'
import {
  addByHand,
  ATTRIBUTES,
  DESCRIPTION,
  EDITOR,
  fill,
  input,
  LIST,
  PICKING,
  row,
  STOCK,
  tableRows,
  tap,
} from './steps'

const TITLE = '山岚随行杯'

test.use({ userAgent: USER_AGENTS.ios })

test('a product is uploaded, shelved and bought, and platform goods are picked', async ({ app, server }) => {
  // Triples the time limit, since the whole chain runs as one test.
  test.slow()
  await app.open('/pagesA/myStore/myStore', { user: 'merchant' })
  await tap(app, '上架商品')
  await fill(app, {
    商品标题: TITLE,
    关键字: '随行杯',
    成本价: '40',
    原价: '99',
    售价: '68',
    库存: '20',
    库存预警: '5',
  })
  await row(app, '商品类名').click()
  await tap(app, '杯壶茶具', '确认', '水杯', '确认')
  await addPictures(app, 1)
  await addPictures(app, 2, 3, '最多上传五张')
  await row(app, '单位').click()
  await pick(app, '只')
  await row(app, '运费').click()
  await pick(app, '重货按省计费')

  await row(app, '设置属性').click()
  // The attributes page gets cost, price and unit through its query, so these fields have to be
  // filled in before it is opened.
  await app.expectTop(ATTRIBUTES, { costM: '40', sellM: '68', unit: '只', pageStatus: '0' })
  await row(app, '属性名称').click()
  await tap(app, '颜色', '容量', '保存', '松石绿', '晨雾白', '350ml')
  await addByHand(app, '600ml', '容量')
  await fill(app, { '晨雾白 600ml 售价': '88.5', '晨雾白 600ml 库存': '12' })
  await pickFiles(app, '晨雾白 600ml 上传图片')
  await expect(app.button('晨雾白 600ml 删除图片')).toBeVisible()
  await tap(app, '完成')
  await expect(app.top).toContainText('容量：350ml，600ml')

  await row(app, '商品详情').click()
  await app.expectTop(DESCRIPTION)
  // Each label serves three times: as the button to tap, as the text typed in that format, and as
  // the text that the selector must find on the shop's page.
  const formats = {
    二级标题: 'h2',
    三级标题: 'h3',
    待办列表: 'li[data-checked]',
    编号列表: 'ol li',
    项目列表: 'ul:not([data-type]) li',
    加粗: 'strong',
    斜体: 'em',
    下划线: 'u',
    删除线: 's',
  }
  await input(app, '商品详情').click()
  for (const mark of Object.keys(formats)) {
    await tap(app, mark)
    await app.page.keyboard.insertText(mark)
    await app.page.keyboard.press('Enter')
    // The first Enter only starts another list item; a second one on the empty item leaves the
    // list, so the next format starts outside it.
    if (mark.endsWith('列表')) await app.page.keyboard.press('Enter')
  }
  await pickFiles(app, '插入图片')
  await expect(input(app, '商品详情').locator('img[src]')).toHaveCount(1)
  await tap(app, '完成')
  await app.expectTop(EDITOR)
  // The answer to the upload is lost and the button is tapped twice, yet the page has to report
  // success with one request. The array match below also fixes the number of requests.
  const mend = server.loseAnswer('app/mch/upload_merchandise')
  await app.doubleTap(app.button('提交审核'))
  await expect(app.toast).toHaveText('上传成功')
  mend()
  expect(server.sent('app/mch/upload_merchandise')).toMatchObject([
    { type: 'yes', cid: '62', brand_id: '0', active: '1' },
  ])

  await tap(app, '我的商品')
  await app.card(TITLE).getByRole('button', { name: '上架商品' }).click()
  await expect(app.card(TITLE)).toContainText('已上架')

  server.verifyRealName()
  await app.open('/pagesE/goods/goods?cid=62', { user: 'demo' })
  await app.top.getByText(TITLE).click()
  const description = app.top.locator('.rich-text')
  for (const [text, selector] of Object.entries(formats))
    await expect(description.locator(selector).first()).toHaveText(text)
  await expect(description.locator('li[data-checked]')).toHaveCSS('list-style-type', '"☐ "')
  await expect(description.locator('img')).toHaveCount(1)
  await tap(app, '立即购买', '晨雾白', '600ml', '确认')
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesE/pay/payResult')
  const { orders } = server.shop
  // The typed 88.5 is charged as 8850 hundredths, the variant's own price and not the default of
  // 68.
  expect(orders[orders.length - 1]).toMatchObject({ lines: [{ size: '晨雾白 600ml', price: 8850 }], freight: 800 })

  await app.open(LIST, { user: 'merchant' })
  await app.card(TITLE).getByRole('button', { name: '库存管理' }).click()
  await app.expectTop(STOCK)
  // One of the 12 pieces was sold, which leaves 11; the 5 is the warning level from the form.
  await expect(tableRows(app).last().getByRole('cell')).toHaveText(['晨雾白', '600ml', '11', '5', ''])

  await app.open(`${PICKING}?up1=true`, { user: 'merchant' })
  for (const name of ['茉莉银针', '祁门红茶']) await tick(app, name).click()
  await tap(app, '添加', '确认')
  await expect(app.toast).toHaveText('请选择运费模板')
  await row(app, '运费模板').click()
  await pick(app, '全国包邮')
  await app.doubleTap(app.button('确认'))
  await app.expectStack(PICKING, LIST)
  // The ids stand in the order of ticking, 902 before 901, and the double tap again makes one
  // request.
  expect(server.sent('app/mch/add_goods')).toMatchObject([{ shop_id: '1', pro_id: '902,901', freight_id: '1' }])
  for (const name of ['茉莉银针', '祁门红茶']) await expect(app.card(name)).toContainText('待上架')
  await app.back()
  await expect(app.top).toContainText('已选0款商品')
  // Waits for the page to come to rest, because a count of zero would also hold while the list is
  // still loading.
  await settle(app, server)
  await expect(tick(app, '祁门红茶')).toHaveCount(0)
})
