import { MEETINGS } from '../../gateway/demo/community/meetings'
import { pendingPayments, receiveNotice } from '../../gateway/rules/payments'
import { expect, test, type App, type Server } from '../harness'
import { addPictures, shownPictures } from '../harness/pictures'

const DETAIL = '/pagesD/meeting/detail'
const OWN = '/pagesD/meeting/my-detail'
const MINE = '/pagesE/my/myActive'
const REGISTER = 'app.regist.activity.registActivity'
const EARLIER = 'app.regist.activity.myActivityRegist'

const meetingIn = ({ shop }: Server, state: number) =>
  shop.community.registrations.find((registration) => registration.state === state)!.meetingId

async function fillForm(app: App) {
  for (const [label, text] of Object.entries({ 姓名: '林知行', 手机号: '13800138000', 所属商户: '知行文化' }))
    await app.dialog.getByLabel(label).fill(text)
}

async function paySheet(app: App, server: Server, button: '支付成功' | '取消支付', way = '微信支付') {
  await expect(app.dialog.getByRole('radio')).toHaveText(['微信支付', /支付宝支付/])
  await app.dialog.getByRole('radio', { name: way }).tap()
  await app.doubleTap(app.button('确认'))
  await app.page.getByRole('button', { name: button }).tap()
  // The provider's word to the server, which may come more than once.
  if (button === '支付成功') receiveNotice(server.shop, pendingPayments(server.shop).slice(-1)[0]?.id)
  await app.expectTop(MINE)
}

test('journey: register with a picture, cancel the sheet, pay from My activities, and never twice', async ({
  app,
  server,
}) => {
  const meeting = server.shop.community.meetings.find(({ name }) => name.includes('开窑日'))!
  meeting.fee! -= 1000
  await app.open('/pages/tabBar/meeting', { user: 'demo' })
  await app.card('开窑日').tap()
  await app.button('去参与').tap()
  await app.button('确定').tap()
  await expect(app.dialog).toContainText(/请填写姓名.*请填写手机号.*请填写所属商户/)
  await fillForm(app)
  await addPictures(app, 1)
  await app.button('查看图片1').tap()
  await expect(app.page.locator('.van-image-preview img')).toBeVisible()
  await app.back()
  await expect(app.page.locator('.van-image-preview')).toHaveCount(0)
  server.loseAnswer(REGISTER)
  meeting.fee! += 1000
  await app.doubleTap(app.button('确定'))
  await expect(app.toast).toHaveText('参加费用已变化，请重新确认')
  await paySheet(app, server, '取消支付')
  expect(server.sent(REGISTER)).toHaveLength(1)

  await expect(app.card('开窑日')).toContainText('待付款')
  await app.card('开窑日').tap()
  await expect(app.top.getByRole('region', { name: '参与信息' }).locator('img')).toHaveCount(1)
  await app.button('付款').tap()
  await paySheet(app, server, '取消支付', '支付宝支付')
  await app.expectStack('/pages/tabBar/meeting', DETAIL, MINE)
  await app.card('开窑日').tap()
  await app.button('付款').tap()
  await paySheet(app, server, '支付成功')
  await expect(app.card('开窑日')).toContainText('待审核')

  const release = server.hold(EARLIER)
  await app.card('开窑日').tap()
  await app.expectTop(OWN)
  await expect(app.button(/付款|取消参与/)).toHaveCount(0)
  release()
  await expect(app.top.locator('footer')).toHaveText(/待审核\s*取消参与/)

  await app.back()
  await app.back()
  await app.back()
  await expect(app.card('开窑日')).toHaveText(/^\s*已参与/)
  const sheets = server.sent('app/pay/wxv3')
  const bill = { orderRealNo: expect.stringMatching(/^HD/), sNo: '', total: '128', description: '活动参与支付' }
  expect(sheets).toMatchObject([bill, bill])
  expect(sheets[0]).not.toHaveProperty('orderId')
  expect(server.requests().filter(({ operation }) => operation.startsWith('app/order/'))).toEqual([])
})

test('a fee that the server has not heard of yet is not offered again; a new registration can be paid', async ({
  app,
  server,
}) => {
  const id = meetingIn(server, 0)
  const registration = server.shop.community.registrations.find(({ meetingId }) => meetingId === id)!
  const meeting = server.shop.community.meetings.find((each) => each.id === id)!
  // The server decides whether it takes a fee.
  meeting.state = 2
  // Its payment was never prepared.
  const unprepared = { activityPersionModel: { id: registration.id, isChecked: 0 } }
  const restore = server.answer(EARLIER, { code: '200', data: unprepared })
  await app.open(`${OWN}?id=${id}`, { user: 'demo' })
  await app.button('付款').tap()
  await app.dialog.waitFor()
  restore()
  let asked = 0
  server.intercept(EARLIER, (_request, usual) => (asked++ ? usual() : { code: 109, message: '系统繁忙' }))
  await paySheet(app, server, '支付成功')
  registration.state = 0
  await app.back()
  await expect(app.top.locator('footer')).toHaveText(/待付款\s*取消参与/)

  registration.state = -1
  meeting.state = 1
  await app.go(`${DETAIL}?id=${id}`)
  for (let attempt = 0; attempt < 2; attempt++) {
    await app.button('去参与').tap()
    await expect(app.dialog.getByLabel('姓名')).toHaveValue('林知行')
    await app.button('确定').tap()
    await paySheet(app, server, '支付成功')
    server.shop.community.registrations.slice(-1)[0]!.state = -1
    await app.back()
  }
  await app.button('去参与').tap()
  await app.button('确定').tap()
  // The form is still fading.
  await app.dialog.filter({ hasText: '请选择支付方式' }).getByRole('button', { name: '取消' }).tap()
  await expect(app.toast).toHaveText('报名未支付，可在“我的活动”中支付')
  expect(new Set(server.sent('app/pay/wxv3').map(({ orderRealNo }) => orderRealNo)).size).toBe(3)
})

test('a fee is shown, and taken only while it is due', async ({ app, server }) => {
  const id = meetingIn(server, 0)
  const registration = server.shop.community.registrations.find(({ meetingId }) => meetingId === id)!
  const meeting = server.shop.community.meetings.find((each) => each.id === id)!
  await app.open(`${DETAIL}?id=${id}`, { user: 'demo' })
  await app.button('去参与').tap()
  await expect(app.toast).toHaveText('您已报名该活动，请先支付参加费用')
  await app.expectTop(OWN, { id: `${id}` })

  const confirm = async (toast: string) => {
    await app.button('确认').tap()
    await expect(app.toast).toHaveText(toast)
  }
  await app.button('付款').waitFor()
  const relent = server.answer(EARLIER, { code: 109, message: '系统繁忙' })
  await app.button('付款').tap()
  await expect(app.toast).toHaveText('系统繁忙')
  relent()
  await app.button('付款').tap()
  await expect(app.dialog).toContainText(`￥${meeting.fee! / 100}`)
  meeting.fee! += 7000
  await confirm('参加费用已变化，请重新确认')
  await app.button('付款').tap()
  await expect(app.dialog).toContainText(`￥${meeting.fee! / 100}`)
  registration.state = 4
  await confirm('该报名已取消')
  await app.button('付款').tap()
  await expect(app.top.locator('footer')).toHaveText(/参与已取消\s*重新参与/)
  expect(server.sent('app/pay/wxv3')).toEqual([])
})

test('the earlier registration fills only what is untouched, and exactly the pictures shown are sent', async ({
  app,
  server,
}) => {
  await app.open(`${OWN}?id=${meetingIn(server, -1)}`, { user: 'demo' })
  await expect(app.top.getByText(/^未通过原因：本场/)).toBeVisible()
  const release = server.hold(EARLIER)
  await app.button('重新参与').tap()
  await app.expectStack(DETAIL)
  await app.button('去参与').tap()
  await app.dialog.getByLabel('姓名').fill('林小行')
  release()
  await expect(app.dialog.getByLabel('所属商户')).toHaveValue('知行文化')
  await app.answer('取消')
  await app.button('去参与').tap()
  await expect(app.dialog.getByLabel('姓名')).toHaveValue('林小行')
  await expect(shownPictures(app)).toHaveCount(2)

  await app.dialog.getByRole('button', { name: /删除/ }).first().tap()
  let uploads = 0
  server.intercept('app/mch/uploadImgs', (_request, usual) =>
    ++uploads === 1 ? { code: 109, message: '图片过大' } : usual(),
  )
  await addPictures(app, 2, 2)
  await expect(app.toast).toHaveText('图片过大')
  await addPictures(app, 1, 3)
  await expect(app.button('添加图片')).toHaveCount(0)
  const shown = await shownPictures(app).evaluateAll((pictures) =>
    pictures.map((picture) => picture.getAttribute('src')),
  )
  expect(shown[0]).toContain('notebook')

  await app.button('确定').tap()
  await app.expectTop(MINE)
  expect(server.sent(REGISTER)).toMatchObject([{ name: '林小行', mobile: '13800138000', enclosures: shown.join() }])
  expect(server.sent('app.regist.activity.preparePay')).toEqual([])

  await app.card('青年企业家圆桌').tap()
  await app.doubleTap(app.button('取消参与'))
  await app.expectTop(MINE)
  await expect(app.card('青年企业家圆桌')).toContainText('已取消参与')
  expect(server.sent('app.regist.activity.cancleRegist')).toHaveLength(1)
})

test('a full activity keeps the form, an ended one opens none, a fee of nothing no payment', async ({
  app,
  server,
}) => {
  await app.open(`${DETAIL}?id=${MEETINGS.full}`, { user: 'suwanqing' })
  await app.button('收藏').tap()
  await expect(app.button('已收藏')).toBeVisible()
  await app.button('去参与').tap()
  await fillForm(app)
  await app.button('确定').tap()
  await expect(app.toast).toHaveText('报名人数已满')
  await expect.poll(() => server.sent('app.regist.activity.activityDetail')).toHaveLength(2)
  await expect(app.dialog.getByLabel('姓名')).toHaveValue('林知行')

  await app.open(`${DETAIL}?id=14`, { user: 'suwanqing' })
  await app.button('已结束').tap()
  await expect(app.toast).toHaveText('已结束')
  await expect(app.dialog).toHaveCount(0)

  server.answer('app.regist.activity.preparePay', { code: '200', data: { orderRealNo: 'HD0', total: 0 } })
  await app.go(`${DETAIL}?id=${MEETINGS.upcoming}`)
  await app.button('即将开始').tap()
  await fillForm(app)
  await app.button('确定').tap()
  await app.expectTop(MINE)
})

test('a form gives way to what another phone has registered, and to the end of its activity', async ({
  app,
  server,
}) => {
  const { meetings, registrations } = server.shop.community
  await app.open(`${DETAIL}?id=${MEETINGS.free}`, { user: 'suwanqing' })
  await app.button('去参与').tap()
  await fillForm(app)
  meetings.find(({ id }) => id === MEETINGS.free)!.state = 2
  await app.button('确定').tap()
  await expect(app.toast).toHaveText('活动已结束')
  await expect(app.dialog).toBeHidden()

  await app.go(`${DETAIL}?id=${MEETINGS.vote}`)
  await app.button('去参与').tap()
  await fillForm(app)
  const { id: userId } = server.user('suwanqing')
  registrations.push({ ...registrations[1]!, id: 99, meetingId: MEETINGS.vote, userId })
  await app.button('确定').tap()
  await app.expectTop(OWN)
  await expect(app.top.locator('footer')).toHaveText(/待审核\s*取消参与/)
})

test('a questionnaire is answered whole and once, by a user with a phone', async ({ app, server }) => {
  const ADD = 'app.regist.activityrecord.add'
  await app.open(`${DETAIL}?id=${MEETINGS.evaluation}`, { user: 'nophone' })
  await app.button('去参与').tap()
  await expect(app.card('活动策划部').getByRole('button', { disabled: true })).toHaveCount(2)
  await app.button('参与').first().tap()
  await app.expectTop('/pagesB/setUp/bindPhone')

  await app.open(`/pagesD/vote/index?id=${MEETINGS.evaluation}&name=考评`, { user: 'demo' })
  await app.button('查看详情').first().tap()
  await expect(app.top.getByRole('dialog')).toContainText('会员服务部工作总结')
  await app.button('确认').tap()
  await app.button('参与').first().tap()
  const choose = (option: string) => app.top.getByText(option, { exact: true }).tap()
  for (const option of ['满意', '部分解决']) await choose(option)
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('有未作答的题目')
  await app.back()
  await app.answer('继续填写')

  await choose('愿意')
  const accept = server.answer(ADD, { code: '500', message: '系统繁忙' })
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('系统繁忙')
  accept()
  const reconnect = server.loseAnswer(ADD)
  await app.doubleTap(app.button('提交'))
  await app.expectStack('/pagesD/vote/index')
  expect(server.sent(ADD)).toHaveLength(2)
  expect(JSON.parse(server.sent(ADD)[1]!.resultVoList!)[0]).toEqual({
    id: 11,
    itemName: '您对响应速度是否满意？',
    options: ['非常满意', '满意', '不满意'],
    result: '满意',
  })

  await expect(app.card('会员服务部')).toContainText('已参与')
  await app.button('参与').first().tap()
  await expect(app.top.getByRole('radio', { checked: true })).toHaveText(['满意', '部分解决', '愿意'])
  await expect(app.button('提交')).toBeDisabled()

  reconnect()
  const { answers } = server.shop.community.questionnaires[0]!
  const { 1: given } = answers
  delete answers[1]
  await app.back()
  await app.button('参与').first().tap()
  for (const option of ['满意', '部分解决', '愿意']) await choose(option)
  answers[1] = given!
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('您已提交过该问卷')
  await app.expectStack('/pagesD/vote/index')
})
