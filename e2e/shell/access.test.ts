// The app without a finger, or without eyes on it.
import { expect, test } from '../harness'

test("keys press the kit's ticks and tabs", async ({ app }) => {
  await app.open('/pages/tabBar/shoppingCart', { user: 'demo' })
  const all = app.top.getByRole('checkbox', { name: '全选' })
  await all.press('Space')
  await expect(all).toBeChecked()
  await app.go('/pages/tabBar/allGoods')
  await app.tab('全部').press('ArrowRight')
  await expect(app.tab('茶酒饮品')).toHaveAttribute('aria-selected', 'true')
})
