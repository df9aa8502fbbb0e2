/*
 * Drives the product form and its sub-pages for attributes and description in a browser, then
 * compares the result with the goods held in the server's shop. A test usually changes a shop
 * object first, opens the editor through `edit`, works the form with the shared steps and reads
 * the same object once the list is back on top. Because the test and the server share these
 * objects, the state before a save has to be cloned. Answers are delayed, replaced or lost per
 * request path, and the function that such a call returns is run to end the disturbance before the
 * next attempt.
 */
import { OWN_PRODUCTS } from '../../gateway/demo/products'
import { expect, test, type App } from '../harness'
import { addPictures, pickFiles, shownPictures } from '../harness/pictures'
import { signIn } from '../harness/signIn'
import { pick } from '../myStore/steps'
import { addByHand, ATTRIBUTES, DESCRIPTION, EDITOR, fill, input, LIST, row, tableRows, tap } from './steps'

const SUBMIT = 'app/mch/upload_merchandise'
/**
 * The figures below rest on this product's four SKUs: two colours by 350ml at 138 and 500ml at
 * 158, each with a stock of 80.
 */
const p_id = OWN_PRODUCTS.twoAttributes

/**
 * Opens the list first and the editor on top of it, so that a successful save can return to the
 * list. The tests take `expectStack(LIST)` as the sign that the save went through.
 */
async function edit(app: App) {
  await app.open(LIST, { user: 'merchant' })
  await app.go(`${EDITOR}?pageStatus=editor&p_id=${p_id}`)
}

test('an untouched product is stored as it was, and a sub-page that is left changes nothing', async ({
  app,
  server,
}) => {
  const goods = server.shop.goods.find(({ id }) => id === p_id)!
  // The title becomes longer than the field allows and the description gets markup that an editor
  // could rewrite. Both have to come back unchanged, so neither may be cut or normalised merely by
  // passing through the form.
  goods.title += '，这个标题比能输入的二十个字还要长'
  goods.description += '<table><tr><td>表格</td></tr></table><img src="/pic/demo/tin.svg" onload="throw 1">'
  // The save is expected to show up in `goods` itself, so without a deep copy the comparison would
  // set the object against itself.
  const before = structuredClone(goods)
  await edit(app)

  await row(app, '设置属性').click()
  await tap(app, '曜石黑')
  // A third colour by two sizes makes 3 x 2 = 6 rows. Leaving with 离开 has to drop them again, as
  // well as the text typed into the description.
  await expect(tableRows(app)).toHaveCount(6)
  await tap(app, '返回')
  await app.answer('离开')
  await row(app, '商品详情').click()
  await app.expectTop(DESCRIPTION)
  await input(app, '商品详情').fill('改了')
  await tap(app, '返回')
  await app.answer('离开')

  await row(app, '设置属性').click()
  await expect(app.button('晨雾白')).toHaveAttribute('aria-pressed', 'true')
  await tap(app, '完成')
  await row(app, '商品详情').click()
  await app.expectTop(DESCRIPTION)
  // The click only places the caret. Finishing the sub-page after that must not count as an edit,
  // or the description would be written back in the editor's own form.
  await input(app, '商品详情').getByText('一按即滤').click()
  await tap(app, '完成', '提交审核')
  await app.expectStack(LIST)
  // `draft` is the one field that may differ, since submitting the product ends its draft state.
  expect(goods).toMatchObject({ ...before, draft: false })
  // Polled, because the list can be on top before this request has reached the server.
  await expect.poll(() => server.sent('app/mch/del').length).toBe(1)
})

test('a product keeps its variants while another one is edited in a second tab', async ({ app, server }) => {
  const goods = server.shop.goods.find(({ id }) => id === p_id)!
  const skus = structuredClone(goods.skus)
  await edit(app)
  // The first form must be loaded before the second tab opens. The other product is then the last
  // one loaded, and anything kept in common by the tabs would put its variants into the first
  // form's save.
  await row(app, '设置属性').waitFor()
  const tab = await app.openTab(`${EDITOR}?pageStatus=editor&p_id=${OWN_PRODUCTS.oneAttribute}`)
  await row(tab, '设置属性').waitFor()
  await row(app, '设置属性').click()
  await tap(app, '完成', '提交审核')
  await app.expectStack(LIST)
  expect(goods).toMatchObject({ skus })
})

test('a letter typed into a description keeps its looks, or the merchant is asked before they go', async ({
  app,
  server,
}) => {
  const goods = server.shop.goods.find(({ id }) => id === p_id)!
  // These opening tags are searched for letter by letter in the saved description, so spacing,
  // attribute order and forms such as `controls=""` have to stay as written here.
  const looks = [
    '<p style="text-align: center;">',
    '<span style="color: rgb(200, 0, 0);">',
    '<table border="1">',
    '<td colspan="2" bgcolor="#eeeeee">',
    '<img width="40%" src="/pic/demo/tin.svg">',
    '<div style="background: rgb(240, 240, 240);">',
    '<video src="/pic/demo/tin.svg" controls="">',
  ]
  const [centred, red, table, cell, picture, box, film] = looks
  goods.description = `${centred}${red}红字</span></p>${table}<tbody><tr>${cell}表格</td></tr></tbody></table>
    <p>${picture}${film}</video></p>${box}<p>底色</p></div>`
  await edit(app)
  // Puts the caret behind the text of the table cell and inserts one letter, which makes the
  // description count as edited and sends it through the editor's own output.
  const write = async () => {
    await row(app, '商品详情').click()
    await app.expectTop(DESCRIPTION)
    await input(app, '商品详情').getByText('表格').click()
    await app.page.keyboard.press('End')
    await app.page.keyboard.insertText('一')
  }
  await write()
  await tap(app, '完成', '提交审核')
  await app.expectStack(LIST)
  expect(goods.description).toContain('表格一')
  for (const look of looks) expect(goods.description).toContain(look)

  // The `figure` is what brings up the question this time. The cell already reads 表格一 from the
  // first save, so a second 一 in the text shows that the new letter was accepted, and a single one
  // that it was refused.
  const before = `<figure><figcaption>图注</figcaption></figure>${goods.description}`
  goods.description = before
  await app.go(`${EDITOR}?pageStatus=editor&p_id=${p_id}`)
  await write()
  await app.answer('取消')
  await expect(input(app, '商品详情')).not.toContainText(/一.*一/)
  // The caret is still in place after the refusal, and the next letter brings the question up
  // again instead of being taken silently.
  await app.page.keyboard.insertText('一')
  await app.answer('确认')
  await expect(input(app, '商品详情')).toContainText(/一.*一/)
})

test('a word that was being composed when the merchant was asked leaves no letter behind', async ({ app, server }) => {
  server.shop.goods.find(({ id }) => id === p_id)!.description = '<figure>图</figure><p>好茶</p>'
  await edit(app)
  await row(app, '商品详情').click()
  await input(app, '商品详情').getByText('好茶').click()
  // Playwright's keyboard can't leave a composition open, so the half-typed `n` goes through the
  // DevTools protocol, which ties this test to Chromium.
  const keyboard = await app.page.context().newCDPSession(app.page)
  await keyboard.send('Input.imeSetComposition', { text: 'n', selectionStart: 1, selectionEnd: 1 })
  await app.answer('确认')
  await app.page.keyboard.insertText('你')
  // The pattern takes these four characters in any order and number. It proves that no `n` stayed
  // behind, not where 你 ended up.
  await expect(input(app, '商品详情')).toHaveText(/^[图好茶你]+$/)
})

test('a picture that meets an expired sign-in asks for it, and the description stays typed', async ({
  app,
  server,
}) => {
  server.shop.goods.find(({ id }) => id === p_id)!.description = ''
  await edit(app)
  await row(app, '商品详情').click()
  await app.expectTop(DESCRIPTION)
  // Far below the first line.
  await input(app, '商品详情').locator('..').click()
  // The text arrives only if the click on the surrounding element has moved the focus into the
  // editor.
  await app.page.keyboard.insertText('手冲壶')
  // The sessions end after the typing and before the upload, so that the upload is the request
  // that meets the expired sign-in while unsaved text is on the page.
  server.expireSessions()
  await pickFiles(app, '插入图片')
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app, 'merchant')
  await expect(input(app, '商品详情')).toHaveText('手冲壶')
  await pickFiles(app, '插入图片')
  // The picture has to be picked again after signing in. A count of one also shows that the
  // refused attempt left no picture of its own.
  await expect(input(app, '商品详情').locator('img[src]')).toHaveCount(1)
})

test('typed defaults reach the rows that had the old ones, and a refusal leaves the form', async ({ app, server }) => {
  await edit(app)
  await input(app, '原价').press('End')
  await input(app, '原价').pressSequentially('9')
  await input(app, '原价').press('Backspace')
  // On its way to 1580 the price is 158 for a moment, as that of two other rows is.
  await input(app, '售价').fill('158')
  // A row follows a default only if it had the old one. The 350ml rows go from 138 by way of 158
  // and 1580 to 148, while the 500ml rows stay at 158 although the default passed through that
  // price. The cost of 5000 is above the price of 1580, which makes the first save fail.
  await fill(app, { 售价: '1580', 库存: '33', 成本价: '5000' })
  await tap(app, '保存到本地')
  await expect(app.toast).toHaveText('售价低于成本价')
  await fill(app, { 售价: '148', 成本价: '50' })
  await row(app, '商品详情').click()
  await tap(app, '完成')
  // This refusal comes from the server, not from the form's own check. The same save is repeated
  // after `allow()` without typing anything again, so the form must have kept all its values.
  const allow = server.answer(SUBMIT, { code: 109, message: '系统繁忙' })
  await tap(app, '保存到本地')
  await expect(app.toast).toHaveText('系统繁忙')
  allow()
  await tap(app, '保存到本地')
  await app.expectStack(LIST)
  const { skus } = server.shop.goods.find(({ id }) => id === p_id)!
  // The shop counts in hundredths: 148 typed is stored as 14800. The large rows keep their own
  // cost of 9480 and share only the stock.
  const small = { price: 14800, cost: 5000, stock: 33 }
  const large = { price: 15800, cost: 9480, stock: 33 }
  expect(skus).toMatchObject([small, large, small, large])
})

test('a default reaches all rows where they are alike, whatever it was before', async ({ app, server }) => {
  const goods = server.shop.goods.find(({ id }) => id === p_id)!
  for (const sku of goods.skus) sku.stock = 77
  // The server keeps the defaults as they were once sent, while the rows' stock is sold.
  server.intercept('app/mch/modify', async (_request, usual) => {
    // Takes the usual answer and changes only the default stock in it. The default now says 80
    // while all four rows have 77.
    const answer = (await usual()) as { data: { initial: object } }
    Object.assign(answer.data.initial, { kucun: '80' })
    return answer
  })
  await edit(app)
  await expect(row(app, '售价')).toContainText('2个规格单独设置')
  await fill(app, { 库存: '100' })
  await expect(row(app, '库存')).not.toContainText('规格')
  await tap(app, '提交审核')
  await app.expectStack(LIST)
  // Comparing the rows with the old default of 80 would find no match and leave them at 77. They
  // follow because they agree with each other.
  expect(goods.skus.map(({ stock }) => stock)).toEqual([100, 100, 100, 100])
})

test('a save puts back nothing that others have changed meanwhile', async ({ app, server }) => {
  const goods = server.shop.goods.find(({ id }) => id === p_id)!
  await edit(app)
  await fill(app, { 商品副标题: '新的副标题', 库存: '33' })
  // These changes come after the form has loaded, so the form still holds the old values. Price
  // and barcode weren't touched in it and must survive the save; the stock was typed, so there the
  // two edits collide.
  goods.skus[1]!.price = 9900
  goods.barcode = '123'
  goods.skus[0].stock = 79
  // The first attempt is refused because the stock moved from 80 to 79, the second goes ahead but
  // loses its answer, and the third has to succeed whether or not the second was stored.
  await tap(app, '提交审核')
  await expect(app.toast).toHaveText('库存有变动，请核对后重新提交')
  const mend = server.loseAnswer(SUBMIT)
  await tap(app, '提交审核')
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  mend()
  await tap(app, '提交审核')
  await app.expectStack(LIST)
  expect(goods).toMatchObject({ subtitle: '新的副标题', barcode: '123' })
  // The second row keeps the 99 set from outside instead of returning to 158, and the typed 33
  // replaces the 79 in the first row.
  expect(goods.skus.map(({ price, stock }) => [price / 100, stock])).toEqual([
    [138, 33],
    [99, 33],
    [138, 33],
    [158, 33],
  ])
})

test('another colour changes no other row, and another attribute starts again after a question', async ({
  app,
  server,
}) => {
  await edit(app)
  await row(app, '设置属性').click()
  await fill(app, { '松石绿 350ml 库存': '7' })
  // Besides adding 曜石黑, this switches 晨雾白 off and on again, and 350ml follows below. Rows that
  // return this way must have their former figures, such as the 7 just typed, not the defaults.
  await tap(app, '曜石黑', '晨雾白', '晨雾白')
  const size = app.top.getByRole('region', { name: '容量' })
  await size.getByRole('button', { name: '350ml', exact: true }).click()
  await size.getByRole('button', { name: '350ml', exact: true }).click()
  await tap(app, '删除容量')
  await app.answer('取消')
  await expect(tableRows(app)).toHaveCount(6)
  await tap(app, '完成', '提交审核')
  await app.expectStack(LIST)
  const goods = server.shop.goods.find(({ id }) => id === p_id)!
  // Flattened to plain arrays and sorted on both sides, because the order of the SKUs isn't part
  // of what is checked. The new 曜石黑 500ml gets the default price of 138, not the 158 of the other
  // 500ml rows.
  const figures = goods.skus.map(({ attributes, price, stock }) => [...Object.values(attributes), price / 100, stock])
  expect(figures.sort()).toEqual(
    [
      ['松石绿', '350ml', 138, 7],
      ['松石绿', '500ml', 158, 80],
      ['晨雾白', '350ml', 138, 80],
      ['晨雾白', '500ml', 158, 80],
      ['曜石黑', '350ml', 138, 80],
      ['曜石黑', '500ml', 138, 80],
    ].sort(),
  )

  await app.go(`${EDITOR}?pageStatus=editor&p_id=${p_id}`)
  await row(app, '设置属性').click()
  await row(app, '属性名称').click()
  await tap(app, '尺码', '保存')
  await app.answer('取消')
  await tap(app, '尺码', '返回')
  await expect(row(app, '属性名称')).toContainText('颜色,容量')
  await expect(tableRows(app)).toHaveCount(6)
  await tap(app, '删除容量')
  await app.answer('确认')
  await expect(tableRows(app)).toHaveCount(3)
  // With 容量 gone, three colours give three rows, and they start from the defaults: 松石绿 shows 80
  // although its 350ml row had been saved with 7.
  await expect(input(app, '松石绿 库存')).toHaveValue('80')
})

test('a new product: categories, brands, pictures and the template reload', async ({ app, server }) => {
  // Attribute groups of another product, left in storage. A new product must not pick them up,
  // which the last line of the test checks.
  const stale = { upload_attr_group: [{ attr_group_name: '旧属性', attr_list: [{ attr_name: '旧值' }] }] }
  await app.open(EDITOR, { user: 'merchant2', storage: stale })
  for (const [label, text] of Object.entries({ 商品品牌: '请选择商品类名！', 设置属性: '请先完善以上的信息' })) {
    await row(app, label).click()
    await expect(app.toast).toHaveText(text)
  }

  // The class list is held back until the merchant has gone to another page. When it arrives late,
  // it must not open a picker on the form that is returned to.
  const release = server.hold('app/mch/get_class')
  await row(app, '商品类名').click()
  await app.go(LIST)
  await app.receiveLate(release, /get_class/)
  await app.back()
  await expect(app.top.getByRole('dialog')).toBeHidden()
  await row(app, '商品类名').click()
  await tap(app, '确认')
  await expect(app.toast).toHaveText('请选择以上类别')
  await tap(app, '茶酒饮品', '确认', '茶叶', '确认', '红茶', '确认')
  await expect(row(app, '商品类名')).toContainText('红茶')
  await expect(app.top.getByRole('dialog')).toBeHidden()
  await row(app, '商品品牌').click()
  await pick(app, '北屿')
  await expect(row(app, '商品品牌')).toContainText('北屿')
  await row(app, '商品类名').click()
  // A refused change of class leaves the brand alone. Once the class really moves, here back to
  // 茶酒饮品, the brand is emptied, because brands are chosen within a class.
  const relent = server.answer('app/mch/choice_class', { code: 109, message: '系统繁忙' })
  await tap(app, '确认')
  await expect(app.toast).toHaveText('系统繁忙')
  relent()
  await expect(row(app, '商品品牌')).toContainText('北屿')
  await tap(app, '茶叶')
  await expect(app.button('咖啡')).toBeVisible()
  await app.back()
  await expect(row(app, '商品类名')).toContainText('茶酒饮品')
  await expect(row(app, '商品品牌')).toContainText('请选择商品品牌')

  const allow = server.answer('app/mch/uploadImgs', { code: 109, message: '图片过大' })
  await pickFiles(app, '最多上传五张', 2)
  await expect(app.toast).toHaveText('图片过大')
  allow()
  await addPictures(app, 5, 5, '最多上传五张')
  const sources = () => shownPictures(app).evaluateAll((all) => all.map((each) => each.getAttribute('src')))
  // The second 设为主图 button moves the third picture, `c`, to the front, and the others close up in
  // their old order.
  const [a, b, c, ...rest] = await sources()
  await app.button('设为主图').nth(1).click()
  await expect.poll(sources).toEqual([c, a, b, ...rest])

  await expect(row(app, '运费')).toContainText('添加模板')
  await row(app, '运费').click()
  await app.expectTop('/pagesA/myStore/freight')
  // The templates go straight into the shop while the freight page is open, so the form has to ask
  // for them again on return. It then takes the first, 91, although neither is marked as default.
  for (const id of [91, 92])
    server.shop.freightTemplates.push({ id, storeId: 5, name: `模板${id}`, method: 0, isDefault: false, rules: [] })
  await app.back()
  await expect(row(app, '运费')).toContainText('模板91')
  await row(app, '运费').click()
  await pick(app, '模板92')
  // Looking into the picker changes nothing.
  await row(app, '运费').click()
  await pick(app)
  await expect(row(app, '运费')).toContainText('模板92')
  await expect(row(app, '运费')).toContainText('模板92')
  await expect(app.top).not.toContainText('旧值')
})

test('where a browser does not tell of a closed chooser, the next button acts; a late choice counts', async ({
  app,
  page,
}) => {
  // An init script runs before the page's own code, so the page finds these two features absent
  // from the start.
  await page.addInitScript(() => {
    CSS.supports = () => false
    Reflect.deleteProperty(Array, 'fromAsync')
  })
  await edit(app)
  const openChooser = async () => {
    // The wait has to begin before the tap, or the event could pass unnoticed.
    const opened = page.waitForEvent('filechooser')
    await app.button('最多上传五张').tap()
    const chooser = await opened
    await page.waitForTimeout(1000)
    return chooser
  }
  const chooser = await openChooser()
  // The merchant goes on without answering the chooser, and the file that comes afterwards is
  // still added as the fourth picture.
  await input(app, '商品标题').tap()
  await chooser.setFiles({ name: 'late', mimeType: 'image/gif', buffer: Buffer.from('GIF89a') })
  await expect(app.button('查看图片4')).toBeVisible()

  // This chooser stays unanswered. A single tap on the submit button must work all the same, not
  // just wake the page.
  await openChooser()
  await tap(app, '提交审核')
  await app.expectStack(LIST)
})

test('names added by hand keep their place and their values', async ({ app }) => {
  await app.open(EDITOR, { user: 'merchant' })
  await fill(app, { 成本价: '1', 原价: '3', 售价: '2', 库存: '9', 库存预警: '1' })
  await row(app, '设置属性').click()
  await tap(app, '完成')
  await expect(app.toast).toHaveText('请选择属性')
  // Both names are awkward as keys of a plain object: `constructor` is found on it by inheritance,
  // and an integer-like key such as `2024` moves ahead of the others whatever the order of
  // insertion.
  for (const name of ['constructor', '2024']) {
    await addByHand(app, name)
    await addByHand(app, `${name}值`, name)
  }
  await row(app, '属性名称').click()
  await tap(app, '保存')
  await expect(app.toast).toHaveText('请选择属性名称')
  await tap(app, '尺码', '保存', 'S', 'M')
  await fill(app, { 'constructor值 2024值 M 售价': '7' })
  await tap(app, '完成')
  await row(app, '设置属性').click()
  // The heading of 尺码 comes first, while the row names keep its value last. The price of 7 has to
  // be found again after the page was left and reopened.
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveText(['尺码', 'constructor', '2024'])
  await expect(input(app, 'constructor值 2024值 M 售价')).toHaveValue('7')
  await tap(app, '删除2024值')
  await app.answer('确认')
  await tap(app, '删除尺码')
  await expect(tableRows(app)).toHaveCount(1)
  // Only constructor值 remains, and its row is a new combination, so it shows the default price of
  // 2 and not the 7 of the longer one.
  await expect(input(app, 'constructor值 售价')).toHaveValue('2')
})

test('values whose lookup failed can be asked for again, and come on the signed-in return', async ({ app, server }) => {
  const VALUES = 'app/mch/get_attribute_value'
  await app.open(`${ATTRIBUTES}?pageStatus=0`, { user: 'merchant' })
  await row(app, '属性名称').click()
  const allow = server.answer(VALUES, { code: 109, message: '系统繁忙' })
  await tap(app, '尺码', '保存')
  await expect(app.toast).toHaveText('系统繁忙')
  allow()
  // The failure leaves the attribute without values, and 重新加载 asks for them again without choosing
  // 尺码 anew.
  await tap(app, '返回', '重新加载', 'S')
  await expect(tableRows(app)).toHaveCount(1)

  await edit(app)
  const end = server.answer(VALUES, { code: 404, message: '请先登录' })
  await row(app, '设置属性').click()
  await app.expectTop('/pagesE/login/login')
  // Lifted before signing in, so that the lookup repeated on return gets real values and not
  // another demand to sign in.
  end()
  await signIn(app, 'merchant')
  await expect(app.button('晨雾白')).toHaveAttribute('aria-pressed', 'true')
  await expect(input(app, '晨雾白 500ml 售价')).toHaveValue('158.00')
})

test('a figure typed into 200 rows reads no other row', async ({ app }) => {
  const attr_list = (at: number) => [{ attr_group_name: '号', attr_name: `第${at}号` }]
  const rows = Array.from({ length: 200 }, (_, at) => ({
    cbj: 1,
    yj: 3,
    sj: 2,
    kucun: 9,
    img: '',
    attr_list: attr_list(at),
  }))
  const groups = [{ attr_group_name: '号', attr_list: rows.flatMap((each) => each.attr_list) }]
  // Drawing a row reads its picture, so the rows that come out of storage report that.
  await app.page.addInitScript(() => {
    const parse = JSON.parse
    const drawn = new Set<string>()
    Object.assign(window, { drawn })
    // The reviver sees each parsed value and takes those with a truthy `cbj` for rows. Their `img`
    // becomes a getter that notes the row's value name and returns an empty text, so each reading
    // leaves a trace in `drawn`.
    JSON.parse = (text) =>
      parse(text, (_, value) => {
        if (value?.cbj)
          Object.defineProperty(value, 'img', { get: () => (drawn.add(value.attr_list[0].attr_name), '') })
        return value
      })
  })
  await app.open(`${ATTRIBUTES}?pageStatus=1`, {
    user: 'merchant',
    storage: { upload_attr_group: groups, upload_attr_arr: rows },
  })
  await input(app, '第3号 售价').waitFor()
  // Fewer than half of the 200 rows may be in the page at once, so rows far from the visible part
  // aren't found by a locator.
  await expect.poll(() => tableRows(app).count()).toBeLessThan(100)
  await expect(app.top.getByRole('heading', { name: '设置属性' })).toBeAttached()
  await input(app, '第3号 售价').click()
  // Cleared after the click, so that only readings caused by the typing are counted. The comma in
  // `1,2.5` is dropped, giving 12.5.
  await app.page.evaluate('drawn.clear()')
  await input(app, '第3号 售价').fill('1,2.5')
  await expect(input(app, '第3号 售价')).toHaveValue('12.5')
  expect(await app.page.evaluate('[...drawn]')).toEqual(['第3号'])
})

test('the view has no controls, and a visitor posts nothing', async ({ app, server }) => {
  await app.open(`${EDITOR}?pageStatus=see&p_id=${p_id}`)
  await expect(app.gate).toBeVisible()
  // HTML parsers turn an `image` tag into `img`, which is how the locator further down can find
  // it.
  server.shop.platformGoods[0]!.description = '<image src="/pic/demo/tin.svg"></image>'
  await app.back()
  await app.back()
  await app.expectStack('/pages/tabBar/home')
  expect([...server.sent('app/mch/modify'), ...server.sent('app/mch/del')]).toEqual([])

  await app.open(`${EDITOR}?pageStatus=seePro&p_id=901`, { user: 'merchant' })
  await expect(tableRows(app)).toHaveCount(2)
  await expect(app.top.locator('.rich-text img')).toHaveCount(1)
  await expect(app.top.getByRole('textbox')).toHaveCount(0)
})
