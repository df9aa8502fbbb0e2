/*
 * Writes reviews and add-ons for the lines of a received order, then reads a product's reviews as
 * a visitor. Text and pictures go out in several requests, any of which may be refused or lost, so
 * the tests count what a new try sends again. The pictures of a first review have requests of
 * their own, while those of an add-on travel in the requests for the add-on itself. The shop's
 * records show what arrived in the end.
 */
import { demoOrder } from '../../gateway/demo/orderHistory'
import { expect, SAMPLES, test, USER_AGENTS, type App } from '../harness'
import { pickFiles, shownPictures } from '../harness/pictures'

const WRITE = '/pagesE/evaluate/evaluating'
const PUBLISHED = '/pagesE/evaluate/evaluatEnd'
const FIRST = 'app/product/add_comment'
const PICTURE = 'app/product/img_comment'
const ADD_ON = 'app/product/t_comment'
const REFUSAL = { code: 109, message: '内容未通过审核' }

/**
 * Finds a line's block by its position, which follows the order of the lines, counted from 0.
 */
const block = (app: App, at: number) => app.top.getByRole('region').nth(at)
const tile = (app: App, at: number) => block(app, at).getByRole('button', { name: '上传图片' })

test.describe('on an iPhone', () => {
  test.use({ userAgent: USER_AGENTS.ios })

  test('success waits for every line and picture, and a new try sends only what is missing', async ({
    app,
    server,
  }) => {
    const { lines } = demoOrder(server.shop, 'received')
    // One line's id is enough: num=all brings up the other line of the order too.
    await app.open(`${WRITE}?order_details_id=${lines[0]!.id}&num=all`, { user: 'demo' })
    for (const at of [0, 1]) await block(app, at).getByRole('textbox').fill(`很好${at}`)
    await block(app, 0).getByRole('radio', { name: '5星' }).tap()
    await app.button('提交').tap()
    // The second line still has no stars, and that holds up the submit for both.
    await expect(app.toast).toHaveText('请您为商品评价')
    await block(app, 1).getByRole('radio', { name: '3星' }).tap()
    await pickFiles(app, tile(app, 0), 3)
    await expect(block(app, 0)).toContainText('添加图片(3/9)')
    await app.top.getByRole('checkbox', { name: '匿名发布' }).tap()

    // Upload numbers count from 0, so this refuses the picture whose button is called 删除图片2.
    const allow = server.intercept(PICTURE, ({ fields }, usual) => (fields.upload_num === '1' ? REFUSAL : usual()))
    await app.doubleTap(app.button('提交'))
    await expect(app.toast).toHaveText(REFUSAL.message)
    await expect(app.loading).toBeHidden()
    await expect(block(app, 1)).toContainText('已提交')
    // The first picture has arrived and can no longer be taken back; the refused one can.
    await expect(app.button('删除图片1')).toBeHidden()
    await app.expectStack(WRITE)
    allow()

    await app.button('删除图片2').tap()
    await app.button('提交').tap()
    await app.expectStack(PUBLISHED)
    const named = { order_details_id: `${lines[0]!.id}`, num: 'all', anonymous: '1' }
    expect(server.sent(FIRST)).toMatchObject([
      { ...named, comment: '很好0', start: '5', goodsId: '30', attributeId: '3001' },
      { ...named, comment: '很好1', start: '3', goodsId: '31', attributeId: '3101' },
    ])
    // The first try sends 0 of 3 and has 1 of 3 refused. With that picture deleted two are left,
    // and the remaining one goes out as 1 of 2. The texts are not sent again.
    expect(server.sent(PICTURE).map((sent) => `${sent.upload_num}/${sent.upload_z_num}`)).toEqual(['0/3', '1/3', '1/2'])
    expect(server.shop.reviews.find(({ lineId }) => lineId === lines[0]!.id)?.pictures).toHaveLength(2)
    await app.button('返回主页').tap()
    await app.expectStack('/pages/tabBar/home')
  })

  test('a line that was reviewed on another phone meanwhile holds up no other', async ({ app, server }) => {
    const { lines } = demoOrder(server.shop, 'received')
    await app.open(`${WRITE}?order_details_id=${lines[0]!.id}&num=all`, { user: 'demo' })
    for (const at of [0, 1]) {
      await block(app, at).getByRole('textbox').fill(`很好${at}`)
      await block(app, at).getByRole('radio', { name: '5星' }).tap()
    }
    // Stands for the review from the other phone: a copy of an existing one, tied to the first
    // line after the page has opened.
    server.shop.reviews.push({ ...server.shop.reviews[0]!, id: 1000, lineId: lines[0]!.id })
    await app.button('提交').tap()
    await expect(block(app, 0)).toContainText('已不能评价')
    await expect(app.toast).toHaveText('该商品当前不能评价')
    await expect(block(app, 0).getByRole('textbox')).toHaveValue('很好0')
    await app.button('提交').tap()
    await app.expectStack(PUBLISHED)
    // Both requests are from the first try, one for each line. The second try has nothing left to
    // send and moves on.
    expect(server.sent(FIRST)).toHaveLength(2)
  })

  test('a review whose answer got lost is finished by the next try, with its pictures', async ({ app, server }) => {
    const { lines } = demoOrder(server.shop, 'received')
    // A function, because the record does not exist before the first submit and must be looked up
    // anew each time.
    const review = () => server.shop.reviews.find(({ lineId }) => lineId === lines[0]!.id)
    await app.open(`${WRITE}?order_details_id=${lines[0]!.id}&num=one`, { user: 'demo' })
    await block(app, 0).getByRole('textbox').fill('很好')
    await block(app, 0).getByRole('radio', { name: '5星' }).tap()
    await pickFiles(app, tile(app, 0), 2)
    server.loseAnswer(FIRST)
    await app.button('提交').tap()
    await expect(app.toast).toHaveText('网络开小差了，请稍后再试')
    await expect(app.loading).toBeHidden()
    // An older review by another user with the same content, placed in front, so that taking the
    // first one that reads alike would pick the wrong review.
    const strangers = { id: 9999, lineId: 0, userId: 2, createdAt: '2020-01-01 10:00:00' }
    server.shop.reviews.unshift({ ...review()!, ...strangers })
    // Changed after the review was recorded. The new try must say that this text was not
    // submitted, and still add the two pictures to the recorded review.
    await block(app, 0).getByRole('textbox').fill('太好了')
    await app.button('提交').tap()
    await expect(app.toast).toHaveText('上次提交已成功，本次修改未提交')
    await app.expectStack(PUBLISHED)
    expect(server.sent(FIRST)).toHaveLength(1)
    expect(review()?.pictures).toHaveLength(2)

    // The same loss for an add-on: the new try has to find it recorded and finish without a second
    // request.
    server.loseAnswer(ADD_ON)
    await app.open(`${WRITE}?order_details_id=${lines[0]!.id}&num=one&add=true`, { user: 'demo' })
    await block(app, 0).getByRole('textbox').fill('回购')
    await app.button('提交').tap()
    await expect(app.toast).toHaveText('网络开小差了，请稍后再试')
    await expect(app.loading).toBeHidden()
    await app.button('提交').tap()
    await app.expectStack(PUBLISHED)
    expect(server.sent(ADD_ON)).toHaveLength(1)
  })
})

test.describe('on Android', () => {
  test.use({ userAgent: USER_AGENTS.android })

  test('an add-on needs no stars, and its pictures land on the line that was tapped', async ({ app, server }) => {
    const { lines } = demoOrder(server.shop, 'received')
    // The array keeps the very objects that are pushed into the shop, so the add-ons written to
    // them can be read from it at the end.
    const reviews = lines.map(({ id }) => ({ ...server.shop.reviews[0]!, id: 1000 + id, lineId: id }))
    server.shop.reviews.push(...reviews)
    await app.open(`${WRITE}?order_details_id=${lines[0]!.id}&add=true&num=all`, { user: 'demo' })
    await expect(app.top.getByRole('heading', { name: '追加评价' })).toBeVisible()
    for (const at of [0, 1]) await block(app, at).getByRole('textbox').fill(`回购${at}`)
    await expect(app.top.getByRole('radio').or(app.top.getByRole('checkbox'))).toHaveCount(0)
    // On Android the tile opens a menu, and the files are picked through its 从相册选择; on the iPhone
    // the tile itself takes them.
    await tile(app, 1).tap()
    await pickFiles(app, '从相册选择', 2)
    await expect(block(app, 1).locator('.picture-field img')).toHaveCount(2)

    // Stops the second line's add-on at its picture number 1, while the first line's add-on goes
    // through.
    const allow = server.intercept(ADD_ON, ({ fields }, usual) => (fields.upload_num === '1' ? REFUSAL : usual()))
    await app.button('提交').tap()
    await expect(app.toast).toHaveText(REFUSAL.message)
    await expect(app.loading).toBeHidden()
    allow()
    await app.button('提交').tap()
    await app.expectStack(PUBLISHED)

    const sent = (goodsId: string) => server.sent(ADD_ON).filter((fields) => fields.goodsId === goodsId)
    expect(sent('30')).toMatchObject([{ type: '1', num: 'all', start: '0', anonymous: '0' }])
    // The refused add-on starts over from picture 0, unlike the pictures of a first review, and
    // yet the line ends up with 2 pictures and not 3. The first line is not sent again.
    expect(sent('31').map(({ upload_num, type, num }) => [upload_num, type, num].join(''))).toEqual([
      '0',
      '1',
      '0',
      '1',
    ])
    expect(reviews.map(({ addOn }) => addOn?.pictures.length)).toEqual([0, 2])
  })
})

test('a visitor reads a product’s reviews, filter by filter', async ({ app, server }) => {
  await app.open(`/pagesE/evaluate/evaluate?bargain=true&pid=${SAMPLES.manyReviews}`)
  const cards = app.cards
  await expect(cards.nth(2)).toContainText('匿名')
  await expect(cards.nth(2).getByRole('img', { name: '3星' })).toBeVisible()
  await cards.nth(1).getByRole('button', { name: '查看图片1' }).last().tap()
  await expect(app.page.locator('.van-image-preview img')).toHaveAttribute('src', /mug-close/)
  // Going back closes the preview and stays on the page, as the next tap is still on a review.
  await app.back()
  await app.button('展开').tap()
  await expect(app.button('收起')).toBeVisible()

  // Holds the answer for 差评 until 中评 is on screen. Let in late, it must not replace the reviews of
  // the filter chosen last.
  const release = server.hold('app/product/getcomment', ({ type }) => type === '3')
  await app.button('差评(12)').tap()
  await expect(cards).toHaveCount(0)
  await app.button('中评(12)').tap()
  await expect(cards).toHaveCount(10)
  await app.receiveLate(release, /\btype=3\b/)
  await app.scrollToEnd()
  // The first answer brings 10 reviews and scrolling loads the other 2, with the one further
  // request counted as page 1.
  await expect(cards.getByRole('img', { name: '3星' })).toHaveCount(12)
  expect(server.sent('app/product/load_getcomment')).toMatchObject([{ type: '2', page: '1', bargain: 'true' }])

  // Missing values come as the words null and undefined or as a real null, and most of the filter
  // counts are left out.
  const data = [{ id: 1, user_name: 'null', review: 'undefined', replyAdmin: '谢'.repeat(40), images: null }]
  server.answer('app/product/getcomment', { code: 200, data: { comments_hao: '0', data } })
  await app.button('全部').tap()
  // The name null has to turn into 匿名. As the text must end with the reply, no 展开 may follow its
  // 40 characters.
  await expect(cards).toHaveText([/^匿名.*谢\s*$/])
  await expect(app.top.getByRole('navigation').getByRole('button')).toHaveText(['全部'])
  await expect(shownPictures(app)).toHaveCount(0)
})
