import { expect, test } from '../harness'

const ARTICLES = 'admin.content.list'

test('the news tab asks once for each sub-channel, drops late answers and starts afresh on return', async ({
  app,
  server,
}) => {
  await app.open('/pages/tabBar/news?id=1&title=资讯', { user: 'demo' })
  await expect(app.top.getByRole('heading', { level: 1 })).toHaveText('商会动态')
  await expect(app.cards).toHaveCount(10)
  await expect(app.cards.first()).toContainText('2024-09-28')
  await app.cards.last().scrollIntoViewIfNeeded()
  await expect(app.cards).toHaveCount(12)

  const release = server.hold(ARTICLES, ({ channelId }) => channelId === '13')
  await app.tab('行业观察').tap()
  await expect.poll(() => server.sent(ARTICLES)).toHaveLength(3)
  await app.drag([60, 600], [340, 600])
  await expect(app.cards).toHaveText([/走进棉里纺织/])
  await app.receiveLate(release, /channelId=13/)
  await expect(app.cards).toHaveText([/走进棉里纺织/])
  expect(server.sent(ARTICLES).map(({ channelId, pageNo }) => `${channelId}:${pageNo}`)).toEqual([
    '11:1',
    '11:2',
    '13:1',
    '12:1',
  ])

  await app.cards.tap()
  await expect(app.top.getByText('来源时间：2024-09-24 09:30:00')).toBeVisible()
  const reconnect = server.loseAnswer('app.collection.clickCollection')
  await app.doubleTap(app.button('收藏'))
  await app.button('已收藏').tap()
  await expect(app.button('收藏')).toBeVisible()
  reconnect()
  expect(server.sent('app.collection.clickCollection')).toMatchObject([{ indexId: '3', type: 'TVN_SZFL_002' }])

  await app.back()
  await expect(app.top.getByRole('tab', { selected: true })).toHaveText('商会要闻')
  await expect(app.cards).toHaveCount(10)
  await app.button('返回').tap()
  await app.expectStack('/pages/tabBar/home')
})

test('a sign-in that expires hides neither an article nor a salon', async ({ app, server }) => {
  for (const [route, text] of [
    ['/pagesD/news/detail?id=3', '来源时间：2024-09-24 09:30:00'],
    ['/pagesD/salon/details?id=3', '智能办公'],
  ] as const) {
    await app.open('/pagesD/party/building', { user: 'demo' })
    const renew = server.intercept('*', ({ fields }, usual) => (fields.access_id ? { code: 203 } : usual()))
    await app.go(route)
    await expect(app.top).toContainText(text)
    renew()
  }
  await expect(app.cards).toHaveCount(2)
})

test('an advertisement fills the width, and runs nothing', async ({ app, server }) => {
  const picture = server.origin + server.shop.mall.logo
  server.answer('app.advertising.txt', {
    code: '200',
    data: { txt: `<p style="text-indent:2em"><IMG src="${picture}" style="width:9px" onload="x()"></p>` },
  })
  await app.open('/pagesD/advertising/detail?id=2')
  await expect.poll(() => app.top.locator('.rich-text img').boundingBox()).toMatchObject({ x: 16, width: 358 })
})

test('an indent leaves a smiley in its line, and a row of pictures in its columns', async ({ app, server }) => {
  const picture = `<img src="${server.shop.mall.logo}"`
  const cell = `<td width="25%"><p style="text-indent:2em">${picture}></p></td>`
  const smiley = `<p style="text-indent:2em">新茶${picture} width="24">到店</p>`
  const goods = server.shop.goods.find(({ id }) => id === 5)!
  goods.description = `${smiley}<table width="100%"><tr>${cell.repeat(4)}</tr></table>`
  await app.open('/pagesA/group/groupDetailed?pro_id=5&activity_no=PT1005', { user: 'demo' })
  const text = app.top.locator('.rich-text')
  await text.scrollIntoViewIfNeeded()
  const line = () => text.locator('p').first().boundingBox()
  await expect.poll(async () => (await line())?.height).toBeLessThan(40)
  await expect(text.locator('img').last()).toHaveJSProperty('complete', true)
  expect(await text.evaluate((box) => box.scrollWidth - box.clientWidth)).toBe(0)
})

test('a text that was laid out for a wide page fits, and breaks no price in its table', async ({ app, server }) => {
  const line =
    '<p style="width:790px;height:20px;margin:0 -30px;white-space:nowrap">手工壶，断水利落，出汤均匀，<br>适合日常冲泡，一按即滤。</p>'
  const drawn = '<div style="height:2px"><br></div>'
  const txt = `${line}${line.replace('-30px', '30px')}${drawn}<table width="600"><tr>${'<td>￥128000.00</td>'.repeat(5)}</tr></table>`
  server.answer('app.advertising.txt', { code: '200', data: { txt } })
  await app.open('/pagesD/advertising/detail?id=2')
  const boxes = app.top.locator('.rich-text').locator('p, td')
  await expect(boxes).toHaveCount(7)
  const sizes = await boxes.evaluateAll((all) => all.map((box) => [box.scrollWidth <= 390, box.clientHeight > 40]))
  expect((await boxes.first().boundingBox())?.x).toBeGreaterThan(0)
  expect((await boxes.nth(1).boundingBox())?.width).toBeLessThan(330)
  expect((await app.top.locator('.rich-text div').boundingBox())?.height).toBe(2)
  expect(sizes).toEqual([...Array(2).fill([true, true]), ...Array(5).fill([true, false])])
})

test('a text fetches its pictures as they come near, and shows no icon for a missing one', async ({ app, server }) => {
  const far = '/pic/none.svg'
  let asked = 0
  await app.page.route(`**${far}`, (picture) => (asked++, picture.continue()))
  const txt = `<img src="${server.shop.mall.logo}"><p style="height:5000px"></p><img src="${far}">`
  server.answer('app.advertising.txt', { code: '200', data: { txt } })
  await app.open('/pagesD/advertising/detail?id=2')
  const pictures = app.top.locator('.rich-text img')
  await expect(pictures.first()).toHaveJSProperty('complete', true)
  expect(asked).toBe(0)
  await app.scrollToEnd()
  await expect(pictures.last()).toBeHidden()
})

test('the team pages on, and a business card goes into the contacts', async ({ app, server }) => {
  await app.open('/pages/tabBar/team')
  await expect(app.cards.first()).toContainText('顾长川，主持秘书处')
  await app.scrollToEnd()
  await expect(app.cards).toHaveCount(server.shop.community.staff.length)
  await app.cards.last().tap()
  await expect(app.top.getByRole('heading', { name: '白鹿鸣' })).toBeVisible()

  const accept = server.answer('wx.staff.mobile', { code: 109, message: '系统繁忙' })
  await app.go('/pagesD/ecard/deatils?mobile=13800138006')
  await expect(app.top.locator('.van-empty')).toContainText('系统繁忙')
  accept()
  await app.button('重新加载').tap()
  await expect(app.cards).toContainText(server.shop.mall.company)
  await app.button('保存到通讯录').tap()
  const save = app.top.getByRole('dialog').getByRole('button', { name: '保存到通讯录' })
  await save.tap()
  await expect(app.toast).toHaveText('请选择手机号码！')
  await app.radio('0571-00000001').tap()
  for (const [button, outcome] of [
    ['取消', '保存失败'],
    ['确定', '保存成功'],
  ]) {
    await save.tap()
    await expect(app.dialog).toContainText('0571-00000001')
    await app.dialog.getByRole('button', { name: button }).tap()
    await expect(app.toast).toHaveText(outcome!)
  }

  await app.open('/pagesD/ecard/deatils?mobile=13800138000')
  await app.expectStack('/pages/tabBar/home')
})

test('a salon takes an application from a member only, which then shows among their applications', async ({
  app,
  server,
}) => {
  const APPLY = 'admin.salonCustomerAuditor.addWxSalonCustomer'
  await app.open('/pagesD/salon/list')
  await app.top
    .getByRole('region', { name: '更多沙龙' })
    .getByRole('button', { name: /跨境出海/ })
    .tap()
  await expect(app.top.getByText('暂无相关商户')).toBeVisible()
  await app.button('申请加入').tap()
  await expect(app.gate).toBeVisible()

  await app.open('/pagesD/salon/details?id=3', { user: 'suwanqing' })
  await expect(app.cards).toHaveText([/澄光电子/, /墨川文具/])
  await app.button('收藏').tap()
  await expect(app.button('已收藏')).toBeVisible()
  await expect.poll(() => server.sent('admin.salon.editSalon')).toHaveLength(3)
  await app.button('申请加入').tap()
  await app.dialog.getByLabel('商户名称').fill('晚晴设计')
  await app.dialog.getByLabel('姓名').fill('苏晚晴')
  await app.button('确认').tap()
  await expect(app.dialog).toContainText('请填写手机号')
  await app.back()
  await app.button('申请加入').tap()
  await expect(app.dialog.getByLabel('姓名')).toHaveValue('苏晚晴')

  await app.dialog.getByLabel('手机号').fill('13800138003')
  const accept = server.answer(APPLY, { code: 109, message: '沙龙已满' })
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('沙龙已满')
  accept()
  server.loseAnswer(APPLY)
  await app.doubleTap(app.button('确认'))
  await expect(app.dialog).toBeHidden()

  await app.go('/pagesE/my/myApply')
  await app.tab('沙龙申请').tap()
  await expect(app.cards).toHaveText([/申请加入智能办公沙龙.*待审核.*晚晴设计.*苏晚晴 13800138003.*\d{4}-\d\d-\d\d/])
})

test('every page stands on an answer without data', async ({ app, server }) => {
  await app.open('/pagesD/party/building', { user: 'demo' })
  server.intercept('*', ({ operation }, usual) => (operation === 'app/login/token' ? usual() : { code: 200 }))
  for (const [route, text] of [
    ['/pages/tabBar/enterprise', '暂无相关商户'],
    ['/pagesD/enterprise/enterprise-detail', '联系电话：暂无'],
    ['/pagesD/enterprise/enterprise-map', ' m'],
    ['/pages/tabBar/news?id=1', '暂无相关资讯'],
    ['/pagesD/news/detail?id=1', '暂无相关资讯'],
    ['/pagesD/team/detail?id=1', '暂无相关内容'],
    ['/pagesD/ecard/deatils', '联系地址'],
    ['/pagesD/salon/details?id=1', '暂无相关商户'],
    ['/pagesD/meeting/detail?id=1', '活动详情：'],
    ['/pagesD/meeting/my-detail?id=1', '参与信息'],
    ['/pagesD/vote/detail?id=1', '暂无相关数据'],
    ['/pagesD/demand/index', '暂无相关数据'],
    ['/pagesD/demand/form?id=1', '暂无相关数据'],
    ['/pagesE/my/myDemandDetail?id=1', '暂无相关数据'],
    ['/pagesE/my/myApply', '暂无相关数据'],
  ] as const) {
    await app.go(route)
    await expect(app.top, route).toContainText(text)
  }
})
