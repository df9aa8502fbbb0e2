/*
 * Takes one order of two goods from the cart through payment, delivery and review to the return of
 * one of them. The buyer's steps go through the app, apart from filling the cart; shipping and
 * approving are done directly on the shop. Each step needs the state left by the one before, and
 * the counts on the personal page are checked against those at the start along the way.
 */
import { afterSaleOf, approveAfterSale } from '../../gateway/rules/afterSales'
import { shipOrder } from '../../gateway/rules/fulfilment'
import { orderCounts } from '../../gateway/rules/orderViews'
import { callerOf } from '../../gateway/testing'
import { expect, test, USER_AGENTS } from '../harness'
import { submitOrder, typePassword } from '../harness/paying'
import { pickFiles, shownPictures } from '../harness/pictures'
import { fillReturnForm } from './returnForm'

const CENTRE = '/pages/tabBar/my'
/**
 * The keys are those of orderCounts, the values the labels of the buttons that carry the counts.
 */
const ENTRIES = { dfh_num: '待发货', dsh_num: '待收货', dpj_num: '待评价', th: '售后' }

test.use({ userAgent: USER_AGENTS.ios })

test('from buying two goods to sending one back', async ({ app, server }) => {
  // Triples the time limit, as the whole journey is a single test.
  test.slow()
  const { shop } = server
  const before = orderCounts(shop, server.user())
  const entry = (key: keyof typeof ENTRIES) => app.top.getByRole('button', { name: ENTRIES[key] })

  /** Opens the personal centre afresh, where these counts are one higher than at the start and the others are not. */
  async function expectCounts(...higher: (keyof typeof ENTRIES)[]) {
    await app.open(CENTRE, { user: 'demo' })
    // Adds 1 for a key that was passed and 0 for the rest, so a call without arguments expects the
    // counts of the start. The cast is needed because Object.keys returns plain strings.
    for (const key of Object.keys(ENTRIES) as typeof higher)
      await expect(entry(key).locator('.van-badge')).toHaveText(String(before[key] + Number(higher.includes(key))))
  }

  server.verifyRealName()
  const call = callerOf(shop, 'demo')
  // The goods id is the attribute id without its last two digits: 501 gives 5 and 601 gives 6.
  const inCart = [501, 601].map(
    (attribute_id) =>
      call('app/product/add_cart', { pro_id: Math.floor(attribute_id / 100), attribute_id, num: 1, type: 'addcart' })
        .data.cart_id,
  )
  await app.open(`/pagesE/pay/orderDetailsr?cart_id=${inCart.join()}`, { user: 'demo' })
  await submitOrder(app, '余额支付')
  await typePassword(app, '123456')
  await app.expectTop('/pagesE/pay/payResult')
  const order = shop.orders[shop.orders.length - 1]!
  const card = app.card(order.sNo)
  // Locators are looked up anew at each use, so this finds the order's card in whichever list is
  // open.
  const onCard = (name: string) => card.getByRole('button', { name }).first()
  await expectCounts('dfh_num')

  const { carrier } = shipOrder(shop, order)
  await expectCounts('dsh_num')
  await entry('dsh_num').tap()
  await onCard('查看物流').tap()
  // A carrier has either a waybill number or a phone, and the page must show the one it has.
  await expect(app.top).toContainText('number' in carrier ? carrier.number : carrier.phone)
  await app.back()
  await onCard('确认收货').tap()
  await app.answer('确认')
  await expect(card).toBeHidden()

  await expectCounts('dpj_num')
  await entry('dpj_num').tap()
  await onCard('立即评价').tap()
  for (const { title } of order.lines) {
    const block = app.top.getByRole('region', { name: title })
    await block.getByRole('radio', { name: '4星' }).tap()
    await block.getByRole('textbox').fill(`${title}，值得推荐`)
  }
  // Only the first good gets a picture, hence the 有图(1) on its page later.
  await pickFiles(app, app.button('上传图片').first())
  await expect(shownPictures(app)).toHaveCount(1)
  await app.button('提交').tap()
  await app.expectTop('/pagesE/evaluate/evaluatEnd')

  const pictured = order.lines[0]!
  const returned = order.lines[1]!
  await app.go(`/pagesE/goods/goodsDetailed?pro_id=${pictured.goodsId}`)
  await app.button(/^用户评价/).tap()
  await app.button('有图(1)').tap()
  await expect(app.cards).toContainText(`${pictured.title}，值得推荐`)
  // An image that failed to load has a natural width of 0, so this proves that the uploaded
  // picture is really served.
  await expect(shownPictures(app)).toHaveJSProperty('naturalWidth', 1)

  await expectCounts()
  await app.go(`/pagesE/order/order?order_id=${order.id}`)
  // The last button belongs to the second good, the one named on the page after submitting.
  await app.button('申请售后').last().tap()
  await app.button(/^退货退款/).tap()
  await app.top.getByRole('textbox', { name: '退款说明' }).fill('买多了')
  await app.button('提交').tap()
  await expect(app.top).toContainText(`商品名称：${returned.title}订单号：${order.sNo}`)

  // Approval comes from the shop; the goods are sent back after it.
  approveAfterSale(shop, afterSaleOf(shop, returned)!)
  await expectCounts('th')
  await entry('th').tap()
  await app.button('寄回商品').first().tap()
  await fillReturnForm(app)
  await app.button('提交').tap()
  await expect(app.cards.first()).toContainText('待商家收货')
  await app.button('查看详情').first().tap()
  await expect(app.top).toContainText('买家回寄物流信息快递名称：远行快递快递单号：YX2048')
})
