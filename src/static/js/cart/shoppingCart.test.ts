import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import type { CartRow } from '@/api/cart'
import tvnauthorize from '@/components/tvnauthorize.vue'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { fakeServer, mountPages, openRoutes } from '@/testing'
import { createQuantitySaver } from './quantitySaver'
import { checkout, type CartPage } from './shoppingCart'

it('hands the checkout its lines, and nothing of an earlier order', async () => {
  fakeServer(() => ({ code: 200, data: { login_status: 1 } }))
  storage.set('access_id', 'token')
  storage.set('user_phone', '13800138000')
  store.$patch({ cart_id: [9], address_id: 5 })
  const selectArray = [3, 1].map((id) => ({ id, num: 1, stock: 5 }) as CartRow)
  const Cart = defineComponent({
    data: () => ({ selectArray, manage: true, saver: createQuantitySaver() }),
    render: () => h(tvnauthorize, { ref: 'tvnAuthorizeComp' }),
  })
  const app = await mountPages({ '/pages/tabBar/shoppingCart': Cart })

  await checkout(app.getComponent(Cart).vm as unknown as CartPage)
  expect(openRoutes()).toContain('/pagesE/pay/orderDetailsr')
  expect(store).toMatchObject({ cart_id: [3, 1], address_id: '' })
})
