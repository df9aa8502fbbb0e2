/*
 * Checks the community requests end to end: meeting registration, fees and refunds, decisions that
 * come with time, questionnaires and ownership of demands. Each test builds its own demo shop and
 * calls it as a named demo user, so nothing carries over between tests. Payment notices are
 * delivered by hand and time passes by setting the shop's clock, which lets a test look at the
 * state before and after each step.
 */
import { expect, it } from 'vitest'
import { createShop } from '../demo'
import { MEETINGS } from '../demo/community/meetings'
import { byId } from '../handlers'
import { DAY, MINUTE, now, setClock } from '../rules/clock'
import { pendingPayments, receiveNotice } from '../rules/payments'
import { callerOf, userOf } from '../testing'

const REGISTER = 'app.regist.activity.registActivity'
const entries = { name: '林', mobile: '13800138000', company: '甲' }

// The full meeting shows the seat limit, and the free one shows that a second registration is
// refused while the first is live and accepted once it is cancelled.
it('takes one live registration while there are seats, and another after a cancellation', () => {
  const call = callerOf(createShop(), 'demo')
  const register = (activityId: number) => call(REGISTER, { activityId, ...entries })
  expect(register(MEETINGS.full).message).toBe('报名人数已满')

  const { id } = register(MEETINGS.free).data
  expect(register(MEETINGS.free).message).toMatch('重复')
  expect(call('app.regist.activity.cancleRegist', { registId: id }).code).toBe(200)
  expect(register(MEETINGS.free).code).toBe(200)
})

it('takes a fee once, from its own registrant, and owes it back after a cancellation', () => {
  const shop = createShop()
  const call = callerOf(shop, 'demo')
  const activityId = MEETINGS.paid
  // Asks afresh at each call, so the same expression can be compared before and after a step.
  const state = () => call('app.regist.activity.myActivityRegist', { activityId }).data.activityPersionModel?.isChecked
  const registId = call(REGISTER, { activityId, ...entries }).data.id
  const { orderRealNo, total } = call('app.regist.activity.preparePay', { registId }).data
  const bill = { orderRealNo, total: Number(total) }

  // The other user tries before the bill is paid, so this refusal can't be due to a settled
  // registration.
  expect(callerOf(shop, 'suwanqing')('app/pay/wxv3', bill).code).not.toBe(200)
  // Paying succeeds, yet the registration stays at 0 until the notice below arrives; then it turns
  // 1 and a second payment is refused.
  expect([call('app/pay/wxv3', bill).code, state()]).toEqual([200, 0])
  receiveNotice(shop, pendingPayments(shop)[0]?.id)
  expect([call('app/pay/wxv3', bill).message, state()]).toEqual(['该报名无需付款', 1])
  call('app.regist.activity.cancleRegist', { registId })
  expect(state()).toBe(3)
})

it('the operator decides on what was filed, and pays a cancelled registration back', () => {
  const shop = createShop()
  const call = callerOf(shop, 'demo')
  // Copies the number before any payment, as the reference for the refund check below.
  const { balance } = userOf(shop, 'demo')
  const register = (activityId: number) => call(REGISTER, { activityId, ...entries }).data.id
  const free = register(MEETINGS.free)
  const paid = register(MEETINGS.paid)
  const { orderRealNo, total } = call('app.regist.activity.preparePay', { registId: paid }).data
  call('app/pay/wxv3', { orderRealNo, total: Number(total) })
  receiveNotice(shop, pendingPayments(shop)[0]?.id)
  call('app.regist.activity.cancleRegist', { registId: paid })
  call('app.user.member.apply', { companyName: '甲', linkName: '林', linkPhone: '13800138000', info: '' })
  call('app.user.demand.publish', { info: '求购竹篮', companyName: '甲', linkName: '林', linkPhone: '13800138000' })
  // Reads in a fixed order: application, demand, free registration, paid registration. The
  // expected arrays depend on it.
  const states = () => [
    shop.community.applications[0]?.state,
    shop.community.demands[0]?.status,
    ...[free, paid].map((id) => byId(shop.community.registrations, id)?.state),
  ]
  expect(states()).toEqual(['pending', '待审核', 1, 3])

  // Six minutes are enough for all four to move on; the cancelled paid registration goes from 3,
  // fee owed, to 4, fee returned.
  setClock(shop, now(shop) + 6 * MINUTE)
  expect(states()).toEqual(['approved', '对接中', 2, 4])
  // The total is in whole currency units and the balance in hundredths. The fee didn't come out of
  // the balance, so the refund leaves it above its starting value.
  expect(userOf(shop, 'demo').balance).toBe(balance + Number(total) * 100)
  setClock(shop, now(shop) + 30 * DAY)
  expect([MEETINGS.free, MEETINGS.upcoming].map((id) => byId(shop.community.meetings, id)?.state)).toEqual([2, 2])
  // Exactly one ledger row for the order shows that the later jump of 30 days didn't refund it
  // again.
  expect(shop.walletLedger.filter(({ sNo }) => sNo === orderRealNo)).toHaveLength(1)
})

// The very first submission here is already refused, so the test relies on the demo shop holding
// this user's answer to project 2.
it('refuses a second answer to a project', () => {
  const call = callerOf(createShop(), 'demo')
  const { list } = call('app.regist.activityitem.list', { projectId: 2 }).data
  const resultVoList = JSON.stringify(list)
  expect(call('app.regist.activityrecord.add', { projectId: 2, resultVoList }).message).toBe('您已提交过该问卷')
})

// Relies on demand 1 belonging to someone other than the caller in the demo data.
it.each(['update', 'toShow', 'delete'] as const)("refuses to %s another's demand", (change) => {
  expect(callerOf(createShop(), 'suwanqing')(`app.user.demand.${change}`, { id: 1 }).message).toBe(
    '只能操作自己发布的需求',
  )
})
