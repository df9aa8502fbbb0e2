import { today } from '@/common/dates'
import { expect, test, type App } from '../harness'
import { addPictures } from '../harness/pictures'
import { signIn } from '../harness/signIn'

const BOARD = 'app.user.demand.showList'
const FORM = '/pagesD/demand/form'
const MINE = '/pagesE/my/myDemand'

async function fill(app: App, entries: Record<string, string>) {
  for (const [placeholder, text] of Object.entries(entries))
    await app.top.getByPlaceholder(placeholder, { exact: true }).fill(text)
}

test('the board filters by type and text, and docks only what another has published', async ({ app, server }) => {
  await app.open('/pagesD/demand/index?title=供需大厅', { user: 'demo' })
  await app.cards.nth(4).scrollIntoViewIfNeeded()
  await expect(app.cards).toHaveCount(7)
  await app.cards.last().scrollIntoViewIfNeeded()
  await app.button('搜索').tap()
  await expect(app.cards.first()).toBeInViewport({ ratio: 1 })
  await expect(app.cards).toHaveCount(7)
  await app.tab('采购需求').tap()
  await expect(app.cards).toHaveCount(2)
  await app.top.getByRole('searchbox').fill('伴手礼')
  await app.button('搜索').tap()
  await expect(app.cards).toHaveText([/伴手礼.*对接中.*知行文化.*采购需求.*浙江省/])
  expect(server.sent(BOARD).map(({ type, title, pageNo }) => [type, title, pageNo].join())).toEqual([
    ',,1',
    ',,2',
    ',,1',
    ',,2',
    '0,,1',
    '0,伴手礼,1',
  ])

  await app.cards.tap()
  await expect(app.cards).toContainText('联系人：林**联系电话：138****8000')
  await app.button('需求对接').tap()
  await expect(app.toast).toHaveText('不能对接自己发布的需求')

  await app.back()
  await expect(app.top.getByRole('tab', { selected: true })).toHaveText('全部')
  await expect.poll(() => server.sent(BOARD).slice(8)).toMatchObject([{ type: '', title: '伴手礼', pageNo: '1' }])

  await app.go('/pagesD/demand/detail?id=3')
  await app.button('需求对接').tap()
  await app.expectTop('/pagesC/webView/webView')
  expect(app.query()).toEqual({ formId: 'docking-3', demandId: '3', title: '新厂区办公家具整单招标' })
})

test('a demand is published with every choice and a cover, once', async ({ app, server }) => {
  await app.open(MINE, { user: 'suwanqing' })
  await app.button('发需求').tap()
  await fill(app, { 请输入联系电话: '1380013800' })
  await app.button('提交').tap()
  await expect(app.top.getByRole('alert')).toHaveCount(10)

  await fill(app, {
    请输入标题: '采购茶歇',
    请输入要发布的内容: '每周一次',
    请输入商户名称: '晚晴设计',
    请输入所属行业: '设计,印刷',
    请输入联系人: '苏晚晴',
    请输入联系电话: '+86 138 0013 8003',
  })
  for (const choice of ['请选择类型', '请选择区域', '请选择开始时间', '请选择结束时间']) {
    const field = app.button(new RegExp(choice))
    const picker = app.top.getByRole('dialog')
    await field.tap()
    await picker.locator('li').nth(1).tap()
    await app.button('取消').tap()
    await field.tap()
    await app.button('确认').tap()
    await expect(picker).toHaveCount(0)
  }
  await expect(app.button(/^类型/)).toContainText('采购需求')
  await addPictures(app, 1)
  await expect(app.loading).toBeHidden()
  server.loseAnswer('app.user.demand.publish')
  await app.doubleTap(app.button('提交'))
  await app.expectStack(MINE)
  await expect(app.cards).toHaveText([/采购茶歇.*待审核/])
  expect(server.sent('app.user.demand.publish')).toMatchObject([
    {
      type: '0',
      province: '北京市',
      citiy: '北京市',
      county: '东城区',
      business: '设计,印刷',
      attachment: '',
      startTime: `${today()} 00:00:00`,
      imageUrl: expect.stringContaining('/pic/kept/'),
    },
  ])
})

test('a demand that was taken back, changed, approved or deleted meanwhile leads on', async ({ app, server }) => {
  const { demands } = server.shop.community
  await app.open('/pagesD/demand/detail?id=3', { user: 'demo' })
  await app.button('需求对接').waitFor()
  demands.find(({ id }) => id === 3)!.shown = false
  await app.button('需求对接').tap()
  await expect(app.top).toContainText('暂无相关数据')

  const own = demands.find(({ status }) => status === '待审核')!
  await app.go(`${FORM}?id=${own.id}`)
  await fill(app, { 请输入标题: '新标题' })
  Object.assign(own, { title: '别的标题', contact: '王新' })
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('需求有变动，请核对后重新提交')
  await app.button('提交').tap()
  await app.expectTop('/pagesD/demand/detail')
  expect(own).toMatchObject({ title: '新标题', contact: '王新' })

  await app.go(`${FORM}?id=${own.id}`)
  await fill(app, { 请输入标题: '更新的标题' })
  own.status = '对接中'
  await app.button('提交').tap()
  await expect(app.button('对接中的需求不能修改')).toBeDisabled()
  await app.back()
  await app.answer('离开')

  own.status = '已拒绝'
  await app.go(`${FORM}?id=${own.id}`)
  await fill(app, { 请输入标题: '重发的标题' })
  demands.splice(demands.indexOf(own), 1)
  await app.button('提交').tap()
  await expect(app.toast).toHaveText('该需求已删除，再次提交将重新发布')
  await app.button('提交').tap()
  await expect.poll(() => demands[0]).toMatchObject({ title: '重发的标题', status: '待审核' })
})

test('its publisher takes a demand off the board, saves one untouched without a drift, and deletes it', async ({
  app,
  server,
}) => {
  const pending = server.shop.community.demands.find(({ status }) => status === '待审核')!
  const before = structuredClone(pending)
  await app.open('/pages/tabBar/my', { user: 'demo' })
  await app.button('我的需求').tap()
  await app.button('下架').tap()
  await expect(app.button('上架')).toHaveCount(2)

  await app.button(pending.title).tap()
  await app.button('编辑').tap()
  await app.expectTop(FORM, { id: String(pending.id) })
  await expect(app.button(/^开始时间/)).toContainText(before.period![0])
  await app.button('提交').tap()
  await app.expectTop('/pagesE/my/myDemandDetail')
  expect(pending).toEqual({ ...before, cover: '', reviewAt: expect.any(Number) })

  await app.button('删除').tap()
  const accept = server.answer('app.user.demand.delete', { code: 109, message: '稍后再试' })
  await app.button('确认').tap()
  await expect(app.toast).toHaveText('稍后再试')
  accept()
  server.loseAnswer('app.user.demand.delete')
  await app.button('确认').tap()
  await app.expectTop(MINE)
  await expect(app.cards.first()).toBeVisible()
  await expect(app.button(pending.title)).toHaveCount(0)

  await app.tab('我的对接').tap()
  await app.button('我的对接').first().tap()
  await app.expectTop('/pagesC/webView/webView', { demandId: '2', pageType: '2', apiType: '1' })
  await app.back()
  await app.cards.getByRole('heading').first().tap()
  await app.expectTop('/pagesE/my/myDemandDetail')
  await expect(app.cards).toContainText('商户名称：青岚茶业')
  await expect(app.top.getByText(/联系人|删除$|编辑/)).toHaveCount(0)
})

for (const { route, operation, phone, entries, action = '提交', sent } of [
  {
    route: '/pagesD/apply/hosting',
    operation: 'app.user.member.apply',
    phone: '请输入电话',
    entries: { 请输入姓名: '林', 请输入内容: '备注' },
    sent: { companyName: '甲', linkName: '林', linkPhone: '13800138000', info: '备注' },
  },
  {
    route: '/pagesD/apply/share-resource',
    operation: 'app.user.demand.publish',
    phone: '请输入联系人电话',
    entries: { 请输入真实姓名: '林', 请输入需求信息: '正好五个字' },
    sent: { companyName: '甲', linkName: '林', linkPhone: '13800138000', info: '正好五个字' },
  },
  {
    route: '/pagesD/registApply/registApply',
    operation: 'apply.for.regist.save',
    phone: '请输入电话',
    entries: { 请输入姓名: '林' },
    action: '提交申请',
    sent: { company: '甲', name: '林', mobile: '13800138000' },
  },
] as const) {
  test(`${route} checks the number, sends once though the answer gets lost, and goes back`, async ({ app, server }) => {
    await app.open('/pagesD/party/building', { user: 'demo' })
    await app.go(route)
    await fill(app, { ...entries, 请输入商户名称: '甲', [phone]: '12345678901' })
    await app.button(action).tap()
    await expect(app.top.getByText('手机号码不正确')).toBeVisible()
    await fill(app, { [phone]: '13800138000' })
    server.loseAnswer(operation)
    await app.doubleTap(app.button(action))
    await app.expectStack('/pagesD/party/building')
    expect(server.sent(operation)).toEqual([{ api: operation, access_id: (await app.stored()).access_id, ...sent }])
  })
}

test('a sign-in that expires under a form costs none of its text', async ({ app, server }) => {
  await app.open('/pagesD/party/building', { user: 'demo' })
  await app.go('/pagesD/apply/hosting')
  await fill(app, { 请输入姓名: '林', 请输入电话: '13800138000', 请输入商户名称: '甲' })
  server.expireSessions()
  await app.button('提交').tap()
  await app.gate.getByRole('button', { name: '关闭' }).tap()
  await app.answer('继续填写')
  await app.button('提交').tap()
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app)
  await app.expectTop('/pagesD/apply/hosting')
  await app.button('提交').tap()
  await app.expectStack('/pagesD/party/building')

  await app.go(FORM)
  await app.field('请输入标题').fill('采购茶歇')
  await app.go('/pagesD/party/building')
  server.expireSessions()
  await app.back()
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app)
  await app.expectTop(FORM)
  await expect(app.field('请输入标题')).toHaveValue('采购茶歇')
})

test('a visitor who closes the gate leaves the membership form; the registration form asks at its button', async ({
  app,
}) => {
  await app.open('/pagesD/registApply/registApply')
  await app.go('/pagesD/apply/hosting')
  await app.gate.getByRole('button', { name: '关闭' }).tap()
  await app.expectStack('/pagesD/registApply/registApply')
  await expect(app.gate).toBeHidden()
  await app.field('请输入姓名').fill('林')
  await app.button('提交申请').tap()
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app)
  await app.expectStack('/pagesD/registApply/registApply')
  await expect(app.field('请输入姓名')).toHaveValue('林')
})

test('my applications page on and delete a refused one by the operation of its category', async ({ app, server }) => {
  await app.open('/pagesE/my/myApply', { user: 'demo' })
  await app.cards.nth(9).scrollIntoViewIfNeeded()
  await expect(app.cards).toHaveCount(12)
  await app.button('删除').first().tap()
  const reconnect = server.loseAnswer('app.user.member.delete')
  await app.button('确认').tap()
  await expect(app.cards).toHaveCount(11)
  await expect(app.dialog).toBeHidden()
  reconnect()

  await app.tab('需求申请').tap()
  await app.button('删除').tap()
  await app.button('确认').tap()
  await expect(app.dialog).toBeHidden()
  expect(server.sent('app.user.member.delete')).toHaveLength(1)
  expect(server.sent('app.user.demand.delete')).toMatchObject([{ id: '10' }])
})
