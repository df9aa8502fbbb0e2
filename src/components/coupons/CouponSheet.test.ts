/*
 * Mounts the coupon sheet in a small host page that uses the goods page's own state and functions,
 * with only the server faked. Opening the page loads the list, the sheet draws it, and a claim
 * goes back through the host to the server. `openSheet` prepares this for both tests and counts
 * the coupon requests by name.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import type { CouponOffer } from '@/api/coupons'
import { feedback } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { couponSheetState, Tolvane_receive, TolvaneGetCoupon } from '@/static/js/goods/goodsDetailed'
import { fakeServer, mountPages } from '@/testing'
import CouponSheet from './CouponSheet.vue'
import Gate from '@/components/tvnauthorize.vue'

/**
 * The host stands in for the goods page: the coupon functions receive it as their page and work on
 * its state.
 */
const Host = defineComponent({
  data: () => ({ ...couponSheetState(), pro_id: 7, fastTap: true }),
  onLoad() {
    void TolvaneGetCoupon(this)
  },
  render() {
    return h('div', [
      h(Gate, { ref: 'tvnAuthorizeComp' }),
      h(CouponSheet, {
        show: this.couponMask,
        list: this.coupon_list,
        loader: this.couponLoader,
        onClaim: (id) => Tolvane_receive(this, id),
        'onUpdate:show': (show) => (this.couponMask = show),
      }),
    ])
  },
})

async function openSheet(list: CouponOffer[], claim: object = { code: 200 }) {
  storage.set('user_phone', '13800138000')
  // Everything but a claim gets the same answer. It carries both `list` and `login_status`, so it
  // can serve the coupon request as well as a token check.
  const sent = fakeServer(({ operation }) =>
    operation === 'app/coupon/receive' ? claim : { code: 200, data: { list, login_status: 1 } },
  )
  const app = await mountPages({ '/pagesE/goods/goodsDetailed': Host })
  // The count is taken afresh at each call, so it includes requests sent after mounting.
  return { app, count: (name: string) => sent.filter(({ operation }) => operation === `app/coupon/${name}`).length }
}

test('each kind and state of coupon reads as it should', async () => {
  const { app } = await openSheet([
    { id: 1, activity_type: 2, money: '30.00', limit: '满100可用', point: '立即领取' },
    { id: 2, activity_type: 3, money: '0.00', discount: '8.50', limit: '无门槛', point: '可用商品' },
    { id: 3, activity_type: '1', money: 5, point: '已抢光' },
    { id: 4, activity_type: 5, name: '兑换券', money: 0, discount: 0 },
  ])
  // Amounts lose their trailing zeros, '30.00' to 30 and '8.50' to 8.5. The third coupon shows
  // neither its money nor its `point`, and the fourth falls back to its name.
  expect(app.findAll('article').map((ticket) => ticket.text())).toEqual([
    '￥30满 ￥100 可用立即领取',
    '8.5折无门槛已领取',
    '包邮',
    '兑换券',
  ])
})

test.each([
  [{ code: 200 }, '领取成功'],
  [{ code: 109, message: '优惠券已抢光' }, '优惠券已抢光'],
])('a claim answered %o is sent once and reloads the rows without reopening the sheet', async (answer, told) => {
  const { app, count } = await openSheet([{ id: 1, money: 5, point: '立即领取' }], answer)
  // Faked after mounting, and only `setTimeout`, so that the delayed reload waits for the test
  // while promises still settle.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  // The second tap comes after the first claim was answered but before the reload, and must not
  // send another.
  for (let tap = 0; tap < 2; tap++) {
    await app.get('article button').trigger('click')
    await flushPromises()
  }
  // The single `pro_coupon` so far is the load on opening the page.
  expect([count('receive'), count('pro_coupon'), feedback.toast]).toEqual([1, 1, told])

  // Closing the sheet before the reload is due lets the last line show that fresh rows do not open
  // it again, even after a refused claim.
  await app.get('.sheet [aria-label=关闭]').trigger('click')
  await vi.advanceTimersByTimeAsync(1500)
  expect(count('pro_coupon')).toBe(2)
  expect(app.getComponent(CouponSheet).props('show')).toBe(false)
})
