import { confirmed } from '@/common/confirmed'
import { createFlags, guard, tellLostConnection, throttle } from '@/common/guard'
import { actOnShared, irrevocably, type Reload } from '@/common/irrevocably'
import { post } from '@/common/req/request'
import { assign } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { navigateBack, navigateTo, type Page } from '@/platform/pages'
import { store } from '@/store'
import { linesOf, type ButtonCode, type ButtonOrder } from './buttons'
import { endDoubts, isOrderDoubtful, orderKey } from '../pay/doubts'
import { ALREADY_PAID, MAYBE_PAID, stateOf, turnsOutSettled } from '../pay/orderState'
import { duePart } from '../preSale/terms'
import { isCrossBorder, payableKind } from './codes'
import { comment } from './links'
import { pickupOf } from './pickup'

export interface ButtonHost {
  order: ButtonOrder
  page: Page
  refresh: Reload
}

const { myorder: texts, orderSearch } = language.order

async function onQxddClick({ order, page, refresh }: ButtonHost) {
  let { part } = order
  if (part === 'deposit' || part === 'unclear') {
    // The deposit may have been paid on another phone, and be lost with the order.
    const { code, data } = await post('app/order/order_details', { order_id: order.orde_id, type: 'PS' }, 'm')
    if (code !== 200) return void (await refresh())
    part = duePart(data ?? {})
  }
  if (part === 'balance') endDoubts(orderKey(order.orde_id, 'deposit'))
  if (await turnsOutSettled(order.orde_id)) return void (await refresh())
  if (!page.isTop) return
  const usual = part === 'balance' ? '您已支付订金，确定要取消订单吗？' : texts.sure1
  const question = isOrderDoubtful(order.orde_id) ? MAYBE_PAID : usual
  if (!(await confirmed(question, texts.prompt1))) return
  const ask = () => post('app/order/removeOrder', { order_id: order.orde_id })
  const answer = await irrevocably(page, ask, refresh)
  if (!answer) return
  if (answer.code === 200) toast(orderSearch.Tips2[0], 1000)
  await refresh()
}

async function onQrshClick({ order, page, refresh }: ButtonHost) {
  if (!(await confirmed(texts.Tips2, texts.prompt2))) return
  const ask = () => post('app/order/ok_Order', { order_id: order.orde_id })
  if ((await actOnShared(page, ask, refresh))?.code !== 200) return
  toast(orderSearch.Tips2[4], 1000)
  await page.conclude(1000, refresh)
}

async function onScddClick({ order, page, refresh }: ButtonHost) {
  if (!(await confirmed(texts.sure, texts.prompt))) return
  const { code } = await post('app/order/del_order', { order_id: order.orde_id })
  if (code !== 200) return void (await refresh())
  toast(texts.delete_success, 1000)
  await (order.form === 'order' ? page.conclude(1000, navigateBack) : refresh())
}

async function onYcshClick({ order, page, refresh }: ButtonHost) {
  if (!(await confirmed(`${texts.Tips3}${order.autoTheGoodsUser ?? ''}${texts.day}`, texts.prompt3))) return
  const { code } = await post('app/order/delayReceive', { sNo: order.sNo ?? '' })
  if (code !== 200) return void (await refresh())
  toast(orderSearch.Tips2[6], 1000)
  await page.conclude(1000, refresh)
}

async function onTxfhClick({ order, refresh }: ButtonHost) {
  const { code } = await post('app/order/delivery_delivery', { order_id: order.orde_id })
  if (code !== 200) return void (await refresh())
  toast(texts.deliver_goods2, 1000)
  await refresh()
}

/** Tells why the order cannot be paid, if so. */
async function mayBePaid({ orde_id }: ButtonOrder) {
  const answer = await post('app/order/order_details', { order_id: orde_id }).catch(tellLostConnection)
  if (answer?.code !== 200) return false
  const state = stateOf(answer.data?.status)
  if (state === 'closed') toast(texts.order_gb)
  if (state === 'paid') toast(ALREADY_PAID)
  return state === 'unpaid' || state === 'unknown'
}

async function onLjfkClick({ order, page, refresh }: ButtonHost) {
  if (!(await mayBePaid(order))) return void (await refresh())
  if (!page.isTop) return
  const { orde_id: order_id } = order
  store.SET_ADDRESS_ID('')
  await navigateTo('/pagesE/order/order_payment', {
    order_id,
    showPay: true,
    ordertype: payableKind(order),
    type: 'XQ',
  })
}

async function onZcgmClick({ order, page, refresh }: ButtonHost) {
  const commodity_type = order.otype === 'VI' ? 1 : 0
  const { code, data } = await post('app/order /buy_again', { id: order.orde_id, commodity_type })
  if (code !== 200) return void (await refresh())
  if (!page.isTop) return
  const cart_id = data?.cart_id ?? ''
  store.SET_CART_ID(cart_id)
  store.SET_ADDRESS_ID('')
  const distribution = order.otype === 'FX' && { isDistribution: true }
  await navigateTo('/pagesE/pay/orderDetailsr', { buy_again: true, cart_id, ...distribution, commodity_type })
}

async function onCktqmClick({ order, page, refresh }: ButtonHost) {
  const { code, data } = await post('app/order/see_extraction_code', { order_id: order.orde_id })
  if (code !== 200) return void (await refresh())
  if (data && page.isTop) assign(pickupOf(page), { receiving_check: data, show: true, refresh })
}

const onCkwlClick = ({ order }: ButtonHost) => navigateTo('/pagesE/expressage/expressage', { sNo: order.sNo })

function onPlsqshClick({ order: { orde_id, proType, goods } }: ButtonHost) {
  if (!isCrossBorder(proType)) return navigateTo('/pagesE/order/batchOrder', { orde_id })
  const ids = linesOf(goods).map(({ id }) => id)
  const query = { order_details_id: ids.join(), order_anking: 2, rType: '', isbatch: true, refund_type: 2 }
  return navigateTo('/pagesA/returnGoods/refund', query)
}

const onCkshClick = ({ order }: ButtonHost) =>
  navigateTo('/pagesA/afterSale/afterDetail', { id: linesOf(order.goods)[0]?.returnOrderId, proType: 2 })

const openGroup = ({ order: { sNo, otype } }: ButtonHost) =>
  navigateTo('/pagesA/group/group_end', { sNo, returnR: 1, ...(otype === 'PP' && { a_type: 1 }) })

type Action = (host: ButtonHost) => unknown

/** The busy flags of a page's orders, which outlive the cards: a list draws a card anew when it is back in sight. */
const flagsOn = new WeakMap<Page, ReturnType<typeof createFlags>>()

const guarded = (action: Action) => (host: ButtonHost) => {
  const flagOf = flagsOn.get(host.page) ?? createFlags()
  flagsOn.set(host.page, flagOf)
  return guard(flagOf(host.order.orde_id), () => action(host))
}
const throttled = (action: Action) => (host: ButtonHost) => throttle(() => action(host))

const ACTIONS: Record<ButtonCode, Action> = {
  qxdd: guarded(onQxddClick),
  qrsh: guarded(onQrshClick),
  scdd: guarded(onScddClick),
  ycsh: guarded(onYcshClick),
  txfh: guarded(onTxfhClick),
  ljfk: guarded(onLjfkClick),
  zcgm: guarded(onZcgmClick),
  cktqm: guarded(onCktqmClick),
  tqm: guarded(onCktqmClick),
  ckwl: guarded(onCkwlClick),
  plsqsh: throttled(onPlsqshClick),
  cksh: throttled(onCkshClick),
  pj: ({ order }) => comment({ id: order.idd, comments_type: 1 }),
  zcgm_s: () => navigateTo('/pagesA/group/group'),
  ptxq: openGroup,
  yqhy: openGroup,
}

export const act = (host: ButtonHost, code: ButtonCode) => ACTIONS[code](host)
