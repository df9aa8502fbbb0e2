/*
 * Covers money going into and out of the wallet, the bank cards it goes to, and the invitation
 * page. Each test opens a page as a shopper or a store, works through labels and fields, and
 * checks the screen against the requests received and the shop's records. Many cases change the
 * server behind the open page's back, by cutting a route, losing an answer or editing a record,
 * because what matters is how a page treats knowledge that has gone stale. Balances are kept in
 * hundredths and shown with two decimals, so 5000 reads 50.00.
 */
import { expect, MINUTE, test, type App, type Server } from '../harness'

const WALLET = '/pagesB/myWallet/myWallet'
const TOP_UP = '/pagesB/myWallet/recharge'
const WITHDRAW = '/pagesB/myWallet/putForward'
const RESULT = '/pagesB/myWallet/rechargeSuccess'

/**
 * Looks on the top page only, so a field of the same name on a page beneath it is not picked up.
 */
const field = (app: App, name: string) => app.top.getByRole('textbox', { name })
const amount = (app: App) => app.top.locator('input[inputmode]').first()

/**
 * The code has to be requested before it can be read from the server, and it is read by the phone
 * of `account`, which must be the user who is signed in. Waiting for the countdown makes sure that
 * the request was accepted.
 */
async function enterCode(app: App, server: Server, account: string) {
  await app.button('获取验证码').tap()
  await field(app, '验证码').fill(await server.smsCode(server.user(account).mobile))
  await expect(app.button(/^\d+s后可重获$/)).toBeVisible()
}

test('tops up, binds a card, withdraws, and finds both in the wallet', async ({ app, server }) => {
  await app.open(WALLET, { user: 'zhouyuanzhou' })
  // The wallet starts empty, which lets the check near the end name its entries exactly.
  await expect(app.top.getByText('暂时还没有记录哦~')).toBeVisible()

  await app.button('充值').tap()
  await app.radio('支付宝').tap()
  await amount(app).pressSequentially('5')
  await app.button('立即充值').tap()
  await expect(app.toast).toHaveText('充值金额不小于 10 元,请重新输入!')
  // `pressSequentially` adds to what is there, so this also shows that the refused 5 was cleared.
  // The third decimal is rounded, not cut: 88.346 becomes 88.35.
  await amount(app).pressSequentially('88.346')
  await expect(amount(app)).toHaveValue('88.35')

  // The field is touched while the payment is on its way.
  const release = server.hold('app/pay/')
  // While the payment is held, the amount is changed and the button clicked once more.
  // `dispatchEvent` fires without waiting for the button to be clickable. Still, one request for
  // 88.35 is expected, and the result page must show that sum, not 500.
  await app.doubleTap(app.button('立即充值'))
  await amount(app).fill('500')
  await amount(app).blur()
  await app.top.locator('.submit button').dispatchEvent('click')
  release()
  await app.answerPayment()
  await app.expectTop(RESULT, { mylei: '1', money: '88.35', _type: 'alipay' })
  await expect(app.top).toContainText(/充值方式\s*支付宝支付\s*充值金额\s*￥88.35/)
  const sent = {
    order_list: '',
    title: '充值',
    type: 'alipay',
    total: '88.35',
    sNo: expect.stringMatching(/^CZ\d{19}$/),
  }
  expect(server.requests('app/pay/')).toMatchObject([{ method: 'GET', fields: sent }])

  await app.button('返回账户').tap()
  await app.button('提现').tap()
  await app.button('确认提现').tap()
  await expect(app.toast).toHaveText('请绑定银行卡！')
  await app.top.getByText('请绑定持卡人本人银行卡').tap()
  await field(app, '持卡人').fill('周远舟')
  // Typed with spaces, as printed on a card; the request below must carry the digits alone.
  await field(app, '银行卡号').pressSequentially('6200 0299 9999 9999 999')
  await expect(field(app, '开户银行')).toHaveValue('太湖银行')
  await field(app, '开户支行').fill('滨湖支行')
  await app.doubleTap(app.button('确认添加'))
  await app.expectTop(WITHDRAW)
  expect(server.sent('app/user/add_bank')).toMatchObject([{ Bank_card_number: '6200029999999999999' }])

  await enterCode(app, server, 'zhouyuanzhou')
  await app.button('全部提现').tap()
  await app.doubleTap(app.button('确认提现'))
  // `id_catd` holds the last five digits of the card number.
  await app.expectTop(RESULT, { id_name: '太湖银行', id_catd: '99999', id_monsy: '88.35' })
  await app.button('返回账户').tap()
  await expect(app.cards).toHaveText([/申请提现.*-88.35/, /充值.*\+88.35/])
  await app.button('提现').tap()
  await expect(app.toast).toHaveText('已有一笔提现申请中')
  // Counted over the whole test: neither the try without a card, nor the second half of the double
  // tap, nor the try with one pending may send a withdrawal.
  expect(server.sent('app/user/withdrawals')).toHaveLength(1)
})

test('the ledger goes on until an empty page, and a withdrawal needs a phone', async ({ app, server }) => {
  await app.open(WALLET, { user: 'demo', storage: { user_phone: '' } })
  // The wallet has no total to go by, so scrolling goes on until the end mark appears, and the
  // number of cards is then compared with the user's records on the server.
  await expect(async () => {
    await app.scrollToEnd()
    await expect(app.top.getByText('没有更多数据了')).toBeVisible({ timeout: 500 })
  }).toPass()
  await expect(app.cards).toHaveCount(server.shop.walletLedger.filter(({ userId }) => userId === 1).length)
  // This route serves the further pages only, so its first request is already for page 2.
  expect(server.sent('app/user/wallet_detailed').slice(0, 2)).toMatchObject([
    { page: '2', pagesize: '10' },
    { page: '3' },
  ])

  await app.button('提现').tap()
  await app.button('确认').tap()
  await app.expectTop('/pagesB/setUp/changePhone', { withdrawalNoPhone: '1' })
})

test('a top-up tells a failure, an unknown result and a refusal apart', async ({ app, server }) => {
  await app.open(TOP_UP, { user: 'demo' })
  await expect(app.radio('微信支付')).toBeChecked()
  // `meanwhile` runs between the tap and the dialog, which is where a payment has to be answered.
  // The wait for the dialog to go is needed because the next call may look for the same text and
  // would find the old one.
  async function topUp(money: string, text: string, meanwhile?: () => Promise<void>) {
    await amount(app).fill(money)
    await app.button('立即充值').tap()
    await meanwhile?.()
    const told = app.dialog.filter({ hasText: text })
    await told.getByRole('button', { name: '确认' }).tap()
    await expect(told).toBeHidden()
  }

  await topUp('20', '充值失败,请稍后再试', () => app.answerPayment('cancelled'))
  const restore = server.answer('app/pay/', '<html>维护中</html>')
  await topUp('20', '充值失败,请稍后再试')
  restore()
  await amount(app).fill('30')
  await app.button('立即充值').tap()
  // Nobody can tell whether this payment went through, so there is a toast instead of a failure
  // and the field is emptied.
  await app.answerPayment('unpaidWithoutResult')
  await expect(app.toast).toHaveText('支付结果确认中，请稍后查看')
  await expect(amount(app)).toHaveValue('')
  await topUp('30', '充值失败,请稍后再试', () => app.answerPayment('cancelled'))
  // The dialog joins the server's message to what is known of the payment. The first refusal comes
  // while the earlier result is still open and says so; the second, on a fresh page, is a plain
  // failure.
  server.answer('app/pay/', { code: 109, message: '不能充值' })
  await topUp('30', '不能充值 支付结果确认中，请稍后查看')
  await app.expectStack(WALLET)
  await app.button('充值').tap()
  await topUp('30', '不能充值 支付失败，返回我的钱包！')
  await app.expectStack(WALLET)
  // Only the payment that may have been made keeps its number, so that it can't be made twice.
  const numbers = server.sent('app/pay/').map(({ sNo }) => sNo)
  // Each number is replaced by the place where it first occurred, so a new one gives its own
  // index. The three 2s are the unknown payment and the two tries after it; the 5 is a new number,
  // taken after the refusal and the return to the wallet.
  expect(numbers.map((sNo) => numbers.indexOf(sNo))).toEqual([0, 1, 2, 2, 2, 5])
})

test('a store withdraws again to the card on screen, however the chooser was closed', async ({ app, server }) => {
  const refused = server.shop.withdrawals.find(({ status }) => status === 'refused')!
  await app.open(`${WITHDRAW}?type=store&id=${refused.id}&back_type=1`, { user: 'merchant', storage: { shop_id: 1 } })
  await app.button('确认提现').tap()
  await expect(app.toast).toHaveText('请先获取验证码！')
  await amount(app).fill('5001')
  await app.button('确认提现').tap()
  await expect(app.toast).toHaveText('提现金额不能大于最大提现金额，请重新输入!')
  await expect(amount(app)).toHaveValue('0.00')
  // The tap has to empty the field. The keyboard types wherever the focus is and clears nothing,
  // so a leftover 0.00 would end up in the amount.
  await amount(app).tap()
  await app.page.keyboard.type('12')
  await expect(amount(app)).toHaveValue('12')

  await app.button(/^银行卡/).tap()
  await app.radio('01234').tap()
  // Closed without confirming, yet the card on screen is the picked one, so that card (`bank_id` 3
  // below) must receive the money.
  await app.button('关闭').tap()
  await expect(app.button(/^银行卡/)).toContainText('01234')
  await enterCode(app, server, 'merchant')
  await app.button('确认提现').tap()
  await app.expectTop(RESULT, { id_catd: '01234', back_type: '1' })
  // The retry stays tied to the refused withdrawal: the requests for the terms and the withdrawal
  // itself all name its id and the shop.
  const owner = { shop_id: '1', id: String(refused.id) }
  expect(server.sent('app/user/into_withdrawals')).toMatchObject([owner, owner])
  expect(server.sent('app/user/withdrawals')).toMatchObject([
    { ...owner, bank_id: '3', amoney: '12.00', Bank_name: '' },
  ])
  await app.button('返回账户').tap()
  await app.expectStack('/pagesA/myStore/myCha')
})

test('a withdrawal keeps to its card, takes up one added for it, and shows the balance that is left', async ({
  app,
  server,
}) => {
  const chosen = app.button(/^银行卡/)
  // This is the server's own array, so it has to be changed in place. Assigning a new one to
  // `server.shop.bankCards` would leave this name pointing at the old list.
  const { bankCards } = server.shop
  await app.open(`${WITHDRAW}?type=store`, { user: 'merchant', storage: { shop_id: 1 } })
  await chosen.tap()
  await app.radio('01234').tap()
  await app.button('确认').tap()
  // Another phone unbinds the first card and takes the money.
  bankCards.splice(
    bankCards.findIndex(({ storeId, isDefault }) => storeId === 1 && isDefault),
    1,
  )
  // 5000 is 50.00, less than the 60 asked for below. The page learns of it from the refusal and
  // must show the new limit, while the chosen card stays.
  server.shop.stores.find(({ id }) => id === 1)!.balance = 5000
  await amount(app).fill('60')
  await app.button('确认提现').tap()
  await expect(app.toast).toHaveText('余额不足')
  await expect(amount(app)).toHaveAttribute('placeholder', '可提现金额(元)为50.00')
  await expect(amount(app)).toHaveValue('')
  await expect(chosen).toContainText('01234')

  await chosen.tap()
  await app.button('使用新卡提现').tap()
  await field(app, '持卡人').fill('沈岚')
  await field(app, '银行卡号').pressSequentially('6200029999999999999')
  await expect(field(app, '开户银行')).toHaveValue('太湖银行')
  await field(app, '开户支行').fill('滨湖支行')
  await app.button('确认添加').tap()
  // A card added from the chooser is taken at once, without being picked again.
  await expect(chosen).toContainText('99999')

  // Remembered here because the two tries below, one with a card that is gone and one with a
  // changed charge, must both stop before a withdrawal is sent.
  const sent = server.sent('app/user/withdrawals').length
  await amount(app).fill('20')
  bankCards.pop()
  await app.button('确认提现').tap()
  await expect(app.toast).toHaveText('到账银行卡已更换，请核对后再提现')
  // The refresh after the long absence fails, which leaves the page with old terms and a button to
  // reload them.
  const relent = server.answer('app/user/into_withdrawals', { code: 109, message: '系统繁忙' })
  await app.leaveFor(5 * MINUTE)
  await app.button('余额刷新失败 重新加载').waitFor()
  relent()
  // Passes the usual answer on with only the charge replaced, so the charge is the one thing the
  // page can object to.
  server.intercept('app/user/into_withdrawals', async (_request, usual) => {
    const { code, data } = (await usual()) as { code: number; data: object }
    return { code, data: { ...data, service_charge: '5%' } }
  })
  await app.button('确认提现').tap()
  await expect(app.toast).toHaveText('提现手续费已变为5%，请确认后再提现')
  expect(server.sent('app/user/withdrawals')).toHaveLength(sent)
})

test('a withdrawal without an answer is not offered again', async ({ app, server }) => {
  await app.open(WITHDRAW, { user: 'demo' })
  // Worked out before the money moves. With 2000.00 in the wallet, (200000 - 5000) / 100 is shown
  // as 1950.00.
  const left = (server.user().balance - 5000) / 100
  await amount(app).fill('50')
  await enterCode(app, server, 'demo')
  // The server carries the withdrawal out and only its answer is lost; the lower limit checked
  // below shows that the money has left.
  server.loseAnswer('app/user/withdrawals')
  await app.button('确认提现').tap()
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  await expect(amount(app)).toHaveAttribute('placeholder', `可提现金额(元)为${left.toFixed(2)}`)
  await expect(amount(app)).toHaveValue('')

  // An answer without a code settles nothing either, so the amount is cleared just as after a lost
  // one. The terms are cut off too, so the balance can't be refreshed until the line is back.
  server.answer('app/user/withdrawals', {})
  const reconnect = server.cut('app/user/into_withdrawals')
  await amount(app).fill('50')
  await app.button('确认提现').tap()
  await expect(amount(app)).toHaveValue('')
  expect(server.sent('app/user/withdrawals')).toHaveLength(2)
  reconnect()
  await app.button('余额刷新失败 重新加载').tap()
  await expect(app.top).not.toContainText('余额刷新失败')
})

test('an earlier balance is told to be one, until the wallet has loaded again', async ({ app, server }) => {
  await app.open(WALLET, { user: 'demo' })
  await expect(app.top).toContainText('2000.00')
  await app.go(TOP_UP)
  server.user().balance = 5000
  // Cut before going back, because the wallet loads again when it is shown. The old balance may
  // stay on screen, but only with the notice that it wasn't refreshed.
  const reconnect = server.cut('app/user/details')
  await app.back()
  await app.button('余额刷新失败 重新加载').waitFor()
  reconnect()
  await app.button('余额刷新失败 重新加载').tap()
  await expect(app.top).toContainText('50.00账户余额')
  await expect(app.top).not.toContainText('余额刷新失败')
})

test("a store's cards are edited with their masked numbers, and unbound", async ({ app, server }) => {
  await app.open('/pagesB/myWallet/bankCard?type=store', { user: 'merchant' })
  const cards = app.top.locator('.bank')
  await expect(cards).toHaveText([/闽北农商银行\s*默认/, /钱塘银行\s*1234/])
  await cards.last().tap()
  await app.expectTop('/pagesB/myWallet/bankCardDetail', { id: '3', storeType: 'store', type: '2', cardNum: '1234' })

  // The form opens without its card data. After the line is back, leaving for any other page and
  // returning has to load them.
  const restore = server.cut('app/MchBank/bankPage')
  await app.button('编辑').tap()
  await expect(app.toast).toBeVisible()
  restore()
  await app.go('/pagesB/integral/guide')
  await app.back()
  await expect(field(app, '银行卡号')).toHaveValue(/\*01234$/)
  await field(app, '持卡人').fill('Shen')
  await field(app, '银行卡号').tap()
  await expect(app.toast).toHaveText('请输入合法的姓名！')
  // The name refused above no longer counts as filled in, so the form is incomplete.
  await app.button('确认编辑').tap()
  await expect(app.toast).toHaveText('请填写完整信息')
  await field(app, '持卡人').fill('沈岚')
  await field(app, '开户银行').fill('太湖银行')
  await app.top.getByRole('checkbox').tap()
  // A colleague corrects the branch.
  server.shop.bankCards.find(({ id }) => id === 3)!.branch = '滨湖支行'
  await app.button('确认编辑').tap()
  await app.expectTop('/pagesB/myWallet/bankCardDetail')
  await app.page.reload()
  await expect(app.top.locator('section')).toHaveText(/太湖银行\s*\*{4} \*{4} \*{4} 1234/)
  // The branch is the colleague's, although the form was loaded before that change: saving must
  // not write back a field the user left alone.
  expect(server.shop.bankCards.find(({ id }) => id === 3)).toMatchObject({
    holder: '沈岚',
    branch: '滨湖支行',
    isDefault: true,
  })
  // A masked number can't be looked up, so editing must never ask for its bank.
  expect(server.sent('app/user/Verification')).toEqual([])

  // And unbinds the card first.
  server.shop.bankCards = server.shop.bankCards.filter(({ id }) => id !== 3)
  // Unbinding a card that is already gone has to end like any other: the list without it.
  await app.button('解除绑定').tap()
  await app.button('确认').tap()
  await expect(cards).toHaveText([/闽北农商银行\s*默认/])

  await app.button('添加银行卡').tap()
  // Six digits are enough for the lookup, and a refusal empties the field.
  await field(app, '银行卡号').pressSequentially('999999')
  await expect(app.toast).toHaveText('银行卡号输入错误，请重新输入！')
  await expect(field(app, '银行卡号')).toHaveValue('')

  // A late refusal of the first digits leaves what was typed since.
  const release = server.hold('app/user/Verification')
  await field(app, '银行卡号').pressSequentially('9999990000001111')
  // The refusal was for the first digits only. By now the field holds sixteen, which must stay.
  await app.receiveLate(release, /Verification/)
  await expect(field(app, '银行卡号')).toHaveValue('9999990000001111')
})

test('an invitation names its sender, and a visitor signs in first', async ({ app, server }) => {
  await app.open('/pagesA/shop/invite', { user: 'demo' })
  await expect(app.top.locator('.channels button')).toHaveText(['微信', '朋友圈', '面对面邀请'])
  await app.button('朋友圈').tap()
  await expect(app.dialog).toContainText('pages/tabBar/home?isfx=true&fatherId=user1001')
  await app.answer('确定')

  await app.button('面对面邀请').tap()
  await app.button('点击图片保存到本地').tap()
  await expect(app.toast).toHaveText('保存成功')
  await expect(app.button('点击图片保存到本地')).toBeHidden()
  // The spaces at the ends of these names are part of what is sent; trimming them would break the
  // match.
  expect(server.sent('app/invitation /invitation_picture ')).toMatchObject([
    { action: 'invitation ', m: 'invitation_picture ' },
  ])

  await app.open('/pagesA/shop/invite')
  await app.button('微信').tap()
  await app.expectTop('/pagesE/login/login', { landing_code: '1' })
})
