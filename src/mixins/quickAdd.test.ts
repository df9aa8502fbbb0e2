/*
 * Tests adding to the cart from a list, with a real `skus` sheet on a mounted page and a fake
 * server. `openList` builds the page and returns the requests sent, the spy for the success hook
 * and `addOne`, which taps the icon, waits for the sheet and confirms. The cases then check what
 * was posted, which toast stands, and whether the hook ran.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import skus from '@/components/skus'
import { feedback, NO_CONNECTION } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { fakeServer, mountPages, openRoutes } from '@/testing'
import { quickAdd, type QuickAddOptions } from './quickAdd'

/**
 * The row has no attribute to choose, so the sheet can be confirmed right away. `SkuID` is what
 * ends up as `attribute_id`.
 */
const sku = { SkuID: 71, Price: 9, Pic: '', Stock: 5 }
const product = (attribute_list: object[], num = 5) => ({ code: 200, data: { pro: { num }, attribute_list } })

/**
 * `add` answers every operation besides the cart listing and the product query, so in these tests
 * it stands for `add_cart`.
 */
async function openList(options: QuickAddOptions, detail: object, add: () => object = () => ({ code: 200 })) {
  const sent = fakeServer(({ operation }) => {
    if (operation === 'app/cart/index') return { code: 200, data: { data: [] } }
    return operation === 'app/product/index' ? detail : add()
  })
  const afterQuickAdd = vi.fn()
  const List = defineComponent({
    mixins: [quickAdd(options)],
    methods: { afterQuickAdd },
    render() {
      const icon = h('i', { onClick: () => this.shopping_j(7) })
      return h('div', [icon, h(skus, { ref: 'attrModal', onConfirm: this._confirm })])
    },
  })
  const app = await mountPages({ '/pages/tabBar/home': List })
  async function addOne() {
    // Two taps at once: the mixin's guard has to let one through. A second product request would
    // break the counts expected below.
    await Promise.all([app.get('i').trigger('click'), app.get('i').trigger('click')])
    await flushPromises()
    await app.get('.confirm').trigger('click')
    await flushPromises()
  }
  return { app, sent, afterQuickAdd, addOne }
}

it('adds directly with the stored token, which an answer without one leaves alone', async () => {
  storage.set('access_id', 'token')
  const list = await openList({ direct: true }, product([sku]), () => ({ code: 200, data: { cart_id: 12 } }))
  await list.addOne()
  const name = { module: 'app', action: 'product', pro_id: '7' }
  // The cart may be fetched on the way, which is not the point here. The fields arrive as strings,
  // hence '71' and '1' for numbers.
  const posts = list.sent.filter(({ operation }) => operation !== 'app/cart/index')
  expect(posts.map(({ fields }) => fields)).toEqual([
    { ...name, app: 'index' },
    { ...name, app: 'add_cart', attribute_id: '71', num: '1', type: 'addcart', access_id: 'token' },
  ])
  // One call with the amount 1, despite the double tap.
  expect(list.afterQuickAdd.mock.calls).toEqual([[1]])

  // Now the token is in the store as well. The answer carries a `cart_id` but no `access_id`, and
  // the token must survive that.
  store.access_id = 'token'
  await list.addOne()
  expect(store).toMatchObject({ access_id: 'token', nCart: [12] })
})

// The first case adds a colour that nobody picks, and the last has no row to pick, so both lack a
// chosen SKU. With the stock at 0 the mixin's check of `num` comes before that of the choice, so
// the stock message wins.
it.each([
  ['an incomplete choice', product([{ ...sku, 颜色: '红' }]), '请选择完整的商品规格！'],
  ['no stock', product([{ ...sku, Stock: 0 }], 0), '库存不足'],
  ['no SKU rows', product([]), '请选择完整的商品规格！'],
])('adds nothing for %s', async (_case, detail, text) => {
  const { sent, addOne } = await openList({}, detail)
  await addOne()
  // The one request is the product query; nothing was posted to the cart.
  expect([feedback.toast, sent.length]).toEqual([text, 1])
})

// `active` is the text '6' although the mixin compares with the number 6. The empty `pro` still
// counts as a product, since only a missing one ends the action early.
it('opens the page of online goods, which are only bought at once', async () => {
  const { app, sent } = await openList({}, { code: 200, data: { pro: {}, attribute_list: [sku], active: '6' } })
  await app.get('i').trigger('click')
  await flushPromises()
  expect([openRoutes().at(-1), sent.length]).toEqual(['/pagesE/goods/goodsDetailed', 1])
})

// Status 3 ends the action before the sheet is shown, so its confirm button is never rendered.
it('opens no chooser for goods that have left the shelf', async () => {
  const { app } = await openList({}, { code: 200, data: { pro: { status: '3' }, attribute_list: [sku] } })
  await app.get('i').trigger('click')
  await flushPromises()
  expect([feedback.toast, app.find('.confirm').exists()]).toEqual(['商品已下架', false])
})

const refuse = () => ({ code: 109, message: '店铺已打烊' })

// For direct calls the mixin shows the refusal itself; otherwise it leaves that to the request
// layer.
it.each([
  ['a refusal', {}, refuse, '店铺已打烊'],
  ['a direct refusal', { direct: true }, refuse, '店铺已打烊'],
  ['a lost connection', {}, () => Promise.reject(new Error()), NO_CONNECTION],
])('is no success after %s, and works again', async (_case, options, add, text) => {
  const { sent, addOne, afterQuickAdd } = await openList(options, product([sku]), add)
  await addOne()
  // The second round proves that a failure gives the busy flag back. If it stayed taken, there
  // would be one try instead of two.
  await addOne()
  const tries = sent.filter(({ operation }) => operation === 'app/product/add_cart')
  expect([feedback.toast, tries.length, afterQuickAdd.mock.calls]).toEqual([text, 2, []])
})
