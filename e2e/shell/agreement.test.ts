/*
 * Opens the agreement page by type and checks its title, its text and its handling of unusual
 * content. The server first gives its own texts, then a cut connection, then markup made for the
 * test.
 */
import { expect, test } from '../harness'

const AGREEMENT = '/pagesE/login/agreement'

test('each type has its title and its text', async ({ app }) => {
  for (const [type, title, words] of [
    ['0', '用户服务协议', '妥善保管密码'],
    ['2', '隐私政策', '只收集'],
    ['10', '账号注销须知', '无法恢复'],
    ['1', '用户协议', '妥善保管密码'],
  ] as const) {
    await app.open(`${AGREEMENT}?type=${type}`)
    await expect(app.top.getByRole('heading', { level: 1 })).toHaveText(title)
    await expect(app.top).toContainText(words)
  }
})

test('the text loads again after a failure, without pictures or what backslashes hid', async ({ app, server }) => {
  server.cut('app/login/privacy_agreement')
  await app.open(`${AGREEMENT}?type=2`)
  await app.button('重新加载').waitFor()

  const picture = `<img src="${server.origin}${server.shop.mall.logo}" style="display:block" width="40" height="40">`
  // Each doubled backslash is a single one in the sent text. Once those are dropped, `<\img` and
  // `<\script>` turn into real tags, so filtering has to hold after that step, not just before it.
  const content = `<view>第\\一条</view>${picture}<\\img src="x" onerror="throw Error()"><\\script>1<\\/script>`
  server.answer('app/login/privacy_agreement', { code: 200, data: { content } })
  await app.button('重新加载').tap()
  await expect(app.top.getByRole('paragraph')).toHaveText(['第一条'])
  await expect(app.top.locator('.rich-text').locator('img:visible, [onerror], script')).toHaveCount(0)
})
