/*
 * Exercises the profile page and the closing of an account, from the user's input to the request
 * that goes out and the state that follows. Names, sex, birthday and pictures are saved through
 * one operation, real names and closures through their own. Refusals, cut connections and lost
 * answers are set up before the tap that sends the request, and the recorded requests show
 * afterwards how often and with what it was sent. Since the expected lists are compared with their
 * length, an extra request from a double tap fails the test.
 */
import { expect, test, USER_AGENTS, type App } from '../harness'
import { pickFiles } from '../harness/pictures'

const PROFILE = '/pagesE/my/myInfo'
const CANCELLATION = '/pagesE/my/closeAccount'
const SAVE = 'app/user/set_user'
const VERIFY = 'app.certification.idenAuthentication'

/** A photo's Exif segment: it lies on its side, and was taken north of the equator. */
const TURNED_AND_PLACED = Buffer.from(
  'ffe100404578696600004d4d002a00000008' +
    '000201120003000000010006000088250004000000010000002600000000' +
    '000100010002000000024e00000000000000',
  'hex',
)

const choice = (app: App, name: string) => app.dialog.getByRole('button', { name })
/**
 * More than one row opens a picker, so the locator is limited to the one that is showing.
 */
const picker = (app: App) => app.top.locator('.van-picker:visible')

test('the name is checked before it is sent, once', async ({ app, server }) => {
  await app.open(PROFILE, { user: 'demo' })
  await app.button(/姓名/).tap()
  // Seven characters exceed the limit of six, the second name is already taken, and a lone blank
  // counts as no name. The dialog stays open throughout, so the next value can be filled in
  // directly.
  for (const [name, complaint] of [
    ['一二三四五六七', '昵称最长只能六位！'],
    ['林知行', '昵称已存在，请重新输入！'],
    [' ', '请输入昵称！'],
  ] as const) {
    await app.dialog.getByRole('textbox').fill(name)
    await choice(app, '确认').tap()
    await expect(app.toast).toHaveText(complaint)
  }
  // The first character lies outside the Basic Multilingual Plane and takes two UTF-16 units, so
  // this name has a `length` of 7 but six characters. It passes only if characters are counted,
  // not units.
  await app.dialog.getByRole('textbox').fill('𠮷二三四五六')
  await app.doubleTap(choice(app, '确认'))
  await expect(app.dialog).toBeHidden()
  await expect(app.button(/姓名/)).toContainText('𠮷二三四五六')
  // One entry in the list means that none of the three refused names was sent, nor the second tap
  // of the pair.
  expect(server.sent(SAVE)).toMatchObject([{ Nickname: '𠮷二三四五六' }])
})

test('a user without a name can take one', async ({ app, server }) => {
  // The name is emptied in the server's data before the page opens, because the page shows what it
  // loads from there.
  server.shop.users[0]!.name = ''
  await app.open(PROFILE, { user: 'demo' })
  await app.button(/姓名/).tap()
  await app.dialog.getByRole('textbox').fill('小林')
  await app.page.keyboard.press('Enter')
  await expect(app.button(/姓名/)).toContainText('小林')
})

test('a refused sex leaves the picker open and the row as it was', async ({ app, server }) => {
  await app.open(PROFILE, { user: 'nophone' })
  const relent = server.answer(SAVE, { code: 109, message: '请稍后再试' })
  await app.button('性别').tap()
  await picker(app).getByText('女').tap()
  await picker(app).getByText('确认').tap()
  await expect(app.toast).toHaveText('请稍后再试')
  await expect(app.button('性别')).toBeVisible()

  // From here saving works again. The second confirmation is made without choosing anew, so the
  // picker must have kept the choice, and both requests carry sex '2'.
  relent()
  await picker(app).getByText('确认').tap()
  await expect(app.button('性别 女')).toBeVisible()
  await expect(picker(app)).toBeHidden()
  expect(server.sent(SAVE)).toMatchObject([{ sex: '2' }, { sex: '2' }])
})

test('a birthday is set once, after a warning, and starts at no date of today', async ({ app, server }) => {
  await app.open(PROFILE, { user: 'nophone' })
  // The cancelled round comes first. The second round finds the row still asking for a date, so
  // cancelling neither saved nor showed anything, and a single request remains at the end.
  for (const decision of ['取消', '确认']) {
    await app.button('出生日期 请选择日期').tap()
    await picker(app).getByText('确认').tap()
    await expect(app.dialog).toContainText('生日只可以设置一次')
    await choice(app, decision).tap()
  }
  // The picker is confirmed untouched, so this is its starting date. Once set, the row is no
  // longer a button, and the birthday cannot be changed again.
  await expect(app.top.getByText('1990-01-01')).toBeVisible()
  await expect(app.button(/出生日期/)).toBeHidden()
  expect(server.sent(SAVE)).toMatchObject([{ birthday: '1990-01-01' }])
})

test('a refused or lost picture is told, and the next one is shown', async ({ app, server }) => {
  await app.open(PROFILE, { user: 'demo' })
  await pickFiles(app, '头像设置', 1, 'text/plain', Buffer.from('notes'))
  await expect(app.toast).toHaveText('请上传图片文件')
  const reconnect = server.cut(SAVE)
  await pickFiles(app, '头像设置')
  await expect(app.toast).toContainText('网络')

  reconnect()
  await pickFiles(app, '头像设置')
  await expect(app.toast).toHaveText('上传成功')
  await expect(app.button('头像设置').locator('img')).toHaveAttribute('src', /\/pic\/kept\//)
  // Index 2 is the successful upload: the refused text file and the upload that was cut off are
  // recorded before it.
  expect(server.sent(SAVE)[2]).toMatchObject({ m: 'uploadImgs', app: 'set_user', src_img: expect.any(String) })
})

test('a photo goes out upright, and without the place where it was taken', async ({ app, page }) => {
  await app.open(PROFILE, { user: 'demo' })
  const drawn = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 40, height: 20 })
    return canvas.toDataURL('image/jpeg')
  })
  const jpeg = Buffer.from(drawn.replace(/.*,/, ''), 'base64')
  // A JPEG begins with a two-byte start marker, and further segments may follow directly. The Exif
  // segment is therefore inserted after byte 2, which leaves the rest of the drawn image intact.
  const photo = Buffer.concat([jpeg.subarray(0, 2), TURNED_AND_PLACED, jpeg.subarray(2)])
  await pickFiles(app, '头像设置', 1, 'image/jpeg', photo)
  await expect(app.toast).toHaveText('上传成功')

  const avatar = app.button('头像设置').locator('img')
  await expect(avatar).toHaveAttribute('src', /\/pic\/kept\//)
  const sent = await page.request.get((await avatar.getAttribute('src')) ?? '')
  // Checked on the bytes the server kept, because a browser applies the Exif orientation when it
  // displays a picture and would hide a photo that was never turned.
  expect((await sent.body()).includes('Exif')).toBe(false)
  // The canvas was 40 wide and 20 high, so an upright copy is 40 high. With the Exif data gone,
  // that height can only come from the pixels themselves. Polling gives the image time to load.
  await expect.poll(() => avatar.evaluate((image: HTMLImageElement) => image.naturalHeight)).toBe(40)
})

test.describe('on Android', () => {
  test.use({ userAgent: USER_AGENTS.android })

  test('the source of the picture is chosen first', async ({ app }) => {
    await app.open(PROFILE, { user: 'demo' })
    // Here the row opens a choice first, and the file chooser comes from the album entry; in the
    // tests above the row itself leads to the chooser.
    await app.button('头像设置').tap()
    await pickFiles(app, '从相册选择')
    await expect(app.toast).toHaveText('上传成功')
  })
})

test('the real name is checked, survives a refusal, and is then shown masked', async ({ app, server, page }) => {
  await page.clock.install()
  await app.open(PROFILE, { user: 'demo' })
  // Moves the page's clock on by a second and then taps twice. The list at the end allows one
  // request per call, so the second tap of each pair has to be ignored.
  const submit = async () => {
    await page.clock.fastForward(1000)
    await app.doubleTap(choice(app, '是'))
  }
  await app.button('实名认证 未认证').tap()
  // The name is still empty, so both complaints have to appear together, the one about the name
  // first.
  await app.dialog.getByLabel('身份证号').fill('810000198806180011')
  await choice(app, '是').tap()
  await expect(app.dialog).toContainText(/请输入姓名.*內地居民身份证/)
  await app.dialog.getByLabel('姓名').fill('林知行')
  await choice(app, '否').tap()
  await expect(app.dialog).toBeHidden()
  // Reopening keeps the typed name but drops the old complaint about the number.
  await app.button('实名认证 未认证').tap()
  await expect(app.dialog.getByLabel('姓名')).toHaveValue('林知行')
  await expect(app.dialog).not.toContainText('內地居民身份证')

  const relent = server.answer(VERIFY, { code: 109, message: '认证服务繁忙' })
  await app.dialog.getByLabel('身份证号').fill('33010619880618001x')
  await submit()
  await expect(app.toast).toHaveText('认证服务繁忙')
  relent()
  await submit()
  await app.button('实名认证 已认证').tap()
  // The page shows just the first and last three characters of the number, while the request
  // carries it in full, exactly as typed.
  await expect(app.top.getByText('330************01X')).toBeVisible()
  const typed = { name: '林知行', idNo: '33010619880618001x' }
  expect(server.sent(VERIFY)).toMatchObject([typed, typed])
})

test('a real name that was accepted without an answer is not asked for again', async ({ app, server }) => {
  await app.open(PROFILE, { user: 'demo' })
  await app.button('实名认证 未认证').tap()
  await app.dialog.getByLabel('姓名').fill('林知行')
  await app.dialog.getByLabel('身份证号').fill('33010619880618001x')
  // The server carries out the verification but its reply never arrives, so the page has to find
  // out by itself that the user is now verified.
  server.loseAnswer(VERIFY)
  await choice(app, '是').tap()
  await app.button('实名认证 已认证').waitFor()
  await expect(app.dialog).toBeHidden()
})

test('a real name is sent with what the keyboard is still composing, and without the blank of its suggestion', async ({
  app,
  server,
  page,
}) => {
  await app.open(PROFILE, { user: 'demo' })
  await app.button('实名认证 未认证').tap()
  await app.dialog.getByLabel('姓名').fill('林知行 ')
  await app.dialog.getByLabel('身份证号').fill('33010619880618001')
  const keyboard = await page.context().newCDPSession(page)
  // Seventeen digits are filled in, and the final x is left as an open composition, as an input
  // method does before the text is committed. Tapping the button must still pick it up. This goes
  // through the DevTools protocol, which ties the test to a Chromium browser.
  await keyboard.send('Input.imeSetComposition', { text: 'x', selectionStart: 1, selectionEnd: 1 })
  await choice(app, '是').tap()
  await app.button('实名认证 已认证').waitFor()
  expect(server.sent(VERIFY)).toMatchObject([{ name: '林知行', idNo: '33010619880618001x' }])
})

test('an account is closed only after the tick and the confirmation', async ({ app, server }) => {
  await app.open(PROFILE, { user: 'member' })
  await app.button('注销账号服务').tap()
  await app.button('申请注销').tap()
  await expect(app.toast).toHaveText('请阅读并同意《Vestra商城账号注销须知》！')
  await app.button(/账号注销须知/).tap()
  await app.expectTop('/pagesE/login/agreement', { type: '10' })
  await app.back()

  await app.top.getByRole('checkbox').tap()
  // Cancelling first must send nothing, which is why exactly one request is expected after both
  // rounds.
  for (const decision of ['取消', '确认注销']) {
    await app.button('申请注销').tap()
    await choice(app, decision).tap()
  }
  await app.expectStack('/pages/tabBar/home')
  expect(server.sent('app.user.unActivited')).toHaveLength(1)
  expect(await app.stored()).not.toHaveProperty('access_id')
})

test('a cancellation whose answer was lost closes the account all the same', async ({ app, server }) => {
  await app.open(CANCELLATION, { user: 'member' })
  await app.top.getByRole('checkbox').tap()
  const close = async () => {
    await app.button('申请注销').tap()
    await choice(app, '确认注销').tap()
  }
  // Two failures that look alike to the client: here the request does not get through, so the
  // account still exists and the page stays. After `loseAnswer` the account is closed although no
  // reply came, and the user must end up on the home page.
  const reconnect = server.cut('app.user.unActivited')
  await close()
  await expect(app.toast).toHaveText('网络异常，请稍后查看结果')
  reconnect()
  server.loseAnswer('app.user.unActivited')
  await close()
  await app.expectStack('/pages/tabBar/home')
})

// The refusals come from the server's own data for these two users; no answer is replaced here.
for (const [user, reason] of [
  ['merchant', '经营中的店铺'],
  ['demo', '未完成的订单'],
] as const) {
  test(`a cancellation refused for ${reason} keeps the user signed in`, async ({ app }) => {
    await app.open(CANCELLATION, { user })
    await app.top.getByRole('checkbox').tap()
    await app.button('申请注销').tap()
    await choice(app, '确认注销').tap()
    await expect(app.toast).toContainText(reason)
    // The cancellation page is still the only one in the stack, so a refusal neither navigates nor
    // signs out.
    await app.expectStack(CANCELLATION)
    expect(await app.stored()).toHaveProperty('access_id')
  })
}
