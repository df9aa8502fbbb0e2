/*
 * Checks that a form asks before typed input is lost. A table drives one test over several forms:
 * an untouched one closes at once, a touched one asks, and a back key over the question stays on
 * the page. The other two tests cover an upload under way and a page that can only be opened by
 * loading a new document.
 */
import { demoOrder } from '../../gateway/demo/orderHistory'
import { OWN_PRODUCTS } from '../../gateway/demo/products'
import { expect, test, type App } from '../harness'

const MINE = '/pages/tabBar/my'
const QUESTION = '填写的内容还没有保存，确定离开吗？'

const EDITOR = '/pagesA/myStore/uploadPro'
const DEMAND = '/pagesD/demand/form'

const typeInto = (placeholder: RegExp) => (app: App) => app.top.getByPlaceholder(placeholder).first().fill('青岚')

/**
 * The route, the user it is opened as, and the input that counts as touching it.
 */
const FORMS: [string, string, (app: App) => Promise<unknown>][] = [
  [EDITOR, 'merchant', typeInto(/商品/)],
  ['/pagesA/myStore/goodsDetail', 'merchant', (app) => app.top.locator('[contenteditable]').pressSequentially('好茶')],
  ['/pagesA/myStore/coupon', 'merchant', typeInto(/名称/)],
  ['/pagesA/myStore/applyStore', 'demo', typeInto(/店铺名称/)],
  [DEMAND, 'demo', typeInto(/标题/)],
  ['/pagesE/evaluate/evaluating', 'demo', (app) => app.top.getByRole('textbox').first().fill('很好')],
]

for (const [route, user, type] of FORMS) {
  test(`leaving ${route} asks once it was touched, and a back key over the question stays`, async ({ app, server }) => {
    const [line] = demoOrder(server.shop, 'received').lines
    await app.open(MINE, { user })
    // Every route gets the order line's id, so the table needs no query of its own.
    const open = () => app.go(`${route}?order_details_id=${line?.id}`)
    await open()
    // Focus alone does not count as a change, so the next back leaves unasked.
    await app.top.getByRole('textbox').first().focus()
    await app.back()
    await app.expectStack(MINE)

    await open()
    await type(app)
    await app.button('返回').tap()
    await expect(app.dialog).toContainText(QUESTION)
    // This back closes the question and keeps the page; the one below raises the question again.
    await app.back()
    await expect(app.dialog).toBeHidden()
    await app.expectTop(route as typeof MINE)
    await app.back()
    await app.answer('离开')
    await app.expectStack(MINE)
  })
}

test('a way back waits while a product is out, and its success asks nothing', async ({ app, server }) => {
  await app.open(MINE, { user: 'merchant' })
  await app.go(`${EDITOR}?pageStatus=editor&p_id=${OWN_PRODUCTS.twoAttributes}`)
  await typeInto(/商品/)(app)
  const release = server.hold('app/mch/upload_merchandise')
  await app.button('提交审核').tap()
  // With the upload held, neither back may raise the question.
  await app.back()
  await app.back()
  await expect(app.dialog).toBeHidden()
  release()
  await app.back()
  await app.expectStack(MINE)
})

test('a page whose code only a new document gets asks about the form below, also where an action opens it', async ({
  app,
  page,
}) => {
  await app.open(MINE, { user: 'merchant' })
  await app.go('/pagesA/myStore/freight_add?type=add')
  await app.top.getByRole('textbox').first().fill('青岚')
  // Without this script the rules page needs a new document, which would discard the text typed
  // here.
  await page.route(/freight_rules-[\w-]+\.js/, (route) => route.abort())
  await app.top.getByRole('button', { name: /规则/ }).last().tap()
  await expect(app.dialog).toContainText(QUESTION)
})
