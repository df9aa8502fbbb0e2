// The state of a merchant's order list, and what its buttons do.
import { shallowReactive } from 'vue'
import type { Numeric } from '@/api'
import type { Decision, ExpressCompany, ItemKey, MerchantItem } from '@/api/storeOrders'
import { confirmed } from '@/common/confirmed'
import { createFlags, guard } from '@/common/guard'
import { createLoader } from '@/common/loader'
import { createPagedList } from '@/common/pagedList'
import { assign } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { navigateTo, usePage } from '@/platform/pages'
import { askRefundCap, refundCode, refusalCode, REPLACED } from './decisions'
import { openDelivery, openParcels, ORDER, scanAndVerify, TYPED_CODE } from './orderLinks'
import { openingType, ordersOf } from './orderRules'
import type { Counters, ListedOrder, ListRules, OrderButton } from './orderRules'
import { actForStore, postMerchant } from './ownStore'

const told = language.toasts.myOrder

/** On the return tab an order comes once for each of its requests. */
const orderKey = ({ sNo, list }: ListedOrder) => [sNo, list[0]?.id].join()

/** What was typed for one item, and holds for no other. */
const untyped = () => ({
  reason: '',
  refundM: '',
  refundNum: '' as Numeric,
  company: undefined as ExpressCompany | undefined,
  courier_num: '',
})

/** Call it in the page's `setup`. */
export function createOrderList(rules: ListRules) {
  const page = usePage()
  return shallowReactive({
    rules,
    page,
    list: createPagedList<ListedOrder>({ stop: 'empty', footerFrom: Infinity, keyOf: orderKey }),
    order_type: openingType(rules, page.query.status),
    searchtxt: '',
    counters: {} as Counters,
    /** The item that the dialogs are about. */
    subject: undefined as (ItemKey & Pick<MerchantItem, 're_type' | 'r_type'>) | undefined,
    ...untyped(),
    cap: createLoader(),
    fhDiv: false,
    mask_display2: false,
    mask_display3: false,
    /** By order number. */
    flagOf: createFlags(),
  })
}

export type MerchantOrderListState = ReturnType<typeof createOrderList>

type State = MerchantOrderListState

function search(state: State) {
  // The tab is read once, at the start, so later pages of this list keep asking for the same one
  // even if the state has moved on.
  const { rules, order_type, page } = state
  // Keeps the text as it was when the search began. Campaign lists send no keyword.
  let keyword = rules.campaign ? undefined : state.searchtxt
  const platform_activities_id = (!rules.campaign && page.query.platform_activities_id) || ''
  page.scrollTo(0)
  return state.list.start({
    // This `page` is the number of the page to load and hides the page object above.
    ask(page) {
      // Text that was typed since waits for its tap, but an emptied box ends the search.
      if (page === 1 && keyword && !state.searchtxt) keyword = ''
      return postMerchant(`app/mch/${rules.m}`, { order_type, keyword, page, platform_activities_id })
    },
    rows({ list, ...counters }, page) {
      // Only the first page sets the counters. They are replaced as a whole, because the state is
      // shallow and would not notice a change inside them.
      if (page === 1) state.counters = counters
      return ordersOf(list)
    },
  })
}

export { search as Tolvane_search }

/** The first page again; the orders stay on screen until it is there. */
export const Tolvane_axios = (state: State) => (state.list.page ? state.list.refresh() : search(state))

/**
 * The search text is emptied together with the change of tab, before the search reads both.
 */
export function Tolvane_changeTabBar(state: State, order_type: string) {
  assign(state, { order_type, searchtxt: '' })
  return search(state)
}

/** Only the reloaded list can tell, after a refusal or a lost answer. */
const awaitsReplacement = ({ list, rules, order_type, subject }: State) =>
  list.rows.some((order) => order.sNo === subject?.sNo && rules.buttons(order, order_type).includes('backSend'))

/** Resolves with whether the server agreed. */
async function carryOut(state: State, call: () => Promise<{ code?: number }>, success: string) {
  // The list's refresh is handed along with the call, and the rows are looked at only after this
  // has resolved.
  const answer = await actForStore(state.page, call, state.list.refresh)
  if (answer?.code !== 200) {
    // A replacement form that is open stays open only if an answer came and the order still offers
    // `backSend`. One that is closed is never opened here.
    state.fhDiv &&= answer !== undefined && awaitsReplacement(state)
    return false
  }
  toast(success)
  return true
}

const renewRow = ({ page, list }: State) => page.conclude(1500, list.refresh)

async function Tolvane_closeOrder(state: State, sNo: string) {
  // Campaign orders are closed without asking first.
  if (!state.rules.campaign && !(await confirmed(language.showModal.delOrder))) return
  const close = () => postMerchant('app/mch/closing_order', { sNo })
  if (await carryOut(state, close, told.closeOk)) await renewRow(state)
}

function turnTo(state: State, { sNo = '', list: [item] }: ListedOrder) {
  const id = item?.id ?? ''
  // Must run before the subject is replaced. What was typed survives reopening the same item, but
  // is wiped for another order or another item of the same order.
  if (state.subject?.sNo !== sNo || state.subject.id !== id) assign(state, untyped())
  state.subject = { sNo, id, re_type: item?.re_type, r_type: item?.r_type }
}

function Tolvane_returnM(state: State, order: ListedOrder) {
  turnTo(state, order)
  state.mask_display3 = true
  // Clears the cap of the item before, so that the dialog does not start from its state.
  state.cap.reset()
  return loadCap(state)
}

/**
 * Loads the highest refund for the current subject, and does nothing without one.
 */
export async function loadCap(state: State) {
  const { subject } = state
  if (!subject) return
  await state.cap.run(
    () => askRefundCap({ sNo: subject.sNo, id: subject.id }),
    (data) => {
      state.refundNum = data?.price ?? ''
      // An amount typed before the cap arrived is lowered to it: with 50 typed and a cap of 30,
      // the field becomes "30".
      if (Number(state.refundM) > Number(state.refundNum)) state.refundM = String(state.refundNum)
    },
  )
}

async function examine(state: State, decision: Decision, success: string) {
  const { subject } = state
  if (!subject) return
  // Taken before the request, since the subject may change while it runs.
  const { sNo, id } = subject
  if (!(await carryOut(state, () => postMerchant('app/mch/examine', { sNo, id, ...decision }), success))) return
  // Another order's form may be open by now.
  if (state.subject === subject) assign(state, { ...untyped(), fhDiv: false })
  // Runs even when another order's form is open by now, as the decided order still has to show its
  // new state.
  await renewRow(state)
}

export const Tolvane_confirm = (state: State, decision: 'refuse' | 'refund') =>
  guard(state.flagOf(state.subject?.sNo), () => {
    const { re_type, r_type } = state.subject ?? {}
    // Read before both dialogs are closed on the next line; afterwards it would always be false.
    const open = state.mask_display2 || state.mask_display3
    state.mask_display2 = state.mask_display3 = false
    // A second tap can reach a dialog that is fading out.
    if (!open) return undefined
    // The codes depend on the kind of request and its progress. A refused return with refund sends
    // 5 at progress 3 and 2 otherwise; its refund sends 4.
    return decision === 'refuse'
      ? examine(state, { text: state.reason, r_type: refusalCode(re_type, r_type) }, told.confirm[1])
      : examine(state, { price: state.refundM, r_type: refundCode(re_type) }, told.confirm[2])
  })

export function Tolvane_send(state: State) {
  const { company, courier_num, subject } = state
  // Both the company and the number are needed; otherwise only a hint appears and the form stays
  // as it is.
  if (!company || !courier_num) return toast(told.send[0])
  const replacement = { express_id: company.id, courier_num, r_type: REPLACED }
  return guard(state.flagOf(subject?.sNo), () => examine(state, replacement, told.send[1]))
}

export function press(state: State, button: OrderButton, order: ListedOrder) {
  const { page, rules } = state
  const { sNo = '', id: order_id } = order
  // Concerns the order's first item alone, whose id is undefined if the order has none.
  const request = { sNo, order_details_id: order.list[0]?.id }
  const actions: Record<OrderButton, () => unknown> = {
    closeOrder: () => Tolvane_closeOrder(state, sNo),
    audit: () =>
      rules.campaign
        ? navigateTo('/pagesA/myStore/storeRefund', request)
        : navigateTo('/pagesA/myStore/returnDetail', { type: 'audit', ...request }),
    details: () => navigateTo('/pagesA/myStore/returnDetail', request),
    editOrder: () => navigateTo(ORDER, { editor: 1, order_id: sNo }),
    delivery: () => openDelivery(order),
    checkLogistics: () =>
      rules.campaign ? openParcels(page, sNo) : navigateTo('/pagesE/expressage/expressage', { sNo }),
    // `void` keeps the promise from `guard`, so the press does not last until the cap has loaded.
    // `Tolvane_confirm` uses the same flag for this order.
    refund: () => void Tolvane_returnM(state, order),
    backSend() {
      // The subject comes first, so that the form opens for this item and without text typed for
      // another.
      turnTo(state, order)
      state.fhDiv = true
    },
    refuse() {
      turnTo(state, order)
      state.mask_display2 = true
    },
    verificationCode: () => navigateTo(TYPED_CODE, { order_id }),
    scanQRcode: () =>
      scanAndVerify(page, {
        order_id,
        upToComma: !rules.campaign,
        loading: rules.scanning,
        reload: state.list.refresh,
      }),
  }
  // The flag belongs to the order number, so buttons of different orders do not share one.
  return guard(state.flagOf(sNo), actions[button])
}
