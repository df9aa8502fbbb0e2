import { settle } from '../everywhere/checks'
import { expect, productOf, SAMPLES, test, type App } from '../harness'
import { signIn } from '../harness/signIn'

const BOOK = '/pagesE/address/receivingAddress'
const EDITOR = '/pagesE/address/addAddress'
const CHECKOUT = '/pagesE/pay/orderDetailsr'

const action = (app: App, name: string, label: string) =>
  app.card(name).getByRole('button', { name: label, exact: true })
const ticked = (app: App) => app.top.getByRole('radio', { checked: true })
const defaultSwitch = (app: App) => app.top.getByRole('checkbox', { name: '默认地址' })

async function fillForm(app: App, name: string) {
  await app.expectTop(EDITOR, { state_addre: '1' })
  await app.field('请输入收货人名称').fill(name)
  await app.field('请输入电话号码').fill('13900139000')
  await app.button(/请选择所在地区/).tap()
  await app.button('确认').tap()
  await app.field('请输入详细地址').fill('示例路5号')
}

test('the order follows the address that is chosen, edited or added', async ({ app, server }) => {
  const product = encodeURIComponent(productOf(SAMPLES.freightByProvince))
  await app.open(`${CHECKOUT}?product=${product}`, { user: 'demo' })
  await app.button(/同禾大厦/).tap()
  await expect(ticked(app)).toContainText('林知行')
  await app.radio('周静宜').tap()
  await expect(ticked(app)).toContainText('周静宜')

  await app.button('管理').tap()
  await action(app, '周静宜', '编辑').tap()
  await expect(app.button(/所在地区/)).toContainText('新疆维吾尔自治区-乌鲁木齐市-天山区')
  await app.field('请输入详细地址').fill('新街10号')
  await app.button('保存').tap()
  await expect(app.toast).toHaveText('修改成功！')
  await expect(ticked(app)).toContainText('新街10号')
  await expect(app.button('完成')).toBeVisible()
  expect(await app.stored()).toMatchObject({ canshu: 'false' })
  await app.back()
  await expect(app.top.getByText('￥25').first()).toBeVisible()

  await app.button(/新街10号/).tap()
  await app.button('添加新地址').tap()
  await fillForm(app, '陈新 ')
  await app.doubleTap(app.button('保存'))
  await expect(app.toast).toHaveText('添加成功！')
  await expect(ticked(app)).toContainText('陈新')
  expect(server.sent('app/address/SaveAddress')).toMatchObject([
    { user_name: '陈新', mobile: '13900139000', place: '北京市-北京市-西城区', is_default: '0', address: '示例路5号' },
  ])
  await app.back()
  await expect(app.button(/陈新/)).toBeVisible()
  await expect(app.top.getByText('￥12').first()).toBeVisible()

  // Another phone corrects the street, another checkout opens above, and then the address is deleted.
  const added = server.shop.addresses.find(({ name }) => name === '陈新')
  Object.assign(added ?? {}, { street: '示例路6号' })
  await app.go(`${CHECKOUT}?product=${product}&returnR=0`)
  await expect(app.button(/同禾大厦/)).toBeVisible()
  await app.back()
  await expect(app.button(/示例路6号/)).toBeVisible()
  await app.button(/示例路6号/).tap()
  await app.button('管理').tap()
  await action(app, '陈新', '删除').tap()
  await app.answer('确认')
  await expect(ticked(app)).toContainText('林知行')
  await app.back()
  await expect(app.button(/同禾大厦/)).toBeVisible()
  expect(server.sent('app/order/SettlementNew').pop()).toMatchObject({ address_id: '1' })
})

test('the default moves, cannot be switched off, and addresses go one by one', async ({ app, server }) => {
  await app.open(`${BOOK}?state_manage=2`, { user: 'demo' })
  const standard = app.cards.filter({ has: app.page.getByText('默认', { exact: true }) })
  await expect(standard).toContainText('林知行')
  await expect(app.top.getByRole('radio')).toHaveCount(0)
  await app.doubleTap(action(app, '林知远', '默认地址'))
  await expect(standard).toContainText('林知远')
  expect([server.sent('app/address/set_default').length, server.sent('app/address/index').length]).toEqual([1, 1])

  // Another phone adds one and deletes it again.
  const { addresses } = server.shop
  addresses.push({ ...addresses[0]!, id: 99, name: '陈新', isDefault: false })
  await action(app, '林知远', '编辑').tap()
  await expect(defaultSwitch(app)).toBeChecked()
  await expect(defaultSwitch(app)).toBeDisabled()
  await app.back()
  await expect(app.cards).toHaveCount(4)
  addresses.pop()
  await action(app, '陈新', '默认地址').tap()
  await expect(app.toast).toHaveText('地址不存在')
  await expect(app.cards).toHaveCount(3)

  const remove = async (name: string, question: string) => {
    await action(app, name, '删除').tap()
    await expect(app.dialog).toContainText(question)
    await app.answer('确认')
  }
  const allow = server.answer('app/address/del_adds', { code: 109, message: '暂时不能删除' })
  await remove('周静宜', '确认将这个地址删除？')
  await expect(app.toast).toHaveText('暂时不能删除')
  allow()
  await remove('周静宜', '确认将这个地址删除？')
  await expect(app.cards).toHaveCount(2)
  await expect(app.top.locator('[aria-busy=true]')).toHaveCount(0)
  await remove('林知远', '确认删除默认地址吗?')
  await expect(standard).toContainText('林知行')
  await remove('林知行', '确认删除默认地址吗?')
  await app.button('添加地址').tap()
  await app.expectTop(EDITOR, { state_addre: '1' })
})

test('both pages outlast a lost connection and an expired sign-in', async ({ app, server }) => {
  let reconnect = server.cut('app/address/index')
  await app.open(`${BOOK}?state_manage=2`, { user: 'demo' })
  await app.button('重新加载').waitFor()
  reconnect()
  await app.button('重新加载').tap()
  await expect(app.cards).toHaveCount(3)
  server.expireSessions()
  await app.button('添加新地址').tap()
  await app.gate.getByRole('button', { name: '立即登录' }).tap()
  await signIn(app)

  await fillForm(app, '陈新')
  await defaultSwitch(app).tap()
  reconnect = server.cut('app/address/SaveAddress')
  await app.button('保存').tap()
  await expect(app.toast).toContainText('网络异常')
  await settle(app, server)
  reconnect()
  const troubles = [server.loseAnswer('app/address/SaveAddress'), server.cut('app/address/index')]
  await app.button('保存').tap()
  await expect(app.toast).toContainText('网络异常')
  await settle(app, server)
  for (const end of troubles) end()
  await app.field('请输入详细地址').fill('示例路6号')
  await app.button('保存').tap()
  await expect(app.toast).toHaveText('上次提交已成功，本次修改未提交')
  await app.button('保存').tap()
  await expect(app.cards.first()).toContainText(/陈新.*默认.*示例路6号/)
  expect(server.shop.addresses.filter(({ name }) => name === '陈新')).toHaveLength(1)
})

test("after a refusal both pages go on, and say the server's words", async ({ app, server }) => {
  const heldBack = app.page.locator('[role=status].repeats')
  server.answer('app/address/index', { code: 109, message: '系统繁忙' })
  await app.open(`${BOOK}?state_manage=2`, { user: 'demo' })
  await expect(app.button('添加地址')).toBeVisible()
  await expect(app.toast).toHaveText('系统繁忙')
  await expect(heldBack).toHaveCount(0)

  server.answer('app/address/up_addsindex', { code: 109, message: '地址不存在' })
  await app.go(`${EDITOR}?state_addre=2&addr_id=1`)
  await expect(app.button('保存')).toBeVisible()
  await expect(app.toast).toHaveText('地址不存在')
  await expect(heldBack).toHaveCount(0)
})

test('an address that another phone changes or deletes meanwhile is neither overwritten nor a dead end', async ({
  app,
  server,
}) => {
  const own = server.shop.addresses.find(({ name }) => name === '林知远')!
  await app.open(`${BOOK}?state_manage=2`, { user: 'demo' })
  await action(app, '林知远', '编辑').tap()
  await app.field('请输入详细地址').fill('新街10号')
  own.tel = '13900139000'
  await app.button('保存').tap()
  await expect(app.card('新街10号')).toContainText('13900139000')

  await action(app, '林知远', '编辑').tap()
  await app.field('请输入详细地址').fill('新街11号')
  server.shop.addresses = server.shop.addresses.filter((each) => each !== own)
  // What is gone may come as nothing, without a refusal.
  server.answer('app/address/up_addsindex', { code: 200, data: {} })
  await app.button('保存').tap()
  await expect(app.toast).toHaveText('该地址已删除，再次保存将重新添加')
  await app.button('保存').tap()
  await expect(app.card('新街11号')).toBeVisible()

  server.shop.addresses.pop()
  await action(app, '林知远', '默认地址').tap()
  await expect(app.card('林知远')).toHaveCount(0)

  await app.go(`${CHECKOUT}?product=${encodeURIComponent(productOf(SAMPLES.freightByProvince))}`)
  await app.button(/同禾大厦/).tap()
  await app.radio('周静宜').waitFor()
  server.shop.addresses = server.shop.addresses.filter(({ name }) => name !== '周静宜')
  await app.radio('周静宜').tap()
  await app.back()
  await expect(app.toast).toHaveText('收货地址已更换，请核对后再提交')
})
